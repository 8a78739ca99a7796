#pragma once

#include <string>

#include "domain/navigation/screen_controller.h"
#include "platform/core/singleton.h"
#include "varlo/base.h"

namespace domain {
class PaymentLimitedPromo;
}

namespace varlo {

class PurchaseScreen;

/// Builds the store of the app with many rooms. Carry: the tab "FEATURE", "CASH", "COINS" or "COMBO". The
/// functions that update the store have no effect while it is closed.
class StoreScreenController : public DynamicScreenController {
 public:
  /// The linked controller.
  static inline Current<StoreScreenController> ME;

  void start(const Value::List& carry) override;

  /// Called when the products have arrived or changed.
  void notifyItems();
  /// Updates the products, because their prices have arrived.
  void loadItems();
  void updateStock(const PaymentLimitedPromo& promo);

  void changePage(const std::string& tab, bool tween = true);
  bool pageSliding() const;
  void destroyFirstPurchaseTimeout();
  /// Called when a purchase has ended. Lets the player press the store's buy buttons again.
  void processPayment();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
  void dispose() override;

 private:
  Ref<PurchaseScreen> store() const;
};

}  // namespace varlo
