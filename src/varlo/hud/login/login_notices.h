#pragma once

#include "varlo/features/accounts/credential_services.h"
#include "varlo/hud/login/login_screen_controller.h"

namespace varlo {

/// Turns the answers of the account service into states of the login.
class LoginNotices : public SorvaneServices, private LoginScreenStates {
 public:
  explicit LoginNotices(LoginScreenController& login) : login_(login) {}

  void notifyBlocked(const Ref<Blocked>& blocked) override;
  void notifyTimeout(const Ref<Timeout>& timeout) override;
  void notifySignUp(const Ref<SignUp>& offer) override;
  void notifyWelcome(const Ref<MWelcome>& welcome, bool reload) override;

  void notifyCredentialDispatchReply(const Ref<CredentialDispatchReply>& reply) override;
  void notifyCredentialVerifyReply(const Ref<CredentialVerifyReply>& reply, bool promptForReplace,
                                   bool willReplace) override;
  void notifyPendingVerification(const std::string& type) override;
  void notifyAccountAlreadyAssociated() override;
  void notifyCancelFacebookConnection() override;
  bool shouldAutoSignIn() const override { return login_.shouldAutoSignIn(); }

 private:
  /// Shows the login instead of the game, because the server does not let the player in. `state` selects the
  /// login's panel, for example `BLOCKED`.
  void keepOut(unsigned state, const Ref<Timeout>& timeout = nullptr);
  void notVerified(const CredentialVerifyReply& reply);
  void verifiedForSwap(const CredentialVerifyReply& reply);
  void showOutcome(const CredentialVerifyReply& reply, unsigned state);

  LoginScreenController& login_;
  /// the last reason for opening the login, in case it must be opened again
  std::string former_;
};

}  // namespace varlo
