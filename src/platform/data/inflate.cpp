/*
 * Unpacks into a buffer that doubles from 4096 bytes until the stream ends or the limit is
 * reached.
 */
#include "platform/data/inflate.h"

#include <algorithm>

#include <zlib.h>

namespace platform {

std::optional<Bytes> inflate(ByteView packed, std::size_t limit) {
  z_stream stream{};
  // Negative window bits tell zlib to expect no header or checksum.
  if (inflateInit2(&stream, -MAX_WBITS) != Z_OK) return {};
  stream.next_in = const_cast<Bytef*>(packed.data());
  stream.avail_in = static_cast<uInt>(packed.size());

  Bytes unpacked;
  int state = Z_OK;
  while (state == Z_OK && unpacked.size() < limit) {
    std::size_t done = unpacked.size();
    unpacked.resize(std::min(limit, std::max<std::size_t>(2 * done, 4096)));
    stream.next_out = unpacked.data() + done;
    stream.avail_out = static_cast<uInt>(unpacked.size() - done);
    state = ::inflate(&stream, Z_NO_FLUSH);
    // Cuts off the unwritten tail, so the size is again the number of unpacked bytes.
    unpacked.resize(unpacked.size() - stream.avail_out);
  }
  inflateEnd(&stream);
  if (state != Z_STREAM_END) return {};
  return unpacked;
}

}  // namespace platform
