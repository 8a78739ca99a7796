#pragma once

#include "mob/loaders/mobile_assets.h"
#include "varlo/base.h"

namespace varlo {

/// Bitmap fonts that both programs load at the start.
MobileAssets commonFonts();

/// Lists the files of each pack for the app with many rooms. `tools/content/packs.py` defines which drawings
/// belong to which pack. The room registers its own pack, under the key "Zavi".
class MobAssetsManager : public CommonMobAssetsManager {
 public:
  static inline SingletonAs<MobAssetsManager, CommonMobAssetsManager> ME;
  /// The keys of the packs that must be loaded before anything can be drawn.
  static inline const std::vector<std::string> SYNC_ASSETS{"Commons", "Hud"};

  void initiate() override;
  std::string needsFolder() const override { return "needs/rooms/"; }
  double largestArchive() const override { return 50e6; }

  /// Advances the progress bar that is shown while the program starts. Called after each loaded file.
  void updatePercent() override;
  /// Whether the loading of a pack waits for the next frame, so that the player first sees the button react.
  bool checkLoader(const std::string& key) const override;
  /// Returns the name of the file with the pictures of `screen`. Throws if no file is known for this screen.
  static std::string resolvePrimaryScreenFilename(const PrimaryScreen& screen);

  using CommonMobAssetsManager::add;

 private:
  /// how many files the start loads: the files of the packs "Commons", "Hud" and "Lobby", and of all packs
  /// that the lobby needs
  std::size_t filesOfStart_ = 0;
  std::size_t filesLoaded_ = 0;
};

/// Registers the HUD's sounds, which ship with the program.
struct HudSoundsAssets {
  HudSoundsAssets();
};

}  // namespace varlo
