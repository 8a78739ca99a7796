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

/// The VIP screen: the player's level, the progress to the next one, and the shop.
class VipScreen : public TouchableComponent {
 public:
  /// The page's width, before the page is scaled to the screen.
  static constexpr int WIDTH = 1022;

  /// Shows the current status. The page is hidden until the first call.
  void update();
  void finishPurchase(const StatsMoney& money, const Ref<VipPackagePurchase>& reply);
  /// The player has confirmed buying the tapped package.
  void shopPack();
  /// Shows the page for a level. 0 explains how VIP levels work.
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
  Ref<WaterLoading> loading_;  ///< loading sign, shown until the player's VIP status is known
};

/// Opens and closes the VIP screen, and passes news on to it while it is open.
class VipScreenController : public DynamicScreenController {
 public:
  static inline Weak<VipScreenController> ME;  ///< the linked controller
  VipScreenController() { ME = this; }

  void updateView();
  /// Called when the player has bought a package. Its money flies to the counters. If the VIP screen is
  /// closed, the counters show it at once.
  void updatePuchase(const StatsMoney& money, const Ref<VipPackagePurchase>& reply);
  void shopPack();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
  /// If the player has earned a higher level, asks the server for it. Usually this happens at the end of the
  /// celebration, but the player may leave the screen earlier.
  void dispose() override;
};

/// Tells the player that the level has expired, with a button to the VIP screen.
class VipWarningPopup : public BoxPopup {
 protected:
  void draww() override;
};
using VipWarningPopupController = CentredPopupController<VipWarningPopup>;

}  // namespace varlo
