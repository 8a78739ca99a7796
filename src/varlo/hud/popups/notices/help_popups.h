#pragma once

#include "varlo/hud/popups/popup.h"

namespace varlo {

/// Explains in four steps how to enable notifications in the device's settings.
class PushNotificationHelpPopup : public TouchableComponent {
 protected:
  void draww() override;

 private:
  static constexpr int LEFT = 54, WIDTH = 660, FIRST_STEP = 250, STEP = 120;
  void addSteps(const std::string& keyPrefix, const char* icons);
  void addAndroidPicture(int top);
  void addIosPicture(int top);
};
using PushNotificationHelpPopupController = PlainScreenController<PushNotificationHelpPopup>;

/// Tells the player that something is for VIP players only, with a button to the VIP page.
class VipOnlyPopup : public BoxPopup {
 protected:
  void draww() override;

 private:
  static void goToVip();
};
using VipOnlyPopupController = CentredPopupController<VipOnlyPopup>;

}  // namespace varlo
