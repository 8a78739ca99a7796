/*
 * Builds the looks of a green button, each a plate with a text field of its own, and keeps the
 * fields so that `update` can change the word in looks that already exist.
 */
#include "varlo/zavi/common/choice_button.h"

#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"

namespace varlo::zavi {

void ChoiceButton::update(std::string text) {
  text_ = std::move(text);
  for (const auto& label : labels_) label->text(text_);
}

Ref<Component> ChoiceButton::look(const char* plate, int sunk) {
  auto state = createState(createImage(plate));
  auto label =
      state->addText(drawCash ? 60 : 166, 44, text_, Fonts::OPENSANS_EXTRA_BOLD,
                     Lettering::line(24, Lettering::ON_GREEN), {{X, drawCash ? 98 : 12}, {Y, 8 + sunk}});
  // A look made later takes its word from `text_` and needs no `update`.
  labels_.push_back(label);
  if (drawCash) {
    state->addImage("cashin77_sk", {{SMOOTHING, "trilinear"}, {CENTER_PIVOTS, true}, {SCALE, 0.75}},
                    {{X, 72}, {Y, 29 + sunk}});
  }
  return state;
}

}  // namespace varlo::zavi
