#pragma once

#include <string>

#include "varlo/base.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// The large buttons of the settings panel: square with an icon over a label, or wide with the icon at the
/// left. Its owner, or a subclass, listens to its release.
class SettingsButton : public ButtonComponent {
 public:
  enum Type { QUAD, RECTANGLE };
  static constexpr int WIDE = 454;  ///< a wide one, and two square ones side by side
  static constexpr int HIGH = 150;

  struct Looks {
    Type type = RECTANGLE;
    std::string key;                        ///< of the label
    std::string icon;                       ///< "" for none
    const char* face = "btn_set_def_idle";  ///< of a wide one; one of the drawn faces
    std::uint32_t color = 0x824224;
    bool arrow = false;  ///< it leads to another page
  };
  explicit SettingsButton(Looks looks)
      : ButtonComponent({.hasPressedState = true}), looks_(std::move(looks)) {}

  void changeLabel(std::string key);
  /// Greyed, it takes no touch.
  void available(bool on);

 protected:
  void draww() override;
  Ref<Component> defaultComp() override { return look(false); }
  Ref<Component> pressedComp() override { return look(true); }
  void releaseHandler(const Touch* touch) override;

  void changeIcon(std::string icon);
  /// The label of a wide one moves up by so much, to make room below it.
  void liftLabel(int by);

 private:
  Ref<Component> look(bool pressed) const;
  void drawQuad(Component& look, bool pressed) const;
  void drawRectangle(Component& look, bool pressed) const;

  Looks looks_;
  int lift_ = 0;
};

/// A square switch. Who listens to its release finds it flipped.
class SettingsToggleButton : public SettingsButton {
 public:
  SettingsToggleButton(std::string key, std::string onIcon, std::string offIcon = "menu-ic-vnone")
      : SettingsButton({.type = QUAD, .key = std::move(key), .icon = offIcon}),
        onIcon_(std::move(onIcon)),
        offIcon_(std::move(offIcon)) {}

  bool toggle() const { return toggle_; }
  void setCurrentToggle(bool on);

 protected:
  void releaseHandler(const Touch* touch) override;

 private:
  std::string onIcon_;
  std::string offIcon_;
  bool toggle_ = false;
};

/// A wide button with nothing but a label.
class SettingsRectangleButton : public SettingsButton {
 public:
  explicit SettingsRectangleButton(std::string key) : SettingsButton({.key = std::move(key)}) {}
};

}  // namespace varlo
