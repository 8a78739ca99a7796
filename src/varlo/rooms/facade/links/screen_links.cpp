/*
 * Connects the screens of two catalogues, `Screens` and `MorveskScreens`, with the controllers
 * that run them, then tells `DeepLinkInvocation` which screens a link may open.
 * `HudStartup::prepare` calls `linkRoomsScreens` once, before it releases the HUD semaphore and
 * before `finish` follows the first link. An entry for `linkAll` holds a screen, its controller
 * and, for some screens, a list of pretasks. Most controllers are known only to their screen; a
 * few are also kept in a singleton, because `RoomsHudServices` passes news to them directly.
 */
#include "varlo/rooms/facade/links/screen_links.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/navigation/deep_link_invocation.h"
#include "domain/store/product_controller.h"
#include "varlo/assets/hud_assets.h"
#include "varlo/features/bingo/last_jackpots.h"
#include "varlo/hud/live/cards/jackpot_info_popup.h"
#include "varlo/hud/live/live_screen.h"
#include "varlo/hud/live/store_cards.h"
#include "varlo/hud/loaders/plovo_loading.h"
#include "varlo/hud/login/login_screen_controller.h"
#include "varlo/hud/missions/marathon/marathon_screen.h"
#include "varlo/hud/popups/bingo/auto_buy.h"
#include "varlo/hud/popups/bingo/last_winners.h"
#include "varlo/hud/popups/forms/age_popup.h"
#include "varlo/hud/popups/forms/form_popups.h"
#include "varlo/hud/popups/notices/credit_popup.h"
#include "varlo/hud/popups/notices/help_popups.h"
#include "varlo/hud/popups/notices/share_popup.h"
#include "varlo/hud/popups/notification_popup.h"
#include "varlo/hud/popups/system_popups.h"
#include "varlo/hud/popups/warning_popup.h"
#include "varlo/hud/profile/profl_screen.h"
#include "varlo/hud/rewards/daily/daily_bonus_screen.h"
#include "varlo/hud/rewards/level/level_up_screen.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/hud/store/offers/limited_promo.h"
#include "varlo/hud/store/offers/purchase_motion_popup.h"
#include "varlo/hud/store/offers/time_bonus_popup.h"
#include "varlo/hud/store/offers/vip_store.h"
#include "varlo/hud/store/screen/store_screen_controller.h"
#include "varlo/hud/store/spins/deal_spin_popup.h"
#include "varlo/hud/store/spins/lucky_spin_popup.h"
#include "varlo/hud/support/quibo_rate_popup.h"
#include "varlo/hud/vip/vip_screen.h"
#include "varlo/navigation/remote_event_controller.h"
#include "varlo/navigation/screens.h"
#include "varlo/shell/screen_link.h"

