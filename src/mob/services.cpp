/*
 * Brings up the phone's services in a fixed order and reacts to the server's answers. `initiate`
 * registers its listeners first, then opens the cache and sends the requests. The first echo leads
 * to `connectLogin`, and the welcome leads to `notifyWelcomeReceived`, which passes the player's
 * id on and starts the timer for the next hello. `welcomed_` links that moment to later
 * activations of the app. The remaining methods forward to singletons, some after a check for a
 * missing profile or product.
 */
#include "mob/services.h"

#include "domain/context/context.h"
#include "domain/handshake/echo.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/screens.h"
#include "domain/player/player_info.h"
#include "domain/store/product_controller.h"
#include "domain/texts/diction.h"
#include "domain/texts/locale.h"
#include "domain/texts/locale_manager.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/remote_connector.h"
#include "mob/accounts.h"
#include "mob/cache/cache.h"
#include "mob/device/ads.h"
#include "mob/device/attribution.h"
#include "mob/device/core_mobile_services.h"
#include "mob/device/network_controller.h"
#include "mob/device/push_controller.h"
#include "mob/device/rate_controller.h"
#include "mob/fb/fb_controller.h"
#include "mob/payments/payments_controller.h"
#include "mob/profile.h"
#include "platform/app/app.h"
#include "platform/core/clock.h"
#include "platform/device/links.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "qorbin/statics.h"

