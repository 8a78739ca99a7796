/*
 * Keeps the player's standing with the account server in state_ and turns it into greetings,
 * sign-ins and notices to the HUD. hello and signUp go through greet, and the server's answer
 * reaches one of the handlers that start registers, which sets the state and queues the notice.
 * Proving an address runs beside this: verify leaves a query, onVerifyReply keeps the proof in
 * verified_, and signIn makes a new greeting from it. The data of a new session's player must
 * reach playerArrived before its welcome, because onWelcome replaces the former account that is
 * compared there.
 */
#include "varlo/features/accounts/credential_services.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/context/profile.h"
#include "domain/features/server_features.h"
#include "domain/flags/flags.h"
#include "domain/handshake/echo.h"
#include "domain/money/main_stats.h"
#include "domain/money/stats.h"
#include "domain/player/player_info.h"
#include "domain/store/product_schedule.h"
#include "engine/data/protocol.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/deliver_problem_handler.h"
#include "engine/remoting/round_trip.h"
#include "mob/device/attribution.h"
#include "mob/fb/messages.h"
#include "mob/payments/payments_controller.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"

namespace varlo {

void CredentialServices::start() {
  ErrorDto::NOT_VALIDATED.listen({this, &CredentialServices::onSessionLost});
  VarloContext::ME->loginDataHandler.registerCommand<SignUp>(this, &CredentialServices::onSignUp)
      .registerCommand<Timeout>(this, &CredentialServices::onTimeout)
      .registerCommand<Blocked>(this, &CredentialServices::onBlocked)
      .registerCommand<VersionInfo>()
      .registerCommand<MWelcome>(this, &CredentialServices::onWelcome)
      .registerCommand<Reload>(this, &CredentialServices::onReload)
      .registerCommand<CredentialDispatchReply>(this, &CredentialServices::onDispatchReply)
      .registerCommand<CredentialVerifyReply>(this, &CredentialServices::onVerifyReply);
}

// The pointer is weak, so this throws both before the services are set and after they are gone.
// Handlers that may run before the HUD come here through afterHud.
SorvaneServices& CredentialServices::services() const {
  if (!services_) throw MorveskError("null hud services");
  return *services_.get();
}

void CredentialServices::afterHud(Callback<> notice) {
  VarloContext::ME->HUD_SEMAPHORE.acquire({this, [notice] { notice(); }});
}

// The device comes first: a mobile player who is also connected to the social network still greets
// as the device. uniqueId keeps the same order, so that a code request names the same player as
// the greeting.
Ref<PlayerCredential> CredentialServices::welcomeCredential() {
  if (VarloContext::ME->mobile()) return make<HardwareCredential>();
  if (VarloContext::ME->facebook()) return make<FBCredential>();
  throw MorveskError("neither a device nor a social login");
}

std::string CredentialServices::uniqueId() {
  if (VarloContext::ME->mobile()) return VarloContext::ME->platformServices()->platform().hid();
  if (VarloContext::ME->facebook()) return Utils::props().asString("uid");
  throw MorveskError("neither a device nor a social login");
}

bool CredentialServices::shouldDisplayIdentity(const std::string& type) const {
  if (!identity_) return false;
  if (type == CredentialType::UID) return identity_->hasFacebook();
  if (type == CredentialType::EMAIL) return identity_->hasEmail();
  if (type == CredentialType::PHONE) return identity_->hasPhone();
  throw MorveskError("invalid type:" + type);
}

void CredentialServices::playerArrived() {
  std::string former = std::exchange(sessionId_, PlayerInfo::ME->sessionId);
  // Nothing is reset for the first session or for a repeat of the same one: going from "" to "a"
  // or from "a" to "a" returns here, and from "a" to "b" goes on.
  if (former.empty() || former == sessionId_) return;
  // welcome_ is still the former session's, so its pid tells whether the account has changed too.
  // A new session of the same account keeps its stats and flags.
  if (welcome_ && welcome_->identity->pid != PlayerInfo::ME->pid()) forgetAccount();
  InboxxController::ME->clear();
  PaymentBonus::ME.reset();
  NEW_SESSION.dispatch();
  PaymentsController::ME->sessionRenewed();
  DeliverProblemHandler::ME->sessionBegun();
}

/// Forgets data that belongs to the account, because the next welcome may be for another account.
void CredentialServices::forgetAccount() {
  MainStats::ME->disown();
  IFlagsController::ME->disown();
  PaymentLimitedPromo::ME.reset();
  PlayerAddress::ME.reset();
}

void CredentialServices::onSessionLost() {
  if (VarloContext::ME->answersFormerSession) return;
  if (state_ == State::ADMITTED) state_ = State::LOST;
  // The ended session can no longer take the deliveries that a sign-in waits for, so the sign-in
  // goes out now.
  sendHeldHello();
}

// --- greeting

void CredentialServices::loginSourceCallback() {
  // The greeting carries the address that Echo holds, so the first one waits for it.
  EchoCommand::ME->SEMAPHORE.acquire({this, [this] { hello(); }});
}

void CredentialServices::hello(Ref<PlayerCredential> credential, bool isReplace) {
  // Create an account only when the player signs in with a credential, such as an email address. The program
  // also sends greetings by itself, for example when it starts.
  bool signup = credential && answerOffer();
  greet(signup, std::move(credential), isReplace);
}

// greeting_ is set when the message is handed over, so a greeting that still waits for the
// permission in greet does not count.
bool CredentialServices::greeting() const { return greeting_ && !greeting_->arrived; }

void CredentialServices::resendHello() {
  // A greeting is repeated until it arrives. Another one would only bring another welcome. A player who has
  // been kept out would lose the address that he is typing.
  if (greeting() || state_ == State::REFUSED || admitted()) return Utils::log("IGNORING RESEND HELLO");
  hello();
}

void CredentialServices::greetAgain() {
  if (!greeting()) return resendHello();
  // The last greeting is repeated when its call has ended. Wait neither for its time-out nor for the pause
  // after that.
  RemoteMessageDispatch::giveUp(greeting_);
  DeliverProblemHandler::ME->hurry();
}

bool CredentialServices::renewSession() {
  if (!sessionOver()) return false;
  // Leaving LOST makes admitted false until the next welcome. OFFERED and REFUSED stay as they are
  // until the server answers.
  if (state_ == State::LOST) state_ = State::GREETING;
  if (!greeting()) hello();
  DeliverProblemHandler::ME->hurry();  // the greeting waits for the balance updates of the old session
  return true;
}

bool CredentialServices::answerOffer() {
  if (!signedup()) return false;
  state_ = State::GREETING;
  return true;
}

void CredentialServices::signUp() {
  if (!answerOffer()) throw MorveskError("no sign-up offer");
  // hello without a credential would send signup as false, so this goes to greet directly.
  greet(true, nullptr, false);
}

void CredentialServices::greet(bool signup, Ref<PlayerCredential> credential, bool isReplace) {
  auto send = [this, hello = make<MHello>(signup, std::move(credential), isReplace)] {
    // Greetings that follow one another share one gate, so a waiter from an earlier greeting is
    // called by the first welcome that comes.
    if (!pendingWelcome_) pendingWelcome_ = std::make_unique<Semaphore>("CredentialServices.hello");
    DataSourceDispatcher::ME->sendLogin(greeting_ = hello);
  };
  if (!VarloContext::ME->mobile()) return send();
  VarloContext::ME->SYSTEM_PROPS_PERMISSION.acquire({this, send});
}

// Only a welcome opens the gate. After an offer, a time-out or a block, the waiters stay until a
// later greeting is welcomed.
void CredentialServices::acquireWelcome(Callback<> waiter) {
  if (!pendingWelcome_) return waiter();
  pendingWelcome_->acquire({this, [waiter] { waiter(); }});
}

void CredentialServices::onWelcome(const Ref<MWelcome>& welcome) {
  if (!welcome->identity) throw MorveskError("a welcome without an identity");
  auto& context = *VarloContext::ME;
  // The player and the money must have been read before the welcome, except for a guest. Both
  // checks stand before the first change, so a bad welcome leaves the state as it was.
  bool whole = PlayerInfo::ME->pid() != 0 && MainStats::ME->ready();
  if (!whole && !context.profile().guest()) throw MorveskError("a welcome without the player or his money");
  ++MorveskStats::ME->welcomes;
  if (auto gate = std::exchange(pendingWelcome_, nullptr)) gate->release();

  load(*(identity_ = welcome->identity));
  auto uid = Utils::props().asStringOrNull("uid");
  // After load, a stored uid that still differs belongs to another social login. With "7" stored
  // and an account whose uid is "" or "9", the platform is disconnected.
  if (uid && *uid != identity_->uid) context.platformServices()->disconnect();

  bool replaced = welcome->isReplace && welcome_ && welcome_->identity->pid != identity_->pid;
  if (replaced) {
    // A friend's link counts only for a player with a profile, so one that a guest came by is still unused.
    if (welcome_->identity->firstName.empty())
      DataSourceDispatcher::ME->sendLogin(make<AttributionAssociate>(AttributionTracker::ME->getUID()));
    REPLACE.dispatch();
  }
  // Read before the state becomes ADMITTED, after which sessionOver is false. If the player was
  // welcomed, lost the session and greeted again, this is true and the screens reload. On a first
  // welcome it is false.
  bool renewed = sessionOver();
  welcome_ = welcome;
  state_ = State::ADMITTED;
  context.WELCOME_SEMAPHORE.tryRelease();
  afterHud({this, [this, welcome, replaced, renewed] {
              services().notifyWelcome(welcome, replaced || pendingReload_.tryConsume() || renewed);
            }});
  context.PRODUCTS_LOAD.release("MOBWELCOME");
}

void CredentialServices::load(Identity& identity) {
  if (VarloContext::ME->profile().guest()) {
    Utils::log("GUEST");
    identity.uid = identity.firstName = identity.lastName = "";
    return PlayerInfo::ME->setGuest();
  }
  auto& props = Utils::props();
  if (!identity.firstName.empty()) props.putIfNull("first_name", identity.firstName);
  if (!identity.lastName.empty()) props.putIfNull("last_name", identity.lastName);
  if (!identity.hasFacebook()) return;

  props.putIfNull("uid", identity.uid);
  if (props.asString("uid") != identity.uid) Utils::log("DIFFERENT UIDs");
  const auto& user = PlayerInfo::ME->uinfo;
  if (!user || !user->annex() || user->annex()->uid == identity.uid) return;
  Utils::logError(MorveskError("UserAnnex.uid not associated"), false);
  user->annex()->uid = identity.uid;
}

void CredentialServices::onSignUp(const Ref<SignUp>& offer) {
  state_ = State::OFFERED;
  // With an offer, no account is named yet. welcome_ stays, so welcomed still tells of an earlier
  // welcome.
  identity_ = nullptr;
  offer_ = offer;
  afterHud({this, [this, offer] { services().notifySignUp(offer); }});
}

void CredentialServices::onTimeout(const Ref<Timeout>& timeout) {
  identity_ = timeout->identity;
  refused();
  afterHud({this, [this, timeout] { services().notifyTimeout(timeout); }});
}

void CredentialServices::onBlocked(const Ref<Blocked>& blocked) {
  refused();
  afterHud({this, [this, blocked] { services().notifyBlocked(blocked); }});
}

// resendHello does nothing in this state, but a proved credential still gets through, since signIn
// calls hello.
void CredentialServices::refused() {
  state_ = State::REFUSED;
  if (!VarloContext::ME->mobile()) START_HUD.dispatch();
}

void CredentialServices::onReload() {
  // Set before greeting, so that the welcome that answers finds it. resendHello would not do here,
  // because it ignores an admitted player.
  pendingReload_.produce();
  hello();
}

// --- proving an address

void CredentialServices::dispatch(const std::string& type, const std::string& payload) {
  if (type == CredentialType::UID) throw MorveskError("the social network sends no codes");
  // Done before the early return, so a reply to the former query is ignored even if no new request
  // goes out.
  query_.reset();
  // Request no code for an address that already belongs to the player's account.
  if (admitted() && identity_ && identity_->holds(type, payload)) {
    return services().notifyAccountAlreadyAssociated();
  }
  query_ = {Query::DISPATCH, type, payload};
  DataSourceDispatcher::ME->sendLogin(make<CredentialDispatch>(type, payload));
}

void CredentialServices::verify(const std::string& type, std::optional<std::string> payload,
                                const std::string& code, bool autoSignIn) {
  query_ = {Query::VERIFY, type, payload, autoSignIn};
  int loginCount = PlayerInfo::ME->loginCount;
  // The server may switch accounts without asking only on mobile, and only before the first
  // welcome or at a login count of 1. A welcomed player with a count of 5 sends false.
  bool acceptReplace = (!welcomed() || loginCount == 1) && canAcceptReplace(type);
  Utils::log("autoReplace=" + logText(acceptReplace) + " welcomed=" + logText(welcomed()) +
             " loginCount=" + std::to_string(loginCount) + " mobile=" + logText(VarloContext::ME->mobile()));
  DataSourceDispatcher::ME->sendLogin(make<CredentialVerify>(type, payload, code, acceptReplace));
  services().notifyPendingVerification(type);
}

std::optional<CredentialServices::Query> CredentialServices::answer(Query::Step step, const std::string& type,
                                                                    const std::string& payload) {
  // A query without a payload takes the reply's own, so only step and type decide. With "x" asked,
  // a reply for "y" is ignored and the query stays open. A match empties query_, so a repeated
  // reply finds nothing.
  if (query_ && query_->step == step && query_->type == type &&
      query_->payload.value_or(payload) == payload) {
    return std::exchange(query_, std::nullopt);
  }
  Utils::log("the answer to an abandoned query: " + type);
  return std::nullopt;
}

void CredentialServices::onDispatchReply(const Ref<CredentialDispatchReply>& reply) {
  if (answer(Query::DISPATCH, reply->type, reply->payload)) services().notifyCredentialDispatchReply(reply);
}

void CredentialServices::onVerifyReply(const Ref<CredentialVerifyReply>& reply) {
  auto query = answer(Query::VERIFY, reply->type, reply->payload);
  if (!query) return;
  // A failed check also drops an earlier proof, so replace cannot use it.
  verified_ = reply->verified ? reply : nullptr;
  bool promptForReplace = !reply->shouldSignIn && reply->willReplace;
  Utils::log("promptForReplace=" + logText(promptForReplace) +
             " shouldSignIn=" + logText(reply->shouldSignIn) + " willReplace=" + logText(reply->willReplace) +
             " autoSignIn=" + logText(query->autoSignIn));
  services().notifyCredentialVerifyReply(reply, promptForReplace, reply->willReplace);
  // A guest is signed in without being asked, even if the caller wanted no automatic sign-in.
  bool unasked = query->autoSignIn || (identity_ && identity_->guest());
  if (reply->verified && reply->shouldSignIn && unasked) signIn();
}

bool CredentialServices::canAcceptReplace(const std::string&) const { return VarloContext::ME->mobile(); }

void CredentialServices::replace(const std::string& type) {
  if (!verified_) throw MorveskError("nothing is verified");
  if (type.empty()) throw MorveskError("invalid type:");
  if (type != verified_->type) throw MorveskError(verified_->type + ":" + type);
  if (!canAcceptReplace(type)) throw MorveskError("cannot replace");
  verified_->shouldSignIn = verified_->willReplace = true;
  signIn();
}

void CredentialServices::signIn() {
  const auto& [type, payload] = std::tie(verified_->type, verified_->payload);
  Ref<PlayerCredential> credential;
  if (type == CredentialType::UID) {
    if (!Utils::props().asStringOrNull(ACCESS_TOKEN)) throw MorveskError("no access token");
    // FBCredential reads the uid from the properties when it is written, so the proved one must be
    // stored first.
    Utils::props().put("uid", payload);
    credential = make<FBCredential>();
  } else if (type == CredentialType::EMAIL) {
    credential = make<EmailCredential>(payload);
  } else if (type == CredentialType::PHONE) {
    credential = make<PhoneCredential>(payload);
  } else {
    throw MorveskError("invalid type:" + type);
  }
  // The server refuses to sign the player in if his code has expired. Without this line, he would not be
  // told.
  query_ = {Query::VERIFY, type, payload};
  // The greeting lives in the query, so abandonQuery or a new request also drops a sign-in that
  // still waits.
  query_->heldHello = {
      this, [this, credential, isReplace = verified_->willReplace] { hello(credential, isReplace); }};
  if (state_ != State::ADMITTED) return sendHeldHello();
  // What the server does not know when another account's welcome arrives is lost. The money comes last,
  // because the price of some flags is sent only when they have arrived.
  LEAVING.dispatch(verified_->willReplace);
  IFlagsController::ME->whenDelivered(
      {this, [this] {
         MainStats::ME->whenDelivered({this, &CredentialServices::sendHeldHello});
       }});
}

void CredentialServices::sendHeldHello() {
  // Taken out before the call, because both a lost session and the end of the deliveries come
  // here, and the greeting must go out once. The query itself stays, to match a reply that refuses
  // the sign-in.
  if (query_) std::exchange(query_->heldHello, {})();
}

}  // namespace varlo
