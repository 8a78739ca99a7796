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
  double largestArchive() const override { return 50e6; }

  /// The items of the start fill the second half of the loading bar.
  void updatePercent() override;
  /// The lobby and the loading screens come at once, and so does everything before the HUD is there.
  bool checkLoader(const std::string& key) const override;
  /// The name of the file in which a primary screen's pictures are packaged. Only the HUD has one.
  static std::string resolvePrimaryScreenFilename(const PrimaryScreen& screen);

  using CommonMobAssetsManager::add;

 private:
  static constexpr int TOTAL_SIZE = 23;  ///< the items of "Commons", "Hud", and "Lobby" with what it joins
  int tix_ = 0;
};

/// Gives the sound player the HUD's sounds, which ship with the program.
struct HudSoundsAssets {
  HudSoundsAssets();
};

}  // namespace varlo