namespace mob {

namespace {

constexpr int RATING_GAIN = 100;  // a player who wins more coins than this may be asked to rate the app

}  // namespace

// The holder is attached here, before `initiate` can start the Facebook controller, so that it
// also notes the first login status.
MobServices::MobServices()
    : facebookStatus_(std::make_unique<Holder<bool>>(FBController::ME->FACEBOOK_LOGIN_STATUS)) {}

void MobServices::initiate() {
  // Listening starts before the cache is opened, so a storage problem during `startCache` is
  // reported too.
  watch();
  // This is registered before `retrieve` is called below, so the answer cannot arrive unnoticed.
  EchoCommand::ME->SEMAPHORE.acquire({this, &MobServices::connectLogin});
  // When the account is replaced, the player's locales are copied into the cached properties. A
  // locale that is not set leaves the stored one as it is.
  AccountServices::ME->REPLACE.listen({this, [] {
                                         auto& player = *PlayerInfo::ME;
                                         auto& props = Cache::ME->cachedProps();
                                         if (!props) return;
                                         if (player.translationLocale)
                                           props->translationLocale(
                                               std::string(player.translationLocale->code));
                                         if (player.groupLocale)
                                           props->groupLocale(std::string(player.groupLocale->code));
                                       }});
  startCache();
  RemoteDumpCommand::ME->retrieve();
  EchoCommand::ME->retrieve(LocaleManager::ME->country());
  UptimeController::ME->initiate();
  // Without a phone profile, neither push messages nor Facebook are started. A phone build without
  // a social library skips only Facebook.
  if (auto* build = profile()) {
    PushController::ME->initiate(build->createPushEngine());
    if (auto social = build->createFBEngine()) FBController::ME->initiate(social);
  }
  CoreMobileServices::ME->initiate({NetworkController::ME.get(), &NetworkController::check});
  MorveskContext::ME->WELCOME_SEMAPHORE.acquire({this, [this] { notifyWelcomeReceived(); }});
}

/// Begins to log the player in. Called when the login server has answered for the first time.
void MobServices::connectLogin() {
  startRating();
  auto& account = *AccountServices::ME;
  MorveskRemoteConnector::ME->connect(Endpoint::LOGIN, {&account, &AccountServices::loginSourceCallback});
}

void MobServices::watch() {
  EncryptedLocalStoreSource::Events::ME->PROBLEM_EVENT.listen(
      {this, [] { MainStats::ME->produceFlagOrIgnore(FlagInventory::ELS_PROBLEM); }});
  StatsUpdate::STATS_UPDATE_DISPATCHED().listen({this, [](StatsUpdate& update) {
                                                   // The comparison is strict: a gain of 100 coins does
                                                   // nothing, 101 notifies the rating controller,
                                                   // provided that it is waiting.
                                                   if (RateController::ME->waitingForRate() &&
                                                       update.getNetEquivalentCoins() > RATING_GAIN) {
                                                     RateController::ME->notifyAppActivation();
                                                   }
                                                 }});
}

void MobServices::startCache() {
  auto& cache = *Cache::ME;
  cache.initiate();
  // The old date must be read before it is overwritten. If the last start was at 1000 and this one
  // is at 5000, the settings get 1000 and the device stores 5000. On a first start, the setting
  // gets an empty value.
  auto last = cache.pprops()->lastAccessDate();
  Utils::props().put("lastAccessDate", last ? Value(*last) : Value());
  cache.pprops()->lastAccessDate({static_cast<double>(DeviceClock::ME->now())});
  cache.flushAll();
}

void MobServices::startRating() {
  DictionCommand::ME->CALLBACK.add({this, [this] {
                                      // The profile is looked up when the callback runs, not when
                                      // it is added. Without one, the rating controller is not
                                      // initiated.
                                      if (auto* build = profile())
                                        RateController::ME->initiate(build->createRateEngine());
                                    }});
}

void MobServices::tellPlayer() {
  Analytics::ME->setAppUserId(std::to_string(PlayerInfo::ME->pid()));
  DataSourceDispatcher::ME->sendLogin(make<AttributionAssociate>(AttributionTracker::ME->getUID()));
  DataSourceDispatcher::ME->clearWaitingForPidQueue();
}

void MobServices::notifyWelcomeReceived() {
  // The services get the player's id before the event is dispatched, so its listeners can rely on
  // them knowing the player.
  Ads::ME->setUserId(std::to_string(PlayerInfo::ME->pid()));
  tellPlayer();
  PRE_WELCOME_RECEIVED.dispatch();
  // A further welcome replaces the pending timer, so that two of them never run side by side.
  if (helloTimer_) helloTimer_->dispose();
  helloTimer_ = UTimer::timeout("MobServices.notifyMobPreWelcome", {this, &MobServices::resendHello},
                                REDISPATCH_MOB_PRE_HELLO_INTERVAL);
  welcomed_ = DeviceClock::ME->steadySeconds();
}

void MobServices::resendHello() { AccountServices::ME->resendHello(); }

void MobServices::notifyAppActivation() {
  // The steady clock counts seconds, and the factor turns them into the unit of the interval. A
  // welcome at second 100 and an activation at second 1700 are 1600 seconds apart, more than 25
  // minutes, so the hello is sent again. Before the first welcome, `welcomed_` is -1 and nothing
  // is sent.
  double passed = (DeviceClock::ME->steadySeconds() - welcomed_) * Statics::SECOND;
  if (welcomed_ >= 0 && passed > REDISPATCH_MOB_PRE_HELLO_INTERVAL) resendHello();
}
void MobServices::notifyAppDeactivation() {
  AccountServices::ME->LEAVING.dispatch(App::ME->ending());
  MainStats::ME->dispatchUpdate(true);
}

std::string MobServices::mid() const {
  auto* cache = Cache::ME.peek();
  return cache && cache->pprops() ? cache->pprops()->mid() : "";
}
MobProfile* MobServices::profile() const { return MobProfile::current(); }
std::string MobServices::networkType() const { return CoreMobileServices::ME->getNetworkType(); }
Value MobServices::getDeviceDetails() const { return CoreMobileServices::ME->getDeviceDetails(); }

void MobServices::initiatePayment(const Ref<Product>& product, const std::string& friendId) {
  // The payments controller takes a reference, so null has to stop here. It is logged, not thrown.
  if (!product) return Utils::logError(MorveskError("null product"), false);
  PaymentsController::ME->initiatePayment(*product, friendId);
}
void MobServices::loadProducts() { ProductController::ME->updateStore(); }
void MobServices::gotoStore() {
  if (auto* build = profile()) Links::ME->open(build->appLink());
}

void MobServices::registerFacebookStatsChangeListener(Callback<bool> listener) {
  FBController::ME->FACEBOOK_LOGIN_STATUS.listen(listener);
  // Until a status has been dispatched, the listener is only registered, so "not known yet" is not
  // reported as "logged out". Afterwards it is called at once, with the controller's current
  // state.
  if (facebookStatus_->everDispatched) listener(FBController::ME->connected());
}
void MobServices::removeFacebookStatsChangeListener(const Callback<bool>& listener) {
  FBController::ME->FACEBOOK_LOGIN_STATUS.unlisten(listener);
}

void MobServices::notifyReinstallNotSupported() {
  if (MorveskContext::ME->production()) MorveskScreens::ME->REINSTALL_NOT_SUPPORTED.trigger();
}

}  // namespace mob
