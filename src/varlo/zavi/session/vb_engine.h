#pragma once

#include "varlo/games/game_engine.h"
#include "varlo/games/vb_round.h"

namespace varlo {

/// What the engine of a video bingo asks of its screen. The answers here are those of a room without one.
class VBView {
 public:
  virtual ~VBView() = default;

  virtual void setAutoPlay(bool autoPlay, bool extras = false) {}
  /// Shows the request's cards, without the marks of a round.
  virtual void setNewRound(VBNewRound& newRound) {}
};

/// What all video bingos share: free spins, and the way out.
class VBEngine : public GameEngine {
 public:
  void initiate() override {}
  void dispose() override {}

  int unitaryStake() const final;
  void collectBeforeExit() final;
  bool tryThreshold(int cash, int coins) const override { return coins < 4; }

  /// Those of every player and those of VIP players together.
  int getFreeSpins() const;
  int freeSpins() const { return getFreeSpins(); }

 protected:
  /// Takes a free spin if one is left, and credits the price of its round. False when this press starts no
  /// round: the money is not free, or the press only ends the free spin before.
  bool checkFreeSpin();
  /// During a free spin, credits a ball that costs coins; one that costs cash ends the free spin.
  void setFreeExtraStake(const StatsMoney& cost);

  // Null while there is none.
  virtual VBNewRound* newRoundd() const = 0;
  virtual VBRound* roundd() const = 0;
  virtual VBView& vieww() const = 0;

  virtual const StatsAction* freeSpinAction() const = 0;
  /// 0 in a room that has no spins for VIP players.
  virtual int vipSpinIFlag() const { return 0; }
  virtual const StatsAction* vipSpinAction() const = 0;
  virtual bool shouldUnlockMoney() const { return true; }

 private:
  void refund(const StatsMoney& cost);
};

}  // namespace varlo
