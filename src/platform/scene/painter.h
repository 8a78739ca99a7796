#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "platform/core/geometry.h"

namespace platform {

class Container;
class Damage;
class DisplayObject;
class DrawList;
class DrawOrder;
class GpuTexture;
class Texture;
struct Target;
enum class BlendMode : std::uint8_t;
enum class Stencil : std::uint8_t;

enum class Smoothing : std::uint8_t { NONE, BILINEAR, TRILINEAR };

/// A corner of a quad.
struct Vertex {
  float x = 0;  ///< the corner's place in the object's coordinates
  float y = 0;
  float u = 0;  ///< texture coordinates from `Texture::coords`
  float v = 0;
  std::uint32_t color = 0xFFFFFFFF;  ///< made by `tint`
};

/// Converts a 24-bit colour and an alpha to the graphics card's format: red in the lowest byte, with
/// premultiplied alpha.
constexpr std::uint32_t tint(std::uint32_t rgb, double alpha = 1) {
  auto channel = [&](int shift) {
    return static_cast<std::uint32_t>(static_cast<double>(rgb >> shift & 0xFF) * alpha + 0.5);
  };
  return channel(16) | channel(8) << 8 | channel(0) << 16 |
         static_cast<std::uint32_t>(255 * alpha + 0.5) << 24;
}

/// An area of the window or of a texture, in whole pixels.
struct PixelRect {
  int x = 0;
  int y = 0;
  int width = 0;
  int height = 0;
  bool operator==(const PixelRect&) const = default;
  bool empty() const { return width <= 0 || height <= 0; }
  PixelRect intersected(const PixelRect& other) const;
  /// The smallest rectangle around both.
  PixelRect united(const PixelRect& other) const;
};

/// What an object inherits from its parents.
struct DrawState {
  Matrix matrix;  ///< converts the object's coordinates to the target's pixels
  double alpha = 1;
  BlendMode blendMode{};
  /// how many masks in the stencil cut the object; only pixels within all of them are drawn
  std::uint8_t masks = 0;
  PixelRect clip;
  bool operator==(const DrawState&) const = default;
};

/// Where a container's drawing is in the draw list, counted from the beginning of its parent's drawing. If
/// nothing changes, the next frame copies the drawing from there.
struct KeptDrawing {
  DrawState state;
  std::uint64_t id = 0;      ///< id of this drawing; drawings of children refer to it
  std::uint64_t around = 0;  ///< id of the parent container's drawing, which contains this one
  std::uint32_t first = 0;
  std::uint32_t count = 0;
};

/// Draws display objects. It knows the position of the current object and what it inherits from its parents,
/// so objects use only their own coordinates. Everything is combined to few draw calls.
///
/// The drawing of a container is kept while nothing in it changes. An object that will look different must
/// call `changed()`.
class Painter {
 public:
  Painter();
  ~Painter();

  /// Computes the drawing of a tree; `show` then draws it. Call both for each frame. The matrix converts the
  /// root's coordinates to the target's pixels. Nothing is drawn outside of `clip`.
  void paint(DisplayObject& root, const Matrix& matrix, const PixelRect& clip);
  void show(const Target& target) const;
  /// Draws what several painters have computed, above each other on a background colour, but only where the
  /// target is damaged.
  static void show(std::span<const Painter* const> layers, std::uint32_t background, const Target& target,
                   const Damage& damage);
  /// Adds the places where the frame differs from the last one.
  void compare(Damage& damage) const;
  /// Draws a picture of an object into a texture. `matrix` gives its place there; the object's own position
  /// is ignored.
  static void paintOnce(DisplayObject& object, const Target& target, const Matrix& matrix);
  /// Draws an object as the input for its filter. The object's position, alpha, blend mode and mask are left
  /// out here, and applied to the filtered picture later.
  void paintPicture(DisplayObject& object, const Target& target, const Matrix& matrix, bool once);

  /// Draws a child with its position, alpha, blend mode, mask and filter. Does nothing if it has no visible
  /// area.
  void draw(DisplayObject& object);

  /// Draws quads. Each has four corners: top left, top right, bottom left, bottom right. Without a texture
  /// they only have their colours. One call with many quads is much faster than many calls.
  void quads(const Texture* texture, std::span<const Vertex> corners,
             Smoothing smoothing = Smoothing::BILINEAR);

  /// Converts the current object's coordinates to the target's pixels.
  const Matrix& matrix() const { return state_.matrix; }
  /// The number of draw calls in the last frame.
  int drawCalls() const;

 private:
  /// What is being drawn: a frame of the game, a picture for a filter or a mask, or a picture that is needed
  /// only once.
  enum class Purpose : std::uint8_t { FRAME, PICTURE, ONCE };
  /// The container that is being drawn, or the whole frame. `first` is the index of its first vertex.
  /// `oldFirst` is that index in the last frame, from which unchanged parts are copied.
  struct Around {
    std::uint64_t id = 0;
    std::uint32_t first = 0;
    std::uint64_t oldId = 0;  ///< id of the container's drawing in the last frame; 0 if there is none
    std::uint32_t oldFirst = 0;
  };
  /// What is drawn is visible only within this area: the shape of `mask`, or the rectangle `bounds` when that
  /// is null.
  struct Area {
    DisplayObject* mask;
    Rectangle bounds;
    Matrix matrix;
  };
  void add(const GpuTexture* picture, std::span<const Vertex> corners, Smoothing smoothing);
  void drawSpecial(DisplayObject& object, const DrawState& outside);
  bool drawKept(Container& container);
  void drawMasked(DisplayObject& object, const DrawState& outside, bool renewed);
  void drawFiltered(DisplayObject& object, bool renewed);
  void drawContent(DisplayObject& object);
  void render(DisplayObject& object);
  void within(const Area& area, const std::function<void()>& content);
  void drawStencil(const Area& area, Stencil stencil);
  bool clipTo(const Rectangle& area, const Matrix& matrix);

  DrawState state_;
  Stencil stencil_{};
  Purpose purpose_ = Purpose::FRAME;
  Around around_;
  std::unique_ptr<DrawList> now_;
  std::unique_ptr<DrawList> before_;
  std::unique_ptr<DrawOrder> order_;
  /// The value of `Gpu::contexts` for the last frame. If it has changed since, there is a new graphics
  /// context, and the drawings kept from that frame are not used.
  unsigned context_ = 0;
};

}  // namespace platform
