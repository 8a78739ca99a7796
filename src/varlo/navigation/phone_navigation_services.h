#pragma once

#include "varlo/navigation/main_navigation_services.h"

namespace varlo {

/// What the navigators of both programs do on a phone: screens wait while nobody can see them, the network is
/// watched, and the back key closes what is in front.
class PhoneNavigationServices : public MainNavigationServices {
 public:
  using MainNavigationServices::MainNavigationServices;

  void initiate() override;
  /// The network came or went.
  void notifyNetworkState(bool available);
  /// The back key: closes the popup or, when that may not be closed, the page behind it. False when there is nothing
  /// that it may close.
  bool goBack();

  void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation> invocation = nullptr,
                         Value::List carry = {}) override;
  void deliver(const Ref<Invocation>& invocation) override;
  void notifyAppDeactivation() override;

 protected:
  /// There is a primary screen, and somebody before it.
  virtual bool takesScreens() const { return isAppActive() && primary(); }
  /// The player is back: what has waited for him goes on.
  void resume();
  /// Before the program is built anew: nothing shows, waits or is awaited any more.
  void clearForReload();
};

}  // namespace varlo
