#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "platform/core/one.h"
#include "platform/core/signal.h"

namespace platform {

/// What the store says about an item on sale.
struct BillingDetails {
  std::string itemId;
  std::string price;  ///< as the store writes it: "R$ 4,99"
  std::string currency;
  std::int64_t priceMicros = 0;  ///< millionths of the currency's unit
};

/// An item that the player owns until it is consumed.
struct BillingPurchase {
  std::string itemId;
  std::string itemType;
  std::string developerPayload;
  std::string orderId;
  std::int64_t time = 0;
  std::string token;  ///< proves the purchase to a server: never log it
};

/// What the store answers; each event fills the members that apply to it.
struct BillingEvent {
  std::string type;
  std::string itemId;
  // when it went well
  std::string purchaseData;
  std::string purchaseToken;
  std::int64_t purchaseTime = 0;
  std::string signature;
  std::vector<BillingDetails> details;
  std::vector<BillingPurchase> purchases;
  // when it failed
  int errorId = 0;
  std::string errorText;
};

/// The store's billing service. Every call is answered by one of the events, on a later turn. This base is a
/// device without billing; `StoreStandIn` plays a store.
class Billing : public Object {
 public:
  static inline One<Billing> ME;
  static constexpr int CANCELLED = -1005;  ///< the player changed his mind

  virtual bool supported() const { return false; }
  /// Whether there is a billing object to talk to from now on.
  virtual bool create() { return false; }
  /// The public key is base64 text: never log it.
  virtual void start(const std::string& publicKey);
  virtual void stop() {}
  virtual bool running() const { return false; }
  virtual void loadInventory() {}
  virtual void loadDetails(const std::vector<std::string>& itemIds) {}
  /// The offer says in the player's words what he buys and for how much: a store that has no list of its own shows it.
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
