#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "platform/core/signal.h"
#include "platform/data/bytes.h"

namespace platform {

struct HttpAnswer;

/// One file or folder of an archive.
struct ArchiveEntry {
  std::string name;  ///< below the archive's root, parts joined by `/`; a folder ends in `/`
  Bytes content;     ///< whole and unpacked; a listener may take it
  int count = 0;     ///< how many entries the archive has brought so far, this one included

  bool isFolder() const { return name.ends_with('/'); }
};

/// What archives from outside may ask for.
struct ArchiveLimits {
  std::uint64_t archive = 256u << 20;
  std::uint64_t entry = 64u << 20;
  std::uint64_t unpacked = 1u << 30;
  int entries = 10'000;
};

/// Downloads a zip archive and hands out its entries while it still arrives, in the order of the archive. It
/// is never whole in memory.
///
/// After `load` come `opened` and `httpStatus`, then entries and progress, and at the end exactly one of
/// `complete` and the errors. An archive that names places outside its folder, holds anything but files and
/// folders, or goes beyond the limits ends with `parseError`. Nothing comes after `close`.
class ArchiveReader : public Object {
 public:
  ArchiveReader();
  ~ArchiveReader() override;

  Signal<> opened;
  Signal<int> httpStatus;
  Signal<ArchiveEntry&> entry;
  Signal<double, double> progress;  ///< bytes loaded, bytes in all (0 when unknown)
  Signal<> complete;
  Signal<const std::string&> ioError;
  Signal<const std::string&> securityError;
  Signal<const std::string&> parseError;

  void load(const std::string& url);
  void close();
  /// Whether any archive is on its way. Unpacking goes on after the network is done.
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
