#pragma once

#include <string>

#include "varlo/base.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// A large button of the settings panel. It is square with the icon above the label, or wide with the icon at
/// the left. The owner or a subclass handles the release.
class SettingsButton : public ButtonComponent {
 public:
  enum Type { QUAD, RECTANGLE };
  static constexpr int WIDE = 454;  ///< width of a wide button, and of two square ones side by side
  static constexpr int HIGH = 150;

  struct Looks {
    Type type = RECTANGLE;
    std::string key;                        ///< key of the label
    std::string icon;                       ///< name of the icon, or ""
    const char* face = "btn_set_def_idle";  ///< name of a wide button's background picture
    std::uint32_t color = 0x824224;
    bool arrow = false;  ///< shows an arrow, because the button opens another page
  };
  explicit SettingsButton(Looks looks)
      : ButtonComponent({.hasPressedState = true}), looks_(std::move(looks)) {}

  void changeLabel(std::string key);
  /// Enables or disables the button. A disabled button is half transparent.
  void available(bool on);

 protected:
  void draww() override;
  Ref<Component> defaultComp() override { return look(false); }
  Ref<Component> pressedComp() override { return look(true); }
  void releaseHandler(const Touch* touch) override;

  void changeIcon(std::string icon);
  /// Moves the label of a wide button up, to make room for a badge below it.
  void liftLabel(int by);

 private:
  Ref<Component> look(bool pressed) const;
  void drawQuad(Component& look, bool pressed) const;
  void drawRectangle(Component& look, bool pressed) const;

  Looks looks_;
  int lift_ = 0;
};

/// A square switch, for example for the music. When `RELEASE` is dispatched, `toggle` already returns the new
/// state.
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

/// A wide button with only a label.
class SettingsRectangleButton : public SettingsButton {
 public:
  explicit SettingsRectangleButton(std::string key) : SettingsButton({.key = std::move(key)}) {}
};

}  // namespace varlo
