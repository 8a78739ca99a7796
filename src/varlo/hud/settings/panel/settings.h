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

/// The panel of the app with many rooms, which slides in from the left: a column of large buttons, chosen by
/// where the player is, and the pages that slide over it. It is laid out in the HUD's units and begins closed.
class Settings : public Component {
 public:
  static inline Weak<Settings> ME;
  Settings() { singleton(ME, this); }

  static constexpr int WIDTH = 605;
  static constexpr int HEAD_HEIGHT = 150;  ///< the sign and its awning; all else begins below
  static constexpr int initX = -WIDTH;     ///< where it waits while it is closed
  static constexpr int BUTTONS_SPACE = 175;

  /// Whoever dispatches it closes the panel, if there is one.
  static inline Event<> CLOSE_SETTINGS{"CLOSE_SETTINGS"};

  /// At every `show` (true) and every `hide` (false).
  Event<bool> STATE_CHANGE{"STATE_CHANGE"};

  /// Shows the sound switches as they are stored.
  void initiate();
  /// Opens it for the primary screen on show.
  void show();
  void hide();
  /// Also while it slides in; no longer while it slides out.
  bool isOpen() const { return visible() && touchable(); }
  /// Slides the support page in.
  void onSupportHandler();

  /// Without the chat, its button, support and the marathon are greyed; so the panel begins.
  void setZuvAvailable(bool available);
  /// A message waits, of a friend or of support.
  void notifyZuv(bool supportMessage = false);
  /// Takes the line about it off the sign.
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

  /// The entries for the primary screen on show, from the top.
  std::vector<Ref<Component>> chooseEntries(Breakpoint& trail);
  void open(Breakpoint& trail);
  void showMessageLine(bool on);
  void onClose();
  void completeClose();
  void onRateUs();
  void onRateAnswer(bool likes);
  void onFullScreenClickHandler();

  Ref<TouchableComponent> bg_;  ///< the dim
  Ref<MorveskTextField> title_;
  Ref<MorveskTextField> infos_;  ///< takes the title's place while a message waits
  Ref<Component> containerButtons_;
  Ref<Component> containerSounds_;
  Ref<Component> containerRooms_;
  Ref<SettingsToggleButton> music_;
  Ref<SettingsToggleButton> audio_;
  Ref<DauberButton> dauberButton_;
  Ref<VoiceButton> voiceButton_;
  Ref<SettingsZuvButton> zuvBtn_;
  Ref<SettingsButton> liveBtn_, vipBtn_, howToPlayBtn_, profileBtn_, supportBtn_, feedBackBtn_, rateUsBtn_;
  Ref<FullscreenButton> fullScreenBtn_;  ///< none on a phone
  Ref<SettingsMore> moreSettings_;
  Ref<SettingsSupport> supportSettings_;
};

}  // namespace varlo
