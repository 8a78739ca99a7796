#pragma once

#include <memory>

#include "platform/sound/mixer.h"
#include "platform/sound/mp3.h"

namespace platform {

/// Decodes an MP3 to samples, a part in each turn of the loop.
class Decoding {
 public:
  /// Decodes a whole sound.
  Decoding(std::shared_ptr<const Bytes> mp3, std::shared_ptr<Samples> samples);
  /// Decodes into a ring buffer and starts the sound again at its end, until `length` samples have been made.
  Decoding(std::shared_ptr<const Bytes> mp3, std::shared_ptr<Samples> ring, std::uint64_t length);

  /// Decodes up to `most` more samples. In a ring buffer, new samples may replace only those that have been
  /// played. `played` tells how many these are. Returns true when nothing is left to decode.
  bool go(std::uint64_t played, std::size_t most);

  const Samples& samples() const { return *samples_; }

 private:
  std::shared_ptr<const Bytes> mp3_;
  std::shared_ptr<Samples> samples_;
  Mp3 decoder_;
  std::uint64_t length_;
  std::uint64_t passLeft_;  ///< how many samples are left until a repeated sound begins again
};

}  // namespace platform
