/*
 * Lists the languages on a settings page and switches the player to the one he clicks. Each time
 * the page is shown, the rows are rebuilt from offered, and a row marks itself while it is drawn
 * if it is the current language. A click on another language passes it to the locale manager, the
 * platform services and the server. The panel closes even if the language stays the same.
 */
#include "varlo/hud/settings/panel/language_view.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/player/player_info.h"
#include "domain/player/player_settings.h"
#include "domain/texts/dictio.h"
#include "domain/texts/locale_manager.h"
#include "engine/data/remote_props.h"
#include "engine/net/data_source_dispatcher.h"
#include "platform/data/unicode.h"
#include "qorbin/log/utils.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/settings/panel/settings.h"

namespace varlo {

// --- a row

LanguageItem::LanguageItem(const Locale& locale) : SettingsRow(upperCase(locale.name)), locale_(locale) {}

void LanguageItem::draww() {
  SettingsRow::draww();
  name(std::string(locale_.code));
  // Compared by address, as in choose, so the rows must refer to the shared Locale objects and not
  // to copies.
  selected(&locale_ == PlayerInfo::ME->translationLocale);
  CLICK.listen({this, &LanguageItem::choose});
}

void LanguageItem::choose() {
  const auto* current = PlayerInfo::ME->translationLocale;
  if (current != &locale_) {
    Utils::log("language: " + (current ? current->toString() : "null") + " > " + locale_.toString());
    LocaleManager::ME->choose(locale_);
    VarloContext::ME->platformServices()->setCachedLocales(locale_);
    auto write = make<RemotePropsWrite>();
    write->withProp("TranslationLocale", locale_.code);
    DataSourceDispatcher::ME->sendLogin(write);
  }
  Settings::CLOSE_SETTINGS.dispatch();
}

// --- the page

Locales LanguageView::offered() {
  auto all = LocaleManager::retrieveLocales();
  if (PlayerSettings::ME->tester() || VarloContext::ME->local()) return all;
  auto spoken = RemoteProps::ME ? RemoteProps::ME->props.asStringOrNull("SpokenLocales").value_or("") : "";
  if (spoken.empty()) return LocaleManager::ME->retrieveAvailableLocales();
  // The code is searched anywhere in the server's text, which therefore needs no splitting. The
  // languages that remain keep the order of retrieveLocales.
  std::erase_if(all, [&](const Locale* locale) { return spoken.find(locale->code) == std::string::npos; });
  return all;
}

void LanguageView::draww() {
  // With a head of 150 this is 230: the text is placed at 164, and the line at 224 ends where the
  // list begins.
  constexpr int TOP = Settings::HEAD_HEIGHT + 80;
  SettingsPage::draww();
  addText(BgSettings::INNER_WIDTH - 40, 56, Dictio::get("languageAtNextStart"), Fonts::BOOGALOO,
          Lettering::line(32, {0x753700, 0}), {{X, 20}, {Y, TOP - 66}});
  addQuad(BgSettings::INNER_WIDTH, 6, 0xAFC4C0, {{Y, TOP - 6}});

  list_ = addComp(make<ScrollView>(ScrollSetup{.width = BgSettings::INNER_WIDTH,
                                               .height = static_cast<double>(HudLayout::height() - TOP)}),
                  {{NAME, "languages"}, {Y, TOP}});
}

void LanguageView::show() {
  // list_ is made in draww, so the page must be drawn before it is shown.
  list_->clear();
  for (const auto* locale : offered()) {
    auto row = make<LanguageItem>(*locale);
    row->draw();
    list_->add(row, SettingsRow::STEP);
  }
  SettingsPage::show();
}

}  // namespace varlo
