#pragma once

#include <string>

#include "platform/core/singleton.h"
#include "varlo/base.h"

namespace varlo {

class LoginNotices;
class LoginScreen;
class Timeout;

/// The states of the login, one bit each. Several bits may be set: those of the panel that shows, and of the
/// panels that the player has passed on the way to it. `LoginScreenController::top` says which panel shows.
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

    /// The first panels of the login. The player can go back to them from later panels.
    FIRST = START | BLOCKED | TIMEOUT,
  };
};

/// Controls the login screen, which replaces the game. It turns presses into requests to the account service,
/// and updates the screen when the state changes. `LoginNotices` handles the service's answers.
///
///   LoginScreenController::ME->show(LoginScreenController::ORIGIN_LOBBY);
///   LoginScreenController::ME->state(LoginScreenStates::START);
///
/// When the login has been closed and opens again, it has a new screen, and its state is `NONE`.
class LoginScreenController : public Object, private LoginScreenStates {
 public:
  static inline Singleton<LoginScreenController> ME;
  LoginScreenController();
  ~LoginScreenController() override;

  // Where the login was opened from.

  /// the login is open because the player must sign in before he can play
  static constexpr const char* ORIGIN_SIGN_IN = "SIGN_IN";
  /// the login is open because the player wants to add an address to the account
  static constexpr const char* ORIGIN_LOBBY = "LOBBY";
  /// the login is open because the player wants to use another account
  static constexpr const char* ORIGIN_SETTINGS = "SETTINGS";
  /// A lock-out that is longer than this counts as endless, so the login shows no countdown.
  static constexpr int TIMEOUT_MAX_SECONDS = 10'000'000;

  // Call `initiate` when the HUD is made, and `dispose` when it is destroyed. `dispose` closes the login,
  // except for a player who must still sign in.
  void initiate();
  void dispose();

  /// Opens the login. `origin` tells why it opens, for example `ORIGIN_SIGN_IN`. Without `origin`, the reason
  /// stays the same as before.
  void show(const std::string& origin = "");
  void hide();
  /// Opens the login for adding a credential: "email", "sms" or "facebook".
  void open(const std::string& what);
  void connectToFacebookFromLobby();
  /// The screen, or null while the login is closed.
  LoginScreen* screen() const { return screen_.get(); }

  unsigned state() const { return state_; }
  void state(unsigned word);
  /// Removes and adds bits of the state in one step, so that the screen is updated only once.
  void change(unsigned clear, unsigned add) { state((state_ & ~clear) | add); }
  bool has(unsigned flags) const { return state_ & flags; }
  /// Whether the visible panel is the one for this state, such as `CODE`.
  bool shows(unsigned flag) const;

  std::string origin;
  std::string verifyType;  ///< kind of the credential that was proved last, for example an e-mail address
  Ref<Timeout> timeout;    ///< the latest lock

  // Handlers for presses.
  void closeClick();
  void btnCancelClick();
  void btnFacebookClick();
  void btnNewAccountClick();
  void btnNewPlayerClick();
  void btnSendClickEmail();
  void btnSendClickPhone();
  void btnConfirmCode();
  /// Called when the player wants to use another account. Empties the login's inputs.
  void onSwitchAccount();

  bool shouldAutoSignIn() const { return origin == ORIGIN_LOBBY || origin == ORIGIN_SIGN_IN; }
  /// The name of the credential that is being checked, such as "E-mail" or "Cell Phone".
  std::string getTypeText() const;
  /// Shows what is known of the account at the bottom of the screen: name, e-mail address, phone number.
  void checkCredentials();

  /// Shows for how long the player is still locked out. When that time is over, the login starts again.
  void updateTimeout();
  void updateFailState(const std::string& failReason);
  void updateCodeFailed(int remainingTries);

 private:
  /// A panel of the login, the state in which it is shown, and the state after the player goes back from it.
  struct Layer;
  /// The panel that shows.
  const Layer& top() const;
  /// The state that the player goes back to, or NONE if going back closes the login.
  unsigned below() const;

  void btnSendClick(const char* type, const std::string& text, const std::string& payload);
  bool provesAddress() const;
  void onChangeFbStatus(bool connected);
  void onMaintenance();

  Ref<LoginNotices> notices_;
  Ref<LoginScreen> screen_;
  unsigned state_ = NONE;
  std::string type_;     ///< kind of address that the player has entered, for example e-mail
  std::string payload_;  ///< address that the last code was sent to
};

}  // namespace varlo
