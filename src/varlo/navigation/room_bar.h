#pragma once

#include "varlo/base.h"

namespace domain {
class Gamee;
}

namespace varlo {

/// The functions of the bar that the navigator calls in the app with many rooms. The program with one room
/// does not need them, because its whole bar is on screen from the start.
class RoomBarServices {
 public:
  /// Called before a room opens. The bar then builds the parts that it shows only in rooms.
  virtual void hudInGame() = 0;
  /// Whether the bar's menu lies over the room.
  virtual bool menuOpen() const = 0;
  // The level's strip.
  virtual void showKm() = 0;
  virtual void hideKm() = 0;
  /// Shows the tournament's bar, if there is one.
  virtual void showTourneyFooter() = 0;
  virtual void hideTourneyFooter(bool resetBar = true) = 0;
  /// Enters the first open instance of a bingo room.
  virtual void connectToFirstRoom(const Gamee& bingo) = 0;
  /// Closes the chat and the menu, which lie over the game.
  virtual void makeWay() = 0;
  /// Opens the friends' chat.
  virtual void gotoZuv() = 0;
  /// Follows the link that the program was started with, but only once. Does nothing as long as pictures of
  /// the HUD are missing.
  virtual void checkDeeplink() = 0;

 protected:
  ~RoomBarServices() = default;
};

}  // namespace varlo
