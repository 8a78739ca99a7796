#pragma once

#include <string>
#include <vector>

#include "domain/base.h"

namespace domain {

/// Names a flag that is on or off for each player, such as `MUSIC_OFF`. The server knows the flag by its
/// `id`.
class FlagInventory {
 public:
  /// Adds the flag to the table of all flags. The server knows it by the number `id`.
  FlagInventory(std::string name, int id);
  FlagInventory(const FlagInventory&) = delete;
  virtual ~FlagInventory() = default;

  std::string name;
  int id;

  /// All flags, in the order of their definition.
  static const std::vector<const FlagInventory*>& all();
  /// Returns the flag with the number `id`. For a number that only the server knows, makes a new flag.
  static const FlagInventory& parse1(int id);

  virtual void notifyProduction() const {}
  virtual void notifyConsumption() const {}
  const std::string& toString() const { return name; }

  static const FlagInventory VIBRATION_PROMPTED, VIBRATION_OFF, FX_OFF, MUSIC_OFF, ELS_PROBLEM, FEEDBACK_SENT,
      GAME_CENTER_SIGN_IN_FAILED, FB_FIRST_LOGIN, PUSH_FIRST_ACCEPT, CAN_CHANGE_PROFL_NAME;
  // The server switches these flags on when the program should show the question for the age, or a tutorial.
  static const FlagInventory SHOW_AGE_POPUP, TRUNDA_TUTORIAL_PENDING, HALVUK_TUTORIAL_PENDING;
};

/// The name and id of a counter in the player's record, such as the experience. The server knows the counter
/// by its id.
class HashInventory {
 public:
  HashInventory(std::string name, int id);
  HashInventory(const HashInventory&) = delete;

  std::string name;
  int id;

  static const HashInventory& parse(int id);
  const std::string& toString() const { return name; }

  static const HashInventory XP, LEVEL;
};

/// Ids of integer flags (see `IFlagsController`).
namespace IFlagsInventory {
/// the day from which the player may change his picture again
inline constexpr int PROFL_EDIT_TIMEOUT = 101;
}  // namespace IFlagsInventory

}  // namespace domain
