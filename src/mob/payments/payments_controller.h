#pragma once

#include <string>
#include <vector>

#include "mob/base.h"
#include "mob/payments/payments.h"
#include "platform/core/one.h"

namespace domain {
class Product;
}

namespace platform {
class DelayedCall;
}

namespace mob {

/// The billing service of one store.
class PaymentsEngine : public Object {
 public:
  virtual bool available() const = 0;
  virtual void initiate() = 0;
  virtual void initiatePayment(const Product& product) = 0;
  /// Calls `validatePayment` for every open purchase, at once or as soon as the store answers.
  virtual void loadInventory() = 0;
  /// The player has received the purchase and the server knows it, so the store can consume the item.
  virtual void consume(const MobPayment& payment) = 0;
  virtual void notifyPaymentCheckFailed(const PaymentCheckFailed& answer) {}
};

/// Handles a purchase from the press of a button to the money on the counters.
///
///   press → the store sells → the server validates → the HUD books → the server has it → the store forgets it
///
/// The item stays owned in the store until the last step. When something fails in between, the item is found
/// there again and the missing steps are made. `PaymentLedger` knows which steps have been made, so nothing
/// is booked twice.
class PaymentsController : public Object {
 public:
  static inline One<PaymentsController> ME;
  static constexpr double PATIENCE = 15;  ///< seconds until the server's answer to a purchase is late

  /// Call this once.
  void setEngine(Ref<PaymentsEngine> engine);
  /// Starts the engine. Only the first call has an effect.
  void initiate();
  /// True when the engine runs, there is a network, and the server knows the player.
  bool isStoreAvailable() const;

  /// Starts a purchase. While another one waits for the server, the player is told to try later.
  void initiatePayment(const Product& product, const std::string& friendId = "");

  // Gifts do not change the balance. The HUD passes them on to the friend. The item stays owned in the store
  // until `settleGift` is called.

  /// The id of the friend who gets this product as a gift, or "".
  std::string giftFriend(const Product& product) const;
  /// Call this when the server has given the product to the friend, or has stored it for later.
  void settleGift(const Product& product);

  // Called by the engine.
  void validatePayment(const Ref<MobPayment>& payment);
  /// The prices have arrived.
  void itemsLoaded(const Value& details);
  /// The purchase has failed in the store.
  void processPrePaymentFailed(const std::string& productId, bool userCancelled = false);
  /// Shows an error of the store to the player, unless the request will be repeated.
  void dispatchErrorDialog(int errorId, const std::string& text, bool willRetry);

  // The server's answers.
  void execute(const Ref<MobPayment>& payment);
  void processPostPaymentFailed(const Ref<PaymentCheckFailed>& answer);
  void processPostPaymentPendingConsume(const Ref<PaymentPendingToConsume>& answer);

 private:
  struct Waiting {
    Ref<MobPayment> payment;
    Ref<DelayedCall> report;
    /// the server's answer is late, so this payment no longer keeps the player from buying something else
    bool late = false;
  };

  bool checkAvailable(const std::string& errorText = "");
  bool isGiving(const Product& product) const;
  /// Runs `work` when there is a HUD: at once, or as soon as it has been created.
  template <class Work>
  void withHud(Work work);
  /// Lets the HUD deliver a purchase that the server has confirmed: money to the player, or a gift to a
  /// friend.
  void processPaymentValidated(const Ref<MobPayment>& payment);
  bool book(const Ref<MobPayment>& payment, const Ref<Product>& product);
  void passOnGift(const Ref<MobPayment>& payment, const Ref<Product>& product);
  void settleUnlessRefused(const Ref<MobPayment>& payment);
  void settle(const Ref<MobPayment>& payment);
  void putOff();
  void unanswered(const Ref<MobPayment>& payment);
  Waiting* waitingFor(const MobPayment& payment);
  void answered(const MobPayment& payment);
  void tellHud(const std::string& productId, bool success);

  Ref<PaymentsEngine> engine_;
  bool initiated_ = false;
  std::vector<Waiting> waiting_;          ///< purchases that were sent to the server and have no answer yet
  std::vector<Ref<MobPayment>> settled_;  ///< purchases completed in this run
  std::vector<Ref<MobPayment>> gifts_;    ///< gifts that were passed on to the HUD and are not settled yet
  Ref<DelayedCall> nextLook_;
  /// how often the server has refused a request, with the answer `NOT_VALIDATED` or `MAINTENANCE`
  int refusals_ = 0;
};

}  // namespace mob
