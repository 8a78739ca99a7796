#pragma once

#include <string>

#include "domain/navigation/screen_controller.h"
#include "platform/core/one.h"
#include "varlo/base.h"

namespace domain {
class PaymentLimitedPromo;
}

namespace varlo {

class PurchaseScreen;

/// Builds the store of the app with many rooms. Its carry names the tab: "FEATURE", "CASH", "COINS" or "COMBO".
/// While the store is closed, what concerns it does nothing.
class StoreScreenController : public DynamicScreenController {
 public:
  /// The one that is linked.
  static inline Current<StoreScreenController> ME;

  void start(const Value::List& carry) override;

  /// The products have come, or have changed.
  void notifyItems();
  /// The platform's store has told its prices.
  void loadItems();
  void updateStock(const PaymentLimitedPromo& promo);

  void changePage(const std::string& tab, bool tween = true);
  bool pageSliding() const;
  void destroyFirstPurchaseTimeout();
  /// The purchase of a tile has ended.
  void processPayment();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
  void dispose() override;

 private:
  Ref<PurchaseScreen> store() const;
};

}  // namespace varlo
