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

  /// Loads the assets of several keys. A pack that is loaded already only gets one more user. A pack that
  /// another load is filling is waited for.
  void loadAssets(const std::vector<std::string>& keys, Callback<bool> callback);
  /// Loads a key and the keys joined to it, beginning in the next frame.
  void loadAssetsIntern(const std::string& key, Callback<bool> callback);

  /// Loads a key and the keys joined to it, beginning now. If everything is loaded already, the callback is
  /// called before this returns.
  void holdAssets(const std::string& key, Callback<bool> callback);
  /// Removes a user from the packs of the key and of the keys joined to it.
  void releaseAssets(const std::string& key);

  /// Loads what a room needs to open: its pictures and the sounds that ship with the program. The announcer's
  /// sounds may follow later.
  void loadPrimaryAssets(PrimaryScreen& screen, Callback<bool> callback);
  void loadSecondaryAssets(SecondaryScreen& screen, Callback<bool> callback);
  MobileAssets getPendingLoadAssets(const SecondaryScreen& screen) const;

  /// Loads the effects of a room.
  void loadFxIntern(PrimaryScreen& screen, Callback<> callback = {});
  /// Loads the announcers' lines of a room in the player's language.
  void loadMp3Voices(PrimaryScreen& screen);
  /// Loads all sounds in those folders as one group.
  void loadSounds(const std::string& pack, const std::vector<File>& folders, Callback<> done);

  /// Whether the room is being rebuilt.
  bool bugReload() const;
  void bugReload(bool on);

  /// When set, the next load does not wait for a frame while nothing is drawn.
  bool useNativeTimeoutIfGpuViewNotRunning = false;

 private:
  static std::vector<std::string> withJoins(const std::string& key);
  static std::string soundId(const File& file);

  std::vector<Ref<AssetsCallback>> loads_;  ///< current loads
  std::vector<Callback<>> waiting_;         ///< loads that wait for a pack that a current one is filling
};

}  // namespace mob
