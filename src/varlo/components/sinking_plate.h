#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// A button that moves down a little while it is pressed. Lifting the finger outside of the button cancels
/// the press.
class SinkingPlate : public TouchableComponent {
 public:
  bool sunk() const { return pivotY() != 0; }
  void disable() override {
    rise();
    TouchableComponent::disable();
  }
  void lift() override {
    rise();
    TouchableComponent::lift();
  }

 protected:
  void draww() override {
    PRESS.listen({this, [this] { pivotY(-2); }});
    RELEASE.listen({this, &SinkingPlate::rise});
    enable();
  }
  void dispatchRelease(const Touch* touch) override {
    if (!isMeant(touch)) return lift();
    TouchableComponent::dispatchRelease(touch);
  }

 private:
  void rise() { pivotY(0); }
};

/// Lets a part of a button move down while it is pressed. The part also returns when the finger starts to
/// drag a list.
inline void sinkUnderFinger(TouchableComponent& button, DisplayObject& part, double depth) {
  Handler rise{&part, [&part, rest = part.y()] { part.y(rest); }};
  button.PRESS.listen({&part, [&part, sunk = part.y() + depth] { part.y(sunk); }});
  button.RELEASE.listen(rise);
  button.UNHOVER.listen(rise);
}

}  // namespace varlo
