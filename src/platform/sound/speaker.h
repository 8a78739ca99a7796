#pragma once

#include <memory>
#include <vector>

#include "platform/core/one.h"
#include "platform/sound/sound.h"

namespace platform {

/// Where all sounds come together. It opens the computer's sound device when it is first needed; without one
/// it is silent and keeps time all the same.
class Speaker : public Object {
 public:
  static inline One<Speaker> ME;
  static constexpr int RATE = 44100;
  static constexpr int CHANNELS = 32;

  Speaker();
  ~Speaker() override;

  /// Silences every channel at once. None of them completes.
  void stopAll();
  /// How many channels sound.
  int sounding() const;

 protected:
  struct Silent {};
  explicit Speaker(Silent);
  /// Where a silent speaker writes down what would be heard, left and right in turn; null when nobody wants
  /// it.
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

/// For tests: makes no noise and follows the program's clock. It can keep what would be heard:
///
///   SilentSpeaker::ME->recording = true;
///   sound->play();
///   clock().pass(0.5);
///   Loop::ME->turn();
///   … SilentSpeaker::ME->heard …
class SilentSpeaker : public Speaker {
 public:
  static inline OneOf<SilentSpeaker, Speaker> ME;

  SilentSpeaker() : Speaker(Silent{}) {}
  bool recording = false;    ///< to be set before sounds start
  std::vector<float> heard;  ///< left and right in turn

 private:
  std::vector<float>* record() override { return recording ? &heard : nullptr; }
};

}  // namespace platform
