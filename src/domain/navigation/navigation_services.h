#pragma once

#include <string>

#include "domain/navigation/screens.h"

namespace domain {

/// What the model asks of the navigator, which opens, queues and closes all screens.
class NavigationServices : public Object {
 public:
  virtual PrimaryScreen* primary() const = 0;
  /// Rooms are run on the engine channel.
  virtual bool fullEngineMode() const { return true; }
  virtual bool isAppActive() const { return true; }
  /// On: dims and blocks the screen while the server is awaited.
  virtual void syncing(bool on) = 0;
  /// Tells the player that requests wait for the network, or takes that off again.
  virtual void networkPopup(bool on) {}
  /// Shows the answer to the claim of a gift: 1 it is over, 2 the player has it already, 3 it is there.
  virtual void campaignAlert(int answer) {}
};

}  // namespace domain
