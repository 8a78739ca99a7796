/*
 * Lets the player pick one of five stars and sends the choice to QuiboController. A star calls
 * select(), which stores the rating and enables the button; the button calls send(). The button
 * starts disabled, so the initial 0 in rating_ does not go out as a choice.
 */
#include "varlo/hud/support/quibo_rate_popup.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "varlo/components/lettering.h"
#include "varlo/features/support/quibo_controller.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

void QuiboRatePopup::draww() {
  constexpr int STARS = 5, STEP = 104, LINE = 206;
  addBox("box-reverse");
  addTitle(Dictio::upper("quiboRateTitle"), 70);
  // The stars lie evenly around the middle: with a middle of 300 they stand at 92, 196, 300, 404
  // and 508.
  double middle = bg->width() / 2, first = middle - STEP * (STARS - 1) / 2;
  for (int i = 0; i < STARS; ++i) {
    auto star = addComp<TouchableComponent>({{NAME, std::to_string(i)}, {X, first + i * STEP}, {Y, LINE}},
                                            {{ENABLED, true}, {RELEASE, {this, [this, i] { select(i); }}}});
    Props look{{CENTER_PIVOTS, true}, {SCALE, 1.3}};
    star->addImage("estrelaavaliacaoapagada", look);
    // The lit picture lies over the unlit one, and its index in lit_ equals the star's rating.
    lit_.push_back(star->addImage("estrelaavaliacaoligada", look, {{VISIBLE, false}}));
  }
  auto words = Lettering::line(28, {0x7A4312, 0});
  addText(130, 44, Dictio::upper("Support_eval_0"), Fonts::RUMPELSTILTSKIN, words,
          Lettering::around(first, LINE + 76));
  addText(130, 44, Dictio::upper("Support_eval_2"), Fonts::RUMPELSTILTSKIN, words,
          Lettering::around(2 * middle - first, LINE + 76));
  sendButton_ = addComp(
      make<GenericButton>(Dictio::upper("send"), GenericButton::COLOR_GREEN, GenericButton::SIZE_MEDIUM),
      Lettering::around(middle, 380), {{ENABLED, false}, {CLICK, {this, &QuiboRatePopup::send}}});
}

void QuiboRatePopup::select(int rating) {
  rating_ = rating;
  // Ratings start at 0: the third star gives 2 and lights stars 0, 1 and 2. A lower choice puts
  // the higher stars out again.
  for (int i = 0; const auto& star : lit_) star->visible(i++ <= rating);
  sendButton_->enable();
  TouchSounds::softClick();
}

/// Sends the rating and closes the popup. It also closes when the rating cannot be sent, because there is no
/// other way to close it. The ticket then stays open.
void QuiboRatePopup::send() {
  // The result is kept in a local, so the notice below needs no field of the released popup.
  bool sent = QuiboController::ME->zip(rating_);
  navigator()->releasePopup();
  if (!sent) hud()->getQuiboClientServices()->notifyQuiboUnreachable();
}

}  // namespace varlo
