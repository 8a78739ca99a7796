#pragma once

#include <memory>
#include <vector>

#include "platform/core/one.h"
#include "platform/sound/sound.h"

namespace platform {

class Mixer;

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
  int sounding() const;

 protected:
  struct Silent {};
  explicit Speaker(Silent);
  /// Mixes what is due by the clock, where no device asks for it.
  void keepTime();
  /// The samples just mixed, left and right in turn. Only the silent speaker has them.
  virtual void mixed(const std::vector<float>& samples) {}

 private:
  friend class Sound;
  friend class SoundChannel;
  struct State;
  std::unique_ptr<State> state_;
};

/// For tests: makes no noise, follows the program's clock and keeps what was to be heard.
///
///   Speaker::ME.use<SilentSpeaker>();
///   sound->play();
///   clock().pass(0.5);
///   Loop::ME->turn();
///   … SilentSpeaker::ME->heard …
class SilentSpeaker : public Speaker {
 public:
  static inline OneOf<SilentSpeaker, Speaker> ME;

  SilentSpeaker() : Speaker(Silent{}) {}
  std::vector<float> heard;  ///< left and right in turn; tests may clear it

 protected:
  void mixed(const std::vector<float>& samples) override;
};

}  // namespace platform
