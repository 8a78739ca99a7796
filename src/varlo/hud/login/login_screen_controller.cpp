/*
 * Runs the login as a word of state bits, where several steps can be set at once, such as
 * `EMAIL_SMS` with `CODE`. Presses and the answers that arrive through LoginNotices change the
 * word; `state` stores it and redraws the screen, with `top` choosing the panel and `below` the
 * step to go back to. An address goes from `btnSendClick` to the code panel and then through
 * `btnConfirmCode` to CredentialServices. `show` must come before `state` for a panel to appear,
 * and `hide` clears everything that belongs to one visit.
 */
#include "varlo/hud/login/login_screen_controller.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/shared_numbers.h"
#include "domain/texts/dictio.h"
#include "engine/data/protocol.h"
#include "qorbin/log/utils.h"
#include "varlo/features/accounts/phone_format.h"
#include "varlo/hud/login/login_notices.h"
#include "varlo/hud/login/login_screen.h"
#include "view/animation/juggler.h"

namespace varlo {

LoginScreenController::LoginScreenController() : notices_(make<LoginNotices>(*this)) {
  ErrorDto::MAINTENANCE.listen({this, &LoginScreenController::onMaintenance});
}
LoginScreenController::~LoginScreenController() = default;

void LoginScreenController::initiate() {
  // The service gets a plain pointer, so `notices_` must keep the object alive while the service
  // uses it.
  CredentialServices::ME->services(notices_.get());
  VarloContext::ME->platformServices()->registerFacebookStatsChangeListener(
      {this, &LoginScreenController::onChangeFbStatus});
}

void LoginScreenController::dispose() {
  // A player who is not admitted keeps the login, since there is no game to return to.
  if (CredentialServices::ME->admitted()) hide();
}

// --- showing

void LoginScreenController::show(const std::string& from) {
  // An empty `from` keeps the earlier reason. LoginNotices relies on this when it shows an outcome
  // in a login that may be open already.
  if (!from.empty()) origin = from;
  if (!screen_) (screen_ = make<LoginScreen>(*this))->draw();
  navigator()->addLoginMain(screen_);
  navigator()->showLogin(true);
}

void LoginScreenController::hide() {
  // Whoever needs the origin or a new timeout afterwards must save it before this call or set it
  // after, as LoginNotices does with `former_` and `keepOut`.
  origin = verifyType = type_ = payload_ = "";
  state_ = NONE;
  timeout = nullptr;
  // `screen_` is already null while the navigator removes the screen; the local reference keeps
  // the object alive until then.
  auto screen = std::exchange(screen_, nullptr);
  if (!screen || !navigator()) return;
  navigator()->removeLoginMain(screen, true);
  navigator()->showLogin(false);
}

void LoginScreenController::open(const std::string& what) {
  if (what == "facebook") return connectToFacebookFromLobby();
  // Both words open the same panel, which has an input for each kind of address. Anything else
  // throws before the login is shown.
  if (what != "sms" && what != "email") throw MorveskError("Invalid Screen");
  show(ORIGIN_LOBBY);
  state(EMAIL_SMS);
}

void LoginScreenController::connectToFacebookFromLobby() {
  show(ORIGIN_LOBBY);
  state(FACEBOOK);
  VarloContext::ME->platformServices()->connect();
}

struct LoginScreenController::Layer {
  unsigned flags;  ///< the login shows this panel when its state has all of these bits, such as `CODE`
  void (LoginScreen::*show)();
  unsigned below;  ///< the panels that the player can go back to from this panel, as bit flags
};

// The order of the rows matters. `EMAIL_SMS | CODE` fits two rows, and `CODE` stands first, so the
// code panel shows. The rows that join `REPLACE` with another bit must stand before plain
// `REPLACE`, or their own ways back would never apply.
const LoginScreenController::Layer& LoginScreenController::top() const {
  // Several rows of this table may fit the login's state. The first of them says which panel shows.
  static constexpr Layer LAYERS[] = {
      {ACCOUNT_CONFIRMED, &LoginScreen::setAccountConfirmedState, NONE},
      {REPLACE | FACEBOOK, &LoginScreen::setReplaceState, NONE},
      {REPLACE | START, &LoginScreen::setReplaceState, START},
      {REPLACE, &LoginScreen::setReplaceState, FIRST | EMAIL_SMS},
      {CODE, &LoginScreen::setCodeState, FIRST | EMAIL_SMS},
      {EMAIL_SMS, &LoginScreen::setLoginEmailOrPhone, FIRST},
      {FACEBOOK, &LoginScreen::setFacebookState, NONE},
      {START_NEW_ACCOUNT, &LoginScreen::setStartNewAccountState, FIRST},
      {TIMEOUT, &LoginScreen::setTimeoutState, NONE},
      {BLOCKED, &LoginScreen::setBlockedState, NONE},
      {START, &LoginScreen::setStartState, NONE},
      {NONE, &LoginScreen::reset, NONE},
  };
  // The last row has no bits and fits every state, so the search always finds a row.
  return *std::ranges::find_if(LAYERS, [this](auto& layer) { return (state_ & layer.flags) == layer.flags; });
}

// Compares with the whole row, so `shows(REPLACE)` is false when the row `REPLACE | START` is on
// top. Use `has` to ask about a single bit.
bool LoginScreenController::shows(unsigned flag) const { return top().flags == flag; }

unsigned LoginScreenController::below() const {
  // From `EMAIL_SMS | CODE` this leaves `EMAIL_SMS`; from `EMAIL_SMS` alone it leaves nothing, and
  // an admitted player then closes the login.
  unsigned rest = state_ & top().below;
  // A player whom the server has not let into the game cannot close the login.
  return rest || CredentialServices::ME->admitted() ? rest : state_ & FIRST;
}

void LoginScreenController::state(unsigned word) {
  // A code or a request needs an address type, which `btnSendClick` sets. A replacement is exempt,
  // since it may concern the social network. The check comes before the assignment, so a throw
  // leaves the old state in place.
  bool needsAddress = word & CODE || (word & REQUESTING && !(word & REPLACE));
  if (needsAddress && !provesAddress()) throw MorveskError("wrong states flow");
  state_ = word;
  if (!screen_) return;
  // The order is fixed: `reset` clears the last display, the row shows its panel, and the failure
  // and request displays then look at which panel is visible.
  screen_->reset();
  (*screen_.*top().show)();
  if (has(FAILED)) screen_->setFailedState();
  if (has(REQUESTING)) screen_->setRequestingStates();
}

bool LoginScreenController::provesAddress() const {
  return type_ == CredentialType::EMAIL || type_ == CredentialType::PHONE;
}

std::string LoginScreenController::getTypeText() const {
  // `verifyType`, the type named in the server's answer, goes before the type that the player
  // sent.
  const auto& type = verifyType.empty() ? type_ : verifyType;
  if (type == CredentialType::EMAIL) return Dictio::get("loginemail");
  if (type == CredentialType::PHONE) return Dictio::get("loginphone");
  return has(FACEBOOK) ? "FACEBOOK" : "";
}

void LoginScreenController::checkCredentials() {
  const auto& identity = CredentialServices::ME->identity();
  if (!identity) return;
  std::string all;
  // Joins what the account has. A Facebook first name and a phone number without an e-mail address
  // give "name / phone".
  for (const auto& one :
       {identity->hasFacebook() ? identity->firstName : "", identity->email, identity->phone}) {
    if (!one.empty()) all += (all.empty() ? "" : " / ") + one;
  }
  screen_->showCredentials(all);
}

void LoginScreenController::onChangeFbStatus(bool connected) {
  // Goes back to the first panel when the connection fails during signing in. A login opened from
  // the lobby has no `START` bit and is left alone.
  if (!connected && has(START) && has(FACEBOOK)) state(START);
}

/// Called when the server is under maintenance. A request that is under way gets no answer then. Enable the
/// buttons again, so that the player can repeat it later. A dialog tells the player about the maintenance.
void LoginScreenController::onMaintenance() {
  if (has(FACEBOOK)) CredentialServices::ME->cancelFacebookConnection();
  if (has(REQUESTING)) change(REQUESTING, NONE);
}

// --- presses

void LoginScreenController::closeClick() { hide(); }

void LoginScreenController::btnCancelClick() {
  // When the address is confirmed, only close the login. Signing in with this address may still be under way,
  // and `abandonQuery` would cancel it.
  if (shows(ACCOUNT_CONFIRMED)) return closeClick();
  // Worked out before the state and `verifyType` are changed below.
  unsigned rest = below();
  CredentialServices::ME->abandonQuery();
  screen_->clearInputs();
  if (has(REPLACE) && verifyType == CredentialType::UID) VarloContext::ME->platformServices()->disconnect();
  if (rest == NONE) return closeClick();
  // Otherwise `getTypeText` would go on naming the type of the cancelled step.
  verifyType.clear();
  state(rest);
}

void LoginScreenController::btnFacebookClick() {
  // `EMAIL_SMS` must be cleared, because its row stands above `FACEBOOK` in the table and would
  // keep the address panel on top. `START` stays, so that `onChangeFbStatus` can return to it.
  change(START_NEW_ACCOUNT | EMAIL_SMS | FAILED, FACEBOOK);
  VarloContext::ME->platformServices()->reconnect();
}

void LoginScreenController::btnNewAccountClick() {
  // When the player adds an address, the login shows the ones that he has already.
  if (origin != ORIGIN_LOBBY) onSwitchAccount();
  // Comes after `onSwitchAccount`, because the address panel decides while it is being shown
  // whether to fill its inputs.
  change(FAILED, EMAIL_SMS);
}

void LoginScreenController::onSwitchAccount() {
  if (screen_) screen_->onSwitchAccount();
}

void LoginScreenController::btnNewPlayerClick() {
  CredentialServices::ME->signUp();
  closeClick();
  navigator()->showMainShellLoader(true);  // shows the loading picture until the lobby is open
}

void LoginScreenController::btnSendClickEmail() {
  std::string text = screen_->centerBoxInput->inputEmail->typed();
  btnSendClick(CredentialType::EMAIL, text, text);
}

void LoginScreenController::btnSendClickPhone() {
  const auto& box = *screen_->centerBoxInput;
  std::string text = box.inputPhone->typed();
  // The player sees the number as typed, while the service gets the form that includes the country
  // code.
  btnSendClick(CredentialType::PHONE, text, SorvaneUtils::phoneToPayload(box.countryCode(), text));
}

void LoginScreenController::btnSendClick(const char* type, const std::string& text,
                                         const std::string& payload) {
  // Set first, because `updateFailState` chooses its message by the type and `state` refuses a
  // request without one.
  type_ = type;
  if (payload.empty()) return updateFailState(CredentialDispatchReply::INVALID_FORMAT);
  const auto& account = *CredentialServices::ME;
  bool own = account.identity() && account.identity()->holds(type, payload);
  // A player who is not admitted may send an address that the account already holds, since that is
  // how he signs in.
  if (has(EMAIL_SMS) && own && account.admitted()) {
    return screen_->centerBoxInput->status->fail(Dictio::get("alreadyconnected"));
  }
  payload_ = payload;
  screen_->centerBoxCode->updateDescription(text);
  // Must come before `dispatch`, because LoginNotices ignores a reply when `REQUESTING` is not
  // set. `EMAIL_SMS` stays set below the code panel as the step to go back to.
  change(FAILED, EMAIL_SMS | REQUESTING);
  CredentialServices::ME->dispatch(type, payload);
}

void LoginScreenController::btnConfirmCode() {
  std::string code = screen_->centerBoxCode->inputCode->typed();
  change(FAILED, REQUESTING);
  // On the replacement panel this press confirms the replacement, so the typed code is not used.
  if (has(REPLACE)) return CredentialServices::ME->replace(verifyType);
  CredentialServices::ME->verify(type_, payload_, code, shouldAutoSignIn());
}

// --- what has gone wrong

void LoginScreenController::updateTimeout() {
  if (!screen_ || !timeout) throw MorveskError("screen is null!");
  int seconds = timeout->secondsToGo();
  // Drops the earlier delayed call, so that a new timeout does not leave two countdowns running.
  screen_->destroyCall("lock");
  if (seconds > TIMEOUT_MAX_SECONDS) return screen_->timeoutComp->showEndless();
  screen_->timeoutComp->showTime(std::max(seconds, 0));
  if (seconds > 0) {
    // Runs again each second: with 2 seconds left it shows 2, then 1, then 0, and goes on below.
    return screen_->delayCall("lock", juggler->delayCall({this, &LoginScreenController::updateTimeout}, 1));
  }
  CredentialServices::ME->abandonQuery();
  // `timeout` stays set, so `notifySignUp` does not ignore the offer that may follow `hello`.
  state(START);
  CredentialServices::ME->hello();
}

void LoginScreenController::updateFailState(const std::string& failReason) {
  using Reason = CredentialDispatchReply;
  // This default also serves `INVALID_FORMAT` and reasons that are not known here; the latter are
  // logged as well.
  const char* key = type_ == CredentialType::EMAIL ? "invalidEmaill" : "invalidPhone";
  if (failReason == Reason::TOO_MANY_TRIES) {
    key = "tooManyTries";
  } else if (failReason == Reason::ALREADY_ASSOCIATED) {
    key = "alreadyAssociated";
  } else if (failReason == Reason::BAD_PAYLOAD) {
    key = "svoBadPayload";
  } else if (failReason != Reason::INVALID_FORMAT) {
    Utils::logError(MorveskError("CredentialDispatch.failreason type does not exist " + failReason), false);
  }
  if (screen_) screen_->centerBoxInput->status->fail(Dictio::upper(key, {{"type", getTypeText()}}));
}

void LoginScreenController::updateCodeFailed(int remainingTries) {
  // LoginNotices sets `FAILED` first, so the text below replaces the general error instead of
  // being overwritten by it.
  if (!screen_ || !shows(CODE) || !has(FAILED)) throw MorveskError("wrong state to update");
  screen_->centerBoxCode->clear();
  auto& status = *screen_->centerBoxCode->status;
  // Tested before the comparisons below, because this value is a signal and not a number of tries.
  if (remainingTries == shared::ANOTHER_CODE) return status.hint(Dictio::upper("anotherCode"));
  // 2 tries left give "invalidCode" with the number 2, 0 gives "tooManyTries", and a negative
  // number gives "codeExpired".
  const char* key = remainingTries > 0 ? "invalidCode" : remainingTries == 0 ? "tooManyTries" : "codeExpired";
  status.fail(Dictio::upper(key, {{"num", remainingTries}}));
}

}  // namespace varlo
