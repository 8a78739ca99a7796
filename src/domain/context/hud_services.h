#pragma once

#include <string>
#include <vector>

#include "domain/money/stats_money.h"

namespace platform {
class DisplayObject;
}

namespace varlo {
class BingoFeed;
class LastPurchasedDailyDeal;
class MissionServices;
class QuiboClientServices;
class RoomFeed;
class TourneyServices;
class VBNewRound;
class VipPackagePurchase;
class VipStatus2;
class VipUpgrade;
class ZuvClientServices;
namespace bingo {
class BingoWinnerLastPrizes;
}
}  // namespace varlo

namespace domain {

class Gamee;
class PaymentBonus;
class PaymentLimitedPromo;
class PaymentLimitedPromoPayers;
class Product;
class ReverseStatsList;
class Rollback;
class SecondaryScreen;
class UserInfo;

/// How the model reaches the player's bar of money, its store button and its notes.
///
/// Money that is booked can be locked: it belongs to the player, but the counters show the balance without it
/// until the coins that fly there have landed and `unlock` their share.
///
/// The answers here are those of a bar without the thing that is asked for.
class HudServices : public Object {
 public:
  // Money.
  /// Books `money` times `multiply` and redraws the counters; -1 gives back what was taken.
  void addMoney(const StatsAction* action, const StatsMoney& money, int multiply = 1);
  virtual void addMoneyAndUpdate(const StatsAction* action, const StatsMoney& money) {
    addMoney(action, money);
  }
  /// Books money at once and keeps it back on the counters.
  void addLockedMoney(const StatsAction* action, const StatsMoney& money, bool immediately = false);
  const StatsMoney& getLockedMoney() const { return locked_; }
  /// Keeps money back that is booked already.
  void lock(const std::string& caller, int cash, int coins);
  /// Lets go of locked money; false when less was locked, and then none of it stays. The caller is named in
  /// the log, as in `flushStats`, which lets go of all.
  bool unlock(const std::string& caller, int cash, int coins);
  void flushStats(const std::string& caller);
  /// Books what the server gives back.
  void rollback(const Rollback& rollback);
  virtual void update(bool cash = true, bool coins = true, bool xp = true) = 0;
  virtual void updateXp() {}

  // Whether the player can pay. Who cannot is led to where money is.
  virtual bool checkMoney(const StatsMoney& money, int multiply = 1) = 0;
  /// Lowers the stake step by step until it is covered.
  virtual bool checkMoneyAndMoonwalk(varlo::VBNewRound& round, Callback<varlo::VBNewRound&> update) = 0;
  virtual bool checkMoneyEnough(const StatsMoney& money) const = 0;
  virtual bool checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney& minStake) = 0;

  // The flying pieces of a payout.
  virtual std::vector<Ref<Object>> createStatsObjects(MoneyInventory inventory, int diff, int total,
                                                      int maxPrizes) {
    return {};
  }
  virtual void updateStatsWithObjects(const std::string& caller, const StatsMoney& money,
                                      Callback<> complete = {}, Callback<> repeat = {},
                                      const std::vector<Ref<Object>>& objects = {}, int millis = 0) = 0;
  /// The same for money of both kinds: it lets go of the cash, or else of the coins.
  virtual void createStatsWithObjects(const std::string& caller, const StatsMoney& money,
                                      Callback<> complete = {}, Callback<> repeat = {},
                                      const std::vector<Ref<Object>>& objects = {}, int millis = 0) {
    updateStatsWithObjects(caller, money, complete, repeat, objects, millis);
  }
  virtual void addCoinsThruPath2(const Ref<Object>& piece) {}
  virtual void startCashBumping(double speed, const std::vector<int>& values) {}
  virtual void startCoinBumping(double speed, const std::vector<int>& values) {}
  virtual void stopCash() {}
  virtual void stopCoin() {}
  virtual void cancelAutoTriggerCashHelperPopup() {}

  // The store.
  /// On success the money is on the balance when it returns. A purchase whose money is not there is offered
  /// again.
  virtual void processPayment(const Ref<Product>& product, bool success) = 0;
  /// What `processPayment` would book now: not every product carries its money, or gives it to the buyer.
  virtual StatsMoney purchaseMoney(const Product& product) const;
  virtual void notifyProductsLoaded(const Value& details = {}) {}
  virtual void notifyProducts() {}
  virtual SecondaryScreen* getStoreScreen() = 0;
  virtual void updatePaymentBonus(const PaymentBonus& bonus) {}
  virtual void updatePaymentLimitedPromo(const PaymentLimitedPromo& promo) {}
  virtual void notifyPaymentLimitedPromoPayers(const PaymentLimitedPromoPayers& payers) {}
  virtual void updateStoreLabels() {}
  /// By the name of the featured item; without one the store button shows its plain label.
  virtual void updateStoreLabel(std::string_view displayingItem = {}) {}
  /// As a press on the store button does: opens the store on that tab, or turns to it.
  virtual void openStore(const std::string& tab) {}

