/*
 * Measures speed in windows of sixty drawn frames and turns the results into a frame rate and a
 * picture quality. The frame loop feeds the counter, a full window goes to FpsController, and its
 * answer sets the app's frame rate and then steers PerformanceAutoTuner. Results count only once
 * the graphics context is active.
 */
#include "view/frame/fps_counter.h"

#include <cmath>

#include "domain/context/context.h"
#include "domain/features/fps_controller.h"
#include "platform/app/app.h"
#include "platform/scene/layer.h"
#include "platform/scene/leaves.h"
#include "qorbin/log/utils.h"
#include "qorbin/time/throttling_state.h"

namespace view {

/// Nothing is measured while the device throttles the program. Otherwise a fast device would seem slow.
FPSCounter::FPSCounter() {
  ThrottlingState::ME->THROTTLE_RESUME.listen({this, [this](bool resumed) {
                                                 if (resumed) {
                                                   run();
                                                 } else {
                                                   stop();
                                                 }
                                               }});
}

void FPSCounter::run(int performanceGuess) {
  if (std::exchange(running_, true)) return;
  PerformanceAutoTuner::ME->start(performanceGuess);
  newWindow();
}

void FPSCounter::notifyGpuContextActive() {
  gpuContextActive_ = true;
  // Frames counted before this moment are dropped, so they cannot distort the first result that is
  // used.
  newWindow();
}

void FPSCounter::onEnterFrame() {
  auto* layer = Layer::current();
  if (!running_ || !layer) return;
  millis_ += layer->lastFrameDuration();
  if (++frames_ < 60) return;
  // Sixty frames in 1500 ms give 40. This must come before newWindow, which clears the sum.
  double fps = 60'000 / millis_;
  newWindow();
  if (gpuContextActive_) measured(fps);
}

void FPSCounter::measured(double fps) {
  // A window of 0 ms gives infinity, so the limit of 1000 also keeps the cast to int defined.
  int target = FpsController::ME->notifyFPS(static_cast<int>(std::min(fps, 1000.0)));
  if (target <= 0) return;
  double rate = App::ME->frameRate();
  // At a rate of 60, a target of 30 is ignored if 75 was measured, but applied if 45 was.
  bool fits = fps >= rate;
  // Do not lower the frame rate while the device keeps up with it, even if earlier measurements were slower.
  if (target != rate && !(fits && target < rate)) {
    Utils::log("FPS " + numberToText(rate) + " >> " + std::to_string(target));
    App::ME->frameRate(target);
  }
  // The tuner gets the target, not the measured speed, even when the frame rate stays as it is.
  PerformanceAutoTuner::ME->notifyFPS(target);
}

namespace {

void logTuning(const char* why, int number, const Layer& layer) {
  Utils::log("PerformanceAutoTuner " + std::string(why) + std::to_string(number) +
             " antiAliasing=" + std::to_string(layer.antiAliasing) +
             " smoothing=" + std::string(nameOf(Image::defaultSmoothing)));
}

}  // namespace

void PerformanceAutoTuner::start(int performanceGuess) {
  if (std::exchange(started_, true)) return;
  auto* layer = Layer::current();
  if (!layer) throw MorveskError("the 2D layer is not up");
  if (performanceGuess != 0 && performanceGuess != 1) throw MorveskError();
  Image::defaultSmoothing = performanceGuess ? Smoothing::BILINEAR : Smoothing::NONE;
  layer->antiAliasing = performanceGuess ? 6 : 0;
  logTuning("start=", performanceGuess, *layer);
}

void PerformanceAutoTuner::notifyFPS(int fps) {
  auto* layer = Layer::current();
  if (!layer) return;
  if (MorveskContext::ME->mobile()) {
    Image::defaultSmoothing = Smoothing::NONE;
    layer->antiAliasing = 0;
    return;
  }
  auto before = std::pair(layer->antiAliasing, Image::defaultSmoothing);
  // Each result moves anti-aliasing by at most one step, within 0 to 8, and targets from 20 to 40
  // leave it alone. A target of 45 adds a step and selects BILINEAR.
  if (fps > 40 && layer->antiAliasing < 8) ++layer->antiAliasing;
  if (fps < 20 && layer->antiAliasing > 0) --layer->antiAliasing;
  Image::defaultSmoothing = fps > 50   ? Smoothing::TRILINEAR
                            : fps > 25 ? Smoothing::BILINEAR
                                       : Smoothing::NONE;
  if (before != std::pair(layer->antiAliasing, Image::defaultSmoothing)) logTuning("fps=", fps, *layer);
}

}  // namespace view
