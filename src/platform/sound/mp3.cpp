/*
 * Decodes an MP3 from bytes in memory with mpg123. The constructor opens and scans the stream
 * first, which gives the channels and the length that callers size their buffers by. After that
 * `read` and `rewind` move through the sound, while mpg123 fetches its input through `take` and
 * `seek`, which share the position `place_`.
 */
#include "platform/sound/mp3.h"

#include <algorithm>
#include <cstdio>

#include <mpg123.h>

#include "platform/core/error.h"
#include "platform/sound/speaker.h"

namespace platform {

namespace {

void setUp(mpg123_handle* decoder) {
  mpg123_param(decoder, MPG123_ADD_FLAGS, MPG123_GAPLESS | MPG123_QUIET | MPG123_SKIP_ID3V2, 0);
  mpg123_param(decoder, MPG123_FORCE_RATE, Speaker::RATE, 0);
  // Clears the accepted output formats, so that only the one added next remains.
  mpg123_format_none(decoder);
  mpg123_format(decoder, Speaker::RATE, MPG123_MONO | MPG123_STEREO, MPG123_ENC_SIGNED_16);
}

}  // namespace

Mp3::Mp3(ByteView bytes) : bytes_(bytes) {
  decoder_ = mpg123_new(nullptr, nullptr);
  if (!decoder_) throw Error("no decoder for sounds");
  setUp(decoder_);
  mpg123_replace_reader_handle(decoder_, take, seek, nullptr);
  long rate = 0;
  int encoding = 0;
  // mpg123 keeps `this` for its callbacks, so the object must stay at its address. The scan makes
  // the length exact instead of estimated.
  bool valid = mpg123_open_handle(decoder_, this) == MPG123_OK && mpg123_scan(decoder_) == MPG123_OK &&
               mpg123_getformat(decoder_, &rate, &channels_, &encoding) == MPG123_OK;
  auto length = valid ? mpg123_length(decoder_) : -1;
  // A valid file has at most this many samples for each of its bytes. If its header claims more, the file is
  // damaged.
  constexpr std::size_t samplesAByte = 64;
  // Dividing avoids an overflow. For 1000 bytes, 64063 samples pass and 64064 do not.
  if (length < 0 || static_cast<std::size_t>(length) / samplesAByte > bytes.size()) {
    // The destructor does not run when the constructor throws.
    mpg123_delete(decoder_);
    throw Error("no valid sound in these bytes");
  }
  length_ = static_cast<std::uint64_t>(length);
}

Mp3::~Mp3() { mpg123_delete(decoder_); }

std::size_t Mp3::read(std::int16_t* samples, std::size_t count) {
  std::size_t frame = sizeof *samples * static_cast<std::size_t>(channels_);
  std::size_t wanted = count * frame, done = 0;
  while (done < wanted) {
    std::size_t got = 0;
    int result = mpg123_read(decoder_, reinterpret_cast<unsigned char*>(samples) + done, wanted - done, &got);
    done += got;
    // nothing more can be read: this is the end, or the rest is damaged
    if (result != MPG123_OK && result != MPG123_NEW_FORMAT) break;
  }
  return done / frame;
}

void Mp3::rewind() { mpg123_seek(decoder_, 0, SEEK_SET); }

std::ptrdiff_t Mp3::take(void* self, void* to, std::size_t count) {
  auto& mp3 = *static_cast<Mp3*>(self);
  // At the end of the bytes this becomes 0, which mpg123 takes as the end of the file.
  count = std::min(count, mp3.bytes_.size() - mp3.place_);
  std::ranges::copy(mp3.bytes_.subspan(mp3.place_, count), static_cast<std::uint8_t*>(to));
  mp3.place_ += count;
  return static_cast<std::ptrdiff_t>(count);
}

std::ptrdiff_t Mp3::seek(void* self, std::ptrdiff_t offset, int from) {
  auto& mp3 = *static_cast<Mp3*>(self);
  auto size = static_cast<std::ptrdiff_t>(mp3.bytes_.size());
  auto base = from == SEEK_SET ? 0 : from == SEEK_CUR ? static_cast<std::ptrdiff_t>(mp3.place_) : size;
  // The position just after the last byte is allowed, but nothing beyond it, or the subtraction in
  // `take` would wrap.
  if (base + offset < 0 || base + offset > size) return -1;
  mp3.place_ = static_cast<std::size_t>(base + offset);
  return base + offset;
}

}  // namespace platform
