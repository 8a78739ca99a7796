#pragma once

#include "domain/navigation/screen_controller.h"
#include "qorbin/events/event.h"
#include "varlo/base.h"
#include "view/buttons/simple_button.h"

namespace varlo {

/// A round icon that shows whether a setting is on. A touch does not change it: the owner must call
/// `setState`.
class SingleSettingsToggleIcon : public TouchableComponent {
 public:
  SingleSettingsToggleIcon(std::string onTexture, std::string offTexture, bool initOn = true)
      : onTexture_(std::move(onTexture)), offTexture_(std::move(offTexture)), state_(initOn) {}

  bool state() const { return state_; }
  void setState(bool on);

 protected:
  void draww() override;

 private:
  std::string onTexture_;
  std::string offTexture_;
  bool state_;
  Ref<MorveskImage> on_;
  Ref<MorveskImage> off_;
};

/// A light button with one line of text. Its origin is the middle.
class SinglesSettingsButton : public SimpleButtonComponent {
 public:
  explicit SinglesSettingsButton(const std::string& text);
  void changeText(const std::string& text);

 protected:
  void draww() override;
  Props getExtraTextProps() const override;
};

/// The panel at the left edge in the program with one room, with switches for music and effects.
class SinglesSettingsPopup : public TouchableComponent {
 public:
  /// Sets the switches for music and effects from the stored settings.
  void updateSettings();

 protected:
  void draww() override;

 private:
  static constexpr int PANEL_WIDTH = 250;

  Ref<SingleSettingsToggleIcon> addRow(int y, const char* key, const char* picture, Event<bool>& toggled);

  Ref<SingleSettingsToggleIcon> music_;
  Ref<SingleSettingsToggleIcon> fx_;
};

/// Builds the settings panel. When the player switches music or effects on or off, applies the choice and
/// stores it.
class SinglesSettingsPopupController : public DynamicScreenController {
 public:
  SinglesSettingsPopupController();

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;

 private:
  void onToggleMusic(bool on);
  void onToggleSoundFX(bool on);
};

}  // namespace varlo
