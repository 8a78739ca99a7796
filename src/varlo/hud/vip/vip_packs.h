#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace domain {
class StatsMoney;
}

namespace varlo {

class CountdownText;
class HudParticle;
class PagedStrip;
class VipPackage;
class VipPackagePurchase;

/// The card of a package.
class VipPack : public TouchableComponent {
 public:
  static constexpr int CARD_WIDTH = 206;

  explicit VipPack(Ref<VipPackage> pack) : packConfig(std::move(pack)) {}
  /// Whether this version of the program knows what is in the package. The server may offer newer kinds.
  static bool knows(const VipPackage& pack);
  /// The package's content as a text for the player: the amount and the kind.
  static std::string goodsOf(const VipPackage& pack);

  void checkLocks();
  /// Shows the package as an example: it has no lock and cannot be bought.
  void configureForHowTo();
  /// Plays the animation after the package has been bought.
  void celebrate();

  const Ref<VipPackage> packConfig;

 protected:
  void draww() override;

 private:
  static int amountOf(const VipPackage& pack);
  static std::string wordFor(const VipPackage& pack);
  void drawMoney();
  void drawItems();

  Ref<MorveskTextField> trade_;
  Ref<MorveskImage> lock_;
  Ref<HudParticle> glimmer_;
};

/// The shop for buying packages with glimlets.
class VipPacksContainer : public TouchableComponent {
 public:
  /// Shows the player's current glimlets, and which packages are locked.
  void update();
  /// Buys the package that was tapped last.
  void shopPack();
  void finishPurchase(const StatsMoney& money, const Ref<VipPackagePurchase>& reply);

  /// The property `VALUE` is the number of glimlets that the shop shows. A tween can change it step by step,
  /// so that the number runs to the player's balance.
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

  Event<const std::vector<Ref<VipPackage>>&> BUILT{"BUILT"};

 protected:
  void draww() override;

 private:
  static constexpr int SCROLL_WIDTH = 792;

  void build();
  void startCountdown();
  void blockCards(double alpha);
  void releaseCards();
  bool busy() const;
  void onCard(VipPack* card);

  Ref<MorveskTextField> balance_;
  double shownBalance_ = 0;
  Ref<TouchableComponent> row_;
  Ref<PagedStrip> pages_;
  std::vector<Ref<VipPack>> vipPackList_;
  Weak<VipPack> currentShoppedPack_;
  Ref<CountdownText> countdown_;
  bool firstTime_ = true;
};

}  // namespace varlo
