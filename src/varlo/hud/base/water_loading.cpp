/*
 * Draws the strip for loading once, hidden, and then starts and stops its two animations together
 * with its visibility.
 */
#include "varlo/hud/base/water_loading.h"

#include "domain/varlo_statics.h"
#include "qorbin/statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "view/animation/frame_clip.h"
#include "view/text/dynamic_text.h"

namespace varlo {

void WaterLoading::draww() {
  constexpr double UNIT = VarloStatics::ADJUST_MIRSOLEN;
  // The cover cannot be seen, but it extends the component over the whole stage and not just over
  // the strip.
  auto cover = addQuad(Statics::TOTAL_W * UNIT, Statics::TOTAL_H * UNIT, 0x000000, {{ALPHA, 0}});
  auto strip = addComp({{Y, 57 * UNIT}});
  auto plate = strip->addImage("hud_carregando_texture");
  water_ = strip->addMovie("carregandohud", {{Y, plate->height()}, {FPS, 12}});
  ship_ = strip->addMovie("Loading_icon_sk", {{X, 713}, {Y, 12}, {FPS, 12}});
  strip
      ->addDynamicText(400, 54, "loading", true, Fonts::BOOGALOO, Lettering::line(40, Lettering::ON_BLUE),
                       {{H_ALIGN, "left"}, {X, 254}, {Y, 6}})
      ->addSuffix("...");
  strip->x(static_cast<int>(cover->width() - plate->width()) / 2);
  // The component begins hidden and at rest, until `playMe` is called.
  stopMe();
}

void WaterLoading::playMe() {
  // A second call must not start the running animations again.
  if (std::exchange(playing_, true)) return;
  show();
  play(water_, ship_);
}

void WaterLoading::stopMe() {
  playing_ = false;
  hide();
  stopIfPlaying(water_);
  stopIfPlaying(ship_);
}

}  // namespace varlo
