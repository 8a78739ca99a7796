#include "varlo/hud/login/login_screen_controller.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "engine/data/protocol.h"
#include "qorbin/log/utils.h"
#include "qorbin/text/text_utils.h"
#include "varlo/features/accounts/phone_format.h"
#include "varlo/hud/login/login_notices.h"
#include "varlo/hud/login/login_screen.h"
#include "view/animation/juggler.h"

namespace varlo {

LoginScreenController::LoginScreenController() : notices_(make<LoginNotices>(*this)) {
  CredentialsEvents::ME->UPDATE.listen({this, &LoginScreenController::checkCredentials});
  ErrorDto::MAINTENANCE.listen({this, &LoginScreenController::onMaintenance});
}
LoginScreenController::~LoginScreenController() = default;

void LoginScreenController::initiate() {
  CredentialServices::ME->services(notices_.get());
  VarloContext::ME->platformServices()->registerFacebookStatsChangeListener(
      {this, &LoginScreenController::onChangeFbStatus});
}

void LoginScreenController::dispose() {
  if (CredentialServices::ME->admitted()) hide();
}

// --- showing

void LoginScreenController::show(const std::string& from) {
  if (!from.empty()) origin = from;
  if (!screen_) (screen_ = make<LoginScreen>(*this))->draw();
  navigator()->addLoginMain(screen_);
  navigator()->showLogin(true);
}

void LoginScreenController::hide() {
  origin = verifyType = type_ = payload_ = "";
  state_ = NONE;
  timeout = nullptr;
  auto screen = std::exchange(screen_, nullptr);
  if (!screen || !navigator()) return;
  navigator()->removeLoginMain(screen, true);
  navigator()->showLogin(false);
}

void LoginScreenController::open(const std::string& what) {
  if (what == "facebook") return connectToFacebookFromLobby();
  if (what != "sms" && what != "email") throw MorveskError("Invalid Screen");
  show(ORIGIN_LOBBY);
  state(EMAIL_SMS);
}

void LoginScreenController::connectToFacebookFromLobby() {
  show(ORIGIN_LOBBY);
  state(FACEBOOK);
  VarloContext::ME->platformServices()->connect();
}

void LoginScreenController::state(unsigned word) {
  struct Display {
    unsigned flag;
    void (LoginScreen::*show)();
  };
  static constexpr Display DISPLAYS[] = {
      {START, &LoginScreen::setStartState},
      {BLOCKED, &LoginScreen::setBlockedState},
      {TIMEOUT, &LoginScreen::setTimeoutState},
      {START_NEW_ACCOUNT, &LoginScreen::setStartNewAccountState},
      {FACEBOOK, &LoginScreen::setFacebookState},
      {EMAIL_SMS, &LoginScreen::setLoginEmailOrPhone},
      {CODE, &LoginScreen::setCodeState},
      {FAILED, &LoginScreen::setFailedState},
      {REPLACE, &LoginScreen::setReplaceState},
      {REQUESTING, &LoginScreen::setRequestingStates},
      {ACCOUNT_CONFIRMED, &LoginScreen::setAccountConfirmedState},
  };
  bool needsAddress = word & CODE || (word & REQUESTING && !(word & REPLACE));
  if (needsAddress && !provesAddress()) throw MorveskError("wrong states flow");
  state_ = word;
  if (!screen_) return;
  screen_->reset();
  checkCredentials();
  for (const auto& display : DISPLAYS) {
    if (has(display.flag)) (*screen_.*display.show)();
  }
}

bool LoginScreenController::provesAddress() const {
  return type_ == CredentialType::EMAIL || type_ == CredentialType::PHONE;
}

std::string LoginScreenController::getTypeText() const {
  const auto& type = verifyType.empty() ? type_ : verifyType;
  if (type == CredentialType::EMAIL) return Dictio::get("loginemail");
  if (type == CredentialType::PHONE) return Dictio::get("loginphone");
  return has(FACEBOOK) ? "FACEBOOK" : "";
}

void LoginScreenController::checkCredentials() {
  constexpr int ROOM = 12;  // number of characters for the address
  const auto& identity = CredentialServices::ME->identity();
  if (!screen_ || !identity || !has(START | BLOCKED | TIMEOUT)) return;
  if (has(FACEBOOK | EMAIL_SMS | ACCOUNT_CONFIRMED)) return;
  std::string email = identity->hasEmail() ? identity->email : "";
  if (email.size() >= ROOM) email = StringUtils::crop(ROOM, email) + "...";
  std::string all;
  for (const auto& one : {identity->hasFacebook() ? identity->firstName : "", email,
                          identity->hasPhone() ? identity->phone : ""}) {
    if (!one.empty()) all += (all.empty() ? "" : " / ") + one;
  }
  screen_->showCredentials(all);
}

void LoginScreenController::onChangeFbStatus(bool connected) {
  if (!connected && has(START) && has(FACEBOOK)) state(START);
}

/// During maintenance there is no answer, and a dialog explains it. Enable the buttons again, so that the
/// player can repeat the step.
void LoginScreenController::onMaintenance() {
  if (has(FACEBOOK)) CredentialServices::ME->cancelFacebookConnection();
  if (has(REQUESTING)) change(REQUESTING, NONE);
}

// --- presses

void LoginScreenController::closeClick() { hide(); }

void LoginScreenController::btnCancelClick() {
  if (has(ACCOUNT_CONFIRMED)) return closeClick();
  CredentialServices::ME->abandonQuery();
  screen_->clearInputs();
  // A player who was not admitted cannot close the login.
  bool admitted = CredentialServices::ME->admitted();
  if (has(REPLACE) && verifyType == CredentialType::UID) {
    VarloContext::ME->platformServices()->disconnect();
    if (admitted) return closeClick();
  }
  verifyType.clear();
  unsigned base = has(BLOCKED) ? BLOCKED : has(TIMEOUT) ? TIMEOUT : state_ & START;
  if (has(REPLACE) && has(START)) return state(START);
  if (has(CODE) && has(EMAIL_SMS)) return state(base | EMAIL_SMS);
  bool stays = has(EMAIL_SMS | START_NEW_ACCOUNT) || !admitted;
  if (stays && base) return state(base);
  closeClick();
}

void LoginScreenController::btnFacebookClick() {
  change(START_NEW_ACCOUNT | FAILED, FACEBOOK);
  VarloContext::ME->platformServices()->reconnect();
}

void LoginScreenController::btnNewAccountClick() {
  onSwitchAccount();
  change(FAILED, EMAIL_SMS);
}

void LoginScreenController::onSwitchAccount() {
  if (screen_) screen_->onSwitchAccount();
}

void LoginScreenController::btnNewPlayerClick() {
  CredentialServices::ME->signUp();
  closeClick();
  navigator()->showMainShellLoader(true);  // shown until the lobby is open
}

void LoginScreenController::btnSendClickEmail() {
  std::string text = screen_->centerBoxInput->inputEmail->typed();
  btnSendClick(CredentialType::EMAIL, text, text);
}

void LoginScreenController::btnSendClickPhone() {
  const auto& box = *screen_->centerBoxInput;
  std::string text = box.inputPhone->typed();
  btnSendClick(CredentialType::PHONE, text, SorvaneUtils::phoneToPayload(box.countryCode(), text));
}

void LoginScreenController::btnSendClick(const char* type, const std::string& text,
                                         const std::string& payload) {
  type_ = type;
  if (payload.empty()) return updateFailState(CredentialDispatchReply::INVALID_FORMAT);
  const auto& account = *CredentialServices::ME;
  bool own = account.identity() && account.identity()->holds(type, payload);
  if (has(EMAIL_SMS) && own && account.admitted()) {
    return screen_->centerBoxInput->status->fail(Dictio::get("alreadyconnected"));
  }
  payload_ = payload;
  screen_->centerBoxCode->updateDescription(text);
  change(FAILED, EMAIL_SMS | REQUESTING);
  CredentialServices::ME->dispatch(type, payload);
}

void LoginScreenController::btnConfirmCode() {
  std::string code = screen_->centerBoxCode->inputCode->typed();
  change(FAILED, REQUESTING);
  if (has(REPLACE)) return CredentialServices::ME->replace(verifyType);
  CredentialServices::ME->verify(type_, payload_, code, shouldAutoSignIn());
}

// --- what has gone wrong

void LoginScreenController::updateTimeout() {
  if (!screen_ || !timeout) throw MorveskError("screen is null!");
  int seconds = timeout->secondsToGo();
  screen_->destroyCall("lock");
  if (seconds > TIMEOUT_MAX_SECONDS) return screen_->timeoutComp->showEndless();
  screen_->timeoutComp->showTime(std::max(seconds, 0));
  if (seconds > 0) {
    return screen_->delayCall("lock", juggler->delayCall({this, &LoginScreenController::updateTimeout}, 1));
  }
  CredentialServices::ME->abandonQuery();
  state(START);
  CredentialServices::ME->hello();
}

void LoginScreenController::updateFailState(const std::string& failReason) {
  using Reason = CredentialDispatchReply;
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
  if (!screen_ || !has(CODE) || !has(FAILED)) throw MorveskError("wrong state to update");
  const char* key = remainingTries > 0 ? "invalidCode" : remainingTries == 0 ? "tooManyTries" : "codeExpired";
  screen_->centerBoxCode->status->fail(Dictio::upper(key, {{"num", remainingTries}}));
}

}  // namespace varlo
