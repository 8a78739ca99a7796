#pragma once

#include <vector>

#include "domain/base.h"
#include "platform/core/singleton.h"
#include "qorbin/statics.h"

namespace domain {

class StatsMoney;

/// What the classes in `domain/` need from the game. The game sets its own class at the start:
/// `GameServices::ME.use<VarloGameServices>()`.
class GameServices : public Object {
 public:
  static inline Singleton<GameServices> ME;

  // Values set by the server.
  virtual double elasticity() const { return 0; }
  /// How long the server may take, in milliseconds, to answer a balance update. After that, no round can start
  /// until the next message from the login server arrives.
  virtual int minBlockingDispatchTime() const { return 2 * Statics::SECOND; }

  // The account.
  virtual bool welcomed() const { return false; }  ///< true when the server's welcome has arrived
  virtual bool tester() const { return false; }
  virtual int vipStars() const { return 0; }

  /// The server has refused to book this money, because the session had ended. Removes what must not be
  /// booked again in the next session.
  virtual void selectRefused(std::vector<StatsMoney>& money) const {}

  // Called by the model.
  virtual void playerArrived() {}  ///< called when `PlayerInfo` has new values from the server
  virtual void moneyBooked(const StatsMoney&) {}
  virtual void xpGained(double) {}
  virtual void dauberChanged() {}
  virtual void gameEngineChanged() {}

  // Called when the HUD or a room starts. The game registers its messages here, resets the stake, and starts
  // its services.
  virtual void registerClasses() {}
  virtual void unitaryStake(int) {}
  virtual void initiate() {}
};

}  // namespace domain
