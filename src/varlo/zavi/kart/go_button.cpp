#include "varlo/zavi/kart/go_button.h"

#include "varlo/assets/fonts.h"
#include "varlo/components/play_keys.h"

namespace varlo::zavi {

void GoButton::draww() {
  ZaviButton::draww();
  assignKeys(PLAY_KEYS);
  centerPivots();
}

Ref<Component> GoButton::look(const char* plate, Lettering::Ink ink, int sunk) {
  auto state = createState(createImage(plate));
  state->addText(166, 130, "GO!", Fonts::OPENSANS_EXTRA_BOLD, Lettering::line(90, ink),
                 {{ITALIC, true}, {X, 18}, {Y, 6 + sunk}});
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
