#pragma once

#include "mob/loaders/mobile_assets.h"
#include "varlo/base.h"

namespace varlo {

/// Bitmap fonts that both programs load at the start.
MobileAssets commonFonts();

/// The files of the app with many rooms. `tools/content/packs.py` defines which drawings belong to which
/// pack. The room adds its own key, "Zavi".
class MobAssetsManager : public CommonMobAssetsManager {
 public:
  static inline OneOf<MobAssetsManager, CommonMobAssetsManager> ME;
  /// Keys that must be loaded before anything can be drawn.
  static inline const std::vector<std::string> SYNC_ASSETS{"Commons", "Hud"};

  void initiate() override;
  std::string needsFolder() const override { return "needs/rooms/"; }
  double largestArchive() const override { return 50e6; }

  /// Loading these files is the second half of the progress bar.
  void updatePercent() override;
  /// The lobby and the loading screens are loaded at once, and so is everything before the HUD exists.
  bool checkLoader(const std::string& key) const override;
  /// The name of the file with a primary screen's pictures. Only the HUD has one.
  static std::string resolvePrimaryScreenFilename(const PrimaryScreen& screen);

  using CommonMobAssetsManager::add;

 private:
  std::size_t filesOfStart_ = 0;  ///< files for "Commons", "Hud", and "Lobby" with its joined keys
  std::size_t filesLoaded_ = 0;
};

/// Registers the HUD's sounds, which ship with the program.
struct HudSoundsAssets {
  HudSoundsAssets();
};

}  // namespace varlo
