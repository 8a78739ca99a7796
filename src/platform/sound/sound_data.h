#pragma once

#include <memory>

#include "platform/data/bytes.h"
#include "platform/sound/mixer.h"

namespace platform {

/// Data that all channels of a sound share: the MP3 file until it is decoded, and then the samples. A long
/// sound keeps the file and is decoded each time it is played.
struct SoundData {
  std::shared_ptr<const Bytes> mp3;
  std::shared_ptr<Samples> whole;
  int channels = 0;
  std::uint64_t length = 0;  ///< the sound's length in samples for each channel
};

}  // namespace platform
