#pragma once

#include <map>
#include <set>
#include <string>

#include "domain/store/products.h"
#include "mob/base.h"
#include "mob/payments/payments_controller.h"
#include "platform/billing/billing.h"

namespace platform {
class DelayedCall;
}

namespace mob {

/// Sells through the billing service of the phone.
class GooglePlayPaymentsEngine final : public PaymentsEngine {
 public:
  static constexpr double RETRY_INTERVAL = 20;  ///< seconds
  static constexpr int MOST_RETRIES = 2;
  /// after this many failures in total, the engine no longer repeats a failed attempt to consume an item
  static constexpr int MOST_CONSUME_FAILURES = 3;

  bool available() const override;
  void initiate() override;
  void initiatePayment(const Product& product) override;
  void loadInventory() override;
  void consume(const MobPayment& payment) override;
  /// Asks the store for the prices of all products.
  void loadProducts();

 private:
  /// A request to the store that is repeated a few times when it fails.
  struct Retry {
    void (GooglePlayPaymentsEngine::*ask)();
    const char* name;
    Ref<DelayedCall> pending = nullptr;
    int attempts = 0;
  };

  void listen();
  void start();
  void productsArrived();

  void serviceReady(const BillingEvent& event);
  void inventoryLoaded(const BillingEvent& event);
  void validate(const BillingPurchase& purchase);
  void detailsLoaded(const BillingEvent& event);
  void purchaseFailed(const BillingEvent& event);
  void consumed(const BillingEvent& event);
  void consumptionFailed(const BillingEvent& event);

  void log(const char* name, const BillingEvent& event);
  void react(const BillingEvent& event);
  void logError(const std::string& type, const std::string& text);
  void retryLater(Retry& retry);
  void retryNow(Retry& retry);

  bool created_ = false;  ///< the phone supports billing, and its billing service could be created
  bool serviceReady_ = false;
  int inventoryLoadsHits_ = 0;
  int inventoryLoadsFails_ = 0;
  int consumeSuccesses_ = 0;
  int consumeFails_ = 0;
  std::map<std::string, std::string> owned_;  ///< the purchase tokens of owned items
  std::set<std::string> itemsLoaded_;         ///< products whose prices are known
  std::set<std::string> consumptionQueue_;    ///< items that the store was asked to let the player buy again
  Retry details_{&GooglePlayPaymentsEngine::loadProducts, "ITEM_DETAILS_FAILED"};
  Retry inventory_{&GooglePlayPaymentsEngine::loadInventory, "INVENTORY_FAILED"};
};

}  // namespace mob
