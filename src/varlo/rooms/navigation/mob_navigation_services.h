#pragma once

#include "varlo/navigation/phone_navigation_services.h"

namespace varlo {

/// Knows which primary screens the app has.
class DefaultPrimaryScreenController : public PrimaryScreenController {
 public:
  explicit DefaultPrimaryScreenController(MainNavigationServices& services);
  /// Binds the lobby and the rooms to their controllers, once. This is what makes a game playable.
  static void registerControllers();

 protected:
  void primaryLoaded() override;
};
using DefaultMobPrimaryScreenController = DefaultPrimaryScreenController;

/// The navigator of the app with many rooms.
///
/// A bingo room plays on the server whether the player looks or not: it is put aside when the app leaves the
/// screen, and entered anew when it comes back.
class MobNavigationServices : public PhoneNavigationServices {
 public:
  MobNavigationServices();

  /// Refuses what is neither the lobby nor a playable room.
  void triggerPrimary(PrimaryScreen& screen, PrimaryInvocation invocation) override;
  void releasePopup(PopupScreen* screen = nullptr) override;
  void releaseSecondary(SecondaryScreen* screen = nullptr) override;

  void notifyAppDeactivation() override;
  void notifyAppActivation() override;
  /// After a fault: all screens close, and the lobby and the HUD are built anew. Nothing while that is under way.
  void reload() override;

  void showMainShellLoader(bool visible) override;
  bool createZuv() override;
  void disposeZuv() override;
  void showZuv(bool visible) override;

 private:
  void holdBingoRoom();
  void triggerHoldingBingoPrimary();
  void enterHeldRoom();
  void notifyAppReloaded();

  PrimaryScreen* holdingBingoScreen_ = nullptr;
  bool reloadPostpone_ = false;  ///< it is not entered while the store is open, or while it still loads
};

}  // namespace varlo
