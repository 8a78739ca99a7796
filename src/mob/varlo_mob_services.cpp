/*
 * Connects the app's platform interface to the phone's controllers. `initiate` starts
 * `MobServices` first, then applies the stored settings and gives the rating controller its two
 * events. After that, most calls go straight to one singleton, such as `FBController` or
 * `LeaderboardController`, which holds the state. The methods with logic of their own deal with
 * the avatar label, the login status, error reports and the loading of a game's assets. The HUD
 * may be absent, so it is checked before each use.
 */
#include "mob/varlo_mob_services.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/varlo_statics.h"
#include "engine/data/reports.h"
#include "mob/accounts.h"
#include "mob/cache/cache.h"
#include "mob/context.h"
#include "mob/device/leaderboard_controller.h"
#include "mob/device/network_controller.h"
#include "mob/device/push_controller.h"
#include "mob/device/rate_controller.h"
#include "mob/fb/fb_controller.h"
#include "mob/fb/messages.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/loader_manager.h"
#include "mob/payments/payments_controller.h"
#include "mob/services.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace mob {

// The base class receives its platform here, so `MobContext` must know the store before this
// object is built. Without a store, Android is used, as in `ofStore`.
VarloMobServices::VarloMobServices(Ref<MorveskProfile> profile)
    : PhonePlatformServices(MobContext::ME->store ? *MobContext::ME->store : Platform::Android),
      profile_(std::move(profile)) {}

void VarloMobServices::initiate(Event<>& autoInitiatedUnlock) {
  // This comes first because it opens the cache and fills settings such as `lastAccessDate`.
  MobServices::ME->initiate();
  uploadProps();
  RateController::ME->setRelevantEvent(GameEvents::ME->RATING_RELEVANT_EVENT);
  RateController::ME->setLockDisabledEvent(autoInitiatedUnlock);
}

void VarloMobServices::registerNetworkChangeListener(Callback<bool> listener) {
  NetworkController::ME->registerNetworkChangeListener(std::move(listener));
}
void VarloMobServices::removeNetworkChangeListener(const Callback<bool>& listener) {
  NetworkController::ME->removeNetworkChangeListener(listener);
}

void VarloMobServices::uploadProps() {
  putAllLinks(true);
  const auto& user = PlayerInfo::ME->uinfo;
  auto label = Utils::props().asStringOrNull("label");
  // until the server has sent the player's VIP badge, use the one that is stored on this device
  if (user && !user->pid && label) PhonePlatformServices::setAvatarLabel(*user, Value(*label).toInt());
}
void VarloMobServices::setAvatarLabel(UserInfo& user, int label) {
  PhonePlatformServices::setAvatarLabel(user, label);
  // The label is kept in the settings under the same key that `uploadProps` reads.
  Utils::props().put("label", label);
}

bool VarloMobServices::cacheDto(const Ref<Dto>& dto) {
  // The cast gives null for null and for every other kind of `Dto`. The result therefore tells the
  // caller whether the object was an error report and has been handed to the cache.
  auto dump = std::dynamic_pointer_cast<UserDump>(dto);
  if (dump) Cache::ME->cacheUserDump(dump);
  return dump != nullptr;
}

bool VarloMobServices::facebook() const {
  // Off a device, this is true without further checks. On a device, both conditions are needed: a
  // player with a social id who is offline gets false, and so does one who is online without an
  // id.
  return !MorveskContext::ME->device || (network() && !AccountServices::ME->socialId().empty());
}
void VarloMobServices::registerFacebookStatsChangeListener(Callback<bool> listener) {
  // This goes through `MobServices` and not directly to `FBController`, because `MobServices` also
  // tells a new listener the status that is already known.
  MobServices::ME->registerFacebookStatsChangeListener(std::move(listener));
}
void VarloMobServices::removeFacebookStatsChangeListener(const Callback<bool>& listener) {
  MobServices::ME->removeFacebookStatsChangeListener(listener);
}
// `MobServices::initiate` starts the controller behind this and the following calls only if the
// build has a social library.
void VarloMobServices::connect() { FBController::ME->connect(); }
void VarloMobServices::reconnect() { FBController::ME->reconnect(); }
void VarloMobServices::connectIfExistingSession() { FBController::ME->connectIfExistingSession(); }
void VarloMobServices::disconnect() { FBController::ME->disconnect(); }
bool VarloMobServices::fbControllerIsAvailable() const { return FBController::ME->isAvailable(); }
bool VarloMobServices::checkMobPermission(const std::string& permission) const {
  return FBController::ME->checkMobPermission(permission);
}
void VarloMobServices::postToFeed(const std::string& pictureName, const std::string& titleKey,
                                  const std::string& descriptionKey) {
  FBController::ME->postToFeed(pictureName, titleKey, descriptionKey);
}
void VarloMobServices::requestFbPermission(const std::string& permission) {
  FBController::ME->requestFbPermission(permission);
}
void VarloMobServices::sendRequestToFriend(Callback<const Value&> answer,
                                           const std::vector<std::string>& uids, const std::string& titleKey,
                                           const std::string& messageKey) {
  FBController::ME->sendRequestToFriend(std::move(answer), uids, titleKey, messageKey);
}
// The two lists and the number have no names because they are not used: whatever a caller passes
// there has no effect on the request.
void VarloMobServices::sendRequestSelectedFriends(Callback<const Value&> answer,
                                                  const std::vector<std::string>&,
                                                  const std::vector<std::string>&, int) {
  FBController::ME->sendRequestSelectedFriends(std::move(answer));
}
void VarloMobServices::presentFacebookPageOrProfile(const std::string& pageId) {
  FBController::ME->presentFacebookPageOrProfile(pageId);
}
void VarloMobServices::showFacebookAppInviteDialog(const std::string& appLinkURL,
                                                   const std::string& previewImageURL) {
  FBController::ME->showFacebookAppInviteDialog(appLinkURL, previewImageURL);
}
bool VarloMobServices::isEmailAvailable() const { return FBController::ME->isEmailAvailable(); }
void VarloMobServices::showEmailComposer(const std::string& subject, const std::string& to,
                                         const std::string& body) {
  FBController::ME->showEmailComposer(subject, to, body);
}
void VarloMobServices::showSocialComposer(const std::string& subject, const std::string& message,
                                          const Ref<Bitmap>& image) {
  FBController::ME->showSocialComposer(subject, message, image);
}

