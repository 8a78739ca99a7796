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
  /// On: dims and blocks the screen while the server is awaited.
  virtual void syncing(bool on) = 0;
};

}  // namespace domain
