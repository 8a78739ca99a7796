#include "view/frame/startup.h"

#include "platform/app/app.h"
#include "platform/core/loop.h"
#include "platform/overlay/text_input.h"
#include "platform/scene3d/scene3d.h"
#include "qorbin/log/debug.h"
#include "qorbin/log/utils.h"
#include "qorbin/time/utimer.h"
#include "view/frame/activation_controller.h"
#include "view/frame/fps_counter.h"
#include "view/frame/timer_plugin.h"
#include "view/sounds/sounds.h"

namespace view {

void GpuRootSprite::draw(const Ref<Component>& component, bool first) {
  component->draw();
  if (first) {
    addChildAt(component, 0);
  } else {
    addChild(component);
  }
}

std::string ViewUtils::dumpGpuSurface(const Surface& surface) {
  return surface.driverInfo() + " " + surface.profile();
}

// --- coming up

void Startup::start(Callback<> shown) {
  if (std::exchange(started, true)) return Utils::logError(MorveskError("STARTUP::ALREADYSTARTED"), false);
  Debug::trace("DEBUG ACTIVE");
  callback = std::move(shown);
  preInitiate();
  initiate();
  Surface::ME->created.listen({this, &Startup::onContextCreated});
  Surface::ME->recreated.listen({this, &Startup::onContextRecreated});
  Surface::ME->disposed.listen({this, [] { Utils::log("the graphics context is lost"); }});
  Surface::ME->request();
}

void Startup::onContextCreated() {
  Utils::log(ViewUtils::dumpGpuSurface(*Surface::ME));
  try {
    auto root = [this]() -> Ref<Container> {
      sprite = make<GpuRootSprite>();
      Loop::ME->post({this, &Startup::comeUp});
      return sprite;
    };
    gpuView = std::make_unique<Layer>(root, Rectangle{0, 0, 768, 1024});
    FPSCounter::ME->activate();
    initiateGpuView(*gpuView);
  } catch (const std::exception& error) {
    Utils::logError(error, true);
  }
  App::ME->enterFrame.listen({this, &Startup::onRender});
}

/// Builds the game. While the app sleeps, this waits for the wake-up, because a minimised game would play its
/// music.
void Startup::comeUp() {
  waits_ = asleep_;
  if (!waits_) gpuViewCallback();
}

void Startup::gpuViewCallback() {
  gpuViewContextCreateListener();
  callbackGpuContextCreate();
  gpuViewCallbackComplete();
}

void Startup::gpuViewContextCreateListener() {
  gpuContextStarted = true;
  FPSCounter::ME->notifyGpuContextActive();
}

void Startup::callbackGpuContextCreate() {
  gpuView->start();
  gpuView->juggler().add(*MorveskJuggler::ME);
  adjustStage();
  UTimer::timerFactory = []() -> Ref<TimerPlugin> { return make<GpuTimerPlugin>(); };
  ActivationController::ME->wakeup();
}

/// Called when a lost graphics context is back. Textures restore themselves. Work that waited for a context
/// runs now, unless the app sleeps.
void Startup::onContextRecreated() {
  Utils::log(ViewUtils::dumpGpuSurface(*Surface::ME));
  if (ActivationController::ME->running()) ActivationController::ME->wakeup();
}

// --- running

void Startup::onRender() {
  if (!gpuView || gpuView->initialising() || Surface::ME->driverInfo() == "Disposed") return;
  Surface::ME->clear();
  gpuView->nextFrame();
  if (auto& solids = *Scene3D::ME; solids.numChildren() > 0)
    Surface::ME->draw(solids, gpuView->stage(), gpuView->viewPort());
  Surface::ME->present();
  FPSCounter::ME->onEnterFrame();
  if (auto* sounds = Sounds::ME.peek()) sounds->onEnterFrame();
}

void Startup::sleep() {
  asleep_ = true;
  if (!gpuContextStarted) return;
  FPSCounter::ME->stop();
  ActivationController::ME->sleep();
  gpuView->stop(true);
  TextInput::dropFocus();
}

/// The app is on the screen again: drawing goes on, and the calls that waited for this moment are made.
/// Before the 2D layer has started there is nothing to wake.
void Startup::wakeup() {
  asleep_ = false;
  if (std::exchange(waits_, false)) return gpuViewCallback();
  if (!gpuContextStarted) return;
  gpuView->start();
  ActivationController::ME->wakeup();
  FPSCounter::ME->run(1);
}

}  // namespace view
