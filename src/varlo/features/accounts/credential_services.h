#pragma once

#include <memory>
#include <optional>
#include <string>

#include "mob/accounts.h"
#include "qorbin/events/gates.h"
#include "qorbin/log/checks.h"
#include "varlo/features/accounts/messages.h"

namespace engine {
class Reload;
}

namespace varlo {

/// Shows what the account service reports. If there is no HUD yet, the calls of `notifyBlocked`,
/// `notifyTimeout`, `notifySignUp` and `notifyWelcome` wait for it.
class SorvaneServices : public Object {
 public:
  virtual void notifyBlocked(const Ref<Blocked>& blocked) = 0;
  virtual void notifyTimeout(const Ref<Timeout>& timeout) = 0;
  virtual void notifySignUp(const Ref<SignUp>& offer) = 0;
  /// The server has welcomed the player. With `reload` this is a new session, and everything on the screen
  /// belongs to the former one.
  virtual void notifyWelcome(const Ref<MWelcome>& welcome, bool reload) = 0;

  virtual void notifyCredentialDispatchReply(const Ref<CredentialDispatchReply>& reply) = 0;
  virtual void notifyCredentialVerifyReply(const Ref<CredentialVerifyReply>& reply, bool promptForReplace,
                                           bool willReplace) = 0;
  virtual void notifyPendingVerification(const std::string& type) = 0;
  virtual void notifyAccountAlreadyAssociated() = 0;
  virtual void notifyCancelFacebookConnection() = 0;
  virtual bool shouldAutoSignIn() const = 0;
};

/// Talks to the account service: greets it, handles its answer, and has codes sent and checked.
///
/// The answer to a greeting sets the state of the player's session. It is GREETING until an answer comes.
///
///   welcome ──────── ADMITTED ── the server ends the session ─────────────── LOST
///   sign-up offer ── OFFERED ─── the player accepts, or proves an address ── GREETING
///   lock, block ──── REFUSED
///
/// Proving an address:
///
///   dispatch ── a code is on its way            verify ──┬─ hello with that credential
///                                                        └─ the player is asked ── replace
class CredentialServices : public mob::AccountServices {
 public:
  static inline OneOf<CredentialServices, mob::AccountServices> ME;
  /// Dispatched when the server has refused the player, but only in the program inside a web page. The
  /// listener must open the HUD, which shows the reason.
  static inline Event<> START_HUD{"START_HUD"};

  /// Registers the handlers of the account service's replies. Only the first call has an effect.
  void start();
  /// Sets the object that shows the player what the account service has answered. It must be set before the
  /// HUD exists.
  void services(SorvaneServices* services) { services_ = services; }

  /// Notices when the server has started a new session. Called whenever the server has sent the player's
  /// data.
  void playerArrived();
  /// Dispatched when a new session replaces the old one, perhaps for another account. The new session's
  /// welcome is read after this. In it the server offers again everything that it owes the player. So
  /// listeners must forget earlier offers, or the player would be paid twice.
  Event<> NEW_SESSION{"NEW_SESSION"};

  // Greeting.
  void loginSourceCallback() override;
  void hello(Ref<PlayerCredential> credential = nullptr, bool isReplace = false);
  /// Greets the server again. Does nothing after the first welcome.
  void resendHello() override;
  /// Greets the server again at once, without waiting for the answer to the last greeting. Does nothing after
  /// the first welcome.
  void greetAgain();
  /// If the welcomed player's session has ended, greets the server again and returns true. The welcome then
  /// reloads the game.
  bool renewSession();
  /// Accepts the offer of a new account.
  void signUp();
  /// Calls `waiter` at once, or after the welcome if a greeting has not been answered yet.
  void acquireWelcome(Callback<> waiter);

