#pragma once

#include <span>

#include "platform/scene/painter.h"
#include "platform/text/text_layout.h"

namespace platform {

class Filter;
struct GlyphCut;

/// A laid-out text as quads for the painter. Letters are taken at the size at which they show, and stand on the
/// pixels of the screen while the text rests.
class TextMesh {
 public:
  struct Look {
    double size = 12;  ///< of the letters
    Point origin;      ///< of the layout, in the field
    Rectangle box;
    std::uint32_t color = 0;
    std::span<const Ref<Filter>> filters;
    Ref<BitmapFont> bitmap;
    Ref<FontFace> underline;  ///< the face that says how; null for none
    bool border = false;
  };

  /// Builds the quads for an object with that matrix to the pixels. Answers false while the text moves: then it has
  /// to be built once more when it rests.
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
    Ref<Texture> page;  ///< null for plain colours
    std::vector<Vertex> corners;
  };
  std::vector<Batch> batches_;
  Matrix matrix_;
  bool built_ = false;
  Point scale_;           ///< pixels for one unit
  bool moving_ = false;   ///< since it was built last
  bool sliding_ = false;  ///< moving, but neither growing nor turning
  bool upright_ = false;
};

}  // namespace platform
