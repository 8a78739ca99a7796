#pragma once

#include "varlo/base.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/hud/bar/footer_offers.h"
#include "varlo/shell/bar_services.h"

namespace varlo {

class SinglesFooterController;
class SinglesHud;
class SinglesScreenSession;
class SinglesStoreScreenController;

/// The bar's services in the program with one room. Owns the bar, and connects the screens with their
/// controllers.
class SinglesHudServices : public BarServices, public SinglesServices, public SinglesOffers {
 public:
  SinglesHudServices();
  ~SinglesHudServices() override;
  const Ref<SinglesHud>& bar() const { return bar_; }

  // The player's money.

  /// Returns whether the player can pay this stake. A stake may not take the player's last coin.
  bool checkMoneyEnough(const StatsMoney& money) const override;
  bool checkCoinsEnough(int coins) const;
  /// Returns whether the player can pay the stake of the next round.
  bool checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney& minStake) override;

  // The next functions show the player's money on the bar.
  void update(bool cash = true, bool coins = true, bool xp = true) override;
  void addMoneyAndUpdate(const StatsAction* action, const StatsMoney& money) override;

  // The store.
  void processPayment(const Ref<Product>& product, bool success) override;
  void notifyProducts() override;
  void notifyProductsLoaded(const Value& details = {}) override;

  // The footer.
  void updateLevel() override;
  void updateBonus(const Ref<SinglesBonus>& bonus) override;
  void notifyBonusCollect(const Ref<SinglesBonus>& bonus) override;
  std::string crossAppLink() const override;
  bool lacksCrossApp() const override;
  /// Returns another game of ours that the footer invites the player to install; null when there is none.
  const Ref<SinglesScreenSession>& crossGamesPool();
  std::string crossGameLink() override;
  void clearPool() override;
  void showHelp() override;

  // Questions and notices.
  bool checkId() override;
  void enableTouch(bool on) override;
  void notifyAppActivation() override;

  // These functions do nothing, because this program has no bingo rooms, no chat and no missions.
  void notifyBingoWinnerLastPrizes(const Ref<bingo::BingoWinnerLastPrizes>&) override {}
  void triggerRoomGame(const Gamee&, const Ref<RoomFeed>&) override {}
  ZuvClientServices* getZuvClientServices() override { return nullptr; }
  QuiboClientServices* getQuiboClientServices() override { return nullptr; }
  MissionServices* getMissionServices() override { return nullptr; }
  TourneyServices* getTourneyServices() override { return nullptr; }

 private:
  void linkScreens();
  /// Links the popups for warnings, such as the one about maintenance, with their controllers. Called when
  /// the bar is there, because these popups cannot be shown before.
  void linkWarnings();
  void welcomed();
  void leadToMoney(MoneyInventory kind) override;
  /// Opens the store and checks for free coins, because the player cannot pay even the lowest stake.
  void lowestStakeMissed(MoneyInventory) override;
  void leadToStore(Value::List carry = {});

  Ref<SinglesFooterController> footer_;
  Ref<SinglesHud> bar_;
  Ref<SinglesStoreScreenController> store_;
  Ref<SinglesScreenSession> gameCross_;
};

}  // namespace varlo
