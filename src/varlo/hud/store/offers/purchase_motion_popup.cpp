/*
 * Plays the flight of bought money to the counters and then reports back to the caller. The
 * controller remembers the money as grounded until the animation has started, and the popup
 * releases itself 0.2 seconds after the animation ends. Closing leads to `dispose`, which unlocks
 * money that never flew and calls the handler last.
 */
#include "varlo/hud/store/offers/purchase_motion_popup.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/carry.h"
#include "domain/navigation/navigation_services.h"
#include "domain/store/products.h"
#include "qorbin/log/tried.h"
#include "qorbin/statics.h"
#include "varlo/components/money_motion.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void PurchaseMotionPopup::draww() { motion_ = addComp<MotionMoney3d>(); }

void PurchaseMotionPopup::setItem(const std::string& picture) {
  motion_->setItem(picture.empty() ? nullptr : createImage(picture, {{SMOOTHING, "bilinear"}}));
}

void PurchaseMotionPopup::playMotion(const StatsMoney& money) {
  motion_->playMotion(money, {this, &PurchaseMotionPopup::closeSoon});
}

void PurchaseMotionPopup::closeSoon() {
  delayCall("closeM", juggler->delayCall(
                          {this, [] { navigator()->releasePopup(&Screens::ME->PURCHASE_SETTLED); }}, 0.2));
}

void StoreMotionPopupController::start(const Value::List& list) {
  Carry carry(list);
  auto product = carry.optional<Product>(0);
  StatsMoney money = product ? *product->money : *carry.object<StatsMoney>(0);
  DynamicScreenController::start(list);
  // Set before the attempt below. If that fails, the money stays here for `dispose`, and the popup
  // must be closed directly, because no animation will end and do it.
  grounded_ = money;
  completed_ = carry.optionalHandler(2);
  auto popup = comp<PurchaseMotionPopup>();
  popup->y(Statics::CONTENT_Y);
  bool flies = tried([&] {
    popup->setItem(carry.text(1, ""));
    popup->playMotion(money);
  });
  if (flies) {
    grounded_.clear();
  } else {
    popup->closeSoon();
  }
}

void StoreMotionPopupController::dispose() {
  // Both members are emptied before anything else happens, so a repeated `dispose` could not
  // unlock the same money twice.
  auto completed = std::exchange(completed_, {});
  auto left = std::exchange(grounded_, {});
  DynamicScreenController::dispose();
  if (!hud()) return;
  if (left.nil()) {
    hud()->update();
  } else {
    hud()->unlock("PurchaseMotionPopupController:dispose", left.cash, left.coins);
  }
  tried([&] { completed(this, nullptr); });
}

}  // namespace varlo
