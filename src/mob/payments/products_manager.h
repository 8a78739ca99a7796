#pragma once

#include <string>

#include "domain/store/products.h"
#include "mob/base.h"
#include "platform/core/singleton.h"
#include "qorbin/events/event.h"

namespace mob {

/// A product of the app with many rooms. It can also give VIP stars.
class VarloMobProduct : public MobProduct {
 public:
  std::int32_t glimlets = 0;  ///< VIP stars that the purchase gives
  std::int32_t offtag = 0;

  void fields(Fields& f) override;
};

/// Turns the server's list into the products of the store. Each program sets its own class:
/// `ProductsManager::ME.use<VarloProductsManager>()`.
class ProductsManager : public Object {
 public:
  static inline Singleton<ProductsManager> ME;
  /// Dispatched when the server's new list of products has replaced the old one. The prices are still those
  /// of the server, not those of the device's store.
  static inline Event<> LOADED{"PRODUCTS_LOADED"};

  /// Replaces all products.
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

/// Fills the store with the products that the server has sent.
class MobProductsCommand : public Object {
 public:
  static inline Singleton<MobProductsCommand> ME;
  void execute(const Ref<MobProducts>& reply);

 private:
  bool loaded_ = false;
};

}  // namespace mob
