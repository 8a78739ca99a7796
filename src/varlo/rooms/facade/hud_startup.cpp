/*
 * Runs the one-time steps of the lobby's start and follows links into it. `HudView::initiate`
 * calls `prepare`, then asks for the welcome, then calls `finish`; `welcomed` and
 * `storeButtonFirstActivation` run when the welcome comes. The first three keep a flag each in
 * this object, so a view made by a reload can go through the same calls without repeating those
 * steps. Links from the start and from push messages end alike: variables go into
 * `DeepLinkInvocation`, then its action is dispatched.
 */
#include "varlo/rooms/facade/hud_startup.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/features/server_features.h"
#include "domain/navigation/deep_link_invocation.h"
#include "domain/player/player_info.h"
#include "domain/store/product_controller.h"
#include "domain/varlo_statics.h"
#include "engine/analytics/analytics.h"
#include "engine/net/pinger.h"
#include "qorbin/log/tried.h"
#include "qorbin/log/utils.h"
#include "varlo/features/live/live_controller.h"
#include "varlo/features/live/store_label_controller.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/games/home_games.h"
#include "varlo/hud/bar/labels/hud_buttons_controller.h"
#include "varlo/hud/bar/labels/store_button.h"
#include "varlo/hud/missions/mission_notifications.h"
#include "varlo/navigation/screens.h"
#include "varlo/rooms/facade/links/screen_links.h"
#include "varlo/sounds/sound_ids.h"
#include "varlo/sounds/varlo_sounds.h"

