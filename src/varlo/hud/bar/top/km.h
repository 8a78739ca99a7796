#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// The level bar along the bottom of a room: how many kilometres the player has come, and how far the next is.
class Km : public Component {
 public:
  static constexpr int HEIGHT = 41;
  explicit Km(int width) : width_(width) {}

  void setLevel(int value);
  /// From 0 to 1; more is a full bar.
  void setProgress(double value);
  double progress() const { return bar_->scaleX(); }
  /// The music stays silent; the level's screen brings it back.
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
