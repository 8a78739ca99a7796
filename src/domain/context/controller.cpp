/*
 * Takes a view and its engine through start, initiation and disposal. `start` keeps the callback,
 * `initiate` brings up the engine, the view and then the shared services, and `dispose` ends the
 * view before the engine. The view must be set before `initiate`, and again after each `dispose`,
 * because `reset` lets go of it.
 */
#include "domain/context/controller.h"

#include "domain/context/context.h"
#include "domain/context/game_services.h"
#include "domain/context/profile.h"
#include "engine/net/deliver_controller.h"
#include "engine/net/remote_connector.h"
#include "qorbin/log/tried.h"

namespace domain {

void MorveskInitiator::initiate() {
  // `exchange` sets the flag before the call, so a nested call does not start the services a
  // second time.
  if (!std::exchange(initiated_, true)) GameServices::ME->initiate();
}
void MorveskInitiator::initiateProfile() {
  if (!std::exchange(profileInitiated_, true)) MorveskContext::ME->profile().initiate();
}

MorveskController::MorveskController(Ref<Engine> engine) : engine_(std::move(engine)) {
  if (!engine_) throw MorveskError("no engine");
}

void MorveskController::setView(Ref<View> view) {
  if (!view) throw MorveskError("view is null");
  view_ = std::move(view);
}

bool MorveskController::doMainCallback() {
  // Empties the slot before the call. The callback can thus call `start` again without being taken
  // for one that is still pending.
  auto callback = std::exchange(mainCallback_, {});
  if (!callback) return false;
  callback();
  return true;
}

void MorveskController::start(Callback<> mainCallback) {
  if (mainCallback_) {
    Utils::log(classOf(*this));
    Utils::logError(MorveskError("already started"));
    reset();
  }
  mainCallback_ = std::move(mainCallback);
  DirectMessageDeliverController::install();
}

void MorveskController::initiate() {
  Utils::log(state("INITIATE"));
  disposed_ = false;
  std::string name(classOf(*this));
  if (initiated_) {
    Utils::log("clazz::" + name);
    Utils::logError(MorveskError("previously initiated"));
    return;
  }
  initiated_ = true;
  if (!view_) {
    Utils::logError(MorveskError("something null @ " + name));
    return;
  }
  engine_->initiate();
  if (!dynamic_cast<DelayedInitiationView*>(view_.get())) view_->initiate();
  MorveskInitiator::ME->initiate();
}

void MorveskController::dispose() {
  if (disposed_) return;
  Utils::log(state("DISPOSE"));
  // Set before the view and the engine are disposed, so that a call of `dispose` from within them
  // returns at once.
  disposed_ = true;
  // Catch errors of the view and the engine. Otherwise `reset` would not be reached, and the controller could
  // not start again.
  tried([view = view_] {
    if (view && !view->isDisposed()) view->dispose();
  });
  tried([engine = engine_] { engine->dispose(); });
  reset();
}

void MorveskController::reset() {
  mainCallback_ = {};
  view_ = nullptr;
  initiated_ = false;
}

std::string MorveskController::state(const char* step) const {
  return std::string(classOf(*this)) + "::" + step + "[1] initiated:" + logText(initiated_) +
         " disposed:" + logText(disposed_);
}

void VarloController::preConnect() {
  GameServices::ME->registerClasses();
  startInner();
  // Connect last: the message classes and the handlers must be known before the first answer
  // arrives.
  MorveskRemoteConnector::ME->connect(Endpoint::LOGIN);
}

void VarloController::start(Callback<> mainCallback) {
  MorveskController::start(std::move(mainCallback));
  GameServices::ME->registerClasses();
  GameServices::ME->unitaryStake(1);
}

void VarloController::dispose() {
  MorveskController::dispose();
  innerStart = false;
}

}  // namespace domain
