#pragma once

#include "domain/navigation/screen_controller.h"
#include "varlo/hud/popups/popup.h"

namespace domain {
class StatsMoney;
}

namespace varlo {

class MotionMoney3d;
class VipAnimaLevelUp;
class VipDescription;
class VipHeader;
class VipPackagePurchase;
class VipPacksContainer;
class VipTimeline;
class WaterLoading;

/// The player's level, his way to the next, and the packages that his glimlets buy.
class VipScreen : public TouchableComponent {
 public:
  /// Of the page, in the HUD's units.
  static constexpr int WIDTH = 1022;

  /// Shows the status in force. Until the first call the page stays hidden.
  void update();
  void finishPurchase(const StatsMoney& money, const Ref<VipPackagePurchase>& reply);
  /// The player has said yes to the package that he tapped.
  void shopPack();
  /// 0: how it works.
  void showDescription(int level);

 protected:
  void draww() override;

 private:
  void startAnimaLevelUp();
  void endLevelUp();

  Ref<Component> content_;
  Ref<VipHeader> header_;
  Ref<VipTimeline> timeline_;
  Ref<VipPacksContainer> packs_;
  Ref<VipAnimaLevelUp> levelUp_;
  Ref<VipDescription> description_;
  Ref<MotionMoney3d> motion_;
  Ref<WaterLoading> loading_;  ///< over what is not there yet
};

/// Feeds the screen while there is one.
class VipScreenController : public DynamicScreenController {
 public:
  static inline Weak<VipScreenController> ME;  ///< the one that is linked
  VipScreenController() { ME = this; }

  void updateView();
  /// Without a screen nothing flies, and the money is counted at once.
  void updatePuchase(const StatsMoney& money, const Ref<VipPackagePurchase>& reply);
  void shopPack();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
  /// A level whose celebration was cut short counts all the same.
  void dispose() override;
};

/// Tells the player that his level has lapsed, and leads to the VIP screen.
class VipWarningPopup : public BoxPopup {
 protected:
  void draww() override;
};
using VipWarningPopupController = CentredPopupController<VipWarningPopup>;

}  // namespace varlo
