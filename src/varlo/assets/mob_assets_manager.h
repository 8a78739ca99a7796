#pragma once

#include "mob/loaders/mobile_assets.h"
#include "varlo/base.h"

namespace varlo {

/// The bitmap fonts that both programs load first.
MobileAssets commonFonts();

/// The files of the app with many rooms. Which drawings are on which pages is said in `tools/content/packs.py`.
/// The room's own key, "Zavi", is added by who knows the room.
class MobAssetsManager : public CommonMobAssetsManager {
 public:
  static inline OneOf<MobAssetsManager, CommonMobAssetsManager> ME;
  /// What must be there before anything can be drawn.
  static inline const std::vector<std::string> SYNC_ASSETS{"Commons", "Hud"};

  void initiate() override;
  std::string needsFolder() const override { return "needs/rooms/"; }
  double largestArchive() const override { return 40e6; }

  using CommonMobAssetsManager::add;
};

/// Gives the sound player the HUD's sounds, which ship with the program.
struct HudSoundsAssets {
  HudSoundsAssets();
};

}  // namespace varlo
