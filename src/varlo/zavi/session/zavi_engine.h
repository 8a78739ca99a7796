#pragma once

#include "platform/core/one.h"
#include "qorbin/events/event.h"
#include "varlo/zavi/rules/round.h"
#include "varlo/zavi/session/new_round.h"
#include "varlo/zavi/session/vb_engine.h"

namespace varlo::zavi {

/// All that the engine asks of the screen. `ZaviView` is the one that shows something.
class EngineView : public VBView {
 public:
  /// The engine forgets a view that is gone.
  ~EngineView() override;

  /// Whether the cards can be drawn yet.
  virtual bool isInitiated() const { return false; }
  /// The stake has been walked, lowered for lack of money or reset for a free spin. The fish have moved already.
  virtual void stakeWalked(int unitaryStake) {}
  /// The stored power-up has come from the server only after the room had opened: pawn, bar, cards and the
  /// play button catch up.
  virtual void bonusRestored() {}

  // The bottom panel.
  virtual void openTotalPrice() {}
  /// A press on PLAY. With free spins the big tag shows and the small one hides; without, the big one hides.
  virtual void showFreeSpinTag(bool freeSpins) {}
  /// The small tag plays with the count; at 0 it stops.
  virtual void showFreeSpinCount(int count) {}
  /// The press started no round: `ZaviEngine::verifyFreeTag` is due in a tenth of a second.
  virtual void playRefused() {}
  /// The round is paid: the payout box takes no more presses and turns to the prize.
  virtual void showPrizeBox() {}

  // Playback. What is handed over has been computed and booked.
  virtual void processRound(const Ref<Round>& round) {}
  virtual void processExtra(const Extra& extra) {}
  /// The round has drawn the picked ball and the rest of its default balls.
  virtual void notifyPickedBall(int ball) {}
  /// The player has ended the round.
  virtual void endRound() {}
  /// The engine ends: no more balls.
  virtual void halt() {}

  virtual void openBoard() {}
};

/// What else hangs on a full card: the jackpot.
class PatternLinkage : public Object {
 public:
  /// A new round has been computed: what an earlier one left unshown wins nothing.
  virtual void reset() = 0;
  /// That draw of the round has filled a card. It has been computed, not shown.
  virtual void activate(Round& round, int drawIndex) = 0;
  /// Playback shows that draw.
  virtual void unlock(Round& round, int drawIndex) = 0;
};

/// Stands between the rules, the player's money and the screen: turns a press into a check, a booking, a
/// computation and its playback. Prices are booked at the press; prizes as soon as they are computed, locked
/// until the screen has shown them.
class ZaviEngine : public VBEngine {
 public:
  static inline One<ZaviEngine> ME;
  ~ZaviEngine() override;
  /// For the room's controller. `ME` stays the owner.
  Ref<Engine> ref() { return {Ref<Engine>(), this}; }

  Ref<NewRound> newRound;  ///< from `initiate` to `dispose`
  Ref<Round> round;        ///< from the press on PLAY until its payout is collected

  /// The room's view puts itself here when it is made, and null when it is disposed of.
  void view(EngineView* view) { view_ = view; }
  /// Without one, a view that shows nothing.
  EngineView& view() const { return view_ ? *view_ : nobody_; }
  Weak<PatternLinkage> linkage;  ///< the jackpot session puts itself here
  /// A round or a ball was bought for so many coins, cash counted in coins. The jackpot session listens.
  Event<int> SPENT{"SPENT"};

  void initiate() override;
  void dispose() override;
  void viewInitiated() { clearCards(); }
  int freeSpinIFlag() const override;

  // The presses; they answer whether something came of them.
  /// Throws while a round is held.
  bool callNewRound();
  bool callExtra();
  bool callSuperExtra() { return callExtra(); }
  bool callBoard();
  void endRound();
  /// New cards.
  void shuffle();
  /// The player has picked that number: the round goes on, and what it wins is booked.
  void notifyPickedBall(int ball);

  /// Whether the cash is there for the next ball, if it costs any.
  bool tryExtraCash() const;
  /// The payout has been counted: the round is over.
  void collect();
  void verifyFreeTag();
  /// Shows the same cards again, without the marks of a round.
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
  /// Books what the draws from that one on have won.
  void bookPrizes(int firstDraw, const StatsAction& action);

  EngineView* view_ = nullptr;
  mutable EngineView nobody_;
};

}  // namespace varlo::zavi
