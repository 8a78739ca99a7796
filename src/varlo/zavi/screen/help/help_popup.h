#pragma once

#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/buttons/button_component.h"

namespace varlo::zavi {

class Tooltip;

/// A power-up on the help page, with icon and name. The disabled look means that it is selected.
class HelpInfoButton : public ButtonComponent {
 public:
  HelpInfoButton(Ref<Texture> icon, std::string title)
      : ButtonComponent({.hasPressedState = true, .hasDisabledState = true, .toggleable = true}),
        title(std::move(title)),
        icon_(std::move(icon)) {}

  /// The dictionary has the power-up's name under this key, and its description under this key plus "Desc".
  const std::string title;

 protected:
  Ref<Component> defaultComp() override { return look(false); }
  Ref<Component> pressedComp() override { return look(true); }
  Ref<Component> disabledComp() override { return look(true); }

 private:
  Ref<Component> look(bool chosen) const;

  Ref<Texture> icon_;
};

/// The room's help page.
class HelpPopup : public TouchableComponent {
 public:
  /// Shows the description of a power-up for some time.
  void hilightItem(HelpInfoButton* button);
  /// Lets the description stay for five more seconds from now.
  void delayUnhilight();
  void unhilightItem();

  std::vector<Ref<HelpInfoButton>> buttons;
  Ref<Tooltip> tooltip;

 protected:
  void draww() override;

 private:
  void drawBackground();
  static void drawBoxes(Component& page);
  static void drawBoardPanel(Component& page);
  void drawButtons(Component& page);
};

/// Builds the page for `Screens::HELP_ZAVI`.
class HelpPopupController : public DynamicScreenController {
 public:
  void start(const Value::List& carry) override;

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
};

}  // namespace varlo::zavi
