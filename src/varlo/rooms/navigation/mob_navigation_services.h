#pragma once

#include "varlo/navigation/phone_navigation_services.h"

namespace varlo {

/// The controller for primary screens in the app with many rooms.
class DefaultPrimaryScreenController : public PrimaryScreenController {
 public:
  explicit DefaultPrimaryScreenController(MainNavigationServices& services);
  /// Links the lobby and the rooms with their controllers. Call this once. A game without a controller cannot
  /// be played.
  static void registerControllers();
};
using DefaultMobPrimaryScreenController = DefaultPrimaryScreenController;

/// The navigator of the app with many rooms.
///
/// A bingo room continues on the server while the app is not visible. So it is left when the app is hidden,
/// and entered again when the app returns.
class MobNavigationServices : public PhoneNavigationServices {
 public:
  MobNavigationServices();

  /// Opens the lobby or a playable room. Ignores other screens.
  void triggerPrimary(PrimaryScreen& screen, PrimaryInvocation invocation) override;
  void releasePopup(PopupScreen* screen = nullptr) override;
  void releaseSecondary(SecondaryScreen* screen = nullptr) override;
  /// Also closes pages of the login, the chat and the menu, which lie over all others.
  bool goBack() override;

  void notifyAppDeactivation() override;
  void notifyAppActivation() override;
  /// Closes all screens and rebuilds the lobby and the HUD after an error. Does nothing while that is
  /// running.
  void reload() override;

  void showMainShellLoader(bool visible) override;
  bool createZuv() override;
  void disposeZuv() override;
  void showZuv(bool visible) override;

 private:
  void holdBingoRoom();
  void triggerHoldingBingoPrimary();
  void enterHeldRoom();
  void awaitWelcome();
  void notifyAppReloaded();

  PrimaryScreen* holdingBingoScreen_ = nullptr;
  /// A bingo room is left when the app is hidden, and entered again when the app returns. This flag is true
  /// if the room must not be entered at once, because the store is open or the room is still loading.
  bool reloadPostpone_ = false;
};

}  // namespace varlo
