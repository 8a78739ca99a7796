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

/// What the account service has to show. The first four are told once the HUD is there.
class SorvaneServices : public Object {
 public:
  virtual void notifyBlocked(const Ref<Blocked>& blocked) = 0;
  virtual void notifyTimeout(const Ref<Timeout>& timeout) = 0;
  virtual void notifySignUp(const Ref<SignUp>& offer) = 0;
  /// With `reload` what is on screen belongs to the time before this welcome.
  virtual void notifyWelcome(const Ref<MWelcome>& welcome, bool reload) = 0;

  virtual void notifyCredentialDispatchReply(const Ref<CredentialDispatchReply>& reply) = 0;
  virtual void notifyCredentialVerifyReply(const Ref<CredentialVerifyReply>& reply, bool promptForReplace,
                                           bool willReplace) = 0;
  virtual void notifyPendingVerification(const std::string& type) = 0;
  virtual void notifyAccountAlreadyAssociated() = 0;
  virtual void notifyCancelFacebookConnection() = 0;
  virtual bool shouldAutoSignIn() const = 0;
};

/// The client of the account service: greets it, acts on its verdict, and has codes sent and checked.
///
///   hello ── welcome                            dispatch ── a code is on its way
///         ├─ sign-up offer ── signUp            verify ──┬─ hello with that credential
///         └─ locked, blocked                             └─ the player is asked ── replace
class CredentialServices : public mob::CredentialServices {
 public:
  static inline OneOf<CredentialServices, mob::CredentialServices> ME;
  /// Inside a web page: a verdict needs the HUD although nobody has been welcomed.
  static inline Event<> START_HUD{"START_HUD"};

  /// Takes on its replies; again changes nothing.
  void start();
  /// Who shows what happens. It needs to be there when the HUD is.
  void services(SorvaneServices* services) { services_ = services; }

  /// With every record of the player.
  void playerArrived();
  /// A session has taken the place of another, perhaps for another account. Its welcome, which is about to be
  /// read, offers anew all that the server owes: what is kept of earlier offers must go, or it is paid twice.
  Event<> NEW_SESSION{"NEW_SESSION"};

  // Greeting.
  void loginSourceCallback() override;
  void hello(Ref<PlayerCredential> credential = nullptr, bool isReplace = false);
  /// Only until the first welcome.
  void resendHello() override;
  /// The same for a player who no longer wants to wait for the answer to the last one.
  void greetAgain();
  /// Greets again when the server has ended the session, and answers whether it did: the welcome then reloads
  /// the game.
  bool renewSession();
  /// Takes the offer of a new account.
  void signUp();
  /// Runs at once unless a hello waits for its welcome.
  void acquireWelcome(Callback<> waiter);

  // Proving an address. A new query takes the place of the one before, whose answer is dropped.
  void dispatch(const std::string& type, const std::string& payload);
  void verify(const std::string& type, std::optional<std::string> payload, const std::string& code,
              bool autoSignIn);
  void verify(const std::string& type, const std::string& code, bool autoSignIn) override {
    verify(type, std::nullopt, code, autoSignIn);
  }
  /// The player has walked away from the query.
  void abandonQuery() { query_.reset(); }
  /// His yes to leaving this account for that of the credential.
  void replace(const std::string& type);
  bool canAcceptReplace(const std::string& type) const;

  // The account.
  /// Null before the first welcome or lock, and once the device has been signed out.
  const Ref<Identity>& identity() const { return identity_; }
  bool welcomed() const override { return welcome_ != nullptr; }
  /// The last verdict was a welcome.
  bool admitted() const override { return admitted_; }
  /// The sign-up offer that waits for the player's choice, or null.
  const Ref<SignUp>& offer() const { return offer_; }
  bool signedup() const { return offer_ != nullptr; }
  bool canSignIn() const { return welcome_ && welcome_->canReplace; }
  bool shouldDisplayIdentity(const std::string& type) const;
  std::string socialId() const override { return identity_ ? identity_->uid : ""; }

  bool shouldAutoSignIn() const override { return services().shouldAutoSignIn(); }
  void cancelFacebookConnection() override { services().notifyCancelFacebookConnection(); }

  // Who speaks: the device, or inside the social network's page its user.
  static Ref<PlayerCredential> welcomeCredential();
  static std::string uniqueId();

 private:
  struct Query {
    enum Step { DISPATCH, VERIFY } step;
    std::string type;
    std::optional<std::string> payload;
    bool autoSignIn = false;
    Callback<> heldHello;  ///< that of a sign-in, while the account that he leaves is told of its money
  };

  SorvaneServices& services() const;
  void afterHud(Callback<> notice);
  void greet(bool signup, Ref<PlayerCredential> credential, bool isReplace);
  /// Ends the open query when the reply is its own.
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
  Ref<MHello> greeting_;  ///< the last one
  std::unique_ptr<Semaphore> pendingWelcome_;
  Ref<Identity> identity_;
  Ref<MWelcome> welcome_;
  Ref<SignUp> offer_;
  std::string session_;
  bool admitted_ = false;
  bool sessionLost_ = false;
  BooleanAsserter pendingReload_;
  std::optional<Query> query_;
  Ref<CredentialVerifyReply> verified_;  ///< kept for a later `replace`
};

}  // namespace varlo
