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
  /// Handles the back key: closes the popup, or if that is not allowed the page behind it. False when nothing
  /// can be closed.
  bool goBack();

  void notifyAppDeactivation() override;

 protected:
  /// Opens waiting screens when the player has returned.
  void resume();
  /// Closes everything and empties the queues, before the program's screens are rebuilt.
  void clearForReload();
};

}  // namespace varlo
