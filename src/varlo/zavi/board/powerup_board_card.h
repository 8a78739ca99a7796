#pragma once

#include "varlo/zavi/common/choice_button.h"

namespace varlo::zavi {

using PowerupBoardCardButton = ChoiceButton;

/// The card with the reached power-up. The player can accept it, pay to roll again, or pay to double the
/// duration. The card is as wide as the screen. At first it is hidden and disabled.
class PowerupBoardCard : public TouchableComponent {
 public:
  static inline Weak<PowerupBoardCard> ME;
  PowerupBoardCard() { singleton(ME, this); }

  /// Shows the active power-up.
  void updateBonus();
  /// Enables or disables the buttons. A button stays disabled when its action is not possible, such as a
  /// third roll of the dice.
  void turnButtons(bool on);

  /// Called when the player has paid to roll again. `Dice` already has the result, and the room's screen must
  /// show it.
  Callback<> reRolled;
  /// Called when the player has accepted the power-up or doubled its duration. Both choices end the visit to
  /// the board.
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
  void choose(PowerupBoardCardButton* button);

  std::vector<Ref<MorveskImage>> icons_;
  Ref<MorveskTextField> doubleText_;
  Ref<MorveskImage> rollShade_;
  Ref<MorveskImage> doubleShade_;
};

}  // namespace varlo::zavi
