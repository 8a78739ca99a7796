#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/core/singleton.h"
#include "platform/input/touch.h"
#include "platform/scene/stage.h"

namespace platform {

class Presses;

/// The screen of the phone that the program simulates in a window.
struct Screen {
  int width = 768;  ///< in pixels
  int height = 1024;
  double dpi = 132;

  /// Reads width, height and dots per inch from a text such as "1080x1920@480". Without "@480" the screen has
  /// 132 dots per inch. Throws for an invalid text.
  static Screen parse(std::string_view text);
};

/// Levels for what is drawn above the game, such as text inputs and dialogs. The last level is on top.
enum class OverlayLevel : std::uint8_t { OUTLINES, SPLASH, TEXT_INPUTS, CONSOLE, DIALOGS };

/// A movement of the mouse wheel. A listener that scrolls sets the target to null, so that no other one
/// scrolls as well.
struct WheelEvent {
  DisplayObject* target;  ///< the innermost object under the pointer
  double notches;         ///< positive to scroll down
};

/// Runs the program: the window, its events and the main loop.
class App : public Object {
 public:
  static inline Singleton<App> ME;

  struct Start {
    Screen screen;
    std::string title = "Varlo";
    std::vector<std::string> arguments;
    bool headless = false;  ///< draws into memory instead of a window, for tests
  };
  /// Opens the window. If that fails, shows a message box and returns false.
  static bool open(const Start& start);
  /// Tells the user why the program cannot start, in a message box or, without a display, on the terminal.
  static void giveUp(const std::string& reason);

  virtual ~App() = default;

  Signal<> activate;    ///< called before the first frame, and each time the window is shown again
  Signal<> deactivate;  ///< called when the window is minimised or hidden, and when the program ends
  /// called when a key is pressed, after the objects on the stage have got the event; `prevented` is set if a
  /// button has used the key
  Signal<KeyEvent&> keyDown;
  /// Called when the program has started, with its links, and again when the player opens another link meanwhile.
  Signal<const std::vector<std::string>&> invoke;
  Signal<> enterFrame;             ///< called for each frame
  Signal<const TextEvent&> typed;  ///< called with typed text while text input is on
  Signal<WheelEvent&> wheeled;
  /// Called when the program ends. A listener that still has an open request sets the argument to true. Then
  /// the program waits for the request, up to two seconds.
  Signal<bool&> busy;

  /// key code of a phone's back key; on a computer, Escape has the same code
  static constexpr int BACK = 16777238;

  virtual const Screen& screen() const = 0;
  /// A stage above the game, for the splash screen, text inputs and dialogs. Its units are screen pixels.
  virtual Stage& overlay() = 0;
  virtual Container& overlay(OverlayLevel level) = 0;
  virtual bool awake() const = 0;
  virtual bool ending() const = 0;                     ///< true once `exit` has been called
  static constexpr double SLOWEST = 16, FASTEST = 60;  ///< frames a second
  /// Frames a second, between `SLOWEST` and `FASTEST`. The real rate is the nearest one that fits the display's
  /// refresh rate.
  virtual double frameRate() const = 0;
  virtual void frameRate(double value) = 0;
  /// Sets whether the game reacts to mouse and touch. Dialogs always do.
  virtual void pointerInput(bool on) = 0;
  /// Whether a touch in the middle of the object would reach it. False when something lies above it.
  virtual bool reaches(const Container& object) = 0;
  /// Decides whether a press counts.
  virtual Presses& presses() = 0;
  /// Switches text input on or off. While it is on, keys write text and do not reach the stage. Input methods
  /// keep `area`, in screen pixels, free.
  virtual void textInput(bool on, const Rectangle& area = {}) = 0;
  /// Calls `deactivate`, waits up to two seconds for open requests, and ends the program.
  virtual void exit() = 0;

  /// Runs the loop until the program ends. Returns the exit code.
  virtual int run() = 0;
  /// Runs the loop once. Tests use this.
  virtual void turn() = 0;

  // Simulate input, for tests. Points are in screen pixels.
  virtual void pointer(TouchPhase phase, Point point) = 0;
  virtual void wheel(Point point, double notches) = 0;
  virtual void key(int keyCode, bool down, bool repeated = false) = 0;
};

}  // namespace platform
