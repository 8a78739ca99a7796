#pragma once

#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/touchable_component.h"

namespace domain {
class Product;
}

namespace varlo {

/// The stall of the one room: a button for each product, coins first.
class SinglesStoreScreen : public TouchableComponent {
 public:
  using Buy = Callback<const Ref<Product>&>;
  explicit SinglesStoreScreen(Buy clickBuy) : clickBuy_(std::move(clickBuy)) {}

  /// Lists the products as they are now.
  void updateItems();

 protected:
  void draww() override;

 private:
  void addItem(const Ref<Product>& product);

  Buy clickBuy_;
  Ref<Component> items_;
};

/// Builds the stall and begins the purchase. Its outcome goes to `HudServices::processPayment`.
class SinglesStoreScreenController : public DynamicScreenController {
 public:
  /// Products or prices have come, perhaps after the stall has opened.
  void notifyItems();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;

 private:
  void clickBuy(const Ref<Product>& product);
  void buy(const Ref<Product>& product);
};

}  // namespace varlo
