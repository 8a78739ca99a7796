#pragma once

#include "view/base.h"

namespace view {

/// Measures how long it takes to compute frames, and adapts the frame rate every sixty frames.
class FPSCounter : public Object {
 public:
  static inline Singleton<FPSCounter> ME;
  FPSCounter();

  /// `performanceGuess` is 0 for a slow device and 1 for a fast one. With 1 the game begins with smoothing
  /// and anti-aliasing, with 0 without them. Later the measured speed decides.
  void run(int performanceGuess = 1);
  void activate() { run(); }
  void stop() { running_ = false; }
  /// Starts adapting the frame rate to the device's speed. Call this when the graphics context is ready.
  void notifyGpuContextActive();
  /// Counts a frame and its time. Call this once for each drawn frame.
  void onEnterFrame();

 private:
  void newWindow() { frames_ = 0, millis_ = 0; }
  void measured(double fps);

  bool running_ = false;
  bool gpuContextActive_ = false;
  int frames_ = 0;
  double millis_ = 0;  ///< time spent on the frames that are being measured
};

/// Switches smoothing of new images and anti-aliasing on or off, depending on the device's speed.
class PerformanceAutoTuner : public Object {
 public:
  static inline Singleton<PerformanceAutoTuner> ME;

 private:
  friend FPSCounter;
  void start(int performanceGuess);
  void notifyFPS(int fps);

  bool started_ = false;
};

}  // namespace view
