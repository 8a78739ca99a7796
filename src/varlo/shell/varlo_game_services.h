#pragma once

#include "domain/context/game_services.h"
#include "varlo/base.h"

namespace varlo {

/// Gives the shared code in `domain/` access to the game, for example to the player's VIP stars.
class VarloGameServices : public GameServices {
 public:
  double elasticity() const override;
  int minBlockingDispatchTime() const override;
  void unitaryStake(int stake) override;
  int vipStars() const override;
  void selectRefused(std::vector<StatsMoney>& money) const override;
  void moneyBooked(const StatsMoney& money) override;
  void gameEngineChanged() override;
  void xpGained(double xp) override;
  void dauberChanged() override;

  bool welcomed() const override;
  bool tester() const override;
  void playerArrived() override;

  void registerClasses() override;
  void initiate() override;
};

}  // namespace varlo
