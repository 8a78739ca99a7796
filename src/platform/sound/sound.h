#pragma once

#include <memory>
#include <optional>

#include "platform/core/signal.h"
#include "platform/data/bytes.h"

namespace platform {

class File;
struct SoundData;

/// Volume and balance.
struct SoundTransform {
  double volume = 1;  ///< the volume; above 1 amplifies, and a limiter prevents distortion
  double pan = 0;     ///< the side: -1 is full left, 1 full right

  bool operator==(const SoundTransform&) const = default;
};

/// One playing instance of a sound. A channel that was not made by `Sound::play` plays nothing.
class SoundChannel : public Object {
 public:
  /// Called in the main thread when the sound has ended by itself. Not called after `stop`.
  Signal<> complete;

  void stop();
  bool sounding() const { return voice_ >= 0; }
  const SoundTransform& transform() const { return transform_; }
  void transform(const SoundTransform& value);

 private:
  friend class Speaker;
  SoundTransform transform_;
  int voice_ = -1;  ///< the mixer's voice that plays this channel; -1 when the channel has ended
};

/// A sound. It can be played several times at once.
class Sound : public Object {
 public:
  static constexpr int ENDLESS = 2147483647;

  /// Takes the content of an MP3 file. Throws an `Error` when it contains no valid sound.
  explicit Sound(Bytes mp3);
  explicit Sound(const File& mp3);
  ~Sound() override;

  /// Plays the sound from its beginning: once for 0 or 1, otherwise `loops` times without a gap. Null when
  /// all channels are in use. The returned channel need not be kept.
  Ref<SoundChannel> play(int loops = 0, const SoundTransform& transform = {});

  /// The length in seconds, without the silence that the encoder has added.
  double length() const;

 private:
  std::shared_ptr<SoundData> data_;
};

}  // namespace platform
