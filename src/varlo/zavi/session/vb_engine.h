#pragma once

#include "varlo/games/game_engine.h"
#include "varlo/games/vb_round.h"

namespace varlo {

/// What the engine of a video bingo needs from its screen. Here the functions do nothing; a room's screen
/// overrides them.
class VBView {
 public:
  virtual ~VBView() = default;

  virtual void setAutoPlay(bool autoPlay, bool extras = false) {}
  /// Shows the cards without the marks of a round.
  virtual void setNewRound(VBNewRound& newRound) {}
};

/// The common part of all video bingos: free spins, and leaving the room.
class VBEngine : public GameEngine {
 public:
  void initiate() override {}
  void dispose() override {}

  int unitaryStake() const final;
  void collectBeforeExit() final;
  bool tryThreshold(int cash, int coins) const override { return coins < 4; }

  int freeSpins() const final;

 protected:
  /// Uses up a free spin, if the player has one: he gets the coins that the round will cost. Returns false
  /// when this press must not start a round: the last round was a free spin, which this press of autoplay
  /// only ends, or the game must first wait for the server.
  bool checkFreeSpin();
  /// Gives the player the coins for an extra ball during a free spin. Balls that cost cash, the game's other
  /// currency, are never free: the first such ball ends the free spin.
  void setFreeExtraStake(const StatsMoney& cost);

  // Each room's engine returns here its next round (null while the room is closed), its running round (null
  // between rounds) and its screen.
  virtual VBNewRound* newRoundd() const = 0;
  virtual VBRound* roundd() const = 0;
  virtual VBView& vieww() const = 0;

  virtual const StatsAction* freeSpinAction() const = 0;
  /// The id of the flag that counts the free spins for VIP players. 0 when the room has none.
  virtual int vipSpinIFlag() const { return 0; }
  virtual const StatsAction* vipSpinAction() const = 0;
  virtual bool shouldUnlockMoney() const { return true; }

 private:
  void refund(const StatsMoney& cost);
};

}  // namespace varlo
