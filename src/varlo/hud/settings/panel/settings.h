#pragma once

#include <vector>

#include "varlo/base.h"
#include "varlo/hud/settings/panel/exit_game_button.h"
#include "varlo/hud/settings/panel/open_settings_button.h"

namespace qorbin {
class Breakpoint;
}

namespace varlo {

class DauberButton;
class FullscreenButton;
class SettingsButton;
class SettingsMore;
class SettingsSupport;
class SettingsToggleButton;
class SettingsZuvButton;
class VoiceButton;

/// The menu panel of the app with many rooms, which slides in from the left. It has a column of large
/// buttons, which depend on the current screen, and pages that slide over them.
class Settings : public Component {
 public:
  static inline Weak<Settings> ME;
  Settings() { singleton(ME, this); }

  static constexpr int WIDTH = 605;
  static constexpr int HEAD_HEIGHT = 150;  ///< height of the title with its awning
  static constexpr int initX = -WIDTH;     ///< x of the closed menu, just left of the screen
  static constexpr int BUTTONS_SPACE = 175;

  /// Dispatch this to close the panel.
  static inline Event<> CLOSE_SETTINGS{"CLOSE_SETTINGS"};

  /// Dispatched with true when the panel opens, and with false when it closes.
  Event<bool> STATE_CHANGE{"STATE_CHANGE"};

  /// Sets the sound switches from the stored settings.
  void initiate();
  /// Opens the panel with the buttons for the current primary screen.
  void show();
  void hide();
  /// Handles the back key: closes the page that lies over the panel, or else the panel.
  void goBack();
  /// True while the panel is open or opens, but not while it closes.
  bool isOpen() const { return visible() && touchable(); }
  /// Opens the support page.
  void onSupportHandler();

  /// Enables or disables the buttons for chat, support and marathon. They are disabled at first.
  void setZuvAvailable(bool available);
  /// Shows a badge on the chat button for a new message, from a friend or from support.
  void notifyZuv(bool supportMessage = false);
  /// Hides what `notifyZuv` has shown.
  void resetZuv();

  void dispose() override;

  Ref<ExitGameButton> exitGameButton;

 protected:
  void draww() override;

 private:
  void drawHead();
  void drawColumn();
  void drawSoundRow();
  void drawFoot();
  void drawPages();

  /// Makes the buttons for the current primary screen, from top to bottom.
  std::vector<Ref<Component>> chooseEntries(Breakpoint& trail);
  void open(Breakpoint& trail);
  void showMessageLine(bool on);
  void onClose();
  void completeClose();
  void onRateUs();
  void onRateAnswer(bool likes);
  void onFullScreenClickHandler();

  Ref<TouchableComponent> bg_;  ///< the dimming behind the panel
  Ref<MorveskTextField> title_;
  Ref<MorveskTextField> infos_;  ///< the words "new message", shown in place of the panel's title
  Ref<Component> containerButtons_;
  Ref<Component> containerSounds_;
  Ref<Component> containerRooms_;
  Ref<SettingsToggleButton> music_;
  Ref<SettingsToggleButton> audio_;
  Ref<DauberButton> dauberButton_;
  Ref<VoiceButton> voiceButton_;
  Ref<SettingsZuvButton> zuvBtn_;
  Ref<SettingsButton> liveBtn_, vipBtn_, howToPlayBtn_, profileBtn_, supportBtn_, feedBackBtn_, rateUsBtn_;
  Ref<FullscreenButton> fullScreenBtn_;  ///< null on phones
  Ref<SettingsMore> moreSettings_;
  Ref<SettingsSupport> supportSettings_;
};

}  // namespace varlo
