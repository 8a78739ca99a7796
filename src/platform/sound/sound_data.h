#pragma once

#include <memory>

#include "platform/data/bytes.h"
#include "platform/sound/mixer.h"

namespace platform {

/// What all players of one sound share: its MP3 bytes until they are decoded, then its samples. A long sound
/// keeps the bytes and is decoded anew each time that it plays.
struct SoundData {
  std::shared_ptr<const Bytes> mp3;
  std::shared_ptr<Samples> whole;
  int channels = 0;
  std::uint64_t length = 0;  ///< in samples a channel
};

}  // namespace platform
