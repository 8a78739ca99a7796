/*
 * Draws the menu button and replaces its normal picture with a moving bubble when a chat message
 * arrives. The flag newMessage_ joins the parts: showZuvNotifcation sets it, the touch handlers
 * then skip the base class's handling, and reset clears it and brings the normal picture back.
 */
#include "varlo/hud/settings/panel/open_settings_button.h"

#include "varlo/components/lettering.h"
#include "view/animation/frame_clip.h"

namespace varlo {

namespace {

constexpr Point MENU_MIDDLE{45, 38};

}  // namespace

void OpenSettingsButton::draww() {
  name("menu");
  addQuad(110, 96, 0, {{ALPHA, 0}, {X, -10}, {Y, -8}});
  turning_ = addMovie("hudtop-menuon_");
  bubble_ = addImage("menu-ic-zuv", Lettering::around(MENU_MIDDLE.x, MENU_MIDDLE.y), {{VISIBLE, false}});
  ButtonComponent::draww();
}

Ref<Component> OpenSettingsButton::defaultComp() { return createState(createImage("hudtop-menu")); }

Ref<Component> OpenSettingsButton::pressedComp() {
  return createState(
      createImage("hudtop-menu", Lettering::around(45, 42), {{SCALE, 0.96}, {COLOR, 0xDDDDDD}}));
}

void OpenSettingsButton::pressHandler(const Touch* touch) {
  if (!newMessage_) ButtonComponent::pressHandler(touch);
}

void OpenSettingsButton::releaseHandler(const Touch* touch) {
  if (!newMessage_) ButtonComponent::releaseHandler(touch);
}

void OpenSettingsButton::showZuvNotifcation() {
  // Ends a notification that still runs, so a second message starts the movement afresh. It also
  // clears newMessage_, which must therefore be set afterwards.
  reset();
  turn(isEnabled());  // a press that still lasts ends without a release
  newMessage_ = true;
  hide(defaultContainer, pressedContainer);
  playAnima(turning_, 1, {this, [this] { turning_->moveToLastFrame(); }});
  auto [x, y] = MENU_MIDDLE;
  // The bubble appears at 0.2 seconds, shrinks from 0.93 to 0.66, moves one unit up and left, and
  // is back in the middle at 0.8.
  playSteps({
      {0.2, bubble_, {{VISIBLE, true}, {SCALE, 0.93}, {X, x}, {Y, y}}},
      {0.2, 0.4, bubble_, {{SCALE, 0.66}}, "easeOutBack"},
      {0.4, 0.5, bubble_, {{Y, y - 1}}},
      {0.5, 0.6, bubble_, {{X, x - 1}}},
      {0.6, 0.8, bubble_, {{X, x}, {Y, y}}, "easeInOutBounce"},
  });
}

void OpenSettingsButton::reset() {
  newMessage_ = false;
  stopSteps();
  stop(turning_);
  hide(bubble_, pressedContainer);
  show(defaultContainer);
}

}  // namespace varlo
