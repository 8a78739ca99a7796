#pragma once

#include <string>

#include "domain/navigation/screens.h"

namespace varlo {
class RoomFeed;
}

namespace domain {

/// What the model asks of the navigator, which opens, queues and closes all screens.
class NavigationServices : public Object {
 public:
  virtual PrimaryScreen* primary() const = 0;
  virtual Screen* popup() const { return nullptr; }      ///< the one on show
  virtual Screen* secondary() const { return nullptr; }  ///< the one on show

  /// Close what is on show; the next in the queue follows.
  virtual void releasePopup() {}
  virtual void releaseSecondary() {}

  /// Opens an address outside of the program; nothing for an empty one.
  virtual void navigateTo(const std::string& url, const std::string& target = "_blank") {}

  /// Whether the server has welcomed the player; if not, says so on the screen.
  virtual bool checkWelcomeReceived() { return true; }
  virtual bool triggeringGame() const { return false; }  ///< a game is being opened
  virtual void triggerGame(const Gamee& game) {}
  virtual void goToRoom(const Gamee& room, const Ref<varlo::RoomFeed>& feed) {}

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
