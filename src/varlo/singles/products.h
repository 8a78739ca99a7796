#pragma once

#include "mob/payments/products_manager.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace domain {
class Gamee;
}

namespace varlo {

/// A product and its game.
class SinglesMobProduct : public MobProduct {
 public:
  Ref<Gamee> game;  ///< null for an unknown game
  void fields(Fields& f) override;
};

/// A product of the room's store. It consists of coins or of cash, the game's two kinds of money.
class SinglesProduct : public Product {
 public:
  static constexpr std::string_view COINS = "COINS";
  static constexpr std::string_view CASH = "CASH";

  Ref<Gamee> game;

  /// Returns what the player gets for the product: `COINS` or `CASH`.
  std::string_view motionEquivalentCategory() const;
  /// The formatted amount.
  std::string numberTitle() const;
  void fields(Fields& f) override;
};

/// Makes the products of the room's store.
class SinglesProductsManager : public ProductsManager {
 protected:
  Ref<Product> createProductInstance(const MobProduct& product) override;
};

/// Receives the server's list of products, and removes those of other games from it.
class SinglesPaymentsController : public Object {
 public:
  static inline Singleton<SinglesPaymentsController> ME;

  Ref<MobProducts> products;  ///< the latest list, or null
  Event<const Ref<MobProducts>&> PRODUCTS_LOADED{"PRODUCTS_LOADED"};

  void execute(const Ref<MobProducts>& list);
};

}  // namespace varlo
