#pragma once

#include <string>

#include "mob/loaders/inspection.h"
#include "platform/files/file.h"
#include "platform/zip/archive_reader.h"

namespace mob {

/// Fetches one archive and writes its files while it still arrives. It ends once, with `done`.
class Unpacker : public Object {
 public:
  enum class End {
    COMPLETE,
    PROBLEM,   ///< the network, the host or the archive
    NO_SPACE,  ///< the disk refused a file
  };

  Unpacker();

  /// Everything in the archive must lie in the folder below `target` that has the last part of its name.
  void start(const std::string& url, File target, const std::string& fileId);
  void stop();

  Callback<> opened;
  Callback<int> written;                   ///< the number of entries so far
  Callback<double, double> progress;       ///< bytes loaded, bytes in all
  Callback<End, const std::string&> done;  ///< and what went wrong

 private:
  void onEntry(ArchiveEntry& entry);
  void onComplete();
  /// Answers whether the archive has passed.
  template <class Check>
  bool inspect(Check check);
  void onStatus(int status);
  void problem(const std::string& text) { end(End::PROBLEM, text); }
  void end(End how, const std::string& text);

  ArchiveReader reader_;
  Inspection inspection_;
  File target_;
  std::string part_;
  bool running_ = false;
};

}  // namespace mob
