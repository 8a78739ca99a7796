#include "varlo/zavi/common/choice_button.h"

#include "platform/scene/filter.h"
#include "varlo/assets/fonts.h"

namespace varlo::zavi {

void ChoiceButton::update(std::string text) {
  text_ = std::move(text);
  for (const auto& label : labels_) label->text(text_);
}

Ref<Component> ChoiceButton::look(const char* plate, int sunk) {
  auto state = createState(createImage(plate));
  auto label = state->addText(drawCash ? 60 : 166, 44, text_, Fonts::OPENSANS_EXTRA_BOLD,
                              {{FONT_SIZE, fontSize_}, {COLOR, 0xFFFFFF}, {RESIZE_OFFSET, true}},
                              {{X, drawCash ? 98 : 12}, {Y, 8 + sunk}});
  label->nativeFilters({Filter::glow(0x1D5E2A, 1, 4, 4, 6)});
  labels_.push_back(label);
  if (drawCash) {
    state->addImage("cashin77_sk", {{SMOOTHING, "trilinear"}, {CENTER_PIVOTS, true}, {SCALE, 0.75}},
                    {{X, 72}, {Y, 29 + sunk}});
  }
  return state;
}

}  // namespace varlo::zavi
