#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/core/one.h"
#include "platform/input/touch.h"
#include "platform/scene/stage.h"

namespace platform {

/// The device that the program believes to run on: a phone with a fixed screen, shown in a window.
struct Screen {
  int width = 768;  ///< in pixels
  int height = 1024;
  double dpi = 132;

  /// From "1080x1920@480"; without the last part the screen keeps its 132 dots per inch. Throws on anything
  /// else.
  static Screen parse(std::string_view text);
};

/// What lies above the 2D layer, from bottom to top.
enum class OverlayLevel : std::uint8_t { OUTLINES, SPLASH, TEXT_INPUTS, CONSOLE, DIALOGS };

/// A turn of the mouse's wheel. Who takes it clears the target.
struct WheelEvent {
  DisplayObject* target;  ///< the innermost object under the pointer
  double notches;         ///< towards what lies further down
};

/// The life of the program on its device. The loop turns here; everything else happens inside its calls.
class App : public Object {
 public:
  static inline One<App> ME;

  struct Start {
    Screen screen;
    std::string title = "Varlo";
    std::vector<std::string> arguments;
    bool headless = false;  ///< draws into memory, for tests
  };
  /// Opens the window. When there can be none, or no graphics, it says so in a message box and answers false.
  static bool open(const Start& start);
  /// Says why the program cannot start: in a message box or, without a display, on the terminal.
  static void giveUp(const std::string& reason);

  virtual ~App() = default;

  Signal<> activate;          ///< once before the first frame, then whenever the window comes back
  Signal<> deactivate;        ///< minimised, hidden, or about to end
  Signal<KeyEvent&> keyDown;  ///< after what is on the stage; `prevented` if a button has taken the key
  Signal<const std::vector<std::string>&> invoke;  ///< the command line, once after the start
  Signal<> enterFrame;                             ///< the native frame event
  Signal<const TextEvent&> typed;                  ///< while text input is on
  Signal<WheelEvent&> wheeled;
  /// Asked while the program ends: whoever has a request open sets it to true, and gets up to two seconds.
  Signal<bool&> busy;

  static constexpr int BACK = 16777238;  ///< the back key of a phone; Escape here

  virtual const Screen& screen() const = 0;
  /// Above the 2D layer, in screen pixels. It draws and takes touches also without that layer.
  virtual Stage& overlay() = 0;
  virtual Container& overlay(OverlayLevel level) = 0;
  virtual void keepAwake(bool on) = 0;
  virtual bool awake() const = 0;
  /// Between 16 and 60; frames come at the refresh of the display nearest to it.
  virtual double frameRate() const = 0;
  virtual void frameRate(double value) = 0;
  /// Stops all pointer input, except to dialogs.
  virtual void pointerInput(bool on) = 0;
  /// Whether a touch in the middle of an object of the 2D layer would reach it.
  virtual bool reaches(const Container& object) = 0;
  /// While it is on, keys write and reach no stage. The area, in screen pixels, stays free of input methods.
  virtual void textInput(bool on, const Rectangle& area = {}) = 0;
  /// Tells `deactivate`, lets open requests end for two seconds at most, and ends.
  virtual void exit() = 0;

  /// Turns the loop until the end; answers the exit code.
  virtual int run() = 0;
  /// One turn. Tests step with it.
  virtual void turn() = 0;

  // What the window hears, for tests and demonstrations to play. Points are on the screen, in its pixels.
  virtual void pointer(TouchPhase phase, Point point) = 0;
  virtual void wheel(Point point, double notches) = 0;
  virtual void key(int keyCode, bool down, bool repeated = false) = 0;
};

}  // namespace platform
