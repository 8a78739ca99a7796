/*
 * Builds the global product list from the server's reply. The command lets only the first reply
 * through. The manager then installs a new list, fills it and dispatches `LOADED`. For each
 * product, a subclass supplies the object with its own fields, and the manager adds the common
 * ones.
 */
#include "mob/payments/products_manager.h"

#include "mob/context.h"
#include "qorbin/log/utils.h"
#include "qorbin/platform_identity.h"

namespace mob {

void VarloMobProduct::fields(Fields& f) {
  MobProduct::fields(f);
  f.int32("glimlets", glimlets);
  f.int32("offtag", offtag);
}

void ProductsManager::loadProducts(const MobProducts& reply) {
  auto products = make<Products>();
  Products::ME = products;
  for (const auto& product : reply.list) products->list.push(createProduct(*product));
  LOADED.dispatch();
}

Ref<Product> ProductsManager::createProduct(const MobProduct& source) {
  auto product = createProductInstance(source);
  product->item = source.item;
  // Without money in the source, the product keeps the value it was created with.
  if (source.money) product->money = source.money;
  product->category = source.category;
  product->titleKey = source.titleKey;
  product->myPrice = make<ProductPrice>(source.usdPrice);
  product->id(source.id);
  product->stars = source.stars;
  // Any platform other than iOS gets the Google id.
  product->storeId = MobContext::ME->store == &Platform::IOS ? source.appleStoreId : source.googleStoreId;
  return product;
}

std::string ProductsManager::toString() const {
  return "ProductsManager[" + std::to_string(Products::ME ? Products::ME->list.size() : 0) + "]";
}

Ref<Product> VarloProductsManager::createProductInstance(const MobProduct& source) {
  // The cast throws `std::bad_cast` if the reply holds a product of another class.
  auto& own = dynamic_cast<const VarloMobProduct&>(source);
  auto product = make<VarloProduct>();
  product->glimlets = own.glimlets;
  product->offtag = own.offtag;
  return product;
}

void MobProductsCommand::execute(const Ref<MobProducts>& reply) {
  // The flag is set before the loading starts, so a second reply is ignored even if the first one
  // has thrown.
  if (!std::exchange(loaded_, true)) ProductsManager::ME->loadProducts(*reply);
}

}  // namespace mob
