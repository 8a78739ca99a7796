/*
 * Draws one category's page of six tiles and fills them with the priced products, dearest first.
 * The tiles are made once; setItems() then gives each a product or hides it, and enableItems()
 * decides from the kept list of disabled numbers which ones can be bought. At most one tile
 * carries the two-for-one tag, and currentHotSale_ remembers which.
 */
#include "varlo/hud/store/screen/purchase_options.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/store/product_schedule.h"
#include "qorbin/platform_identity.h"
#include "varlo/components/icon_names.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/store/tiles/purchase_component.h"
#include "varlo/hud/store/tiles/store_page.h"

namespace varlo {

void PurchaseOptions::draww() {
  constexpr int COLUMNS = 3, TILES = 6, CELL_WIDTH = 330, CELL_HEIGHT = 472, AWNING = 80, MOST_POPULAR = 3;
  // Centres two cell steps plus one tile, because the last column needs no gap after it.
  constexpr int LEFT = (StorePage::BOARD_WIDTH - 2 * CELL_WIDTH - PurchaseComponent::TILE_WIDTH) / 2;
  bool apple = &VarloContext::ME->platformServices()->platform() == &Platform::IOS;
  int bestOffer = apple && category_ == VarloProduct::COMBO ? 1 : 0;

  // an invisible background, so that the player can also drag the page between the tiles
  addQuad(HudLayout::width(), height_, 0, {{ALPHA, 0}});
  auto board = addComp();
  StorePage::fitBoard(*board, 2 * CELL_HEIGHT, AWNING, height_);
  for (int place = 0; place < TILES; ++place) {
    auto tile = make<PurchaseComponent>(category_, VarloIconNames::getPromoIconName(category_, TILES - place),
                                        place == MOST_POPULAR, place == bestOffer);
    // Place 4, for example, is column 1 of row 1: X is LEFT + 330 and Y is 472.
    comps_.push_back(
        board->addComp(tile, {{X, LEFT + place % COLUMNS * CELL_WIDTH}, {Y, place / COLUMNS * CELL_HEIGHT}}));
  }
}

void PurchaseOptions::setItems(const LinkedList<Ref<Product>>& items, std::vector<int> disableProducts) {
  std::vector<Ref<Product>> sorted;
  // Products without a price must go first, because the sort below reads the price through
  // myPrice.
  std::ranges::copy_if(items, std::back_inserter(sorted), [](auto& product) { return !!product->myPrice; });
  // Products with equal prices keep the order of the incoming list.
  std::ranges::stable_sort(sorted, std::greater(), [](auto& product) { return product->myPrice->price; });
  for (std::size_t place = 0; place < comps_.size(); ++place) {
    if (place < sorted.size()) {
      comps_[place]->setItem(sorted[place]);
    } else {
      comps_[place]->hide();
    }
  }
  disabled_ = std::move(disableProducts);
  enableItems();
}

void PurchaseOptions::enableItems() {
  for (const auto& tile : comps_) {
    // The cast gives null for a tile without a product, which then counts as not for sale.
    auto pack = std::dynamic_pointer_cast<VarloProduct>(tile->item());
    bool sold = pack && !pack->locked && !std::ranges::count(disabled_, pack->item);
    if (sold) {
      tile->enableProduct();
    } else {
      tile->disableProduct();
    }
  }
}

void PurchaseOptions::updateHotSale() {
  // The old tag goes before the checks below, so that none stays when the offer has ended or is
  // not on this page.
  if (currentHotSale_) std::exchange(currentHotSale_, nullptr)->hideHotSaleTag();
  const auto& promo = PaymentLimitedPromo::ME;
  if (!promo || !promo->running()) return;
  auto found = std::ranges::find_if(
      comps_, [&](auto& tile) { return tile->item() && tile->item()->id() == promo->id; });
  if (found == comps_.end()) return;
  currentHotSale_ = *found;
  // The tile of the two-for-one offer glows. Draw it behind the other tiles, because the glow would cover
  // them.
  currentHotSale_->parent()->setChildIndex(currentHotSale_.get(), 0);
  currentHotSale_->showHotSaleTag();
}

/// Updates the offer. If it is the same as before, only its text changes, so that the animation is not
/// restarted.
void PurchaseOptions::updateStock(const PaymentLimitedPromo& promo) {
  bool same = currentHotSale_ && promo.running() && currentHotSale_->item()->id() == promo.id;
  if (same) {
    currentHotSale_->updateStokPromo(promo);
  } else {
    updateHotSale();
  }
}

}  // namespace varlo
