#pragma once

#include <memory>
#include <optional>

#include "platform/core/signal.h"
#include "platform/data/bytes.h"

namespace platform {

class File;
struct SoundData;

/// How loud, and where between the two loudspeakers.
struct SoundTransform {
  double volume = 1;  ///< above 1 amplifies; a limiter keeps the sum clean
  double pan = 0;     ///< -1 is full left, 1 full right

  bool operator==(const SoundTransform&) const = default;
};

/// One sounding instance of a sound. A channel that was made without one is idle: all its members do nothing.
class SoundChannel : public Object {
 public:
  /// After the end of the last loop, on a turn of the program's loop. A channel that was stopped says
  /// nothing.
  Signal<> complete;

  void stop();
  bool sounding() const { return voice_ >= 0; }
  const SoundTransform& transform() const { return transform_; }
  void transform(const SoundTransform& value);

 private:
  friend class Speaker;
  SoundTransform transform_;
  int voice_ = -1;  ///< its place in the mixer
};

/// A sound that can be played any number of times, also over itself.
class Sound : public Object {
 public:
  static constexpr int ENDLESS = 2147483647;

  /// From the content of an MP3 file. It throws an `Error` when there is no valid sound in it.
  explicit Sound(Bytes mp3);
  explicit Sound(const File& mp3);
  ~Sound() override;

  /// Starts from the beginning: 0 or 1 plays once, n plays n times, without a gap between them. Null when all
  /// channels are in use. The sound goes on when the channel is let go of.
  Ref<SoundChannel> play(int loops = 0, const SoundTransform& transform = {});

  /// In seconds, without the silence that the encoder added.
  double length() const;

 private:
  std::shared_ptr<SoundData> data_;
};

}  // namespace platform
