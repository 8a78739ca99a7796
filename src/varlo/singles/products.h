#pragma once

#include "mob/payments/products_manager.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"

namespace domain {
class Gamee;
}

namespace varlo {

/// A product with the game that it is for.
class SinglesMobProduct : public MobProduct {
 public:
  Ref<Gamee> game;  ///< null for one that this program does not know
  void fields(Fields& f) override;
};

/// Something that the store of one room sells: either coins or cash.
class SinglesProduct : public Product {
 public:
  static constexpr std::string_view COINS = "COINS";
  static constexpr std::string_view CASH = "CASH";

  Ref<Gamee> game;

  /// `COINS` or `CASH`; throws for a product of both.
  std::string_view motionEquivalentCategory() const;
  /// The amount, as it is read.
  std::string numberTitle() const;
  void fields(Fields& f) override;
};

/// Makes the products of one room's store.
class SinglesProductsManager : public ProductsManager {
 protected:
  Ref<Product> createProductInstance(const MobProduct& product) override;
};

/// Takes the products of this room out of the server's list: there are two.
class SinglesPaymentsController : public Object {
 public:
  static inline One<SinglesPaymentsController> ME;

  Ref<MobProducts> products;  ///< the last list; null before it
  Event<const Ref<MobProducts>&> PRODUCTS_LOADED{"PRODUCTS_LOADED"};

  void execute(const Ref<MobProducts>& list);
};

}  // namespace varlo
