/*
 * Supplies the box and the styled texts that popups build on; addBox() has to run before the text
 * functions, which measure their width from the box.
 */
#include "varlo/hud/popups/popup.h"

#include "domain/varlo_statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "view/text/dynamic_text.h"

namespace varlo {

void BoxPopup::addBox(const char* picture) {
  bg = addImageAt(0, picture);
  scale(VarloStatics::SCALE_MIRSOLEN());
}

Ref<MorveskTextField> BoxPopup::addTitle(const std::string& text, int top) {
  // A box 700 wide would leave 700 - 2 * 46 = 608 for the text, with equal margins on both sides.
  return addText(static_cast<int>(bg->width()) - 2 * MARGIN, 64, text, Fonts::RUMPELSTILTSKIN,
                 Lettering::line(44, Lettering::RED), {{NAME, "title"}, {X, MARGIN}, {Y, top}});
}

Ref<MorveskTextField> BoxPopup::addMessage(const std::string& text, int top, int height) {
  return addText(static_cast<int>(bg->width()) - 2 * MARGIN, height, text,
                 FontResolver::resolveFontName(Fonts::PTSANS),
                 {{FONT_SIZE, 34}, {COLOR, 0x19232A}, {AUTO_SCALE, true}},
                 {{NAME, "text"}, {X, MARGIN}, {Y, top}, {TOUCHABLE, false}});
}

}  // namespace varlo
