/*
 * Builds the lobby as one scrolling page whose length follows its content. `draww` adds the layers
 * from back to front: promenade, planks, the theme's top picture, room tiles, live cards and the
 * theme's bottom picture. `addRooms` leaves the end of the tiles in `roomsEnd_`, which `addNews`
 * and `layOut` build on. `layOut` runs again when the cards change size or the bottom picture
 * arrives, and `decorate` runs again when the theme is configured.
 */
#include "varlo/rooms/lobby/lobby.h"

#include <algorithm>

#include "domain/varlo_statics.h"
#include "platform/particles/particle_system.h"
#include "qorbin/statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/remote_picture.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/features/themes/tematic_controller.h"
#include "varlo/games/levels.h"
#include "varlo/hud/live/feature_cards_container.h"
#include "varlo/hud/live/feature_cards_controller.h"
#include "varlo/navigation/screens.h"
#include "varlo/rooms/lobby/room_tile.h"
#include "view/animation/juggler.h"

namespace varlo {

namespace {
constexpr int PROMENADE_HEIGHT = 720, PLANKS_HEIGHT = 240, HEADING_HEIGHT = 72;
}  // namespace

void Lobby::draww() {
  page_ = addComp(
      make<ScrollView>(ScrollSetup{.width = 1.0 * Statics::TOTAL_W, .height = 1.0 * Statics::TOTAL_H}));
  auto& boardwalk = page_->content();
  boardwalk.addImage("lobby_promenade", {{BLEND_MODE, "none"}});
  planks_ = boardwalk.addComp({{Y, PROMENADE_HEIGHT}});
  top_ = boardwalk.addComp(make<RemotePicture>(Statics::TOTAL_W));
  addRooms();
  addNews();
  bottom_ = boardwalk.addComp(make<RemotePicture>(Statics::TOTAL_W));
  bottom_->arrived = {this, &Lobby::layOut};
  // `layOut` uses the planks, the cards and the bottom picture, so it must come after all of them
  // have been added.
  layOut();
  TematicController::ME->CONFIGURED.listen({this, &Lobby::decorate});
  decorate();
}

void Lobby::addRooms() {
  roomsEnd_ = 70;
  for (const auto* room : Screens::ME->PRIMARY_GAMES) {
    // A room that is skipped leaves no gap, because `roomsEnd_` grows only with a tile. Three
    // tiles of 660 stand at 70, 730 and 1390, and `roomsEnd_` becomes 2050.
    if (!GameLevelsController::playable(*room->gamee)) continue;
    page_->content().addComp(
        make<RoomTile>(room->gamee->normalize()),
        {{X, (Statics::TOTAL_W - RoomTile::WIDTH) / 2}, {Y, roomsEnd_}, {NAME, room->id}});
    roomsEnd_ += RoomTile::HEIGHT;
  }
}

void Lobby::addNews() {
  auto hasCard = [](const FeatureItem& item) { return FeatureCardsController::ME->hasCard(item); };
  news_ = page_->content().addComp<TouchableComponent>({{Y, roomsEnd_}});
  news_->addImage("live_heading");
  news_->addDynamicText(230, 60, "live", true, Fonts::BOOGALOO, Lettering::line(42, Lettering::ON_BLUE),
                        Lettering::around(Statics::TOTAL_W / 2.0, 40));
  cards_ = news_->addComp(
      make<FeatureCardsContainer>([hasCard] { return FeatureItemsController::ME->createLobbyList(hasCard); }),
      {{Y, HEADING_HEIGHT}});
  cards_->RESIZED.listen({this, &Lobby::layOut});
}

void Lobby::layOut() {
  news_->visible(!cards_->cards().empty());
  int end = std::max(Statics::TOTAL_H, roomsEnd_ + HEADING_HEIGHT + cards_->columnHeight() + 130);
  // Continues after the planks that are already there, so repeated calls add only what is lacking.
  // With `end` at 2752 the first call adds nine planks, at 0 to 1920. Planks are not removed when
  // the page gets shorter.
  for (int y = planks_->numChildren() * PLANKS_HEIGHT; PROMENADE_HEIGHT + y < end; y += PLANKS_HEIGHT) {
    planks_->addImage("lobby_planks", {{Y, y}, {BLEND_MODE, "none"}});
  }
  bottom_->y(end - bottom_->height());
  page_->contentHeight(end);
}

void Lobby::decorate() {
  auto& theme = *TematicController::ME;
  // The theme can be configured after the lobby has been closed, and then there is nothing left to
  // decorate.
  if (isDisposed() || !theme.enabled()) return;
  theme.loadTopTematic(top_.get(), {this, [this](Point place) { top_->xy(place); }});
  theme.loadBottomTematic(bottom_.get());
  theme.checkParticles({this, [this](const std::string&, const std::string& description,
                                     const Ref<Texture>& picture) { letFall(description, picture); }});
}

/// Plays the theme's particle effect for some seconds. After that the lobby stands still, to save power.
void Lobby::letFall(const std::string& description, const Ref<Texture>& picture) {
  if (isDisposed()) return;
  auto falling = addObject(make<ParticleSystem>(description, picture), {{EMITTER_X, Statics::TOTAL_W / 2}});
  falling->start(3);
  juggler->add(*falling);
}

}  // namespace varlo
