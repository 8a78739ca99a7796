#pragma once

#include <optional>
#include <string>

#include "domain/money/stats_money.h"
#include "platform/time/juggler.h"
#include "qorbin/statics.h"
#include "varlo/base.h"

namespace varlo {

class VBNewRound;

/// Divides a payout into steps and calls back for each, so that the money moves to the counters piece by
/// piece. This takes longer when the win is large compared to the stake.
class Looper : public Object, public Animatable {
 public:
  static constexpr double COLLECTION_TIME_BASE = 0.08 * Statics::SECOND;
  static constexpr int SHORTEST_STEP = Statics::SECOND / 30;

  /// Calls `counted` for one part of `money` after the other, so that the player's counters rise in steps.
  /// Calls `done` at the end. `money` must be either coins or cash.
  Looper(StatsMoney money, int stake, Callback<const StatsMoney&> counted, Callback<> done);

  const StatsMoney& money() const { return money_; }  ///< the money that has yet to move to the counters
  int loops() const { return loops_; }                ///< remaining steps
  double interval() const { return interval_; }       ///< seconds for each step
  std::string toString() const;

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }

 private:
  void step();

  StatsMoney money_;
  bool cash_;
  Callback<const StatsMoney&> counted_;
  Callback<> done_;
  int loops_ = 0;
  int objectsPerLoop_ = 0;
  /// how many steps must count one coin (or unit of cash) more than the others, because the payout cannot be
  /// divided evenly among the steps
  int objectsPerLoopRemainder_ = 0;
  double interval_ = 0;
  double time_ = 0;
};

/// Moves the payout of a round to the player's counters, piece by piece. The money is booked before; this
/// only shows it.
///
/// Each room has a subclass that shows the counting. The room's view owns it.
class AutoCollector : public Object {
 public:
  static inline Weak<AutoCollector> ME;  ///< null when no room is open
  /// Whether a payout is being collected.
  static bool busy() { return ME && ME->collecting(); }

  AutoCollector();
  /// Call this when the room closes. If the counters are still counting up a payout, they show all of it at
  /// once.
  void dispose();

  /// Moves the payout of a round to the player's counters, piece by piece. `callback` is called at the end;
  /// pass `NULL_CALLBACK` if he leaves the room, so that nobody asks whether he can pay another round. With
  /// `breathBeforeStart`, the player first has a moment to read the sum.
  void collect(Callback<> callback, const StatsMoney& money, const VBNewRound& newRound,
               bool breathBeforeStart, bool unlockMoney = true);
  const Callback<> NULL_CALLBACK{this, [] {}};

  /// Ends the collection of the payout at once. The counters then show all of the money.
  void interrupt();
  /// When the player has no money for the next round, the collection of the payout ends only after he has
  /// seen a notice about that. Call this when he has seen it.
  void notifyInsufficientPopupTriggered();

  bool collecting() const { return state_ != State::IDLE; }
  bool breathing() const { return state_ == State::BREATHING; }
  /// Returns how often the game has paused to let the player read a payout. If the number grows while the
  /// play button is held down, releasing the button must not start the next round.
  int breathCount() const { return breathCount_; }

 protected:
  virtual bool autoPlaying() const = 0;
  /// Called with true when the counting of a payout begins, and with false when its collection has ended. Not
  /// called if autoplay was on when the counting began. A room overrides this to enable its play button at
  /// one of these moments.
  virtual void enablePlay(bool beginning) = 0;
  /// Called when a payout begins to move.
  virtual void notifyStart() = 0;
  virtual void updatePayout(const StatsMoney& rest) = 0;
  /// Called when the animation of the payout has ended. A room can end the animation's sound here.
  virtual void notifyEnd() = 0;
  /// Called when the animation of the payout is skipped. A room can end the animation's sound here.
  virtual void expedite() {}

 private:
  enum class State {
    IDLE,
    BREATHING,
    COUNTING,
    SHORT_OF_MONEY  ///< counted, but the player cannot pay the next round, so a notice is shown
  };
  struct Collection {
    Callback<> callback;
    StatsMoney money;
    StatsMoney totalNextStake;
    StatsMoney minimalTotalStake;
    int stake = 1;
    bool unlockMoney = true;
    bool autoPlayEnabledOnStart = false;
  };

  void start();
  void counted(const StatsMoney& pieces);
  void finish();
  void cutShort();
  void handBackIfMoneySuffices();
  bool moneySuffices() const;
  void handBack(bool playable);

  State state_ = State::IDLE;
  Collection collection_;
  Ref<Looper> looper_;
  Ref<DelayedCall> breath_;
  int breathCount_ = 0;
};

/// Tells whether a press of the play button must be ignored. Make one of these at each press. A press during
/// the pause before the payout is counted was meant for the round that has just ended. It must neither skip
/// the count nor start the next round.
class AutoCollectorButtonEventApprover {
 public:
  AutoCollectorButtonEventApprover();

  bool cancelPress() const { return breathing_; }
  bool cancelRelease() const { return breathing_ || breaths() > breathCount_; }
  std::string toString() const;

 private:
  static int breaths() { return AutoCollector::ME ? AutoCollector::ME->breathCount() : 0; }

  bool breathing_;
  int breathCount_;
};

}  // namespace varlo
