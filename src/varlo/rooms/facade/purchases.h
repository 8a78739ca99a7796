#pragma once

#include "domain/money/stats_money.h"
#include "varlo/base.h"

namespace domain {
class Product;
}

namespace varlo {

/// Handles the store's answer to a purchase: books the money, shows the player how it arrives, and updates
/// everything that shows offers.
///
/// The steps from the buy button to the store are in `ProcessPaymentController`.
class Purchases : public Object {
 public:
  Purchases();

  /// The money that the buyer gets for a product. A gift to a friend brings the buyer nothing. The piggy bank
  /// brings the coins that are in it.
  static StatsMoney moneyOf(const Product& product);
  void paid(const Ref<Product>& product);
  /// Ends a purchase that has failed. `product` is null when it is unknown which one.
  void failed(const Ref<Product>& product);

 private:
  /// Gives the player the product's money. False when the product was a gift to a friend.
  static bool book(const Ref<Product>& product);
  void show(const Ref<Product>& product, bool credited);
  void thank();
  static void track(const Product& product);
  static void askServer(const Product& product);

  /// the player must still be thanked for buying a two-for-one offer
  bool thanksDue_ = false;
};

}  // namespace varlo
