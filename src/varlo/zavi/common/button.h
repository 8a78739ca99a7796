#pragma once

#include "varlo/base.h"
#include "view/buttons/button_component.h"

namespace varlo::zavi {

/// A button of the room. Its owner must turn it on or off after each press. Until then it keeps its pressed
/// look.
///
/// What a press costs can change while a hand is tapping: PLAY becomes EXTRA, END makes way for PLAY, a page
/// closes and uncovers the button. Nobody can see a new price at once. So a press that begins just after it
/// has appeared is taken back when it ends, as if the finger had left the button.
class ZaviButton : public ButtonComponent, public Animatable {
 public:
  ZaviButton()
      : ButtonComponent({.hasPressedState = true,
                         .hasDisabledState = true,
                         .autoFlatten = false,
                         .autoEnableDisable = false}) {}

  /// For this time, in seconds, presses do not pay a price that has just appeared.
  static constexpr double TIME_TO_SEE_A_PRICE = 1.0 / 3;
  /// Whether a press would not count now, because it has only just come to cost something.
  bool priceIsNew();

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }

 protected:
  void draww() override;
  void dispatchPress(const Touch* touch) override;
  void dispatchRelease(const Touch* touch) override;
  /// What the player pays for when he presses the button now. Each thing has a number of its own. 0 when a
  /// press is free.
  virtual int sells() const { return 0; }

 private:
  /// what a press has paid for until now; 0 if it was free, or if something lay over the button
  int ware_ = 0;
  double onSale_ = 0;      ///< for how many seconds that has not changed
  bool tooEarly_ = false;  ///< the current press began when the price was new
};

}  // namespace varlo::zavi
