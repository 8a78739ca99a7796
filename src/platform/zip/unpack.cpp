/*
 * Reads a zip archive as a stream with libarchive and hands over one entry at a time. `unpack`
 * asks `Unpacker::next` for entries, and libarchive calls `more` when it needs bytes. Both the
 * archive and the unpacked data are counted against the limits as they grow. A refusal is an
 * exception, and the entries before it have reached the sink by then.
 */
#include "platform/zip/unpack.h"

#include <memory>
#include <string_view>

#include <archive.h>
#include <archive_entry.h>

namespace platform {

namespace {

void refuse(const std::string& reason) { throw Error("archive refused: " + reason); }

class Unpacker {
 public:
  Unpacker(const ArchiveSource& source, const ArchiveLimits& limits) : source_(source), limits_(limits) {
    archive_read_support_format_zip_streamable(zip());
    // libarchive keeps `this` for `more`, so the object must stay in its place.
    if (archive_read_open(zip(), this, nullptr, &Unpacker::more, nullptr) != ARCHIVE_OK) refuseDamaged();
  }

  /// Reads the next entry. False at the end.
  bool next(ArchiveEntry& entry) {
    archive_entry* head = nullptr;
    int result = archive_read_next_header(zip(), &head);
    // Comes before the result is looked at, because `more` reports an end once the limit is
    // passed, and that could look like a finished or damaged archive.
    if (arrived_ > limits_.archive) refuse("too long");
    if (result == ARCHIVE_EOF) return false;
    if (result != ARCHIVE_OK && result != ARCHIVE_WARN) refuseDamaged();
    // With a limit of 2, the third entry finds a count of 2 and is refused.
    if (entry.count == limits_.entries) refuse("too many entries");
    ++entry.count;
    entry.name = checkedName(head);
    entry.content.clear();
    if (!entry.isFolder()) read(entry.content);
    return true;
  }

 private:
  archive* zip() { return archive_.get(); }

  void refuseDamaged() {
    const char* reason = archive_error_string(zip());
    refuse(reason ? reason : "damaged");
  }

  std::string checkedName(archive_entry* head) {
    const char* text = archive_entry_pathname_utf8(head);
    if (!text) text = archive_entry_pathname(head);
    std::string name = text ? text : "";
    bool folder = archive_entry_filetype(head) == AE_IFDIR;
    if (!folder && archive_entry_filetype(head) != AE_IFREG) refuse("something that is no file");
    if (archive_entry_is_encrypted(head)) refuse("an encrypted entry");
    // Accept only files that are deflated or not compressed. With other methods, such as LZMA, even a small
    // file can demand gigabytes of memory for unpacking.
    std::string_view method = archive_format_name(zip());
    if (!method.ends_with("(deflation)") && !method.ends_with("(uncompressed)"))
      refuse("an unusual compression");

    std::string_view rest = name;
    // The slash at the end of a folder's name would give an empty last part, which is refused
    // below.
    if (folder && rest.ends_with('/')) rest.remove_suffix(1);
    if (name.find_first_of("\\:") != name.npos) refuse("a name with a \\ or a :");
    // Checks each part between slashes: `a/../b` fails at its second part, `/a` at its empty first
    // one.
    for (bool last = false; !last;) {
      auto end = rest.find('/');
      auto part = rest.substr(0, end);
      if (part.empty() || part == "." || part == "..") refuse("a name that leaves its folder");
      last = end == rest.npos;
      if (!last) rest.remove_prefix(end + 1);
    }
    if (folder && !name.ends_with('/')) name += '/';
    return name;
  }

  void read(Bytes& content) {
    const void* block = nullptr;
    std::size_t size = 0;
    la_int64_t offset = 0;
    int result;
    while ((result = archive_read_data_block(zip(), &block, &size, &offset)) == ARCHIVE_OK) {
      unpacked_ += size;
      // Checked before the block is copied, so `content` never grows past the limit. `unpacked_`
      // counts on over all entries.
      if (content.size() + size > limits_.entry || unpacked_ > limits_.unpacked) refuse("too much in it");
      auto* bytes = static_cast<const std::uint8_t*>(block);
      content.insert(content.end(), bytes, bytes + size);
    }
    if (result != ARCHIVE_EOF) refuseDamaged();
  }

  static la_ssize_t more(archive*, void* self, const void** piece) {
    auto& unpacker = *static_cast<Unpacker*>(self);
    ByteView bytes = unpacker.source_();
    unpacker.arrived_ += bytes.size();
    *piece = bytes.data();
    // To libarchive, 0 means the end. The bytes must stay valid until the next call, so the source
    // has to keep them.
    return unpacker.arrived_ > unpacker.limits_.archive ? 0 : static_cast<la_ssize_t>(bytes.size());
  }

  const ArchiveSource& source_;
  const ArchiveLimits& limits_;
  std::unique_ptr<archive, int (*)(archive*)> archive_{archive_read_new(), archive_read_free};
  std::uint64_t arrived_ = 0;
  std::uint64_t unpacked_ = 0;
};

}  // namespace

void unpack(const ArchiveSource& source, const ArchiveLimits& limits, const ArchiveSink& sink) {
  Unpacker unpacker(source, limits);
  ArchiveEntry entry;
  while (unpacker.next(entry)) {
    // A sink that returns false ends the unpacking without an error.
    if (!sink(entry)) return;
  }
}

}  // namespace platform
