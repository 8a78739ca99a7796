#pragma once

#include <unordered_map>
#include <vector>

#include "platform/core/geometry.h"
#include "platform/core/singleton.h"
#include "platform/text/font_face.h"

namespace platform {

class Bitmap;
class Texture;

/// Draws letters into shared textures, the pages, so that all texts can be drawn together. Each letter is
/// drawn once for each size.
class GlyphPages : public Object {
 public:
  static inline Singleton<GlyphPages> ME;
  GlyphPages();
  ~GlyphPages() override;

  struct Glyph {
    Ref<Texture> page;  ///< the texture with the letter; null for glyphs without a picture, such as blanks
    /// The upper left corner of the letter's picture, in pixels from the point where the letter is placed.
    /// The picture includes an empty border of one pixel.
    int left = 0;
    int top = 0;
    int width = 0;
    int height = 0;
    Point from;  ///< upper left corner of the letter in the page, as texture coordinates
    Point to;
  };
  /// Returns a letter, and draws it first if it is new. Copy the result to keep it, because later calls may
  /// remove old letters.
  const Glyph& get(const FontFace& face, std::uint32_t glyph, const GlyphCut& cut);
  /// Uploads new letters to the graphics card. Call this before drawing them.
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

  std::vector<std::unique_ptr<Page>> pages_;  ///< the shared textures with the letters, the newest one last
  std::unordered_map<Key, Glyph, Hash> glyphs_;
};

}  // namespace platform
