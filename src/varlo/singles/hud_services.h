#pragma once

#include "domain/context/hud_services.h"
#include "varlo/base.h"
#include "varlo/features/rewards/singles_bonus.h"
#include "varlo/hud/bar/footer_offers.h"

namespace varlo {

class SinglesFooterController;
class SinglesHud;
class SinglesScreenSession;
class SinglesStoreScreenController;

/// The one object through which the program with one room checks, books and shows money. It owns the bar and
/// links the screens (screen_links.cpp).
///
/// Prices are negative. Checks only test: whoever is answered yes books the price himself.
class SinglesHudServices : public HudServices, public SinglesServices, public SinglesOffers {
 public:
  SinglesHudServices();
  ~SinglesHudServices() override;
  /// The start-up draws it when the room opens.
  const Ref<SinglesHud>& bar() const { return bar_; }

  // Whether the player can pay.
  /// The last coin may be spent. Who lacks coins is led to the store; who lacks cash hears a hint first.
  bool checkMoney(const StatsMoney& money, int multiply = 1) override;
  /// Silent. A coin must be left.
  bool checkMoneyEnough(const StatsMoney& money) const override;
  bool checkCoinsEnough(int coins) const;
  /// Who cannot pay the lowest stake is led to the store and to the free coins.
  bool checkMoneyAndMoonwalk(VBNewRound& round, Callback<VBNewRound&> update) override;
  /// After a no, the collector of the payout is told a moment later to go on.
  bool checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney& minStake) override;

  // Showing it.
  void update(bool cash = true, bool coins = true, bool xp = true) override;
  void addMoneyAndUpdate(const StatsAction* action, const StatsMoney& money) override;
  /// Nothing flies here: money of one kind is unlocked at once.
  void updateStatsWithObjects(const std::string& caller, const StatsMoney& money, Callback<> complete = {},
                              Callback<> repeat = {}, const std::vector<Ref<Object>>& objects = {},
                              int millis = 0) override;
  bool notifyReverseStats(const ReverseStatsList&) override { return false; }

  // The store.
  void processPayment(const Ref<Product>& product, bool success) override;
  void notifyProducts() override;
  void notifyProductsLoaded(const Value& details = {}) override;
  void notifyPendingSpinAvailable(bool available) override;
  SecondaryScreen* getStoreScreen() override;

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
  bool canBotherWithAutomaticPopups() const override;
  bool checkId() override;
  void enableTouch(bool on) override;
  void notifyAppActivation() override;
  void notifyLobbyInitiated() override;
  void notifyBingoFeed(const Ref<BingoFeed>& feed) override;
  /// Music, effects and the announcer as the player wants them.
  void updatePlayerSettings();

 private:
  void linkScreens();
  /// These cannot be shown before the room is there.
  void linkWarnings();
  void welcomed();
  void leadToStore(Value::List carry = {});

  Ref<SinglesFooterController> footer_;
  Ref<SinglesHud> bar_;
  Ref<SinglesStoreScreenController> store_;
  Ref<SinglesScreenSession> gameCross_;
  bool cashHinted_ = false;  ///< the next time that cash is short, the store opens
  bool lobbyInitiated_ = false;
};

}  // namespace varlo
