#pragma once

#include <map>
#include <string>
#include <vector>

#include "platform/core/singleton.h"
#include "varlo/base.h"
#include "view/component.h"

namespace varlo {

/// Keeps pictures of rounded boxes, so that they can be used again. Similar sizes share a picture, so a box
/// may be up to 15 units wider or narrower than requested.
class RoundedQuadCache : public Object {
 public:
  static inline Singleton<RoundedQuadCache> ME;
  /// at most so many unused boxes are kept for each size and colour
  static constexpr std::size_t MAX_CACHE_SIZE = 20;
  static constexpr int WIDTH_INTERVAL = 30, HEIGHT_INTERVAL = 5;

  /// Returns a picture of a rounded box, new or from the cache. `round` is the diameter of the corners.
  Ref<DisposableImage> retrieve(int width, int height, int round, std::uint32_t color);
  /// Removes the holder's children and keeps them for later use. They must be boxes from this cache.
  void recycleChildren(Component& holder);
  /// Deletes the rounded boxes in `holder`, and also the unused boxes of the same sizes and colours that were
  /// kept for later.
  void disposeChildren(Component& holder);
  void dispose() { idle_.clear(); }

 private:
  std::map<std::string, std::vector<Ref<DisposableImage>>> idle_;
};

}  // namespace varlo
