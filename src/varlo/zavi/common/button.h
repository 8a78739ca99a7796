#pragma once

#include "varlo/base.h"
#include "view/buttons/button_component.h"

namespace varlo::zavi {

/// A button of the room. Its owner must turn it on or off after each press. Until then it keeps its pressed
/// look.
///
/// What a press costs can change while a hand is tapping: PLAY becomes EXTRA, END makes way for PLAY, a page
/// closes and uncovers the button. Nobody can see a new price at once, so a press that comes too early does
/// nothing.
class ZaviButton : public ButtonComponent {
 public:
  ZaviButton()
      : ButtonComponent({.hasPressedState = true,
                         .hasDisabledState = true,
                         .autoFlatten = false,
                         .autoEnableDisable = false}) {}

 protected:
  void draww() override {
    ButtonComponent::draww();
    binding(true);
  }
  void advanceTime(double seconds) override;
  /// Most buttons of the room cost nothing.
  int bindsTo() const override { return 0; }
  Patience patience() const override { return Patience::PRICE; }
};

}  // namespace varlo::zavi
