#pragma once

#include "domain/money/stats_money.h"
#include "varlo/base.h"

namespace domain {
class Product;
}

namespace varlo {

/// Chooses the offer on the store button, and handles completed purchases.
class HudOffers : public Object {
 public:
  HudOffers();

  /// Shows the current offers on the store button, after the welcome.
  void storeButtonFirstActivation();

  static StatsMoney purchaseMoney(const Product& product);
  /// Books a purchase at once, even while the app sleeps, because `PaymentsController` checks the balance
  /// right after this call. The celebration waits until the player is back.
  void purchased(const Ref<Product>& product);
  /// A purchase has failed. `product` is null when it is unknown.
  void notPurchased(const Ref<Product>& product);

 private:
  /// Books the product. True when it has given the player money.
  static bool book(const Ref<Product>& product);
  void celebrate(const Ref<Product>& product, bool credited);
  /// Thanks for a two-for-one purchase. Called after the celebration, because the device's dialog would cover
  /// it.
  void thank();
  static void trackPurchase(const Product& product);
  /// Requests data that the purchase has changed on the server.
  static void refreshAfter(const Product& product);

  bool thanksDue_ = false;
};

}  // namespace varlo
