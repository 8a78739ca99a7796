/*
 * Builds all login panels once and then switches between them. LoginScreenController calls
 * `reset`, then the function for the panel that its state selects, and then `setFailedState` or
 * `setRequestingStates` if those bits are set. The panel functions go through `showPanel`, which
 * makes one panel visible and sets the bird and the back button to match. The texts and choices
 * depend on the controller's origin and on the identity and offers held by CredentialServices, so
 * these must be up to date before a state is shown.
 */
#include "varlo/hud/login/login_screen.h"

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "qorbin/statics.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/buttons.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/hud/login/login_screen_controller.h"

namespace varlo {

// Each panel must be created through this function: `showPanel` can hide only what is in `panels`.
template <class Panel>
Ref<Panel> LoginScreen::addPanel() {
  auto panel = card->addComp(make<Panel>(login_));
  panels.push_back(panel);
  return panel;
}

void LoginScreen::draww() {
  int height = Statics::STAGE_HEIGHT, top = height - 684;
  addObject(RoundQuad::drawGradientQuad(768, height - 240, 0x3FA9F0, 0xDDF3FF));
  addImage("Account_bg", {{Y, height - 400}});
  addImage("Account_sky");
  card = addComp({{X, (768 - LoginPanel::WIDTH) / 2}, {Y, top}});
  card->addImage("svo-card");
  toucan0 = addImage("tucano3", {{SCALE, 0.86}, {X, 238}, {Y, top - 308}});
  toucan3 = addImage("tucano4", {{SCALE, 0.86}, {X, 238}, {Y, top - 308}});

  createAccountComp = addPanel<LoginChoices>();
  centerBoxInput = addPanel<LoginComp>();
  centerBoxCode = addPanel<LoginSendCode>();
  centerLoginConfirmed = addPanel<LoginConfirmed>();
  centerBoxFbConnect = addPanel<LoginFacebook>();
  blocked = addPanel<LoginBlocked>();
  timeoutComp = addPanel<LoginTimeout>();
  timeoutComp->btnTryAnotherAccount->CLICK.listen({&login_, &LoginScreenController::btnNewAccountClick});
  failure = card->addComp(make<LoginStatus>(62), {{Y, 500}});

  // The list grows upwards from this point just above the card, over the place where the birds
  // stand.
  identitiesList = addComp(make<LoginIdentityList>(login_), {{X, 84}, {Y, top - 14}});
  credentialComp = addComp<CredentialComp>({{Y, height - CredentialComp::HEIGHT}});
  closeButton = addComp(make<SecondaryScreenBackButton>(false), SecondaryScreenBackButton::defaultPosition(),
                        {{SCALE, VarloStatics::SCALE_MIRSOLEN()}, {X, 8}},
                        {{ENABLED, true}, {CLICK, {&login_, &LoginScreenController::btnCancelClick}}});
  // Comes last, because it uses the panels, the list, the strip and the button created above.
  reset();
}

bool LoginScreen::goBack() {
  // An offer to replace the account has no back button, but it uses the confirmation panel, so the
  // back key still cancels it.
  if (!closeButton->visible() && !centerLoginConfirmed->visible()) return false;
  login_.btnCancelClick();
  return true;
}

void LoginScreen::reset() {
  centerLoginConfirmed->reset();
  centerBoxFbConnect->reset();
  // Enables the inputs again. If a request is still running, the controller calls
  // `setRequestingStates` afterwards, which disables them.
  centerBoxInput->requesting(false);
  centerBoxCode->requesting(false);
  failure->hint("");
  hide(credentialComp);
  showPanel(nullptr, false, true);
}

void LoginScreen::showPanel(const Ref<LoginPanel>& panel, bool waiting, bool wayBack) {
  // With a null panel nothing matches, so all panels are hidden.
  for (const auto& other : panels) other->visible(other == panel);
  if (panel != centerBoxCode) TextInput::dropFocus();
  toucan0->visible(!waiting);
  toucan3->visible(waiting);
  closeButton->visible(wayBack);
  // Hidden for every panel; `setLoginEmailOrPhone` shows the list again after this call.
  hide(identitiesList);
}

void LoginScreen::showCredentials(const std::string& text) {
  credentialComp->credentials->text(text);
  credentialComp->visible(!text.empty());
}

Identities LoginScreen::recentAccounts() const {
  const auto& account = *CredentialServices::ME;
  if (account.admitted()) return {};
  // An offer to sign up takes precedence over the accounts that came with a timeout.
  return account.offer()  ? account.offer()->goodIdentities
         : login_.timeout ? login_.timeout->goodIdentities
                          : Identities();
}

// --- the displays

void LoginScreen::setStartState() {
  bool admitted = CredentialServices::ME->admitted();
  // The choices appear on mobile when there are no recent accounts to list. In other cases the
  // player goes straight to the address inputs.
  if (VarloContext::ME->mobile() && recentAccounts().empty()) {
    createAccountComp->reset();
    showPanel(createAccountComp, false, admitted);
    if (!admitted) login_.checkCredentials();
    return;
  }
  setLoginEmailOrPhone();
  // `setLoginEmailOrPhone` has just shown the back button, which a player who is not admitted must
  // not have at this first step.
  closeButton->visible(admitted);
}

void LoginScreen::setBlockedState() {
  showPanel(blocked, true, false);
  login_.checkCredentials();
}

void LoginScreen::setTimeoutState() {
  showPanel(timeoutComp, true, false);
  timeoutComp->btnTryAnotherAccount->visible(!recentAccounts().empty());
  login_.checkCredentials();
}

void LoginScreen::setStartNewAccountState() {
  // Set before the panel is shown, because the disclaimer depends on the origin. LoginNotices also
  // reads it later to treat a verified address as a change of account.
  login_.origin = LoginScreenController::ORIGIN_SETTINGS;
  setStartState();
  hide(credentialComp);
}

void LoginScreen::setFacebookState() {
  showPanel(centerBoxFbConnect, true, false);
  centerBoxFbConnect->animateLoad();
}

void LoginScreen::setLoginEmailOrPhone() {
  showPanel(centerBoxInput, false, true);
  centerBoxInput->updateDisclaimer(login_.origin != LoginScreenController::ORIGIN_LOBBY);
  centerBoxInput->status->hint(Dictio::upper("sorvaneDDD"));
  const auto& identity = CredentialServices::ME->identity();
  // `switching_` is never set back to false here, so the inputs are not filled again until `hide`
  // has dropped this screen and a new one is made.
  if (identity && !switching_) centerBoxInput->fill(identity->email, identity->phone);
  if (auto recent = recentAccounts(); !recent.empty()) {
    identitiesList->update(recent);
    show(identitiesList);
    hide(toucan0);
  }
}

void LoginScreen::onSwitchAccount() {
  switching_ = true;
  clearInputs();
}

void LoginScreen::setCodeState() {
  showPanel(centerBoxCode, false, true);
  centerBoxCode->inputCode->setFocus();
}

void LoginScreen::setFailedState() {
  // The line is chosen by the panel that is visible, so the panel must be shown first. The general
  // text set here may then be replaced by a more exact one from `updateFailState` or
  // `updateCodeFailed`.
  auto& line = centerBoxCode->visible()    ? centerBoxCode->status
               : centerBoxInput->visible() ? centerBoxInput->status
                                           : failure;
  line->fail(Dictio::upper("login_error"));
}

void LoginScreen::setReplaceState() {
  const auto& account = *CredentialServices::ME;
  // The address belongs to another account. The panel offers to switch to that account, but not to a player
  // who has an account already and only wanted to add the address to it.
  bool adding = login_.origin == LoginScreenController::ORIGIN_LOBBY;
  // For example, a guest who adds an address from the lobby may still get the offer, while a
  // player with a full account is refused. Only a refusal has a back button.
  bool refused = !account.canAcceptReplace(login_.verifyType) ||
                 (adding && account.identity() && !account.identity()->guest());
  showPanel(centerLoginConfirmed, true, refused);
  if (refused) {
    centerLoginConfirmed->onError();
  } else {
    centerLoginConfirmed->onReplace();
  }
}

void LoginScreen::shouldNotSignInState(bool alreadyAssociated) {
  // `setReplaceState` hides the button when it makes an offer, so it is shown again here.
  show(closeButton);
  centerLoginConfirmed->reword(alreadyAssociated
                                   ? Dictio::upper("svoaccountassociated")
                                   : Dictio::upper("svoreplacewarn", {{"type", login_.getTypeText()}}) +
                                         "\n" + Dictio::get("svoNewAccount"),
                               !alreadyAssociated);
}

void LoginScreen::setRequestingStates() {
  // The confirmation panel has its own waiting display. Otherwise both input panels are disabled,
  // whichever of them is visible.
  if (centerLoginConfirmed->visible()) return centerLoginConfirmed->requesting();
  centerBoxInput->requesting(true);
  centerBoxCode->requesting(true);
}

void LoginScreen::setAccountConfirmedState() {
  showPanel(centerLoginConfirmed, false, true);
  centerLoginConfirmed->animate();
}

}  // namespace varlo
