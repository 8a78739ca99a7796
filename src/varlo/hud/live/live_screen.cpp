/*
 * Builds a page from a gradient, a scroll view with a heading and the column of live cards, and a
 * back button that lies outside the scrolled content. The cards come from the list that the items
 * controller creates, and the scroll height follows the height of their column.
 */
#include "varlo/hud/live/live_screen.h"

#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "qorbin/statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/buttons.h"
#include "varlo/components/lettering.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/hud/live/feature_cards_container.h"

namespace varlo {

void LiveScreen::draww() {
  constexpr int HEADING = 84;
  double width = Statics::TOTAL_W, height = Statics::TOTAL_H;
  addObject(RoundQuad::drawGradientQuad(width, height, 0x1787E0, 0x9ADBFE), {{BLEND_MODE, "none"}});
  page_ = addComp(make<ScrollView>(ScrollSetup{.width = width, .height = height}));
  auto& content = page_->content();
  content.addImage("live_heading", {{Y, HEADING}});
  content.addText(230, 60, Dictio::upper("live"), Fonts::BOOGALOO, Lettering::line(42, Lettering::ON_BLUE),
                  Lettering::around(width / 2, HEADING + 40));
  cards_ =
      content.addComp(make<FeatureCardsComp>([] { return FeatureItemsController::ME->createLiveList(); }),
                      {{Y, HEADING + 84}});
  // RESIZED covers later changes of the column, and the direct call after it sets the height for
  // the start.
  cards_->RESIZED.listen({this, &LiveScreen::fitPage});
  fitPage();
  addComp<SecondaryScreenBackButton>(
      {{NAME, "backbutton"}, {SCALE, VarloStatics::SCALE_MIRSOLEN()}, {X, 12}, {Y, HEADING}});
}

// Leaves 40 units free below the column: it starts at 168 (84 + 84), so a column of 900 gives a
// content height of 1108.
void LiveScreen::fitPage() { page_->contentHeight(cards_->y() + cards_->columnHeight() + 40); }

}  // namespace varlo
