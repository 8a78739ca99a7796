#pragma once

#include "varlo/navigation/main_navigation_services.h"

namespace varlo {

/// The common part of both programs' navigators on a phone. It checks the network, and the back key closes the
/// front-most screen.
class PhoneNavigationServices : public MainNavigationServices {
 public:
  using MainNavigationServices::MainNavigationServices;

  void initiate() override;
  /// Called when the network state has changed.
  void notifyNetworkState(bool available);
  /// Handles the back key. Closes the front-most popup or page that the player may close. False when there is
  /// none.
  bool goBack();

  void notifyAppDeactivation() override;

 protected:
  /// Call this when the player has returned to the app. Opens the popups and pages that have waited
  /// meanwhile.
  void resume();
  /// Closes all popups and pages, and removes those that wait to open. Called before the program builds its
  /// screens anew.
  void clearForReload();
};

}  // namespace varlo
