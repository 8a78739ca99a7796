#pragma once

#include "varlo/hud/popups/popup.h"

namespace varlo {

class PlateButton;
class ScrollView;

/// A field that opens a list of ages, from 100 down to 1.
class ComboBoxAge : public Component {
 public:
  static constexpr int TOTAL_AGE = 100;
  static constexpr int WIDTH = 300, HEIGHT = 70;

  /// `listHeight` is the height of the open list, in which the ages scroll.
  explicit ComboBoxAge(int listHeight) : listHeight_(listHeight) {}
  /// Disables the field.
  void blockedView();

  Callback<int> chosen;

 protected:
  void draww() override;

 private:
  static constexpr int ROW = 64;
  void fillRow(int index, Component& row);
  void choose(int age);

  int listHeight_;
  Ref<TouchableComponent> selectedItem_;
  Ref<MorveskImage> off_;
  Ref<MorveskTextField> ageText_;
  Ref<Component> containerList_;
};

/// Asks for the player's age. If the player is too young, the popup cannot be closed. The age is neither
/// stored nor sent. Carry: whether the player is locked out already.
class AgeRequirementPopup : public TouchableComponent {
 public:
  static constexpr int ADULT = 18;
  explicit AgeRequirementPopup(const Carry& carry) : locked_(carry.flag(0)) {}

 protected:
  void draww() override;

 private:
  void check(int age);
  void blockedView();
  void confirm();

  bool locked_;
  Ref<MorveskImage> cake_;  ///< text of the field until the player has chosen an age
  Ref<MorveskTextField> textFieldMessage_;
  Ref<PlateButton> confirmationButton_;
  Ref<ComboBoxAge> comboAge_;
};
using AgeRequirementPopupController = PlainScreenController<AgeRequirementPopup>;

}  // namespace varlo
