#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

/// The logic of the open room, as the rest of the app sees it: `VarloContext::ME->gameEngine()`.
class GameEngine : public Engine {
 public:
  /// The stake of the next round.
  virtual int unitaryStake() const = 0;
  /// Called when the player leaves the room. Collects the prize of the current round, unless it is being
  /// counted already.
  virtual void collectBeforeExit() = 0;
  /// Whether a player with this much money has too little to play in the room.
  virtual bool tryThreshold(int cash, int coins) const = 0;
  /// The integer flag with the number of free spins for this room.
  virtual int freeSpinIFlag() const = 0;
  /// How many free spins the player has left in this room, including those for VIP players.
  virtual int freeSpins() const = 0;
};

}  // namespace varlo
