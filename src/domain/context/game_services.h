#pragma once

#include "domain/base.h"
#include "platform/core/one.h"

namespace domain {

class StatsMoney;

/// What the model asks of the game above it. The game puts its own in place at the start:
/// `GameServices::ME.use<VarloGameServices>()`.
class GameServices : public Object {
 public:
  static inline One<GameServices> ME;

  // The server's tuning.
  virtual double elasticity() const { return 0; }
  /// Milliseconds for which money on its way to the server holds up no round.
  virtual int minBlockingDispatchTime() const { return 2000; }

  // The account.
  virtual bool welcomed() const { return false; }  ///< the account service has welcomed the player
  virtual bool tester() const { return false; }
  virtual int vipStars() const { return 0; }

  // What happened in the model.
  virtual void playerArrived() {}  ///< a new player record is in force
  virtual void moneyBooked(const StatsMoney&) {}
  virtual void xpGained(double) {}
  virtual void dauberChanged() {}
  virtual void gameEngineChanged() {}

  // Steps of a controller's start.
  virtual void registerClasses() {}
  virtual void unitaryStake(int) {}
  virtual void initiate() {}
};

}  // namespace domain
