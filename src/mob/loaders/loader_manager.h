#pragma once

#include <string>
#include <vector>

#include "mob/loaders/mobile_assets.h"

namespace platform {
class File;
}

namespace mob {

class AssetsCallback;

/// Fills the packs of pictures from the content on the device, and the sound player from its folders of sounds.
///
/// Every load ends once and tells whether all came. After one that failed the packs are as if nobody had asked
/// for them, and what was damaged is fetched anew at the next start.
class LoaderManager : public Object {
 public:
  static inline One<LoaderManager> ME;

  /// The assets of some keys. A pack that is loaded only gets one more user; one that is being filled is waited for.
  void loadAssets(const std::vector<std::string>& keys, Callback<bool> callback);
  /// One key with those that belong to it, from the next frame on.
  void loadAssetsIntern(const std::string& key, Callback<bool> callback);

  /// The same from now on: what is loaded already answers before this returns.
  void holdAssets(const std::string& key, Callback<bool> callback);
  /// The packs of the key, and of those that belong to it, have one user less.
  void releaseAssets(const std::string& key);

  /// What a room needs to be shown: its pictures and the sounds that ship with it. Its announcer may come later.
  void loadPrimaryAssets(PrimaryScreen& screen, Callback<bool> callback);
  void loadSecondaryAssets(SecondaryScreen& screen, Callback<bool> callback);
  MobileAssets getPendingLoadAssets(const SecondaryScreen& screen) const;

  /// The effects of a room.
  void loadFxIntern(PrimaryScreen& screen, Callback<> callback = {});
  /// The lines of its announcers, in the player's language.
  void loadMp3Voices(PrimaryScreen& screen);
  /// All sounds in those folders, as one pack.
  void loadSounds(const std::string& pack, const std::vector<File>& folders, Callback<> done);

  /// Set while the room is built anew.
  bool bugReload() const;
  void bugReload(bool on);

  /// From now on loads do not wait for a frame while nothing is drawn. It holds for the next one.
  bool useNativeTimeoutIfGpuViewNotRunning = false;

 private:
  static std::vector<std::string> withJoins(const std::string& key);
  static std::string soundId(const File& file);

  std::vector<Ref<AssetsCallback>> loads_;  ///< under way
  std::vector<Callback<>> waiting_;         ///< loads that need a pack which one of these is filling
};

}  // namespace mob
