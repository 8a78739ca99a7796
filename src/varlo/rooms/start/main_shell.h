#pragma once

#include "engine/data/dto.h"
#include "varlo/shell/phone_startup.h"

namespace domain {
class MorveskProfile;
}
namespace mob {
class VarloMobServices;
}

namespace varlo {

class MainNavigationServices;

/// Starts the app with many rooms, on any platform. Builds the HUD, and opens the lobby when the server has
/// welcomed the player.
class MainShell : public PhoneStartup {
 protected:
  MainShell();
  ~MainShell() override;

  virtual Ref<MainNavigationServices> createNavigationServices() = 0;
  /// Makes the object that opens all screens. From then on, `navigator()` returns it.
  MainNavigationServices& installNavigator();
  /// Adds details to error reports, and shows a popup after fatal errors.
  void watchErrors();
  void startControllers();
  /// Called when the server has welcomed the player. Opens the lobby.
  void hudCallback();
  /// Called when the lobby is open. Tells the caller of `start` that the app has started.
  virtual void lobbyCallback() { std::exchange(callback, {})(); }

 private:
  void startComponents();
  std::string describeState() const;
  static void showFatalError();

  Ref<MainNavigationServices> navigator_;
};

/// Starts the app with many rooms on a phone, with a loading picture and downloads. The loading picture stays
/// until the lobby is open. It is hidden while the login screen is open.
class MobMainShell : public MainShell {
 public:
  static constexpr const char* SPLASH_SOUND = "sound_zavi_FINAL";
  ~MobMainShell() override;

  void launch() override;
  void showLoader(bool visible) override;

 protected:
  MobMainShell(Ref<MorveskProfile> profile, const Platform& store);

  /// Starts services of the phone, such as push notifications. A derived class adds the billing of its app
  /// store.
  virtual void initiateVarloMobServices();

  Ref<MainNavigationServices> createNavigationServices() override;
  void gpuViewCallback() override;
  void adjustStage() override;
  void loadContent(Callback<bool> done) override;
  void greetAgain() override;
  void open() override;
  void lobbyCallback() override;
  void tellProblem(bool failed) override;
  void tellLoading() override;
  void silence(bool on) override;
  void onBack() override;
  void followLink() override;

 private:
  void installServices();
  void registerSounds();
  void registerPacks();
  void awaitTexts();
  void onAnswer(bool success, const Ref<Dto>& request);
  void withdrawDialog();
  static bool mayLeaveRoom();

  Ref<MorveskProfile> profile_;
  Ref<VarloMobServices> platformServices_;
  int asking_ = 0;  ///< number of the dialog that tells the player about a failed start; 0 while it is closed
};

/// The start-up of the app with the billing of the Android store.
class AndroidMainShell : public MobMainShell {
 public:
  explicit AndroidMainShell(Ref<MorveskProfile> profile);

 protected:
  void initiateVarloMobServices() override;
};

}  // namespace varlo
