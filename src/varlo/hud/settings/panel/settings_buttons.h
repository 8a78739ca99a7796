#pragma once

#include "varlo/hud/settings/panel/settings_button.h"

namespace varlo {

/// Opens the page of what goes on just now.
class SettingsLiveButton : public SettingsButton {
 public:
  SettingsLiveButton()
      : SettingsButton({.key = "live", .icon = "menu-ic-live", .face = "btn_set_liv_idle"}) {}

 protected:
  void releaseHandler(const Touch* touch) override;
};

class SettingsVipButton : public SettingsButton {
 public:
  SettingsVipButton()
      : SettingsButton({.key = "vip", .icon = "menu-ic-vip", .face = "btn_set_vip_idle", .color = 0x4A1F7A}) {
  }

 protected:
  void releaseHandler(const Touch* touch) override;
};

/// The way to the player's name, picture and account.
class SettingsProfileButton : public SettingsButton {
 public:
  SettingsProfileButton() : SettingsButton({.key = "settingsProfile", .icon = "menu-ic-profile"}) {}

 protected:
  void releaseHandler(const Touch* touch) override;
};

/// Opens the video of the screen on show or, without one, the room's own help.
class SettingsHowPlayButton : public SettingsButton {
 public:
  SettingsHowPlayButton() : SettingsButton({.key = "howToPlay", .icon = "menu-ic-how"}) {}

 protected:
  void releaseHandler(const Touch* touch) override;
};

/// Its owner opens the support page: the panel, or the popup that asks for an opinion.
class SettingsSupportButton : public SettingsButton {
 public:
  SettingsSupportButton()
      : SettingsButton({.key = "Support",
                        .icon = "menu-ic-help2",
                        .face = "btn_set_sup_idle",
                        .color = 0x007552,
                        .arrow = true}) {}
};

/// A coloured dot and a word.
class NewMessage : public Component {
 public:
  explicit NewMessage(std::uint32_t color, std::string key = "new") : color_(color), key_(std::move(key)) {}

 protected:
  void draww() override;

 private:
  std::uint32_t color_;
  std::string key_;
};

/// Opens the chat. While a message waits it wears a badge and glows now and then.
class SettingsZuvButton : public SettingsButton {
 public:
  SettingsZuvButton()
      : SettingsButton(
            {.key = "zuvChat", .icon = "menu-ic-zuv", .face = "btn_set_zuv_idle", .color = 0x6B0065}) {}

  void receiveNewMessage(bool quiboMessage = false);

  bool receivedMessage = false;       ///< of a friend
  bool receivedQuiboMessage = false;  ///< of support

 protected:
  void draww() override;
  void pressHandler(const Touch* touch) override;
  void releaseHandler(const Touch* touch) override;

 private:
  bool waiting() const { return receivedMessage || receivedQuiboMessage; }
  void showBadges();
  void glow();
  void forgetMessages();

  Ref<MorveskFrameClip> glow_;
  Ref<NewMessage> friendBadge_;
  Ref<NewMessage> supportBadge_;
};

/// The emblem and a word at the panel's foot.
class MoreButton : public TouchableComponent {
 protected:
  void draww() override;
};

/// Its label names the state that a click switches to; the panel does the switching.
class FullscreenButton : public TouchableComponent {
 public:
  void enableButton();
  void disableButton();
  void onChange(bool offerFullScreen);

 protected:
  void draww() override;

 private:
  void sink(bool down);

  Ref<MorveskImage> hit_;
  Ref<MorveskTextField> label_;
};

}  // namespace varlo
