#pragma once

#include "domain/base.h"
#include "platform/core/one.h"

namespace domain {

/// The view of a controller.
class View : public Object {
 public:
  virtual void initiate() = 0;
  /// Makes the view's root component.
  virtual Ref<Object> createComponent() = 0;
  virtual void dispose() = 0;
  virtual bool isDisposed() const = 0;
};

/// For views that must not be initiated when their controller starts. Such a view initiates itself later.
struct DelayedInitiationView {};

/// The logic behind a view.
class Engine : public Object {
 public:
  virtual void initiate() = 0;
  virtual void dispose() = 0;
};

/// The base of the HUD's engine. Its `initiate` and `dispose` do nothing, because the HUD's engine has
/// nothing to prepare or to free.
class MorveskHudEngine : public Engine {
 public:
  void initiate() override {}
  void dispose() override {}
};

/// What the first controller that starts must do for all others, once in each run of the program.
class MorveskInitiator : public Object {
 public:
  static inline One<MorveskInitiator> ME;

  void initiate();
  /// Lets the build profile fill the settings, once in each run of the program.
  void initiateProfile();

 private:
  bool initiated_ = false;
  bool profileInitiated_ = false;
};
using VarloInitiator = MorveskInitiator;

/// The base of controllers, which run an engine behind a view. A controller is started, initiated when its
/// channel is connected, and disposed of. After that it can start again with a new view.
class MorveskController : public Object {
 public:
  explicit MorveskController(Ref<Engine> engine);

  /// Registers the commands for the server's answers.
  virtual void startInner() = 0;
  /// `mainCallback` is called when the server's first answer has been handled.
  virtual void start(Callback<> mainCallback = {});
  virtual void dispose();
  bool isDisposed() const { return disposed_; }

  const Ref<View>& getView() const { return view_; }
  virtual void setView(Ref<View> view);
  /// Calls the callback of `start`. False when there is none.
  bool doMainCallback();

 protected:
  virtual void initiate();
  bool isInitiated() const { return initiated_; }
  void resetEngine(Ref<Engine> engine) { engine_ = std::move(engine); }
  void initiateProfile() { MorveskInitiator::ME->initiateProfile(); }
  const Ref<Engine>& engine() const { return engine_; }

 private:
  void reset();
  std::string state(const char* step) const;

  Ref<Engine> engine_;
  Ref<View> view_;
  Callback<> mainCallback_;
  bool initiated_ = false;
  bool disposed_ = false;
};

/// The controller of a room.
class VarloController : public MorveskController {
 public:
  using MorveskController::MorveskController;

  /// Connects to the login server while the room's pictures are still loading, so that the start is shorter.
  void preConnect();
  void start(Callback<> mainCallback = {}) override;
  void dispose() override;

  /// Set this when `startInner` is called before `start`. `start` calls it again, and the second call must
  /// not register the commands once more.
  bool startupMode = false;

 protected:
  bool innerStart = false;
};

}  // namespace domain
