#pragma once

#include <string>
#include <vector>

#include "mob/base.h"
#include "mob/payments/payments.h"
#include "platform/core/singleton.h"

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
  /// Asks the store for purchases that are paid but not finished, and continues them when the store answers.
  virtual void loadInventory() = 0;
  /// Tells the store that the purchase is finished, so that the player can buy the item again. Call this only
  /// when he has received the purchase and the server knows it.
  virtual void consume(const MobPayment& payment) = 0;
  virtual void notifyPaymentCheckFailed(const PaymentCheckFailed& answer) {}
};

/// Handles a purchase until the player has the money, the server has the new balance, and the store can sell
/// the item again.
///
///   press → the store sells → the server validates → the HUD books → the server has it → the store forgets it
///
/// The item stays owned in the store until the last step. When something fails in between, the item is found
/// there again and the missing steps are made. `PaymentLedger` knows which steps have been made, so nothing
/// is booked twice.
class PaymentsController : public Object {
 public:
  static inline Singleton<PaymentsController> ME;
  static constexpr double PATIENCE = 15;  ///< seconds until the server's answer to a purchase is late

  /// Call this once.
  void setEngine(Ref<PaymentsEngine> engine);
  /// Connects to the store's billing service. Only the first call has an effect.
  void initiate();
  /// True when the store's billing service runs, there is a network, and the server knows the player.
  bool isStoreAvailable() const;

  /// Starts a purchase. While another one waits for the server, the player is told to try later.
  void initiatePayment(const Product& product, const std::string& friendId = "");

  // Functions for gifts that the player buys for a friend.

  /// The id of the friend who gets this product as a gift, or "".
  std::string giftFriend(const Product& product) const;
  /// Ends the purchase of a gift, so that the store can sell the gift again. Call this when the server has
  /// given it to the friend, or has stored it for the player, who can send it later.
  void settleGift(const Product& product);

  /// Call this when a new session has replaced the old one, for example because the player has gone on with
  /// another device. Continues the purchases that the old session has left open.
  void sessionRenewed();

  // Called by the engine.
  void validatePayment(const Ref<MobPayment>& payment);
  /// The prices have arrived.
  void itemsLoaded(const Value& details);
  /// Call this when a purchase has failed in the store. Tells the player, unless he has cancelled it himself.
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
  std::vector<Ref<MobPayment>> gifts_;    ///< paid gifts that the server has not accepted for the friend yet
  Ref<DelayedCall> nextLook_;
  /// counts refused requests, to notice when the server has refused the balance after a purchase
  int refusals_ = 0;
};

}  // namespace mob
