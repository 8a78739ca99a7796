#pragma once

#include "domain/features/server_features.h"
#include "domain/money/reverse_stats.h"
#include "domain/store/product_controller.h"
#include "platform/time/juggler.h"
#include "varlo/features/accounts/login_services.h"
#include "varlo/features/chat/zuv_client_services.h"
#include "varlo/features/live/live_controller.h"
#include "varlo/features/rewards/daily_bonus.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/navigation/room_bar.h"
#include "varlo/rooms/facade/hud_startup.h"
#include "varlo/rooms/facade/purchases.h"
#include "varlo/shell/bar_services.h"

namespace varlo {

/// The bar's services in the app with many rooms: `hud()`, and `hud<…>()` for each feature's interface. A
/// reload replaces the bar but not this object, so there may be no bar. The code is in three files: money.cpp
/// for counters and checks, hud_services.cpp for calls to the bar, and notices.cpp for calls to the features.
class RoomsHudServices final : public BarServices,
                               public CounterServices,
                               public NoticeServices,
                               public RoomBarServices,
                               public CreditServices,
                               public InboxServices,
                               public OfferServices,
                               public LiveServices,
                               public DailyBonusServices,
                               public VipServices,
                               public LoginServices,
                               public ZuvServices {
 public:
  HudStartup& startup() { return startup_; }

  // The player's money.

  /// Whether the player can pay the stake. If not, the store opens a moment later.
  bool checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney& minStake) override;

  // The counters.
  void update(bool cash = true, bool coins = true, bool xp = true) override;
  void updateXp() override;
  void startCashBumping(double speed, const std::vector<int>& values) override;
  void startCoinBumping(double speed, const std::vector<int>& values) override;
  void stopCash() override;
  void stopCoin() override;

  // The store.
  void processPayment(const Ref<Product>& product, bool success) override;
  StatsMoney purchaseMoney(const Product& product) const override { return Purchases::moneyOf(product); }
  void notifyProducts() override;
  void notifyProductsLoaded(const Value& details = {}) override;
  void updatePaymentLimitedPromo(const PaymentLimitedPromo& promo) override;
  void notifyPaymentLimitedPromoPayers(const PaymentLimitedPromoPayers& payers) override;
  void updateStoreLabels() override;
  void updateStoreLabel(std::string_view displayingItem = {}) override;

  // Called when the server has sent the player money, messages or a daily bonus.
  bool notifyReverseStats(const ReverseStatsList& list) override;
  void notifyCollectableCredit(const Ref<CollectableMoney>& money, const std::string& key) override;
  void notifyInboxMessages() override;
  void updateDailyBonus() override;

  // VIP.
  void notifyVipStatus(const Ref<VipStatus2>& vip) override;
  void notifyVipPackagePurchase(const StatsMoney& money, const Ref<VipPackagePurchase>& purchase) override;
  void notifyVipUpgrade(const Ref<VipUpgrade>& upgrade) override;

  // The bar itself.
  void hudInGame() override;
  /// Call this when the lobby has opened. The first time, this shows the late prizes that have arrived.
  void notifyLobbyInitiated();
  bool menuOpen() const override;
  void showLoading(const std::string& id) override;
  void hideLoading(const std::string& id) override;
  void enableTouch(bool on) override;
  void addHudMessage(const std::string& messageKey, const std::string& actionKey = "", Callback<> action = {},
                     bool skipDictio = false) override;
  void removeHudMessages() override;
  void hideKm() override;
  void showKm() override;
  void showTourneyFooter() override;
  void hideTourneyFooter(bool resetBar = true) override;
  void checkDeeplink() override { startup_.checkDeeplink(); }

  // Identity.
  bool checkId() override;
  void showLogin(const std::string& origin = "") override;
  void hideLogin() override;
  void openLoginScreen(const std::string& screen) override;

  // Bingo rooms.
  void connectToFirstRoom(const Gamee& bingo) override;
  void triggerRoomGame(const Gamee& bingo, const Ref<RoomFeed>& room) override;
  void notifyBingoWinnerLastPrizes(const Ref<bingo::BingoWinnerLastPrizes>& prizes) override;
  void hideAutoBuyButton(bool warning) override;

  // The chat.
  bool isFriend(const UserInfo& user) const override;
  void notifyAppActivation() override;
  void showPopupZuvInvite(const Ref<UserInfo>& user) override;
  void makeWay() override;
  void gotoZuv() override;
  void goToZuvGiftList() override;
  void goToZuvInviteFriend() override;
  void notifyZuv(bool supportMessage = false) override;
  void resetNotificationZuv() override;
  void setZuvAvailable(bool available) override;

  // Features.
  void notifyLiveReady() override;
  ZuvClientServices* getZuvClientServices() override;
  QuiboClientServices* getQuiboClientServices() override;
  MissionServices* getMissionServices() override;
  TourneyServices* getTourneyServices() override;

 private:
  void hintCash() override;
  /// The player has too little cash or too few coins. For cash, opens the store. For coins, opens the popup
  /// of the time bonus, which also leads to the store.
  void leadToMoney(MoneyInventory kind) override;
  void triggerOutOfMoneyStore(MoneyInventory kind);
  static void openStoreForLackOf(MoneyInventory kind);
  void openLetter(const Ref<InboxxMessage>& letter, double seconds);

  HudStartup startup_;
  Purchases purchases_;
  Ref<DelayedCall> letterWaits_;  ///< opens a new letter when the player rests
  bool lobbyInitiated_ = false;   ///< whether the lobby has opened since the program's start
  bool productsLoaded_ = false;   ///< whether the store's prices have arrived
};

}  // namespace varlo
