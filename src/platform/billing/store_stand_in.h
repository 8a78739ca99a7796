#pragma once

#include <deque>
#include <string>
#include <vector>

#include "platform/billing/billing.h"

namespace platform {

/// Plays the store on a computer: a dialog shows the offer, says that no money is taken, and sells. What was
/// bought stays owned, also over a restart, until the program consumes it. To use it, call this before the
/// store is first needed:
///
///   Billing::ME.use<StoreStandIn>();
///
/// Tests choose the outcome of the next purchase in advance, and no dialog opens. Here it is an error with
/// its number and text:
///
///   StoreStandIn::ME->next(StoreStandIn::PURCHASE, {StoreStandIn::REFUSED, 6, "no connection"});
class StoreStandIn : public Billing {
 public:
  static inline SingletonAs<StoreStandIn, Billing> ME;

  bool supported() const override { return available; }
  bool create() override { return available; }
  void start(const std::string& publicKey) override;
  void stop() override { running_ = false; }
  bool running() const override { return running_; }
  void loadInventory() override;
  void loadDetails(const std::vector<std::string>& itemIds) override;
  void purchase(const std::string& itemId, const std::string& offer = "") override;
  void consume(const std::string& itemId) override;

  enum Call { INVENTORY, DETAILS, PURCHASE, CONSUMPTION };
  enum Kind { GOOD, REFUSED, CANCELLED_BY_PLAYER, NO_ANSWER };
  struct Outcome {
    Kind kind = GOOD;
    int errorId = 0;
    std::string errorText;
  };
  /// Prepares how the store answers the next call of the given kind, such as the next purchase. Several
  /// outcomes for the same kind are used in order. Calls without a prepared outcome succeed, but a purchase
  /// first asks the player in a dialog.
  void next(Call call, Outcome outcome) { prepared_.emplace_back(call, std::move(outcome)); }
  /// Makes the player own an item without a dialog or an event, as if the program had ended before it heard
  /// of the purchase.
  BillingPurchase sell(const std::string& itemId);
  std::vector<BillingPurchase> owned() const;

  bool available = true;
  std::vector<BillingDetails> prices;  ///< it knows none by itself

 private:
  void ask(const std::string& itemId, const std::string& offer);
  void deliver(const std::string& itemId);
  /// Does work that reads or writes the stored purchases. When it throws, the game is told that its call to
  /// the store has failed.
  template <class Work>
  void attempt(Call call, const std::string& itemId, Work work);
  /// Returns false if a test wants this call to the store to fail or to get no answer. A failure is also
  /// reported to the game.
  bool goesWell(Call call, const std::string& itemId = "");
  void fail(Call call, const std::string& itemId, int errorId, std::string errorText);

  bool running_ = false;
  bool asking_ = false;  ///< the dialog of a purchase is open; a second purchase fails until it is closed
  std::deque<std::pair<Call, Outcome>> prepared_;
};

}  // namespace platform
