#pragma once

#include "domain/money/stats_money.h"
#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class MotionMoney3d;

/// Shows what was bought while its money flies to the counters, and closes by itself.
class PurchaseMotionPopup : public TouchableComponent {
 public:
  /// "" for no picture.
  void setItem(const std::string& picture);
  /// From here on the flight sees to it that the money is unlocked, however it ends.
  void playMotion(const StatsMoney& money);
  void closeSoon();

 protected:
  void draww() override;

 private:
  Ref<MotionMoney3d> motion_;
};

/// Carry: a product or its money, which is booked and locked; the name of a picture; who is told of the end.
class StoreMotionPopupController : public DynamicScreenController {
 public:
  void start(const Value::List& carry) override;

 protected:
  Ref<DisplayObject> createComp(const Value::List&) override {
    return Component::createComp<PurchaseMotionPopup>();
  }
  void dispose() override;

 private:
  StatsMoney grounded_;  ///< what no flight has taken over
  Handler completed_;
};

}  // namespace varlo
