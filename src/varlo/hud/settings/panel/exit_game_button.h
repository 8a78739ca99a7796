#pragma once

#include "varlo/base.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// The red button on the settings panel that leaves the room. The prize of the current round is collected
/// first.
class ExitGameButton : public SimpleButtonComponent {
 public:
  ExitGameButton();

  /// Leaves even if cards are reserved. Called after the player has confirmed this.
  void forceClose();

 protected:
  void draww() override;
  Props getExtraTextProps() const override;

 private:
  void askToExit();
  void exit();
};

}  // namespace varlo
