#pragma once

#include <cstddef>
#include <cstdint>

namespace qorbin {

/// The random generator of a list. It is seeded by the device and by the server (`Statics::SEED`).
class ListRandom {
 public:
  /// A number that is added to every random index. With another seed, the same random numbers pick other
  /// elements.
  std::int32_t seed = 0;

  /// A random index into a list of that size. Throws for an empty list.
  std::size_t index(std::size_t size);

 private:
  double draw();
  double state_ = 3.141592653589793;
};

}  // namespace qorbin
