/*
 * Gives the engine's messages and the rest of the program one place to ask about platform, player
 * and screens. Most answers are passed on: platform questions to `PlatformServices` and its
 * profile, player questions to `PlayerInfo`, and screen questions to the navigator. Many of these
 * functions have a fallback for the time when a service is not set, so they can be called early in
 * the start or while the program ends. Two setters also open a gate, after they have stored what
 * the waiting code needs.
 */
#include "domain/context/context.h"

#include "domain/context/game_services.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/context/profile.h"
#include "domain/features/fps_controller.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "engine/data/reports.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"

namespace domain {

MorveskContext::MorveskContext() {
  Utils::REMOTE_LOG().listen({this, [](const std::string& entry) { RemoteLog::listener(entry); }});
  // After any message from the login server, `MainStats` may send the next balance update. Do not wait until
  // the last one is confirmed: the server may have refused it.
  loginDataHandler.HANDLE_EVENT.listen({this, [] {
                                          // `peek` can give null. Then no balance update is under
                                          // way that this message could release.
                                          if (auto* stats = MainStats::ME.peek()) stats->dispatched();
                                        }});
}
MorveskContext::~MorveskContext() = default;

// The context keeps only a `Weak` reference to each service, so whoever sets one must also keep it
// alive.
void MorveskContext::platformServices(PlatformServices* services) { platformServices_ = services; }
void MorveskContext::hudServices(HudServices* services) { hudServices_ = services; }
Object* MorveskContext::hudObject() const { return hudServices_.get(); }
void MorveskContext::navigator(NavigationServices* navigator) { navigator_ = navigator; }

// Throws while there are no platform services. Functions that must work early test
// `platformServices_` before they come here.
MorveskProfile& MorveskContext::profile() const {
  if (!platformServices_) throw MorveskError("null platformServicess");
  return platformServices_->profile();
}
// Without platform services this counts as production. `local` and `productionSafeBoolean` are
// then false as well, so nothing meant for tests is switched on by accident.
bool MorveskContext::production() const { return !platformServices_ || profile().production(); }
bool MorveskContext::homolog() const { return platformServices_ && profile().homolog(); }
bool MorveskContext::mobile() const { return platformServices_ && platformServices_->mobile(); }
bool MorveskContext::network() const { return platformServices_ && platformServices_->network(); }
bool MorveskContext::facebook() const { return platformServices_ && platformServices_->facebook(); }
// This has no fallback: it throws when the platform services are not set.
bool MorveskContext::singles() const { return profile().singles(); }
bool MorveskContext::varlo() const {
  return platformServices_ && platformServices_->applicationId() == "varlo";
}
bool MorveskContext::sollex() const {
  return platformServices_ && platformServices_->applicationId() == "sollex";
}

void MorveskContext::licenseKey(const std::string& key) {
  // The key must be stored before the gate opens, because the code that waits there may read it at
  // once.
  Utils::props().put("AndroidLicenseKey", key);
  LICENSE_KEYS.tryRelease();
}

// The engine is kept as a plain pointer and not owned. Its owner must pass null here before the
// engine is destroyed.
void MorveskContext::gameEngine(varlo::GameEngine* engine) {
  gameEngine_ = engine;
  // Runs after the pointer has been stored, so `gameEngineChanged` already sees the new engine.
  // Clearing the engine is not reported, nor is a change outside the full engine mode.
  if (engine && navigator_ && navigator_->fullEngineMode()) GameServices::ME->gameEngineChanged();
}

// The feed is stored before the gate opens, so code that was waiting finds it. Passing null clears
// the feed and calls `tryRelease` too.
void MorveskContext::roomFeed(Ref<varlo::RoomFeed> feed) {
  roomFeed_ = std::move(feed);
  ROOM_FEED_SEMAPHORE.tryRelease();
}

Ref<RemoteDataSource> MorveskContext::createDataSource(Endpoint kind) {
  switch (kind) {
    case Endpoint::LOGIN:
      return profile().createLoginDataSource();
    case Endpoint::MASTER_LOGIN:
      return profile().createMasterLoginDataSource();
    case Endpoint::ENGINE:
      return profile().createEngineDataSource();
    case Endpoint::CHAT:
      return profile().createChatDataSource();
    case Endpoint::MAILER:
      return profile().createMailerDataSource();
  }
  // Reached only by a value that matches no case. As the switch has no `default`, compilers can
  // warn when a new endpoint is not handled.
  throw MorveskError("unknown endpoint");
}

Dto* MorveskContext::playerInfo() const { return PlayerInfo::ME.get(); }
bool MorveskContext::userKnown() const { return PlayerInfo::ME->uinfo != nullptr; }
int MorveskContext::playerId() const { return PlayerInfo::ME->pid(); }
std::string MorveskContext::sessionId() const { return PlayerInfo::ME->sessionId; }
bool MorveskContext::moderator() const { return PlayerInfo::ME->isModerator(); }
std::string MorveskContext::userText() const {
  return PlayerInfo::ME->uinfo ? PlayerInfo::ME->uinfo->toString() : "[null]";
}

bool MorveskContext::appActive() const { return navigator_ && navigator_->isAppActive(); }
// An empty `Value` means that there is no navigator or no primary screen yet.
Value MorveskContext::primaryScreen() const {
  auto* screen = navigator_ ? navigator_->primary() : nullptr;
  return screen ? Value(screen->screenId()) : Value();
}
void MorveskContext::networkPopup(bool on) {
  if (navigator_) navigator_->networkPopup(on);
}
// False without platform services: the request has then not been handed to any cache.
bool MorveskContext::cacheDto(const Ref<Dto>& request) {
  return platformServices_ && platformServices_->cacheDto(request);
}

std::string MorveskContext::platformId() const {
  return platformServices_ ? std::string(platformServices_->platform().id()) : "?";
}
// Errors are caught while there are no platform services. Asking the profile at that time would
// itself throw.
bool MorveskContext::shouldCatchErrors() const { return !platformServices_ || profile().shouldCatchErrors(); }

// Builds the text line by line and leaves out what does not exist, so it also works for a report
// from the middle of the start.
std::string MorveskContext::describeSession() const {
  auto* stats = MainStats::ME.peek();
  auto fixed = [](double number, int offset) {
    return TextUtils::formatNumberCustom(number, "", ".", offset);
  };
  auto* primary = navigator_ ? navigator_->primary() : nullptr;
  std::string text = "primary=" + (primary ? primary->id : "null") + "\n";
  auto* secondary = navigator_ ? navigator_->secondary() : nullptr;
  auto* popup = navigator_ ? navigator_->popup() : nullptr;
  if (secondary) text += "secondary=" + secondary->toString() + "\n";
  if (popup) text += "popup=" + popup->toString() + "\n";
  if (platformServices_) {
    text += "network=" + logText(network()) + "|" + platformServices_->networkType() + "\n";
  }
  text += "money=";
  // With 250 cash and 12 coins the line reads "money=250+12". It stays empty until the balance is
  // ready.
  if (stats && stats->ready()) text += std::to_string(stats->cash()) + "+" + std::to_string(stats->coins());
  text += "\nassets=" + Statics::BASE_ASSETS_ID + "/" + std::to_string(Statics::BASE_SCALE) + " " +
          fixed(Statics::SCALE, 1000);
  return text + "\nfps=" + fixed(FpsController::ME->fpsCount(), 100);
}

std::string MorveskContext::describeCounters() const {
  int payments = PlayerInfo::ME->purchaseCount;
  // Three purchases put "payments=3" on a line above the counters. With none, that line is
  // missing.
  return (payments ? "payments=" + std::to_string(payments) + "\n" : "") + MorveskStats::ME->dump();
}
// Returns a reference, so the caller changes the counter in `MorveskStats` itself.
int& MorveskContext::errorCount() { return MorveskStats::ME->errorCount; }

void MorveskContext::nativeOKPopup(const std::string& title, const std::string& body,
                                   const std::string& button, Callback<> listener) {
  // Without platform services no popup appears, and `listener` is dropped without a call.
  if (platformServices_) platformServices_->nativeOKPopup(title, body, button, std::move(listener));
}

}  // namespace domain
