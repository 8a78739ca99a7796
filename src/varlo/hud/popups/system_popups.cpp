/*
 * Builds the popups that interrupt the game: a fatal error, a lost connection, a slow server and a
 * blocked game. Each draww() adds the box first, because the texts and centred parts are placed
 * relative to it. A press on the fatal error's button travels through the event ACCEPT to the
 * controller, which ends the app. The connection popup acts on the network layer itself and
 * remembers between presses how long it has waited.
 */
#include "varlo/hud/popups/system_popups.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/texts/dictio.h"
#include "engine/net/deliver_problem_handler.h"
#include "engine/net/delivery_order.h"
#include "engine/remoting/round_trip.h"
#include "mob/accounts.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/buttons.h"
#include "varlo/components/lettering.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/hud/base/hud.h"

namespace varlo {

// --- a fatal error

FatalErrorButton::FatalErrorButton(Props textProps)
    : SimpleButtonComponent({.text = Dictio::upper("Reload"),
                             .fontName = Fonts::RUMPELSTILTSKIN,
                             .fontSize = VarloContext::ME->mobile() ? 36 : 23,
                             .defaultTexture = drawnFace("btn_s-normal_sk"),
                             .defaultFontColor = 0x4A1E00,
                             .pressedTexture = drawnFace("btn_s-normal2_sk"),
                             .pressedFontColor = 0x4A1E00,
                             .disabledTexture = drawnFace("btn_s-disabled_sk"),
                             .textWidthOffset = -20}),
      textProps_(std::move(textProps)) {}

void FatalErrorPopUp::draww() {
  addBox("popupgenerico05");
  addImage("sconexao", {{CENTER_X_RELATIVE_TO, bg}, {Y, 56}});
  addTitle(Dictio::upper("PopUpErrorTitle"), 250);
  addMessage(Dictio::upper("PopUpErrorText"), 320, 220);
  auto button = addComp(make<FatalErrorButton>(Props{{WORD_WRAP, false}}),
                        {{NAME, "confbtn"}, {CENTER_X_RELATIVE_TO, bg}, {Y, 556}});
  button->RELEASE.listen({this, [this] { ACCEPT.dispatch(); }});
}

void FatalErrorPopUpController::start(const Value::List& carry) {
  // The base class has to run first, since comp() below needs the popup that it creates.
  CentredPopupController::start(carry);
  comp<FatalErrorPopUp>()->ACCEPT.listen({this, [] { VarloContext::ME->platformServices()->killApp(true); }});
}

// --- no network

namespace {

class TryAgainButton : public SimpleButtonComponent {
 public:
  // The normal and pressed pictures and colours are the same, so the popup also hands this button
  // to sinkUnderFinger().
  TryAgainButton()
      : SimpleButtonComponent({.text = Dictio::upper("tryAgain"),
                               .fontName = Fonts::RUMPELSTILTSKIN,
                               .fontSize = 40,
                               .defaultTexture = drawnFace("btnormalon_sk"),
                               .defaultFontColor = 0x3A1600,
                               .pressedTexture = drawnFace("btnormalon_sk"),
                               .pressedFontColor = 0x3A1600,
                               .textWidthOffset = -24,
                               .scaleTextures = 0.75}) {}

 protected:
  Props getExtraTextProps() const override { return {{WORD_WRAP, false}}; }
};

}  // namespace

void NetworkConnectionPopup::draww() {
  Hud::enableTouch();
  addBox("popupgenerico05");
  addImage("sconexao", {{CENTER_X_RELATIVE_TO, bg}, {Y, 80}});
  // The copy moved by 3 to the right and down comes first, so that the one at offset 0 is drawn
  // over it.
  for (auto [color, offset] : {std::pair{0xF6D58Au, 3}, {0x203672u, 0}}) {  // the text and its shadow
    auto text = addText(
        440, 90, Dictio::upper("checkYourInternet"), Fonts::RUMPELSTILTSKIN, Lettering::line(44, {color, 0}),
        {{NAME, "text"}, {CENTER_PIVOTS, true}, {X, bg->width() / 2 + offset}, {Y, 350 + offset}});
    // Both copies get the same tween around their own middle, which keeps them together while they
    // grow and shrink.
    MTween->to(text, 0.4, {{SCALE, 1.2}, {REPEAT_COUNT, 0}, {REVERSE, true}});
  }
  auto button = addComp<TryAgainButton>({{NAME, "confbtn"}, {CENTER_X_RELATIVE_TO, bg}, {Y, 470}});
  sinkUnderFinger(*button, *button, 4);
  button->CLICK.listen({this, &NetworkConnectionPopup::tryAgain});
}

/// Called when the player presses TRY AGAIN. Checks the network, and sends all failed requests again at once. The
/// player can do nothing until his greeting, a balance update and all that is repeated are answered. So these are sent
/// again even if they have not failed yet, but not while the answer may only be slow.
void NetworkConnectionPopup::tryAgain() {
  if (!VarloContext::ME->mobile()) return;
  // With a patience of 3, a press after 2 seconds skips this block. One after 4 seconds enters it,
  // restarts the clock and raises the patience to 6, so another press 5 seconds later skips it
  // again.
  if (wait_.seconds() > patience_) {
    wait_ = Clock();
    patience_ *= 2;
    // Giving up has to come before hurry() below, so that these requests count among the failed
    // ones when it sends them again.
    DeliverProblemHandler::ME->giveUpAnswers();
    RemoteMessageDispatch::giveUp(DeliveryOrder::ME->openMoneyChange());
    mob::AccountServices::ME->resendHello();
  }
  VarloContext::ME->platformServices()->checkNetwork();
  DeliverProblemHandler::ME->hurry();
}

// --- a slow server, and the end

void PingTimeoutPopup::draww() {
  Hud::enableTouch();
  addBox("box-reverse");
  addMessage(Dictio::upper("pingTimeoutMessage"), 64, 290);
  auto button =
      addComp(make<ConfirmationButton>(30, "OK"), {{NAME, "confbtn"}, {CENTER_X_RELATIVE_TO, bg}, {Y, 380}});
  button->RELEASE.listen({this, [] { navigator()->releasePopup(); }});
}

// There is no button here, so the text can fill the taller box from 60 down to 610.
void MobileBlockPopup::draww() {
  addBox("popupgenerico05");
  addMessage(Dictio::get("blockedWarning"), 60, 550);
}

}  // namespace varlo
