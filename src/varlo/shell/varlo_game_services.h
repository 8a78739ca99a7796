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
  /// Keeps what the player has paid and won in a room. All other money is offered again in the next session,
  /// or was the price of something that the server has not booked either. Returns the flag of the free round
  /// that this money belongs to, or 0.
  static int selectRoomMoney(std::vector<StatsMoney>& money);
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
