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

  /// When a shot has played its sound, further shots are silent for this time, in seconds.
  static constexpr double SOUND_PAUSE = 0.09;

  /// Shows the next ball large, shoots it into the rack, and calls back when it has landed. `draw` must exist
  /// until then. The last ball that can be bought has no place in the rack. It stays large, and its callback
  /// is called at once. `halted` means that the player starts each ball. The flights are then shorter.
  void trigger(const Draw& draw, Callback<const Draw&> callback, bool halted = false);
  /// Shows the next ball large without shooting it. Its digits stay hidden until the curtain covers the ball,
  /// so that the player cannot read them yet.
  void setLargeBall(int ball);
  /// Lets the large ball ask the player to choose a number.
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
