#pragma once

#include "host/desk.h"

namespace host {

/// The levels of the app with many rooms. The app counts the points and books the rewards.
class Levels {
 public:
  explicit Levels(Desk& desk);

  /// Points that are needed for the next level.
  static int pointsOf(int level) { return 10 * level; }
  int level(int player);
  void enteredRoom(int player);
  /// Whether the player has entered the room since the last login. He may have left it since then, because
  /// the app does not report that.
  bool hasEnteredRoom(int player);

 private:
  static constexpr int LEVELS_AHEAD = 10;
  static constexpr int LAST_LEVEL = 100'000;
  static constexpr int MOST_PLAYS = 100;

  void tellLadder(int from, Reply& reply) const;
  void tellPlays(int player, Reply& reply);
  void keepPlays(int player, Message& levels);

  Desk& desk_;
};

}  // namespace host
