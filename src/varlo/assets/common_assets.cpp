#include "varlo/assets/common_assets.h"

#include "qorbin/log/utils.h"
#include "varlo/assets/drawn_bitmaps.h"

namespace varlo {

const Ref<Bitmap>& VarloCommonAssets::getDynamicBitmap(const std::string& name) {
  auto& bitmap = drawn_[name];
  if (!bitmap) bitmap = drawBitmap(name);
  if (!bitmap) {
    Utils::log("ASSETS Cannot instantiate " + name + " from VarloCommonAssets");
    throw MorveskError("asset not found");
  }
  return bitmap;
}

}  // namespace varlo