namespace varlo {

void HudStartup::prepare() {
  // The flag is set before the steps run, so a call that comes in while they are still running
  // returns as well.
  if (std::exchange(prepared_, true)) return;
  SecondaryScreen::disableQueue();
  presetSounds();
  linkRoomsScreens();
  auto& atEachWelcome = CredentialsEvents::ME->UPDATE;
  atEachWelcome.listen({&*VipController::ME, &VipController::request});
  atEachWelcome.listen({&*VarloSounds::ME, &VarloSounds::updatePlayerSettings});
  // Stored under this name because `trackLogin` later adds "HudLoad" to its events by name only. A
  // 32-bit int holds about 24.8 days of milliseconds.
  Analytics::ME->push("HudLoad", static_cast<int>(Utils::lifeSpanInMillis()));
  Utils::log("LOADTIME=" + std::to_string(Analytics::ME->asInt("HudLoad")));
  // Keep this last: code that waits here may open a screen at once, and needs the controllers
  // linked above.
  VarloContext::ME->HUD_SEMAPHORE.tryRelease();
}

void HudStartup::presetSounds() {
  const struct {
    std::vector<std::string> ids;
    int loops;
    double volume;
  } presets[]{
      {{SoundID::HEART_BUBBLES, SoundID::BIRTHDAYCARD_PARTY, SoundID::BIRTHDAYCARD_SIGN}, 0, 0.5},
      {{SoundID::LEVEL_UP_UNLOCKED}, 0, 2},
      {{SoundID::TOURNEY_POSITION_UP, SoundID::TOURNEY_POSITION_DOWN}, 1, 0.7},
  };
  // One call for each row. The third row, for example, gives both tourney sounds 1 as `loops` and
  // 0.7 as volume.
  for (const auto& [ids, loops, volume] : presets)
    Sounds::ME->registerProps(ids, loops, Sounds::Transform({volume, 0}));
}

void HudStartup::finish() {
  if (std::exchange(finished_, true)) return;
  SecondaryAutoTriggerController::ME->initiate();
  // A letter that came by itself gets a card in the lobby when the player has closed it unread.
  Screens::ME->NOTIFICATION.pushReleaseCallback({this, [](NonPrimaryScreen& popup) {
                                                   bool cameByItself = !popup.lastInvocation->carry.empty();
                                                   // The inbox is asked when the popup closes, not when
                                                   // the callback is registered, so a letter that was
                                                   // dealt with meanwhile is judged by its state at
                                                   // that moment.
                                                   if (cameByItself && InboxxController::ME->available())
                                                     hud<LiveServices>()->notifyLiveReady();
                                                 }});

  MissionNotificationsListener::ME->initiate();

  CrossOfferController::ME->dispatch();
  checkDeeplink();
}

/// Runs the steps after the welcome. Errors are caught for each step, so that missing data cannot keep the
/// lobby from opening.
void HudStartup::welcomed() {
  if (std::exchange(welcomed_, true)) return hud<OfferServices>()->updateStoreLabels();  // the bar is new
  tried([] { LiveController::ME->initiate(); });

  tried([] { ScreenSessionsController::ME->retrieveHomeGames(); });
  // Both calls share one block, so an error in the first skips the second. `notifyProductsLoaded`
  // can set `productsLoaded_`, without which `triggerOutOfMoneyStore` does not open the store.
  tried([] {
    hud()->notifyProducts();
    hud()->notifyProductsLoaded();
  });
  Pinger::ME->start();
  trackLogin();
}

void HudStartup::trackLogin() {
  auto& analytics = *Analytics::ME;
  analytics.push("HudWelcome", static_cast<int>(Utils::lifeSpanInMillis()));
  int logins = PlayerInfo::ME->loginCount;
  analytics.track(AnalEvent("LOGIN")
                      .withIntParam("login_count", logins)
                      .withIntProp("HudLoad")
                      .withIntProp("HudWelcome"));
  // The count is expected to include the present login. With 1, both LOGIN and FIRST_LOGIN are
  // sent; with 5, only LOGIN; with 0, LOGIN is sent and an error is logged.
  if (logins == 0) Utils::logError(MorveskError("VarloPlayerInfo.ME.loginCount == 0"), false);
  if (logins == 1) analytics.track(AnalEvent("FIRST_LOGIN").withIntProp("HudLoad").withIntProp("HudWelcome"));
}

void HudStartup::storeButtonFirstActivation() {
  DealSpinController::ME->checkRequest();
  ZivovoController::ME->checkRequest();

  auto& buttons = *HudButtonsController::ME.get();
  // This function has no flag and runs after each welcome that reaches the view. So sale and deal
  // are cleared first, and come back below only if they still hold.
  buttons.storeButtonRemoveState(StoreButton::STATE_SALE | StoreButton::STATE_DEAL);
  if (const auto& bonus = PaymentBonus::ME; bonus && bonus->hasBonus())
    buttons.storeButtonAddState(
        {StoreButton::STATE_SALE, nullptr, bonus->secondsToExpire(), bonus->bonusPercent});
  // A deal is shown only if it exists, its schedule has not expired and the player has not bought
  // today's deal yet.
  if (auto deal = ProductsController::ME->findDeal();
      deal && !deal->scheduleDetails->expired() && !LastPurchasedDailyDealController::ME->purchased())
    buttons.storeButtonAddState({StoreButton::STATE_DEAL, deal});
  if (const auto& promo = PaymentLimitedPromo::ME; promo && Products::ME)
    buttons.storeButtonAddState({StoreButton::STATE_NX1, promo->product()});
}

// --- links

void HudStartup::checkDeeplink() {
  // The flag stays unset while the pictures are loading, so that a later call can still follow the
  // link. `finish` calls this only once, so after an early return another call must come when they
  // are ready.
  if (deeplinkFlag_ || !Screens::ME->HUD.isAsyncAssetComplete) return;
  deeplinkFlag_ = true;
  auto& links = *DeepLinkInvocation::ME;
  auto referer = Utils::props().asStringOrNull("referer");
  if (referer && !VarloContext::ME->mobile())
    links.loadVariables(*referer, DeepLinkInvocation::Origin::OUTSIDE);
  // Dispatched even without a referer, so that listeners can act on what `DeepLinkInvocation`
  // already holds.
  links.DEEPLINK_INVOCATION_ACTION.dispatch();
}

void HudStartup::followPushMessages() {
  PushNotificationEvents::ME->NOTIFY_PUSH_READ_EVENT.listen({this, &HudStartup::checkPushNotification});
}

// A flag "X" becomes "?goto=X", the same form as a link's variables. `deeplinkFlag_` plays no part
// here, so the game can follow many push messages in one run.
void HudStartup::checkPushNotification(const std::string& flag) {
  DeepLinkInvocation::ME->loadVariables("?goto=" + flag, DeepLinkInvocation::Origin::INBOX);
  DeepLinkInvocation::ME->DEEPLINK_INVOCATION_ACTION.dispatch();
}

}  // namespace varlo
