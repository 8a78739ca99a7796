// The part of `RoomsHudServices` that only passes calls on to the bar. Without a bar, these calls do nothing.

#include "varlo/rooms/facade/hud_services.h"

#include "qorbin/log/utils.h"
#include "varlo/hud/bar/top/hud_message.h"
#include "varlo/hud/bar/top/km.h"
#include "varlo/hud/bar/top/rooms_hud.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/hud/tourneys/tournament_bar.h"

namespace varlo {

void RoomsHudServices::hudInGame() {
  if (Hud::ME) Hud::ME->hudInGame();
}

void RoomsHudServices::notifyLobbyInitiated() {
  if (!std::exchange(lobbyInitiated_, true)) {
    Utils::logRemote("LOBBY::" + std::to_string(Utils::lifeSpanInMillis()));
    ReverseStatsListCommand::ME->tryConsume();
  }
  startup_.followPushMessages();
}

bool RoomsHudServices::menuOpen() const { return Settings::ME && Settings::ME->isOpen(); }

void RoomsHudServices::showLoading(const std::string& id) {
  // Every page and popup calls this before it opens. Close the settings panel, which would cover it.
  Settings::CLOSE_SETTINGS.dispatch();
  if (Hud::ME) Hud::ME->playLoadingHud(id);
}
void RoomsHudServices::hideLoading(const std::string& id) {
  if (Hud::ME) Hud::ME->hideLoadingHud(id);
}
void RoomsHudServices::enableTouch(bool on) {
  if (Hud::ME) Hud::ME->touchable(on);
  if (TournamentBar::ME) TournamentBar::ME->checkPopup();
}

// --- the banner

void RoomsHudServices::addHudMessage(const std::string& messageKey, const std::string& actionKey,
                                     Callback<> action, bool skipDictio) {
  if (RoomsHud::ME) RoomsHud::ME->message().addMessage(messageKey, actionKey, std::move(action), skipDictio);
}
void RoomsHudServices::removeHudMessages() {
  if (RoomsHud::ME) RoomsHud::ME->message().removeAll();
}

// --- the store button

void RoomsHudServices::updateStoreLabel(std::string_view displayingItem) {
  if (RoomsHud::ME) RoomsHud::ME->updateStoreLabel(displayingItem);
}

// --- the level and the tournament

void RoomsHudServices::hideKm() {
  if (RoomsHud::ME && RoomsHud::ME->km) RoomsHud::ME->km->visible(false);
}
void RoomsHudServices::showKm() {
  if (RoomsHud::ME && RoomsHud::ME->km) RoomsHud::ME->km->visible(true);
}

void RoomsHudServices::showTourneyFooter() {
  if (Hud::ME) Hud::ME->showTourneyFooter();
}
void RoomsHudServices::hideTourneyFooter(bool resetBar) {
  if (Hud::ME) Hud::ME->hideTourneyFooter(resetBar);
}

// --- the settings panel

void RoomsHudServices::notifyZuv(bool supportMessage) {
  if (Hud::ME) Hud::ME->notifyZuv();
  if (Settings::ME) Settings::ME->notifyZuv(supportMessage);
}
void RoomsHudServices::resetNotificationZuv() {
  if (Hud::ME) Hud::ME->resetNotificationZuv();
}
void RoomsHudServices::setZuvAvailable(bool available) {
  if (Settings::ME) Settings::ME->setZuvAvailable(available);
}

}  // namespace varlo
