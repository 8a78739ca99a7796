#pragma once

#include <string>
#include <string_view>

#include "mob/base.h"

namespace qorbin {
class Platform;
}

namespace mob {

class CommonLoaderSplash;

/// Through this interface, the program's start-up learns whether its content could be loaded.
class CommonMobMainShell {
 public:
  virtual ~CommonMobMainShell() = default;
  /// The picture that covers the screen while the content loads. Null after that.
  virtual CommonLoaderSplash* loader() = 0;
  /// Called when the base pack is there. Continues the start.
  virtual void checkAssetLoadCondition() = 0;
  /// Called when the base pack could not be loaded, so that the player can try again.
  virtual void checkServer(bool success) = 0;
  /// Hides the loading picture while the login screen is open, and shows it again afterwards.
  virtual void showLoader(bool visible) {}
  /// The app is on the screen again, or its screens have been rebuilt. Wakes up everything that was paused.
  virtual void activateApplication() {}

  bool syncAssetsLoaded = false;  ///< true when the base pack has been loaded
};

/// What the phone's services must know about the device, the program's version and the place of its content.
class MobContext : public Object {
 public:
  static inline Singleton<MobContext> ME;

  CommonMobMainShell* mainShell = nullptr;  ///< the program's start-up; null when the program closes
  const Platform* store = nullptr;          ///< the app store of this build
  std::string osVersion;
  std::string version;         ///< the program's version, such as "21.03"
  std::string baseZipPath;     ///< the web folder from which packs are downloaded
  std::string subversionPath;  ///< the address where the content's version can be read
  /// The kind of the device's own screen. `contentsId` may name a smaller one, because the packs are chosen to
  /// save memory.
  std::string screenId;

  /// Names the set of pictures for a kind of screen. For example, "m1x2" is for tablets ("M1"), at scale 2.
  static std::string idOf(std::string_view kind, int scale);
  /// Names the set of pictures that fits this device's screen.
  std::string contentsId() const;
  /// The folder with the packs of pictures for this device's kind of screen.
  std::string contentsPath() const { return contentsId() + "/"; }
  /// The content's folder when the program runs on a computer instead of a phone.
  static std::string rgbaPath() { return "rgba/"; }
};

}  // namespace mob
