#include "varlo/hud/login/login_notices.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/games/gamee.h"
#include "domain/navigation/navigation_services.h"
#include "domain/varlo_statics.h"
#include "engine/data/reports.h"
#include "qorbin/log/utils.h"
#include "varlo/hud/login/login_screen.h"

namespace varlo {

// --- verdicts

void LoginNotices::keepOut(unsigned state, const Ref<Timeout>& timeout) {
  login_.hide();
  navigator()->showMainShellLoader(false);
  navigator()->showMain(true);
  login_.show(LoginScreenController::ORIGIN_SIGN_IN);
  login_.timeout = timeout;
  login_.state(state);
}

void LoginNotices::notifyBlocked(const Ref<Blocked>&) { keepOut(BLOCKED); }

void LoginNotices::notifyTimeout(const Ref<Timeout>& timeout) {
  keepOut(TIMEOUT, timeout);
  login_.updateTimeout();
}

void LoginNotices::notifySignUp(const Ref<SignUp>&) {
  // The server offers to sign in each time the network returns. Ignore that while the login is open, because
  // the player may be typing an address or waiting for a code.
  if (login_.has(START) && !login_.timeout && login_.origin == LoginScreenController::ORIGIN_SIGN_IN) return;
  keepOut(START | FACEBOOK);
  VarloContext::ME->platformServices()->connectIfExistingSession();
}

void LoginNotices::notifyWelcome(const Ref<MWelcome>& welcome, bool reload) {
  former_ = login_.origin;
  if (!login_.has(ACCOUNT_CONFIRMED)) login_.hide();
  if (reload) navigator()->reload();
  CredentialsEvents::ME->UPDATE.dispatch();

  auto* primary = navigator()->primary();
  bool inBingo = primary && primary->gamee && primary->gamee->isBingoo();
  if (inBingo && !welcome->isReplace && &VarloContext::ME->platformServices()->platform() == &Platform::IOS) {
    login_.hide();
    navigator()->notifyAppDeactivation();
    navigator()->notifyAppActivation();
  }
}

// --- codes

void LoginNotices::notifyCredentialDispatchReply(const Ref<CredentialDispatchReply>& reply) {
  if (!login_.has(REQUESTING)) return;
  login_.change(REQUESTING, reply->dispatched ? CODE : FAILED);
  if (!reply->undispatchReason.empty()) login_.updateFailState(reply->undispatchReason);
}

void LoginNotices::notifyCredentialVerifyReply(const Ref<CredentialVerifyReply>& reply, bool promptForReplace,
                                               bool willReplace) {
  if (!reply->verified) return notVerified(*reply);
  if (promptForReplace) return showOutcome(*reply, REPLACE);
  if (!willReplace && login_.origin == LoginScreenController::ORIGIN_SETTINGS) return verifiedForSwap(*reply);
  if (!willReplace && login_.origin == LoginScreenController::ORIGIN_LOBBY) {
    return showOutcome(*reply, ACCOUNT_CONFIRMED);
  }
  // The login's buttons are disabled during a request. Enable them again, unless the app now signs the player
  // in.
  if (!reply->shouldSignIn || !login_.shouldAutoSignIn()) login_.change(REQUESTING, NONE);
}

void LoginNotices::notVerified(const CredentialVerifyReply& reply) {
  if (login_.shows(CODE)) {
    login_.change(REQUESTING | FACEBOOK, FAILED);
    return login_.updateCodeFailed(reply.remainingTentatives);
  }
  unsigned first = login_.state() & FIRST;
  // The server may refuse the player's confirmation code after the login has closed. Then open the login
  // again, for the same purpose as before.
  if (login_.origin.empty()) login_.origin = former_.empty() ? LoginScreenController::ORIGIN_LOBBY : former_;
  login_.show();
  login_.state((first ? first : START) | FAILED);
}

void LoginNotices::verifiedForSwap(const CredentialVerifyReply& reply) {
  const auto& identity = CredentialServices::ME->identity();
  // The address is added to the guest's account. No account is replaced, so do not ask the player about that.
  if (reply.shouldSignIn && identity && identity->guest()) return showOutcome(reply, ACCOUNT_CONFIRMED);
  bool own = identity && identity->holds(reply.type, reply.payload);
  if (own) Utils::logError(RemoteDump("Credential Verify: Same account", RemoteDump::SAME_ACCOUNT), false);
  showOutcome(reply, REPLACE);
  login_.screen()->shouldNotSignInState(own);
}

void LoginNotices::showOutcome(const CredentialVerifyReply& reply, unsigned state) {
  login_.show();
  login_.verifyType = reply.type;
  login_.change(REQUESTING | FAILED, state);
}

void LoginNotices::notifyAccountAlreadyAssociated() {
  login_.show();
  login_.change(REQUESTING | FAILED, REPLACE);
  login_.screen()->shouldNotSignInState(true);
}

// --- the social network

void LoginNotices::notifyPendingVerification(const std::string& type) {
  if (type == CredentialType::UID) login_.change(NONE, FACEBOOK);
}

void LoginNotices::notifyCancelFacebookConnection() {
  if (login_.has(FACEBOOK)) login_.change(FACEBOOK, NONE);
  if (login_.state() == NONE && CredentialServices::ME->welcomed()) login_.closeClick();
}

}  // namespace varlo
