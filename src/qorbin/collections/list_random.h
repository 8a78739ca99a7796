#pragma once

#include <cstddef>
#include <cstdint>

namespace qorbin {

/// Picks random positions in a list, for example to shuffle it.
class ListRandom {
 public:
  /// Added to every random index, so that lists with different seeds pick different elements from the same
  /// random numbers.
  std::int32_t seed = 0;

  /// A random index into a list of that size. Throws for an empty list.
  std::size_t index(std::size_t size);

 private:
  double draw();
  double state_ = 3.141592653589793;
};

}  // namespace qorbin
