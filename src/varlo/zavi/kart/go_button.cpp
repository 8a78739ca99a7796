#include "varlo/zavi/kart/go_button.h"

#include "platform/scene/filter.h"
#include "varlo/assets/fonts.h"

namespace varlo::zavi {

void GoButton::draww() {
  ZaviButton::draww();
  assignKeys({40, 13, 108, 32});
  centerPivots();
}

Ref<Component> GoButton::look(const char* plate, std::uint32_t color, std::uint32_t edge, int sunk) {
  auto state = createState(createImage(plate));
  auto word = state->addText(180, 130, "GO!", Fonts::OPENSANS_EXTRA_BOLD,
                             {{FONT_SIZE, 90}, {ITALIC, true}, {COLOR, color}, {RESIZE_OFFSET, true}},
                             {{X, 12}, {Y, 6 + sunk}});
  word->nativeFilters({Filter::glow(edge, 1, 6, 6, 6)});
  return state;
}

void GoButton::idle() {
  playSteps({
      {1.0, 1.3, shared_from_this(), {{SCALE, 1.07}, {REPEAT_COUNT, 6}, {REVERSE, true}}},
      {2.8, {this, &GoButton::idle}},
  });
}

void GoButton::removeIdle() {
  stopSteps();
  scale(1);
}

}  // namespace varlo::zavi
