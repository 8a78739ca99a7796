#pragma once

#include "varlo/base.h"
#include "view/buttons/button_component.h"

namespace varlo::zavi {

/// A button of the room. Its owner must turn it on or off after each press. Until then it keeps its pressed
/// look.
class ZaviButton : public ButtonComponent {
 public:
  ZaviButton()
      : ButtonComponent({.hasPressedState = true,
                         .hasDisabledState = true,
                         .autoFlatten = false,
                         .autoEnableDisable = false}) {}
};

}  // namespace varlo::zavi
