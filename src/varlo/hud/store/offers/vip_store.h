#pragma once

#include <string>
#include <vector>

#include "varlo/hud/popups/popup.h"
#include "varlo/hud/store/tiles/store_page.h"

namespace domain {
class VarloProduct;
}

namespace varlo {

class CommonParticle;

/// The button for buying a VIP pack.
class VipStoreButton : public TouchableComponent {
 public:
  static constexpr int BUTTON_WIDTH = 310;
  explicit VipStoreButton(Ref<VarloProduct> product) : product_(std::move(product)) {}
  const Ref<VarloProduct>& product() const { return product_; }

 protected:
  void draww() override;

 private:
  void buy();

  Ref<VarloProduct> product_;
};

/// A line with the three packs of a VIP level.
class VipStoreLine : public Component {
 public:
  explicit VipStoreLine(int id) : id_(id) {}

 protected:
  void draww() override;

 private:
  int id_;
};

/// The screen with the packs for the player's VIP level. Below them are the packs for all levels. It is not
/// updated while it is open.
class VipStoreScreen : public StorePage {
 protected:
  void draww() override;

 private:
  void addHeader();
  void addOffer(Component& board, std::string_view category, int column);

  std::vector<Ref<CommonParticle>> shineParticles_;
};

class VipStoreScreenController : public PlainScreenController<VipStoreScreen> {
 public:
  void start(const Value::List& carry) override;
};

}  // namespace varlo
