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

/// What starts the app with many rooms on any platform, once its content and its texts are there: the root of the
/// picture, the HUD, and at the server's welcome the lobby.
class MainShell : public PhoneStartup {
 protected:
  MainShell();
  ~MainShell() override;

  virtual Ref<MainNavigationServices> createNavigationServices() = 0;
  /// Makes the navigator the program's.
  MainNavigationServices& installNavigator();
  /// Error reports tell more, and a fatal error ends in its popup.
  void watchErrors();
  void startControllers();
  /// The server has welcomed the player.
  void hudCallback();
  /// The lobby shows.
  virtual void lobbyCallback() { std::exchange(callback, {})(); }

 private:
  void startComponents();
  std::string describeState() const;
  static void showFatalError();

  Ref<MainNavigationServices> navigator_;
};

/// The same on a phone. The loading picture stays until the lobby shows, or steps aside for the login screen.
class MobMainShell : public MainShell {
 public:
  static constexpr const char* SPLASH_SOUND = "sound_zavi_FINAL";
  ~MobMainShell() override;

  void launch() override;
  void showLoader(bool visible) override;

 protected:
  MobMainShell(Ref<MorveskProfile> profile, const Platform& store);

  /// Starts the phone's services; a store's shell adds its own.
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
  int asking_ = 0;        ///< the number of the open dialog that offers another try, or 0
  double keysAgain_ = 0;  ///< until then, by the steady clock, keys do nothing
};

/// For the Android store, as which a computer counts too.
class AndroidMainShell : public MobMainShell {
 public:
  explicit AndroidMainShell(Ref<MorveskProfile> profile);

 protected:
  void initiateVarloMobServices() override;
};

}  // namespace varlo
