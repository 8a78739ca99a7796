#pragma once

#include <array>
#include <atomic>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace platform {

/// Decoded samples that the program goes on writing while the mixer already reads them. They hold a whole
/// sound, or serve as a ring for one that is too long.
struct Samples {
  enum Use { WHOLE, RING };
  Samples(Use use, int channels, std::size_t room)
      : use(use), channels(static_cast<std::size_t>(channels)), room(room), data(this->channels * room) {}

  const Use use;
  const std::size_t channels;
  const std::size_t room;          ///< in samples a channel, like all counts here
  std::vector<std::int16_t> data;  ///< left and right in turn when there are two channels
  std::atomic<std::uint64_t> written{0};
};

struct Gain {
  float left = 1;
  float right = 1;
};

/// Adds up what sounds. The program starts and stops voices; `mix` runs in the sound device's own thread. It
/// takes no lock and no memory: each voice belongs to one side at a time, and its state says to which.
class Mixer {
 public:
  static constexpr int VOICES = 64;

  // For the program
  /// Plays that many samples from the beginning of the sound, which must stay until the voice is let go.
  /// Answers the voice, or -1.
  int start(const Samples& samples, std::uint64_t length, Gain gain);
  void gain(int voice, Gain gain);
  void stop(int voice);
  bool ended(int voice) const { return voices_[at(voice)].state.load(std::memory_order_acquire) == ENDED; }
  void letGo(int voice) { voices_[at(voice)].state.store(FREE, std::memory_order_relaxed); }
  std::uint64_t played(int voice) const { return voices_[at(voice)].played.load(std::memory_order_acquire); }

  // For the sound device
  /// Left and right in turn.
  void mix(float* out, std::size_t count);
  /// Lets time pass without a sound.
  void skip(std::uint64_t count);

 private:
  enum State { FREE, PLAYING, STOPPING, ENDED };
  struct Voice {
    std::atomic<State> state{FREE};
    std::atomic<float> left{0}, right{0};  // as the program wants it; the mixer goes there without a click
    std::atomic<std::uint64_t> played{0};
    const Samples* samples = nullptr;
    std::uint64_t length = 0;
    Gain now;
  };

  static std::size_t at(int voice) { return static_cast<std::size_t>(voice); }
  static void add(Voice& voice, float* out, std::size_t count, bool stopping);
  static void addRun(Voice& voice, const std::int16_t* from, float* out, std::size_t count, Gain wanted);
  void limit(float* out, std::size_t count);

  std::array<Voice, VOICES> voices_;
  float limit_ = 1;  ///< what the limiter multiplies with at the moment
};

}  // namespace platform
