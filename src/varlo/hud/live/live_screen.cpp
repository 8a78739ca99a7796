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
  news_ = content.addComp<TouchableComponent>({{Y, HEADING + 84}});
  VarloEvents::ME->LIVE_READY_EVENT.listen({this, &LiveScreen::addCards});
  addCards();
  addComp<SecondaryScreenBackButton>(
      {{NAME, "backbutton"}, {SCALE, VarloStatics::SCALE_MIRSOLEN()}, {X, 12}, {Y, HEADING}});
}

/// Shows all live cards, and removes the old ones. Called when the page is built, and again when the server
/// has sent the list of features. A link may open the page before the list has arrived.
void LiveScreen::addCards() {
  news_->removeChildren(0, -1, true);
  cards_ = news_->addComp(make<FeatureCardsComp>(FeatureItemsController::ME->createLiveList()));
  cards_->RESIZED.listen({this, &LiveScreen::fitPage});
  fitPage();
}

void LiveScreen::fitPage() { page_->contentHeight(news_->y() + cards_->columnHeight() + 40); }

}  // namespace varlo
