#pragma once

#include <vector>

#include "varlo/hud/popups/popup.h"

namespace varlo {

class PlateButton;

/// Asks for a rating of one to five stars, and closes the ticket.
class QuiboRatePopup : public BoxPopup {
 protected:
  void draww() override;

 private:
  void select(int rating);
  void send();

  std::vector<Ref<DisplayObject>> lit_;
  Ref<PlateButton> sendButton_;
  int rating_ = 0;
};
using QuiboRatePopupController = CentredPopupController<QuiboRatePopup>;

}  // namespace varlo
