/*
 * Fills a `Samples` buffer from an MP3 in bounded steps, and announces each step through
 * `written`, the point up to which the mixer may read.
 */
#include "platform/sound/decoding.h"

#include <algorithm>

namespace platform {

Decoding::Decoding(std::shared_ptr<const Bytes> mp3, std::shared_ptr<Samples> samples)
    : Decoding(std::move(mp3), samples, samples->room) {}

Decoding::Decoding(std::shared_ptr<const Bytes> mp3, std::shared_ptr<Samples> ring, std::uint64_t length)
    : mp3_(std::move(mp3)),
      samples_(std::move(ring)),
      decoder_(*mp3_),
      length_(length),
      passLeft_(decoder_.length()) {}

bool Decoding::go(std::uint64_t played, std::size_t most) {
  Samples& to = *samples_;
  std::uint64_t written = to.written.load(std::memory_order_relaxed);
  while (most > 0 && written < length_) {
    if (passLeft_ == 0) {
      decoder_.rewind();
      passLeft_ = decoder_.length();
    }
    std::size_t index = written % to.room;
    // `Mixer::skip` can move `played` past `written`; the inner minimum then frees the whole ring
    // instead of wrapping below zero. With room 88200, 90000 written and 10000 played, 80000
    // samples still wait, so at most 8200 fit.
    std::size_t run = std::min({std::uint64_t(most), std::uint64_t(to.room - index), length_ - written,
                                passLeft_, to.room - (written - std::min(written, played))});
    if (run == 0) break;
    std::int16_t* place = &to.data[index * to.channels];
    std::size_t got = decoder_.read(place, run);
    // if the end of the MP3 is damaged, fill the rest of the sound with silence
    std::fill(place + got * to.channels, place + run * to.channels, 0);
    written += run;
    passLeft_ -= run;
    most -= run;
    // Stored only once the samples are in place, because the mixer's thread reads up to this
    // count.
    to.written.store(written, std::memory_order_release);
  }
  return written == length_;
}

}  // namespace platform
