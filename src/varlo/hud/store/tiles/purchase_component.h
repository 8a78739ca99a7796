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

/// The background of a tile, with a colour for "CASH", "COINS" or "COMBO".
class PurchaseBg : public Component {
 public:
  explicit PurchaseBg(std::string kind) : kind_(std::move(kind)) {}

 protected:
  void draww() override;

 private:
  std::string kind_;
};

/// The base of the store's tiles. Shows a product's picture, amounts, VIP stars and price. A tile is hidden
/// until it has a product. It uses only pictures that are always loaded.
class AbstractPurchaseComponent : public TouchableComponent {
 public:
  /// size of a tile; a tag such as "best offer" makes it 30 higher
  static constexpr int TILE_WIDTH = 310, TILE_HEIGHT = 424;

  /// `iconName` is the product's picture. Throws when there is no picture of this name.
  AbstractPurchaseComponent(std::string kind, std::string iconName, bool mostPopular = false,
                            bool bestOffer = false);

  /// Sets the product that the tile sells. With `updateIcon`, the tile also changes its picture to the one
  /// that promotions use for this product.
  void setItem(const Ref<Product>& item, bool doubleOffer = false, bool updateIcon = false,
               bool hideOriginalPrice = false);
  const Ref<Product>& item() const { return item_; }
  const std::string& iconName() const { return iconName_; }

  /// Lets the tile glow and sparkle until `stopDisplayAnima`.
  void startDisplayAnima();
  void stopDisplayAnima();
  void dispose() override;

 protected:
  void draww() override;

  Ref<Component> face;         ///< everything that moves down during a press
  Ref<Component> featuredTag;  ///< tag of the most popular pack or the best offer; null for other tiles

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

/// A tile for buying a product. It cannot be pressed until `enableProduct`.
class PurchaseComponent : public AbstractPurchaseComponent {
 public:
  using AbstractPurchaseComponent::AbstractPurchaseComponent;

  void enableProduct();
  void disableProduct();

  /// Shows the seal of the two-for-one offer, with the remaining stock or time. It disappears when the offer
  /// ends.
  void showHotSaleTag();
  void hideHotSaleTag();
  void updateStokPromo(const PaymentLimitedPromo& promo);

 protected:
  void draww() override;

 private:
  void onPress();
  void onClick();
  /// Shows in turns the offer's remaining stock or time, and a caption that explains this value.
  void alternate(bool caption);

  Ref<Component> hotSale_;
  Ref<MorveskTextField> stock_, value_, caption_;
};

}  // namespace varlo
