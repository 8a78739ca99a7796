#pragma once

#include "view/base.h"

namespace view {

/// Measures how long frames take to work out and tunes the frame rate to it, sixty frames at a time.
class FPSCounter : public Object {
 public:
  static inline One<FPSCounter> ME;
  FPSCounter();

  /// The guess, 0 or 1, says how much the device can do until it has been measured.
  void run(int performanceGuess = 1);
  void activate() { run(); }
  void stop() { running_ = false; }
  /// There is something to draw on: measuring begins.
  void notifyGpuContextActive();
  /// Once a drawn frame.
  void onEnterFrame();

 private:
  void newWindow() { frames_ = 0, millis_ = 0; }
  void measured(double fps);

  bool running_ = false;
  bool gpuContextActive_ = false;
  int frames_ = 0;
  double millis_ = 0;  ///< worked on the frames of this window
};

/// Sets the smoothing of new images and the layer's anti-aliasing to what the device can do.
class PerformanceAutoTuner : public Object {
 public:
  static inline One<PerformanceAutoTuner> ME;

 private:
  friend FPSCounter;
  void start(int performanceGuess);
  void notifyFPS(int fps);

  bool started_ = false;
};

}  // namespace view
