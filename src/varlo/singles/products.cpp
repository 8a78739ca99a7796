/*
 * Filters the server's product list down to the current game and turns its entries into store
 * products that keep their game.
 */
#include "varlo/singles/products.h"

#include "domain/games/gamee.h"
#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"
#include "varlo/singles/context.h"

namespace varlo {

void SinglesMobProduct::fields(Fields& f) {
  MobProduct::fields(f);
  std::string id = game ? game->id : "";
  f.text("game", id);
  // Only the id travels; when reading, the catalogue turns it back into a game.
  if (f.reading()) game = GameCatalog::ME->map(id);
}

std::string_view SinglesProduct::motionEquivalentCategory() const {
  return money->getInventory() == MoneyInventory::CASH ? CASH : COINS;
}

std::string SinglesProduct::numberTitle() const { return TextUtils::formatNumber(money->objects()); }

void SinglesProduct::fields(Fields&) { throw MorveskError("a product of one room never travels"); }

Ref<Product> SinglesProductsManager::createProductInstance(const MobProduct& product) {
  auto made = make<SinglesProduct>();
  made->game = dynamic_cast<const SinglesMobProduct&>(product).game;
  return made;
}

void SinglesPaymentsController::execute(const Ref<MobProducts>& list) {
  // This shares the list object, so the removal below also changes products.
  products = list;
  auto game = SinglesContext::ME->game();
  std::erase_if(list->list, [&](const auto& product) {
    auto* own = dynamic_cast<SinglesMobProduct*>(product.get());
    // Entries of another product type fail the cast and are removed too.
    return !own || own->game != game;
  });
  Utils::log(list->toString());
  // With any other count the event is not dispatched, so no products are loaded from this list.
  if (list->list.size() != 2) throw MorveskError("should have exactly 2 products");
  PRODUCTS_LOADED.dispatch(list);
}

}  // namespace varlo
