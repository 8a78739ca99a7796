#pragma once

#include "varlo/zavi/screen/balls/ball.h"

namespace varlo::zavi {

class ZaviParticle;

/// The flight of a ball from the middle of the rack to its place. Each ball of a round has its own
/// `BallPath`.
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
  /// Shoots a default ball into a tray. The balls of a round go to the left and the right tray in turn.
  void shootDefault(const Shot& shot, bool halted);
  /// Shoots an extra ball up the tube. The first one flies to the top, the next ones stop below it.
  void shootExtra(const Shot& shot, int extrasBefore);
  /// Shoots a super extra ball, which costs cash, into the ring around the large ball. The ring is filled
  /// anticlockwise from the top.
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
  Ref<Ball> ball_;  ///< the shot ball; null before the shot and after `reset`
  Ref<ZaviParticle> spray_;
};

}  // namespace varlo::zavi
