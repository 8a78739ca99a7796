/*
 * Lends out pictures of rounded boxes and takes them back. A key made of the rounded size, corner
 * and colour names a list of idle pictures; a lent picture leaves its list but carries the key,
 * which is how it finds the way back.
 */
#include "varlo/components/rounded_quad_cache.h"

#include "platform/texture/bitmap.h"
#include "platform/texture/drawing.h"

namespace varlo {

Ref<DisposableImage> RoundedQuadCache::retrieve(int width, int height, int round, std::uint32_t color) {
  // Sizes snap to the middle of their interval: widths 90 to 119 all become 105, and heights 40 to
  // 44 become 42.
  width = width / WIDTH_INTERVAL * WIDTH_INTERVAL + WIDTH_INTERVAL / 2;
  height = height / HEIGHT_INTERVAL * HEIGHT_INTERVAL + HEIGHT_INTERVAL / 2;
  std::string key = std::to_string(width) + "|" + std::to_string(height) + "|" + std::to_string(round) + "|" +
                    std::to_string(color);
  if (auto& idle = idle_[key]; !idle.empty()) {
    auto image = idle.back();
    idle.pop_back();
    return image;
  }
  auto bitmap = make<Bitmap>(width, height, true, 0);
  Drawing(*bitmap).fill(color).roundRect({0, 0, 1.0 * width, 1.0 * height}, round / 2.0, round / 2.0);
  auto image = DisposableImage::fromBitmapData("ZuvRoundedQuadCache." + key, bitmap, true);
  image->key = key;
  return image;
}

void RoundedQuadCache::recycleChildren(Component& holder) {
  // Loops over a copy, because removing a child changes the holder's own list.
  for (const auto& child : std::vector(holder.children())) {
    auto image = std::dynamic_pointer_cast<DisposableImage>(child);
    // Children skipped here, such as those whose list is full, stay in the holder until the final
    // call removes them.
    if (!image || idle_[image->key].size() >= MAX_CACHE_SIZE) continue;
    holder.removeChild(child);
    idle_[image->key].push_back(image);
  }
  holder.removeChildren(0, -1, true);
}

void RoundedQuadCache::disposeChildren(Component& holder) {
  for (const auto& child : holder.children()) {
    if (auto* image = dynamic_cast<DisposableImage*>(child.get())) idle_.erase(image->key);
  }
  holder.removeChildren(0, -1, true);
}

}  // namespace varlo
