#pragma once

#include <map>
#include <set>

#include "platform/texture/texture.h"
#include "view/base.h"

namespace view {

/// Finds any picture by its name, whichever pack brought it. A name that nobody has is logged once and
/// answered with a magenta square, so the screen is built all the same.
class AssetsAggregator : public Object {
 public:
  static inline One<AssetsAggregator> ME;

  Ref<Texture> texture(std::string_view name);
  /// The frames whose names are this text and a number, in their order.
  std::vector<Ref<Texture>> textures(std::string_view prefix);

  /// The last one under a name stays.
  void enter(const std::string& name, Ref<Texture> texture) { textures_[name] = std::move(texture); }

 private:
  Ref<Texture> placeholder(std::string_view name);

  std::map<std::string, Ref<Texture>, std::less<>> textures_;
  std::set<std::string, std::less<>> missing_;
  Ref<Bitmap> magenta_;
};

}  // namespace view
