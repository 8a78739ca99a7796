#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// A button with one look, which gives way a little under the finger. It is enabled once it is drawn.
class SinkingPlate : public TouchableComponent {
 public:
  void disable() override {
    rise();
    TouchableComponent::disable();
  }

 protected:
  void draww() override {
    PRESS.listen({this, [this] { pivotY(-2); }});
    RELEASE.listen({this, &SinkingPlate::rise});
    enable();
  }

 private:
  void rise() { pivotY(0); }
};

}  // namespace varlo
