/*
 * Draws the background, sign and title shared by the marathon's pages, which call this `draww`
 * before adding their own parts.
 */
#include "varlo/hud/missions/marathon/marathon_page.h"

#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"

namespace varlo {

void MarathonPage::draww() {
  addImage("bg_marathon", {{CENTER_PIVOT_X, true}, {X, WIDTH / 2}});
  addImage("marathon_sign", Lettering::around(WIDTH / 2, 166));
  title_ = addText(410, 84, Dictio::upper(titleKey_), Fonts::BOOGALOO,
                   Lettering::line(60, Lettering::ON_GREEN), Lettering::around(WIDTH / 2, 166));
}

// Needs `draww` to have run, because that creates `title_`.
void MarathonPage::title(const std::string& key) { title_->text(Dictio::upper(key)); }

}  // namespace varlo
