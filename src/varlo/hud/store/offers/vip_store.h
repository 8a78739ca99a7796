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

/// Sells the VIP pack of one kind of money.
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

/// What the three packs of one VIP level give.
class VipStoreLine : public Component {
 public:
  explicit VipStoreLine(int id) : id_(id) {}

 protected:
  void draww() override;

 private:
  int id_;
};

/// The packs of the player's VIP level, and below them what each level would get. It keeps what it has drawn.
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
