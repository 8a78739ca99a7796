#pragma once

#include "domain/context/hud_services.h"
#include "varlo/features/bingo/feeds.h"
#include "varlo/features/rewards/deal_spin.h"

namespace varlo {

/// The common part of both programs' bars. They differ in what they offer to a player who cannot pay.
///
/// Prices are negative amounts. The functions `checkMoney…` do not take the price from the player's balance.
/// The caller must do that.
class BarServices : public HudServices, public DealServices, public BingoServices {
 public:
  /// Whether the player can pay this price. If he has too little cash, the first attempt only gives a hint,
  /// and the second opens the store.
  bool checkMoney(const StatsMoney& money, int multiply = 1) override;
  /// Whether the player can pay this price. Unlike `checkMoney`, this shows nothing.
  bool checkMoneyEnough(const StatsMoney& money) const override;
  bool checkMoneyAndMoonwalk(VBNewRound& round, Callback<VBNewRound&> update) override;

  // Won money flies to the bar's counters as coins or other objects. Without objects, the counters show the
  // money at once.
  std::vector<Ref<Object>> createStatsObjects(MoneyInventory inventory, int diff, int total,
                                              int maxPrizes) override;
  void updateStatsWithObjects(const std::string& caller, const StatsMoney& money, Callback<> complete = {},
                              Callback<> repeat = {}, const std::vector<Ref<Object>>& objects = {},
                              int millis = 0) override;
  void createStatsWithObjects(const std::string& caller, const StatsMoney& money, Callback<> complete = {},
                              Callback<> repeat = {}, const std::vector<Ref<Object>>& objects = {},
                              int millis = 0) override;
  void addCoinsThruPath2(const Ref<Object>& piece) override;

  SecondaryScreen* getStoreScreen() override;
  void notifyPendingSpinAvailable(bool available) override;
  void notifyLastPurchasedDailyDeal(const Ref<LastPurchasedDailyDeal>& deal) override;
  void updateAutoBuyInfo(int cardsBought, int autoBuyCount, bool special = false) override;
  void showAutoBuyButton(Callback<> listener, const Gamee& bingo) override;
  void hideAutoBuyButton(bool warning) override;

  bool canBotherWithAutomaticPopups() const override;
  bool canQueueAutomaticPopups() const override;
  void notifyBingoFeed(const Ref<BingoFeed>& feed) override;

  /// Seconds after a purchase until the program asks the server what the purchase has changed.
  static double refreshDelay();

 protected:
  /// When the player cannot pay the next round, the room pauses for this many seconds. Then the program with
  /// many rooms opens the store.
  static constexpr double SHORTAGE_PAUSE = 1.2;
  /// The kind of money that a player needs for a stake: cash or coins.
  static MoneyInventory kindOf(const StatsMoney& stake);

  virtual void hintCash();
  virtual void leadToMoney(MoneyInventory kind) = 0;
  virtual void lowestStakeMissed(MoneyInventory kind) { leadToMoney(kind); }

 private:
  /// whether the player has already got the hint that there is too little cash; if it is still too little at
  /// the next attempt to pay, the store opens
  bool cashHinted_ = false;
};

}  // namespace varlo
