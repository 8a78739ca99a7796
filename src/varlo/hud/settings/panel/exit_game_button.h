#pragma once

#include "varlo/base.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// The red button on the settings panel that leaves the room. The prize of the current round is collected
/// first.
class ExitGameButton : public SimpleButtonComponent {
 public:
  ExitGameButton();

  /// Leaves the room, although the player loses the bingo cards that he has reserved. Called when he has
  /// confirmed this.
  void forceClose();

 protected:
  void draww() override;
  Props getExtraTextProps() const override;

 private:
  void askToExit();
  void exit();
};

}  // namespace varlo
