#pragma once

#include <string>

#include "mob/base.h"
#include "platform/core/singleton.h"
#include "qorbin/events/event.h"

namespace mob {

/// What the phone's services need to know of the player's account. The answers here are those of a program
/// without accounts.
class AccountServices : public Object {
 public:
  static inline Singleton<AccountServices> ME;

  virtual bool welcomed() const { return false; }
  /// Whether the server has let the player in, and has neither blocked nor signed out the account since.
  virtual bool admitted() const { return true; }
  /// The account's id in the social network, or "" when there is none.
  virtual std::string socialId() const { return ""; }
  virtual void resendHello() {}
  /// Sends the greeting to the server. Called when the login channel is open.
  virtual void loginSourceCallback() {}

  /// Sends the server a proof of who the player is. `kind` says what `code` contains: for "UID" it is the
  /// social network's access token.
  virtual void verify(const std::string& kind, const std::string& code, bool autoSignIn) {}
  virtual bool shouldAutoSignIn() const { return false; }
  virtual void cancelFacebookConnection() {}

  Event<> REPLACE{"REPLACE"};  ///< dispatched when the player has switched to another account
  /// Dispatched when the player may be about to leave: before he signs in, and when the game is hidden or ends.
  /// Listeners must send now what they would send later. True if he does not come back to what he is playing,
  /// because the game ends or another account takes its place.
  Event<bool> LEAVING{"LEAVING"};
};

}  // namespace mob
