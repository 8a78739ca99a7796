#include "platform/text/glyph_pages.h"

#include <algorithm>
#include <bit>

#include "platform/texture/bitmap.h"
#include "platform/texture/texture.h"

namespace platform {

namespace {

constexpr int WIDTH = 1024;
constexpr int HEIGHT = 1024;
constexpr int GAP = 1;  // an empty pixel around each letter, because smooth scaling also reads the neighbours
constexpr int MOST_PAGES = 8;

}  // namespace

/// A texture into which letters are drawn in rows. Each row has letters of similar height.
class GlyphPages::Page {
 public:
  Page()
      : bitmap_(std::make_shared<Bitmap>(WIDTH, HEIGHT, true, 0)),
        // comes empty, so there is nothing to upload yet
        texture_(RenderTexture::create("TF:glyphs", WIDTH, HEIGHT)) {
    texture_->onRestore({texture_.get(), [bitmap = bitmap_](Texture& lost) { lost.upload(*bitmap); }});
  }

  const Ref<Texture>& texture() const { return texture_; }

  bool place(const GlyphPicture& picture, Glyph& glyph) {
    int width = picture.width + 2 * GAP, height = picture.height + 2 * GAP;
    Row* row = rowFor(width, height);
    if (!row) return false;
    int x = row->end, y = row->top;
    row->end += width;
    auto pixels = bitmap_->pixels();
    for (int i = 0; i < picture.height; ++i) {
      const auto* from = &picture.coverage[static_cast<std::size_t>(i * picture.width)];
      auto* to = &pixels[static_cast<std::size_t>((y + GAP + i) * WIDTH + x + GAP) * 4];
      for (int j = 0; j < picture.width; ++j, to += 4) {
        to[0] = to[1] = to[2] = 0xFF;
        to[3] = from[j];
      }
    }
    left_ = std::min(left_, x);
    top_ = std::min(top_, y);
    right_ = std::max(right_, x + width);
    bottom_ = std::max(bottom_, y + height);

    glyph = {texture_,
             picture.left - GAP,
             picture.top - GAP,
             width,
             height,
             texture_->coords({double(x) / WIDTH, double(y) / HEIGHT}),
             texture_->coords({double(x + width) / WIDTH, double(y + height) / HEIGHT})};
    return true;
  }

  void upload() {
    if (right_ <= left_) return;
    texture_->upload(*bitmap_, left_, top_, right_ - left_, bottom_ - top_);
    left_ = WIDTH;
    top_ = HEIGHT;
    right_ = bottom_ = 0;
  }

 private:
  struct Row {
    int top;
    int height;
    int end;  ///< right end of the letters in the row
  };

  Row* rowFor(int width, int height) {
    Row* best = nullptr;
    for (Row& row : rows_) {
      if (row.height < height || row.end + width > WIDTH) continue;
      if (!best || row.height < best->height) best = &row;
    }
    if (best && best->height <= height + std::max(4, height / 4)) return best;
    int top = rows_.empty() ? 0 : rows_.back().top + rows_.back().height;
    // No row of letters fits well, so begin a new one. Round its height up, so that slightly taller letters
    // of the same font size fit into it, too.
    int step = height > 64 ? 16 : 4;
    int rounded = (height + step - 1) / step * step;
    if (top + rounded > HEIGHT || width > WIDTH) return best;
    return &rows_.emplace_back(Row{top, rounded, 0});
  }

  Ref<Bitmap> bitmap_;
  Ref<Texture> texture_;
  std::vector<Row> rows_;
  /// edges of the area with new letters, which must still be uploaded to the graphics card
  int left_ = WIDTH, top_ = HEIGHT, right_ = 0, bottom_ = 0;
};

GlyphPages::GlyphPages() = default;
GlyphPages::~GlyphPages() = default;

std::size_t GlyphPages::Hash::operator()(const Key& key) const {
  std::uint64_t hash = 0xCBF29CE484222325;
  auto mix = [&hash](std::uint64_t value) { hash = (hash ^ value) * 0x9E3779B97F4A7C15, hash ^= hash >> 32; };
  mix(std::uint64_t(key.face) << 32 | key.glyph);
  mix(std::uint64_t(std::bit_cast<std::uint32_t>(key.cut.width)) << 32 |
      std::bit_cast<std::uint32_t>(key.cut.height));
  mix(std::uint64_t(key.cut.phase) << 2 | std::uint64_t(key.cut.bold) << 1 | std::uint64_t(key.cut.slanted));
  if (key.cut.strength > 0) {
    mix(std::uint64_t(std::bit_cast<std::uint32_t>(key.cut.blurX)) << 32 |
        std::bit_cast<std::uint32_t>(key.cut.blurY));
    mix(std::bit_cast<std::uint32_t>(key.cut.strength));
  }
  return hash;
}

const GlyphPages::Glyph& GlyphPages::get(const FontFace& face, std::uint32_t glyph, const GlyphCut& cut) {
  auto [entry, isNew] = glyphs_.try_emplace({face.id(), glyph, cut});
  // Drawing a new letter may remove old ones from `glyphs_`, but never the new one itself.
  if (isNew) entry->second = add(face.draw(glyph, cut));
  return entry->second;
}

GlyphPages::Glyph GlyphPages::add(const GlyphPicture& picture) {
  Glyph glyph;
  if (picture.width == 0 || picture.width + 2 * GAP > WIDTH || picture.height + 2 * GAP > HEIGHT)
    return glyph;
  for (auto page = pages_.rbegin(); page != pages_.rend(); ++page) {
    if ((*page)->place(picture, glyph)) return glyph;
  }
  if (pages_.size() == MOST_PAGES) {
    pages_.front()->upload();
    std::erase_if(glyphs_,
                  [old = pages_.front()->texture()](const auto& entry) { return entry.second.page == old; });
    pages_.erase(pages_.begin());
  }
  pages_.push_back(std::make_unique<Page>());
  pages_.back()->place(picture, glyph);
  return glyph;
}

void GlyphPages::upload() {
  for (const auto& page : pages_) page->upload();
}

}  // namespace platform
