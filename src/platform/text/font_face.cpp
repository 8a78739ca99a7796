/*
 * Opens one face of a font file in two libraries, FreeType for outlines and HarfBuzz for shaping.
 * Both read the same bytes without copying them, so `owner_` must keep these alive. `shape` turns
 * a text into glyph numbers and positions in multiples of the font size, and `draw` turns such a
 * number into a picture at a given pixel size, blurred if wanted. Both are const, yet they reuse
 * the face's buffer and glyph slot, so calls on one face must not overlap in several threads.
 */
#include "platform/text/font_face.h"

#include <algorithm>
#include <cmath>

#include <ft2build.h>
#include <hb-ot.h>
#include <hb.h>

#include FT_FREETYPE_H
#include FT_FONT_FORMATS_H
#include FT_OUTLINE_H
#include FT_TRUETYPE_TABLES_H

#include "platform/core/error.h"

namespace platform {

namespace {

// Starts the library at the first call and shares it between all faces. If the start fails, the
// static object stays unmade and the next call tries again.
FT_Library freetype() {
  static struct Library {
    Library() {
      if (FT_Init_FreeType(&handle)) throw Error("no font library");
    }
    ~Library() { FT_Done_FreeType(handle); }
    FT_Library handle = nullptr;
  } library;
  return library.handle;
}

/// Blurs the rows or the columns of a picture. Each pixel becomes the average of a range of `width` pixels
/// with itself in the middle. `width` need not be a whole number. In `pixels`, neighbours in a line are
/// `step` entries apart, and the lines begin `lineStep` entries apart.
void blurLines(std::vector<float>& pixels, int lines, int lineStep, int length, int step, double width) {
  if (width <= 1) return;
  // A width of 4 gives a radius of 1.5, so `whole` is 1 and `edge` 0.5. The weights 0.5 + 1 + 1 +
  // 1 + 0.5 add up to 4, and `scale` brings them back to 1.
  double radius = (width - 1) / 2;
  int whole = static_cast<int>(radius);
  auto edge = static_cast<float>(radius - whole);
  auto scale = static_cast<float>(1 / width);
  // A copy of the line, since averages written to `pixels` must not flow into later ones. The
  // zeros at both ends stand for empty pixels outside the picture and let the window run past it
  // without checks.
  std::vector<float> line(static_cast<std::size_t>(length + 2 * whole + 3));
  int before = whole + 1;
  for (int i = 0; i < lines; ++i) {
    float* start = &pixels[static_cast<std::size_t>(i) * static_cast<std::size_t>(lineStep)];
    for (int x = 0; x < length; ++x) line[static_cast<std::size_t>(before + x)] = start[x * step];
    // The sum of the pixels that lie wholly within the blur's width. The pixel at each end lies within it
    // only in part, and is added separately.
    float sum = 0;
    // Leaves out the last pixel of the first window, because the loop below adds `at[whole]`
    // before each use and drops `at[-whole]` after it.
    for (int x = -whole; x < whole; ++x) sum += line[static_cast<std::size_t>(before + x)];
    for (int x = 0; x < length; ++x) {
      const float* at = &line[static_cast<std::size_t>(before + x)];
      sum += at[whole];
      start[x * step] = (sum + edge * (at[-whole - 1] + at[whole + 1])) * scale;
      sum -= at[-whole];
    }
  }
}

/// Makes the glow or shadow of a letter.
GlyphPicture softened(const GlyphPicture& letter, const GlyphCut& cut) {
  // Blur twice with half of the width. Blurring once with the whole width would reach as far, but look
  // square.
  double x = std::max(1.0, 1 + cut.blurX / 2.0), y = std::max(1.0, 1 + cut.blurY / 2.0);
  // The margin holds what two passes can spread. A `blurX` of 4 makes `x` 3, so each pass reaches
  // 1 pixel and both reach 2, within a margin of 3.
  int marginX = static_cast<int>(std::ceil(x)), marginY = static_cast<int>(std::ceil(y));
  GlyphPicture soft;
  soft.left = letter.left - marginX;
  soft.top = letter.top - marginY;
  soft.width = letter.width + 2 * marginX;
  soft.height = letter.height + 2 * marginY;
  std::vector<float> pixels(static_cast<std::size_t>(soft.width) * static_cast<std::size_t>(soft.height));
  for (int row = 0; row < letter.height; ++row) {
    for (int column = 0; column < letter.width; ++column) {
      pixels[static_cast<std::size_t>((row + marginY) * soft.width + column + marginX)] =
          letter.coverage[static_cast<std::size_t>(row * letter.width + column)];
    }
  }
  // Rows first, then columns. For columns the steps swap: neighbours are a whole row apart, and
  // lines begin one entry apart.
  for (int pass = 0; pass < 2; ++pass) {
    blurLines(pixels, soft.height, soft.width, soft.width, 1, x);
    blurLines(pixels, soft.width, 1, soft.height, soft.width, y);
  }
  soft.coverage.resize(pixels.size());
  std::ranges::transform(pixels, soft.coverage.begin(), [&cut](float value) {
    // Adding 0.5 rounds to the nearest value, and the limit stops strong glows from wrapping
    // around: with a strength of 2, 100 becomes 200 but 200 becomes 255.
    return static_cast<std::uint8_t>(std::min(255.0F, value * cut.strength + 0.5F));
  });
  return soft;
}

}  // namespace

struct FontFace::Libraries {
  // Handles can still be null here, because the constructor of FontFace may throw before it has
  // made them all. `libraries_` is declared after `owner_` and so is destroyed first, while the
  // font's bytes still exist.
  ~Libraries() {
    if (buffer) hb_buffer_destroy(buffer);
    if (shaper) hb_font_destroy(shaper);
    if (face) FT_Done_Face(face);
  }
  FT_Face face = nullptr;
  hb_font_t* shaper = nullptr;
  hb_buffer_t* buffer = nullptr;
  double units = 1000;  ///< design units for one em
};

FontFace::FontFace(std::span<const std::uint8_t> file, std::shared_ptr<const void> owner, int number)
    : owner_(std::move(owner)), file_(file), libraries_(std::make_unique<Libraries>()) {
  static std::uint32_t made = 0;
  // Numbers start at 1. A face whose construction fails below still uses one up.
  id_ = ++made;
  auto& l = *libraries_;
  // The order matters: `l.face` may be read only after the load succeeded. Zero units are refused
  // because all measures are divided by them.
  if (FT_New_Memory_Face(freetype(), file_.data(), static_cast<FT_Long>(file_.size()), number, &l.face) ||
      !FT_IS_SCALABLE(l.face) || l.face->units_per_EM == 0) {
    throw Error("these bytes are no font that can be drawn at any size");
  }
  l.units = l.face->units_per_EM;
  ascent_ = l.face->ascender / l.units;
  // Font files measure upwards from the base line, so depths below it are negative there and
  // change their sign here.
  descent_ = -l.face->descender / l.units;
  underlinePosition_ = -l.face->underline_position / l.units;
  underlineThickness_ = std::max(l.face->underline_thickness / l.units, 0.03);
  const auto* os2 = static_cast<const TT_OS2*>(FT_Get_Sfnt_Table(l.face, FT_SFNT_OS2));
  // The upper half of the number chooses one of the styles of a variable font, beginning with 1. Only its name
  // tells whether it is bold.
  int variant = number >> 16;
  style_ = l.face->style_name ? l.face->style_name : "Regular";
  bold_ = (l.face->style_flags & FT_STYLE_FLAG_BOLD) || (os2 && os2->usWeightClass >= 600) ||
          (variant && style_.find("Bold") != style_.npos);
  italic_ = l.face->style_flags & FT_STYLE_FLAG_ITALIC;
  type_ = FT_Get_Font_Format(l.face);

  hb_blob_t* blob =
      hb_blob_create(reinterpret_cast<const char*>(file_.data()), static_cast<unsigned>(file_.size()),
                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
  // FreeType took the whole number, but HarfBuzz wants its halves separately. For 0x20001, the
  // lower half picks face 1, and `variant` is 2, which is instance 1 for HarfBuzz because it
  // counts from 0.
  hb_face_t* face = hb_face_create(blob, static_cast<unsigned>(number & 0xFFFF));
  l.shaper = hb_font_create(face);
  if (variant) hb_font_set_var_named_instance(l.shaper, static_cast<unsigned>(variant - 1));
  hb_ot_font_set_funcs(l.shaper);
  l.buffer = hb_buffer_create();
  // The shaper holds its own references to the face and the blob, so this gives up only the local
  // ones.
  hb_face_destroy(face);
  hb_blob_destroy(blob);
}

FontFace::~FontFace() = default;

// Index 0 is the glyph for missing characters.
bool FontFace::has(char32_t character) const { return FT_Get_Char_Index(libraries_->face, character) != 0; }

const std::vector<FontFace::Glyph>& FontFace::shape(std::u32string_view text, bool ligatures) const {
  auto& l = *libraries_;
  hb_buffer_clear_contents(l.buffer);
  hb_buffer_add_utf32(l.buffer, reinterpret_cast<const std::uint32_t*>(text.data()),
                      static_cast<int>(text.size()), 0, static_cast<int>(text.size()));
  // Script and direction are guessed once for the whole buffer, so a text that mixes directions
  // must be split beforehand. Right-to-left text yields its glyphs from left to right, with
  // falling character indexes.
  hb_buffer_guess_segment_properties(l.buffer);
  static constexpr hb_feature_t NO_LIGATURES[] = {
      {HB_TAG('l', 'i', 'g', 'a'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END},
      {HB_TAG('c', 'l', 'i', 'g'), 0, HB_FEATURE_GLOBAL_START, HB_FEATURE_GLOBAL_END}};
  hb_shape(l.shaper, l.buffer, NO_LIGATURES, ligatures ? 0 : 2);

  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(l.buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(l.buffer, &count);
  auto em = static_cast<float>(1 / l.units);
  shaped_.resize(count);
  for (unsigned i = 0; i < count; ++i) {
    // The shaper's scale is left at its default, so positions arrive in design units: 1024 of 2048
    // becomes 0.5. HarfBuzz counts y upwards, hence the minus.
    shaped_[i] = {infos[i].codepoint, infos[i].cluster, static_cast<float>(places[i].x_advance) * em,
                  static_cast<float>(places[i].x_offset) * em, static_cast<float>(-places[i].y_offset) * em};
  }
  return shaped_;
}

GlyphPicture FontFace::draw(std::uint32_t glyph, const GlyphCut& cut) const {
  FT_Face face = libraries_->face;
  // Sizes are in 64ths of a point, and at 72 dpi a point is a pixel, so 12.5 pixels become 800.
  // The minimum of 1 matters because FreeType replaces a zero by the other dimension.
  FT_Set_Char_Size(face, std::max(1L, std::lround(cut.width * 64)),
                   std::max(1L, std::lround(cut.height * 64)), 72, 72);
  // Fit the outlines of small letters to the pixels, which makes them sharp. Large letters are sharp without
  // that.
  bool fitted = cut.height < 60 && !cut.slanted;
  if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_BITMAP | (fitted ? FT_LOAD_TARGET_LIGHT : FT_LOAD_NO_HINTING)) ||
      face->glyph->format != FT_GLYPH_FORMAT_OUTLINE) {
    return {};
  }
  FT_Outline& outline = face->glyph->outline;
  if (cut.bold) {
    // At a width of 20 this is 44.8, rounded to 45, or about 0.7 pixels. The height grows by only
    // half as much.
    long stroke = std::lround(cut.width * 64 * BOLDER);
    FT_Outline_EmboldenXY(&outline, stroke, stroke / 2);
  }
  if (cut.slanted) {
    // The factors are in 16.16 fixed point. 0x3800 is 0.21875, so a point 32 pixels above the base
    // line moves 7 pixels to the right.
    FT_Matrix slant = {0x10000, 0x3800, 0, 0x10000};
    FT_Outline_Transform(&outline, &slant);
  }
  FT_Outline_Translate(&outline, cut.phase * 16, 0);

  FT_BBox box;
  FT_Outline_Get_CBox(&outline, &box);
  // Rounds outwards to whole pixels, so that partly covered edges stay inside. From -10 to 130 in
  // 64ths gives pixels -1 to 3.
  long left = box.xMin >> 6, right = (box.xMax + 63) >> 6, bottom = box.yMin >> 6, top = (box.yMax + 63) >> 6;
  // A space has no outline and ends here with an empty picture. The upper limit bounds the memory
  // for one letter.
  if (right <= left || top <= bottom || right - left > 4096 || top - bottom > 4096) return {};
  // The bitmap begins at the origin, so the outline is moved there, and `left` and `top` remember
  // the shift.
  FT_Outline_Translate(&outline, -left * 64, -bottom * 64);

  GlyphPicture picture;
  picture.left = static_cast<int>(left);
  picture.top = static_cast<int>(-top);
  picture.width = static_cast<int>(right - left);
  picture.height = static_cast<int>(top - bottom);
  picture.coverage.resize(static_cast<std::size_t>(picture.width) * static_cast<std::size_t>(picture.height));
  FT_Bitmap bitmap{};
  bitmap.rows = static_cast<unsigned>(picture.height);
  bitmap.width = static_cast<unsigned>(picture.width);
  // A positive pitch puts the top row first.
  bitmap.pitch = picture.width;
  bitmap.buffer = picture.coverage.data();
  bitmap.num_grays = 256;
  bitmap.pixel_mode = FT_PIXEL_MODE_GRAY;
  if (FT_Outline_Get_Bitmap(freetype(), &outline, &bitmap)) return {};
  return cut.strength > 0 ? softened(picture, cut) : picture;
}

}  // namespace platform
