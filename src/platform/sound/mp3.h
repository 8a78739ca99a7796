#pragma once

#include <cstddef>
#include <cstdint>

#include "platform/data/bytes.h"

struct mpg123_handle_struct;

namespace platform {

/// Decodes an MP3 file at the speaker's sample rate. Removes the silence that the encoder has added at both
/// ends.
class Mp3 {
 public:
  /// The bytes must live as long as this object. Throws an `Error` when they contain no valid sound.
  explicit Mp3(ByteView bytes);
  ~Mp3();
  Mp3(const Mp3&) = delete;

  int channels() const { return channels_; }        ///< 1 or 2
  std::uint64_t length() const { return length_; }  ///< the number of samples in one channel

  /// Reads the next samples. With two channels, left and right alternate. Returns fewer than `count` only at
  /// the end, or where the file is damaged.
  std::size_t read(std::int16_t* samples, std::size_t count);
  void rewind();

 private:
  static std::ptrdiff_t take(void* self, void* to, std::size_t count);
  static std::ptrdiff_t seek(void* self, std::ptrdiff_t offset, int from);

  ByteView bytes_;
  std::size_t place_ = 0;
  mpg123_handle_struct* decoder_ = nullptr;
  int channels_ = 0;
  std::uint64_t length_ = 0;
};

}  // namespace platform
