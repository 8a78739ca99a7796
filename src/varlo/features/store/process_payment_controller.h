#pragma once

#include <optional>
#include <string>

#include "domain/store/products.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// The one way from a buy button to the platform's store, and from a paid purchase to its celebration.
///
///   ProcessPaymentController::ME->BUY_CREDITS_CLICK_EVENT.dispatch(product, "", {this, &Card::refresh});
///
/// Money does not pass here: the bar's services have booked it before they call `processPayment`.
class ProcessPaymentController : public Object {
 public:
  static inline One<ProcessPaymentController> ME;
  ProcessPaymentController();

  /// The product, the picture of its celebration ("" for none), and who is told when that is over. A click
  /// while another purchase is under way does nothing.
  Event<const Ref<Product>&, const std::string&, const Callback<>&> BUY_CREDITS_CLICK_EVENT{
      "BUY_CREDITS_CLICK_EVENT"};

  /// Ends a purchase. Also one that nobody has clicked in this run: that has no picture and no callback.
  void processPayment(const Ref<Product>& product, bool success);
  /// The platform has not sold it, or the server does not believe it. Nobody is called back. The purchase of
  /// another product goes on.
  void cancel(const Ref<Product>& product);

  /// The celebration of a purchase ends, or there is no room for one. A popup that is asked for now comes before
  /// those that have waited.
  Event<> CELEBRATED{"PURCHASE_CELEBRATED"};

  // The outcome, for a callback that runs within `processPayment`.
  Ref<Product> item;
  bool sucess = false;

 private:
  /// Seconds after which a purchase of which nothing has been heard no longer keeps the player from another.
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
