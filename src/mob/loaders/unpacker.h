#pragma once

#include <string>

#include "mob/loaders/pack_validator.h"
#include "platform/files/file.h"
#include "platform/zip/archive_reader.h"

namespace mob {

/// Downloads an archive and writes its files while it arrives. Calls `done` once at the end.
class Unpacker : public Object {
 public:
  enum class End {
    COMPLETE,
    PROBLEM,   ///< the network, the server or the archive has failed
    NO_SPACE,  ///< a file could not be written
  };

  Unpacker();

  /// Downloads the archive at `url`, and writes its files below `target`. All of them must be in one folder,
  /// whose name is the last part of `fileId`: "en_US" for "zavi/en_US".
  void start(const std::string& url, File target, const std::string& fileId);
  void stop();

  Callback<> opened;
  Callback<int> written;                   ///< called with the number of files written so far
  Callback<double, double> progress;       ///< called with the loaded bytes and the total bytes
  Callback<End, const std::string&> done;  ///< called once at the end; the text is empty if all went well

 private:
  void onEntry(ArchiveEntry& entry);
  void onComplete();
  /// Runs a check of the archive's content. If the check throws, the download ends and this returns false.
  template <class Check>
  bool inspect(Check check);
  void onStatus(int status);
  void problem(const std::string& text) { end(End::PROBLEM, text); }
  void end(End how, const std::string& text);

  ArchiveReader reader_;
  PackValidator validator_;
  File target_;
  std::string part_;
  bool running_ = false;
};

}  // namespace mob
