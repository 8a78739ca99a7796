#pragma once

#include <string>

#include "mob/base.h"

namespace qorbin {
class Platform;
}

namespace mob {

class CommonLoaderSplash;

/// What the loaders of the content see of the start-up that runs them.
class CommonMobMainShell {
 public:
  virtual ~CommonMobMainShell() = default;
  /// The picture in front of everything while the content loads; null once it has gone.
  virtual CommonLoaderSplash* loader() = 0;
  /// The base pack is there: goes on with what comes after it.
  virtual void checkAssetLoadCondition() = 0;
  /// The base pack has failed: `success` is false.
  virtual void checkServer(bool success) = 0;
  /// The loading picture makes way for the login screen, or comes back when the player has made his choice.
  virtual void showLoader(bool visible) {}
  /// The app is on the screen again, or has been built anew: all that rested goes on.
  virtual void activateApplication() {}

  bool syncAssetsLoaded = false;  ///< the base pack is there
};

/// What the phone's side of the program knows of its device and of its content.
class MobContext : public Object {
 public:
  static inline One<MobContext> ME;

  CommonMobMainShell* mainShell = nullptr;  ///< takes itself out when it goes
  const Platform* store = nullptr;          ///< the app store that this build is for
  std::string osVersion;
  std::string version;         ///< of the client: "21.03"
  std::string baseZipPath;     ///< the address before the names of the packs
  std::string subversionPath;  ///< the address of the content's version

  /// The kind of screen for which the pictures are made: "m1x2".
  std::string contentsId() const;
  /// The folder of its packs.
  std::string contentsPath() const { return contentsId() + "/"; }
  /// That of the files that come with a program which runs on no device.
  static std::string rgbaPath() { return "rgba/"; }
};

}  // namespace mob
