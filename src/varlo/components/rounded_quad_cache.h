#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/core/one.h"
#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// Pictures of round boxes, kept for another use. Sizes that are near each other share one, so a box may be 15
/// wider or narrower than was asked.
class RoundedQuadCache : public Object {
 public:
  static inline One<RoundedQuadCache> ME;
  static constexpr std::size_t MAX_CACHE_SIZE = 20;  ///< of each kind
  static constexpr int WIDTH_INTERVAL = 30, HEIGHT_INTERVAL = 5;

  /// `round` is the diameter of a corner.
  Ref<DisposableImage> retrieve(int width, int height, int round, std::uint32_t color);
  /// Takes back all children, which must have come from here.
  void recycleChildren(Component& holder);
  /// Disposes of them instead, and of all that wait of their kinds.
  void disposeChildren(Component& holder);
  void dispose() { idle_.clear(); }

 private:
  std::map<std::string, std::vector<Ref<DisposableImage>>> idle_;
};

}  // namespace varlo
