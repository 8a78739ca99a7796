#pragma once

#include "domain/money/stats_money.h"
#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class MotionMoney3d;

/// Celebrates a purchase: shows the product while the money flies to the counters. It closes by itself.
class PurchaseMotionPopup : public TouchableComponent {
 public:
  /// Sets the name of the product's picture, or "" for none.
  void setItem(const std::string& picture);
  /// Starts the animation. It also unlocks the money, so that the counters show it.
  void playMotion(const StatsMoney& money);
  void closeSoon();

 protected:
  void draww() override;

 private:
  Ref<MotionMoney3d> motion_;
};

/// Carry: a product or only its money, the name of a picture, and a callback that is called when the popup
/// has closed. The money must have been booked before and still be locked, so that the counters do not show
/// it. The popup unlocks it.
class StoreMotionPopupController : public DynamicScreenController {
 public:
  void start(const Value::List& carry) override;

 protected:
  Ref<DisplayObject> createComp(const Value::List&) override {
    return Component::createComp<PurchaseMotionPopup>();
  }
  void dispose() override;

 private:
  /// money that `dispose` must unlock, because its animation could not be played
  StatsMoney grounded_;
  Handler completed_;
};

}  // namespace varlo
