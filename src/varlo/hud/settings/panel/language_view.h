#pragma once

#include "domain/texts/locale.h"
#include "varlo/hud/settings/panel/settings_page.h"

namespace varlo {

class ScrollView;

/// One language, by its own name. A click makes it the player's; the texts follow at the next start.
class LanguageItem : public SettingsRow {
 public:
  explicit LanguageItem(const Locale& locale);

 protected:
  void draww() override;

 private:
  void choose();

  const Locale& locale_;
};

/// The languages that the player may choose, in a list that scrolls. His own is marked.
class LanguageView : public SettingsPage {
 public:
  LanguageView() : SettingsPage("language") {}

  /// Testers and developers get all. Others get those in which their server has texts or, when it does not name
  /// them, those of their group.
  static Locales offered();

  /// Lists them anew: the panel may be older than the player's welcome.
  void show() override;

 protected:
  void draww() override;

 private:
  Ref<ScrollView> list_;
};

}  // namespace varlo
