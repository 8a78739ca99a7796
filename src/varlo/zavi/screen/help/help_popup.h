#pragma once

#include "domain/navigation/screen_controller.h"
#include "varlo/base.h"
#include "view/buttons/button_component.h"

namespace varlo::zavi {

class Tooltip;

/// One thing of the board on the help page: its icon and its name. The disabled look is the chosen one.
class HelpInfoButton : public ButtonComponent {
 public:
  HelpInfoButton(std::string icon, std::string title)
      : ButtonComponent({.hasPressedState = true, .hasDisabledState = true, .toggleable = true}),
        title(std::move(title)),
        icon_(std::move(icon)) {}

  const std::string title;  ///< the key of its name; with "Desc" behind it, that of its description

 protected:
  Ref<Component> defaultComp() override { return look(false); }
  Ref<Component> pressedComp() override { return look(true); }
  Ref<Component> disabledComp() override { return look(true); }

 private:
  Ref<Component> look(bool chosen) const;

  std::string icon_;
};

/// The page on which the room explains itself.
class HelpPopup : public TouchableComponent {
 public:
  /// Says for a while what the button's thing does.
  void hilightItem(HelpInfoButton* button);
  /// That while begins anew.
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

/// Builds the page for `Screens::HELP_ZAVI`; the room's view links it.
class HelpPopupController : public DynamicScreenController {
 public:
  void start(const Value::List& carry) override;

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
};

}  // namespace varlo::zavi
