#pragma once

#include "platform/input/touch.h"
#include "platform/scene/container.h"

namespace platform {

/// The root of a display tree. It has a size and dispatches key events.
class Stage : public Container {
 public:
  Stage(double width, double height) : stageWidth_(width), stageHeight_(height) {}

  double stageWidth() const { return stageWidth_; }
  double stageHeight() const { return stageHeight_; }
  void stageWidth(double value) { stageWidth_ = value; }
  void stageHeight(double value) { stageHeight_ = value; }
  /// The matrix that converts the stage's coordinates to those of the screen. `viewPort` is the area of the
  /// screen in which the stage is drawn.
  Matrix toScreen(const Rectangle& viewPort) const {
    return {viewPort.width / stageWidth_, 0, 0, viewPort.height / stageHeight_, viewPort.x, viewPort.y};
  }

  /// The front-most object at that point. Where there is no other, the stage itself.
  DisplayObject* hitTest(Point local) override;

  /// Dispatched when a key is pressed, repeated or released.
  Signal<KeyEvent&> keys;

 private:
  double stageWidth_;
  double stageHeight_;
};

}  // namespace platform
