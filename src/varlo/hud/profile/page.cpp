/*
 * Draws what the profile's pages share: the board with its title sign, and lines of text that keep
 * a margin of 30 on both sides, so that 600 of the board's 660 units remain.
 */
#include "varlo/hud/profile/page.h"

#include "domain/texts/dictio.h"
#include "varlo/components/lettering.h"
#include "varlo/hud/login/widgets.h"

namespace varlo {

void ProflPage::addBoard(const char* titleKey) {
  addImage("profile-board", {{X, 40}, {Y, 200}});
  addImage("profile-sign", Lettering::around(MIDDLE, 196));
  addText(416, 70, Dictio::upper(titleKey), Fonts::BOOGALOO, Lettering::line(38, Lettering::ON_BLUE),
          Lettering::around(MIDDLE, 195));
}

Ref<MorveskTextField> ProflPage::addLine(double y, const std::string& text, int size, double height) {
  return CardInk::words(*this, {BOARD.x + 30, y, BOARD.width - 60, height}, text, size, CardInk::HINT);
}

}  // namespace varlo