  // These functions have a code sent to an address, and have the code checked. Each call replaces the one
  // before, whose answer is then ignored.
  void dispatch(const std::string& type, const std::string& payload);
  void verify(const std::string& type, std::optional<std::string> payload, const std::string& code,
              bool autoSignIn);
  void verify(const std::string& type, const std::string& code, bool autoSignIn) override {
    verify(type, std::nullopt, code, autoSignIn);
  }
  /// Ignores the answer to the last `dispatch` or `verify`. Call this when the player no longer waits for it.
  void abandonQuery() { query_.reset(); }
  /// Call this when the player has agreed to switch to the account of the credential that was just proved.
  void replace(const std::string& type);
  bool canAcceptReplace(const std::string& type) const;

  // The account.

  /// The player's account. Null until the server has named it. An offer to create an account sets it to null
  /// again.
  const Ref<Identity>& identity() const { return identity_; }
  bool welcomed() const override { return welcome_ != nullptr; }
  /// Whether the server has answered the last greeting with a welcome. Stays true when the session ends.
  bool admitted() const override { return state_ == State::ADMITTED || state_ == State::LOST; }
  /// Whether the player has yet to answer an offer to sign up.
  bool signedup() const { return state_ == State::OFFERED; }
  /// That offer, or null.
  const SignUp* offer() const { return signedup() ? offer_.get() : nullptr; }
  bool canSignIn() const { return welcome_ && welcome_->canReplace; }
  bool shouldDisplayIdentity(const std::string& type) const;
  std::string socialId() const override { return identity_ ? identity_->uid : ""; }

  bool shouldAutoSignIn() const override { return services().shouldAutoSignIn(); }
  void cancelFacebookConnection() override { services().notifyCancelFacebookConnection(); }

  // The credential with which the game greets the server: the device's own or, inside the social network's
  // page, the user's login there.
  static Ref<PlayerCredential> welcomeCredential();
  static std::string uniqueId();

 private:
  enum class State { GREETING, OFFERED, REFUSED, ADMITTED, LOST };
  struct Query {
    enum Step { DISPATCH, VERIFY } step;
    std::string type;
    std::optional<std::string> payload;
    bool autoSignIn = false;
    /// Greets the server to sign the player in. Called when the old account's balance has been sent.
    Callback<> heldHello;
  };

  SorvaneServices& services() const;
  void afterHud(Callback<> notice);
  void greet(bool signup, Ref<PlayerCredential> credential, bool isReplace);
  /// Ends the offer to sign up. False when there is none.
  bool answerOffer();
  /// Whether the player was welcomed once, but that session has ended and no new welcome has come.
  bool sessionOver() const { return welcomed() && state_ != State::ADMITTED; }
  /// Ends and returns the query that the server's reply belongs to. Returns nothing if the player has
  /// abandoned that query, so that the reply is ignored.
  std::optional<Query> answer(Query::Step step, const std::string& type, const std::string& payload);
  void signIn();
  void sendHeldHello();
  void load(Identity& identity);
  void refused();
  void forgetAccount();

  void onWelcome(const Ref<MWelcome>& welcome);
  void onSignUp(const Ref<SignUp>& offer);
  void onTimeout(const Ref<Timeout>& timeout);
  void onBlocked(const Ref<Blocked>& blocked);
  void onReload();
  void onSessionLost();
  void onDispatchReply(const Ref<CredentialDispatchReply>& reply);
  void onVerifyReply(const Ref<CredentialVerifyReply>& reply);

  Weak<SorvaneServices> services_;
  State state_ = State::GREETING;
  Ref<MHello> greeting_;                       ///< the last greeting
  std::unique_ptr<Semaphore> pendingWelcome_;  ///< set while a greeting waits for its welcome
  Ref<Identity> identity_;
  Ref<MWelcome> welcome_;  ///< the last welcome
  Ref<SignUp> offer_;      ///< the last offer
  std::string sessionId_;
  BooleanAsserter pendingReload_;  ///< the server wants the game reloaded at the next welcome
  std::optional<Query> query_;
  Ref<CredentialVerifyReply> verified_;  ///< kept for `replace`
};

}  // namespace varlo
