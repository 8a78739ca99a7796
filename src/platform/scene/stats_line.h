#pragma once

#include "platform/scene/painter.h"
#include "platform/scene/stage.h"

namespace platform {

class TextField;

/// A line in the corner for developers, with frames per second, draw calls and the time for a frame.
class StatsLine {
 public:
  StatsLine();
  void count(const Painter& layer, double now, double milliseconds);
  void draw(const Rectangle& viewPort);

 private:
  Ref<Stage> stage_;
  Ref<TextField> text_;
  Painter painter_;
  double since_ = 0;
  int frames_ = 0;
};

}  // namespace platform
