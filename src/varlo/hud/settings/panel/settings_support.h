#pragma once

#include "varlo/hud/settings/panel/settings_page.h"

namespace varlo {

class SettingsButton;

/// One thing to ask support about. A click opens the conversation.
class ChatSubject : public SettingsRow {
 public:
  explicit ChatSubject(std::string subject);

 protected:
  void draww() override;

 private:
  void choose();

  std::string subject_;
};

/// The subjects. They slide over the support page, below its sign.
class SupportChat : public SlidingSheet {
 protected:
  void draww() override;
};

/// The two ways to ask for help: by e-mail, and by chat while somebody is there.
class SettingsSupport : public SettingsPage {
 public:
  SettingsSupport() : SettingsPage("Support") {}

  void show() override;
  void reset() override;

 protected:
  void draww() override;
  void onBack() override;

 private:
  void onEmail();

  Ref<SettingsButton> chatButton_;
  Ref<SupportChat> subjects_;
};

}  // namespace varlo
