#pragma once

#include <string>
#include <vector>

#include "engine/data/dto.h"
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

class MobSinglesNavigationServices;
class SinglesHudServices;
class MobSinglesPlatformServices;
class SinglesProfile;

/// Starts the program with one room. Three things then come in whatever order: something to draw on, the room's
/// content, and the server's welcome. When all are there, the room opens.
///
/// Until then the loading picture shows. It says so when something does not come, and offers to try again.
class SinglesMobStartup : public Startup, public CommonMobMainShell {
 public:
  explicit SinglesMobStartup(Ref<SinglesProfile> profile);
  ~SinglesMobStartup() override;

  /// Everything that does not need a picture. The rest follows by itself.
  void launch();

  /// The room is on the screen.
  bool opened() const { return opened_; }

  CommonLoaderSplash* loader() override { return splash_.get(); }
  void checkAssetLoadCondition() override;
  void checkServer(bool success) override;

 protected:
  void preInitiate() override;
  void initiate() override;
  Rectangle getViewPortRectangle() const override;
  void callbackGpuContextCreate() override;
  void adjustStage() override;

 private:
  /// One of the two things that the room waits for.
  enum class State { UNDER_WAY, FAILED, THERE };

  void installServices();
  void startTexts();
  void startContext();
  /// From now on the player waits for the server, and not for long without a word.
  void awaitSession();
  void greet();
  void welcomed();
  void onAnswer(bool success, const Ref<Dto>& request);
  void startContent();
  void loadRemoteAssets();
  void buildScreen();
  void retry();
  void content(State state);
  void session(State state);
  /// Opens the room, or tells the player how things are.
  void settle();
  void openRoom();

  // The life of the program.
  void onActivate();
  void onDeactivate();
  void onKey(KeyEvent& event);
  void onInvoke(const std::vector<std::string>& arguments);
  void askToQuit();

  Ref<SinglesProfile> profile_;
  UncaughtErrorHandler uncaught_;
  Ref<MobSinglesPlatformServices> platformServices_;
  Ref<SinglesHudServices> hudServices_;
  Ref<MobSinglesNavigationServices> navigator_;
  Ref<CommonLoaderSplash> splash_;  ///< until the room is there
  Ref<Dto> hello_;                  ///< the last greeting
  Ref<DelayedCall> patience_;       ///< until the server counts as late
  State content_ = State::UNDER_WAY;
  State session_ = State::UNDER_WAY;
  bool greetedAgain_ = false;  ///< by itself, after a greeting that got lost
  bool renewed_ = false;       ///< damaged content was fetched again by itself
  bool opened_ = false;
};

}  // namespace varlo
