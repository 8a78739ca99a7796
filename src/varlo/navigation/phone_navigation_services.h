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
  /// Handles the back key, which is Esc on a keyboard: closes the front-most popup or page that the player may
  /// close. False when the key may leave the room or the game instead.
  virtual bool goBack();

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
