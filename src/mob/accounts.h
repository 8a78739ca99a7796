#pragma once

#include <string>

#include "mob/base.h"
#include "platform/core/one.h"
#include "qorbin/events/event.h"

namespace mob {

/// What the phone's services ask of the player's account. A program without accounts keeps these answers.
class CredentialServices : public Object {
 public:
  static inline One<CredentialServices> ME;

  virtual bool welcomed() const { return false; }
  /// The server lets the player in: it has not locked him out or signed him out since.
  virtual bool admitted() const { return true; }
  /// The id in the social network that belongs to the account; "" when there is none.
  virtual std::string socialId() const { return ""; }
  virtual void resendHello() {}
  /// The login channel is open.
  virtual void loginSourceCallback() {}

  /// Asks the server to accept a proof of who the player is: of the kind "UID" it is an access token.
  virtual void verify(const std::string& kind, const std::string& code, bool autoSignIn) {}
  virtual bool shouldAutoSignIn() const { return false; }
  virtual void cancelFacebookConnection() {}

  Event<> REPLACE{"REPLACE"};  ///< another account has taken the place of the player's
};

}  // namespace mob
