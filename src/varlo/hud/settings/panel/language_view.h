#pragma once

#include "domain/texts/locale.h"
#include "varlo/hud/settings/panel/settings_page.h"

namespace varlo {

class ScrollView;

/// A language. A click chooses it. The texts change at the next start.
class LanguageItem : public SettingsRow {
 public:
  explicit LanguageItem(const Locale& locale);

 protected:
  void draww() override;

 private:
  void choose();

  const Locale& locale_;
};

/// The list of languages to choose from. The current one is marked.
class LanguageView : public SettingsPage {
 public:
  LanguageView() : SettingsPage("language") {}

  /// Returns the languages that the player can choose. The server decides which, but testers and developers
  /// get all.
  static Locales offered();

  /// Builds the list again, because the panel may have been made before the server has told which languages
  /// it offers.
  void show() override;

 protected:
  void draww() override;

 private:
  Ref<ScrollView> list_;
};

}  // namespace varlo
