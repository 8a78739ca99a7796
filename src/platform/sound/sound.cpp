/*
 * Checks and measures an MP3 when it is loaded, and leaves playing to the `Speaker`.
 */
#include "platform/sound/sound.h"

#include "platform/files/file.h"
#include "platform/sound/mp3.h"
#include "platform/sound/sound_data.h"
#include "platform/sound/speaker.h"

namespace platform {

Sound::Sound(Bytes mp3) : data_(std::make_shared<SoundData>()) {
  data_->mp3 = std::make_shared<const Bytes>(std::move(mp3));
  // Reads the shared bytes, not the moved-from parameter, and is gone before anything plays.
  Mp3 decoder(*data_->mp3);
  data_->channels = decoder.channels();
  data_->length = decoder.length();
}

Sound::Sound(const File& mp3) : Sound(mp3.read()) {}

Sound::~Sound() = default;

Ref<SoundChannel> Sound::play(int loops, const SoundTransform& transform) {
  return Speaker::ME->play(*data_, loops, transform);
}

// The decoder resamples to this rate, so 88200 samples are 2 seconds whatever the file's own rate.
double Sound::length() const { return static_cast<double>(data_->length) / Speaker::RATE; }

}  // namespace platform
