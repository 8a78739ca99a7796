#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "host/address.h"
#include "host/desk.h"

namespace host {

/// How a player shows himself.
struct Profile {
  std::string name;
  std::string lastName;
  int picture = 0;  ///< 1 to 10; 0 for a guest
  int label = 0;    ///< his badge and its corner

  bool guest() const { return picture == 0; }
};

/// Who is who: the way in of the app with many rooms, and what stands in an account beside its money.
class Accounts {
 public:
  /// In the place of a last name it turns the support chat round. It gives no rights: `isOperator` does.
  static constexpr const char* MODERATOR = "<MODERATOR>";

  explicit Accounts(Desk& desk);

  /// Empty for who has none, and for who does not exist.
  Profile profile(int player);
  /// Somebody has changed his name, his picture or his badge.
  void onProfile(std::function<void(int player)> hook) { profileHooks_.push_back(std::move(hook)); }
  bool isOperator(int player);
  /// `Desk::user`, and for an operator with the marker: for his own record and for what he writes in support.
  Ref<Message> markedUser(int player);

  /// Whose address that is; 0 for a free one.
  int ownerOf(const Address& address);
  /// The player whose open session and device a request comes from; 0 for anybody else.
  int playing(const Request& request, const std::string& device);

 private:
  void hello(const Request& request, Reply& reply);
  /// The account that a proved address leads this device to.
  int associate(const Address& address, int current, bool replace);
  void offerSignUp(const std::string& device, Reply& reply);
  /// Adds the verdict for an account that is blocked or locked; false for all others.
  bool turnAway(int player, Reply& reply);
  bool barred(int player);
  void welcome(int player, const Request& request, bool keepSession, Reply& reply);
  Ref<Message> identity(int player, bool masked = false);

  void propagate(const Visit& visit, Reply& reply);
  void relabel(const Visit& visit, Reply& reply);
  /// Sets one column of a player's row.
  void store(int player, const std::string& column, Database::Cell value);
  void serveConsole();

  Desk& desk_;
  std::vector<std::function<void(int)>> profileHooks_;
};

}  // namespace host
