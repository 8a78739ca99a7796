#pragma once

#include "platform/input/touch.h"
#include "platform/scene/container.h"

namespace platform {

/// The root of a display tree: its size, and the keys that its objects can hear.
class Stage : public Container {
 public:
  Stage(double width, double height) : stageWidth_(width), stageHeight_(height) {}

  double stageWidth() const { return stageWidth_; }
  double stageHeight() const { return stageHeight_; }
  void stageWidth(double value) { stageWidth_ = value; }
  void stageHeight(double value) { stageHeight_ = value; }
  /// The way of its points to the screen, into the area in which it is drawn.
  Matrix toScreen(const Rectangle& viewPort) const {
    return {viewPort.width / stageWidth_, 0, 0, viewPort.height / stageHeight_, viewPort.x, viewPort.y};
  }

  /// What lies on no other object lies on the stage.
  DisplayObject* hitTest(Point local) override;

  /// Keys going down and up, repeats included.
  Signal<KeyEvent&> keys;

 private:
  double stageWidth_;
  double stageHeight_;
};

}  // namespace platform
