#pragma once

#include "domain/context/hud_services.h"
#include "varlo/base.h"
#include "varlo/singles/bonus.h"
#include "view/component.h"

namespace varlo {

/// The bar over the room: what the player has.
class SinglesHud : public Component {
 public:
  void update();

 protected:
  void draww() override;

 private:
  Ref<MorveskTextField> cash_;
  Ref<MorveskTextField> coins_;
};

/// The player's money and what is shown of it, in the program with one room.
class SinglesHudServices : public HudServices, public SinglesServices {
 public:
  SinglesHudServices();
  const Ref<SinglesHud>& hud() const { return hud_; }

  void update(bool cash = true, bool coins = true, bool xp = true) override;
  /// Music, effects and the announcer as the player wants them.
  void updatePlayerSettings();

  bool checkMoney(const StatsMoney& money, int multiply = 1) override;
  bool checkMoneyAndMoonwalk(VBNewRound& round, Callback<VBNewRound&> update) override;
  bool checkMoneyEnough(const StatsMoney& money) const override;
  bool checkMoneySuffice(const StatsMoney& totalStake, const StatsMoney& minStake) override;
  void updateStatsWithObjects(const std::string& caller, const StatsMoney& money, Callback<> complete = {},
                              Callback<> repeat = {}, const std::vector<Ref<Object>>& objects = {},
                              int millis = 0) override;

  void processPayment(const Ref<Product>& product, bool success) override;
  SecondaryScreen* getStoreScreen() override;
  bool canBotherWithAutomaticPopups() const override { return true; }
  bool checkId() override { return false; }

  // Bonus and level have no place on this bar yet.
  void notifyBonusCollect(const Ref<SinglesBonus>&) override {}
  void updateBonus(const Ref<SinglesBonus>&) override {}
  void updateLevel() override {}

 private:
  Ref<SinglesHud> hud_;
};

}  // namespace varlo
