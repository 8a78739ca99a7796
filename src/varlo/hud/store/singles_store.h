#pragma once

#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace domain {
class Product;
}

namespace varlo {

/// The store of the program with one room. It has a button for each product.
class SinglesStoreScreen : public TouchableComponent {
 public:
  using Buy = Callback<const Ref<Product>&>;
  explicit SinglesStoreScreen(Buy clickBuy) : clickBuy_(std::move(clickBuy)) {}

  /// Updates the products.
  void updateItems();

 protected:
  void draww() override;

 private:
  void addItem(const Ref<Product>& product);

  Buy clickBuy_;
  Ref<Component> items_;
};

/// Builds the store and starts purchases. The result of a purchase is passed to
/// `HudServices::processPayment`.
class SinglesStoreScreenController : public DynamicScreenController {
 public:
  /// Called when products or prices have arrived. Shows them if the store is open.
  void notifyItems();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;

 private:
  void clickBuy(const Ref<Product>& product);
  void buy(const Ref<Product>& product);
};

}  // namespace varlo
