#pragma once

#include <memory>
#include <vector>

#include "platform/core/singleton.h"
#include "platform/sound/sound.h"

namespace platform {

/// Plays all sounds. It opens the sound device when it is first needed. Without a device there is no sound,
/// but channels still end at the right time.
class Speaker : public Object {
 public:
  static inline Singleton<Speaker> ME;
  static constexpr int RATE = 44100;
  static constexpr int CHANNELS = 32;

  Speaker();
  ~Speaker() override;

  /// Stops all channels, without calling `complete`.
  void stopAll();
  /// The number of playing channels.
  int sounding() const;

 protected:
  struct Silent {};
  explicit Speaker(Silent);
  /// The buffer in which tests record the mixed sound. Null when nothing is recorded.
  virtual std::vector<float>* record() { return nullptr; }

 private:
  friend class Sound;
  friend class SoundChannel;
  struct State;

  Ref<SoundChannel> play(SoundData& sound, int loops, const SoundTransform& transform);
  void stop(SoundChannel& channel);
  void turn();
  void decode();
  void keepTime();

  std::unique_ptr<State> state_;
};

/// For tests. It is silent and uses the program's clock. It can record the sound:
///
///   SilentSpeaker::ME->recording = true;
///   sound->play();
///   clock().pass(0.5);
///   Loop::ME->turn();
///   … SilentSpeaker::ME->heard …
class SilentSpeaker : public Speaker {
 public:
  static inline SingletonAs<SilentSpeaker, Speaker> ME;

  SilentSpeaker() : Speaker(Silent{}) {}
  bool recording = false;    ///< set this before playing
  std::vector<float> heard;  ///< left and right alternate

 private:
  std::vector<float>* record() override { return recording ? &heard : nullptr; }
};

}  // namespace platform
