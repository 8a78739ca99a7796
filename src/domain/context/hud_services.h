#pragma once

#include <string>
#include <vector>

#include "domain/money/stats_money.h"

namespace varlo {
class MissionServices;
class QuiboClientServices;
class TourneyServices;
class VBNewRound;
class ZuvClientServices;
}  // namespace varlo

namespace domain {

class Product;
class Rollback;
class SecondaryScreen;

/// The player's bar of money, as the model sees it: `hud()`. Every program's bar does all of this.
///
/// What only some bars have is an interface of the feature that needs it, for example `VipServices`. A bar
/// that has it derives from it too, and `hud<VipServices>()` finds it.
///
/// Money that is booked can be locked: it belongs to the player, but the counters show the balance without it
/// until the coins that fly there have landed and `unlock` their share.
class HudServices : public Object {
 public:
  // Money.
  /// Books `money` times `multiply` and redraws the counters; -1 gives back what was taken.
  void addMoney(const StatsAction* action, const StatsMoney& money, int multiply = 1);
  /// The same for a reward, which a bar may celebrate.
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
  /// Redraws the counters.
  virtual void update(bool cash = true, bool coins = true, bool xp = true) = 0;

  // Whether the player can pay. Who cannot is led to where money is.
  virtual bool checkMoney(const StatsMoney& money, int multiply = 1) = 0;
  /// Lowers the stake step by step until it is covered.
  virtual bool checkMoneyAndMoonwalk(varlo::VBNewRound& round, Callback<varlo::VBNewRound&> update) = 0;
  virtual bool checkMoneyEnough(const StatsMoney& money) const = 0;
  virtual bool checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney& minStake) = 0;

  // The flying pieces of a payout.
  virtual std::vector<Ref<Object>> createStatsObjects(MoneyInventory inventory, int diff, int total,
                                                      int maxPrizes) = 0;
  virtual void updateStatsWithObjects(const std::string& caller, const StatsMoney& money,
                                      Callback<> complete = {}, Callback<> repeat = {},
                                      const std::vector<Ref<Object>>& objects = {}, int millis = 0) = 0;
  /// The same for money of both kinds: it lets go of the cash, or else of the coins.
  virtual void createStatsWithObjects(const std::string& caller, const StatsMoney& money,
                                      Callback<> complete = {}, Callback<> repeat = {},
                                      const std::vector<Ref<Object>>& objects = {}, int millis = 0) = 0;
  virtual void addCoinsThruPath2(const Ref<Object>& piece) = 0;

  // Purchases.
  /// The store's answer to a purchase. On success the money is on the balance when this returns. A purchase
  /// whose money is not there is offered again.
  virtual void processPayment(const Ref<Product>& product, bool success) = 0;
  /// What `processPayment` would book now: not every product carries its money, or gives it to the buyer.
  virtual StatsMoney purchaseMoney(const Product& product) const;
  /// The store's list of products has changed.
  virtual void notifyProducts() = 0;
  /// The products are loaded. With details, the device's store has told their prices.
  virtual void notifyProductsLoaded(const Value& details = {}) = 0;
  virtual SecondaryScreen* getStoreScreen() = 0;

  // Screens.
  /// Whether there is a network; else the player is told.
  bool checkNetwork() const;
  /// Whether the player may use what needs an identity; else the way to one is shown.
  virtual bool checkId() = 0;
  /// Whether a popup may open by itself now.
  virtual bool canBotherWithAutomaticPopups() const = 0;
  /// The same for a popup that waits by itself until the round or the board is over.
  virtual bool canQueueAutomaticPopups() const { return canBotherWithAutomaticPopups(); }
  virtual void enableTouch(bool on) = 0;
  virtual void notifyAppActivation() = 0;

  // The views of features. Null in a program without the feature.
  virtual varlo::ZuvClientServices* getZuvClientServices() = 0;
  virtual varlo::QuiboClientServices* getQuiboClientServices() = 0;
  virtual varlo::MissionServices* getMissionServices() = 0;
  virtual varlo::TourneyServices* getTourneyServices() = 0;

 private:
  /// False when an amount would fall below 0, where it then stays.
  bool changeLocked(const std::string& caller, std::int64_t cash, std::int64_t coins);

  StatsMoney locked_;
  bool everPrintIntegrity_ = false;  ///< the error of `unlock` is reported once a run
};

/// A bar that shows the level, and whose counters run while money flies to them.
class CounterServices {
 public:
  virtual void updateXp() = 0;
  /// Adds the values to the counter one after the other, `speed` seconds apart, and unlocks each.
  virtual void startCashBumping(double speed, const std::vector<int>& values) = 0;
  virtual void startCoinBumping(double speed, const std::vector<int>& values) = 0;
  virtual void stopCash() = 0;
  virtual void stopCoin() = 0;

 protected:
  ~CounterServices() = default;
};

/// A bar with a banner for messages, and a sign for loading that blocks all touches.
class NoticeServices {
 public:
  /// Shows a message, or keeps it until the others have been shown. With an action it has a button. Texts are
  /// keys of the dictionary, unless `skipDictio` is set.
  virtual void addHudMessage(const std::string& messageKey, const std::string& actionKey = "",
                             Callback<> action = {}, bool skipDictio = false) = 0;
  virtual void removeHudMessages() = 0;
  virtual void showLoading(const std::string& id) = 0;
  virtual void hideLoading(const std::string& id) = 0;

 protected:
  ~NoticeServices() = default;
};

}  // namespace domain
