#pragma once

#include <string>
#include <vector>

#include "varlo/hud/login/identity_list.h"
#include "varlo/hud/login/panels.h"

namespace varlo {

class SecondaryScreenBackButton;

/// The login screen: a card on the beach with a bird above it. It has a function for each flag of the
/// controller's state.
class LoginScreen : public Component {
 public:
  explicit LoginScreen(LoginScreenController& login) : login_(login) {}

  /// Empties the card. Called before the functions below.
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

  /// Called after `setReplaceState` when no other account has the address.
  void shouldNotSignInState(bool alreadyAssociated);
  /// After this the fields do not show the account's addresses.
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
  /// Shows only this panel. `waiting` selects the bird's picture, `wayBack` adds the arrow.
  void showPanel(const Ref<LoginPanel>& panel, bool waiting, bool wayBack);
  /// The accounts that a locked-out player can sign in to.
  Identities recentAccounts() const;

  LoginScreenController& login_;
  Ref<SecondaryScreenBackButton> closeButton;
  Ref<Component> card;
  std::vector<Ref<LoginPanel>> panels;
  Ref<LoginChoices> createAccountComp;
  Ref<LoginConfirmed> centerLoginConfirmed;
  Ref<LoginFacebook> centerBoxFbConnect;
  Ref<LoginBlocked> blocked;
  Ref<LoginStatus> failure;  ///< shows errors for panels without their own status line
  Ref<MorveskImage> toucan0;
  Ref<MorveskImage> toucan3;
  Ref<LoginIdentityList> identitiesList;
  Ref<CredentialComp> credentialComp;
  bool switching_ = false;
};

}  // namespace varlo
