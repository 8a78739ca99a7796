#pragma once

#include <memory>

#include "platform/sound/mixer.h"
#include "platform/sound/mp3.h"

namespace platform {

/// A sound on its way from its MP3 bytes into samples, a piece a turn.
class Decoding {
 public:
  /// Into room for a whole sound.
  Decoding(std::shared_ptr<const Bytes> mp3, std::shared_ptr<Samples> samples);
  /// Into a ring, over and over, up to that many samples in all.
  Decoding(std::shared_ptr<const Bytes> mp3, std::shared_ptr<Samples> ring, std::uint64_t length);

  /// Decodes up to `most` samples, as far as there is room when so many have been played. Answers whether
  /// that was the end of the sound.
  bool go(std::uint64_t played, std::size_t most);

  const Samples& samples() const { return *samples_; }

 private:
  std::shared_ptr<const Bytes> mp3_;
  std::shared_ptr<Samples> samples_;
  Mp3 decoder_;
  std::uint64_t length_;
  std::uint64_t passLeft_;  ///< until the sound starts again
};

}  // namespace platform
