#pragma once

#include "domain/base.h"
#include "platform/core/singleton.h"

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

/// Normally a controller calls `initiate` for its view. A view with this mark calls it itself, when it is
/// ready.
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

/// Prepares what all controllers share. Each controller calls this when it starts, but only the first call
/// has an effect.
class MorveskInitiator : public Object {
 public:
  static inline Singleton<MorveskInitiator> ME;

  void initiate();
  /// Writes the addresses of the servers into the settings. Only the first call has an effect.
  void initiateProfile();

 private:
  bool initiated_ = false;
  bool profileInitiated_ = false;
};
using VarloInitiator = MorveskInitiator;

/// Starts and ends a view together with its engine, which is the logic behind the view. After `dispose`, a
/// controller can start again with a new view.
class MorveskController : public Object {
 public:
  explicit MorveskController(Ref<Engine> engine);

  /// Registers the functions that handle the server's answers.
  virtual void startInner() = 0;
  /// `mainCallback` is called when the server's first answer has been handled.
  virtual void start(Callback<> mainCallback = {});
  virtual void dispose();
  bool isDisposed() const { return disposed_; }

  const Ref<View>& getView() const { return view_; }
  virtual void setView(Ref<View> view);
  /// Reports that the view is ready, by calling the callback that was passed to `start`. Returns false if
  /// there is no callback, or if it was called before.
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

  /// Set this to true before you call `preConnect`, which registers the commands for the server's answers.
  /// Then `start` does not register them again.
  bool startupMode = false;

 protected:
  bool innerStart = false;
};

}  // namespace domain
