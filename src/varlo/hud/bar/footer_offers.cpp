/*
 * Builds the offers at the right end of the footer and reacts to their presses. `pick` collects
 * the offers that fit the present conditions and draws one of them. `draww` then lays out the
 * plate, lets the subclass fill it through `dress`, and connects the press to its `onClick`. The
 * links to other apps come from `SinglesOffers`, which is asked again at the press, so an offer
 * keeps no link of its own.
 */
#include "varlo/hud/bar/footer_offers.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "qorbin/log/utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/tutorial_video.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/bar/footer.h"
#include "view/text/dynamic_text.h"

namespace varlo {

Ref<FooterOffer> FooterOffer::pick() {
  auto& offers = SinglesOffers::get();
  std::vector<Ref<FooterOffer>> candidates;
  if (VarloContext::ME->platformServices()->waitingForRate()) candidates.push_back(make<FooterRate>());
  if (offers.lacksCrossApp()) candidates.push_back(make<FooterCross>());
  // This offer has no condition, so the list is never empty and the upper bound below is at least
  // 0. With all four candidates it is 3.
  candidates.push_back(make<FooterHowToPlay>());
  if (!offers.crossGameLink().empty()) candidates.push_back(make<FooterMoreGames>());
  return candidates[static_cast<std::size_t>(
      Utils::randomNumber(0, static_cast<int>(candidates.size()) - 1))];
}

void FooterOffer::draww() {
  SinkingPlate::draww();
  dress();
  CLICK.listen({this, &FooterOffer::onClick});
}

void FooterOffer::dressAsDownload(const char* background, const char* logo, const char* key) {
  addImage(background);
  addImage(logo, {{X, 12}, {Y, 10}});
  addDynamicText(212, 42, key, true, Fonts::PTSANS_BOLD, Lettering::lines(20, Lettering::ON_BLUE),
                 {{X, 118}, {Y, 6}});
  addImage("cross_bottomhud_bt", {{SCALE_X, 1.4}, {SCALE_Y, 0.85}, {X, 136}, {Y, 46}});
  addDynamicText(164, 32, "downloadfree", true, Fonts::PTSANS_BOLD, Lettering::lines(16, Lettering::ON_GREEN),
                 {{X, 142}, {Y, 46}});
}

// --- the four

void FooterRate::dress() {
  addImage("cross_bottomhud_bg");
  addImage("rating_heart", {{X, 36}, {Y, 15}});
  addImage("rating_stars", {{SCALE, 0.62}, {X, 14}, {Y, 60}});
  addDynamicText(220, 38, "singlesrate0", true, Fonts::PTSANS_BOLD, Lettering::line(24, Lettering::ON_BLUE),
                 {{X, 108}, {Y, 12}});
  addDynamicText(220, 34, "singlesrate1", true, Fonts::PTSANS_BOLD, Lettering::line(17, {0xFFEEAC, 0x142250}),
                 {{X, 108}, {Y, 45}});
}

void FooterRate::onClick() { SinglesFooterController::ME->rateClick(); }

void FooterCross::onClick() { navigator()->navigateTo(SinglesOffers::get().crossAppLink()); }

void FooterMoreGames::onClick() {
  // Blocks a second press while the first is handled. `FooterLevel::enableMoreGames` can enable
  // the offer again.
  disable();
  auto& offers = SinglesOffers::get();
  // Takes its own copy, so the text does not depend on the pool that is cleared at the end.
  std::string link = offers.crossGameLink();
  if (link.empty()) throw MorveskError("NO GAMES TO PROMOTED");
  navigator()->navigateTo(link);
  offers.clearPool();
}

void FooterHowToPlay::dress() {
  addImage("cross_bottomhud_bg");
  addImage("how_to_play", {{X, 18}, {Y, 14}});
  addDynamicText(236, 70, "singleshoutoplay", true, Fonts::PTSANS_BOLD,
                 Lettering::line(28, Lettering::ON_BLUE), {{X, 88}, {Y, 10}});
}

void FooterHowToPlay::onClick() {
  // Only the video sends the event; the help page returns before it.
  if (!YoutubeTutorial::available()) return SinglesOffers::get().showHelp();
  YoutubeTutorial::openVideoTutorial();
  VarloGameEvents::VIDEO_TUTORIAL.dispatch();
}

}  // namespace varlo
