#pragma once

#include "varlo/hud/settings/panel/settings_page.h"

namespace varlo {

class LanguageView;
class SettingsButton;

/// A page with entries that are needed less often: the language, web pages, the leaderboards, the marathon.
class SettingsMore : public SettingsPage {
 public:
  SettingsMore() : SettingsPage("More") {}

  void show() override;
  void reset() override;
  /// Closes the list of languages first, which lies over this page.
  bool goBack() override;
  void enableMarathon();
  void disableMarathon();

 protected:
  void draww() override;

 private:
  static const char* gameServicesKey();
  void onGameServices();
  void showGameServices();
  void onBackpack();
  void onMarathon();

  Ref<SettingsButton> leaderboard_;  ///< opens the leaderboard; null on platforms without leaderboards
  Ref<SettingsButton> gameServices_;
  Ref<SettingsButton> marathon_;
  Ref<LanguageView> languages_;
};

}  // namespace varlo
