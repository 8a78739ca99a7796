#pragma once

#include "domain/money/stats_money.h"
#include "varlo/base.h"

namespace domain {
class Product;
}

namespace varlo {

/// What the store button advertises, and what follows from a purchase.
class HudOffers : public Object {
 public:
  HudOffers();

  /// Puts the offers that run at the welcome on the store button.
  void storeButtonFirstActivation();

  static StatsMoney purchaseMoney(const Product& product);
  /// Books at once, also while the app sleeps: whoever keeps the ledger of purchases looks at the balance right
  /// afterwards. Only the celebration waits for the player.
  void purchased(const Ref<Product>& product);
  /// Null for a product that nobody knows.
  void notPurchased(const Ref<Product>& product);

 private:
  /// Whether the player has got money for it.
  static bool book(const Ref<Product>& product);
  void celebrate(const Ref<Product>& product, bool credited);
  /// For a two for one, once the celebration is over: a dialog of the device would not wait for that.
  void thank();
  static void trackPurchase(const Product& product);
  /// The server knows by now what the purchase has changed.
  static void refreshAfter(const Product& product);

  bool thanksDue_ = false;
};

}  // namespace varlo
