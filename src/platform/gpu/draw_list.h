#pragma once

#include <memory>
#include <span>
#include <vector>

#include "platform/core/memory.h"
#include "platform/scene/display_object.h"
#include "platform/scene/painter.h"

namespace platform {

class GpuTexture;

/// Whether something is drawn normally, or begins or ends the area of a mask.
enum class Stencil : std::uint8_t { SEEN, OPENS, CLOSES };

/// The settings of a draw call. Quads with the same settings can share one.
struct DrawMode {
  const GpuTexture* texture = nullptr;
  /// `NONE` only for a picture that needs no smoothing, because its pixels are as large as those of the target
  Smoothing smoothing{};
  BlendMode blendMode{};
  Stencil stencil{};
  std::uint8_t masks = 0;
  PixelRect clip;
  bool operator==(const DrawMode&) const = default;
};

/// The texture coordinate of a quad without a texture.
constexpr float NO_PICTURE = -10000;

/// The pixels that a quad can touch within an area.
PixelRect touched(const Vertex* quad, const PixelRect& area);
/// Whether a quad is neither turned nor leaning, and shows an upright part of its texture. It may be mirrored.
bool isUpright(const Vertex* quad);

/// Everything that a frame draws, in order: thousands of corners, combined to few draw calls.
class DrawList {
 public:
  struct Batch {
    DrawMode mode;
    /// keeps the texture alive, because `mode` has only a plain pointer to it
    std::shared_ptr<const GpuTexture> texture;
    std::uint32_t first = 0;
    std::uint32_t count = 0;
  };

  std::uint32_t size() const { return size_; }
  const Vertex* corners() const { return corners_.get(); }
  const std::vector<Batch>& batches() const { return batches_; }
  void clear();

  /// Adds `count` corners and returns the first one. The caller must fill them.
  Vertex* add(const DrawMode& mode, std::uint32_t count) {
    if (batches_.empty() || batches_.back().mode != mode) open(mode);
    if (size_ + count > room_) grow(size_ + count);
    Vertex* added = corners_.get() + size_;
    size_ += count;
    batches_.back().count += count;
    return added;
  }
  /// Adds a quad that fills an area. It shows all of the texture, if there is one.
  void fill(const DrawMode& mode, const PixelRect& area, std::uint32_t color = 0xFFFFFFFF);
  /// Appends a copy of a part of another draw list.
  void copy(const DrawList& from, std::uint32_t first, std::uint32_t count);
  /// Appends what is visible in an area when these lists are drawn above each other on a background colour.
  /// Leaves out what something opaque hides.
  void copyVisible(std::span<const DrawList* const> layers, std::uint32_t background, const PixelRect& area);

 private:
  void shorten(std::uint32_t size);
  void open(const DrawMode& mode);
  void grow(std::uint32_t atLeast);

  /// not initialised, because every corner is written before it is used
  std::unique_ptr<Vertex[], Free> corners_;
  std::uint32_t size_ = 0;
  std::uint32_t room_ = 0;
  std::vector<Batch> batches_;
};

}  // namespace platform
