#pragma once

#include <unordered_map>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/core/one.h"
#include "platform/text/font_face.h"

namespace platform {

class Bitmap;
class Texture;

/// Letters as pictures on shared pages, so that all texts are drawn together. A letter is drawn once for each
/// size at which it shows.
class GlyphPages : public Object {
 public:
  static inline One<GlyphPages> ME;
  GlyphPages();
  ~GlyphPages() override;

  struct Glyph {
    Ref<Texture> page;  ///< null for letters without a picture, blanks for one
    int left = 0;  ///< where the picture lies beside the pen, in pixels; it has an empty pixel all around
    int top = 0;
    int width = 0;
    int height = 0;
    Point from;  ///< its corners on the page, as the painter takes them
    Point to;
  };
  /// Whoever keeps the page keeps its letters, also when newer pages have taken its place.
  const Glyph& get(const FontFace& face, std::uint32_t glyph, const GlyphCut& cut);
  /// Brings new letters to the graphics card. Call it before drawing with them.
  void upload();

  int numGlyphs() const { return static_cast<int>(glyphs_.size()); }

 private:
  struct Key {
    std::uint32_t face;
    std::uint32_t glyph;
    GlyphCut cut;
    bool operator==(const Key&) const = default;
  };
  struct Hash {
    std::size_t operator()(const Key& key) const;
  };
  class Page;

  Glyph add(const GlyphPicture& picture);

  std::vector<std::unique_ptr<Page>> pages_;  ///< the newest last
  std::unordered_map<Key, Glyph, Hash> glyphs_;
};

}  // namespace platform
