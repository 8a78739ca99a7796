#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "platform/core/callback.h"
#include "platform/gpu/opacity_map.h"
#include "platform/scene/painter.h"

namespace platform {

class Bitmap;
class PictureFile;

/// A texture on the graphics card. After the graphics context was lost, `restore` loads the pixels again.
class GpuTexture : public std::enable_shared_from_this<GpuTexture> {
 public:
  /// What the texture is for: a picture, a sheet from a file that has a smaller copy from the beginning, a
  /// pattern that is repeated side by side, or a target that can be drawn into.
  enum class Use : std::uint8_t { PICTURE, SHEET, PATTERN, TARGET };
  GpuTexture(int width, int height, Use use = Use::PICTURE);
  /// Makes a sheet that uses no memory on the graphics card until it is filled, or drawn for the first time.
  /// Then `pixels` uploads its picture.
  GpuTexture(int width, int height, Callback<> pixels);
  ~GpuTexture();
  GpuTexture(const GpuTexture&) = delete;

  int width() const { return width_; }
  int height() const { return height_; }
  Use use() const { return use_; }

  /// Uploads an area. Pixels are red first, without premultiplied alpha. The area has the same place in
  /// `pixels` and in the texture. Does nothing without a graphics context.
  void upload(std::span<const std::uint8_t> pixels, const PixelRect& area, int pixelsWidth);
  /// Uploads a picture that has been unpacked, with its smaller copy. The texture gets its size.
  void upload(const PictureFile& picture);
  void fill();
  void resize(int width, int height);

  Callback<> restore;
  /// How often the content of any texture has changed.
  static inline std::uint64_t changes = 0;
  /// The value of `changes` after this texture's content has last changed. So the window knows which pictures
  /// look different since its last frame.
  std::uint64_t changed() const { return changed_; }
  /// Where uploaded pixels are opaque and where they are empty. Known of all textures only when software draws.
  const OpacityMap& opacity() const { return opacity_; }

  // The functions below are only for the drawing code in `src/platform/gpu/`.
  unsigned handle() const;
  unsigned framebuffer() const { return framebuffer_; }
  void noteChange() const { changed_ = ++changes; }
  /// Makes smaller copies for smooth shrinking, if they do not exist yet. That takes long for a large texture.
  void needLevels() const;
  /// Gets the memory for masks, while this texture's framebuffer is bound. Few pictures have masks.
  void needStencil() const;
  void create();  ///< makes the texture on the graphics card; called when there is a graphics context
  void forget();  ///< forgets the texture's handles; called when the graphics card no longer has the texture
  bool waits() const { return static_cast<bool>(fill_); }

 private:
  void destroy();
  int smallerCopies() const;
  void setLevel(int level, const Bitmap& picture) const;

  int width_;
  int height_;
  Use use_;
  unsigned handle_ = 0;
  unsigned framebuffer_ = 0;
  mutable unsigned stencil_ = 0;
  mutable bool levels_ = false;
  mutable std::uint64_t changed_ = 0;
  Callback<> fill_;
  OpacityMap opacity_;
};

}  // namespace platform
