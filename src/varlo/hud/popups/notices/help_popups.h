#pragma once

#include "varlo/hud/popups/popup.h"

namespace varlo {

/// A page that shows in four steps how notifications are switched on in the settings of the device.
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

/// Says that something is for VIP players, and leads to where one becomes one.
class VipOnlyPopup : public BoxPopup {
 protected:
  void draww() override;

 private:
  static void goToVip();
};
using VipOnlyPopupController = CentredPopupController<VipOnlyPopup>;

}  // namespace varlo
