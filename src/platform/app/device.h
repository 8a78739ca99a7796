#pragma once

#include <string>
#include <vector>

#include "platform/input/touch.h"
#include "platform/scene/stage.h"

namespace platform {

/// The device that the program believes to run on: a phone with a fixed screen, shown in a window.
struct Screen {
  int width = 768;  ///< in pixels
  int height = 1024;
  double dpi = 132;
};

/// The life of the program on its device. The loop turns here; everything else happens inside its calls.
class App : public Object {
 public:
  static inline One<App> ME;
  virtual ~App() = default;

  Signal<> activate;    ///< once before the first frame, then whenever the window comes back
  Signal<> deactivate;  ///< minimised, hidden, or about to end
  Signal<KeyEvent&> keyDown;
  Signal<const std::vector<std::string>&> invoke;  ///< the command line, once after the start
  Signal<> enterFrame;                             ///< the native frame event

  static constexpr int BACK = 16777238;  ///< the back key of a phone; Escape here

  virtual const Screen& screen() const = 0;
  /// Above the 2D layer, in screen pixels: splash, dialogs, console. It draws and takes touches also without
  /// that layer.
  virtual Stage& overlay() = 0;
  virtual void keepAwake(bool on) = 0;
  virtual bool awake() const = 0;
  /// Between 16 and 60; frames come at the refresh of the display nearest to it.
  virtual double frameRate() const = 0;
  virtual void frameRate(double value) = 0;
  /// Stops all pointer input, except to dialogs.
  virtual void pointerInput(bool on) = 0;
  /// Tells `deactivate`, lets open requests end for two seconds at most, and ends.
  virtual void exit() = 0;

  /// Turns the loop until the end; answers the exit code.
  virtual int run() = 0;
  /// One turn. Tests step with it.
  virtual void turn() = 0;
};

}  // namespace platform
