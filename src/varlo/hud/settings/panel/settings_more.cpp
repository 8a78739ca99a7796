/*
 * Builds the page with the less frequent settings and keeps its entries in step with the platform.
 * `draww` decides once which buttons exist, stacks them in the order they were added and lays the
 * list of languages on top. `show` refreshes the leaderboard entries before the page slides in,
 * and a finished sign-in or sign-out refreshes them again through the same method. Web addresses
 * come from the properties.
 */
#include "varlo/hud/settings/panel/settings_more.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/locale_manager.h"
#include "domain/varlo_statics.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/settings/panel/language_view.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/hud/settings/panel/settings_button.h"
#include "varlo/navigation/screens.h"

namespace varlo {

namespace {

PlatformServices& thePlatform() { return *VarloContext::ME->platformServices(); }
// A property that is not set gives an empty string, so callers can append to the result directly.
std::string linkOf(const char* key) { return Utils::props().asStringOrNull(key).value_or(""); }

}  // namespace

void SettingsMore::draww() {
  SettingsPage::draww();
  auto column = addComp({{TOUCHABLE, true}});
  std::vector<Ref<Component>> buttons;
  // Adds a button to the column and also to the list, whose order is the order on the page from
  // top to bottom.
  auto add = [&](const char* key, Handler release) {
    auto button = column->addComp(make<SettingsRectangleButton>(key), {{RELEASE, std::move(release)}});
    buttons.push_back(button);
    return button;
  };

  add("language", {this, [this] { languages_->show(); }});
  add("backpack", {this, &SettingsMore::onBackpack});
  // Platforms are told apart by address, so this must point to the shared object and not to a
  // copy.
  const auto* maker = &thePlatform().platform();
  if (VarloContext::ME->mobile() && maker != &Platform::Amazon) {
    leaderboard_ = add("leaderboard", {this, [] { thePlatform().showLeaderboard("KM"); }});
    // Android gets the sign-in button in either state, but iOS only if the player is signed out
    // while the page is drawn. An iOS player who is already signed in has the leaderboard button
    // alone, and `gameServices_` stays null.
    if (maker == &Platform::Android || (maker == &Platform::IOS && !thePlatform().isSignedInLeaderboard())) {
      gameServices_ = add(gameServicesKey(), {this, &SettingsMore::onGameServices});
    }
  }
  add("FanPage", {this, [] { thePlatform().presentFacebookPageOrProfile(linkOf("pageID")); }});
  add("zaviGames", {this, [] { navigator()->navigateTo(linkOf("homePageURL")); }});
  marathon_ = add("marathon", {this, &SettingsMore::onMarathon});
  stackSettingsButtons(*column, buttons, Settings::HEAD_HEIGHT + 24, HudLayout::height() - 10);

  // Added last, so that it lies over the column. The language button reads `languages_` only when
  // it is released, so it may be created earlier.
  languages_ = addComp<LanguageView>();
}

void SettingsMore::show() {
  // The player may have signed in or out since the page was last open.
  if (leaderboard_) showGameServices();
  SettingsPage::show();
}

void SettingsMore::reset() {
  SettingsPage::reset();
  languages_->reset();
}

bool SettingsMore::goBack() { return languages_->goBack() || SettingsPage::goBack(); }

void SettingsMore::enableMarathon() { marathon_->available(true); }
void SettingsMore::disableMarathon() { marathon_->available(false); }

// The label names what a release will do, so a signed-in player reads "disconnect".
const char* SettingsMore::gameServicesKey() {
  bool signedIn = thePlatform().isSignedInLeaderboard();
  if (&thePlatform().platform() == &Platform::IOS)
    return signedIn ? "disconnectgamecenter" : "connectgamecenter";
  return signedIn ? "disconnectgooglegames" : "connectgooglegames";
}

void SettingsMore::onGameServices() {
  if (!thePlatform().canSignLeaderboard(true)) return;
  // Asks for the opposite of the present state. The buttons change in the callback, not here.
  thePlatform().signLeaderboard(!thePlatform().isSignedInLeaderboard(),
                                {this, &SettingsMore::showGameServices});
}

// Needs `leaderboard_`. That holds for the callback too, because `gameServices_` is only created
// after `leaderboard_`.
void SettingsMore::showGameServices() {
  leaderboard_->available(thePlatform().isSignedInLeaderboard());
  if (!gameServices_) return;
  gameServices_->changeLabel(gameServicesKey());
  gameServices_->available(thePlatform().canSignLeaderboard(true));
}

void SettingsMore::onBackpack() {
  navigator()->navigateTo(linkOf("homePageURL") + "varlobingo/backpack/index.html?" +
                          LocaleManager::ME->localeCode() + "&backpack");
}

void SettingsMore::onMarathon() {
  // the marathon's screen is open already, so only close the menu over it
  if (Screens::ME->MARATHON.showing()) return Settings::CLOSE_SETTINGS.dispatch();
  Screens::ME->MARATHON.trigger(nullptr, {MarathonController::ME->hasInvites()});
}

}  // namespace varlo
