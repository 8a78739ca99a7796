#pragma once

#include <string>
#include <vector>

#include "mob/loaders/mobile_assets.h"

namespace platform {
class File;
}

namespace mob {

class AssetsCallback;

/// Loads pictures from the device into the packs, and sounds into the sound player.
///
/// Each load calls back once, with whether everything was loaded. A failed load leaves the packs as they were
/// before, and damaged files are downloaded again at the next start.
class LoaderManager : public Object {
 public:
  static inline One<LoaderManager> ME;

  /// Loads the packs of several keys (see `CommonMobAssetsManager`). A pack that is loaded already is not
  /// loaded again: it only counts one more user. When another load is filling one of the packs, this load
  /// waits for it.
  void loadAssets(const std::vector<std::string>& keys, Callback<bool> callback);
  /// Loads the pack with the given key, and the packs that are always loaded together with it. Begins in the
  /// next frame.
  void loadAssetsIntern(const std::string& key, Callback<bool> callback);

  /// Like `loadAssetsIntern`, but begins now. If all these packs are loaded already, the callback is called
  /// before this returns.
  void holdAssets(const std::string& key, Callback<bool> callback);
  /// Call this when a screen no longer needs the packs that it has loaded.
  void releaseAssets(const std::string& key);

  /// Loads what a room needs to open: its pictures and the sounds that ship with the program. The announcer's
  /// sounds may follow later.
  void loadPrimaryAssets(PrimaryScreen& screen, Callback<bool> callback);
  void loadSecondaryAssets(SecondaryScreen& screen, Callback<bool> callback);
  MobileAssets getPendingLoadAssets(const SecondaryScreen& screen) const;

  /// Loads the sound effects of a room.
  void loadFxIntern(PrimaryScreen& screen, Callback<> callback = {});
  /// Loads the announcers' lines of a room in the player's language.
  void loadMp3Voices(PrimaryScreen& screen);
  /// Loads all sounds in the given folders as one group.
  void loadSounds(const std::string& pack, const std::vector<File>& folders, Callback<> done);

  /// Whether the screens are being built anew at the moment.
  bool bugReload() const;
  void bugReload(bool on);

  /// Some loads wait for the next frame. While nothing is drawn, there is no next frame. Set this before such
  /// a load, and it begins without one. This holds for one load only.
  bool useNativeTimeoutIfGpuViewNotRunning = false;

 private:
  static std::vector<std::string> withJoins(const std::string& key);
  static std::string soundId(const File& file);

  std::vector<Ref<AssetsCallback>> loads_;  ///< current loads
  /// loads that wait, because a current load is filling one of their packs
  std::vector<Callback<>> waiting_;
};

}  // namespace mob
