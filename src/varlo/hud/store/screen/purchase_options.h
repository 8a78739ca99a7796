#pragma once

#include <string>
#include <vector>

#include "qorbin/collections/linked_list.h"
#include "varlo/components/scroll/page_slider.h"

namespace domain {
class PaymentLimitedPromo;
class Product;
}  // namespace domain

namespace varlo {

class PurchaseComponent;

/// The six dearest packs of a category in two rows, the dearest first.
class PurchaseOptions : public SliderContent {
 public:
  /// "CASH", "COINS" or "COMBO", and how high the page is.
  PurchaseOptions(std::string category, int height) : category_(std::move(category)), height_(height) {}
  const std::string& category() const { return category_; }

  /// Tiles for which there is no product are hidden. `disableProducts` are items that the platform cannot sell.
  void setItems(const LinkedList<Ref<Product>>& items, std::vector<int> disableProducts);
  void enableItems();
  /// Marks the tile of the two for one that runs, if it is here, and no other.
  void updateHotSale();
  void updateStock(const PaymentLimitedPromo& promo);

 protected:
  void draww() override;

 private:
  std::string category_;
  int height_;
  std::vector<Ref<PurchaseComponent>> comps_;
  std::vector<int> disabled_;
  Ref<PurchaseComponent> currentHotSale_;
};

}  // namespace varlo
