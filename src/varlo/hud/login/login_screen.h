#pragma once

#include <string>
#include <vector>

#include "varlo/hud/login/identity_list.h"
#include "varlo/hud/login/panels.h"

namespace varlo {

class SecondaryScreenBackButton;

/// The login screen. It shows a panel for the current step, such as choosing an account or typing the code.
class LoginScreen : public Component {
 public:
  explicit LoginScreen(LoginScreenController& login) : login_(login) {}

  /// Hides all panels. Call this before each of the functions below, which show a panel.
  void reset();
  void setStartState();
  void setBlockedState();
  void setTimeoutState();
  void setStartNewAccountState();
  void setFacebookState();
  void setLoginEmailOrPhone();
  void setCodeState();
  void setFailedState();
  void setReplaceState();
  void setRequestingStates();
  void setAccountConfirmedState();

  /// Replaces the text that `setReplaceState` has set, so call it after that function. With
  /// `alreadyAssociated`, the text says that the address has an account already. Otherwise it says that the
  /// address has none, and offers to start one.
  void shouldNotSignInState(bool alreadyAssociated);
  /// Called when the player wants another account. The inputs are then empty instead of showing the addresses
  /// of the current one.
  void onSwitchAccount();
  void clearInputs() { centerBoxInput->clear(); }
  void showCredentials(const std::string& text);
  /// Handles the back key. False when there is no previous step.
  bool goBack();

  Ref<LoginComp> centerBoxInput;
  Ref<LoginSendCode> centerBoxCode;
  Ref<LoginTimeout> timeoutComp;

 protected:
  void draww() override;

 private:
  template <class Panel>
  Ref<Panel> addPanel();
  /// Shows this panel and hides the others. With `waiting`, the bird above the panel is shown waiting. With
  /// `wayBack`, there is a back button.
  void showPanel(const Ref<LoginPanel>& panel, bool waiting, bool wayBack);
  /// The accounts that the server offers to a player whom it has not let into the game yet. Empty for others.
  Identities recentAccounts() const;

  LoginScreenController& login_;
  Ref<SecondaryScreenBackButton> closeButton;
  Ref<Component> card;
  std::vector<Ref<LoginPanel>> panels;
  Ref<LoginChoices> createAccountComp;
  Ref<LoginConfirmed> centerLoginConfirmed;
  Ref<LoginFacebook> centerBoxFbConnect;
  Ref<LoginBlocked> blocked;
  Ref<LoginStatus> failure;  ///< shows the errors of panels that have no status line of their own
  Ref<MorveskImage> toucan0;
  Ref<MorveskImage> toucan3;
  Ref<LoginIdentityList> identitiesList;
  Ref<CredentialComp> credentialComp;
  bool switching_ = false;
};

}  // namespace varlo