void VarloMobServices::loadProducts() {
  MobServices::ME->loadProducts();
  // The HUD is notified as soon as the update has been requested. No callback is awaited here, so
  // the products it finds may still be the earlier ones.
  if (hud()) hud()->notifyProducts();
}
bool VarloMobServices::storeAvailable() const { return PaymentsController::ME->isStoreAvailable(); }
std::vector<int> VarloMobServices::getDisabledProductItems() const { return OpenCredits::disabledItems(); }

bool VarloMobServices::tokenPendingPush() const { return PushController::ME->tokenPendingPush(); }
bool VarloMobServices::tokenGrantAvailable() const { return PushController::ME->tokenGrantAvailable(); }
void VarloMobServices::activatePushTokenGrant() { PushController::ME->activatePushTokenGrant(); }

void VarloMobServices::submitLeaderboardScore(const std::string& category, int score) {
  LeaderboardController::ME->submit(category, score);
}
void VarloMobServices::showLeaderboard(const std::string& category) {
  LeaderboardController::ME->showLeaderboard(category);
}
bool VarloMobServices::isSignedInLeaderboard() const { return LeaderboardController::ME->isSignedIn(); }
bool VarloMobServices::canSignLeaderboard(bool signIn) const {
  // `signIn` selects the question: true asks whether the player can sign in, false whether the
  // player can sign out. `signLeaderboard` uses the flag in the same way.
  return signIn ? LeaderboardController::ME->canSignIn() : LeaderboardController::ME->canSignOut();
}
// `done` goes to whichever of the two actions is chosen, and this method does not call it itself.
void VarloMobServices::signLeaderboard(bool signIn, Callback<> done) {
  if (signIn) {
    LeaderboardController::ME->signIn(std::move(done));
  } else {
    LeaderboardController::ME->signOut(std::move(done));
  }
}

void VarloMobServices::useNativeTimeoutIfGpuViewNotRunning(bool on) {
  LoaderManager::ME->useNativeTimeoutIfGpuViewNotRunning = on;
}
bool VarloMobServices::checkMobGameAssets(const std::string& gameId, Callback<> loaded, const Gamee&) {
  // The answer depends on the game's id alone, and the game object is ignored. `loaded` is handed
  // on to the cache manager, which decides about calling it.
  return CompressedCacheManager::ME->isValid(gameId, std::move(loaded));
}
void VarloMobServices::loadGameAssets(PrimaryScreen& screen, Callback<> loaded) {
  if (auto* notices = hud<NoticeServices>()) notices->showLoading(screen.id);
  // The id and the callback are captured by value, so the answer does not need the screen to exist
  // any more.
  CompressedCacheManager::ME->loadGameAssets(screen, {this, [id = screen.id, loaded](bool success) {
                                                        // The HUD is looked up again because it may have
                                                        // changed or gone since loading began.
                                                        auto* notices = hud<NoticeServices>();
                                                        // The loading notice is removed in both cases, and
                                                        // before `loaded` runs, so that it does not cover
                                                        // what comes next.
                                                        if (notices) notices->hideLoading(id);
                                                        if (success) return loaded();
                                                        // After a failure, `loaded` is not called, so code
                                                        // that waits for it must not count on an answer.
                                                        // Without a HUD, the failure is not shown.
                                                        if (notices) notices->addHudMessage("errorMessage");
                                                      }});
}

}  // namespace mob
