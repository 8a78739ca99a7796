#pragma once

#include "domain/base.h"
#include "platform/core/one.h"

namespace domain {

/// What a controller shows.
class View : public Object {
 public:
  virtual void initiate() = 0;
  /// The component at its root.
  virtual Ref<Object> createComponent() = 0;
  virtual void dispose() = 0;
  virtual bool isDisposed() const = 0;
};

/// A view that initiates itself, later than its controller.
struct DelayedInitiationView {};

/// What a controller runs.
class Engine : public Object {
 public:
  virtual void initiate() = 0;
  virtual void dispose() = 0;
};

/// The engine of a bar: it has nothing to start and nothing to end.
class MorveskHudEngine : public Engine {
 public:
  void initiate() override {}
  void dispose() override {}
};

/// The steps that the first controller takes for all.
class MorveskInitiator : public Object {
 public:
  static inline One<MorveskInitiator> ME;

  void initiate();
  /// The build profile fills the settings, once in the life of the program.
  void initiateProfile();

 private:
  bool initiated_ = false;
  bool profileInitiated_ = false;
};
using VarloInitiator = MorveskInitiator;

/// The base of whatever runs an engine behind a view: started once, initiated once its channel is connected,
/// disposed once. Afterwards it may start again with a new view.
class MorveskController : public Object {
 public:
  explicit MorveskController(Ref<Engine> engine);

  /// Registers the commands for what the server answers.
  virtual void startInner() = 0;
  /// The callback is called when the first answer has been handled.
  virtual void start(Callback<> mainCallback = {});
  virtual void dispose();
  bool isDisposed() const { return disposed_; }

  const Ref<View>& getView() const { return view_; }
  virtual void setView(Ref<View> view);
  /// Calls what waits for the first answer; false when nothing does.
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

  /// Prepares the room while its pictures are still loading.
  void preConnect();
  void start(Callback<> mainCallback = {}) override;
  void dispose() override;

  /// Its inner start was done before, by the start-up.
  bool startupMode = false;

 protected:
  bool innerStart = false;
};

}  // namespace domain
