#pragma once

#include <deque>
#include <string>
#include <vector>

#include "platform/billing/billing.h"

namespace platform {

/// Plays the store on a computer: a dialog names the item, says that no money is taken, and sells. What was
/// bought stays owned, also over a restart, until the program consumes it. Switched on together with the
/// local host:
///
///   Billing::ME.use<StoreStandIn>();
class StoreStandIn : public Billing {
 public:
  static inline OneOf<StoreStandIn, Billing> ME;

  bool supported() const override { return available; }
  bool create() override { return available; }
  void start(const std::string& publicKey) override;
  void stop() override { running_ = false; }
  bool running() const override { return running_; }
  void loadInventory() override;
  void loadDetails(const std::vector<std::string>& itemIds) override;
  void purchase(const std::string& itemId) override;
  void consume(const std::string& itemId) override;

  // For tests. Each call of the store takes the next outcome that was prepared for its kind.
  enum class Call { INVENTORY, DETAILS, PURCHASE, CONSUMPTION };
  struct Outcome {
    enum Kind { GOOD, REFUSED, CANCELLED_BY_PLAYER, NO_ANSWER } kind = GOOD;
    int errorId = 0;
    std::string errorText;
  };
  void next(Call call, Outcome outcome) { outcomes_.push_back({call, std::move(outcome)}); }
  bool available = true;
  std::vector<BillingDetails> prices;  ///< it knows none by itself
  std::vector<BillingPurchase> owned() const;

 private:
  struct Prepared {
    Call call;
    Outcome outcome;
  };
  bool take(Call call, Outcome& outcome);
  void answer(Event& event, BillingEvent content);
  void fail(Event& event, std::string type, const std::string& itemId, const Outcome& outcome);
  void sell(const std::string& itemId);
  void keep(const std::vector<BillingPurchase>& items);

  bool running_ = false;
  std::deque<Prepared> outcomes_;
};

}  // namespace platform
