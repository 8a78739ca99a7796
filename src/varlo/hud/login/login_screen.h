#pragma once

#include <string>
#include <vector>

#include "varlo/hud/login/identity_list.h"
#include "varlo/hud/login/panels.h"

namespace varlo {

class SecondaryScreenBackButton;

/// The login: a bird over a card on the beach. It has a display for each flag of the controller's state word;
/// these only show and fill, and decide nothing.
class LoginScreen : public Component {
 public:
  explicit LoginScreen(LoginScreenController& login) : login_(login) {}

  /// Before the displays: nothing is on the card.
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

  /// After `setReplaceState`: no other account has that address.
  void shouldNotSignInState(bool alreadyAssociated);
  /// From now on the fields do not show what the account has.
  void onSwitchAccount();
  void clearInputs() { centerBoxInput->clear(); }
  void showCredentials(const std::string& text);
  /// For the back key; false when there is no step to go back to.
  bool goBack();

  Ref<LoginComp> centerBoxInput;
  Ref<LoginSendCode> centerBoxCode;
  Ref<LoginTimeout> timeoutComp;

 protected:
  void draww() override;

 private:
  template <class Panel>
  Ref<Panel> addPanel();
  /// That panel alone, below the waving bird or the waiting one, with or without a way back.
  void showPanel(const Ref<LoginPanel>& panel, bool waiting, bool wayBack);
  /// The accounts that a player who is kept out may sign in to.
  Identities recentAccounts() const;

  LoginScreenController& login_;
  Ref<SecondaryScreenBackButton> closeButton;
  Ref<Component> card;
  std::vector<Ref<LoginPanel>> panels;
  Ref<LoginChoices> createAccountComp;
  Ref<LoginConfirmed> centerLoginConfirmed;
  Ref<LoginFacebook> centerBoxFbConnect;
  Ref<LoginBlocked> blocked;
  Ref<LoginStatus> failure;  ///< for the panels that have no line of their own
  Ref<MorveskImage> toucan0;
  Ref<MorveskImage> toucan3;
  Ref<LoginIdentityList> identitiesList;
  Ref<CredentialComp> credentialComp;
  bool switching_ = false;
};

}  // namespace varlo
