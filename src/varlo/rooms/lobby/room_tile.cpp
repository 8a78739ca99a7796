#include "varlo/rooms/lobby/room_tile.h"

#include <numbers>

#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "varlo/components/icon_names.h"
#include "varlo/components/lettering.h"
#include "varlo/components/mission_helper.h"
#include "varlo/components/plate_button.h"
#include "varlo/hud/loaders/plovo_loading.h"
#include "varlo/navigation/screens.h"

namespace varlo {

void RoomTile::draww() {
  constexpr double MIDDLE = WIDTH / 2.0, SUN = 116, ROOF = 100;
  rays_ = addImage("lobby_sun_rays", Lettering::around(MIDDLE, SUN));
  addImage("lobby_sun_look", Lettering::around(MIDDLE, SUN));
  smile_ = addImage("lobby_sun_beam", Lettering::around(MIDDLE, SUN));
  addImage("lobby_pavilion_" + lowerCase(game_->id), {{Y, ROOF}});
  addImage(VarloIconNames::getBigGameIconName(game_->id), {{SCALE, 0.56}},
           Lettering::around(MIDDLE, ROOF + 170));
  const char* kind = LoaderLook::of(Screens::ME->resolvePrimaryScreen(*game_)).gameInfo;
  addDynamicText(296, 34, kind, true, Fonts::BOOGALOO, Lettering::line(20, Lettering::NIGHT),
                 Lettering::around(MIDDLE, ROOF + 413));
  addPlayButton();
  CLICK.listen({this, &RoomTile::enter});
  enable();
  beckon();
}

/// Adds the play button. It needs no callback: a click on the button is passed on to the tile, which opens
/// the room.
void RoomTile::addPlayButton() {
  constexpr PlateStyle PLAY{.color = PlateStyle::GREEN, .width = 330, .height = 112, .fontSize = 62};
  play_ = addComp(make<PlateButton>(Dictio::upper("Play"), PLAY), Lettering::around(WIDTH / 2.0, 600),
                  {{NAME, "play"}});
}

/// Plays a short animation that attracts attention, and repeats it every seven seconds.
void RoomTile::beckon() {
  playSteps({
      {0.0, rays_, {{ROTATION, 0}}},
      {0.0, smile_, {{VISIBLE, true}}},
      {0.0, 1.6, rays_, {{ROTATION, std::numbers::pi / 4}}, "easeInOut"},
      {0.3, 0.55, play_, {{SCALE, 1.08}, {REVERSE, true}, {REPEAT_COUNT, 4}}, "easeInOut"},
      {4.5, smile_, {{VISIBLE, false}}},
      {7.0, {this, &RoomTile::beckon}},
  });
}

void RoomTile::enter() { MissionHelper::ME->goToGamee(game_); }

}  // namespace varlo
