#pragma once

#include <string>

#include "mob/base.h"

namespace qorbin {
class Platform;
}

namespace mob {

class CommonLoaderSplash;

/// What the content loaders need from the start-up.
class CommonMobMainShell {
 public:
  virtual ~CommonMobMainShell() = default;
  /// The picture that covers the screen while the content loads. Null after that.
  virtual CommonLoaderSplash* loader() = 0;
  /// Called when the base pack is there. Continues the start.
  virtual void checkAssetLoadCondition() = 0;
  /// Called with false when the base pack could not be loaded.
  virtual void checkServer(bool success) = 0;
  /// Hides the loading picture while the login screen is open, and shows it again afterwards.
  virtual void showLoader(bool visible) {}
  /// The app is on the screen again, or its screens have been rebuilt. Wakes up everything that was paused.
  virtual void activateApplication() {}

  bool syncAssetsLoaded = false;  ///< true when the base pack is there
};

/// What the phone's services must know about the device, the program's version and the place of its content.
class MobContext : public Object {
 public:
  static inline One<MobContext> ME;

  CommonMobMainShell* mainShell = nullptr;  ///< the start-up object; null after it has been destroyed
  const Platform* store = nullptr;          ///< the app store of this build
  std::string osVersion;
  std::string version;         ///< the program's version, such as "21.03"
  std::string baseZipPath;     ///< the address of the packs, without their names
  std::string subversionPath;  ///< the address where the content's version can be read

  /// The kind of screen that the pictures are made for, such as "m1x2".
  std::string contentsId() const;
  /// The folder with the packs of pictures for this device's kind of screen.
  std::string contentsPath() const { return contentsId() + "/"; }
  /// The folder with files for a program that does not run on a phone.
  static std::string rgbaPath() { return "rgba/"; }
};

}  // namespace mob
