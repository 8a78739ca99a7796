/*
 * Fills two cards for limited purchase offers. build listens to the event that reports a change of
 * the offer, and each such event runs update, so that onUpdate reads the shared PaymentBonus or
 * PaymentLimitedPromo again. A card is dropped when its offer is missing or unusable, whereas an
 * offer that has merely run out stays and shows the word for expired.
 */
#include "varlo/hud/live/offers/payment_cards.h"

#include "domain/store/product_schedule.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "varlo/components/icon_names.h"
#include "varlo/hud/store/screen/home_purchase.h"
#include "varlo/hud/store/tiles/purchase_component.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void PaymentBonusFeatureCard::build() {
  setBackground("feature_bonus_compra_bg");
  VarloEvents::ME->PAYMENTBONUS_UPDATED.listen({this, &FeatureCard::update});
}

void PaymentBonusFeatureCard::onUpdate() {
  const auto& bonus = PaymentBonus::ME;
  // A bonus of 0 percent or less counts as no bonus at all.
  if (!bonus || bonus->bonusPercent <= 0) return drop();
  addLine({LEFT, 14, COLUMN, 150},
          "+" + std::to_string(bonus->bonusPercent) + "% " + Dictio::upper("bonusEX"), 84, GOLDEN);
  addLine({LEFT, 156, COLUMN, 56}, Dictio::upper("allpurchases"), 34);
  constexpr Rectangle TIME{LEFT, 238, COLUMN, 46};
  if (bonus->expired()) {
    addLine(TIME, Dictio::upper("expired"), 28);
  } else {
    addCountdown(TIME, "willendin", static_cast<double>(bonus->secondsToExpire()), 28);
  }
  // Looks for the store among the ancestors, so the card must already have its parent when it is
  // updated: without one, it counts as lying outside and gets the tap area.
  for (auto* around = parent(); around; around = around->parent()) {
    if (dynamic_cast<DealCards*>(around)) return;  // the card lies in the store itself
  }
  addTapArea({this, [] { Screens::ME->SHOP.trigger(nullptr, {"FEATURE"}); }});
}

void PaymentLimitedFeatureCard::build() {
  setBackground("feature_2x1_combo");
  VarloEvents::ME->LIMITEDPROMO_UPDATED.listen({this, &FeatureCard::update});
}

void PaymentLimitedFeatureCard::onUpdate() {
  const auto& promo = PaymentLimitedPromo::ME;
  // The cast gives null for another type of product, so a missing promo, a missing product and a
  // foreign type all end in the same drop.
  auto product = promo ? std::dynamic_pointer_cast<VarloProduct>(promo->product()) : nullptr;
  if (!product) return drop();
  auto kind = product->motionEquivalentCategory();
  auto tile = make<AbstractPurchaseComponent>(std::string(kind),
                                              VarloIconNames::getPromoIconName(kind, product->item));
  contentHolder->addComp(tile, {{SCALE, 0.62}, {X, 52}, {Y, 18}})->setItem(product);
  contentHolder->addImage("selo_2x1", {{SCALE, 0.8}}, Lettering::around(246, 62));
  addLines({LEFT + 20, 20, COLUMN - 20, 150},
           Dictio::upper("hotsaledescription") + "\n" + Dictio::upper("hotsaledescription2"), 54, GOLDEN);
  addTapArea({this, [] { Screens::ME->LIMITED_PROMO.trigger(); }});

  constexpr Rectangle FIGURE{LEFT + 20, 208, COLUMN - 20, 76};
  // A promo limited by stock shows the number left and ignores the time. The other kind shows a
  // countdown, or the word for expired once it no longer runs; its caption stays "endsIn" even
  // then.
  addLine({FIGURE.x, 172, FIGURE.width, 44}, Dictio::upper(promo->stockPromo() ? "missing" : "endsIn"), 28);
  if (promo->stockPromo()) {
    addLine(FIGURE, std::to_string(promo->availableStock), 52);
  } else if (!promo->running()) {
    addLine(FIGURE, Dictio::upper("expired"), 52);
  } else {
    addCountdown(FIGURE, "", static_cast<double>(promo->remainingSeconds()), 52);
  }
}

}  // namespace varlo
