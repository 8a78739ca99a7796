#pragma once

#include <span>

#include "platform/scene/painter.h"
#include "platform/text/text_layout.h"

namespace platform {

class Filter;
struct GlyphCut;

/// Turns a text layout into quads for the painter. Letters are drawn at their size on the screen. While the
/// text rests, they are aligned with the pixels.
class TextMesh {
 public:
  struct Look {
    double size = 12;  ///< font size
    Point origin;      ///< where the point 0, 0 of the text layout lies in the field
    Rectangle box;
    std::uint32_t color = 0;
    std::span<const Ref<Filter>> filters;
    Ref<BitmapFont> bitmap;
    /// the font that sets the underline's position and thickness; null for no underline
    Ref<FontFace> underline;
    bool border = false;
  };

  /// Builds the rectangles with the letters. `matrix` converts the field's coordinates to pixels. Returns
  /// false while the text is moving; then call this again when it rests, so that the letters become sharp.
  bool build(const TextLayout& layout, const Look& look, const Matrix& matrix);
  bool isFor(const Matrix& matrix) const { return built_ && matrix == matrix_; }
  void draw(Painter& painter, Smoothing smoothing) const;

 private:
  void fitTo(const Matrix& matrix);
  void addLetters(const TextLayout& layout, const Look& look, const Filter* filter);
  void addGlyph(const TextLayout::Letter& letter, Point at, GlyphCut cut, double part, std::uint32_t color);
  void addCharacter(const TextLayout::Letter& letter, Point at, const Look& look, std::uint32_t color);
  void addStrokes(const TextLayout& layout, const Look& look);
  void addStroke(const Rectangle& r, std::uint32_t color);
  void add(const Ref<Texture>& page, const Rectangle& r, Point from, Point to, std::uint32_t color);
  double onPixelX(double x) const;
  double onPixelY(double y) const;

  struct Batch {
    Ref<Texture> page;  ///< the texture with the letters; null for quads with only a colour
    std::vector<Vertex> corners;
  };
  std::vector<Batch> batches_;
  Matrix matrix_;
  bool built_ = false;
  Point scale_;          ///< pixels for one unit
  bool moving_ = false;  ///< the text has moved since its quads were built last
  /// whether the text moves without changing its size or rotation; its letters are then drawn at their exact
  /// size
  bool sliding_ = false;
  bool upright_ = false;
};

}  // namespace platform
