#pragma once

#include "varlo/base.h"
#include "view/buttons/button_component.h"

namespace varlo::zavi {

/// A button of the room. After a release it looks pressed until its owner turns it on or off.
class ZaviButton : public ButtonComponent {
 public:
  ZaviButton()
      : ButtonComponent({.hasPressedState = true,
                         .hasDisabledState = true,
                         .autoFlatten = false,
                         .autoEnableDisable = false}) {}
};

}  // namespace varlo::zavi
