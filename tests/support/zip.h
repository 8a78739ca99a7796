/*
 * Builds zip archives in memory. `add` writes each entry twice, as a local header with its content
 * and as a record of the directory, and `text` joins both parts and the closing record.
 */
#pragma once

#include <string>

#include <zlib.h>

// The negative window size gives raw deflate data without zlib's header, as zip entries need it.
inline std::string deflated(const std::string& content) {
  std::string packed(compressBound(content.size()), 0);
  z_stream z{};
  deflateInit2(&z, 9, Z_DEFLATED, -15, 9, Z_DEFAULT_STRATEGY);
  z.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(content.data()));
  z.avail_in = static_cast<uInt>(content.size());
  z.next_out = reinterpret_cast<Bytef*>(packed.data());
  z.avail_out = static_cast<uInt>(packed.size());
  deflate(&z, Z_FINISH);
  packed.resize(z.total_out);
  deflateEnd(&z);
  return packed;
}

/// Writes archives as packing programs do, and also invalid ones.
class Zip {
 public:
  Zip& add(const std::string& name, const std::string& content, bool packed = false, int mode = 0100644) {
    std::string body = packed ? deflated(content) : content;
    // The file's type and permissions must come before its content, because the game reads archives only from
    // front to back.
    std::string extra =
        number(0x6c78, 2) + number(7, 2) + number(5, 1) + number(0x31e, 2) + number(mode << 16, 4);
    // These fields are the same in both headers. The checksum and the second size belong to the
    // unpacked content.
    std::string about = number(20, 2) + number(0, 2) + number(packed ? 8 : 0, 2) + number(0, 4) +
                        number(crc32(0, reinterpret_cast<const Bytef*>(content.data()), content.size()), 4) +
                        number(body.size(), 4) + number(content.size(), 4) + number(name.size(), 2);
    // The record holds the place where the entry starts, so it must be made before `entries_`
    // grows. For the first entry that is 0.
    directory_ += "PK\1\2" + number(0x31e, 2) + about + number(0, 2) + number(0, 6) + number(mode << 16, 4) +
                  number(entries_.size(), 4) + name;
    entries_ += "PK\3\4" + about + number(extra.size(), 2) + name + extra + body;
    ++count_;
    return *this;
  }
  std::string text() const {
    return entries_ + directory_ + "PK\5\6" + number(0, 4) + number(count_, 2) + number(count_, 2) +
           number(directory_.size(), 4) + number(entries_.size(), 4) + number(0, 2);
  }

 private:
  // Writes the lowest byte first: 258 in two bytes gives 2, 1. Beyond eight bytes it adds zeros,
  // because a wider shift would be undefined.
  static std::string number(std::size_t value, int bytes) {
    std::string text;
    for (int i = 0; i < bytes; ++i) text += static_cast<char>(i < 8 ? value >> (8 * i) : 0);
    return text;
  }

  std::string entries_, directory_;
  int count_ = 0;
};
