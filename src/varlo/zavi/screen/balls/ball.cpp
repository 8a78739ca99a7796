/*
 * Builds the small numbered balls and the placeholders for extra balls. A ball is drawn once,
 * dressed again each time it is prepared for a draw, and moved to its final layer when it has
 * landed. A placeholder switches between a plain picture, a revealed colour and a star.
 */
#include "varlo/zavi/screen/balls/ball.h"

#include "varlo/assets/fonts.h"
#include "varlo/zavi/rules/card.h"
#include "varlo/zavi/screen/balls/ball_panel.h"
#include "view/gpu_view_utils.h"

namespace varlo::zavi {

void BallContainer::rotation(double value) {
  // Keep the value here as well, because `get` answers ROTATION from it and not from the base
  // class.
  angle_ = value;
  Component::rotation(value);
}

Value BallContainer::get(Key key) const { return key == ROTATION ? Value(angle_) : Component::get(key); }

// --- a small ball

void Ball::draww() {
  auto container = addComp<BallContainer>();
  face_ = container->addImage("sgreenball", {{CENTER_PIVOTS, true}});
  label_ = container->addText(40, 40, "", Fonts::SOURCE_SANS_PRO_BOLD_30,
                              {{FONT_SIZE, 30}, {WORD_WRAP, false}, {CENTER_PIVOTS, true}});
  GpuViewUtils::setText(*label_, number_);
}

void Ball::dress() {
  constexpr std::uint32_t LIGHT = 0xFFFFFF, DARK = 0x444440;
  constexpr std::array DIGITS{LIGHT, LIGHT, DARK, DARK, LIGHT, DARK, BallPanel::PICK_COLOR};
  // A pick overrides the colour of the number. The index is used for both `COLORS` and `DIGITS`,
  // so their order must match: index 2 gives "sblueball" with DARK digits.
  auto face = static_cast<std::size_t>(radov_ ? BallPanel::SPECIAL : ZaviStatics::getColorIndex(number_));
  face_->texture(Picture(std::string("s") + BallPanel::COLORS[face]).texture());
  label_->color(DIGITS[face]);
}

void Ball::settle() {
  if (!futureContainer) throw MorveskError("a ball without a place");
  futureContainer->addChild(shared_from_this());
}

// --- the place of one to come

void BallSilhouette::draww() {
  image_ = addImage("contextraball", {{CENTER_PIVOTS, true}});
  star_ = addImage("contfreeball", {{CENTER_PIVOTS, true}, {Y, -1}, {VISIBLE, false}});
}

void BallSilhouette::state(int value) {
  constexpr std::array PICTURES{"contextraball", "colorgreen",  "colororange", "colorblue",
                                "coloryellow",   "colorpurple", "colorblack"};
  if (value == state_) return;
  // `at` throws for a value outside 0 to 6, before `state_` changes.
  image_->texture(Picture(PICTURES.at(static_cast<std::size_t>(value))).texture());
  state_ = value;
}

void BallSilhouette::reset() {
  state(PLAIN);
  free(false);
}

}  // namespace varlo::zavi
