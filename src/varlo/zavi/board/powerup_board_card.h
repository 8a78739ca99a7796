#pragma once

#include "varlo/zavi/common/choice_button.h"

namespace varlo::zavi {

using PowerupBoardCardButton = ChoiceButton;

/// What the player can do with the square on which the pawn has landed: roll again for cash, accept, or pay for
/// twice the duration. As wide as the screen; built hidden and disabled.
class PowerupBoardCard : public TouchableComponent {
 public:
  static inline Weak<PowerupBoardCard> ME;
  PowerupBoardCard() { singleton(ME, this); }

  /// Fills the card for the active power-up.
  void updateBonus();
  /// On means those that the board offers.
  void turnButtons(bool on);

  /// A re-roll is paid and made, and waits in the `Dice`: the room's screen lets them show it.
  Callback<> reRolled;
  /// The power-up is taken, doubled or not: the room's screen ends the visit.
  Callback<> accepted;

  Ref<PowerupBoardCardButton> rollButton;
  Ref<PowerupBoardCardButton> acceptButton;
  Ref<PowerupBoardCardButton> doubleButton;
  Ref<MorveskTextField> title;
  Ref<MorveskTextField> rounds;

 protected:
  void draww() override;

 private:
  void addRollPanel();
  void addAcceptPanel();
  void addDoublePanel();
  Ref<PowerupBoardCardButton> addChoice(Component& panel, const char* name, bool costsCash);
  void onPress(PowerupBoardCardButton* button);

  std::vector<Ref<MorveskImage>> icons_;
  Ref<MorveskTextField> doubleText_;
  Ref<MorveskImage> rollShade_;
  Ref<MorveskImage> doubleShade_;
};

}  // namespace varlo::zavi
