#pragma once

#include <array>
#include <atomic>
#include <cstddef>
#include <cstdint>
#include <vector>

namespace platform {

/// Decoded samples. The mixer can read them while the program is still writing. They hold a whole sound, or
/// are a ring buffer for a long one.
struct Samples {
  enum Use { WHOLE, RING };
  Samples(Use use, int channels, std::size_t room)
      : use(use), channels(static_cast<std::size_t>(channels)), room(room), data(this->channels * room) {}

  const Use use;
  const std::size_t channels;
  const std::size_t room;          ///< the buffer's size in samples for each channel, like all counts here
  std::vector<std::int16_t> data;  ///< with two channels, left and right alternate
  std::atomic<std::uint64_t> written{0};
};

struct Gain {
  float left = 1;
  float right = 1;
};

/// Mixes all playing sounds. The program starts and stops voices, while `mix` runs in the sound device's
/// thread. There are no locks and no allocations: each voice belongs to one of the two threads at a time, and
/// its state tells to which.
class Mixer {
 public:
  static constexpr int VOICES = 64;

  // Call the functions from `start` to `played` only in the main thread, because they use no locks.

  /// `start` plays the first `length` of the samples. They must exist until the voice is released. Returns
  /// the voice, or -1 when all are in use.
  int start(const Samples& samples, std::uint64_t length, Gain gain);
  void gain(int voice, Gain gain);
  void stop(int voice);
  bool ended(int voice) const { return voices_[at(voice)].state.load(std::memory_order_acquire) == ENDED; }
  void letGo(int voice) { voices_[at(voice)].state.store(FREE, std::memory_order_relaxed); }
  std::uint64_t played(int voice) const { return voices_[at(voice)].played.load(std::memory_order_acquire); }

  // Call `mix` and `skip` only in the sound device's thread, or in the main thread when there is no device.

  /// Mixes all playing sounds into `out`: `count` samples for each side, with left and right alternating.
  void mix(float* out, std::size_t count);
  /// Lets all sounds go on by that many samples without mixing them, for a computer without a sound device.
  void skip(std::uint64_t count);

 private:
  enum State { FREE, PLAYING, STOPPING, ENDED };
  struct Voice {
    std::atomic<State> state{FREE};
    // the wanted volume, which the mixer approaches slowly enough to avoid clicks
    std::atomic<float> left{0}, right{0};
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
  float limit_ = 1;  ///< by what factor the limiter lowers the volume now; 1 when nothing is too loud
};

}  // namespace platform
