#pragma once

#include <vector>

#include "varlo/zavi/rules/chance.h"

namespace varlo::zavi {

class NewRound;

/// For developers who want to see a certain prize. Set it with `Chance::ME.use<ForcedBalls>()`. It gives its
/// list of balls to the next round. Throws in a production build.
class ForcedBalls : public Chance {
 public:
  /// Makes a list of balls that completes the pattern on the first card, after about `after` other balls.
  void forcePattern(const NewRound& newRound, const Pattern& pattern, int after);
  /// Moves the number of a square to a position in the list of balls.
  void forceBall(int row, int column, int position = 0, int card = 0);

  std::vector<int> ballOrder(const Cards& cards) override;

 private:
  Cards cards_;
  std::vector<int> balls_;
};

}  // namespace varlo::zavi
