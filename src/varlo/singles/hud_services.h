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

/// The bar's services in the program with one room. It owns the bar and links the screens (screen_links.cpp).
class SinglesHudServices : public BarServices, public SinglesServices, public SinglesOffers {
 public:
  SinglesHudServices();
  ~SinglesHudServices() override;
  /// The bar. The start-up draws it when the room opens.
  const Ref<SinglesHud>& bar() const { return bar_; }

  // Checking whether the player can pay.

  /// Whether the player can pay this price. At least one coin must remain. Only checks: no page opens for a
  /// player who cannot pay.
  bool checkMoneyEnough(const StatsMoney& money) const override;
  bool checkCoinsEnough(int coins) const;
  /// Whether the player can pay the stake. If not, this may offer the time bonus. A moment later it also ends
  /// the animation that counts the last payout.
  bool checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney& minStake) override;

  // Showing it.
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
  /// The game that the footer offers; null when there is none.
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
  /// The player cannot pay even the lowest stake. Leads to the store and to the free coins.
  void lowestStakeMissed(MoneyInventory) override;
  void leadToStore(Value::List carry = {});

  Ref<SinglesFooterController> footer_;
  Ref<SinglesHud> bar_;
  Ref<SinglesStoreScreenController> store_;
  Ref<SinglesScreenSession> gameCross_;
};

}  // namespace varlo
