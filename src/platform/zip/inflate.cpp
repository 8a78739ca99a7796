/*
 * Lets zlib write into a buffer that doubles when full, up to one byte more than `most`. That byte
 * shows that the output is too long: with 10000 the sizes are 4096, 8192 and 10001.
 */
#include "platform/zip/inflate.h"

#include <algorithm>

#include <zlib.h>

namespace platform {

std::optional<Bytes> inflated(ByteView deflated, std::size_t most) {
  z_stream stream{};
  stream.next_in = const_cast<Bytef*>(deflated.data());
  stream.avail_in = static_cast<uInt>(deflated.size());
  if (inflateInit2(&stream, -MAX_WBITS) != Z_OK) return std::nullopt;
  Bytes bytes;
  int result = Z_OK;
  while (result == Z_OK && stream.total_out <= most) {
    if (stream.total_out == bytes.size())
      bytes.resize(std::min(most + 1, std::max<std::size_t>(4096, 2 * bytes.size())));
    // Set again each round, because `resize` may have moved the buffer.
    stream.next_out = bytes.data() + stream.total_out;
    stream.avail_out = static_cast<uInt>(bytes.size() - stream.total_out);
    result = inflate(&stream, Z_NO_FLUSH);
  }
  bytes.resize(stream.total_out);
  inflateEnd(&stream);
  if (result != Z_STREAM_END || stream.avail_in > 0 || bytes.size() > most) return std::nullopt;
  return bytes;
}

}  // namespace platform
