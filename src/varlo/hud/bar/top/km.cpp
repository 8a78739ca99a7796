/*
 * Draws a level bar whose fill is made at full length and then scaled, so the horizontal scale of
 * `bar_` is itself the stored progress. The setters need the parts that `draww` makes.
 */
#include "varlo/hud/bar/top/km.h"

#include "varlo/assets/fonts.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/sounds/sound_ids.h"
#include "view/sounds/sounds.h"

namespace varlo {

void Km::draww() {
  constexpr int LEFT = 150, TOP = 14, THICK = 18;
  // Leaves 150 on the left for the number and 54 on the right for the flag: a width of 1001 gives
  // a fill of 797.
  const int length = width_ - LEFT - 54;

  touchable(true);  // or presses would reach the tournament's panel, which lies behind it
  addImage("hudkm-base", {{WIDTH, width_}});
  addQuad(length + 4, THICK + 4, 0x0D1636, {{X, LEFT - 2}, {Y, TOP - 2}});
  bar_ = addComp({{X, LEFT}, {Y, TOP}});
  bar_->addChild(RoundQuad::drawGradientQuad(length, THICK, 0xFFE27A, 0xE6A031));
  bar_->scaleX(0);
  addImage("hudkm-flag", {{X, width_ - 46}, {Y, 6}});
  value_ = addText(LEFT - 12, 40, "", Fonts::BOOGALOO, Lettering::line(30, Lettering::CREAM),
                   {{NAME, "level"}, {X, 6}, {Y, 3}});
}

void Km::setLevel(int value) {
  // Writes the text only when the level changes. `level_` starts at 0, so setting 0 first leaves
  // the text empty.
  if (std::exchange(level_, value) != value) value_->text(std::to_string(value) + " KM");
}

void Km::setProgress(double value) { bar_->scaleX(std::clamp(value, 0.0, 1.0)); }

void Km::levelUp(int newMileage) {
  setLevel(newMileage);
  Sounds::ME->setMusicVolume(0);
  Sounds::ME->playFx(SoundID::LEVEL_UP_THEME);
  delayCall2({this, [] { Sounds::ME->playFx(SoundID::LEVEL_UP_FX); }}, 0.4);
}

}  // namespace varlo
