#include "platform/sound/mixer.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace platform {

namespace {

// The largest change of volume for each sample. From silence to full volume takes 6 ms, which is slow enough
// to avoid clicks.
constexpr float SLOPE = 1.0f / 256;
// After a loud moment the limiter needs a third of a second to return to normal.
constexpr float RELEASE = 1.0f / 15000;

float nearer(float now, float wanted) { return now + std::clamp(wanted - now, -SLOPE, SLOPE); }

}  // namespace

int Mixer::start(const Samples& samples, std::uint64_t length, Gain gain) {
  for (std::size_t i = 0; i < voices_.size(); ++i) {
    Voice& voice = voices_[i];
    if (voice.state.load(std::memory_order_acquire) != FREE) continue;
    voice.samples = &samples;
    voice.length = length;
    voice.now = gain;
    voice.left = gain.left;
    voice.right = gain.right;
    voice.played = 0;
    voice.state.store(PLAYING, std::memory_order_release);
    return static_cast<int>(i);
  }
  return -1;
}

void Mixer::gain(int voice, Gain gain) {
  voices_[at(voice)].left.store(gain.left, std::memory_order_relaxed);
  voices_[at(voice)].right.store(gain.right, std::memory_order_relaxed);
}

void Mixer::stop(int voice) {
  // Stopping a sound that has already ended has no effect.
  State playing = PLAYING;
  voices_[at(voice)].state.compare_exchange_strong(playing, STOPPING);
}

void Mixer::mix(float* out, std::size_t count) {
  std::fill_n(out, 2 * count, 0.0f);
  for (Voice& voice : voices_) {
    State state = voice.state.load(std::memory_order_acquire);
    if (state == PLAYING || state == STOPPING) add(voice, out, count, state == STOPPING);
  }
  limit(out, count);
}

void Mixer::skip(std::uint64_t count) {
  for (Voice& voice : voices_) {
    State state = voice.state.load(std::memory_order_acquire);
    if (state != PLAYING && state != STOPPING) continue;
    voice.played += std::min(count, voice.length - voice.played);
    if (state == STOPPING || voice.played == voice.length)
      voice.state.store(ENDED, std::memory_order_release);
  }
}

void Mixer::add(Voice& voice, float* out, std::size_t count, bool stopping) {
  const Samples& samples = *voice.samples;
  Gain wanted = stopping ? Gain{0, 0} : Gain{voice.left, voice.right};
  std::uint64_t played = voice.played.load(std::memory_order_relaxed);
  while (count > 0 && played < voice.length) {
    std::uint64_t there = samples.written.load(std::memory_order_acquire);
    if (samples.use == Samples::WHOLE && there == samples.room)
      // the sound is completely decoded, so its repetitions can be read from the same samples
      there = voice.length;
    std::size_t index = played % samples.room;
    std::size_t run = std::min({std::uint64_t(count), std::uint64_t(samples.room - index),
                                voice.length - played, there - std::min(there, played)});
    // The next sample has not been decoded yet. The rest of this output buffer stays silent, and the next
    // buffer begins with that sample.
    if (run == 0) break;
    addRun(voice, &samples.data[index * samples.channels], out, run, wanted);
    played += run;
    out += 2 * run;
    count -= run;
  }
  voice.played.store(played, std::memory_order_release);
  bool silent = voice.now.left == 0 && voice.now.right == 0;
  if (played == voice.length || (stopping && (silent || count > 0))) {
    voice.state.store(ENDED, std::memory_order_release);
  }
}

void Mixer::addRun(Voice& voice, const std::int16_t* from, float* out, std::size_t count, Gain wanted) {
  constexpr float scale = 1.0f / 32768;
  std::size_t channels = voice.samples->channels, right = channels - 1;
  Gain now = voice.now;
  for (; count > 0 && (now.left != wanted.left || now.right != wanted.right);
       --count, from += channels, out += 2) {
    now = {nearer(now.left, wanted.left), nearer(now.right, wanted.right)};
    out[0] += static_cast<float>(from[0]) * scale * now.left;
    out[1] += static_cast<float>(from[right]) * scale * now.right;
  }
  voice.now = now;
  now = {now.left * scale, now.right * scale};
  for (std::size_t i = 0; i < count; ++i) {
    out[2 * i] += static_cast<float>(from[i * channels]) * now.left;
    out[2 * i + 1] += static_cast<float>(from[i * channels + right]) * now.right;
  }
}

void Mixer::limit(float* out, std::size_t count) {
  for (std::size_t i = 0; i < count; ++i, out += 2) {
    float peak = std::max(std::abs(out[0]), std::abs(out[1]));
    limit_ = std::min(1.0f, limit_ + RELEASE);
    if (peak * limit_ > 1) limit_ = 1 / peak;
    if (limit_ == 1) continue;
    out[0] *= limit_;
    out[1] *= limit_;
  }
}

}  // namespace platform
