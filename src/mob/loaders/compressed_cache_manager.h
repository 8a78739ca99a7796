#pragma once

#include <string>
#include <utility>
#include <vector>

#include "domain/navigation/screens.h"
#include "mob/loaders/unpacker.h"

namespace platform {
struct FileContent;
}

namespace mob {

/// Where the downloaded content lies: sounds under `sounds/`, packs in the store's folder for caches, under the
/// kind of screen that they are made for.
class FileCache {
 public:
  FileCache() = delete;
  static File retrieveLocal(const std::string& key, bool prefix = false);
};

/// The packs of pictures and fonts: one that the whole program shares, "_base", and one for each room. They
/// come as archives from the host of the content and stay on the device until there are newer ones.
///
/// Each `load` ends once: the pack is there, or it is marked as stale and the caller hears of it.
class CompressedCacheManager : public Object {
 public:
  static inline One<CompressedCacheManager> ME;

  static constexpr const char* BASE = "_base";
  static constexpr int TOTAL_ELEMENTS = 432;  ///< files of the base pack, for the progress bar

  CompressedCacheManager();

  int baseElements = TOTAL_ELEMENTS;  ///< the same for the running program

  /// Makes sure that the pack is on the device. One that is there answers before this returns. One pack is
  /// loaded at a time.
  void load(const std::string& fileId, Callback<bool> completed);
  bool isValid(const std::string& fileId) const;
  /// The same, and `arrived` runs: now, or each time that the pack has been fetched.
  bool isValid(const std::string& fileId, Callback<> arrived);
  /// The last pack that was asked for did not come from the host.
  bool downloadFailed() const { return downloadFailed_; }
  /// The pack of that file is damaged: the next start fetches it again.
  void invalidate(const std::string& fileOfPack);

  /// Reads a file of a pack. The answer comes once, with the bytes or with an error.
  void getAsset(const std::string& key, Callback<FileContent&> answer);

  /// What a room needs: its sounds, then its pack.
  void loadGameAssets(PrimaryScreen& screen, Callback<bool> completed);
  void loadStartupGames(std::vector<PrimaryScreen*> gamesList, Callback<bool> completed);

 private:
  void fetch(const std::string& fileId, Callback<bool> completed);
  void ended(Unpacker::End how);
  void tellArrived(const std::string& fileId);

  Unpacker unpacker_;
  std::string fileId_;
  Callback<bool> completed_;
  std::vector<std::pair<std::string, Callback<>>> awaited_;  ///< who wants to know of which pack
  bool downloadFailed_ = false;
};

/// The first step of the content: finds out whether the packs on the device are still those of the host, and
/// fetches the base pack when it has to. The loading picture hears how it goes.
class CompressedRemoteLoader {
 public:
  CompressedRemoteLoader() = delete;
  static void load();
};

}  // namespace mob
