#pragma once

#include <cstddef>
#include <vector>

#include "platform/files/file.h"
#include "platform/gpu/opacity_map.h"
#include "platform/texture/bitmap.h"

namespace platform {

/// A PNG or JPEG file on its way to the graphics card. Large ones take longer than a frame, so give `unpack` to
/// the `Worker`.
class PictureFile {
 public:
  PictureFile(std::vector<std::uint8_t> bytes);
  /// A file that `unpackAhead` will read.
  explicit PictureFile(File file);

  bool empty() const { return bytes_.empty() && levels_.empty(); }
  /// The size of the picture. 0 by 0 when the file is no picture.
  Bitmap::Size size() const;

  /// Unpacks the pixels, unless that has been done. Returns how many bytes they have. Throws like
  /// `Bitmap::decode`.
  std::size_t unpack();
  /// For the `Worker`: reads the file, unpacks the pixels and gets ready what else takes time, before a
  /// texture is made of them. Only reads the file when `Texture::late` says that the rest can wait.
  std::size_t unpackAhead();
  /// The picture, and a copy of half the size for where it is drawn small.
  /// Their colours are premultiplied, as the graphics card needs them.
  const std::vector<Ref<Bitmap>>& levels() const { return levels_; }
  const OpacityMap& opacity() const { return opacity_; }

 private:
  File file_;
  std::vector<std::uint8_t> bytes_;
  bool drawnInSoftware_;
  std::vector<Ref<Bitmap>> levels_;
  OpacityMap opacity_;
};

/// A copy of half the size. The colours must be premultiplied.
Ref<Bitmap> halfOf(const Bitmap& large);

}  // namespace platform
