#pragma once

#include <string>

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace domain {
class PaymentLimitedPromo;
class Product;
}  // namespace domain

namespace varlo {

class CommonParticle;
class PackAmounts;
class TimerLabel;

/// The body of a tile, in the colour of what it sells: "CASH", "COINS" or "COMBO".
class PurchaseBg : public Component {
 public:
  explicit PurchaseBg(std::string kind) : kind_(std::move(kind)) {}

 protected:
  void draww() override;

 private:
  std::string kind_;
};

/// A product of the store as a card: its picture, amounts, VIP stars and price. Hidden until it has a product;
/// all its pictures are always loaded.
class AbstractPurchaseComponent : public TouchableComponent {
 public:
  static constexpr int TILE_WIDTH = 310, TILE_HEIGHT = 424;  ///< a tag reaches 30 further down

  /// Throws for a picture that is no pack's.
  AbstractPurchaseComponent(std::string kind, std::string iconName, bool mostPopular = false,
                            bool bestOffer = false);

  /// With `updateIcon` it takes the picture that the product has in a promotion.
  void setItem(const Ref<Product>& item, bool doubleOffer = false, bool updateIcon = false,
               bool hideOriginalPrice = false);
  const Ref<Product>& item() const { return item_; }
  const std::string& iconName() const { return iconName_; }

  /// A glow behind it, and sparks.
  void startDisplayAnima();
  void stopDisplayAnima();
  void dispose() override;

 protected:
  void draww() override;

  Ref<Component> face;         ///< all that sinks under the finger
  Ref<Component> featuredTag;  ///< null for most tiles

 private:
  void setIcon(const std::string& name);
  void setPrices(const std::string& price, const std::string& fullPrice);

  std::string kind_;
  std::string iconName_;
  const char* tagKey_;
  Ref<Product> item_;
  Ref<MorveskImage> icon_, strike_, glow_;
  Ref<PackAmounts> amounts_;
  Ref<MorveskTextField> stars_, fullPrice_, price_;
  Ref<CommonParticle> sparkle_;
};

/// The tile that sells. It takes no touch until `enableProduct`.
class PurchaseComponent : public AbstractPurchaseComponent {
 public:
  using AbstractPurchaseComponent::AbstractPurchaseComponent;

  void enableProduct();
  void disableProduct();

  /// The seal of the running two for one, with its stock or its time. It goes by itself when that has run out.
  void showHotSaleTag();
  void hideHotSaleTag();
  void updateStokPromo(const PaymentLimitedPromo& promo);

 protected:
  void draww() override;

 private:
  void onPress();
  void onClick();
  /// The strip shows its value for a while, then what that means, and so on.
  void alternate(bool caption);

  Ref<Component> hotSale_;
  Ref<MorveskTextField> stock_, value_, caption_;
};

}  // namespace varlo
