#pragma once

#include "domain/base.h"
#include "platform/core/one.h"

namespace domain {

class StatsMoney;

/// What the classes in `domain/` need from the game. The game sets its own class at the start:
/// `GameServices::ME.use<VarloGameServices>()`.
class GameServices : public Object {
 public:
  static inline One<GameServices> ME;

  // Values set by the server.
  virtual double elasticity() const { return 0; }
  /// How many milliseconds a balance update may be on its way before it keeps a round from starting.
  virtual int minBlockingDispatchTime() const { return 2000; }

  // The account.
  virtual bool welcomed() const { return false; }  ///< true when the account service has welcomed the player
  virtual bool tester() const { return false; }
  virtual int vipStars() const { return 0; }

  // Called by the model.
  virtual void playerArrived() {}  ///< called when `PlayerInfo` has new values from the server
  virtual void moneyBooked(const StatsMoney&) {}
  virtual void xpGained(double) {}
  virtual void dauberChanged() {}
  virtual void gameEngineChanged() {}

  // The following functions are called when a controller starts, so that the game can prepare itself.
  virtual void registerClasses() {}
  virtual void unitaryStake(int) {}
  virtual void initiate() {}
};

}  // namespace domain
