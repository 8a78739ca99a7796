#pragma once

#include <string>
#include <vector>

#include "domain/money/stats_money.h"
#include "qorbin/events/event.h"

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

/// The bar that shows the player's money, as the classes in `domain/` know it: `hud()`. Every program's bar
/// has the functions of this class.
///
/// Functions that only some bars have are in interfaces of single features, for example `VipServices`. A bar
/// with these functions also derives from that interface, and `hud<VipServices>()` finds it.
///
/// Money that is booked can be locked: it belongs to the player, but the counters show the balance without it
/// until the coins that fly there have landed and `unlock` their share. He may spend it before. Then that part
/// is locked no more, and nobody may go on showing it as won.
class HudServices : public Object {
 public:
  // Money.

  /// Books `money` times `multiply`, and redraws the counters. A price is a negative amount, so -1 for
  /// `multiply` gives it back.
  void addMoney(const StatsAction* action, const StatsMoney& money, int multiply = 1);
  /// Books a reward. Some bars celebrate it with an effect.
  virtual void addMoneyAndUpdate(const StatsAction* action, const StatsMoney& money) {
    addMoney(action, money);
  }
  /// Books money at once. The counters do not show it until `unlock`.
  void addLockedMoney(const StatsAction* action, const StatsMoney& money, bool immediately = false);
  const StatsMoney& getLockedMoney() const { return locked_; }
  /// Hides money from the counters until `unlock`, so that they grow only when the flying coins arrive.
  void lock(const std::string& caller, int cash, int coins);
  /// Lets the counters show this much of the locked money. Returns false when less was locked. To show all
  /// locked money, call the function `flushStats`.
  bool unlock(const std::string& caller, int cash, int coins);
  /// The part of a prize that is still locked. Another page may have unlocked the rest, for example when a room
  /// was left, or the player may have spent it.
  StatsMoney lockedPartOf(const StatsMoney& prize) const;
  /// Lets the counters show what is still locked of a prize.
  void unlockRest(const std::string& caller, const StatsMoney& prize);
  void flushStats(const std::string& caller);
  /// Called by `MainStats` when the player has spent money. Takes what the counters lack from the locked money.
  void notifySpent();
  /// Dispatched when the player has paid with locked money, with the amount.
  Event<const StatsMoney&> LOCKED_MONEY_SPENT{"LOCKED_MONEY_SPENT"};
  /// Gives the player back money that he has spent, when the server orders it.
  void rollback(const Rollback& rollback);
  /// Redraws the counters.
  virtual void update(bool cash = true, bool coins = true, bool xp = true) = 0;

  // Whether the player can pay a price. If not, a page opens where he can get money.
  virtual bool checkMoney(const StatsMoney& money, int multiply = 1) = 0;
  /// Lowers the stake step by step until the player can pay it.
  virtual bool checkMoneyAndMoonwalk(varlo::VBNewRound& round, Callback<varlo::VBNewRound&> update) = 0;
  virtual bool checkMoneyEnough(const StatsMoney& money) const = 0;
  virtual bool checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney& minStake) = 0;

  // Money that flies to the counters in pieces. The counters show it when the pieces arrive.
  virtual std::vector<Ref<Object>> createStatsObjects(MoneyInventory inventory, int diff, int total,
                                                      int maxPrizes) = 0;
  virtual void updateStatsWithObjects(const std::string& caller, const StatsMoney& money,
                                      Callback<> complete = {}, Callback<> repeat = {},
                                      const std::vector<Ref<Object>>& objects = {}, int millis = 0) = 0;
  /// Lets `objects`, such as coins, fly to the counters. With each object, the counters show another part of
  /// the money.
  virtual void createStatsWithObjects(const std::string& caller, const StatsMoney& money,
                                      Callback<> complete = {}, Callback<> repeat = {},
                                      const std::vector<Ref<Object>>& objects = {}, int millis = 0) = 0;
  virtual void addCoinsThruPath2(const Ref<Object>& piece) = 0;

  // Purchases.

  /// Handles the store's answer to a purchase. On success the money must be on the balance when this returns.
  /// Otherwise the purchase counts as not delivered, and this is called again later.
  virtual void processPayment(const Ref<Product>& product, bool success) = 0;
  /// The money that `processPayment` would book now. A gift brings its buyer none, and the piggy bank brings
  /// what is in it.
  virtual StatsMoney purchaseMoney(const Product& product) const;
  /// Redraws the products in the store. Call this when their list has changed.
  virtual void notifyProducts() = 0;
  /// Shows the loaded products in the store. `details` is set when the device's store has also sent their
  /// prices.
  virtual void notifyProductsLoaded(const Value& details = {}) = 0;
  virtual SecondaryScreen* getStoreScreen() = 0;

  // Screens.

  /// Whether there is a network. If not, the player is told.
  bool checkNetwork() const;
  /// Whether the player has a profile in the game or is logged in to the social network. If not, he is told
  /// how to do that.
  virtual bool checkId() = 0;
  /// Whether a popup may open by itself now: nothing else is open, and the player rests between two rounds.
  virtual bool canBotherWithAutomaticPopups() const = 0;
  /// Whether the game may put a popup into the queue now. The popup may open later, for example after the
  /// round.
  virtual bool canQueueAutomaticPopups() const { return canBotherWithAutomaticPopups(); }
  virtual void enableTouch(bool on) = 0;
  virtual void notifyAppActivation() = 0;

  // The views of single features, such as the chat. Each function returns null in a program without that
  // feature.
  virtual varlo::ZuvClientServices* getZuvClientServices() = 0;
  virtual varlo::QuiboClientServices* getQuiboClientServices() = 0;
  virtual varlo::MissionServices* getMissionServices() = 0;
  virtual varlo::TourneyServices* getTourneyServices() = 0;

 private:
  /// Adds to the locked money, which the counters do not show yet. Negative amounts unlock money. False when
  /// more cash or coins were to be unlocked than were locked: then all money of that kind is unlocked.
  bool changeLocked(const std::string& caller, std::int64_t cash, std::int64_t coins);

  StatsMoney locked_;
  /// true after the first error report about unlocking too much money; there is only one in each run
  bool everPrintIntegrity_ = false;
};

/// A HUD that shows the player's level, and whose money counters count up while the money flies to them.
class CounterServices {
 public:
  virtual void updateXp() = 0;
  /// Shows locked money on the counter step by step: every `speed` seconds the counter grows by the next of
  /// the `values`.
  virtual void startCashBumping(double speed, const std::vector<int>& values) = 0;
  virtual void startCoinBumping(double speed, const std::vector<int>& values) = 0;
  virtual void stopCash() = 0;
  virtual void stopCoin() = 0;

 protected:
  ~CounterServices() = default;
};

/// A HUD with a banner for messages, and a sign for loading that blocks all touches.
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
