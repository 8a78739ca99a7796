#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "platform/core/signal.h"
#include "platform/data/bytes.h"

namespace platform {

struct HttpAnswer;

/// A file or folder in an archive.
struct ArchiveEntry {
  std::string name;  ///< path in the archive, with `/`; a folder's name ends with `/`
  Bytes content;     ///< the unpacked file; a listener may take it with `std::move`
  int count = 0;     ///< the entry's place in the archive, counted from 1

  bool isFolder() const { return name.ends_with('/'); }
};

/// How many bytes and files a downloaded archive may have. A larger one is refused.
struct ArchiveLimits {
  std::uint64_t archive = 256u << 20;
  std::uint64_t entry = 64u << 20;
  std::uint64_t unpacked = 1u << 30;
  int entries = 10'000;
};

/// Downloads a zip archive and passes its entries to the program while it is still arriving. The archive is
/// never completely in memory.
///
/// After `load`, the signals `opened` and `httpStatus` are called first, then those for entries and progress,
/// and at the end exactly one of `complete` and the errors. An archive ends with `parseError` if it has paths
/// outside its folder, anything but files and folders, or exceeds the limits. After `close` no signal is
/// called.
class ArchiveReader : public Object {
 public:
  ArchiveReader();
  ~ArchiveReader() override;

  Signal<> opened;
  Signal<int> httpStatus;
  Signal<ArchiveEntry&> entry;
  Signal<double, double> progress;  ///< called with the loaded bytes and the total bytes (0 when unknown)
  Signal<> complete;
  Signal<const std::string&> ioError;
  Signal<const std::string&> securityError;
  Signal<const std::string&> parseError;

  void load(const std::string& url);
  void close();
  /// Whether any archive is being downloaded or unpacked.
  static bool busy();

  ArchiveLimits limits;

 private:
  class Download;
  void began(int status);
  void arrived(ByteView part);
  void answered(const HttpAnswer& answer);
  void turn();

  std::shared_ptr<Download> download_;
};

}  // namespace platform
