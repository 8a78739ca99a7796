#pragma once

#include <cstddef>
#include <cstdint>

namespace qorbin {

/// A list's own generator. The device's chance and the server's seed (`Statics::SEED`) both go into it.
class ListRandom {
 public:
  /// Shifts every index from now on.
  std::int32_t seed = 0;

  /// An index of a list of that size; an empty one throws.
  std::size_t index(std::size_t size);

 private:
  double draw();
  double state_ = 3.141592653589793;
};

}  // namespace qorbin
