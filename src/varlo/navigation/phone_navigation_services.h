#pragma once

#include "varlo/navigation/main_navigation_services.h"

namespace varlo {

/// The common part of both programs' navigators on a phone. Screens wait while the app is not visible, the
/// network is checked, and the back key closes the front-most screen.
class PhoneNavigationServices : public MainNavigationServices {
 public:
  using MainNavigationServices::MainNavigationServices;

  void initiate() override;
  /// Called when the network state has changed.
  void notifyNetworkState(bool available);
  /// Handles the back key: closes the popup, or if that is not allowed the page behind it. False when nothing
  /// can be closed.
  bool goBack();

  void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation = nullptr,
                         Value::List carry = {}) override;
  void deliver(const Ref<Invocation>& invocation) override;
  void notifyAppDeactivation() override;

 protected:
  /// Whether screens can open now: there is a primary screen and the app is visible.
  virtual bool takesScreens() const { return isAppActive() && primary(); }
  /// Opens waiting screens when the player has returned.
  void resume();
  /// Closes everything and empties the queues, before the program's screens are rebuilt.
  void clearForReload();
};

}  // namespace varlo
