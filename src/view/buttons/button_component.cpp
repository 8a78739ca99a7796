/*
 * Stacks the looks of a button as children and shows one of them at a time. `draww` builds the
 * looks and listens for PRESS and RELEASE; a press shows the pressed look, and a release disables
 * or enables the button. `pressed_` tells whether a look must be restored when the finger is
 * lifted elsewhere.
 */
#include "view/buttons/button_component.h"

namespace view {

Ref<Component> ButtonComponent::defaultComp() { throw AbstractError(); }
Ref<Component> ButtonComponent::pressedComp() { throw AbstractError(); }
Ref<Component> ButtonComponent::disabledComp() { throw AbstractError(); }

Ref<Component> ButtonComponent::createState(const Ref<MorveskImage>& image,
                                            const Ref<DisplayObject>& content) {
  auto state = createComp();
  if (image) {
    image->smoothing(Smoothing::TRILINEAR);
    state->addChild(image);
  }
  if (content) state->addChild(content);
  return state;
}

void ButtonComponent::draww() {
  redrawContainers();
  PRESS.listen({this, &ButtonComponent::onPress});
  RELEASE.listen({this, &ButtonComponent::onRelease});
  // `enable` only sets `enabled_` for a toggle, so touches are switched on here. They stay on in
  // the off state, or the button could not be switched back.
  if (switches_.toggleable) TouchableComponent::enable();
  enable();
}

void ButtonComponent::redrawContainers(bool disposeContainers) {
  auto renew = [&](Ref<Component>& container, Ref<Component> look) {
    if (container) {
      // A redraw keeps the state: if the disabled look was showing, its replacement shows too.
      look->visible(container->visible());
      if (disposeContainers) {
        container->dispose();
      } else {
        container->removeFromParent();
      }
    }
    container = std::move(look);
    addChild(container);
    if (switches_.autoFlatten) container->flatten();
  };
  renew(defaultContainer, defaultComp());
  if (switches_.hasPressedState) renew(pressedContainer, pressedComp());
  if (switches_.hasDisabledState) renew(disabledContainer, disabledComp());
}

void ButtonComponent::showLook(const Ref<Component>& look) {
  for (const auto& container : {defaultContainer, pressedContainer, disabledContainer}) {
    if (container) container->visible(container == look);
  }
}

void ButtonComponent::enable() {
  pressed_ = false;
  showLook(defaultContainer);
  if (switches_.toggleable) {
    enabled_ = true;
  } else {
    TouchableComponent::enable();
  }
}

void ButtonComponent::disable() {
  pressed_ = false;
  showLook(disabledContainer ? disabledContainer : defaultContainer);
  if (switches_.toggleable) {
    enabled_ = false;
  } else {
    TouchableComponent::disable();
  }
}

void ButtonComponent::doPress() {
  pressed_ = true;
  showLook(pressedContainer ? pressedContainer : defaultContainer);
}

void ButtonComponent::lift() {
  // Goes back to the state before the press. A toggle that was off returns to its disabled look,
  // not to the default one.
  if (pressed_) turn(enabled_);
  TouchableComponent::lift();
}

void ButtonComponent::dispatchRelease(const Touch* touch) {
  if (!isMeant(touch)) return lift();
  TouchableComponent::dispatchRelease(touch);
}

void ButtonComponent::pressHandler(const Touch*) {
  if (switches_.hasPressedState) doPress();
}

void ButtonComponent::releaseHandler(const Touch*) {
  if (blocked() || !switches_.autoEnableDisable) return;
  // A toggle with a disabled look alternates here: on, release, off, release, on.
  if (switches_.hasDisabledState && enabled_) {
    disable();
  } else {
    enable();
  }
}

}  // namespace view
