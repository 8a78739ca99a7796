#pragma once

#include "domain/context/controller.h"
#include "varlo/base.h"

namespace varlo {

/// The room that is being played, as the rest of the game sees it: `VarloContext::ME->gameEngine()`.
class GameEngine : public Engine {
 public:
  /// The stake of the coming round.
  virtual int unitaryStake() const = 0;
  /// The player leaves: what the round has won goes to the counters at once.
  virtual void collectBeforeExit() = 0;
  /// Whether that is too little money to play here.
  virtual bool tryThreshold(int cash, int coins) const = 0;
  /// The integer flag that counts this room's free spins.
  virtual int freeSpinIFlag() const = 0;
};

}  // namespace varlo
