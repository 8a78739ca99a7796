#include "platform/sound/sound_device.h"

#include <chrono>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <utility>

#include <SDL.h>
#include <alsa/asoundlib.h>

#include "platform/sound/mixer.h"
#include "platform/sound/speaker.h"

namespace platform {

namespace {

using namespace std::chrono_literals;

// 35 ms. A buffer of 23 ms runs empty four times as often on a busy computer, and a larger one would delay the
// sound of a press.
constexpr std::uint16_t A_BUFFER = 1536;
constexpr auto BETWEEN_ATTEMPTS = 2s;
// A sound server that starts again needs the sound card. So the game waits for the server that it has played
// with, for this many attempts, before it takes what else there is, which may be the card itself.
constexpr int ATTEMPTS_WITH_THE_SAME = 5;
// A sound server that hangs must not keep the game from ending.
constexpr auto PATIENCE_AT_THE_END = 1s;

/// Ignores messages of the sound library. They appear on computers without a sound card, which is no error.
void keepQuiet(const char*, int, const char*, int, const char*, ...) {}

}  // namespace

/// What the thread and the game share. It outlives the game if the thread still waits for a sound server then.
struct SoundDevice::Search {
  void run();
  bool serve();
  SDL_AudioDeviceID open() const;

  Mixer* mixer;
  std::mutex mutex;
  std::condition_variable changed;
  SDL_AudioDeviceID found = 0;  ///< an open device, until the game has no more use for it
  bool over = false;            ///< the game ends
  bool closed = false;          ///< the thread has closed everything
};

SoundDevice::SoundDevice(Mixer& mixer) : search_(std::make_shared<Search>()) {
  snd_lib_error_set_handler(keepQuiet);
  search_->mixer = &mixer;
  std::thread([search = search_] { search->run(); }).detach();
}

SoundDevice::~SoundDevice() {
  // after this line the device's thread does not touch the mixer any more
  if (playing_) SDL_PauseAudioDevice(playing_, 1);
  std::unique_lock lock(search_->mutex);
  search_->over = true;
  search_->changed.notify_all();
  search_->changed.wait_for(lock, PATIENCE_AT_THE_END, [this] { return search_->closed; });
}

bool SoundDevice::mixes() {
  if (playing_ && SDL_GetAudioDeviceStatus(playing_) != SDL_AUDIO_STOPPED) return true;
  std::lock_guard lock(search_->mutex);
  if (playing_) {
    // even a device that has gone away goes on mixing until it is paused
    SDL_PauseAudioDevice(std::exchange(playing_, 0), 1);
    search_->found = 0;
    search_->changed.notify_all();
  } else if (search_->found) {
    playing_ = search_->found;
    SDL_PauseAudioDevice(playing_, 0);
  }
  return playing_ != 0;
}

void SoundDevice::Search::run() {
  int attempts = 0;
  std::unique_lock lock(mutex);
  while (!over) {
    lock.unlock();
    if (serve()) {
      attempts = ATTEMPTS_WITH_THE_SAME;
    } else if (--attempts <= 0) {
      SDL_AudioQuit();  // the next attempt looks anew which sound systems there are
    }
    lock.lock();
    changed.wait_for(lock, BETWEEN_ATTEMPTS, [this] { return over; });
  }
  lock.unlock();
  SDL_AudioQuit();
  SDL_TLSCleanup();  // frees the message of the thread's last error
  lock.lock();
  closed = true;
  changed.notify_all();
}

/// Opens a device, and closes it when the game has no more use for it. False when there is no device.
bool SoundDevice::Search::serve() {
  // not `SDL_InitSubSystem`, whose counters belong to the main thread
  if (!SDL_GetCurrentAudioDriver() && SDL_AudioInit(nullptr) != 0) return false;
  auto device = open();
  if (!device) return false;
  std::unique_lock lock(mutex);
  found = device;
  changed.wait(lock, [this] { return over || !found; });
  lock.unlock();
  SDL_CloseAudioDevice(device);
  return true;
}

SDL_AudioDeviceID SoundDevice::Search::open() const {
  SDL_AudioSpec wanted{};
  wanted.freq = Speaker::RATE;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = A_BUFFER;
  wanted.userdata = mixer;
  wanted.callback = [](void* mixer, Uint8* out, int size) {
    static_cast<Mixer*>(mixer)->mix(reinterpret_cast<float*>(out),
                                    static_cast<std::size_t>(size) / sizeof(float) / 2);
  };
  return SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
}

}  // namespace platform
