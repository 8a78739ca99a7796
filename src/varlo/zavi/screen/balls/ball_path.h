#pragma once

#include "varlo/zavi/screen/balls/ball.h"

namespace varlo::zavi {

class ZaviParticle;

/// The flight of a ball from the large ball to its place in the rack. There is one object for each index in a
/// round. The ball is already in the layer for its kind, and uses that layer's coordinates.
class BallPath : public Object {
 public:
  static constexpr int BALL_DIAMETER = 48;
  static constexpr int BALL_Y_OFFSET = 2;

  explicit BallPath(int index) : index_(index) {}

  struct Shot {
    Ref<Ball> ball;
    Callback<> landed;
    bool playSound = true;
  };
  /// Shoots a default ball into its tray, where it rolls outwards. The two trays are filled alternately, from
  /// the bottom and from the outside.
  void shootDefault(const Shot& shot, bool halted);
  /// Shoots an extra ball up the tube, which is filled from the top. The ball counts as landed while it still
  /// bounces.
  void shootExtra(const Shot& shot, int extrasBefore);
  /// Shoots a super extra ball into the ring around the large ball. The first one lands above it, the next
  /// ones to the left, below and to the right.
  void shootSuperExtra(const Shot& shot, int superExtrasBefore);

  /// Fades the ball out. The later a ball was drawn, the longer its fade takes, so the balls disappear one
  /// after the other.
  void reset();

 private:
  void launch(const Shot& shot, Point from);
  /// The sound and the spray when a bought ball lands.
  Callback<> impact(const Shot& shot);
  void kickTray();

  int index_;
  Ref<Ball> ball_;  ///< the ball that was shot, until `reset` fades it out
  Ref<ZaviParticle> spray_;
};

}  // namespace varlo::zavi
