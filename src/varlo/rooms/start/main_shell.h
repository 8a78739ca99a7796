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

/// Starts the app with many rooms, on any platform. When content and texts have been loaded, it makes the
/// root and the HUD. After the server's welcome it opens the lobby.
class MainShell : public PhoneStartup {
 protected:
  MainShell();
  ~MainShell() override;

  virtual Ref<MainNavigationServices> createNavigationServices() = 0;
  /// Makes the navigator and sets it in the context.
  MainNavigationServices& installNavigator();
  /// Adds details to error reports, and shows a popup after fatal errors.
  void watchErrors();
  void startControllers();
  /// Called when the server has welcomed the player. Opens the lobby.
  void hudCallback();
  /// Called when the lobby is open.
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

  /// Starts the phone's services. Subclasses for a store add their own.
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
  void onKey(KeyEvent& event) override;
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
  int asking_ = 0;  ///< the number of the open dialog that offers to try again; 0 while there is none
  /// the time, by the steady clock, until which the back key is ignored after a press
  double keysAgain_ = 0;
};

/// The start-up for the Android store. Computers use it too.
class AndroidMainShell : public MobMainShell {
 public:
  explicit AndroidMainShell(Ref<MorveskProfile> profile);

 protected:
  void initiateVarloMobServices() override;
};

}  // namespace varlo
