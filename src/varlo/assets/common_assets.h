#pragma once

#include <map>

#include "platform/texture/bitmap.h"
#include "varlo/base.h"
#include "view/assets/assets_aggregator.h"

namespace varlo {

/// The pictures that all rooms share.
class VarloCommonAssets : public Object {
 public:
  static inline One<VarloCommonAssets> ME;

  Ref<Texture> texture(std::string_view name) { return AssetsAggregator::ME->texture(name); }
  std::vector<Ref<Texture>> textures(std::string_view prefix) {
    return AssetsAggregator::ME->textures(prefix);
  }
  /// One that is drawn instead of being painted. It stays with the pack.
  const Ref<Bitmap>& getDynamicBitmap(const std::string& name);

 private:
  std::map<std::string, Ref<Bitmap>> drawn_;
};

}  // namespace varlo
