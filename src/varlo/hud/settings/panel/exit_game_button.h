#pragma once

#include "varlo/base.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// The red button on the settings panel that leaves the room. What the round has won is collected first.
class ExitGameButton : public SimpleButtonComponent {
 public:
  ExitGameButton();

  /// Leaves although cards are reserved: the player has been asked.
  void forceClose();

 protected:
  void draww() override;
  Props getExtraTextProps() const override;

 private:
  void askToExit();
  void exit();
};

}  // namespace varlo
