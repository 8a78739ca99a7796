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
  /// Hands every purchase that is not settled to `validatePayment`, now or as soon as the store answers.
  virtual void loadInventory() = 0;
  /// The player has what was bought, and the server knows it: the store can take it off its list.
  virtual void consume(const MobPayment& payment) = 0;
  virtual void notifyPaymentCheckFailed(const PaymentCheckFailed& answer) {}
};

/// Leads each purchase from the press of a button to the money on the counters.
///
///   press → the store sells → the server validates → the HUD books → the server has it → the store forgets it
///
/// Whatever falls out in between, the item stays owned in the store until the last step, is found there again
/// and goes through the steps that it lacks. `PaymentLedger` knows which ones it has had, so that nothing is
/// booked twice.
class PaymentsController : public Object {
 public:
  static inline One<PaymentsController> ME;
  static constexpr double PATIENCE = 15;  ///< seconds for the server's answer

  /// Once.
  void setEngine(Ref<PaymentsEngine> engine);
  /// Starts the engine at the first call.
  void initiate();
  /// The engine runs, there is a network, and the server knows the player.
  bool isStoreAvailable() const;

  /// The player wants to buy. While another purchase waits for the server, the player is told to try later.
  void initiatePayment(const Product& product, const std::string& friendId = "");

  // A gift changes no balance. The HUD passes it on, and it stays owned until it is settled here.
  /// For whom it is; empty for nobody.
  std::string giftFriend(const Product& product) const;
  /// The server has given it to the friend, or keeps it as a spare one.
  void settleGift(const Product& product);

  // What the engine reports.
  void validatePayment(const Ref<MobPayment>& payment);
  /// The store has told its prices.
  void itemsLoaded(const Value& details);
  /// The store has not sold it.
  void processPrePaymentFailed(const std::string& productId, bool userCancelled = false);
  /// Shows what the store says of an error, unless it will be tried again.
  void dispatchErrorDialog(int errorId, const std::string& text, bool willRetry);

  // What the server answers.
  void execute(const Ref<MobPayment>& payment);
  void processPostPaymentFailed(const Ref<PaymentCheckFailed>& answer);
  void processPostPaymentPendingConsume(const Ref<PaymentPendingToConsume>& answer);

 private:
  struct Waiting {
    Ref<MobPayment> payment;
    Ref<DelayedCall> report;
    bool late = false;  ///< no answer in time: it does not keep the player from buying any more
  };

  bool checkAvailable(const std::string& errorText = "");
  bool isGiving(const Product& product) const;
  /// Now, or as soon as there is a HUD.
  template <class Work>
  void withHud(Work work);
  /// The HUD gives the player the money.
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
  std::vector<Waiting> waiting_;          ///< sent to the server and not answered
  std::vector<Ref<MobPayment>> settled_;  ///< in this run
  std::vector<Ref<MobPayment>> gifts_;    ///< passed on, and not settled
  Ref<DelayedCall> nextLook_;
  int refusals_ = 0;  ///< requests that the server has turned away unread
};

}  // namespace mob
