/*
 * Fills the cards for the lucky spin and the deal of the day, both of which can start a purchase
 * themselves. The clover and the wheel are made in build as parts of the background, so their
 * animation does not depend on the content that onUpdate adds. Updates come from the event that
 * build listens to and from the end of a purchase started through buying. A card with nothing to
 * offer drops itself.
 */
#include "varlo/hud/live/offers/spin_cards.h"

#include <numbers>

#include "domain/player/player_info.h"
#include "domain/store/lucky_spin.h"
#include "domain/store/product_controller.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "varlo/components/plate_button.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/store/process_payment_controller.h"
#include "varlo/hud/live/card_widgets.h"
#include "varlo/navigation/screens.h"

namespace varlo {

namespace {

/// Makes a handler that buys a product. The card is updated when the purchase has ended.
Handler buying(FeatureCard* card, const Ref<Product>& product) {
  // The product is captured when the button is made, so a tap buys what the card shows, even if
  // the controller offers something else by then.
  return {card, [card, product] {
            ProcessPaymentController::ME->BUY_CREDITS_CLICK_EVENT.dispatch(product, "",
                                                                           {card, &FeatureCard::update});
          }};
}

}  // namespace

// --- the lucky spin

void LuckySpinFeatureCard::build() {
  setBackground("feat_lucky");
  clover_ = backgroundImg->addImage("feat_lucky_clover", Lettering::around(150, 150));
  playLuckyAnima();
  VarloEvents::ME->LUCKYSPIN_UPDATED.listen({this, &FeatureCard::update});
}

void LuckySpinFeatureCard::playLuckyAnima() {
  // The last step calls this method again, which makes an endless loop with a cycle of 4. The
  // rotation must go back to 0 first: the clover ends at a full turn, and a second tween to the
  // same angle would not move it.
  playSteps({
      {0.0, clover_, {{ROTATION, 0}}},
      {3.0, 4.0, clover_, {{ROTATION, 2 * std::numbers::pi}}, "easeInOutBack"},
      {4.0, {this, &LuckySpinFeatureCard::playLuckyAnima}},
  });
}

void LuckySpinFeatureCard::onUpdate() {
  const auto& controller = *LuckySpinController::ME;
  // The uses of spinn() below rely on this test, as they dereference it without another check.
  if (PlayerInfo::ME->blocked || !controller.spinn()) return drop();
  addTitle(Dictio::upper("luckOffer"));
  if (!controller.canSpin()) return addOffer(*controller.spinn());
  // Lifts the lock that onSpinHandler has set, so that a tap on the refreshed card counts at once.
  destroyCall("waitClickDelay");
  contentHolder->addObject(PlateButton::plate(420, 140, PlateStyle::ORANGE), {{X, LEFT + 24}, {Y, 100}});
  addLine({LEFT + 48, 112, 372, 108}, Dictio::upper("luckOfferIntro"), 64);
  addTapArea({this, &LuckySpinFeatureCard::onSpinHandler});
}

void LuckySpinFeatureCard::addOffer(const LuckySpin& spin) {
  addCountdown({LEFT, 238, COLUMN, 46}, "nextspinin", static_cast<double>(spin.remainingSecs()), 28);
  auto product = LuckySpinController::ME->productAt(spin.paymentItemIndex);
  // Without a product, only the countdown is shown.
  if (!product) return;
  // Half of the width that the button leaves free in the column goes to its left, which centres
  // it.
  auto button = contentHolder->addComp(make<SpinPurchaseButton>(*product, false),
                                       {{X, LEFT + (COLUMN - SpinPurchaseButton::BUTTON_WIDTH) / 2}, {Y, 80}},
                                       {{CLICK, buying(this, product)}});
  button->turn(spin.canPurchase());
  // The check mark appears only when the product can no longer be bought and the spin is not open
  // either.
  if (spin.canPurchase() || spin.canSpin()) return;
  contentHolder->addImage("feature_mission_check", {{SCALE, 0.8}}, Lettering::around(630, 196));
}

/// Opens the lucky spin. That waits for the server's answer, so ignore further taps meanwhile.
void LuckySpinFeatureCard::onSpinHandler() {
  if (delayRunning("waitClickDelay")) return;
  // The delay has a name so that onUpdate can end it early. If no update comes, it removes itself
  // after 5, and the card reacts to taps again.
  delayCall("waitClickDelay", juggler->delayCall({this, [this] { destroyCall("waitClickDelay"); }}, 5));
  auto& board = Screens::ME->LUCKY_SPIN;
  // The state is asked again here, because it may have changed since the card was filled.
  if (!board.showing() && LuckySpinController::ME->canSpin()) board.trigger();
}

// --- the deal of the day

void BonusSpinFeatureCard::build() {
  setBackground("dailybonus_feature_bg");
  wheel_ = backgroundImg->addImage("feat_daily", Lettering::around(140, 134));
  backgroundImg->addImage("dailybonus_pointer", Lettering::around(140, 34));
  VarloEvents::ME->BONUSSPIN_UPDATED.listen({this, &FeatureCard::update});
}

void BonusSpinFeatureCard::onUpdate() {
  auto deal = ProductsController::ME->findDeal();
  if (!deal || !deal->scheduleDetails) return drop();
  bool bought = LastPurchasedDailyDealController::ME->purchased();
  bool expired = deal->scheduleDetails->expired();
  // The two flags are independent: after the purchase onSale is false, but canSpin may still be
  // true, and then the wheel goes on turning beside a disabled button.
  bool onSale = !bought && !expired, canSpin = DealSpinController::ME->available();

  // White leaves the colours of the wheel unchanged, and the brown tint darkens it.
  wheel_->color(onSale || canSpin ? 0xFFFFFF : 0x9A8A70);
  if (onSale || canSpin) {
    turnWheel();
  } else {
    stopSteps();
  }
  auto hint = addLine({24, 244, 232, 40}, Dictio::upper(canSpin ? "spinNow" : "seeRoulette"), 24);
  // Covers only the part left of the column, so that the button at 510 keeps its own taps. The
  // screen opens without an available spin too; only the hint differs.
  addTapArea({this, [] { Screens::ME->DEAL_SPIN.trigger(); }}, {0, 0, LEFT - 10, CARD_HEIGHT}, hint.get());

  if (!expired) addTitle(Dictio::upper("justfor") + " " + Dictio::upper("today"));
  if (onSale) {
    addLines({LEFT - 10, 74, 230, 162}, Dictio::upper("spinWin"), 27);
  } else {
    contentHolder->addComp(productPicture(*deal, 200), {{X, LEFT + 104}, {Y, 154}});
  }
  contentHolder
      ->addComp(make<SpinPurchaseButton>(*deal, bought), {{X, 510}, {Y, 80}, {CLICK, buying(this, deal)}})
      ->turn(onSale);

  constexpr Rectangle TIME{LEFT, 238, COLUMN, 46};
  if (expired) return void(addLine(TIME, Dictio::upper("expired"), 28));
  // The time is the same in both cases, the end of the present deal. For a player who has bought
  // it, this is when to expect the next offer.
  addCountdown(TIME, bought ? "nextOfferIn" : "ExpiresIn",
               static_cast<double>(deal->scheduleDetails->secondsToExpire()), 28);
}

// Repeats itself like the clover's animation, with a cycle of 10.
void BonusSpinFeatureCard::turnWheel() {
  playSteps({
      {0.0, wheel_, {{ROTATION, 0}}},
      {1.0, 2.4, wheel_, {{ROTATION, 2 * std::numbers::pi}}, "easeOutCubic"},
      {10.0, {this, &BonusSpinFeatureCard::turnWheel}},
  });
}

}  // namespace varlo
