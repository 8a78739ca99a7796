#pragma once

#include "varlo/zavi/screen/balls/ball.h"

namespace varlo::zavi {

class ZaviParticle;

/// The flight of the ball at one place of a round, from the large ball to where it lies in the rack. The rack
/// has put the ball into the layer of its kind, in whose coordinates it flies.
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
  /// Into its row, and rolls outwards along it. The trays fill by turns, from the bottom and from the outside.
  void shootDefault(const Shot& shot, bool halted);
  /// Up the tube, whose places fill from the top. It counts as landed while it still bounces.
  void shootExtra(const Shot& shot, int extrasBefore);
  /// Into the ring: above, left, below, right.
  void shootSuperExtra(const Shot& shot, int superExtrasBefore);

  /// Its ball fades out; the later in the round it came, the slower.
  void reset();

 private:
  void launch(const Shot& shot, Point from);
  /// The thud and the spray of a ball that was bought.
  Callback<> impact(const Shot& shot);
  void kickTray();

  int index_;
  Ref<Ball> ball_;  ///< from its shot to the reset
  Ref<ZaviParticle> spray_;
};

}  // namespace varlo::zavi
