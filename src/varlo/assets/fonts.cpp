/*
 * Registers font files under their family names, once for the whole embedded list or singly on
 * request.
 */
#include "varlo/assets/fonts.h"

#include "platform/files/file.h"
#include "platform/text/fonts.h"
#include "qorbin/log/tried.h"
#include "varlo/assets/common_assets_manager.h"

namespace varlo {

namespace {
struct Started : Object {
  static inline Singleton<Started> ME;
  bool on = false;
};
}  // namespace

bool Fonts::start() {
  // The flag is set before the work starts, so a repeated call returns at once.
  if (std::exchange(Started::ME->on, true)) return false;
  CommonAssetsManager::ME->wakeup();
#define FONT(constant, name) registerFace(name);
  VARLO_EMBEDDED_FONTS(FONT)
#undef FONT
  return true;
}

void Fonts::registerFace(const std::string& family) {
  for (const char* ending : {".ttf", ".otf"}) {
    auto file = File::install("embeds/fonts/" + family + ending);
    if (!file.exists()) continue;
    // The first file found ends the search, even if registering it fails.
    tried([&] { FontRegistry::ME->registerDeviceFont(family, file); });
    return;
  }
  Utils::logError(MorveskError("no face for the font " + family), false);
}

}  // namespace varlo
