#pragma once

#include <string>

#include "domain/store/products.h"
#include "mob/base.h"
#include "platform/core/one.h"
#include "qorbin/events/event.h"

namespace mob {

/// What a product of the app with many rooms has beside the others.
class VarloMobProduct : public MobProduct {
 public:
  std::int32_t glimlets = 0;  ///< VIP points that it gives
  std::int32_t offtag = 0;

  void fields(Fields& f) override;
};

/// Turns the server's list into the products of the store. Each program has a class of its own for them:
/// `ProductsManager::ME.use<VarloProductsManager>()`.
class ProductsManager : public Object {
 public:
  static inline One<ProductsManager> ME;
  /// Another list is in force: owned items may be on it, and its prices are those of the server.
  static inline Event<> LOADED{"PRODUCTS_LOADED"};

  /// Takes the place of all products that were there.
  void loadProducts(const MobProducts& reply);
  const Ref<Products>& products() const { return Products::ME.ref(); }
  std::string toString() const;

 protected:
  virtual Ref<Product> createProductInstance(const MobProduct& product) = 0;

 private:
  Ref<Product> createProduct(const MobProduct& product);
};

class VarloProductsManager final : public ProductsManager {
 protected:
  Ref<Product> createProductInstance(const MobProduct& product) override;
};

/// The app with many rooms takes the first list of a session.
class MobProductsCommand : public Object {
 public:
  static inline One<MobProductsCommand> ME;
  void execute(const Ref<MobProducts>& reply);

 private:
  bool loaded_ = false;
};

}  // namespace mob
