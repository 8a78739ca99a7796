/*
 * Translates between typed shortcuts and the font's emoticon characters, and draws the panel for
 * picking one. Both directions and the panel walk the same table, EMOTICONS, so the order of its
 * rows decides which shortcut wins and where a cell stands. Several rows may share one character,
 * but just one of them is not hidden, and that row supplies the shortcut on the way back. A pick
 * is reported as the shortcut, not as the character.
 */
#include "varlo/hud/chat/parts/emoticons.h"

#include <vector>

#include "platform/text/styled_text.h"
#include "qorbin/text/text_utils.h"
#include "varlo/hud/chat/parts/chat_layout.h"

namespace varlo {

namespace {

// HIDDEN is false because it fills the field `cell`. Rows that leave it out get the default, true.
constexpr bool EXACT = false, ANY_CASE = true, HIDDEN = false;

/// If two typed shortcuts such as `:)` overlap in a text, the first one in this list becomes an emoticon. The
/// panel for choosing emoticons has the same order.
constexpr EmoticonsZuv EMOTICONS[] = {
    {"(b)", EXACT, 716, HIDDEN},
    {":)", EXACT, 716},
    {":]", EXACT, 716, HIDDEN},
    {";)", EXACT, 702},
    {":P", ANY_CASE, 723},
    {"l-)", EXACT, 711},
    {"-_-", ANY_CASE, 720},
    {":o", ANY_CASE, 709},
    {"^_^", EXACT, 717},
    {":*", EXACT, 718},
    {":'(", EXACT, 719},
    {":(", ANY_CASE, 721, HIDDEN},
    {":/", ANY_CASE, 721, HIDDEN},
    {":<", ANY_CASE, 721, HIDDEN},
    {":s", ANY_CASE, 721},
    {"B|", EXACT, 722},
    {"(zzz)", EXACT, 703},
    {"(v)", EXACT, 713},
    {"(-1)", EXACT, 707},
    {"(y)", ANY_CASE, 708},
    {"(p)", ANY_CASE, 715},
    {":X", EXACT, 705},
    {"<3", ANY_CASE, 710, HIDDEN},
    {"s2", ANY_CASE, 710},
    {"(ok)", EXACT, 712},
    {"(f)", EXACT, 714},
    {"(100)", EXACT, 706},
    {"(t)", ANY_CASE, 704},
    {":D", EXACT, 701},
    {"(cp)", ANY_CASE, 724},
    {"(g)", ANY_CASE, 725},
    {"(c)", ANY_CASE, 726},
    {"[%]D", ANY_CASE, 727},
    {"(hb)", ANY_CASE, 728},
    {"(8)", ANY_CASE, 729},
    {"(l)", ANY_CASE, 730},
    {">P", ANY_CASE, 624, HIDDEN},
    {"(*)", EXACT, 628, HIDDEN},
    {"($)", EXACT, 629, HIDDEN},
    {"(O)", ANY_CASE, 630, HIDDEN},
};

/// Only the letters from A to Z change, so all characters keep their places.
std::string lowerAscii(std::string_view text) {
  std::string lower(text);
  for (char& letter : lower) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  return lower;
}

/// What to look for in a text, and what to put in its place.
struct Search {
  explicit Search(const EmoticonsZuv& row)
      : shortcut(row.anyCase ? lowerAscii(row.shortcut) : row.shortcut),
        anyCase(row.anyCase),
        glyph(row.glyph()) {}

  std::string shortcut;
  bool anyCase;
  std::string glyph;
};

}  // namespace

std::span<const EmoticonsZuv> EmoticonsZuv::emoticonMap() { return EMOTICONS; }

// The character code less 700 is the picture's number, padded to two digits: 716 gives 16. Rows
// with codes below 700 are hidden, so the panel does not ask for their pictures.
std::string EmoticonsZuv::imageTexture() const {
  return "zuvemoticon_" + TextUtils::headWithZeros(2, static_cast<int>(charCode) - 700);
}

std::string EmoticonsZuv::glyph() const { return utf8({&charCode, 1}); }

std::string EmoticonsZuv::convertToChar(std::string text) {
  // Every shortcut contains one of these characters. So a text without them need not be searched for each
  // shortcut.
  if (text.find_first_of("():;-^|<>[2") == text.npos) return text;
  static const std::vector<Search> searches(std::begin(EMOTICONS), std::end(EMOTICONS));
  // The copy has the same length as the text, byte for byte, so a place found in one is valid in
  // the other.
  std::string lower = lowerAscii(text);
  for (const auto& search : searches) {
    const std::string& searched = search.anyCase ? lower : text;
    // Rows run in table order: in ":<3" the row ":<" comes before "<3", so the 3 stays a plain
    // digit. The search goes on from the new glyph, whose bytes are not ASCII and therefore cannot
    // be part of another match.
    for (std::size_t at = 0; (at = searched.find(search.shortcut, at)) != text.npos;) {
      text.replace(at, search.shortcut.size(), search.glyph);
      // Both strings get the same change, or the places would drift apart for later rows.
      lower.replace(at, search.shortcut.size(), search.glyph);
    }
  }
  return text;
}

std::string EmoticonsZuv::convertToShortcut(std::string text) {
  for (const auto& row : EMOTICONS) {
    // Skipping hidden rows makes the result unique. A typed ":]" becomes character 716 and returns
    // as ":)", and "<3" returns as "s2".
    if (row.cell) text = TextUtils::replaceChar(row.glyph(), row.shortcut, text);
  }
  return text;
}

void EmoticonsPanel::draww() {
  constexpr int COLUMNS = 10, CELL = 72;
  int width = ChatLayout::width(), above = ChatLayout::height();
  auto outside =
      addComp<TouchableComponent>({{ENABLED, true}, {RELEASE, {this, [this] { DISMISSED.dispatch(); }}}});
  // The invisible quad starts one stage height above the panel and ends at its upper edge, so it
  // does not cover the cells.
  outside->addQuad(width, above, 0, {{ALPHA, 0}, {Y, -above}});
  auto face = addComp<TouchableComponent>();
  face->addQuad(width, HEIGHT, 0xFFFFFF);
  face->addQuad(width, 2, ChatLayout::RULE);
  int place = 0;
  for (const auto& row : EMOTICONS) {
    if (!row.cell) continue;
    // The handler may keep a reference to the row, because the table is static and outlives the
    // panel.
    Handler pick{this, [this, &row] { PICKED.dispatch(std::string(row.shortcut)); }};
    auto cell =
        face->addComp<TouchableComponent>({{NAME, row.imageTexture()}, {ENABLED, true}, {CLICK, pick}});
    // `place` counts shown rows alone, so hidden ones leave no gaps. Place 13 is column 3 of row
    // 1, at y 85. The 30 shown emoticons fill three rows and end at 229, within HEIGHT; one more
    // would need a fourth row and a higher panel.
    cell->pos((width - COLUMNS * CELL) / 2 + place % COLUMNS * CELL, 13 + place / COLUMNS * CELL);
    cell->addQuad(CELL, CELL, 0, {{ALPHA, 0}});
    cell->addImage(row.imageTexture(), {{CENTER_PIVOTS, true}, {X, CELL / 2}, {Y, CELL / 2}});
    ++place;
  }
}

}  // namespace varlo
