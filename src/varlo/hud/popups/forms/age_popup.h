#pragma once

#include "varlo/hud/popups/popup.h"

namespace varlo {

class PlateButton;
class ScrollView;

/// A selector that drops a list of the ages from 100 down to 1.
class ComboBoxAge : public Component {
 public:
  static constexpr int TOTAL_AGE = 100;
  static constexpr int WIDTH = 300, HEIGHT = 70;

  /// The list may reach that far below the selector.
  explicit ComboBoxAge(int listHeight) : listHeight_(listHeight) {}
  /// Nothing can be chosen any more.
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

/// The age gate. Who is too young is left with a popup that has no way out; the age itself is neither kept nor
/// sent. Carry: whether the gate is locked already.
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
  Ref<MorveskImage> cake_;  ///< in the place of the button or the refusal, until an age is chosen
  Ref<MorveskTextField> textFieldMessage_;
  Ref<PlateButton> confirmationButton_;
  Ref<ComboBoxAge> comboAge_;
};
using AgeRequirementPopupController = PlainScreenController<AgeRequirementPopup>;

}  // namespace varlo
