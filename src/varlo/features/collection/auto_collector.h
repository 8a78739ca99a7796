#pragma once

#include <optional>
#include <string>

#include "domain/money/stats_money.h"
#include "platform/time/juggler.h"
#include "varlo/base.h"

namespace varlo {

class VBNewRound;

/// Divides a payout into steps and calls back for each, so that the money moves to the counters piece by
/// piece. This takes longer when the win is large compared to the stake.
class Looper : public Object, public Animatable {
 public:
  static constexpr double COLLECTION_TIME_BASE = 80;  ///< milliseconds
  static constexpr int SHORTEST_STEP = 33;            ///< milliseconds

  /// `counted` is called with the money of each step, `done` at the end. Throws when `money` is zero, or has
  /// both cash and coins.
  Looper(StatsMoney money, int stake, Callback<const StatsMoney&> counted, Callback<> done);

  const StatsMoney& money() const { return money_; }  ///< the part of the payout that is not counted yet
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

/// Collects the payout of a round, which has been booked and locked before. The money moves from the payout
/// box to the counters, piece by piece. At the end the callback is called exactly once, and no money is
/// locked.
///
/// Each room has a subclass that shows the counting. The room's view owns it.
class AutoCollector : public Object {
 public:
  static inline Weak<AutoCollector> ME;  ///< null when no room is open
  /// Whether a payout is being collected.
  static bool busy() { return ME && ME->collecting(); }

  AutoCollector();
  /// Ends the collection at once, without checking whether the player can pay the next round.
  void dispose();

  /// Starts a collection. `callback` is called at the end; pass `NULL_CALLBACK` if you do not need it. A
  /// running collection is ended at once. With `breathBeforeStart` there is a short pause first, in which the
  /// player can read the sum.
  void collect(Callback<> callback, const StatsMoney& money, const VBNewRound& newRound,
               bool breathBeforeStart, bool unlockMoney = true);
  const Callback<> NULL_CALLBACK{this, [] {}};

  /// Ends the running collection at once, whether it still pauses or counts already.
  void interrupt();
  bool interruptIfCollecting();
  /// Called when the player has been told that there is not enough money for the next round. Ends the
  /// collection of the payout, and calls the callback that was passed to `collect`.
  void notifyInsufficientPopupTriggered();

  bool collecting() const { return state_ != State::IDLE; }
  bool breathing() const { return state_ == State::BREATHING; }
  /// How many collections have begun with a pause. If this number grows while a button is held down, the
  /// press was meant for the former round and is ignored.
  int breathCount() const { return breathCount_; }

 protected:
  virtual bool autoPlaying() const = 0;
  /// Enables the play button. Called with true when the count of the payout begins, and with false when the
  /// collection has ended. Not called if autoplay was on when the count began.
  virtual void enablePlay(bool beginning) = 0;
  virtual void notifyStart(int loops, double interval, const StatsMoney& money) = 0;
  virtual void updatePayout(const StatsMoney& rest) = 0;
  /// Called when the whole payout has been counted.
  virtual void notifyEnd() = 0;
  /// Called when the count of the payout is cut short, for example by the player.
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
