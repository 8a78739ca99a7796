/*
 * Draws the buttons of the settings panel and changes them later. looks_ holds the key, icon,
 * colour and shape, and look builds the idle or the pressed picture from them. The methods that
 * change the label, icon or lift store the new value and call redrawContainers. A release plays
 * the click sound, and the toggle then also flips its state.
 */
#include "varlo/hud/settings/panel/settings_button.h"

#include "domain/texts/dictio.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/buttons.h"
#include "varlo/components/lettering.h"
#include "varlo/sounds/touch_sounds.h"

namespace varlo {

// --- the family

void SettingsButton::draww() {
  name(looks_.key);
  // The rim is not part of the picture that look builds, so it stays in place while the pressed
  // face sinks by 5.
  if (looks_.type == RECTANGLE) addImage("menu_bt_bot", {{Y, HIGH - 10}});
  ButtonComponent::draww();
}

Ref<Component> SettingsButton::look(bool pressed) const {
  auto look = createComp();
  if (looks_.type == QUAD) {
    drawQuad(*look, pressed);
  } else {
    drawRectangle(*look, pressed);
  }
  return look;
}

void SettingsButton::drawQuad(Component& look, bool pressed) const {
  double middle = look.addImage(pressed ? "menu-btn1hit" : "menu-btn1idle")->width() / 2;
  int sunk = pressed ? 5 : 0;
  if (!looks_.icon.empty()) look.addImage(looks_.icon, Lettering::around(middle, 54 + sunk));
  look.addText(190, 50, Dictio::upper(looks_.key), Fonts::BOOGALOO, Lettering::line(36, {looks_.color, 0}),
               Lettering::around(middle, 118 + sunk));
}

void SettingsButton::drawRectangle(Component& look, bool pressed) const {
  constexpr int MIDDLE = HIGH / 2 - 4;  // middle of the button's surface, without the rim below it
  look.y(pressed ? 5 : 0);
  look.addChild(drawnFace(looks_.face).image());
  look.addImage("menu_bt_top");
  // With neither icon nor arrow the text is WIDE - 48 wide. With both it is WIDE - 194 wide, and
  // its middle lies 33 to the right of the button's middle.
  int left = 24, right = WIDE - 24;
  if (!looks_.icon.empty()) {
    look.addImage(looks_.icon, Lettering::around(76, MIDDLE));
    left = 130;
  }
  if (looks_.arrow) {
    look.addImage("menu-btn_supportarrow", Lettering::around(WIDE - 40, MIDDLE));
    right = WIDE - 64;
  }
  // Less height together with a higher middle keeps the top edge in place: a lift_ of 10 raises
  // the bottom edge by 20.
  look.addText(right - left, 120 - 2 * lift_, Dictio::upper(looks_.key), Fonts::BOOGALOO,
               Lettering::lines(52, {looks_.color, 0}),
               Lettering::around((left + right) / 2.0, MIDDLE - lift_));
}

void SettingsButton::releaseHandler(const Touch* touch) {
  ButtonComponent::releaseHandler(touch);
  TouchSounds::softClick();
}

void SettingsButton::changeLabel(std::string key) {
  looks_.key = std::move(key);
  redrawContainers();
}

void SettingsButton::changeIcon(std::string icon) {
  looks_.icon = std::move(icon);
  redrawContainers();
}

void SettingsButton::liftLabel(int by) {
  // std::exchange returns the old value, so an unchanged lift causes no redraw.
  if (std::exchange(lift_, by) != by) redrawContainers();
}

void SettingsButton::available(bool on) {
  turn(on);
  alpha(on ? 1 : 0.5);
}

// --- the switch

void SettingsToggleButton::setCurrentToggle(bool on) {
  // Changes the switch alone. The player's setting is written by the listeners in Settings.
  toggle_ = on;
  changeIcon(on ? onIcon_ : offIcon_);
}

void SettingsToggleButton::releaseHandler(const Touch* touch) {
  SettingsButton::releaseHandler(touch);
  setCurrentToggle(!toggle_);
}

}  // namespace varlo
