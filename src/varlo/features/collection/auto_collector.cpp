/*
 * Runs the collection of a payout as a small state machine around a timed counter. `collect` may
 * first pause for a breath; `start` then gives the Looper to the juggler, and each step comes back
 * through `counted` until `finish`. If the money suffices for the next round, the collection is
 * handed back, otherwise it waits for a notice to be seen. Each way out ends in `handBack`, which
 * calls the caller's callback. The approver compares breath counts to judge presses around the
 * pause.
 */
#include "varlo/features/collection/auto_collector.h"

#include <algorithm>
#include <cmath>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "qorbin/log/utils.h"
#include "varlo/games/vb_round.h"
#include "view/animation/juggler.h"

namespace varlo {

namespace {
double timesTheStake(const StatsMoney& money, int stake) {
  // The cast keeps the fraction: 50 coins at a stake of 20 give 2.5, not 2.
  return static_cast<double>(money.coinsEquivalent()) / stake;
}
}  // namespace

// --- the count

Looper::Looper(StatsMoney money, int stake, Callback<const StatsMoney&> counted, Callback<> done)
    : money_(std::move(money)),
      cash_(money_.cashOnly()),
      counted_(std::move(counted)),
      done_(std::move(done)) {
  // The number of objects is a divisor below, so the money must not be nil; `start` sees to that.
  int objects = money_.objects();
  int total =
      static_cast<int>(std::lround(COLLECTION_TIME_BASE * std::pow(timesTheStake(money_, stake), 0.67)));
  int stepTime = std::max(total / objects, SHORTEST_STEP);
  // 1000 coins at a stake of 10 give a total of 1750 ms. 1750 / 1000 is below the shortest step of
  // 33 ms, so there are 1750 / 33 = 53 steps. Each counts 18 coins, and the remainder of 46 gives
  // the first 46 steps one more. Small payouts still get 3 or 12 steps, some of which may count
  // nothing.
  loops_ = std::max(total / stepTime, cash_ ? 3 : 12);
  interval_ = stepTime / 1000.0;
  objectsPerLoop_ = objects / loops_;
  objectsPerLoopRemainder_ = objects % loops_;
}

std::string Looper::toString() const {
  return money_.text() + " " + std::to_string(loops_) + ":" + logText(interval_) + " " +
         std::to_string(objectsPerLoop_) + ":" + std::to_string(objectsPerLoopRemainder_);
}

void Looper::advanceTime(double seconds) {
  // A long frame makes up for several steps, and the time left over is kept for the next one. A
  // step's callback may interrupt the collection and take the looper off the juggler, so holder()
  // is tested before each step.
  for (time_ += seconds; time_ >= interval_ && loops_ > 0 && holder(); time_ -= interval_) step();
  if (loops_ > 0 || !holder()) return;
  holder()->remove(this);
  done_();
}

void Looper::step() {
  int objects = objectsPerLoop_ + (objectsPerLoopRemainder_ > 0);
  if (objectsPerLoopRemainder_ > 0) --objectsPerLoopRemainder_;
  // The steps and the money are reduced before the callback, because AutoCollector::counted reads
  // the rest from money().
  --loops_;
  (cash_ ? money_.cash : money_.coins) -= objects;
  counted_(cash_ ? StatsMoney::makeCash(objects) : StatsMoney::makeCoins(objects));
}

// --- the collector

AutoCollector::AutoCollector() {
  if (ME) throw MorveskError("a second collector");
  ME = this;
}

void AutoCollector::dispose() {
  // A collector that is no longer the current one must not clear ME for its successor.
  if (ME.get() != this) return;
  if (collecting()) {
    cutShort();
    handBack(false);
  }
  ME = {};
}

void AutoCollector::collect(Callback<> callback, const StatsMoney& money, const VBNewRound& newRound,
                            bool breathBeforeStart, bool unlockMoney) {
  if (!callback) throw MorveskError("null callback");
  if (money.cashAndCoins()) throw MorveskError("cash and coins cannot be counted as one");
  if (state_ == State::COUNTING) {
    Utils::log("looper.loops:" + std::to_string(looper_->loops()), looper_->money().text(), money.text());
    Utils::logError(MorveskError("busy looper"), false);
  }
  // The arguments are checked before this, so a bad call leaves a running collection alone. The
  // old collection must be handed back before collection_ is overwritten, or its callback would be
  // lost.
  interrupt();
  collection_ = {std::move(callback),     money,      newRound.getMoney(), newRound.getMinimalMoney(),
                 newRound.unitaryStake(), unlockMoney};
  if (!breathBeforeStart) return start();
  state_ = State::BREATHING;
  ++breathCount_;
  // The pause grows slowly with the win: 20 times the stake gives 0.15 * ln 20, about 0.45
  // seconds, and a win up to the stake gives 0.
  double seconds = 0.15 * std::log(std::max(timesTheStake(money, collection_.stake), 1.0));
  breath_ = juggler->delayCall({this, &AutoCollector::start}, seconds);
}

void AutoCollector::start() {
  collection_.autoPlayEnabledOnStart = autoPlaying();
  if (collection_.money.nil()) return handBackIfMoneySuffices();
  // The player may have spent a part of his prize already. Only the rest moves to the counters.
  StatsMoney left = collection_.unlockMoney ? hud()->lockedPartOf(collection_.money) : collection_.money;
  updatePayout(left);
  if (left.nil()) return finish();
  looper_ = make<Looper>(left, collection_.stake, Callback<const StatsMoney&>{this, &AutoCollector::counted},
                         Callback<>{this, &AutoCollector::finish});
  state_ = State::COUNTING;
  Utils::log("AutoCollect " + looper_->toString());
  juggler->add(looper_);
  if (!collection_.autoPlayEnabledOnStart) enablePlay(true);
  notifyStart();
}

void AutoCollector::counted(const StatsMoney& pieces) {
  updatePayout(looper_->money());
  if (!collection_.unlockMoney) return;
  hud()->unlockRest("advanceTime", pieces);
  bool cash = collection_.money.cashOnly();
  hud()->update(cash, !cash, false);
}

void AutoCollector::finish() {
  notifyEnd();
  handBackIfMoneySuffices();
}

void AutoCollector::interrupt() {
  if (!collecting()) return;
  cutShort();
  handBack(moneySuffices());
}

void AutoCollector::notifyInsufficientPopupTriggered() {
  // During the breath this does nothing, and the count still follows. A running count is cut
  // short; after a finished one only the handing back remains.
  if (!collecting() || breathing()) return;
  if (state_ == State::COUNTING) cutShort();
  handBack(true);
}

// This stops the timers but leaves the state as it is, so callers must follow it with handBack.
void AutoCollector::cutShort() {
  Utils::log("AutoCollect " + collection_.money.text() + " EXPEDITE");
  juggler->remove(breath_);
  juggler->remove(looper_);
  expedite();
}

void AutoCollector::handBackIfMoneySuffices() {
  // The state must leave IDLE even if the money suffices, because handBack returns at once in
  // IDLE, and a collection without breath or count is still in that state.
  state_ = State::SHORT_OF_MONEY;
  if (moneySuffices()) handBack(true);
}

bool AutoCollector::moneySuffices() const {
  return collection_.callback == NULL_CALLBACK ||
         hud()->checkMoneySuffice(collection_.totalNextStake, collection_.minimalTotalStake);
}

void AutoCollector::handBack(bool playable) {
  if (std::exchange(state_, State::IDLE) == State::IDLE) return;
  juggler->remove(breath_);
  // State and collection are cleared before the callback runs, so that it can start the next
  // collection without this one overwriting it.
  auto ended = std::exchange(collection_, {});
  if (hud()) hud()->flushStats(playable ? "AutoCollector.makeCallback:1" : "AutoCollector.makeCallback:2");
  ended.callback();
  if (playable && !ended.autoPlayEnabledOnStart) enablePlay(false);
}

// --- presses near the pause

AutoCollectorButtonEventApprover::AutoCollectorButtonEventApprover()
    : breathing_(AutoCollector::ME && AutoCollector::ME->breathing()), breathCount_(breaths()) {}

// The last two numbers are the breaths at the press and now. With 4 and 5, a pause began while the
// button was held, so cancelRelease() is true.
std::string AutoCollectorButtonEventApprover::toString() const {
  return "ACBEA[" + logText(breathing_) + "," + std::to_string(breathCount_) + "," +
         std::to_string(breaths()) + "]";
}

}  // namespace varlo
