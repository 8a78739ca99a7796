#pragma once

#include <vector>

#include "varlo/zavi/rules/chance.h"

namespace varlo::zavi {

class NewRound;

/// For developers who want to look at a prize without waiting for it. In place of fair chance,
/// `Chance::ME.use<ForcedBalls>()`, it hands its list to the next round. Forcing throws in a production build.
class ForcedBalls : public Chance {
 public:
  /// Makes a list in which the pattern comes on the first card after about so many other balls.
  void forcePattern(const NewRound& newRound, const Pattern& pattern, int after);
  /// Moves the number of a square to that place in the list.
  void forceBall(int row, int column, int position = 0, int card = 0);

  std::vector<int> ballOrder(const Cards& cards) override;

 private:
  Cards cards_;
  std::vector<int> balls_;
};

}  // namespace varlo::zavi
