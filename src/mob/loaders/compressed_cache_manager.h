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

/// Finds the files of downloaded content on the device.
class FileCache {
 public:
  FileCache() = delete;
  static File retrieveLocal(const std::string& key, bool prefix = false);
};

/// Loads the packs of pictures and fonts: "_base" for the whole program, and one for each room. They are
/// downloaded as archives and stay on the device until there is a newer version.
///
/// Each `load` calls back once, with whether the pack is there.
class CompressedCacheManager : public Object {
 public:
  static inline Singleton<CompressedCacheManager> ME;

  static constexpr const char* BASE = "_base";
  /// how many files the progress bar expects in an archive of sounds; for the base pack see `baseElements`
  static constexpr int TOTAL_ELEMENTS = 432;

  CompressedCacheManager();

  /// how many files the progress bar expects in the base pack
  int baseElements = TOTAL_ELEMENTS;

  /// Downloads the pack if it is not on the device. If it is, the callback is called before this returns.
  /// Only one pack is loaded at a time: a new call cancels the one before, whose callback gets false.
  void load(const std::string& fileId, Callback<bool> completed);
  bool isValid(const std::string& fileId) const;
  /// Returns whether the pack is on the device. If it is, calls `arrived` now, otherwise after each download
  /// of the pack. Does not start a download.
  bool isValid(const std::string& fileId, Callback<> arrived);
  /// True when the last download has failed.
  bool downloadFailed() const { return downloadFailed_; }
  /// Call this when a file of a pack is damaged. The next start downloads the pack again.
  void invalidate(const std::string& fileOfPack);

  /// Reads a file of a pack. Answers once, with the bytes or an error.
  void getAsset(const std::string& key, Callback<FileContent&> answer);

  /// Loads a room's archive of sounds, and then its pack of pictures and fonts.
  void loadGameAssets(PrimaryScreen& screen, Callback<bool> completed);
  void loadStartupGames(std::vector<PrimaryScreen*> gamesList, Callback<bool> completed);

 private:
  void fetch(const std::string& fileId, Callback<bool> completed);
  void ended(Unpacker::End how);
  void tellArrived(const std::string& fileId);

  Unpacker unpacker_;
  std::string fileId_;
  Callback<bool> completed_;
  /// callbacks that wait for a pack to be downloaded, each with the pack's name
  std::vector<std::pair<std::string, Callback<>>> awaited_;
  bool downloadFailed_ = false;
};

/// The first step of loading content. Checks whether the packs on the device are up to date, and downloads
/// the base pack if necessary. Reports the progress to the loading picture.
class CompressedRemoteLoader {
 public:
  CompressedRemoteLoader() = delete;
  static void load();
};

}  // namespace mob
