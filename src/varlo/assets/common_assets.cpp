/*
 * Supplies the common pack with its font list hashes, its table of embedded textures and its
 * bitmaps drawn in code. A single bitmap can be drawn on request, while createDynamicAssets queues
 * one job for each drawable name and stores every result from the job's callback.
 */
#include "varlo/assets/common_assets.h"

#include "platform/core/worker.h"
#include "qorbin/log/errors.h"
#include "varlo/assets/common_assets_manager.h"
#include "varlo/assets/drawn_bitmaps.h"

namespace varlo {

VarloCommonAssets::VarloCommonAssets() : CommonAssets("varlocommon") {
  PROFL_TEXTURES = {"prof_01_sk", "prof_02_sk", "prof_03_sk", "prof_06_sk", "prof_07_sk",
                    "prof_08_sk", "prof_13_sk", "prof_23_sk", "prof_30_sk", "prof_51_sk"};
  if (!engine::AssetDumper::ME->REMOTE_DUMP_USES) return;
#define LIST(name, ...) \
  if (&name != &QUIBO) registerHash(#name, name);  // skip the font list `QUIBO`: `HUD` has all of its fonts
  VARLO_FONT_LISTS(LIST)
#undef LIST
}

const EmbedClass* VarloCommonAssets::commmonAssetsTextureClass() const {
  if (auto* table = CommonImportEvents::ME->syncSprites) return table;
  throw MorveskError("null syncSprites");
}

Ref<Bitmap> VarloCommonAssets::drawDynamicBitmap(const std::string& name) const { return drawBitmap(name); }

void VarloCommonAssets::createDynamicAssets() {
  for (auto name : drawnBitmapNames()) {
    auto drawn = std::make_shared<Ref<Bitmap>>();
    // The job and its callback share one holder, because the callback's string argument cannot
    // carry a bitmap. Each name comes from drawnBitmapNames, so drawBitmap does not give its null
    // for unknown names here.
    auto draw = [name, drawn] {
      *drawn = drawBitmap(name);
      return (*drawn)->pixels().size();
    };
    Worker::ME->run(draw, {this, [this, name, drawn](const std::string&) {
                             keepDynamicBitmap(std::string(name), std::move(*drawn));
                           }});
  }
}

}  // namespace varlo
