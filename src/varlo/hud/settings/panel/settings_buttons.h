#pragma once

#include "varlo/hud/settings/panel/settings_button.h"

namespace varlo {

/// Opens the page with the live cards.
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

/// Opens the player's profile.
class SettingsProfileButton : public SettingsButton {
 public:
  SettingsProfileButton() : SettingsButton({.key = "settingsProfile", .icon = "menu-ic-profile"}) {}

 protected:
  void releaseHandler(const Touch* touch) override;
};

/// Opens the video for the current screen, or the room's help page if there is none.
class SettingsHowPlayButton : public SettingsButton {
 public:
  SettingsHowPlayButton() : SettingsButton({.key = "howToPlay", .icon = "menu-ic-how"}) {}

 protected:
  void releaseHandler(const Touch* touch) override;
};

/// The button for the support page. The owner opens the page.
class SettingsSupportButton : public SettingsButton {
 public:
  SettingsSupportButton()
      : SettingsButton({.key = "Support",
                        .icon = "menu-ic-help2",
                        .face = "btn_set_sup_idle",
                        .color = 0x007552,
                        .arrow = true}) {}
};

/// A badge for new messages: a coloured dot and a word.
class NewMessage : public Component {
 public:
  explicit NewMessage(std::uint32_t color, std::string key = "new") : color_(color), key_(std::move(key)) {}

 protected:
  void draww() override;

 private:
  std::uint32_t color_;
  std::string key_;
};

/// Opens the chat. While there is a new message, the button has a badge and glows now and then.
class SettingsZuvButton : public SettingsButton {
 public:
  SettingsZuvButton()
      : SettingsButton(
            {.key = "zuvChat", .icon = "menu-ic-zuv", .face = "btn_set_zuv_idle", .color = 0x6B0065}) {}

  void receiveNewMessage(bool quiboMessage = false);
  void forgetMessages();

  bool receivedMessage = false;       ///< there is a new message from a friend
  bool receivedQuiboMessage = false;  ///< there is a new message from support

 protected:
  void draww() override;
  void pressHandler(const Touch* touch) override;
  void releaseHandler(const Touch* touch) override;

 private:
  bool waiting() const { return receivedMessage || receivedQuiboMessage; }
  void showBadges();
  void glow();

  Ref<MorveskFrameClip> glow_;
  Ref<NewMessage> friendBadge_;
  Ref<NewMessage> supportBadge_;
};

/// The button "more" of the settings panel. It leads to settings that are needed less often, such as the
/// language.
class MoreButton : public TouchableComponent {
 protected:
  void draww() override;
};

/// The button for full screen. Its label tells what a click does: enter full screen or leave it. The settings
/// panel handles the click.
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
