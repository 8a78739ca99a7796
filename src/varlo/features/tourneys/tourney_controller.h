#pragma once

#include <string>

#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace engine {
class Dto;
}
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

/// Who shows the tournament. The program with one room has nobody.
class TourneyServices : public Object {
 public:
  virtual void notifyTourneyQueue(const Ref<TourneyQueue>& queue) {}
  virtual void notifyTourneyStatus(const Ref<TourneyStatus>& status) = 0;
  virtual void notifyTourneyTimeToStart(double milliseconds) = 0;
  /// With the share of the running time that is left.
  virtual void notifyTourneyTimeToFinish(double milliseconds, double fraction) = 0;
  virtual void notifyTourneyWinners(const Ref<TourneyWinners>& winners) {}
  virtual void notifyTourneyStats(const Ref<TourneyStats>& stats) {}
  virtual void notifyTourneyBoughtIn(const Ref<TourneyStatus>& status) {}
  virtual void updatePot(int amount, bool cash) = 0;
  virtual void hideTourneys() = 0;
  virtual void showTourneys() = 0;
  virtual void compactTourneys(bool on) = 0;
};

/// Moves what shows between two statuses, ten times a second: the time, and the pot, which climbs to the latest
/// pool while the next status is on its way.
class TourneyJuggler : public Object {
 public:
  ~TourneyJuggler() override;
  void start();
  void update(const Ref<Tourney>& tourney);

 private:
  static constexpr int STEPS = 150;
  void repeat();

  Ref<Tourney> tourney_;
  Ref<DelayedCall> timer_;
  double displayValue_ = 0;
  int finalValue_ = 0;
  double increment_ = 0;
  int reported_ = 0;  ///< since the last status
  bool cash_ = false;
};

/// Follows the tournament of the game that the player is in, and counts his points.
///
///   idle ── the queue shows an active one ──> following ── a round begins while it runs ──> playing
///     ^───────────────── it has ended, or he has left its room ──────────────────────────────┘
///
/// Every fifteen seconds it asks for what that state needs: the queue, the ranking, or, by sending points, his place.
class TourneyController : public Object {
 public:
  static inline One<TourneyController> ME;
  static constexpr int UPDATE_INTERVAL_IN_SECS = 15;
  TourneyController();

  /// After each queue and each status.
  Event<> TOURNEY_UPDATE_EVENT{"TOURNEY_UPDATE_EVENT"};

  bool available() const { return queue_ != nullptr; }
  /// The last one that came; before that null, which is reported once.
  Ref<TourneyQueue> getQueue();
  /// Of the tournament that is followed, or null.
  const Ref<TourneyStatus>& status() const { return status_; }
  /// No popup opens by itself then.
  bool isTourneyActive() const { return status_ != nullptr; }
  static TourneyServices* services();

  // What the room tells. Outside of a running tournament nothing comes of it.
  /// A round has begun. Answers whether the player is being entered.
  bool buyIn();
  void addPattern(const Gamee& game, const std::string& patternId, int length = 1);
  void addMoney(const StatsMoney& money);
  /// The player has seen what he has won: its points may show too.
  void notifyCollection();
  /// Whether the room itself needs the foot of the screen.
  void makeRoom(bool on);

  void requestQueue();
  void requestWinners(int tourneyId);
  void requestStats();
  /// Any of the six replies.
  void execute(const Ref<Dto>& reply);

 private:
  static bool engaged();
  static const Gamee* game();
  static void send(const Ref<Dto>& request);
  bool countingPoints() const;
  bool counts() const;

  void listener();
  void updateTourneyStatus();
  void drop();
  void forget();
  void sendTourneyPoints(int tourneyId);
  void sendEmptyTourneyPoints(int tourneyId);

  void enter(int tourneyId);
  void notifyEnded(int tourneyId);
  void notifyQueue(const Ref<TourneyQueue>& queue);
  void notifyTourneyStatus(const Ref<TourneyStatus>& status);

  Ref<TourneyQueue> queue_;
  Ref<Tourney> nextTourneyInQueue_;  ///< of the current game, while none of it is active
  Ref<TourneyStatus> status_;
  int playingTourneyId_ = 0;
  int endedTourneyId_ = 0;            ///< a status of it that comes late is passed over
  Ref<TourneyPoints> pendingPoints_;  ///< for the one that he plays
  double lastDelivery_ = -1e9;        ///< in seconds of the steady clock
  Ref<TourneyJuggler> tourneyJuggler_;
  int pings_ = 0;
  bool queueDue_ = false;   ///< at the next tick
  bool pointsDue_ = false;  ///< the same: the network was missing when they were
  bool queueMissed_ = false;
};

}  // namespace varlo
