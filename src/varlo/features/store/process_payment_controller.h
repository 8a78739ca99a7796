#pragma once

#include <optional>
#include <string>

#include "domain/store/products.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace varlo {

/// Leads from a buy button to the platform's store, and from a paid purchase to its celebration.
///
///   ProcessPaymentController::ME->BUY_CREDITS_CLICK_EVENT.dispatch(product, "", {this, &Card::refresh});
///
/// What happens in between is the work of `PaymentsController`, which reaches `Purchases`: there the money is
/// booked, before `processPayment` here celebrates it.
class ProcessPaymentController : public Object {
 public:
  static inline One<ProcessPaymentController> ME;
  ProcessPaymentController();

  /// Dispatched by buy buttons, with the product, the picture for the celebration ("" for none), and a
  /// callback for its end. Clicks during another purchase are ignored.
  Event<const Ref<Product>&, const std::string&, const Callback<>&> BUY_CREDITS_CLICK_EVENT{
      "BUY_CREDITS_CLICK_EVENT"};

  /// Celebrates a purchase that `HudServices::processPayment` has booked, or ends one that has failed. It may be
  /// from an earlier run, and then has no picture and no callback.
  void processPayment(const Ref<Product>& product, bool success);
  /// Call this when the purchase of `product` has failed in the store or was refused by the server. The buy
  /// button's callback is not called. If another product is being bought, that purchase goes on.
  void cancel(const Ref<Product>& product);

  /// Dispatched when a celebration has ended or could not be shown. A popup that is opened now comes before
  /// the waiting ones.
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
