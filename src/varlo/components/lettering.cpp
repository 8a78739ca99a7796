/*
 * Builds property lists that give texts a common style. `line` and `lines` differ only in wrapping
 * and share `letteringOf`, where the outline and shadow grow with the font size.
 */
#include "varlo/components/lettering.h"

#include <numbers>

#include "platform/scene/filter.h"

namespace varlo {

namespace {

Props letteringOf(double size, Lettering::Ink ink, bool wrap) {
  Props look{{FONT_SIZE, size}, {COLOR, ink.color}, {WORD_WRAP, wrap}, {AUTO_SCALE, true}};
  // Negative leading pulls the lines together, by 9 at size 36.
  if (wrap) look.push_back({LEADING, -size / 4});
  if (ink.edge) {
    // At size 28 this is 1.5 + 2 = 3.5.
    double width = 1.5 + size / 14;
    look.push_back({NATIVE_FILTERS, Value::List{Filter::dropShadow(size / 18, std::numbers::pi / 2, ink.edge,
                                                                   1, width, width, 8),
                                                Filter::glow(ink.edge, 1, width, width, 8)}});
  }
  return look;
}

}  // namespace

Props Lettering::line(double size, Ink ink) { return letteringOf(size, ink, false); }
Props Lettering::lines(double size, Ink ink) { return letteringOf(size, ink, true); }

Props Lettering::around(double x, double y) { return {{CENTER_PIVOTS, true}, {X, x}, {Y, y}}; }

}  // namespace varlo
