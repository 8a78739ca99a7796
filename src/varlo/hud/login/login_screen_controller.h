#pragma once

#include <string>

#include "platform/core/one.h"
#include "varlo/base.h"

namespace varlo {

class LoginNotices;
class LoginScreen;
class Timeout;

/// The flags of the login's state word. Several are set at once; what a later one shows covers the earlier.
struct LoginScreenStates {
  enum : unsigned {
    NONE = 0,
    START = 1,
    BLOCKED = 2,
    TIMEOUT = 4,
    FACEBOOK = 8,
    EMAIL_SMS = 16,
    CODE = 64,
    FAILED = 128,
    REPLACE = 256,
    REQUESTING = 512,
    START_NEW_ACCOUNT = 1024,
    ACCOUNT_CONFIRMED = 2048,
  };
};

/// Leads the player through the login, a screen in the place of the game: turns his presses into requests to
/// the account service, and shows the state word anew whenever it changes. What the service answers comes in
/// through `LoginNotices`.
///
///   LoginScreenController::ME->show(LoginScreenController::ORIGIN_LOBBY);
///   LoginScreenController::ME->state(LoginScreenStates::START);
///
/// Each showing has a screen of its own and begins with an empty word.
class LoginScreenController : public Object, private LoginScreenStates {
 public:
  static inline One<LoginScreenController> ME;
  LoginScreenController();
  ~LoginScreenController() override;

  // From where it was opened.
  static constexpr const char* ORIGIN_SIGN_IN = "SIGN_IN";    ///< by the server's verdict
  static constexpr const char* ORIGIN_LOBBY = "LOBBY";        ///< to add an address to the account
  static constexpr const char* ORIGIN_SETTINGS = "SETTINGS";  ///< to swap accounts
  /// A longer lock has no countdown.
  static constexpr int TIMEOUT_MAX_SECONDS = 10'000'000;

  // With the HUD. A verdict that keeps the player out outlives it.
  void initiate();
  void dispose();

  /// Without an origin it keeps the one that it has.
  void show(const std::string& origin = "");
  void hide();
  /// "email", "sms" or "facebook": to add that to the account.
  void open(const std::string& what);
  void connectToFacebookFromLobby();
  /// Null while the login does not show.
  LoginScreen* screen() const { return screen_.get(); }

  unsigned state() const { return state_; }
  void state(unsigned word);
  /// Both at once, so that the screen changes once.
  void change(unsigned clear, unsigned add) { state((state_ & ~clear) | add); }
  bool has(unsigned flags) const { return state_ & flags; }

  std::string origin;
  std::string verifyType;  ///< of the verification that has led to REPLACE
  Ref<Timeout> timeout;    ///< the last lock

  // Presses.
  void closeClick();
  void btnCancelClick();
  void btnFacebookClick();
  void btnNewAccountClick();
  void btnNewPlayerClick();
  void btnSendClickEmail();
  void btnSendClickPhone();
  void btnConfirmCode();
  /// The player will name another account than his own.
  void onSwitchAccount();

  bool shouldAutoSignIn() const { return origin == ORIGIN_LOBBY || origin == ORIGIN_SIGN_IN; }
  /// "E-mail", "Cell Phone": what is being proved.
  std::string getTypeText() const;

  // What has gone wrong.
  /// Counts `timeout` down; then the player is greeted again.
  void updateTimeout();
  void updateFailState(const std::string& failReason);
  void updateCodeFailed(int remainingTries);

 private:
  void btnSendClick(const char* type, const std::string& text, const std::string& payload);
  bool provesAddress() const;
  void checkCredentials();
  void onChangeFbStatus(bool connected);
  void onMaintenance();

  Ref<LoginNotices> notices_;
  Ref<LoginScreen> screen_;
  unsigned state_ = NONE;
  std::string type_;     ///< of the last Next
  std::string payload_;  ///< and where its code went
};

}  // namespace varlo
