/*
 * Draws the GO button and moves it: it swells while it can be pressed, and dips when a press has
 * just turned it off.
 */
#include "varlo/zavi/kart/go_button.h"

#include "varlo/assets/fonts.h"
#include "varlo/components/play_keys.h"

namespace varlo::zavi {

void GoButton::draww() {
  ZaviButton::draww();
  assignKeys(PLAY_KEYS);
  // Lets the button grow and shrink around its middle and not from a corner.
  centerPivots();
}

Ref<Component> GoButton::look(const char* plate, Lettering::Ink ink, int sunk) {
  auto state = createState(createImage(plate));
  state->addText(166, 130, "GO!", Fonts::OPENSANS_EXTRA_BOLD, Lettering::line(90, ink),
                 {{ITALIC, true}, {X, 18}, {Y, 6 + sunk}});
  return state;
}

void GoButton::enable() {
  ZaviButton::enable();
  // Earlier steps may have left another size, and the swelling starts from the current one.
  scale(1);
  // A count of 0 repeats without end, until `disable` stops the steps.
  const Props SWELL{{SCALE, 1.07}, {REPEAT_COUNT, 0}, {REVERSE, true}};
  playSteps({{0.1, 0.45, shared_from_this(), SWELL, "easeInOutCubic"}});
}

/// When the player has just pressed the button, it shows the press for a moment before it turns grey.
void GoButton::disable() {
  // Must be read first, because the next call changes the state.
  bool answers = enabled() && pressed();
  ZaviButton::disable();
  stopSteps();
  scale(1);
  if (!answers) return;
  doPress();
  playSteps({
      {0.0, 0.08, shared_from_this(), {{SCALE, 0.92}}},
      {0.15, {this, [this] { ZaviButton::disable(); }}},
      {0.15, 0.4, shared_from_this(), {{SCALE, 1}}, "easeOutBack"},
  });
}

}  // namespace varlo::zavi
