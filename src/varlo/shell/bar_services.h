#pragma once

#include "domain/context/hud_services.h"
#include "varlo/base.h"

namespace varlo {

/// What the bars of both programs do alike. They differ in where they lead a player who cannot pay.
///
/// Prices are negative. Checks only test: whoever is answered yes books the price himself.
class BarServices : public HudServices {
 public:
  /// The last coin may be spent. Who lacks cash hears a hint first, and is led on at the second try.
  bool checkMoney(const StatsMoney& money, int multiply = 1) override;
  /// Silent.
  bool checkMoneyEnough(const StatsMoney& money) const override;
  bool checkMoneyAndMoonwalk(VBNewRound& round, Callback<VBNewRound&> update) override;

  // Money that flies to the counters. Without pieces it is unlocked at once.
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
  void notifyVipPackagePurchase(const StatsMoney& money, const Ref<VipPackagePurchase>& purchase) override;
  void updateAutoBuyInfo(int cardsBought, int autoBuyCount, bool special = false) override;
  void showAutoBuyButton(Callback<> listener, const Gamee& bingo) override;
  void hideAutoBuyButton(bool warning) override;

  bool canBotherWithAutomaticPopups() const override;
  void notifyLobbyInitiated() override;
  void notifyBingoFeed(const Ref<BingoFeed>& feed) override;

  /// Seconds after a purchase until the server is asked what it has changed.
  static double refreshDelay();

 protected:
  /// Seconds between a payout that leaves too little for the next round and what is done about it.
  static constexpr double SHORTAGE_PAUSE = 1.2;
  /// The kind of money that a player needs who cannot pay that stake.
  static MoneyInventory kindOf(const StatsMoney& stake);

  /// Who cannot even pay the lowest stake gets his free spin, if the server has one for him.
  void triggerTimeBonus(const StatsMoney& minStake) const;
  virtual void hintCash();
  virtual void leadToMoney(MoneyInventory kind) = 0;
  virtual void lowestStakeMissed(MoneyInventory kind) { leadToMoney(kind); }

 private:
  bool cashHinted_ = false;  ///< the next time that cash is short, the player is led on
  bool lobbyInitiated_ = false;
};

}  // namespace varlo
