#pragma once

#include "platform/core/singleton.h"
#include "qorbin/events/event.h"
#include "varlo/zavi/rules/round.h"
#include "varlo/zavi/session/new_round.h"
#include "varlo/zavi/session/vb_engine.h"

namespace varlo::zavi {

/// What the engine needs from its screen. `ZaviView` implements it.
class EngineView : public VBView {
 public:
  /// Removes the view from the engine, which would otherwise call a view that no longer exists.
  ~EngineView() override;

  /// Whether the room's screen has been built. Before that, it cannot show cards.
  virtual bool isInitiated() const { return false; }
  /// Called when the stake has changed. The screen then shows the new stake.
  virtual void stakeWalked(int unitaryStake) {}
  /// Called when the server's flags, which contain the active power-up, have arrived only after the room was
  /// opened. Updates pawn, bar, cards and play button.
  virtual void bonusRestored() {}

  // The bottom panel.
  virtual void openTotalPrice() {}
  /// Called for each press on PLAY. Shows a large sign if the player has a free spin for this round, and
  /// hides the sign otherwise.
  virtual void showFreeSpinTag(bool freeSpins) {}
  /// Shows the small tag with the number of free spins. Hides it at 0.
  virtual void showFreeSpinCount(int count) {}
  /// Called when PLAY was pressed but no round can start, for example for lack of money. Hides the large sign
  /// for a free spin, which the press may have shown.
  virtual void playRefused() {}
  /// Called when a round starts. Makes the payout box show the prize instead of the stake, and ignore
  /// presses.
  virtual void showPrizeBox() {}

  // These functions play back a round whose results have already been computed and booked.
  virtual void processRound(const Ref<Round>& round) {}
  virtual void processExtra(const Extra& extra) {}
  /// Called when the player has chosen the next ball, which the power-up `HandpickBonus` allows. Continues
  /// the playback of the round.
  virtual void notifyPickedBall(int ball) {}
  /// Called when the player has pressed END instead of buying another ball. Shows the payout of the round's
  /// prize.
  virtual void endRound() {}
  /// Called when the engine is disposed of. From then on the view must not show any more balls.
  virtual void halt() {}

  virtual void openBoard() {}
};

/// The interface through which the engine tells the jackpot about full cards. A full card can win the
/// jackpot.
class PatternLinkage : public Object {
 public:
  /// Called when a round starts. Forgets the full cards of the previous round.
  virtual void reset() = 0;
  /// Remembers which ball completes a full card. The jackpot is booked only when the player sees this ball.
  virtual void activate(int drawIndex) = 0;
  /// Called for each ball when it has landed. If the ball wins the jackpot, books it, and returns it.
  virtual StatsMoney unlock(int drawIndex) = 0;
};

/// Connects the rules, the player's money and the screen. For a press it checks the balance, books the price,
/// computes the result and starts the playback. Prizes are booked at once as well, but locked, so that the
/// counters do not show them before the playback.
class ZaviEngine : public VBEngine {
 public:
  static inline Singleton<ZaviEngine> ME;
  ~ZaviEngine() override;
  /// Returns this engine as a `Ref`. The engine is a global object, so the `Ref` does not own it.
  Ref<Engine> ref() { return {Ref<Engine>(), this}; }

  Ref<NewRound> newRound;  ///< cards and stake for the next round; null while the room is closed
  /// the running round, from the press on PLAY until its payout has been collected; otherwise null
  Ref<Round> round;

  /// The room's view sets itself here, and null when it is disposed of.
  void view(EngineView* view) { view_ = view; }
  /// The room's view. While there is none, a view that does nothing.
  EngineView& view() const { return view_ ? *view_ : nobody_; }
  Weak<PatternLinkage> linkage;  ///< the VIP jackpot, which a full card can win
  /// Dispatched when the player has paid for a round or an extra ball, with the price in coins. A price in
  /// cash, the game's other currency, is converted to coins.
  Event<int> SPENT{"SPENT"};

  void initiate() override;
  void dispose() override;
  void viewInitiated() { clearCards(); }
  int freeSpinIFlag() const override;

  // Called when the player has pressed a button or a card. True means that the press had an effect.

  /// Starts a round. Throws while there is one.
  bool callNewRound();
  bool callExtra();
  bool callSuperExtra() { return callExtra(); }
  bool callBoard();
  void endRound();
  /// New cards.
  void shuffle();
  /// Called when the player has chosen the next ball himself, as the power-up `HandpickBonus` allows.
  /// Continues the round and books its prizes.
  void notifyPickedBall(int ball);

  /// False when the next ball costs more cash than the player has.
  bool tryExtraCash() const;
  /// Ends the round, so that the next one can start. Called when the player has seen the whole round and its
  /// prize.
  void collect();
  /// Updates the sign that shows the player how many free spins are left.
  void verifyFreeTag();
  /// Shows the same cards without the marks of the last round.
  void clearCards();

 private:
  VBNewRound* newRoundd() const override { return newRound.get(); }
  VBRound* roundd() const override { return round.get(); }
  VBView& vieww() const override { return view(); }
  const StatsAction* freeSpinAction() const override;
  int vipSpinIFlag() const override;
  const StatsAction* vipSpinAction() const override;

  /// Spends a free spin if there is one, and may lower the stake to one that he can pay. False when no round can start.
  bool prepareRound();
  void showStake();
  void bonusRestored();
  /// Books the prizes of this round's balls, from the index `firstDraw` on. The prizes of earlier balls are
  /// booked already.
  void bookPrizes(int firstDraw, const StatsAction& action);

  EngineView* view_ = nullptr;
  mutable EngineView nobody_;
};

}  // namespace varlo::zavi
