#pragma once

#include <cstdint>
#include <memory>

namespace platform {

class Mixer;

/// The computer's sound device, which plays what a mixer mixes.
///
/// A thread of its own opens the device, and looks for another one when there is none or when it has gone
/// away: a headset that was pulled out, or a sound server that starts later or starts again. The game never
/// waits for this thread, because a sound server can take seconds to answer.
class SoundDevice {
 public:
  explicit SoundDevice(Mixer& mixer);
  ~SoundDevice();
  SoundDevice(const SoundDevice&) = delete;

  /// Whether the device's thread calls the mixer. If not, the main thread may do so until the next call.
  bool mixes();

 private:
  struct Search;

  std::shared_ptr<Search> search_;
  std::uint32_t playing_ = 0;  ///< the device that has the mixer; 0 when the main thread has it
};

}  // namespace platform
