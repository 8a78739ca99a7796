#pragma once

#include <cstdint>
#include <memory>
#include <span>

#include "platform/core/callback.h"
#include "platform/scene/painter.h"

namespace platform {

/// The pixels of a picture on the card. They are gone while there is no context; then `restore` brings them
/// back.
class GpuTexture : public std::enable_shared_from_this<GpuTexture> {
 public:
  enum class Use : std::uint8_t { PICTURE, PATTERN, TARGET };  ///< a pattern repeats; a target is drawn into
  GpuTexture(int width, int height, Use use = Use::PICTURE);
  /// The card has no room for it before something is drawn with it; then `fill` brings the pixels.
  GpuTexture(int width, int height, Callback<> fill);
  ~GpuTexture();
  GpuTexture(const GpuTexture&) = delete;

  int width() const { return width_; }
  int height() const { return height_; }
  Use use() const { return use_; }

  /// Red first, alpha not multiplied in. The area is the same in both; without a context nothing happens.
  void upload(std::span<const std::uint8_t> pixels, const PixelRect& area, int pixelsWidth);
  void resize(int width, int height);

  Callback<> restore;
  /// Grows whenever anything is put into any picture.
  static inline unsigned changes = 0;

  // For the card's own code.
  unsigned handle() const;
  unsigned framebuffer() const { return framebuffer_; }
  void needLevels() const;  ///< smaller copies for smooth shrinking, made when first needed
  void create();            ///< once there is a context
  void forget();            ///< the context is gone, and all in it
  bool waits() const { return static_cast<bool>(fill_); }

 private:
  void destroy();
  void fill();

  int width_;
  int height_;
  Use use_;
  unsigned handle_ = 0;
  unsigned framebuffer_ = 0;
  unsigned stencil_ = 0;
  mutable bool levels_ = false;
  Callback<> fill_;
};

}  // namespace platform
