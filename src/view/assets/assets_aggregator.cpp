#include "view/assets/assets_aggregator.h"

#include "platform/texture/bitmap.h"
#include "qorbin/log/utils.h"

namespace view {

Ref<Texture> AssetsAggregator::texture(std::string_view name) {
  auto found = textures_.find(name);
  return found != textures_.end() ? found->second : placeholder(name);
}

std::vector<Ref<Texture>> AssetsAggregator::textures(std::string_view prefix) {
  std::vector<Ref<Texture>> frames;
  for (auto at = textures_.lower_bound(prefix); at != textures_.end() && at->first.starts_with(prefix);
       ++at) {
    if (at->first.find_first_not_of("0123456789", prefix.size()) == std::string::npos)
      frames.push_back(at->second);
  }
  if (frames.empty()) frames.push_back(placeholder(prefix));
  return frames;
}

Ref<Texture> AssetsAggregator::placeholder(std::string_view name) {
  if (missing_.emplace(name).second) {
    Utils::wraplog("/********* missing texture: " + std::string(name) + "*********/");
  }
  if (!magenta_) magenta_ = make<Bitmap>(16, 16, false, 0xFFFF00FF);
  return Texture::fromBitmap(std::string(name), magenta_);
}

}  // namespace view
