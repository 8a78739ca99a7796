// The weights of all features: how important each is now in the lists of recommendations. If a feature has
// several weights for a list, one is chosen at random each time the list is made. With 0 the feature is left
// out that time.

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/features/server_features.h"
#include "domain/player/player_info.h"
#include "domain/store/lucky_spin.h"
#include "domain/store/product_controller.h"
#include "platform/core/random.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/bingo/jackpots.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/features/live/next_rounds.h"
#include "varlo/features/missions/daily_mission_controller.h"
#include "varlo/features/missions/promo_controller.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/features/rewards/deal_spin.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/features/tourneys/tourney_controller.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/games/home_games.h"

namespace varlo {

namespace {

// Decides from the player's present state how strongly each feature is recommended. A row joins a
// feature and its name to a function that asks the controllers anew and returns weights, and some
// rows add a check for cards already shown or an action for a tap. The helpers before the table
// hold longer or shared conditions, and empty weights leave a feature out of every list. `when`
// receives both sets of weights already built, so its condition cannot guard an expression inside
// them.
Weights when(bool condition, Weights weights, Weights otherwise = {}) {
  return condition ? weights : otherwise;
}

// The rows for letters, the daily deal, the lucky spin and VIP do not test this here, so a new row
// that blocked players must not see has to ask for it itself.
bool unblocked() { return !PlayerInfo::ME->blocked; }
PlatformServices& device() { return *VarloContext::ME->platformServices(); }
const HomeGames& homeGames() { return ScreenSessionsController::ME->retrieveHomeGames(); }
const VipStatus2& vipStatus() { return VipStatus2::now(); }

bool hasTourneys() { return unblocked() && TourneyController::ME->available(); }
bool hasLetters() { return InboxxController::ME->available(); }

// Takes a member function, such as `&Identity::hasEmail`, so that one test serves the three
// connect rows. Without an identity the answer is false, and the member function is not called on
// null.
bool lacks(bool (Identity::*has)() const) {
  const auto& identity = CredentialServices::ME->identity();
  return unblocked() && identity && !(*identity.*has)();
}

// With {6, 3, 0, 0, 0} each number has one chance in five, so the deal reaches the lobby in about
// two of five lists. In the other case it keeps a steady 1 in the store and gets no place in the
// lobby or on the button.
Weights dailyDeal() {
  if (!ProductsController::ME->findDeal()) return {};
  return when(LastPurchasedDailyDealController::ME->available(),
              {.lobby = {6, 3, 0, 0, 0}, .store = {6}, .storeLabel = {5}}, {.store = {1}});
}

Weights dailyMissions() {
  const auto& missions = *DailyMissionController::ME;
  if (!unblocked() || !missions.running()) return {};
  return when(missions.accomplished(), {.live = {1}}, {.lobby = {5}, .live = {5}});
}

// The first stage that holds decides. On the live page the stages give 8, 7 and 4, and a mission
// that has recently expired stays there at 4 without a place in the lobby.
Weights scheduled(const ScheduledMissionKeeper& mission, bool recentlyExpired = false) {
  if (!unblocked()) return {};
  if (mission.running()) return {.lobby = {8}, .live = {8}};
  if (mission.imminent()) return {.lobby = {8}, .live = {7}};
  return when(recentlyExpired || mission.programmed(), {.live = {4}});
}

Weights luckySpin() {
  const auto& spin = *LuckySpinController::ME;
  if (spin.canSpin()) return {.lobby = {6, 3, 0, 0, 0}, .store = {5}, .storeLabel = {6}};
  return when(!spin.purchased(), {.lobby = {3, 1}, .store = {5, 2, 1}, .storeLabel = {5, 2, 1}});
}

// Tests the shorter time first, because a round within it is also within the longer one. With 24
// and 168 hours, a round 20 hours away gets the lobby and 8 on the live page, one 100 hours away
// only 4 on the live page, and one 200 hours away nothing.
template <class Round>
Weights prizeRound(const NextRounds<Round>& rounds, int imminentHours, int programmedHours, int lobby) {
  if (rounds.within(imminentHours)) return {.lobby = {lobby}, .live = {8}};
  return when(rounds.within(programmedHours), {.live = {4}});
}

Weights rating() {
  // The random draw is skipped when `waitingForRate` already holds. Otherwise about one draw in
  // ten passes on mobile, and then one of six numbers is above 0, so the request reaches about one
  // lobby list in sixty.
  bool asks = device().waitingForRate() || (VarloContext::ME->mobile() && Random::ME->next() < 0.1);
  return when(unblocked() && asks, {.lobby = {7, 0, 0, 0, 0, 0}});
}

Weights vipExpiring() {
  const auto& vip = vipStatus();
  return when(!vip.expired() && vip.expirable() && vip.daysToExpire() < 7, {.lobby = {8}});
}

// `ITEM(RatingItem)` becomes `Feature::RatingItem, "RatingItem"` and fills the first two fields of
// a row. The name thus cannot differ from the enumerator, which matters because analytics and the
// store's button receive it as text.
#define ITEM(name) Feature::name, #name
// clang-format off
const FeatureItem::Row CATALOGUE[] = {
    {ITEM(ZivovoItem), [] { return when(ZivovoController::ME->full(),
        {.lobby = {6, 4, 1, 0, 0}, .store = {6, 2, 2, 2}, .storeLabel = {6, 1, 1, 1}}, {.store = {2}}); }},
    {ITEM(CrossZaviVBItem), [] { return Weights(); }},
    {ITEM(DailyDealItem), dailyDeal},
    {ITEM(DailyMissionItem), dailyMissions},
    {ITEM(DiscoverItem), [] { return when(homeGames().discoverable != nullptr, {.lobby = {7, 0, 0}}); }},
    {ITEM(FanpageLikeItem), [] { return when(unblocked() && FanpageLikeController::ME->available(), {.lobby = {6, 4}}); }},
    {ITEM(FriendGiftItem), [] { return when(ZuvController::ME->hasContacts(),
        {.lobby = {7, 0, 0, 0, 0, 0}, .store = {3, 2, 1, 1, 1}, .storeLabel = {6, 2, 1, 1, 1}}); }},
    {ITEM(InboxxItem), [] { return when(hasLetters(), {.lobby = {10}}); }, hasLetters},
    {ITEM(InviteItem), [] { return when(unblocked() && ZuvController::ME->initiated(), {.lobby = {7, 4, 0, 0, 0, 0, 0}}); }},
    {ITEM(JackpotFeedItem), [] { return when(JackpotFeeds::ME && !JackpotFeeds::ME->feeds.empty(),
        {.lobby = {5, 0, 0, 0, 0}, .live = {2, 0, 0, 0, 0}}); }},
    {ITEM(JamboreeItem), [] { return scheduled(*JamboreeController::ME); }},
    {ITEM(LuckySpinItem), luckySpin},
    {ITEM(MarathonItem), [] { return scheduled(*MarathonController::ME, MarathonController::ME->recentlyExpired()); }},
    {ITEM(SorvaneEmailConnectItem), [] { return when(lacks(&Identity::hasEmail), {.lobby = {6, 3, 1, 1, 1, 1}}); }},
    {ITEM(SorvaneFacebookConnectItem), [] { return when(lacks(&Identity::hasFacebook), {.lobby = {6, 3, 1, 1, 1}}); }},
    {ITEM(SorvanePhoneConnectItem), [] { return when(lacks(&Identity::hasPhone), {.lobby = {6, 3, 1, 1, 1, 1, 1}}); }},
    {ITEM(MegaSpecialRoundItem), [] { return prizeRound(nextMegaRounds(), 24, 168, 6); },
        [] { return nextMegaRounds().nextRound != nullptr; }},
    {ITEM(PaymentBonusItem), [] { return when(unblocked() && PaymentBonus::ME && PaymentBonus::ME->hasBonus(),
        {.lobby = {8, 4}, .store = {8}, .storeLabel = {6}}); }},
    {ITEM(PaymentLimitedPromoItem), [] { return when(unblocked() && PaymentLimitedPromo::ME && PaymentLimitedPromo::ME->running(),
        {.lobby = {9}, .store = {9}, .storeLabel = {7}}); }},
    {ITEM(PlayerAddressItem), [] { return when(unblocked() && PlayerAddress::ME, {.lobby = {6, 4}}); }},
    {ITEM(PromoItem), [] { return scheduled(*PromoController::ME); }},
    {ITEM(PushTokenPendingItem), [] { return when(device().tokenPendingPush(), {.lobby = {7, 0, 0, 0, 0, 0}}); },
        nullptr, [] { device().activatePushTokenGrant(); }},
    {ITEM(RatingItem), rating},
    {ITEM(ReplayItem), [] { return when(homeGames().replayable != nullptr, {.lobby = {7, 6, 0, 0, 0, 0, 0, 0, 0, 0, 0}}); }},
    {ITEM(SpecialRoundItem), [] { return prizeRound(nextSpecialRounds(), 1, 24, 7); },
        [] { return nextSpecialRounds().nextRound != nullptr; }},
    {ITEM(TourneyItem), [] { return when(hasTourneys(), {.lobby = {5}, .live = {5}}); }, hasTourneys},
    {ITEM(VipDealsItem), [] { return when(vipStatus().vip(), {.lobby = {6, 4, 4, 0, 0, 0}}); }},
    {ITEM(VipExpiredItem), [] { return when(vipStatus().expired(), {.lobby = {7, 4, 1}}); }},
    {ITEM(VipExpiringItem), vipExpiring},
    {ITEM(VipProgramItem), [] { return when(!vipStatus().vip(), {.lobby = {6, 3, 1, 1, 1}}); }},
    {ITEM(VipStoreItem), [] { return when(vipStatus().vip(), {.store = {3}, .storeLabel = {4}}, {.store = {1}}); }},
    {ITEM(DefaultStoreItem), [] { return Weights{.storeLabel = {5}}; }},
};
// clang-format on
#undef ITEM

}  // namespace

// Items keep a reference to their row, so the span has to point to the static table and not to a
// copy.
std::span<const FeatureItem::Row> FeatureItem::catalogue() { return CATALOGUE; }

}  // namespace varlo
