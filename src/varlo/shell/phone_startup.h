#pragma once

#include <string>
#include <vector>

#include "mob/context.h"
#include "mob/loaders/loader_splash.h"
#include "qorbin/log/uncaught_error_handler.h"
#include "varlo/base.h"
#include "view/frame/startup.h"

namespace platform {
class DelayedCall;
struct KeyEvent;
}  // namespace platform

namespace varlo {

struct ScreenClass;

/// The start of both programs until the first screen. Three things are needed: a graphics context, the
/// content, and the server's answer. They may arrive in any order, and when all are there, the program opens.
///
/// Until then the loading picture is shown. If something fails, the player can try again, which repeats only
/// the failed step. After the start this class handles events of the device.
class PhoneStartup : public Startup, public CommonMobMainShell {
 public:
  PhoneStartup();

  /// Starts the program. The first screen opens later, when the graphics context, the content and the
  /// server's answer are there.
  virtual void launch() = 0;
  /// Whether the first screen is open and the loading picture has gone.
  bool opened() const { return built_ && !splash_; }

  CommonLoaderSplash* loader() override { return splash_.get(); }
  void checkAssetLoadCondition() override;
  void checkServer(bool success) override;
  void activateApplication() override;
  void deactivateApplication();

 protected:
  /// How far the start has got with one of the things that it needs: the content, or the server's answer.
  enum class State { UNDER_WAY, FAILED, THERE };

  // Steps of `launch`.

  /// Sets the game's own classes for log, model and sounds. Must run before these are used for the first
  /// time.
  void installGame();
  /// Connects the game with Google's store, and with the service that tells advertisers which advertisement
  /// has led to the installation. Needs the platform services.
  void installAndroid();
  void listenToDevice();
  void configScreen(const ScreenClass& pictures);
  void addSplash(Ref<CommonLoaderSplash> splash);
  /// Checks the content's version, and then loads the packs.
  void startContent();
  /// Starts waiting for the server. After some time the player is told that it does not answer.
  void awaitSession();
  void session(State state);
  State session() const { return session_; }
  void sessionFailed() { session(State::FAILED); }
  void removeSplash();
  /// Makes `hud()` and `navigator()` return null, because the objects behind them are about to be destroyed.
  void withdrawServices();
  void askToQuit(const std::string& questionKey);

  /// Called when the base pack is on the device. Loads everything that the first screen needs.
  virtual void loadContent(Callback<bool> done) = 0;
  /// Greets the server again, because the player wants to try again.
  virtual void greetAgain() = 0;
  /// Called when everything has been loaded. Builds the screens. If this throws, the player can try again.
  virtual void open() = 0;
  /// Tells the player that there is a problem with loading. `failed` is false when the download has only
  /// paused, and will try again by itself.
  virtual void tellProblem(bool failed) { splash_->problem(); }
  virtual void tellLoading() { splash_->startLoading(); }
  /// Stops all sound while the app is hidden, and restores it.
  virtual void silence(bool on);
  void onKey(KeyEvent& event);
  virtual void onBack() = 0;
  /// Called when a link has opened the app. Does what the link asks for, as soon as the first screen is open.
  virtual void followLink() = 0;

  void initiate() override;
  Rectangle getViewPortRectangle() const override;
  void adjustStage() override;
  /// The height of the free area below the loading picture, in pixels.
  virtual double getLoaderSplashBarPosXOffset() const { return 0; }

 private:
  void loadRemoteAssets();
  void content(State state);
  /// Opens the first screen if both the content and the server's answer are there. Otherwise updates the
  /// loading picture.
  void settle();
  void retry();
  void onInvoke(const std::vector<std::string>& arguments);

  UncaughtErrorHandler uncaught_;
  const ScreenClass* pictures_ = nullptr;
  Ref<CommonLoaderSplash> splash_;  ///< the loading picture; null after the first screen has opened
  Ref<DelayedCall> patience_;       ///< tells the player when the server has not answered in time
  State content_ = State::UNDER_WAY;
  State session_ = State::UNDER_WAY;
  /// whether damaged content has been downloaded again, which is done automatically only once
  bool renewed_ = false;
  bool built_ = false;
};

}  // namespace varlo
