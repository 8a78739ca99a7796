#pragma once

#include <array>
#include <optional>
#include <set>

#include "platform/app/app.h"
#include "platform/app/single_instance.h"
#include "platform/app/window.h"
#include "platform/input/presses.h"
#include "platform/input/touch_processor.h"
#include "platform/overlay/dialog_view.h"

union SDL_Event;

namespace platform {

/// The app in a window of this computer.
class WindowApp : public App {
 public:
  WindowApp();
  ~WindowApp() override;

  const Screen& screen() const override { return start_.screen; }
  Stage& overlay() override { return *overlay_; }
  Container& overlay(OverlayLevel level) override { return *levels_[static_cast<std::size_t>(level)]; }
  bool awake() const override { return awake_; }
  bool ending() const override { return exitTime_ != 0; }
  double frameRate() const override { return frameRate_; }
  void frameRate(double value) override;
  void pointerInput(bool on) override { pointerInput_ = on; }
  bool reaches(const Container& object) override;
  Presses& presses() override { return presses_; }
  void textInput(bool on, const Rectangle& area) override;
  void exit() override;
  int run() override;
  void turn() override;
  void pointer(TouchPhase phase, Point point) override;
  void wheel(Point point, double notches) override;
  void key(int keyCode, bool down, bool repeated) override;

 private:
  void hear(const SDL_Event& event);
  void passMovement();
  void mouseButton(bool down, Point point);
  void wake(bool on);
  void hearOtherStart();
  void frame();
  void drawOverlay();
  DisplayObject* frontAt(Point point);
  DisplayObject* overlayAt(Point point);
  DisplayObject* layerAt(Point point) const;
  Rectangle areaOf(const Container& object) const;
  void letGo();
  void sendKey(KeyEvent& event);
  void pressKey(KeyEvent& event);
  double frameLength() const;
  void waitForNextTurn();
  bool isOver();

  Start start_;
  Window* window_;  ///< the app's window; owned by `Surface::ME`
  Ref<Stage> overlay_;
  std::array<Ref<Container>, 5> levels_;
  std::optional<SingleInstance> instance_;  ///< null in tests, and when the program is about to end
  Ref<DialogView> dialogs_;
  Painter painter_;
  TouchProcessor aboveTouches_;
  TouchProcessor layerTouches_;
  Point pointer_;                 ///< where the pointer was last
  std::optional<Point> movedTo_;  ///< where the mouse has moved to, if the game has not been told yet
  double frameRate_ = FASTEST;
  double nextTurn_ = 0;
  /// The time at which the program stops waiting for open requests and ends. 0 until `exit` is called.
  double exitTime_ = 0;
  bool begun_ = false;
  bool awake_ = false;
  /// The argument of the last call of `wake`. If the window is minimised while the program starts, this is
  /// false, and the app goes to sleep right after the start.
  bool wakes_ = true;
  bool pointerInput_ = true;
  bool writes_ = false;
  Presses presses_;
  bool missesPress_ = false;  ///< whether SDL will report the end of the next press, but not its beginning
  std::set<int> heldKeys_;    ///< codes of the keys whose press the stages have got, and not yet the release
  bool shift_ = false;        ///< whether Shift is held down; the next three are for Control, Alt and Super
  bool control_ = false;
  bool alt_ = false;
  bool super_ = false;
};

}  // namespace platform
