#pragma once

#include <vector>

#include "varlo/base.h"

namespace varlo::zavi {

class BallPath;
struct Draw;

/// Shows the draws of a round: the number appears on the large ball, and a small ball flies into the rack.
/// The room's view owns this object.
class BallController : public Object {
 public:
  static inline Weak<BallController> ME;
  BallController();

  /// The shortest time between the sounds of two flying balls, in seconds. Balls that follow faster are
  /// silent.
  static constexpr double SOUND_PAUSE = 0.09;

  /// Shows the next ball large, shoots it into the rack, and calls `callback` when it has landed. `draw` must
  /// exist until then. The rack has no place for the last ball that can be bought. That ball stays large, and
  /// `callback` is called at once. With `halted` the player starts each ball, and its flight is shorter.
  void trigger(const Draw& draw, Callback<const Draw&> callback, bool halted = false);
  /// Shows the next ball large, but without its number. The player sees the number only when the curtain in
  /// front of the ball rises.
  void setLargeBall(int ball);
  /// Asks the player to choose a number. The large ball in the middle of the ball rack shows the question.
  void shootBlankBall();
  /// Fades out the balls of the round, and removes the offers for extra balls.
  void reset();
  /// The number of balls shot in this round.
  int triggers() const { return triggers_; }

  void dispose();

 private:
  void queue(int ball);
  bool takeSound();

  std::vector<Ref<BallPath>> paths_;  ///< the flight of each ball, in the order of the round
  int triggers_ = 0;
  bool maySound_ = true;
};

}  // namespace varlo::zavi
