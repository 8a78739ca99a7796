#pragma once

#include <vector>

#include "varlo/base.h"

namespace varlo::zavi {

class BallPath;
struct Draw;

/// Turns the draws of a round into shots: the number shows large, and its small ball flies into the rack.
/// The room's view owns it.
class BallController : public Object {
 public:
  static inline Weak<BallController> ME;
  BallController();

  /// Of shots that follow each other within so many seconds only the first is heard.
  static constexpr double SOUND_PAUSE = 0.09;

  /// Shoots the next ball of the round, and calls back when it has landed; the draw must live until then. The
  /// last possible ball stays large, and is told at once. `halted`: the player asks for each ball, and the
  /// flights are shorter.
  void trigger(const Draw& draw, Callback<const Draw&> callback, bool halted = false);
  /// Shows the next ball large without shooting it yet. Its digits come once the curtain has dropped over it.
  void setLargeBall(int ball);
  /// The large ball asks the player to choose a number.
  void shootBlankBall();
  /// Fades out the balls of the round, and takes back its offers.
  void reset();
  /// How many balls were shot in this round.
  int triggers() const { return triggers_; }

  void dispose();

 private:
  void queue(int ball);
  bool takeSound();

  std::vector<Ref<BallPath>> paths_;  ///< by the place of a ball in its round
  int triggers_ = 0;
  bool maySound_ = true;
};

}  // namespace varlo::zavi
