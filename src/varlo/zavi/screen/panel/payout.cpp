/*
 * Draws a box with two faces, the prize and the stake, and turns between them. A payout that is
 * not empty turns it to the prize at once, and a timer started by showBetComp turns it back. A
 * press moves the engine's next round to another stake. The tab with the total price slides
 * independently of the faces.
 */
#include "varlo/zavi/screen/panel/payout.h"

#include <cmath>

#include "domain/texts/dictio.h"
#include "platform/time/timer.h"
#include "qorbin/text/text_utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/zavi/board/power_up_panel.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/screen/cards/idle_demo.h"
#include "varlo/zavi/screen/panel/button_panel.h"
#include "varlo/zavi/session/zavi_engine.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

namespace {
constexpr int TOTAL_CLOSED_Y = 2, TOTAL_OPEN_Y = -28;
}

Payout::Payout() { singleton(ME, this); }
// Defined here because the header only declares RuntimeTimer, and unique_ptr needs the complete
// type to delete it.
Payout::~Payout() = default;

void Payout::draww() {
  // The tab is added before the box's picture, so it lies behind it and slides out from there.
  drawTotalTag();
  addImage("contpayout");

  prize_ = addComp({{VISIBLE, false}});
  Props icon{{CENTER_PIVOTS, true}, {SCALE, 0.75}, {X, 44}, {Y, 44}};
  coin_ = prize_->addImage("ficha78_sk", icon);
  cash_ = prize_->addImage("cashin84_sk", icon);
  amountLabel_ =
      prize_->addText(110, 72, "", Fonts::SOURCESANS_BOLD, Lettering::line(48), Lettering::around(130, 43));

  bet_ = addComp();
  bet_->addText(168, 40, Dictio::upper("changebet"), Fonts::OPENSANS_BOLD, Lettering::line(24, {0xA6CDD3, 0}),
                Lettering::around(100, 26));
  betLabel_ =
      bet_->addText(168, 68, "1", Fonts::SOURCESANS_BOLD, Lettering::line(45), Lettering::around(100, 57));

  clear();
  PRESS.listen({this, &Payout::walkStake});
  assignKeys({37});
  enable();
}

void Payout::drawTotalTag() {
  totalTag_ = addComp({{X, 37}, {Y, TOTAL_CLOSED_Y}});
  totalTag_->addImage("conttotal");
  totalTag_->addImage("ficha43_sk", {{CENTER_PIVOTS, true}, {SCALE, 0.5}, {X, 40}, {Y, 17}});
  totalLabel_ =
      totalTag_->addText(60, 42, "", Fonts::OPENSANS_BOLD, Lettering::line(25), Lettering::around(76, 16));
}

// --- the payout

void Payout::update(const StatsMoney& money) {
  clear();
  bool cash = money.cash > 0;
  // Cash wins over coins: with 5 in cash and 300 coins the box shows 5.
  amount_ = cash ? money.cash : money.coins;
  if (amount_ == 0) return;
  showPrizeComp();
  cash_->visible(cash);
  apply(*coin_, {{VISIBLE, !cash}, {ALPHA, 1}});
  amountLabel_->text(TextUtils::formatNumber(amount_));
}

void Payout::clear() {
  amount_ = 0;
  amountLabel_->text("");
  hide(cash_);
  coin_->alpha(0.4);
}

void Payout::showPrizeComp() {
  // A timer still pending from the last payout would turn the box away from this prize.
  backToBet_.reset();
  turnTo(true);
}

void Payout::showBetComp() {
  // The pause grows with the logarithm of the amount: 0.55 seconds for 0, about 3.1 for 100 and
  // 5.6 for 10000. Clearing the amount first therefore gives the shortest pause.
  double seconds = 0.55 * (1 + std::log1p(std::max(amount_, 0)));
  backToBet_ = std::make_unique<RuntimeTimer>(Callback<>{this, &Payout::onBetDue}, seconds);
  backToBet_->start();
}

void Payout::onBetDue() {
  enable();
  turnTo(false);
}

void Payout::turnTo(bool prize) {
  prize_->visible(prize);
  bet_->visible(!prize);
  // The tap area for END covers this box, so it must be off while a press should change the stake.
  if (ButtonPanel::ME) ButtonPanel::ME->payoutGestureTurn(prize);
}

// --- the stake

void Payout::walkStake() {
  constexpr std::array SOUNDS{SoundID::BET1, SoundID::BET2, SoundID::BET3, SoundID::BET5, SoundID::BET10};
  auto& engine = *ZaviEngine::ME;
  if (!engine.newRound || engine.freeSpins() > 0) return;

  if (IntervalCardPatternController::ME) IntervalCardPatternController::ME->stopIntervalAnimation();
  engine.newRound->walkStake();
  // The index is read after the step, so the sound fits the new stake. An index without a sound
  // makes at() throw.
  Sounds::ME->playFx(SOUNDS.at(static_cast<std::size_t>(engine.newRound->stakeIndex())));
  if (PowerUpPanel::ME) PowerUpPanel::ME->updateRemainingRounds();
}

void Payout::updateBetLabel(int number) { betLabel_->text(std::to_string(number)); }
// offersStakes() reads this alpha back and compares it with exactly 1.
void Payout::offerStakes(bool on) { bet_->alpha(on ? 1 : 0.4); }

void Payout::openTotalPrice() {
  const auto& request = ZaviEngine::ME->newRound;
  if (!request) return;
  totalLabel_->text(TextUtils::formatNumber(request->totalStake()));
  // Stops a closing slide that still runs, which would pull Y the other way.
  juggler->removeTweens(totalTag_);
  MTween->to(totalTag_, 0.5, {{Y, TOTAL_OPEN_Y}}, "easeOutCubic", true);
}

void Payout::closeTotalPrice() {
  juggler->removeTweens(totalTag_);
  MTween->to(totalTag_, 0.5, {{Y, TOTAL_CLOSED_Y}}, "easeInCubic", true);
}

void Payout::dispose() {
  // The timer's callback points to this object, so it goes before the rest is disposed of.
  backToBet_.reset();
  TouchableComponent::dispose();
}

}  // namespace varlo::zavi