namespace varlo {

namespace {

void linkNotices(Screens& s, MorveskScreens& common) {
  // Each screen gets a controller of its own, so two warnings share no state. The list works only
  // while all its screens have the same type, because the loop deduces one pointer type for them.
  for (auto* warning :
       {&common.DIALOG, &common.PURCHASE_NOT_COMPLETED, &common.PURCHASE_UNCHECKED,
        &common.REINSTALL_NOT_SUPPORTED, &common.CAMPAIGN_ALERT, &s.DUPLICATE_LOGIN, &s.MAINTENANCE,
        &s.BLOCKED, &s.UNDERAGE, &s.PURCHASE_DISABLED, &s.AUTO_INSUFFICIENT_BALANCE, &s.VELTO_JACKPOT_MISSED,
        &s.EMAIL_SENT, &s.ADDRESS_SENT, &s.MAIL_SUPPORT, &s.GAME_LOCKED}) {
    warning->link(make<WarningPopupController>());
  }
  // `RoomsHudServices::openLetter` shows the server's letters in `NOTIFICATION`, and
  // `HudStartup::finish` adds a callback for its closing.
  for (auto* notification : {&s.NOTIFICATION, &common.UPDATE_NOTIFICATION, &common.FORCED_UPDATE_NOTIFICATION,
                             &common.STORE_UNAVAILABLE}) {
    notification->link(make<NotificationController>());
  }
  linkAll({
      {s.FATAL_ERROR, make<FatalErrorPopUpController>()},
      {s.ENGINE_PING_TIMEOUT, make<PingTimeoutController>()},
      {common.MOBILE_BLOCK, make<MobileBlockPopupController>()},
      {common.NETWORK_CONNECT, make<NetworkConnectionController>()},
      {s.RESERVED_CARDS_EXIT_ROOM_CONFIRMATION,
       make<WarningPopupController>(Callback<>{hud(),
                                               [] {
                                                 // The panel is looked up when the callback runs, not
                                                 // when the screen is linked, as it may not exist at
                                                 // either time.
                                                 if (Settings::ME) Settings::ME->exitGameButton->forceClose();
                                               }})},
  });
  RemoteEventController::ME->initialize();
}

void linkStore(Screens& s) {
  // Passed on as addresses, so the screens below refer to the same two tasks and hold no copies.
  auto* pictures = &AssetsManagerHud::ME->pretask;
  auto* products = &ProductController::ME->pretask;

  DealCardsMaker::ME.use<StoreCardsMaker>();

  // These two must exist before news about products or promos arrives, because `RoomsHudServices`
  // calls them through `ME` without a check. `HudStartup::welcomed` sends the first such news,
  // after `prepare` has come through here.
  StoreScreenController::ME = make<StoreScreenController>();
  LimitedPromoPopupController::ME = make<LimitedPromoPopupController>();

  // `SHOP` and `LIMITED_PROMO` must get the objects kept in `ME`. With new ones, updates of the
  // stock would go to controllers that no screen uses.
  linkAll({
      {s.SHOP, StoreScreenController::ME.ref(), {products, pictures}},
      {s.VIP_STORE, make<VipStoreScreenController>(), {products, pictures}},
      {s.DEAL_SPIN, make<DealSpinPopupController>(), {pictures}},
      {s.LUCKY_SPIN, make<LuckySpinPopupController>(), {pictures, &LuckySpinController::ME->pretask}},
      {s.LIMITED_PROMO, LimitedPromoPopupController::ME.ref(), {products, pictures}},
      {s.TIME_BONUS, make<TimeBonusPopupController>()},
      {s.PURCHASE_SETTLED, make<StoreMotionPopupController>()},
  });
}

void linkFeatures(Screens& s) {
  auto* pictures = &AssetsManagerHud::ME->pretask;
  // One controller serves two screens: it runs `VIP_STARS`, and its `shopPack` is the callback of
  // the `VIP_CONFIRM_SHOP` warning. A second controller there would not know what the player did
  // on the first screen.
  auto vip = make<VipScreenController>();

  linkAll({
      // Rewards.
      {s.LEVEL_UP, make<LevelUpScreenController>(), {pictures}},
      {s.DAILY_BONUS, make<DailyBonusScreenController>()},

      // VIP.
      {s.VIP_STARS, vip, {pictures}},
      {s.VIP_CONFIRM_SHOP,
       make<WarningPopupController>(Callback<>{vip.get(), &VipScreenController::shopPack})},
      {s.VIP_WARNING, make<VipWarningPopupController>()},

      // Missions.
      {s.MARATHON, make<MarathonScreenController>(), {pictures}},

      // Live cards.
      {s.LIVE, make<PlainScreenController<LiveScreen>>()},

      // Account.
      {s.PROFL, make<ProflScreenController>(), {pictures}},

      // Support.
      {s.QUIBORATE_POPUP, make<QuiboRatePopupController>()},
  });
}

void linkPopups(Screens& s, MorveskScreens& common) {
  // Both Facebook popups get this same action. It captures nothing and finds the login controller
  // only when it runs.
  Callback<> connect{hud(), [] { LoginScreenController::ME->connectToFacebookFromLobby(); }};

  // Two entries depend on code elsewhere. `REVERSE_STATS` needs the shared
  // `CreditPopupController`, since `RoomsHudServices` pushes credits into that one.
  // `BINGO_VICTORY_HISTORY` must keep a `VictoryHistoryPopupController`:
  // `notifyBingoWinnerLastPrizes` casts to this class, and with another one it would drop the
  // prizes without a message.
  linkAll({
      {s.AGE_REQUIREMENT, make<AgeRequirementPopupController>()},
      {s.REVERSE_STATS, CreditPopupController::ME()},
      {s.SHARE, make<SharePopupController>()},
      {s.FACEBOOK_CONNECTION, make<FacebookConnectionPopupController>(connect)},
      {s.FACEBOOK_GUEST_CONNECTION, make<FacebookGuestConnectionPopupController>(connect)},
      {common.PUSH_NOTIFICATION_HELP, make<PushNotificationHelpPopupController>()},
      {s.GET_ADDRESS, make<GetAddressPopupController>()},
      {s.FEEDBACK_POPUP, make<FeedbackPopupController>()},
      {s.VIP_ONLY, make<VipOnlyPopupController>()},
      {s.JACKPOT_INFO, make<JackpotInfoPopupController>()},

      // Bingo rooms.
      {s.AUTO_BUY_POPUP, make<AutoBuyPopupController>()},
      {s.BINGO_VICTORY_HISTORY, make<VictoryHistoryPopupController>()},
      {s.VELTO_LAST_WINNERS, make<LastWinnersPopupController>(), {&VeltoLastJackpotController::ME->pretask}},
  });
}

/// Sets which screens a link may open. A link can contain any text. So it must not open screens that show
/// that text as the game's own, that spend something after a "yes", that need a value which is not text, or
/// that the player cannot leave.
void allowLinks(const Screens& s, const MorveskScreens& common) {
  // A new screen stays closed to links until it is added here; check it against the rules above
  // first. `VIP_CONFIRM_SHOP`, for example, is left out because its callback is `shopPack`, and
  // `DIALOG` because it is a general warning popup.
  DeepLinkInvocation::ME->allowOnly({&s.SHOP, &s.VIP_STORE, &s.DEAL_SPIN, &s.LIMITED_PROMO, &s.TIME_BONUS,
                                     &s.DAILY_BONUS, &s.VIP_STARS, &s.VIP_WARNING, &s.JACKPOT_INFO,
                                     &s.MARATHON, &s.LIVE, &s.PROFL, &s.GET_ADDRESS, &s.FEEDBACK_POPUP,
                                     &s.FACEBOOK_CONNECTION, &common.PUSH_NOTIFICATION_HELP,
                                     &common.UPDATE_NOTIFICATION, &common.FORCED_UPDATE_NOTIFICATION});
}

}  // namespace

// The four groups of links name different screens. A screen added to one of them should not appear
// in another, or it would be linked twice.
void linkRoomsScreens() {
  linkNotices(*Screens::ME, *MorveskScreens::ME);
  PlovoLoaderScreenController::linkAll();
  linkStore(*Screens::ME);
  linkFeatures(*Screens::ME);
  linkPopups(*Screens::ME, *MorveskScreens::ME);
  // The list must be set before `HudStartup::checkDeeplink` dispatches the first link. This holds
  // because `HudView::initiate` calls `prepare` before `finish`.
  allowLinks(*Screens::ME, *MorveskScreens::ME);
}

}  // namespace varlo
