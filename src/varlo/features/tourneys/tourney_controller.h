#pragma once

#include <string>

#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace engine {
class Dto;
class Tally;
}  // namespace engine
namespace domain {
class Gamee;
class StatsMoney;
}  // namespace domain
namespace platform {
class DelayedCall;
}

namespace varlo {

class Tourney;
class TourneyPoints;
class TourneyQueue;
class TourneyStats;
class TourneyStatus;
class TourneyWinners;

/// Shows the tournament's countdown, pot and winners.
class TourneyServices : public Object {
 public:
  virtual void notifyTourneyQueue(const Ref<TourneyQueue>& queue) {}
  virtual void notifyTourneyStatus(const Ref<TourneyStatus>& status) = 0;
  virtual void notifyTourneyTimeToStart(double milliseconds) = 0;
  /// Shows how long the tournament still runs. `fraction` is the part of its whole time that is left.
  virtual void notifyTourneyTimeToFinish(double milliseconds, double fraction) = 0;
  virtual void notifyTourneyWinners(const Ref<TourneyWinners>& winners) {}
  virtual void notifyTourneyStats(const Ref<TourneyStats>& stats) {}
  virtual void notifyTourneyBoughtIn(const Ref<TourneyStatus>& status) {}
  virtual void updatePot(int amount, bool cash) = 0;
  virtual void hideTourneys() = 0;
  virtual void showTourneys() = 0;
  virtual void compactTourneys(bool on) = 0;
};

/// Updates the tournament's remaining time and its pot ten times a second, because the server reports them
/// only every fifteen seconds. The pot rises slowly to its latest value.
class TourneyJuggler : public Object {
 public:
  ~TourneyJuggler() override;
  void start();
  void update(const Ref<Tourney>& tourney);
  /// called once when the countdown to the tournament's start or end has run out
  Callback<> timeOver;

 private:
  static constexpr int STEPS = 150;
  void repeat();

  Ref<Tourney> tourney_;
  Ref<DelayedCall> timer_;
  double displayValue_ = 0;
  int finalValue_ = 0;
  double increment_ = 0;
  /// the amount of the pot that was shown last; 0 after the server has sent a new one
  int reported_ = 0;
  bool cash_ = false;
  int overPhase_ = -1;  ///< the last phase whose time is over
};

/// Follows the tournament of the current game and counts the player's points.
///
///   IDLE ── the queue shows an active one ──> FOLLOWING ── a round or race begins while it runs ──> PLAYING
///     ^─────────────── it has ended, or the player has left its room ────────────────────────────────┘
///
/// The queue is the server's list of tournaments. PLAYING means that the player takes part in a tournament,
/// even between rounds.
class TourneyController : public Object {
 public:
  static inline Singleton<TourneyController> ME;
  static constexpr int UPDATE_INTERVAL_IN_SECS = 15;
  TourneyController();

  /// Dispatched when the server has sent the list of tournaments or the status of one.
  Event<> TOURNEY_UPDATE_EVENT{"TOURNEY_UPDATE_EVENT"};

  bool available() const { return queue_ != nullptr; }
  /// The latest list of tournaments. Null before the first one has arrived. A call that comes too early is
  /// logged as an error, but only once.
  Ref<TourneyQueue> getQueue();
  /// The status of the current tournament, or null.
  const Ref<TourneyStatus>& status() const { return status_; }
  /// Whether a tournament is active in the player's room. During a tournament, popups do not open by
  /// themselves.
  bool isTourneyActive() const { return status_ != nullptr; }
  static TourneyServices* services();

  // The room calls the functions from here to `notifyCollection`, so that the player gets points for what
  // happens there. Without a tournament they do nothing.

  /// Call this when a round or race begins. What it wins counts for the tournament that runs now, even if that ends
  /// before. If the player does not take part in it yet, asks the server to let him in, and returns true.
  bool buyIn();
  /// Call these when the player has seen what he has won, because the new ranking would reveal it.
  void addPattern(const Gamee& game, const std::string& patternId, int length = 1);
  /// A price counts, too: a part of it goes into the pot.
  void addMoney(const StatsMoney& money);
  /// Sends the points that the player has won since the last report. Otherwise they are sent with the next tick.
  void notifyCollection();
  int unsentPoints() const;  ///< points that the player has won, and the server does not know yet
  /// While `on`, the room needs the lower part of the screen, so the tournament's panel shrinks to a strip.
  void makeRoom(bool on);

  void requestQueue();
  void requestWinners(int tourneyId);
  void requestStats();
  /// Handles each of the server's six replies about tournaments.
  void execute(const Ref<Dto>& reply);

 private:
  enum class State { IDLE, FOLLOWING, PLAYING };
  /// PLAYING when the player takes part in the current tournament, FOLLOWING when he does not, IDLE when
  /// there is no tournament.
  State state() const;

  static bool engaged();
  static const Gamee* game();
  static bool send(const Ref<Dto>& request);
  /// Whether the tournament in `status_` belongs to the game that is open now.
  bool countingPoints() const;
  /// Whether the round or race that has begun last gives points.
  bool counts() const;

  /// Asks the server for news of the tournaments. Called every fifteen seconds.
  void listener();
  void updateTourneyStatus();
  void drop();
  void forget();
  void sendTourneyPoints();
  void report(const Ref<TourneyPoints>& points);
  /// Makes room for the points of a tournament. Those of an earlier one are lost, because it is over.
  void collectFor(int tourneyId);

  void enter(int tourneyId);
  void notifyEnded(int tourneyId);
  void notifyQueue(const Ref<TourneyQueue>& queue);
  void notifyTourneyStatus(const Ref<TourneyStatus>& status);

  Ref<TourneyQueue> queue_;
  Ref<Tourney> nextTourneyInQueue_;  ///< the next tournament of the current game, if none is active
  Ref<TourneyStatus> status_;        ///< the latest status of the current game's tournament
  int playingTourneyId_ = 0;         ///< the tournament that the server has let the player enter last
  Ref<Tourney> counted_;             ///< the tournament for which the last round or race counts, or null
  /// The player's points that have not been sent yet. Those of his first round wait here until the server has let him
  /// enter.
  Ref<TourneyPoints> pendingPoints_;
  Ref<Tally> tally_;            ///< of the points that were sent for the same tournament
  int endedTourneyId_ = 0;      ///< the tournament that ended last, whose late statuses are ignored
  double lastDelivery_ = -1e9;  ///< when points were last sent, in seconds of the steady clock
  Ref<TourneyJuggler> tourneyJuggler_;
  int pings_ = 0;
  bool queueDue_ = false;  ///< request the list of tournaments at the next tick
  bool queueMissed_ = false;
};

}  // namespace varlo
