#pragma once

#include "varlo/hud/settings/panel/settings_page.h"

namespace varlo {

class SettingsButton;

/// A subject for asking support. A click opens the conversation.
class ChatSubject : public SettingsRow {
 public:
  explicit ChatSubject(std::string subject);

 protected:
  void draww() override;

 private:
  void choose();

  std::string subject_;
};

/// The list of subjects. It slides over the support page, below the title.
class SupportChat : public SlidingSheet {
 protected:
  void draww() override;
};

/// The page with the two ways to get help: by e-mail, and by chat if somebody is available.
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
