#pragma once

#include <vector>

#include "varlo/zavi/rules/chance.h"

namespace varlo::zavi {

class NewRound;

/// Lets developers choose the balls of the next round, to see a certain prize: `forcePattern` takes the
/// pattern that is to win. Switch it on with `Chance::ME.use<ForcedBalls>()`. Throws in a production build.
class ForcedBalls : public Chance {
 public:
  /// Makes the list of balls for the next round. It begins with up to `after` random balls. Then come the
  /// balls that complete `pattern` on the first card.
  void forcePattern(const NewRound& newRound, const Pattern& pattern, int after);
  /// Moves the ball for the given square to `position` in the list, where 0 is drawn first. Call
  /// `forcePattern` before this, because it makes the list.
  void forceBall(int row, int column, int position = 0, int card = 0);

  std::vector<int> ballOrder(const Cards& cards) override;

 private:
  Cards cards_;
  std::vector<int> balls_;
};

}  // namespace varlo::zavi
