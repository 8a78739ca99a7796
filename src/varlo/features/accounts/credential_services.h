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
  /// The server has welcomed the player. With `reload`, the screens must be loaded again, because they still
  /// show the former session.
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
/// Each line shows an answer to the greeting, the state of the player's session after it, and what ends that
/// state. Until an answer comes, the state is GREETING. In the last line, a lock is a block that ends after
/// some time.
///
///   welcome ──────── ADMITTED ── the server ends the session ─────────────── LOST
///                    LOST ────── the player reloads the game ─────────────── GREETING
///   sign-up offer ── OFFERED ─── the player accepts, or proves an address ── GREETING
///   lock, block ──── REFUSED
///
/// A player can sign in with an email address or a phone number. The server sends a code there, and the
/// player enters it.
///
/// `dispatch` asks the server for the code, and `verify` has it checked. If the address belongs to another
/// account, the player may be asked whether to switch to it. `replace` then switches.
class CredentialServices : public mob::AccountServices {
 public:
  static inline SingletonAs<CredentialServices, mob::AccountServices> ME;
  /// Dispatched in the web version when the server does not let the player in. The listener must load the
  /// HUD, so that the player sees the reason.
  static inline Event<> START_HUD{"START_HUD"};

  /// Registers the handlers of the account service's replies. Only the first call has an effect.
  void start();
  /// Sets the object that shows the account service's answers to the player. Call this before the HUD opens,
  /// because earlier answers are shown at that moment.
  void services(SorvaneServices* services) { services_ = services; }

  /// Called when the server has sent the player's data. If a new session has replaced the old one, dispatches
  /// `NEW_SESSION`.
  void playerArrived();
  /// Dispatched when a new session replaces the old one, perhaps for another account. The new session's
  /// welcome is read after this. In it the server offers again everything that it owes the player. So
  /// listeners must forget earlier offers, or the player would be paid twice.
  Event<> NEW_SESSION{"NEW_SESSION"};

  // Greeting.
  void loginSourceCallback() override;
  void hello(Ref<PlayerCredential> credential = nullptr, bool isReplace = false);
  /// Sends the greeting to the server again, unless the last one is still under way or the server has already
  /// let the player in or kept him out.
  void resendHello() override;
  /// Greets the server again at once, without waiting for the answer to the last greeting. Does nothing when
  /// the server has let the player in.
  void greetAgain();
  /// If the welcomed player's session has ended, returns true, and greets the server again unless a greeting is
  /// under way. The welcome then reloads the game. Until it comes, `admitted` is false.
  bool renewSession();
  /// Asks the server to create an account for a new player. Call this only after the server has offered to do
  /// so.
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
  /// Call this when the player cancels while a code is being sent or checked. The server's answer is then
  /// ignored.
  void abandonQuery() { query_.reset(); }
  /// Call this when the player has agreed to switch to the account of the credential that was just proved.
  void replace(const std::string& type);
  bool canAcceptReplace(const std::string& type) const;

  // The account.

  /// The player's account. Null while the server has not named one, for example because the player must still
  /// sign up.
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
    /// Signs the player in, perhaps to another account. This waits while the money and flags of the present
    /// account are being sent to the server.
    Callback<> heldHello;
  };

  SorvaneServices& services() const;
  void afterHud(Callback<> notice);
  void greet(bool signup, Ref<PlayerCredential> credential, bool isReplace);
  /// Whether the last greeting is still under way.
  bool greeting() const;
  /// Marks the server's offer of a new account as accepted. The caller must then send the greeting that
  /// creates the account. Returns false if there is no offer.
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
  std::unique_ptr<Semaphore> pendingWelcome_;  ///< gate that opens when the server has welcomed the player
  Ref<Identity> identity_;
  Ref<MWelcome> welcome_;  ///< the last welcome
  Ref<SignUp> offer_;      ///< the last offer
  std::string sessionId_;
  BooleanAsserter pendingReload_;  ///< the server wants all screens to be built anew after the next welcome
  std::optional<Query> query_;
  Ref<CredentialVerifyReply> verified_;  ///< kept for `replace`
};

}  // namespace varlo
