#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "host/address.h"
#include "host/backend.h"

namespace host {

/// What other players see of a player: name, picture and badge.
struct Profile {
  std::string name;
  std::string lastName;
  int picture = 0;  ///< 1 to 10, or 0 for a guest
  int label = 0;    ///< badge and its corner

  bool guest() const { return picture == 0; }
};

/// Handles the login of the app with many rooms, and the profiles.
class Accounts {
 public:
  /// The app recognises operators of the support chat by this last name. It is sent instead of their own.
  static constexpr const char* MODERATOR = "<MODERATOR>";

  explicit Accounts(Backend& backend);

  /// Returns the player's name, picture and badge. They are empty for a player without a profile.
  Profile profile(int player);
  /// Called when a player has changed name, picture or badge.
  void onProfile(std::function<void(int player)> hook) { profileHooks_.push_back(std::move(hook)); }
  bool isOperator(int player);
  /// The player's data that others may see. Operators of the support chat get the last name `MODERATOR`, by
  /// which the app recognises them.
  Ref<Message> markedUser(int player);

  /// The player with that address, or 0.
  int ownerOf(const Address& address);
  /// The player with the request's session and device, or 0 when they are not valid.
  int playing(const Request& request, const std::string& device);
  /// Whether the account is blocked, or locked for some time.
  bool barred(int player);

 private:
  void hello(const Request& request, Reply& reply);
  /// Finds the account for a proved address, and connects the device with it.
  int associate(const Address& address, int current, bool replace);
  void offerSignUp(const std::string& device, Reply& reply);
  /// Refuses a player whose account is blocked, or locked for some time: tells the app so, and returns true.
  bool turnAway(int player, Reply& reply);
  void welcome(int player, const Request& request, bool keepSession, Reply& reply);
  Ref<Message> identity(int player, bool masked = false);

  void propagate(const PlayerRequest& request, Reply& reply);
  void relabel(const PlayerRequest& request, Reply& reply);
  /// Sets a column in the player's row.
  void store(int player, const std::string& column, Database::Cell value);
  void serveConsole();

  Backend& backend_;
  std::vector<std::function<void(int)>> profileHooks_;
};

}  // namespace host
