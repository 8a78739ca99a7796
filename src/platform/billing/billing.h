#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/core/signal.h"
#include "platform/core/singleton.h"

namespace platform {

/// The store's description of an item.
struct BillingDetails {
  std::string itemId;
  std::string price;  ///< the price as the store writes it, such as "R$ 4,99"
  std::string currency;
  std::int64_t priceMicros = 0;  ///< the price in millionths of the currency's unit
};

/// An item that the player owns until it is consumed.
struct BillingPurchase {
  std::string itemId;
  std::string itemType;
  std::string developerPayload;
  std::string orderId;
  std::int64_t time = 0;
  std::string token;  ///< proof of the purchase for the server; never log it
};

/// An answer of the store. Each event sets only the members that it needs.
struct BillingEvent {
  std::string type;
  std::string itemId;
  // after a success
  std::string purchaseData;
  std::string purchaseToken;
  std::int64_t purchaseTime = 0;
  std::string signature;
  std::vector<BillingDetails> details;
  std::vector<BillingPurchase> purchases;
  // after a failure
  int errorId = 0;
  std::string errorText;
};

/// The store's billing service. Each call is answered later by one of the events. This base class is a device
/// without billing; `StoreStandIn` simulates a store.
class Billing : public Object {
 public:
  static inline Singleton<Billing> ME;
  static constexpr int CANCELLED = -1005;  ///< the player has cancelled

  virtual bool supported() const { return false; }
  /// Connects to the store's billing service. False when the device has none.
  virtual bool create() { return false; }
  /// Starts the store's billing service. `publicKey` is the game's licence key as base64 text.
  virtual void start(const std::string& publicKey);
  virtual void stop() {}
  virtual bool running() const { return false; }
  virtual void loadInventory() {}
  virtual void loadDetails(const std::vector<std::string>& itemIds) {}
  /// `offer` is a text in the player's language with the product and its price. A store without a catalogue
  /// of its own shows this text to the player.
  virtual void purchase(const std::string& itemId, const std::string& offer = "") {}
  virtual void consume(const std::string& itemId) {}

  using Event = Signal<const BillingEvent&>;
  Event serviceReady, serviceNotSupported;
  Event inventoryLoaded, inventoryFailed;
  Event detailsLoaded, detailsFailed;
  Event purchaseSucceeded, purchaseFailed;
  Event consumptionSucceeded, consumptionFailed;

 protected:
  void answer(Event& event, BillingEvent content);
};

}  // namespace platform
