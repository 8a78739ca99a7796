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

/// What both programs do from their launch to their first screen. Three things come in whatever order: something
/// to draw on, the content, and the server's word. When all are there, the program opens.
///
/// Until then the loading picture shows. The player is told when something does not come, and may try again:
/// that repeats what has failed and nothing else. Afterwards this class passes on what the device has to say.
class PhoneStartup : public Startup, public CommonMobMainShell {
 public:
  PhoneStartup();

  /// Everything that does not need a picture. The rest follows by itself.
  virtual void launch() = 0;
  /// The first screen shows, and the loading picture has gone.
  bool opened() const { return built_ && !splash_; }

  CommonLoaderSplash* loader() override { return splash_.get(); }
  void checkAssetLoadCondition() override;
  void checkServer(bool success) override;
  void activateApplication() override;
  void deactivateApplication();

 protected:
  /// One of the two things that the program waits for.
  enum class State { UNDER_WAY, FAILED, THERE };

  // Steps of a launch.
  /// The log, the model's hooks, the player of sounds: before anybody asks for the general ones.
  void installGame();
  /// The store of the device, and who counts its installations. The platform services are there.
  void installAndroid();
  void listenToDevice();
  void configScreen(const ScreenClass& pictures);
  void addSplash(Ref<CommonLoaderSplash> splash);
  /// Asks for the number of the content, then for the packs.
  void startContent();
  /// From now on the player waits for the server, and not for long without a word.
  void awaitSession();
  void session(State state);
  State session() const { return session_; }
  void sessionFailed() { session(State::FAILED); }
  void removeSplash();
  /// The context outlives the program's services: it forgets them before they go.
  void withdrawServices();
  void askToQuit(const std::string& questionKey);

  /// The base pack is on the device: brings in all that the first screen needs.
  virtual void loadContent(Callback<bool> done) = 0;
  /// The player asks for another greeting of the server.
  virtual void greetAgain() = 0;
  /// Everything is there: builds the screens. When that throws, the player may try again.
  virtual void open() = 0;
  /// Something has failed, or else waits for its next try.
  virtual void tellProblem(bool failed) { splash_->problem(); }
  virtual void tellLoading() { splash_->startLoading(); }
  /// Stops all sound while the program is away, and brings it back.
  virtual void silence(bool on);
  virtual void onKey(KeyEvent& event);
  virtual void onBack() = 0;
  /// A link has started the program or come to it; its variables are loaded.
  virtual void followLink() = 0;

  void initiate() override;
  Rectangle getViewPortRectangle() const override;
  void adjustStage() override;
  /// Pixels of the screen that stay free below the loading picture.
  virtual double getLoaderSplashBarPosXOffset() const { return 0; }

 private:
  void loadRemoteAssets();
  void content(State state);
  /// Opens the program, or tells the player how things are.
  void settle();
  void retry();
  void onInvoke(const std::vector<std::string>& arguments);

  UncaughtErrorHandler uncaught_;
  const ScreenClass* pictures_ = nullptr;
  Ref<CommonLoaderSplash> splash_;  ///< until the first screen is there
  Ref<DelayedCall> patience_;       ///< until the server counts as late
  State content_ = State::UNDER_WAY;
  State session_ = State::UNDER_WAY;
  bool renewed_ = false;  ///< damaged content was fetched again by itself
  bool built_ = false;
};

}  // namespace varlo
