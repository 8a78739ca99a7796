#pragma once

#include <optional>

#include "varlo/base.h"
#include "view/buttons/button_component.h"

namespace varlo::zavi {

/// A button of the room. Its owner must turn it on or off after each press. Until then it keeps its pressed
/// look.
///
/// What a press costs may change under the player's hand. If he cannot expect that price, only a hand that has
/// rested pays it.
class ZaviButton : public ButtonComponent {
 public:
  ZaviButton()
      : ButtonComponent({.hasPressedState = true,
                         .hasDisabledState = true,
                         .autoFlatten = false,
                         .autoEnableDisable = false}) {}

  /// Whether the next press does something that the player cannot expect.
  bool surprises() const { return surprisesSince_.has_value(); }
  bool refuses() override;

 protected:
  void surprises(bool on);
  /// Shows whether it waits for the hand to rest. It looks disabled then, so that the player pauses.
  virtual void showWaiting(bool on);

 private:
  std::optional<double> surprisesSince_;
};

}  // namespace varlo::zavi
