#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "platform/core/geometry.h"

namespace platform {

class Container;
class DisplayObject;
class DrawList;
class DrawOrder;
class GpuTexture;
class Texture;
struct Target;
enum class BlendMode : std::uint8_t;
enum class Stencil : std::uint8_t;

enum class Smoothing : std::uint8_t { NONE, BILINEAR, TRILINEAR };

/// One corner of what is drawn.
struct Vertex {
  float x = 0;  ///< in the coordinates of the object that is drawn
  float y = 0;
  float u = 0;  ///< in parts of the whole picture on the card: `Texture::coords` gives them
  float v = 0;
  std::uint32_t color = 0xFFFFFFFF;  ///< made by `tint`
};

/// A colour of 24 bits and an alpha as the card takes them: red in the lowest byte, alpha multiplied in.
constexpr std::uint32_t tint(std::uint32_t rgb, double alpha = 1) {
  auto channel = [&](int shift) {
    return static_cast<std::uint32_t>(static_cast<double>(rgb >> shift & 0xFF) * alpha + 0.5);
  };
  return channel(16) | channel(8) << 8 | channel(0) << 16 |
         static_cast<std::uint32_t>(255 * alpha + 0.5) << 24;
}

/// Whole pixels of a target, inside which is drawn.
struct PixelRect {
  int x = 0;
  int y = 0;
  int width = 0;
  int height = 0;
  bool operator==(const PixelRect&) const = default;
};

/// How an object looks by what is around it.
struct DrawState {
  Matrix matrix;  ///< from the object's coordinates to the pixels of the target
  double alpha = 1;
  BlendMode blendMode{};
  std::uint8_t masks = 0;  ///< how many stencilled masks lie around it
  PixelRect clip;
  bool operator==(const DrawState&) const = default;
};

/// Where a container's drawing lies in that of the container around it, so that the next frame can take it
/// over when nothing in it has changed.
struct KeptDrawing {
  DrawState state;
  std::uint64_t id = 0;      ///< of this drawing; the drawings within refer to it
  std::uint64_t around = 0;  ///< of the drawing that it is a part of
  std::uint32_t first = 0;
  std::uint32_t count = 0;
};

/// What a display object draws itself with. It knows where the object stands and how it looks by what is
/// around it, so a leaf speaks in its own coordinates only, and gathers everything into few draw calls.
///
/// What a container draws is kept while nothing in it changes: a leaf that will look different says so with
/// `changed()`.
class Painter {
 public:
  Painter();
  ~Painter();

  /// Works out how a tree looks, frame after frame; `show` then draws it. The matrix leads from the root's
  /// coordinates to the pixels of the target; nothing outside the clip is drawn.
  void paint(DisplayObject& root, const Matrix& matrix, const PixelRect& clip);
  void show(const Target& target) const;
  /// Whether the last frame looks different from the one before.
  bool differs() const;
  /// Draws an object once, without its place in its parent.
  static void paintOnce(DisplayObject& object, const Target& target, const Matrix& matrix);
  /// Draws what an object shows, without its place and look, for a filter to shade.
  void paintPicture(DisplayObject& object, const Target& target, const Matrix& matrix, bool once);

  /// Draws a child: its place, alpha, blend mode, mask and filter apply. Nothing is drawn of what has no
  /// visible area.
  void draw(DisplayObject& object);

  /// Quads of four corners each: the top ones, left to right, then the bottom ones. Without a texture they
  /// are plainly coloured. One call for many is much faster than many calls.
  void quads(const Texture* texture, std::span<const Vertex> corners,
             Smoothing smoothing = Smoothing::BILINEAR);

  /// From the coordinates of the object that is drawn to the pixels of the target.
  const Matrix& matrix() const { return state_.matrix; }
  double alpha() const { return state_.alpha; }
  BlendMode blendMode() const { return state_.blendMode; }
  /// How many the last frame took.
  int drawCalls() const;

 private:
  /// What becomes of what is drawn: kept for the next frame, kept as a filtered picture, or used once.
  enum class Purpose : std::uint8_t { FRAME, PICTURE, ONCE };
  /// The kept drawing that is under way, and where it lay in the frame before.
  struct Around {
    std::uint64_t id = 0;
    std::uint32_t first = 0;
    std::uint64_t oldId = 0;  ///< 0 when the frame before does not have it
    std::uint32_t oldFirst = 0;
  };
  /// Where something else is seen: inside another object, or inside a rectangle.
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
  unsigned context_ = 0;  ///< the context that what is kept was drawn with
};

}  // namespace platform
