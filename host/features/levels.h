#pragma once

#include "host/backend.h"

namespace host {

/// Tells the app how many points each level needs, and which prizes it brings. The app itself counts the
/// player's points and books the prizes.
class Levels {
 public:
  explicit Levels(Backend& backend);

  /// How many points the player must collect in this level to reach the next one.
  static int pointsOf(int level) { return 10 * level; }
  int level(int player);
  void enteredRoom(int player);
  /// Whether the player has entered the room since the last login. Stays true when he leaves the room, because
  /// the app does not report that.
  bool hasEnteredRoom(int player);

 private:
  static constexpr int LEVELS_AHEAD = 10;
  static constexpr int LAST_LEVEL = 100'000;
  static constexpr int MOST_PLAYS = 100;

  void tellLadder(int from, Reply& reply) const;
  void tellPlays(int player, Reply& reply);
  void keepPlays(int player, Message& levels);

  Backend& backend_;
};

}  // namespace host
