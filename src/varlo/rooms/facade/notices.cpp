// The part of `RoomsHudServices` that passes news from the server and the rooms on to the features, for
// example a payment or a present.

#include "domain/context/context.h"
#include "domain/features/server_features.h"
#include "domain/handshake/echo.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/store/products.h"
#include "domain/varlo_statics.h"
#include "qorbin/log/utils.h"
#include "varlo/features/bingo/feeds.h"
#include "varlo/features/bingo/hud_engine.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/features/live/store_label_controller.h"
#include "varlo/hud/bar/labels/hud_buttons_controller.h"
#include "varlo/hud/bar/top/rooms_hud.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/hud/chat/window/zuv_loader.h"
#include "varlo/hud/login/login_screen_controller.h"
#include "varlo/hud/missions/mission_controller.h"
#include "varlo/hud/popups/bingo/auto_buy.h"
#include "varlo/hud/popups/notices/credit_popup.h"
#include "varlo/hud/profile/steps.h"
#include "varlo/hud/rewards/daily/daily_bonus_screen.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/hud/store/offers/limited_promo.h"
#include "varlo/hud/store/screen/store_screen_controller.h"
#include "varlo/hud/support/support_pages.h"
#include "varlo/hud/tourneys/tournament_bar.h"
#include "varlo/hud/vip/vip_screen.h"
#include "varlo/navigation/screens.h"
#include "varlo/rooms/facade/hud_services.h"
#include "view/animation/juggler.h"

