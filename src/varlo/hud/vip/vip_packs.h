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

/// The card of one package.
class VipPack : public TouchableComponent {
 public:
  static constexpr int CARD_WIDTH = 206;

  explicit VipPack(Ref<VipPackage> pack) : packConfig(std::move(pack)) {}
  /// Whether a card can show it.
  static bool knows(const VipPackage& pack);
  /// What it gives, in words.
  static std::string goodsOf(const VipPackage& pack);

  void checkLocks();
  /// As an example: without a lock.
  void configureForHowTo();
  /// Its room's name rises from it.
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

/// The shop in which glimlets are traded for packages.
class VipPacksContainer : public TouchableComponent {
 public:
  /// The first call that finds an offer builds the cards; they stay for as long as the screen does.
  void update();
  /// Buys the card that was tapped last.
  void shopPack();
  void finishPurchase(const StatsMoney& money, const Ref<VipPackagePurchase>& reply);

  /// VALUE is the number of glimlets that is shown.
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
