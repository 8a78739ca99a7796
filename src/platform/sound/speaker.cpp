#include "platform/sound/speaker.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "platform/sound/decoding.h"
#include "platform/sound/sound_data.h"
#include "platform/sound/sound_device.h"

namespace platform {

namespace {

// longer sounds are decoded while they play, and not kept in memory
constexpr std::uint64_t LONG_SOUND = 5 * Speaker::RATE / 2;
// how long the program can be busy without a gap in the sound
constexpr std::size_t RING_ROOM = 2 * Speaker::RATE;
// how many samples are decoded in each turn, which takes about 1 ms
constexpr std::size_t A_TURN = Speaker::RATE / 4;
// How many samples of a long sound are decoded before it starts. The program is busiest just after it has
// started a room's music, because it builds the room then.
constexpr std::size_t AHEAD = Speaker::RATE;
constexpr std::size_t A_PART = 1024;  // how many samples are mixed at once for a recording

Gain gainOf(const SoundTransform& transform) {
  double volume = transform.volume > 0 ? std::min(transform.volume, 100.0) : 0;
  double pan = std::isfinite(transform.pan) ? std::clamp(transform.pan, -1.0, 1.0) : 0;
  return {static_cast<float>(volume * std::min(1.0, 1 - pan)),
          static_cast<float>(volume * std::min(1.0, 1 + pan))};
}

}  // namespace

struct Speaker::State {
  struct Playing {
    Ref<SoundChannel> channel;  // the game's handle for the sound; null after a stop, while it fades out
    std::shared_ptr<Samples> samples;
    std::unique_ptr<Decoding> ring;
  };

  Mixer mixer;
  std::array<Playing, Mixer::VOICES> playing;  // the playing sounds, one for each voice of the mixer
  // short sounds whose decoding goes on in the next turns of the main loop
  std::vector<std::unique_ptr<Decoding>> decoding;
  // The time up to which the sound has been mixed. This is used only without a sound device: the time that
  // has passed since then tells how many samples are due.
  double mixedUntil = 0;
  std::unique_ptr<SoundDevice> device;  ///< null when the speaker is silent. It must go before the samples.
};

Speaker::Speaker() : Speaker(Silent{}) { state_->device = std::make_unique<SoundDevice>(state_->mixer); }

Speaker::Speaker(Silent) : state_(std::make_unique<State>()) {
  state_->mixedUntil = DeviceClock::ME->steadySeconds();
  Loop::ME->everyTurn({this, &Speaker::turn});
}

Speaker::~Speaker() { stopAll(); }

void Speaker::stopAll() {
  for (auto& playing : state_->playing) {
    if (playing.channel) stop(*playing.channel);
  }
}

int Speaker::sounding() const {
  return static_cast<int>(
      std::ranges::count_if(state_->playing, [](const auto& one) { return one.channel != nullptr; }));
}

Ref<SoundChannel> Speaker::play(SoundData& sound, int loops, const SoundTransform& transform) {
  if (sounding() >= CHANNELS) return nullptr;
  std::uint64_t length = sound.length * static_cast<std::uint64_t>(std::max(loops, 1));
  State::Playing playing{std::make_shared<SoundChannel>(), sound.whole, nullptr};
  if (sound.length > LONG_SOUND) {
    playing.samples = std::make_shared<Samples>(Samples::RING, sound.channels, RING_ROOM);
    playing.ring = std::make_unique<Decoding>(sound.mp3, playing.samples, length);
    playing.ring->go(0, AHEAD);
  } else if (!sound.whole) {
    playing.samples = sound.whole = std::make_shared<Samples>(Samples::WHOLE, sound.channels, sound.length);
    auto decoding = std::make_unique<Decoding>(std::exchange(sound.mp3, nullptr), sound.whole);
    if (!decoding->go(0, A_TURN)) state_->decoding.push_back(std::move(decoding));
  }
  int voice = state_->mixer.start(*playing.samples, length, gainOf(transform));
  if (voice < 0) return nullptr;
  playing.channel->transform_ = transform;
  playing.channel->voice_ = voice;
  auto& place = state_->playing[static_cast<std::size_t>(voice)];
  place = std::move(playing);
  return place.channel;
}

void Speaker::turn() {
  decode();
  if (state_->device && state_->device->mixes()) {
    state_->mixedUntil = DeviceClock::ME->steadySeconds();
  } else {
    keepTime();
  }
  for (int voice = 0; voice < Mixer::VOICES; ++voice) {
    auto& playing = state_->playing[static_cast<std::size_t>(voice)];
    if (!playing.samples || !state_->mixer.ended(voice)) continue;
    auto channel = std::exchange(playing, {}).channel;
    state_->mixer.letGo(voice);
    if (!channel) continue;
    channel->voice_ = -1;
    channel->complete();
  }
}

void Speaker::decode() {
  std::erase_if(state_->decoding, [](const auto& sound) { return sound->go(0, A_TURN); });
  for (int voice = 0; voice < Mixer::VOICES; ++voice) {
    auto& ring = state_->playing[static_cast<std::size_t>(voice)].ring;
    if (ring) ring->go(state_->mixer.played(voice), A_TURN);
  }
}

void Speaker::keepTime() {
  double now = DeviceClock::ME->steadySeconds();
  auto due = static_cast<std::uint64_t>(std::max(0.0, (now - state_->mixedUntil) * RATE + 0.5));
  state_->mixedUntil += static_cast<double>(due) / RATE;
  auto* heard = record();
  if (!heard) return state_->mixer.skip(due);
  for (; due > 0; decode()) {
    auto count = std::min<std::size_t>(due, A_PART);
    heard->resize(heard->size() + 2 * count);
    state_->mixer.mix(heard->data() + heard->size() - 2 * count, count);
    due -= count;
  }
}

void Speaker::stop(SoundChannel& channel) {
  int voice = std::exchange(channel.voice_, -1);
  state_->mixer.stop(voice);
  // keeps the channel alive until the end of the function, because the reference in `playing` may be the last one
  auto kept = std::move(state_->playing[static_cast<std::size_t>(voice)].channel);
}

void SoundChannel::stop() {
  if (voice_ >= 0) Speaker::ME->stop(*this);
}

void SoundChannel::transform(const SoundTransform& value) {
  transform_ = value;
  if (voice_ >= 0) Speaker::ME->state_->mixer.gain(voice_, gainOf(value));
}

}  // namespace platform
