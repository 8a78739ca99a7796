#include "platform/zip/archive_reader.h"

#include <thread>

#include "platform/core/pipe.h"
#include "platform/net/http.h"
#include "platform/zip/unpack.h"

namespace platform {

namespace {

// How much data may wait between network, unpacking and program before the sender must pause.
constexpr std::size_t MOST_ARRIVED = 4 << 20;
constexpr std::size_t MOST_UNPACKED = 16 << 20;
// How many unpacked bytes the program handles in one turn, so that drawing goes on meanwhile. Each entry
// counts as `ENTRY_COST` bytes more than it has, because writing a file takes time, too.
constexpr std::size_t BYTES_A_TURN = 8 << 20;
constexpr std::size_t ENTRY_COST = 64 << 10;

}  // namespace

/// The download of an archive. Unpacking runs in a thread of its own, everything else in the program's
/// thread.
class ArchiveReader::Download {
 public:
  explicit Download(const ArchiveLimits& limits) : limits_(limits), thread_([this] { work(); }) { ++count; }
  ~Download() {
    close();
    --count;
  }

  void close() {
    closed = true;
    if (transfer) transfer->drop();
    arrived.close();
    unpacked.close();
    if (thread_.joinable()) thread_.join();
  }

  Pipe<Bytes> arrived{MOST_ARRIVED};
  Pipe<ArchiveEntry> unpacked{MOST_UNPACKED};
  std::string problem;  ///< what was wrong with the archive; valid when unpacking has ended

  Ref<HttpJob> transfer;
  bool allArrived = false;
  double loaded = 0;
  bool closed = false;
  static inline int count = 0;

 private:
  void work() {
    Bytes piece;
    auto source = [&]() -> ByteView {
      piece = arrived.waitForNext().value_or(Bytes());
      return piece;
    };
    try {
      unpack(source, limits_, [&](ArchiveEntry& entry) {
        auto size = entry.content.size();
        return unpacked.waitAndAdd(std::move(entry), size);
      });
    } catch (const std::exception& error) {
      problem = error.what();
    }
    arrived.close();
    unpacked.end();
  }

  const ArchiveLimits limits_;
  std::thread thread_;
};

ArchiveReader::ArchiveReader() { Loop::ME->everyTurn({this, &ArchiveReader::turn}); }
ArchiveReader::~ArchiveReader() { close(); }

void ArchiveReader::load(const std::string& url) {
  close();
  download_ = std::make_shared<Download>(limits);
  download_->transfer = Http::ME->start({.url = url,
                                         .patience = HttpRequest::PLAYERS_PATIENCE,
                                         .largestAnswer = limits.archive,
                                         .status = {this, &ArchiveReader::began},
                                         .chunk = {this, &ArchiveReader::arrived}},
                                        {this, &ArchiveReader::answered});
}

bool ArchiveReader::busy() { return Download::count > 0; }

void ArchiveReader::close() {
  if (auto download = std::exchange(download_, nullptr)) download->close();
}

// Listeners may close or destroy the reader, or start another download. So check after each call whether this
// download is still the current one.

void ArchiveReader::began(int status) {
  auto download = download_;
  if (status < 300) opened();
  if (!download->closed) httpStatus(status);
}

void ArchiveReader::arrived(ByteView part) {
  Download& download = *download_;
  download.loaded += static_cast<double>(part.size());
  if (!download.arrived.add(Bytes(part.begin(), part.end()), part.size())) download.transfer->pause(true);
  progress(download.loaded, download.transfer->expected());
}

void ArchiveReader::answered(const HttpAnswer& answer) {
  if (answer.ok()) {
    download_->allArrived = true;
    download_->arrived.end();
    return;
  }
  close();
  (answer.outcome == HttpAnswer::SECURITY_ERROR ? securityError : ioError)(answer.errorText);
}

void ArchiveReader::turn() {
  auto download = download_;
  if (!download) return;
  if (download->arrived.hasRoom()) download->transfer->pause(false);
  for (std::size_t taken = 0; taken < BYTES_A_TURN;) {
    auto next = download->unpacked.next();
    if (!next) break;
    taken += next->content.size() + ENTRY_COST;
    entry(*next);
    if (download->closed) return;
  }
  if (!download->unpacked.done()) return;
  if (!download->problem.empty()) {
    close();
    parseError(download->problem);
  } else if (download->allArrived) {
    close();
    complete();
  }
}

}  // namespace platform
