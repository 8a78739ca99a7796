#pragma once

#include <optional>
#include <string>

#include "domain/money/stats_money.h"
#include "platform/time/juggler.h"
#include "varlo/base.h"

namespace varlo {

class VBNewRound;

/// Counts a payout down in steps: the greater the win against the stake, the longer it takes.
class Looper : public Object, public Animatable {
 public:
  static constexpr double COLLECTION_TIME_BASE = 80;  ///< ms
  static constexpr int SHORTEST_STEP = 33;            ///< ms

  /// `counted` hears of each step's pieces, `done` of the end. Money of both kinds, or none, throws.
  Looper(StatsMoney money, int stake, Callback<const StatsMoney&> counted, Callback<> done);

  const StatsMoney& money() const { return money_; }  ///< still to count
  int loops() const { return loops_; }                ///< steps still to come
  double interval() const { return interval_; }       ///< seconds a step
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
  int objectsPerLoopRemainder_ = 0;  ///< so many steps still take one piece more
  double interval_ = 0;
  double time_ = 0;
};

/// Collects the payout of a round, which is booked and locked already: piece by piece it leaves the room's
/// payout box and reaches the counters. Then control is handed back, exactly once, and nothing stays locked.
///
/// Each room derives its own, which shows the count; the room's view owns it.
class AutoCollector : public Object {
 public:
  static inline Weak<AutoCollector> ME;  ///< null while no room is open
  /// Whether a room is collecting.
  static bool busy() { return ME && ME->collecting(); }

  AutoCollector();
  /// Ends a collection at once, and asks nobody whether the money suffices.
  void dispose();

  /// `callback` gets control back; who does not care passes `NULL_CALLBACK`. A collection that is still under
  /// way ends at once. With `breathBeforeStart` the player first has a moment to look at the sum.
  void collect(Callback<> callback, const StatsMoney& money, const VBNewRound& newRound,
               bool breathBeforeStart, bool unlockMoney = true);
  const Callback<> NULL_CALLBACK{this, [] {}};

  /// Ends the pause and the count at once.
  void interrupt();
  bool interruptIfCollecting();
  /// The bar has told the player that the money is short: control goes back all the same.
  void notifyInsufficientPopupTriggered();

  bool collecting() const { return state_ != State::IDLE; }
  bool breathing() const { return state_ == State::BREATHING; }
  int breathCount() const { return breathCount_; }  ///< pauses so far

 protected:
  virtual bool autoPlaying() const = 0;
  /// Without autoplay: the count begins, or control has been handed back.
  virtual void enablePlay(bool beginning) = 0;
  virtual void notifyStart(int loops, double interval, const StatsMoney& money) = 0;
  virtual void updatePayout(const StatsMoney& rest) = 0;
  /// The last piece is counted.
  virtual void notifyEnd() = 0;
  /// The count is cut short.
  virtual void expedite() {}

 private:
  enum class State {
    IDLE,
    BREATHING,
    COUNTING,
    SHORT_OF_MONEY  ///< counted, but the next round cannot be paid: the bar has the word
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

/// What the collector was doing at a press. A press that falls into the pause before a count was meant for
/// the round that has just ended: it must not skip the count, nor start the next round.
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
