#include "varlo/hud/live/offers/payment_cards.h"

#include "domain/store/product_schedule.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "varlo/hud/live/card_widgets.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void PaymentBonusFeatureCard::onUpdate() {
  const auto& bonus = PaymentBonus::ME;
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
  addTapArea({this, [] {
                if (!Screens::ME->SHOP.showing()) Screens::ME->SHOP.trigger(nullptr, {"FEATURE"});
              }});
}

void PaymentLimitedFeatureCard::build() {
  setBackground("feature_2x1_combo");
  VarloEvents::ME->LIMITEDPROMO_UPDATED.listen({this, &FeatureCard::update});
}

void PaymentLimitedFeatureCard::onUpdate() {
  const auto& promo = PaymentLimitedPromo::ME;
  auto product = promo ? std::dynamic_pointer_cast<VarloProduct>(promo->product()) : nullptr;
  if (!product) return drop();
  addTitle(Dictio::upper("hotsaledescription") + " " + Dictio::upper("hotsaledescription2"));
  for (Point at : {Point{108, 128}, Point{188, 176}})
    contentHolder->addComp(productPicture(*product, 170), {{X, at.x}, {Y, at.y}});
  addTapArea({this, [] { Screens::ME->LIMITED_PROMO.trigger(); }});
  contentHolder->addComp(make<SpinPurchaseButton>(*product, false),
                         {{X, LEFT + 10}, {Y, 100}, {TOUCHABLE, false}});

  constexpr Rectangle FIGURE{530, 154, 210, 76};
  addLine({FIGURE.x, 112, FIGURE.width, 44}, Dictio::upper(promo->stockPromo() ? "missing" : "endsIn"), 28,
          GOLDEN);
  if (promo->stockPromo()) {
    addLine(FIGURE, std::to_string(promo->availableStock), 62);
  } else if (promo->left.expired()) {
    addLine(FIGURE, Dictio::upper("expired"), 42);
  } else {
    addCountdown(FIGURE, "", static_cast<double>(promo->remainingSeconds()), 42);
  }
}

}  // namespace varlo
