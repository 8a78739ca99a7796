#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// The level bar at the bottom of a room. Levels are shown as kilometres.
class Km : public Component {
 public:
  static constexpr int HEIGHT = 41;
  explicit Km(int width) : width_(width) {}

  void setLevel(int value);
  /// The progress to the next level, 0 to 1.
  void setProgress(double value);
  double progress() const { return bar_->scaleX(); }
  /// Shows the new level in the bar, and plays a tune instead of the music.
  void levelUp(int newMileage);

 protected:
  void draww() override;

 private:
  int width_;
  int level_ = 0;
  Ref<Component> bar_;
  Ref<MorveskTextField> value_;
};

}  // namespace varlo
