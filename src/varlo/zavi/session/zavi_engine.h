#pragma once

#include "platform/core/one.h"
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

  /// Whether the cards can be shown already.
  virtual bool isInitiated() const { return false; }
  /// The stake has changed: by the player, because there was not enough money, or for a free spin. The marks
  /// on the cards have been updated.
  virtual void stakeWalked(int unitaryStake) {}
  /// The stored power-up has arrived after the room was opened. Updates pawn, bar, cards and play button.
  virtual void bonusRestored() {}

  // The bottom panel.
  virtual void openTotalPrice() {}
  /// Called for each press on PLAY. Shows the big free-spin tag instead of the small one, or hides the big
  /// one if there are no free spins.
  virtual void showFreeSpinTag(bool freeSpins) {}
  /// Shows the small tag with the number of free spins. Hides it at 0.
  virtual void showFreeSpinCount(int count) {}
  /// Called when a press on PLAY has started no round. The press may already have shown the big tag for free
  /// spins. The view hides this tag again. A tenth of a second later it calls `ZaviEngine::verifyFreeTag`,
  /// which shows the small tag.
  virtual void playRefused() {}
  /// The round has been paid. The payout box shows the prize from now on and ignores presses.
  virtual void showPrizeBox() {}

  // These functions play back a round whose results have already been computed and booked.
  virtual void processRound(const Ref<Round>& round) {}
  virtual void processExtra(const Extra& extra) {}
  /// The round has drawn the picked ball and the remaining default balls.
  virtual void notifyPickedBall(int ball) {}
  /// The player has ended the round.
  virtual void endRound() {}
  /// Called when the engine is disposed of. From then on the view must not show any more balls.
  virtual void halt() {}

  virtual void openBoard() {}
};

/// The connection to the jackpot, which is won with a full card.
class PatternLinkage : public Object {
 public:
  /// Called when a new round has been computed. Forgets the previous one.
  virtual void reset() = 0;
  /// Called for each draw that has filled a card, before the player sees the draw.
  virtual void activate(Round& round, int drawIndex) = 0;
  /// Called when a draw is shown to the player. Books the jackpot if this draw has won it.
  virtual void unlock(Round& round, int drawIndex) = 0;
};

/// Connects the rules, the player's money and the screen. For a press it checks the balance, books the price,
/// computes the result and starts the playback. Prizes are booked at once as well, but locked, so that the
/// counters do not show them before the playback.
class ZaviEngine : public VBEngine {
 public:
  static inline One<ZaviEngine> ME;
  ~ZaviEngine() override;
  /// A reference to the engine for the room's controller. It does not keep the engine alive; only `ME` does.
  Ref<Engine> ref() { return {Ref<Engine>(), this}; }

  Ref<NewRound> newRound;  ///< cards and stake for the next round; null while the room is closed
  /// the running round, from the press on PLAY until its payout has been collected; otherwise null
  Ref<Round> round;

  /// The room's view sets itself here, and null when it is disposed of.
  void view(EngineView* view) { view_ = view; }
  /// The room's view. While there is none, a view that does nothing.
  EngineView& view() const { return view_ ? *view_ : nobody_; }
  Weak<PatternLinkage> linkage;  ///< the connection to the VIP jackpot, which the jackpot session sets
  /// Dispatched when the player has paid for a round or a ball, with the price in coins. Cash is converted.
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
  /// The player has picked a ball. Continues the round and books its prizes.
  void notifyPickedBall(int ball);

  /// False when the next ball costs more cash than the player has.
  bool tryExtraCash() const;
  /// Call this when the payout has been counted. Ends the round.
  void collect();
  /// Shows on the small tag how many free spins are left.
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

  bool mayStartRound();
  void showStake();
  void bonusRestored();
  /// Books the prizes of all draws from `firstDraw` on.
  void bookPrizes(int firstDraw, const StatsAction& action);

  EngineView* view_ = nullptr;
  mutable EngineView nobody_;
};

}  // namespace varlo::zavi
