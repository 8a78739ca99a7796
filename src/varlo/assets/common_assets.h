#pragma once

#include "varlo/assets/font_lists.h"
#include "view/assets/common_assets.h"

namespace varlo {

/// The pictures, data and fonts that all screens share, and a few packs that single screens load.
class VarloCommonAssets : public CommonAssets {
 public:
  static inline SingletonAs<VarloCommonAssets, CommonAssets> ME;
  VarloCommonAssets();

  // Further packs, with pictures that only some screens need.
  Assets dailybonus{"dailybonus"};
  Assets particle3d{"particle3d"};
  Assets feature_live{"common_feature_live"};
  Assets feature_store{"common_feature_store"};
  Assets vipstore{"common_vipstore"};
  Assets ondemand{"common_ondemand"};

  // The bitmap fonts of each room: `loadBitmapFonts(VarloCommonAssets::ZAVI)`.
#define LIST(name, ...) static inline const FontNames name{__VA_ARGS__};
  VARLO_FONT_LISTS(LIST)
#undef LIST

  /// Draws the buttons, scroll bars and rounded corners that have no picture files, beside the game. What is needed
  /// before that is drawn at once.
  void createDynamicAssets();

 protected:
  Ref<Bitmap> drawDynamicBitmap(const std::string& name) const override;
  const EmbedClass* commmonAssetsTextureClass() const override;
};

}  // namespace varlo
