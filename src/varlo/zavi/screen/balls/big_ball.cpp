/*
 * Draws the large ball, which shows either a number or a prompt to choose one. Each change goes
 * through `showNumber`, which ends a running prompt before it sets picture, colour and digits. A
 * picked number and the prompt also start the shimmer, and an ordinary number stops it.
 */
#include "varlo/zavi/screen/balls/big_ball.h"

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/zavi/common/particle.h"
#include "varlo/zavi/rules/card.h"
#include "varlo/zavi/screen/balls/ball_panel.h"
#include "view/gpu_view_utils.h"

namespace varlo::zavi {

void BigBall::draww() {
  Props middle{{CENTER_PIVOTS, true}, {Y, -2}}, unseen{{ALPHA, 0}};
  face_ = addImage("exgreenball", {{CENTER_PIVOTS, true}});
  // the shimmer is behind the number, so that the number can be read
  shimmer_ = make<ZaviParticle>("RadovBall", addComp().get());
  label_ = addText(120, 120, "", Fonts::SOURCE_SANS_PRO_BLACK_99,
                   {{FONT_SIZE, MorveskContext::ME->oneHandExtended ? 85 : 99}, {WORD_WRAP, false}}, middle);
  word_ = addText(106, 80, Dictio::upper("chooseANumber"), Fonts::OPENSANS_EXTRA_BOLD,
                  {{FONT_SIZE, 21}, {COLOR, 0xE3732B}, {RESIZE_OFFSET, true}}, middle, unseen);
  symbol_ = addImage("exspecialsimbol", {{CENTER_PIVOTS, true}}, unseen);
}

void BigBall::number(int value) {
  if (value != BLANK) {
    shimmer_->stop();
    return showNumber(value, ZaviStatics::getColorIndex(value), 0xFFFFFF);
  }
  // The order matters: `setSpecialNumber` leads to `showNumber`, which shows the label and stops
  // the prompt.
  setSpecialNumber(BLANK);
  hide(label_);
  prompt(true);
}

void BigBall::setSpecialNumber(int value) {
  showNumber(value, BallPanel::SPECIAL, BallPanel::PICK_COLOR);
  shimmer_->start();
}

void BigBall::showNumber(int value, int face, std::uint32_t color) {
  number_ = value;
  stopPrompt();
  face_->texture(Picture(std::string("ex") + BallPanel::COLORS.at(static_cast<std::size_t>(face))).texture());
  label_->color(color);
  // For BLANK the old digits stay in the label, so `number` hides it afterwards.
  if (value != BLANK) GpuViewUtils::setText(*label_, value);
  show(label_);
}

void BigBall::prompt(bool withSymbol) {
  // The last step calls this function again after 2 seconds with the other picture, until
  // `stopPrompt` drops the steps.
  playSteps({{0, 0.3, symbol_, {{ALPHA, withSymbol ? 1 : 0}}},
             {0, 0.3, word_, {{ALPHA, withSymbol ? 0 : 1}}},
             {2, {this, [this, withSymbol] { prompt(!withSymbol); }}}});
}

void BigBall::stopPrompt() {
  stopSteps();
  // A fade may have been cut off halfway, so make both invisible here.
  symbol_->alpha(0);
  word_->alpha(0);
}

void BigBall::dispose() {
  // Release the particles first, because they were made with a raw pointer to a child component.
  shimmer_.reset();
  BallContainer::dispose();
}

}  // namespace varlo::zavi
