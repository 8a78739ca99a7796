#pragma once

#include <string>

#include "varlo/components/common_particle.h"
#include "varlo/components/input_context.h"
#include "varlo/hud/login/widgets.h"
#include "view/animation/frame_clip.h"

namespace varlo {

class LoginScreenController;
struct PhoneFormat;

/// A status line: a hint, an error, or a sign that the server is being asked.
class LoginStatus : public Component {
 public:
  explicit LoginStatus(int height) : height_(height) {}

  void hint(const std::string& text) { say(text, CardInk::HINT); }
  void fail(const std::string& text) { say(text, CardInk::FAILURE); }
  /// Shows that the server is being asked. Also tells when there is no network, because the game's own notice
  /// is hidden behind the login.
  void checking();

 protected:
  void draww() override;

 private:
  void onUndelivered();
  void say(const std::string& text, std::uint32_t color);

  int height_;
  Ref<MorveskTextField> inputStatus;
  Ref<Component> checkContainer;
  Ref<MorveskFrameClip> indicator;
};

/// The base of the login's panels. One is shown at a time. Panels pass presses to the controller.
class LoginPanel : public Component {
 public:
  static constexpr int WIDTH = 640;
  explicit LoginPanel(LoginScreenController& login) : login(&login) {}

 protected:
  /// Adds a text that is as wide as the panel without its margins.
  Ref<MorveskTextField> addWords(double y, double height, const std::string& text, int size,
                                 std::uint32_t color = CardInk::TEXT);
  Ref<PlateButton> addCentred(const Ref<PlateButton>& button, double y);

  LoginScreenController* const login;
};

/// The panel for choosing how to sign in: with the social network, with an address, or as a guest.
class LoginChoices : public LoginPanel {
 public:
  using LoginPanel::LoginPanel;
  void reset();

 protected:
  void draww() override;

 private:
  Ref<MorveskTextField> title;
  Ref<ConnectFacebookButton> btnFacebook;
  Ref<MorveskTextField> option;
  Ref<TextLink> btnGuest;
  Ref<MorveskTextField> descriptionRegister;
};

/// The panel for an e-mail address or a phone number. "Next" is disabled until the input looks valid.
class LoginComp : public LoginPanel {
 public:
  using LoginPanel::LoginPanel;

  /// Sets the text above the inputs. It differs for signing in and for adding an address to the account.
  void updateDisclaimer(bool onLogin);
  /// Shows the account's e-mail address and phone number, which cannot be changed. If one of them is empty,
  /// the player can type it.
  void fill(const std::string& email, const std::string& phone);
  void clear();
  void requesting(bool on);
  unsigned countryCode() const;

  Ref<InputField> inputEmail;
  Ref<InputField> inputPhone;
  Ref<InputField> inputCountry;
  Ref<LoginStatus> status;

 protected:
  void draww() override;

 private:
  Ref<InputField> addField(const InputSlot& slot, const Rectangle& box, const char* allowed,
                           const char* keyboard);
  Ref<PlateButton> addNext(double y, InputField& field, Handler send);
  void drawPhone();
  void showButtons();
  void onPhoneChange();
  void onPhoneFormat(const PhoneFormat& format);

  Ref<MorveskTextField> emailDisclaimer;
  Ref<MorveskTextField> phoneDisclaimer;
  Ref<PlateButton> btnConfirmEmail;
  Ref<PlateButton> btnConfirmPhone;
  std::string phoneToShow;  ///< formatted phone number, shown while the field has no focus
  bool requesting_ = false;
  bool possible_ = false;  ///< true when the server has said that the typed number is a mobile phone's
};

class LoginSendCode : public LoginPanel {
 public:
  using LoginPanel::LoginPanel;

  /// Shows the address that the code was sent to.
  void updateDescription(const std::string& address);
  /// Empties the field, because a full one takes no more digits.
  void clear();
  void requesting(bool on);

  Ref<InputField> inputCode;
  Ref<LoginStatus> status;

 protected:
  void draww() override;

 private:
  void showButton();

  Ref<MorveskTextField> description;
  Ref<PlateButton> btnConfirmCode;
};

/// Tells the player the result of checking an address, for example that it belongs to another account.
class LoginConfirmed : public LoginPanel {
 public:
  using LoginPanel::LoginPanel;

  /// Plays an animation and closes the login a little later.
  void animate();
  void onReplace();
  void onError();
  /// Replaces the panel's text and hides the cancel button. With `canGoOn` false, hides the confirm button
  /// too.
  void reword(const std::string& text, bool canGoOn);
  void requesting();
  void reset();

 protected:
  void draww() override;

 private:
  void ask(const std::string& text, const char* buttonKey);
  void offerCancel(bool on);
  void onConfirm();

  Ref<Component> success;
  Ref<MorveskImage> seal;
  Ref<MorveskTextField> sucessMessage;
  Ref<MorveskImage> warning;
  Ref<MorveskTextField> replaceMessage;
  Ref<PlateButton> btConfirmRead;
  Ref<PlateButton> btnCancel;
  Ref<LoginStatus> status;
  Ref<CommonParticle> fireworks;
  bool refused_ = false;
};

class LoginTimeout : public LoginPanel {
 public:
  using LoginPanel::LoginPanel;

  void showTime(int seconds);
  /// Tells the player that the account is locked for a very long time. Shows no countdown.
  void showEndless();

  Ref<TextLink> btnTryAnotherAccount;

 protected:
  void draww() override;

 private:
  Ref<MorveskTextField> timeoutMessage;
  Ref<Component> timerBar;
  Ref<MorveskTextField> timeoutTimer;
};

class LoginBlocked : public LoginPanel {
 public:
  using LoginPanel::LoginPanel;

 protected:
  void draww() override;
};

/// The panel while waiting for the social network.
class LoginFacebook : public LoginPanel {
 public:
  using LoginPanel::LoginPanel;
  void animateLoad() { playAnima(indicator); }
  void reset() { stop(indicator); }

 protected:
  void draww() override;

 private:
  Ref<MorveskFrameClip> indicator;
};

}  // namespace varlo