namespace varlo {

// --- the store

void RoomsHudServices::processPayment(const Ref<Product>& product, bool success) {
  Utils::log("HudView.processPayment: " + logText(success) + " | " + logText(product));
  if (success && product) {
    purchases_.paid(product);
  } else {
    purchases_.failed(product);
  }
}

void RoomsHudServices::notifyProducts() { StoreScreenController::ME->notifyItems(); }

void RoomsHudServices::notifyProductsLoaded(const Value& details) {
  // Never set `productsLoaded_` to false here: an earlier call may have brought the store's prices. While it
  // is false, the store does not open for a player who runs out of money.
  if (!details.isNull() || !VarloContext::ME->mobile()) productsLoaded_ = true;
  StoreScreenController::ME->loadItems();
  if (HudButtonsController::ME) HudButtonsController::ME->storeButtonUpdateState();
}

void RoomsHudServices::updatePaymentLimitedPromo(const PaymentLimitedPromo& promo) {
  StoreScreenController::ME->updateStock(promo);
  LimitedPromoPopupController::ME->updateStock();
}

void RoomsHudServices::notifyPaymentLimitedPromoPayers(const PaymentLimitedPromoPayers& payers) {
  LimitedPromoPopupController::ME->updatePromoPayers(payers);
}

// --- what the server owes the player

bool RoomsHudServices::notifyReverseStats(const ReverseStatsList& list) {
  if (!startup_.prepared()) return false;
  CreditPopupController::ME()->notifyReverseStats(list);
  return true;
}

void RoomsHudServices::notifyCollectableCredit(const Ref<CollectableMoney>& money, const std::string& key) {
  CreditPopupController::ME()->pushCredit(Credit::fromGeneric(money, key));
}

/// Shows the newest letter from the server to the player in a popup. Before the lobby is open, does nothing,
/// because a card in the lobby will show the letter.
void RoomsHudServices::notifyInboxMessages() {
  juggler->remove(std::exchange(letterWaits_, nullptr));
  // The server may send presents together with a letter. Open the letter's popup a moment later, so that the
  // player sees the presents first.
  if (navigator()->primary()) openLetter(InboxxController::ME->message(), 0.1);
}

/// Opens the letter after `seconds`, or later, as soon as it disturbs nobody. Does not open it if the player
/// has read it meanwhile, or has opened the page to which it leads.
void RoomsHudServices::openLetter(const Ref<InboxxMessage>& letter, double seconds) {
  auto open = [this, letter] {
    auto& inbox = *InboxxController::ME;
    if (const auto* page = navigator()->secondary()) inbox.notifyVisit(page->id);
    if (!letter || letter != inbox.message()) return;
    if (!canBotherWithAutomaticPopups()) return openLetter(letter, 1);
    Screens::ME->NOTIFICATION.trigger(nullptr, {letter});
  };
  letterWaits_ = juggler->delayCall({this, open}, seconds);
}

// --- rewards

void RoomsHudServices::updateDailyBonus() { DailyBonusScreenController::updateDailyBonus(); }

// --- VIP

void RoomsHudServices::notifyVipStatus(const Ref<VipStatus2>& vip) {
  // a letter that tells of a lapsed level is out of date
  if (vip->vip()) InboxxController::ME->notifyVisit(Screens::ME->VIP_WARNING.id);
  if (VipScreenController::ME) VipScreenController::ME->updateView();
  VarloEvents::ME->UPDATE_VIP_STATUS.dispatch();
  FeatureItemsController::ME->update();
}

void RoomsHudServices::notifyVipPackagePurchase(const StatsMoney& money,
                                                const Ref<VipPackagePurchase>& purchase) {
  if (VipScreenController::ME) {
    VipScreenController::ME->updatePuchase(money, purchase);
  } else {
    // The VIP screen is not open, so no money can fly from it to the counters. Let them show the purchased
    // money at once.
    unlockRest("RoomsHudServices:notifyVipPackagePurchase", money);
  }
  FeatureItemsController::ME->update();
}

void RoomsHudServices::notifyVipUpgrade(const Ref<VipUpgrade>& upgrade) {
  FeatureItemsController::ME->update();
}

// --- the live cards

void RoomsHudServices::notifyLiveReady() { VarloEvents::ME->LIVE_READY_EVENT.dispatch(); }

void RoomsHudServices::updateStoreLabels() {
  juggler->delayCall({StoreLabelController::ME.get(), &StoreLabelController::update}, 5);
}

// --- missions

MissionServices* RoomsHudServices::getMissionServices() { return MissionController::ME.get(); }

// --- tournaments

TourneyServices* RoomsHudServices::getTourneyServices() { return TourneyViewController::ME.get(); }

// --- identity

bool RoomsHudServices::checkId() {
  const auto& user = PlayerInfo::ME->uinfo;
  if (Echo::inPidMode() ? user && user->isIdentified() : VarloContext::ME->facebook()) return true;
  if (Echo::inPidMode()) {
    Screens::ME->PROFL.trigger();
  } else {
    Screens::ME->FACEBOOK_CONNECTION.trigger();
  }
  return false;
}

void RoomsHudServices::showLogin(const std::string& origin) { LoginScreenController::ME->show(origin); }
void RoomsHudServices::hideLogin() { LoginScreenController::ME->hide(); }
void RoomsHudServices::openLoginScreen(const std::string& screen) { LoginScreenController::ME->open(screen); }

void RoomsHudServices::triggerRoomGame(const Gamee& bingo, const Ref<RoomFeed>& room) {
  auto enter = [&bingo, room] { navigator()->goToRoom(bingo, room); };
  if (!Echo::inPidMode() || !PlayerInfo::ME->isGuest()) return enter();
  Screens::ME->PROFL.trigger(nullptr, {static_cast<int>(ChooseProflComp::PROFL_GUEST), Value(this, enter)});
}

// --- bingo rooms

void RoomsHudServices::connectToFirstRoom(const Gamee& bingo) {
  auto feed = BingoFeeds::ME->getFeed(bingo);
  auto room = feed ? feed->defaultRoomFeed() : nullptr;
  if (!room) return Utils::log("NO ROOM OF " + std::string(bingo.row().className));
  HudEngine::ME->connectToRoom(bingo, room);
}

void RoomsHudServices::notifyBingoWinnerLastPrizes(const Ref<bingo::BingoWinnerLastPrizes>& prizes) {
  auto* history =
      dynamic_cast<VictoryHistoryPopupController*>(Screens::ME->BINGO_VICTORY_HISTORY.controller().get());
  if (history) history->updatePopup(*prizes);
}

void RoomsHudServices::hideAutoBuyButton(bool warning) {
  BarServices::hideAutoBuyButton(warning);
  if (warning && Hud::ME) Screens::ME->AUTO_INSUFFICIENT_BALANCE.trigger();
}

// --- the chat

ZuvClientServices* RoomsHudServices::getZuvClientServices() { return VarloZuvClientServices::ME.get(); }

bool RoomsHudServices::isFriend(const UserInfo& user) const {
  return user.annex() && ZuvController::ME->isContact(user);
}

void RoomsHudServices::notifyAppActivation() { ZuvController::ME->notifyAppActivation(); }

void RoomsHudServices::makeWay() {
  if (Zuv::ME && Zuv::ME->isZuvVisible()) Zuv::ME->turnZuv(false);
  if (Settings::ME && Settings::ME->isOpen()) Settings::ME->hide();
}

void RoomsHudServices::gotoZuv() {
  if (Hud::ME) Hud::ME->gotoZuv();
}

void RoomsHudServices::goToZuvGiftList() {
  if (RoomsHud::ME) RoomsHud::ME->goToZuvGiftList();
}

void RoomsHudServices::goToZuvInviteFriend() {
  if (RoomsHud::ME) RoomsHud::ME->goToZuvInviteFriend();
}

void RoomsHudServices::showPopupZuvInvite(const Ref<UserInfo>& user) {
  if (RoomsHud::ME) RoomsHud::ME->showPopupZuvInvite(user);
}

// --- support

QuiboClientServices* RoomsHudServices::getQuiboClientServices() { return SupportPages::ME.get(); }

}  // namespace varlo
