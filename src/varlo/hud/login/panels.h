#pragma once

#include <string>

#include "varlo/components/common_particle.h"
#include "varlo/components/input_context.h"
#include "varlo/hud/login/widgets.h"
#include "view/animation/frame_clip.h"

namespace varlo {

class LoginScreenController;
struct PhoneFormat;

/// A line that gives a hint, tells what has gone wrong, or shows that the server is being asked.
class LoginStatus : public Component {
 public:
  explicit LoginStatus(int height) : height_(height) {}

  void hint(const std::string& text) { say(text, CardInk::HINT); }
  void fail(const std::string& text) { say(text, CardInk::FAILURE); }
  /// Until it says something else. The game's own notice of a missing network lies behind the login, so this
  /// line tells of that too.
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

/// What lies on the login's card, one at a time. A panel passes its presses on to the controller.
class LoginPanel : public Component {
 public:
  static constexpr int WIDTH = 640;
  explicit LoginPanel(LoginScreenController& login) : login(&login) {}

 protected:
  /// Across the card, between its margins.
  Ref<MorveskTextField> addWords(double y, double height, const std::string& text, int size,
                                 std::uint32_t color = CardInk::TEXT);
  Ref<PlateButton> addCentred(const Ref<PlateButton>& button, double y);

  LoginScreenController* const login;
};

/// How to come in: by the social network, by an address, or as a guest.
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

/// An e-mail address or a phone. The Next of each is grey until it looks like one.
class LoginComp : public LoginPanel {
 public:
  using LoginPanel::LoginPanel;

  /// The words for who signs in, or for who adds to his account.
  void updateDisclaimer(bool onLogin);
  /// Shows what the account has, not to be changed; "" is a field to type in.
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
  std::string phoneToShow;  ///< as it is written, for while nobody types in it
  bool requesting_ = false;
  bool possible_ = false;  ///< the server takes it for a mobile number
};

class LoginSendCode : public LoginPanel {
 public:
  using LoginPanel::LoginPanel;

  /// A code is on its way to that address.
  void updateDescription(const std::string& address);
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

/// The outcome of a right code: a success, a question, or a refusal.
class LoginConfirmed : public LoginPanel {
 public:
  using LoginPanel::LoginPanel;

  /// Celebrates, and closes the login a little later.
  void animate();
  void onReplace();
  void onError();
  /// Other words for the question; without `canGoOn` they are all that is left.
  void reword(const std::string& text, bool canGoOn);
  void requesting();
  void reset();

 protected:
  void draww() override;

 private:
  void ask(const std::string& text, const char* buttonKey);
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
  /// A wait that is too long to count down.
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

/// Waits for the social network.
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
