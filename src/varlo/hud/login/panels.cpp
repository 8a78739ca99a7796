/*
 * Builds the login's panels and changes what they show, while the requests themselves are left to
 * `LoginScreenController`. In each class `draww` creates the parts, and the other methods only
 * change their text, place or visibility, so they need `draww` to have run. Presses go to the
 * controller, in `LoginConfirmed` by way of `onConfirm`. The answers come back as calls such as
 * `requesting`, `onReplace` or `showTime`. The panels for an address, for the code and for the
 * outcome each own a `LoginStatus`, whose line shows either a text or the sign of a running check.
 */
#include "varlo/hud/login/panels.h"

#include "domain/context/context.h"
#include "domain/handshake/echo.h"
#include "domain/shared_numbers.h"
#include "domain/texts/dictio.h"
#include "qorbin/text/text_utils.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/lettering.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/accounts/phone_format.h"
#include "varlo/hud/login/login_screen_controller.h"
#include "view/animation/juggler.h"

namespace varlo {

namespace {

// The middle is 320, and a text between the margins is 640 - 2 * 44 = 552 wide.
constexpr double CARD_MARGIN = 44, CARD_MIDDLE = LoginPanel::WIDTH / 2;
constexpr PlateStyle LOGIN_WAY{
    .color = PlateStyle::GREEN, .width = ConnectFacebookButton::WIDTH, .height = 88, .fontSize = 30};
constexpr PlateStyle LOGIN_YES{.width = 300, .height = 84};
constexpr PlateStyle LOGIN_ANSWER{.width = 256, .height = 84};
constexpr int NEXT_BOTTOM = 416;  ///< lower edge of the button below the code

// With centred pivots, `x` and `y` are the middle of the clip, not its corner. The caller keeps
// the result, to start and stop the animation.
Ref<MorveskFrameClip> addIndicator(Component& parent, double x, double y) {
  return parent.addMovie("Loading", {{FPS, 15}, {CENTER_PIVOTS, true}, {X, x}, {Y, y}});
}

}  // namespace

void LoginStatus::draww() {
  // The event tells of account requests in general, not just those of this panel. So
  // `onUndelivered` must check whether this line is waiting at all.
  AccountRequest::UNDELIVERED.listen({this, &LoginStatus::onUndelivered});
  // `height_` is an int that is not a constant, and braces allow no implicit narrowing of it to
  // double. The factor 1.0 does the conversion.
  inputStatus =
      CardInk::words(*this, {CARD_MARGIN, 0, LoginPanel::WIDTH - 2 * CARD_MARGIN, 1.0 * height_}, "", 25);
  // The container stands at half the height, so its children are placed around 0. The text is 48
  // high and starts at -24, which centres it on the indicator.
  checkContainer = addComp({{VISIBLE, false}, {Y, height_ / 2}});
  indicator = addIndicator(*checkContainer, CARD_MIDDLE - 100, 0);
  checkContainer->addText(240, 48, Dictio::upper("checking"), Fonts::BOOGALOO,
                          Lettering::line(27, {CardInk::HINT, 0}),
                          {{H_ALIGN, "left"}, {X, CARD_MIDDLE - 62}, {Y, -24}});
}

// `fail` hides the container, so further events do nothing until `checking` is called again.
void LoginStatus::onUndelivered() {
  if (checkContainer->visible()) fail(Dictio::upper("checkYourInternet"));
}

// Each text also ends the sign of a running check. This is why `hint("")` serves to stop the sign
// without leaving a message.
void LoginStatus::say(const std::string& text, std::uint32_t color) {
  stop(indicator);
  hide(checkContainer);
  show(inputStatus);
  setDynamics(inputStatus, {{TEXT, text}, {COLOR, color}});
}

// The old text is only hidden here, not emptied. It stays out of sight until `say` replaces it.
void LoginStatus::checking() {
  hide(inputStatus);
  show(checkContainer);
  playAnima(indicator);
}

Ref<MorveskTextField> LoginPanel::addWords(double y, double height, const std::string& text, int size,
                                           std::uint32_t color) {
  return CardInk::words(*this, {CARD_MARGIN, y, WIDTH - 2 * CARD_MARGIN, height}, text, size, color);
}

// The button is added first and then moved by its measured width. One that is 300 wide gets x =
// 320 - 150 = 170.
Ref<PlateButton> LoginPanel::addCentred(const Ref<PlateButton>& button, double y) {
  addComp(button, {{Y, y}, {ENABLED, true}});
  button->x(CARD_MIDDLE - button->localBounds().width / 2);
  return button;
}

// --- the choices

void LoginChoices::draww() {
  title = addWords(78, 64, "", 34);
  addCentred(btnFacebook = make<ConnectFacebookButton>(), 156);
  btnFacebook->onRequestConnect = {login, &LoginScreenController::btnFacebookClick};
  option = addWords(248, 44, Dictio::upper("profloption"), 26, CardInk::HINT);

  auto btnSignIn = addCentred(make<PlateButton>(Dictio::upper("Connect"), LOGIN_WAY), 296);
  btnSignIn->addImage("icon-phone_sk", Lettering::around(48, 41));
  btnSignIn->addImage("icon-mail_sk", Lettering::around(92, 41));
  btnSignIn->CLICK.listen({login, &LoginScreenController::btnNewAccountClick});

  btnGuest = addComp(
      make<TextLink>(Dictio::upper("enterguest"), 480, 32),
      {{X, CARD_MIDDLE - 240}, {Y, 428}, {CLICK, {login, &LoginScreenController::btnNewPlayerClick}}});
  descriptionRegister = addWords(404, 92, Dictio::get("unificationPop"), 25, CardInk::HINT);
}

// Reads `origin` and the current offer afresh, so it has to run again when either changes. Without
// an offer, the guest link stays hidden. Off mobile, the Facebook button goes, and the dividing
// line goes with it because only one way is left.
void LoginChoices::reset() {
  const auto& offer = CredentialServices::ME->offer();
  bool mobile = VarloContext::ME->mobile(), guest = mobile && offer && offer->newPlayerEnabled();
  bool adding = login->origin == LoginScreenController::ORIGIN_LOBBY;
  title->text(Dictio::upper(adding ? "sorvaneAddMethod" : "sorvaneChooseMethod"));
  btnFacebook->enable();
  btnFacebook->visible(mobile);
  option->visible(mobile);
  btnGuest->visible(guest);
  descriptionRegister->visible(adding);
}

// --- e-mail and phone

void LoginComp::draww() {
  emailDisclaimer = addWords(82, 44, "", 28);
  addImage("icon-mail_sk", Lettering::around(54, 166));
  inputEmail = addField(InputContext::inputLoginScreenEmailFactory, {84, 134, 384, 64},
                        "a-zA-Z0-9\\./:;<=>?@[]_+{},-", SoftKeyboardType::EMAIL);
  inputEmail->updatePlaceholder(Dictio::upper("loginemail"));
  inputEmail->setChangeListener({this, &LoginComp::showButtons});
  btnConfirmEmail = addNext(134, *inputEmail, {login, &LoginScreenController::btnSendClickEmail});

  addWords(222, 44, Dictio::upper("profloption"), 26, CardInk::HINT);
  drawPhone();
  status = addComp(make<LoginStatus>(130), {{Y, 416}});
  // This has to come after `drawPhone`, because `clear` touches the phone inputs and ends in
  // `showButtons`, which uses both confirm buttons.
  clear();
}

void LoginComp::drawPhone() {
  phoneDisclaimer = addWords(284, 44, "", 28);
  addImage("icon-phone_sk", Lettering::around(54, 368));
  inputCountry = addField(InputContext::inputLoginScreenInputCountryFactory, {84, 336, 104, 64}, "0-9",
                          SoftKeyboardType::NUMBER);
  inputCountry->setChangeListener({this, &LoginComp::onPhoneChange});
  // While the player edits, the field holds bare digits. The plus sign returns when he leaves, so
  // "+55" becomes "55" and then "+55" again. Taking the digits first keeps the sign from being
  // doubled.
  inputCountry->placeholderFocusInCallback = {
      this, [this](const std::string& text) { inputCountry->text(SorvaneUtils::digits(text)); }};
  inputCountry->placeholderFocusOutCallback = {
      this, [this] {
        if (!inputCountry->checkText()) return;
        inputCountry->text("+" + SorvaneUtils::digits(inputCountry->text()));
      }};

  inputPhone = addField(InputContext::inputLoginScreenPhoneFactory, {196, 336, 272, 64}, "0-9 .()-",
                        SoftKeyboardType::NUMBER);
  inputPhone->setChangeListener({this, &LoginComp::onPhoneChange});
  inputPhone->placeholderFocusInCallback = {
      this, [this](const std::string& text) { inputPhone->text(SorvaneUtils::digits(text)); }};
  // Brings back the formatted number that was reduced to digits when the field got the focus. If
  // nothing was typed, the field is left alone.
  inputPhone->placeholderFocusOutCallback = {this, [this] {
                                               if (!phoneToShow.empty()) inputPhone->text(phoneToShow);
                                             }};
  btnConfirmPhone = addNext(336, *inputPhone, {login, &LoginScreenController::btnSendClickPhone});
}

Ref<InputField> LoginComp::addField(const InputSlot& slot, const Rectangle& box, const char* allowed,
                                    const char* keyboard) {
  auto field = make<InputField>(slot, CardInk::field(*this, box, 34));
  field->input().restrict = allowed;
  field->setSoftKeyboardType(keyboard);
  return addComp(field);
}

Ref<PlateButton> LoginComp::addNext(double y, InputField& field, Handler send) {
  constexpr PlateStyle NEXT{.width = 136, .height = 66, .fontSize = 25};
  auto next = addComp(make<PlateButton>(Dictio::upper("Next"), NEXT), {{X, 476}, {Y, y}, {CLICK, send}});
  // Submitting from the keyboard takes the same path as a press on the button. The lambda holds a
  // plain pointer, so the field does not own the button.
  field.input().submit = {next.get(), [next = next.get()] { next->emulate(next->CLICK); }};
  return next;
}

void LoginComp::updateDisclaimer(bool onLogin) {
  emailDisclaimer->text(Dictio::upper(onLogin ? "sorvaneloginemail" : "sorvaneaddemail"));
  phoneDisclaimer->text(Dictio::upper(onLogin ? "sorvaneloginphone" : "sorvaneaddphone"));
}

// The focus is dropped first, so that the focus-out callbacks are done before the placeholders are
// set. The format lookup is dropped together with `phoneToShow` and `possible_`, which its answer
// would change.
void LoginComp::clear() {
  TextInput::dropFocus();
  PhoneFormatHelper::ME->drop();
  phoneToShow.clear();
  possible_ = false;
  inputEmail->updatePlaceholder(Dictio::upper("loginemail"));
  inputPhone->updatePlaceholder(Dictio::upper("loginphone"));
  inputCountry->updatePlaceholder(Echo::ME ? "+" + std::to_string(Echo::ME->countryCode()) : "Country");
  fill("", "");
}

// The phone comes as country code, dot, number: "55.1234" gives "+55" and "1234". Only the first
// dot divides. A given address locks its input, which also keeps its button off in `showButtons`.
// Empty arguments unlock the inputs but do not erase their text.
void LoginComp::fill(const std::string& email, const std::string& phone) {
  inputEmail->editable(email.empty());
  inputPhone->editable(phone.empty());
  inputCountry->editable(phone.empty());
  if (!email.empty()) {
    emailDisclaimer->text(Dictio::upper("loginemail"));
    inputEmail->text(email);
  }
  if (auto point = phone.find('.'); point != phone.npos) {
    phoneDisclaimer->text(Dictio::upper("loginphone"));
    inputCountry->text("+" + phone.substr(0, point));
    inputPhone->text(phone.substr(point + 1));
  }
  showButtons();
}

// Switching off does not end the sign of a running check. The caller must also put a text, even an
// empty one, into `status`.
void LoginComp::requesting(bool on) {
  requesting_ = on;
  showButtons();
  if (on) status->checking();
}

unsigned LoginComp::countryCode() const { return SorvaneUtils::countryCode(inputCountry->text()); }

void LoginComp::showButtons() {
  constexpr std::size_t SHORTEST_EMAIL = 6, SHORTEST_PHONE = 11;
  std::string email = inputEmail->typed();
  btnConfirmEmail->turn(!requesting_ && inputEmail->input().editable() && email.size() >= SHORTEST_EMAIL &&
                        email.find('@') != email.npos && email.find('.') != email.npos);
  btnConfirmPhone->turn(!requesting_ && inputPhone->input().editable() &&
                        (possible_ || inputPhone->typed().size() >= SHORTEST_PHONE));
}

// Both the country and the number report here, since a verdict holds only for the two together. So
// `possible_` is withdrawn before the new lookup starts.
void LoginComp::onPhoneChange() {
  phoneToShow = inputPhone->typed();
  possible_ = false;
  showButtons();
  if (phoneToShow.empty()) return PhoneFormatHelper::ME->drop();
  PhoneFormatHelper::ME->retrieve(countryCode(), phoneToShow, {this, &LoginComp::onPhoneFormat});
}

// A number that is too short is no error, as the player may still be typing. During a request the
// answer is ignored, because any text in `status` would end the sign of the check.
void LoginComp::onPhoneFormat(const PhoneFormat& format) {
  if (format.status == PhoneFormat::TOO_SHORT || requesting_) return;
  if (format.status != PhoneFormat::IS_POSSIBLE) {
    return status->fail(
        Dictio::upper(format.status == PhoneFormat::NOT_MOBILE ? "loginnotmobile" : "invalidPhone"));
  }
  possible_ = true;
  // The field is rewritten only if the format differs. `phoneToShow` takes the same text, so that
  // leaving the field later does not bring back the unformatted one.
  if (!format.text.empty() && format.text != inputPhone->text()) {
    inputPhone->text(phoneToShow = format.text);
    inputPhone->setSelection();
  }
  status->hint("");
  showButtons();
}

// --- the code

void LoginSendCode::draww() {
  description = addWords(84, 124, "", 29);
  inputCode = addComp(make<InputField>(InputContext::inputLoginScreenInputCodeFactory,
                                       CardInk::field(*this, {CARD_MIDDLE - 150, 224, 300, 84}, 60)));
  inputCode->input().restrict = "0-9";
  inputCode->setSoftKeyboardType(SoftKeyboardType::NUMBER);
  inputCode->setChangeListener({this, &LoginSendCode::showButton});
  btnConfirmCode =
      addCentred(make<PlateButton>(Dictio::upper("Next"), LOGIN_YES), NEXT_BOTTOM - LOGIN_YES.height);
  btnConfirmCode->CLICK.listen({login, &LoginScreenController::btnConfirmCode});
  inputCode->input().submit = {this, [this] { btnConfirmCode->emulate(btnConfirmCode->CLICK); }};
  status = addComp(make<LoginStatus>(116), {{Y, 430}});
}

void LoginSendCode::updateDescription(const std::string& address) {
  description->text(Dictio::upper("proflsentcode") + "\n" + address);
  inputCode->updatePlaceholder(Dictio::upper("logincode"));
  showButton();
}

void LoginSendCode::clear() {
  inputCode->text("");
  inputCode->setFocus();
  showButton();
}

// Switching off empties the status line. A message about a wrong code must therefore be set after
// `requesting(false)`, or it is lost.
void LoginSendCode::requesting(bool on) {
  btnConfirmCode->turn(!on);
  if (on) {
    status->checking();
  } else {
    status->hint("");
  }
}

// Exactly `CODE_DIGITS` digits are needed; with fewer or more the button is hidden. `requesting`
// uses `turn` instead, so the two conditions do not overwrite each other.
void LoginSendCode::showButton() {
  btnConfirmCode->visible(SorvaneUtils::digits(inputCode->typed()).size() == shared::CODE_DIGITS);
}

// --- the outcome

void LoginConfirmed::draww() {
  // The seal and its message share a container, so that they appear and vanish together.
  success = addComp();
  seal = success->addImage("svo-confirmed", Lettering::around(CARD_MIDDLE, 220));
  sucessMessage = CardInk::words(*success, {CARD_MARGIN, 350, WIDTH - 2 * CARD_MARGIN, 160}, "", 40);
  fireworks = make<CommonParticle>("AccountFireworks", this, WIDTH / 2, 220);
  fireworks->addFirst = true;

  warning = addImage("iconeatencao", {{SCALE, 0.7}}, Lettering::around(CARD_MIDDLE, 104));
  replaceMessage = addWords(156, NEXT_BOTTOM - 156, "", 32);
  // These stand well below the place of NEXT. So who presses NEXT twice gives up no account, also when his hand slips.
  constexpr int ANSWERS_Y = NEXT_BOTTOM + 46;
  btConfirmRead = addCentred(make<PlateButton>(Dictio::upper("ok"), LOGIN_ANSWER), ANSWERS_Y);
  btConfirmRead->CLICK.listen({this, &LoginConfirmed::onConfirm});
  auto no = LOGIN_ANSWER;
  no.color = PlateStyle::RED;
  btnCancel = addComp(make<PlateButton>(Dictio::upper("Support_entry_cancel"), no),
                      {{X, CARD_MIDDLE - no.width - 10}, {Y, ANSWERS_Y}});
  btnCancel->CLICK.listen({login, &LoginScreenController::btnCancelClick});
  // The line takes the place of the buttons, so `requesting` hides them before it shows the check.
  status = addComp(make<LoginStatus>(100), {{Y, ANSWERS_Y}});
}

// Cancels the delayed close that `animate` has set. Otherwise it would still close the login after
// the panel has moved on to something else.
void LoginConfirmed::reset() {
  fireworks->stop();
  destroyCall("close");
  status->hint("");
  hide(success, warning, replaceMessage, btConfirmRead, btnCancel);
}

void LoginConfirmed::animate() {
  constexpr double SECONDS = 5;
  reset();
  show(success);
  sucessMessage->text(Dictio::upper("svoAccountConfirmed", {{"type", login->getTypeText()}}));
  setDynamics(seal, {{SCALE, 0.3}});
  MTween->to(seal, 0.5, {{SCALE, 1}}, "easeOutBack", true);
  fireworks->start();
  // The name "close" must match the one in `reset`. As `animate` calls `reset` first, a second run
  // starts the five seconds again.
  delayCall("close", juggler->delayCall({login, &LoginScreenController::hide}, SECONDS));
}

// Starts with the single centred button, so a caller that wants a choice must call
// `offerCancel(true)` afterwards. The success part is not hidden here; `reset` does that.
void LoginConfirmed::ask(const std::string& text, const char* buttonKey) {
  show(warning, replaceMessage, btConfirmRead);
  replaceMessage->text(text);
  btConfirmRead->label(Dictio::upper(buttonKey));
  offerCancel(false);
}

// With both buttons, cancel covers 54 to 310 and confirm 330 to 586, a gap of 20 around the
// middle. Alone, confirm starts at 320 - 128 = 192.
void LoginConfirmed::offerCancel(bool on) {
  btnCancel->visible(on);
  btConfirmRead->x(on ? CARD_MIDDLE + 10 : CARD_MIDDLE - LOGIN_ANSWER.width / 2);
}

// The extra warning appears only if the current identity is a guest. Without an identity it is
// left out.
void LoginConfirmed::onReplace() {
  const auto& identity = CredentialServices::ME->identity();
  bool lost = identity && identity->guest();
  refused_ = false;
  ask(Dictio::upper("replaceconfirmtext") + (lost ? "\n" + Dictio::get("svoUnrecoverableWrn") : ""),
      "CONFIRM");
  offerCancel(true);
}

// Uses the same button as `onReplace`, but `refused_` turns its press into a way back to the
// address panel.
void LoginConfirmed::onError() {
  refused_ = true;
  ask(Dictio::upper("replacenotallowed"), "ok");
}

// Leaves `refused_` as it is, so a button that stays does what the last question gave it to do.
void LoginConfirmed::reword(const std::string& text, bool canGoOn) {
  replaceMessage->text(text);
  offerCancel(false);
  if (!canGoOn) hide(btConfirmRead);
}

void LoginConfirmed::requesting() {
  hide(btConfirmRead, btnCancel);
  status->checking();
}

void LoginConfirmed::onConfirm() {
  // `refused_` decides what the press means: either the replacement is confirmed through the
  // controller, or the player returns to enter another address. `state` sets the whole word, so
  // the bits of all panels passed before are gone.
  if (!refused_) return login->btnConfirmCode();
  login->verifyType.clear();
  login->state(LoginScreenStates::EMAIL_SMS);
}

// --- who is kept waiting

void LoginTimeout::draww() {
  timeoutMessage = addWords(86, 210, "", 29);
  timerBar = addComp({{X, CARD_MIDDLE - 190}, {Y, 312}});
  timerBar->addObject(RoundQuad::drawRoundQuad(380, 96, 28, 0x203672));
  timeoutTimer =
      timerBar->addText(350, 96, "", Fonts::BOOGALOO, Lettering::line(54, Lettering::CREAM), {{X, 15}});
  btnTryAnotherAccount = addComp(make<TextLink>(Dictio::upper("sorvaneConnectNewAccount"), 480, 28),
                                 {{X, CARD_MIDDLE - 240}, {Y, 428}});
}

// Hours are not split into days, and only minutes and seconds are padded: 3725 seconds give
// "1h02'05", and 90000 give "25h00'00".
void LoginTimeout::showTime(int seconds) {
  timeoutMessage->text(Dictio::upper("timeoutmsg"));
  timeoutTimer->text(std::to_string(seconds / 3600) + "h" + TextUtils::headWithZeros(2, seconds / 60 % 60) +
                     "'" + TextUtils::headWithZeros(2, seconds % 60));
}

// The countdown text is a child of `timerBar`, so hiding the bar hides both.
void LoginTimeout::showEndless() {
  timeoutMessage->text(Dictio::upper("timeoutnotpossible"));
  hide(timerBar);
}

void LoginBlocked::draww() {
  addImage("iconeatencao", Lettering::around(CARD_MIDDLE, 136));
  addWords(196, 116, Dictio::upper("blockedaccount"), 42, CardInk::FAILURE);
  addWords(314, 84, Dictio::get("blockedHelp"), 25, CardInk::HINT);
  // Off mobile the panel ends here, so parts meant for every platform must be added above this
  // line.
  if (!VarloContext::ME->mobile()) return;
  addCentred(make<PlateButton>(Dictio::upper("sorvaneConnectNewAccount"), LOGIN_WAY), 412)
      ->CLICK.listen({login, &LoginScreenController::btnNewAccountClick});
}

void LoginFacebook::draww() {
  addImage("svo-fbseal", {{SCALE, 1.5}}, Lettering::around(CARD_MIDDLE, 170));
  addWords(230, 120, Dictio::upper("svoconnectfb"), 36);
  // The indicator is only created here. `animateLoad` starts it and `reset` stops it.
  indicator = addIndicator(*this, CARD_MIDDLE, 410);
}

}  // namespace varlo
