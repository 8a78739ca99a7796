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
  static inline Singleton<LoaderManager> ME;

  /// Loads the packs with the given keys, such as "Shop" for the store's pictures. A pack that is loaded
  /// already only counts one more user.
  void loadAssets(const std::vector<std::string>& keys, Callback<bool> callback);
  /// Loads the pack with the given key, and the packs that are always loaded together with it. Begins in the
  /// next frame.
  void loadAssetsIntern(const std::string& key, Callback<bool> callback);

  /// Loads a screen's packs without waiting for the next frame. The callback may be called before this
  /// function returns.
  void holdAssets(const std::string& key, Callback<bool> callback);
  /// Call this when a screen no longer needs the packs that it has loaded with `key`. A pack is freed when no
  /// screen needs it. But those that were released last stay, because players often open again what they have just
  /// closed.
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
  /// Loads all sounds in the given folders. They are freed together, by the name `pack`.
  void loadSounds(const std::string& pack, const std::vector<File>& folders, Callback<> done);

  /// True while the program closes all screens and builds them again, for example after an error.
  bool bugReload() const;
  void bugReload(bool on);

  /// Set this before a load that may begin while nothing is drawn. Such a load must not wait for the next
  /// frame, because there is none. This holds for one load only.
  bool useNativeTimeoutIfGpuViewNotRunning = false;

 private:
  static std::vector<std::string> withJoins(const std::string& key);
  static std::string soundId(const File& file);
  static void forget(const File& sound);

  std::vector<Ref<AssetsCallback>> loads_;  ///< current loads
  /// loads that wait, because a current load is filling one of their packs
  std::vector<Callback<>> waiting_;
  std::vector<std::string> released_;  ///< the keys of the packs that stay, the latest one last
};

}  // namespace mob
