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

/// The page of a category, with the six most expensive packs in two rows.
class PurchaseOptions : public SliderContent {
 public:
  /// `category` is "CASH", "COINS" or "COMBO".
  PurchaseOptions(std::string category, int height) : category_(std::move(category)), height_(height) {}
  const std::string& category() const { return category_; }

  /// Sets the products to show. `disableProducts` lists the numbers of products that are shown but cannot be
  /// bought.
  void setItems(const LinkedList<Ref<Product>>& items, std::vector<int> disableProducts);
  void enableItems();
  /// Marks the tile of the current two-for-one offer, if it is on this page.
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