  // What the server owes the player.
  /// False while it cannot be shown: the caller keeps it.
  virtual bool notifyReverseStats(const ReverseStatsList& list);
  virtual void notifyCollectableCredit(const Ref<CollectableMoney>& money, const std::string& key) {}
  virtual bool checkBonus() const { return false; }
  virtual void notifyInboxMessages() {}
  virtual void updateDailyBonus() {}

  // VIP.
  virtual void notifyVipStatus(const Ref<varlo::VipStatus2>& vip);
  virtual void notifyVipPackagePurchase(const StatsMoney& money,
                                        const Ref<varlo::VipPackagePurchase>& purchase) {}
  virtual void notifyVipUpgrade(const Ref<varlo::VipUpgrade>& upgrade) {}
  virtual void notifyPendingSpinAvailable(bool available) {}
  virtual void notifyLastPurchasedDailyDeal(const Ref<varlo::LastPurchasedDailyDeal>& deal) {}

  // The bar itself.
  /// A room is about to open: the bar takes the looks that it has there.
  virtual void hudInGame() {}
  /// Puts something that shows over every screen behind the bar's own pieces: a banner, confetti.
  virtual void addToHud(const Ref<platform::DisplayObject>& piece) {}
  /// The menu of the bar lies over the room.
  virtual bool menuOpen() const { return false; }
  virtual void showLoading(const std::string& id) {}
  virtual void hideLoading(const std::string& id) {}
  virtual void enableTouch(bool on) {}
  virtual void notifyExitButtonState(bool on) {}
  virtual bool canBotherWithAutomaticPopups() const = 0;
  /// The same for a popup that waits by itself until the round or the board is over.
  virtual bool canQueueAutomaticPopups() const { return canBotherWithAutomaticPopups(); }
  virtual void addHudMessage(const std::string& messageKey, const std::string& actionKey = "",
                             Callback<> action = {}, bool skipDictio = false) {}
  virtual void removeHudMessages() {}
  virtual void closeHudMessage() {}  ///< the one on show; the next follows
  virtual void hideKm() {}
  virtual void showKm() {}
  virtual void updateAutoBuyInfo(int cardsBought, int autoBuyCount, bool special = false) {}
  virtual void showAutoBuyButton(Callback<> listener, const Gamee& bingo) {}
  virtual void hideAutoBuyButton(bool warning) {}
  virtual void showTourneyFooter() {}
  virtual void hideTourneyFooter(bool resetBar = true) {}
  virtual void triggerTourneyParticles() {}

  // The settings panel.
  virtual void showSupport() {}
  /// As its exit button does, whatever leaving may cost.
  virtual void forceExitGame() {}

  // Identity, rooms, chat.
  /// Whether there is a network; else the player is told.
  bool checkNetwork() const;
  /// Whether the player may use what needs an identity; else the way to one is shown.
  virtual bool checkId() = 0;
  virtual void notifyAppActivation() {}
  virtual void notifyLobbyInitiated() {}
  virtual void checkDeeplink() {}
  virtual void showLogin(const std::string& origin = "") {}
  virtual void hideLogin() {}
  virtual void openLoginScreen(const std::string& screen) {}
  virtual bool isFriend(const UserInfo& user) const { return false; }
  virtual void connectToFirstRoom(const Gamee& bingo) {}
  virtual void triggerRoomGame(const Gamee& bingo, const Ref<varlo::RoomFeed>& room) {}
  virtual void notifyBingoFeed(const Ref<varlo::BingoFeed>& feed) {}
  virtual void notifyBingoWinnerLastPrizes(const Ref<varlo::bingo::BingoWinnerLastPrizes>& prizes) {}
  virtual void notifyLiveReady() {}
  virtual void showPopupZuvInvite(const Ref<UserInfo>& user) {}
  virtual void hideZuvIcon(bool hide) {}
  virtual void gotoZuv() {}
  virtual void goToZuvGiftList() {}
  virtual void goToZuvInviteFriend() {}
  /// Marks the menu button and the panel's chat button: there is something to read.
  virtual void notifyZuv(bool supportMessage = false) {}
  virtual void resetNotificationZuv() {}
  virtual void setZuvAvailable(bool available) {}

  // The faces of features that a bar without them does not have.
  virtual varlo::ZuvClientServices* getZuvClientServices() { return nullptr; }
  virtual varlo::QuiboClientServices* getQuiboClientServices() { return nullptr; }
  virtual varlo::MissionServices* getMissionServices() { return nullptr; }
  virtual varlo::TourneyServices* getTourneyServices() { return nullptr; }

 private:
  /// False when an amount would fall below 0, where it then stays.
  bool changeLocked(const std::string& caller, std::int64_t cash, std::int64_t coins);

  StatsMoney locked_;
  bool everPrintIntegrity_ = false;  ///< that is reported once a run
};
using VarloHudServices = HudServices;

}  // namespace domain
