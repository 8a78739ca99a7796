#pragma once

#include <optional>
#include <string>

#include "domain/store/products.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// Starts a purchase, and celebrates it when it is paid. A buy button passes the product, a picture for the
/// celebration ("" for none), and what to call after the celebration:
///
///   ProcessPaymentController::ME->BUY_CREDITS_CLICK_EVENT.dispatch(product, "", {this, &Card::refresh});
///
/// `PaymentsController` handles the payment, and `Purchases` books the money. Then `processPayment`
/// celebrates the purchase.
class ProcessPaymentController : public Object {
 public:
  static inline Singleton<ProcessPaymentController> ME;
  ProcessPaymentController();

  /// Buy buttons dispatch this with the product, a picture for the celebration ("" for none) and a callback.
  /// The callback is called when the purchase and its celebration are over.
  Event<const Ref<Product>&, const std::string&, const Callback<>&> BUY_CREDITS_CLICK_EVENT{
      "BUY_CREDITS_CLICK_EVENT"};

  /// Ends a purchase that has succeeded or failed. Shows the celebration, if there is one, and calls the buy
  /// button's callback.
  void processPayment(const Ref<Product>& product, bool success);
  /// Call this when the purchase of `product` has failed in the store or was refused by the server. The buy
  /// button's callback is not called. If another product is being bought, that purchase goes on.
  void cancel(const Ref<Product>& product);

  /// Dispatched after the celebration of a purchase, and also when it could not be shown. Popups that would
  /// cover the celebration wait for this.
  Event<> CELEBRATED{"PURCHASE_CELEBRATED"};

  // The product and whether its purchase succeeded. Valid only during the callbacks of `processPayment`.
  Ref<Product> item;
  bool sucess = false;

 private:
  /// After so many seconds without an answer, the player can buy again.
  static constexpr double PATIENCE = 15;

  struct Purchase {
    Ref<Product> product;
    std::string picture;
    Callback<> callback;
    double since = 0;
  };

  void onBuyClick(const Ref<Product>& product, const std::string& picture, const Callback<>& callback);
  void begin(Purchase purchase);
  void celebrate(const Ref<Product>& product, const Purchase& purchase);

  std::optional<Purchase> pending_;
};

}  // namespace varlo
