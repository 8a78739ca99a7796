#pragma once

#include <vector>

#include "varlo/hud/popups/popup.h"

namespace domain {
class StatsMoney;
class UserInfo;
}  // namespace domain

namespace varlo {

namespace bingo {
class VeltoLastJackpot;
}
class PlateButton;

/// The winners of the last jackpots in the rooms "VeltoPro" and "VeltoSpecial". Each room has a tab. The
/// popup opens with the tab of the player's current room.
class LastWinnersPopup : public TouchableComponent {
 public:
  void setToucanList() { select(true); }
  void setCoralList() { select(false); }

 protected:
  void draww() override;

 private:
  static constexpr int WIDTH = 720, LIST_HEIGHT = 588;

  void select(bool toucan);
  void setTitle(const char* roomType);
  void addWinner(const bingo::VeltoLastJackpot& last);
  void addPrize(const Ref<StatsMoney>& money, double x, double y, int size);
  void addNames(const std::vector<Ref<UserInfo>>& winners);

  Ref<Component> panel_, rows_;
  Ref<MorveskTextField> title_;
  Ref<PlateButton> toucanButton_, coralButton_;
};
using LastWinnersPopupController = PlainScreenController<LastWinnersPopup>;

}  // namespace varlo
