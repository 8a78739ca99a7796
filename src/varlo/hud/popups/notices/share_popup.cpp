/*
 * Lets the player share a win and connect to or leave the social network. A press on the share
 * button either posts at once or goes through the connection popup first, and an account that is
 * not linked may have to pass another screen before the post goes out. The connection popup
 * chooses between three contents when it is drawn: network unavailable, disconnect or connect. It
 * then listens for changes of the connection until it is disposed. Its controller hands it the
 * action to run when the player agrees.
 */
#include "varlo/hud/popups/notices/share_popup.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/handshake/echo.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/plate_button.h"
#include "varlo/components/play_keys.h"
#include "varlo/games/share_context.h"
#include "varlo/navigation/screens.h"
#include "view/animation/attention.h"

namespace varlo {

namespace {

PlatformServices& socialServices() { return *VarloContext::ME->platformServices(); }

}  // namespace

// --- sharing a win

SharePopup::SharePopup(const Carry& carry)
    : icon_(carry.object<Component>(0)), room_(carry.object<PrimaryScreen>(1)->id), context_(carry.text(2)) {}

void SharePopup::draww() {
  constexpr Rectangle PICTURE{114, 56, 392, 280};
  constexpr int FRAME = 6;
  addBox("box-reverse");
  // The frame is a larger plate behind the picture: 6 on each side makes it 404 by 292, at (108,
  // 50). It must be added before the picture, or it would cover it.
  addObject(RoundQuad::drawRoundQuad(PICTURE.width + 2 * FRAME, PICTURE.height + 2 * FRAME, 10, 0xE6A031),
            {{X, PICTURE.x - FRAME}, {Y, PICTURE.y - FRAME}});
  addComp(icon_, {{X, PICTURE.x}, {Y, PICTURE.y}});
  // The smaller of the two ratios keeps the whole picture inside the frame without distorting it.
  // A component of 784 by 400 gives 0.5 and 0.7, so it is scaled by 0.5 to 392 by 200.
  icon_->scale(std::min(PICTURE.width / icon_->width(), PICTURE.height / icon_->height()));
  addImage("gaivota_share", {{X, 452}, {Y, 0}});
  addComp(make<PlateButton>(Dictio::upper("CLOSE"), PlateStyle{.color = PlateStyle::RED, .width = 220}),
          {{X, 50}, {Y, 354}, {ENABLED, true}, {CLICK, {this, [] { Screens::ME->SHARE.release(); }}}})
      ->assignKeys(CLOSING_KEYS);
  addComp(make<PlateButton>(Dictio::upper("Share")),
          {{X, 290}, {Y, 354}, {ENABLED, true}, {CLICK, {this, &SharePopup::onShare}}});
}

/// If the player must first connect to the social network, this popup opens again afterwards. It does not on a
/// device without that network.
void SharePopup::onShare() {
  // Off mobile, or when already connected, no connection popup is needed.
  if (!VarloContext::ME->mobile() || VarloContext::ME->facebook()) return accept();
  if (!socialServices().fbControllerIsAvailable()) Screens::ME->SHARE.release();
  Screens::ME->FACEBOOK_CONNECTION.trigger(make<Invocation>(Invocation::NON_CLOSEABLE));
}

// If the account is not linked in this mode, another screen is opened and gets this same method as
// its handler. When that is called, the test runs again, and the post is sent only once it passes.
void SharePopup::accept() {
  constexpr int PROFL_FB = 0;
  if (!PlayerInfo::ME->uinfo->annex()->facebook() && Echo::inPidMode()) {
    return Screens::ME->PROFL.trigger(nullptr, {PROFL_FB, Handler{this, &SharePopup::accept}});
  }
  // A context without a post is an error. It is thrown before anything is posted or closed, and
  // the room is kept only to name it in this message.
  const auto* post = ShareContext::post(context_);
  if (!post) throw MorveskError("unexpected primaryScreen: " + room_);
  socialServices().postToFeed(post->picture, post->titleKey, post->descriptionKey);
  navigator()->releasePopup(&Screens::ME->SHARE);
}

// --- connecting

namespace {
/// The button for connecting to the social network. An effect draws the attention of new players to it.
struct ConnectButton : PlateButton, ActionEffectable {
  ConnectButton() : PlateButton(Dictio::upper("Connect")) {}
  bool shouldEffect() const override { return isEnabled(); }
};
}  // namespace

// The order of the cases matters. Availability is tested first, since neither connecting nor
// disconnecting makes sense without the network. A guest's popup never offers to disconnect, even
// if a connection exists.
void FacebookConnectionPopup::draww() {
  addBox("box-reverse");
  if (!socialServices().fbControllerIsAvailable()) {
    drawOffer("PopUpErrorTitle", "FBUnavailable", false);
    addChoice(make<PlateButton>(Dictio::upper("ok"), PlateStyle{.color = PlateStyle::BLUE}),
              {this, [] { navigator()->releasePopup(); }});
  } else if (!forGuest_ && VarloContext::ME->facebook()) {
    drawOffer("Disconnect", "FacebookLeave", true);
    addChoice(make<PlateButton>(Dictio::upper("Disconnect"), PlateStyle{.color = PlateStyle::RED}),
              {this, &FacebookConnectionPopup::onDisconnect});
  } else {
    drawOffer("Connect", forGuest_ ? "facebookGuestConnectionHint" : "FacebookConnect", !forGuest_);
    auto connect = make<ConnectButton>();
    addChoice(connect, {this, &FacebookConnectionPopup::onConnect});
    BumpingEffect::ME->enroll(connect, 8);
  }
  // Registered in all three cases, so `dispose` can remove it without knowing which one was drawn.
  socialServices().registerFacebookStatsChangeListener({this, &FacebookConnectionPopup::onStatus});
}

// Without the icon, the text moves up from 244 to 128 and gets 206 instead of 96 in height, which
// leaves room for longer explanations.
void FacebookConnectionPopup::drawOffer(const char* titleKey, const char* textKey, bool withIcon) {
  addTitle(Dictio::upper(titleKey));
  if (withIcon) addImage("iconefacebook_sk", {{CENTER_X_RELATIVE_TO, bg}, {Y, 128}});
  if (withIcon) {
    addMessage(Dictio::upper(textKey), 244, 96);
  } else {
    addMessage(Dictio::upper(textKey), 128, 206);
  }
}

void FacebookConnectionPopup::addChoice(const Ref<TouchableComponent>& button, Handler handler) {
  addComp(button, {{NAME, "button"}, {X, 170}, {Y, 350}, {ENABLED, true}, {CLICK, std::move(handler)}});
}

void FacebookConnectionPopup::onConnect() {
  // `std::exchange` returns the old value, so the first press passes and each later one ends here.
  // Without it, a quick double press would start connecting twice.
  if (std::exchange(connectPressed_, true)) return;
  navigator()->releasePopup();
  if (socialServices().fbControllerIsAvailable()) connect_();
}

void FacebookConnectionPopup::onDisconnect() {
  // Set the flag before the call, so that `onStatus` recognizes the change even if it is reported
  // while `disconnect` is still running.
  disconnectPressed_ = true;
  socialServices().disconnect();
}

// Closes the popup only when the connection ended after a press here. The next report clears the
// flag whatever it says, so a later loss of connection does not close the popup.
void FacebookConnectionPopup::onStatus(bool connected) {
  if (std::exchange(disconnectPressed_, false) && !connected) Screens::ME->FACEBOOK_CONNECTION.release();
}

// The listener must be removed with the same object and method with which it was registered, or
// reports would still go to a disposed popup. The services can be null here, so they are tested
// and not fetched through `socialServices`, which dereferences them.
void FacebookConnectionPopup::dispose() {
  if (auto* services = VarloContext::ME->platformServices()) {
    services->removeFacebookStatsChangeListener({this, &FacebookConnectionPopup::onStatus});
  }
  BoxPopup::dispose();
}

// The popup needs the controller's two settings and not a carry, so it is built and drawn here by
// hand.
Ref<DisplayObject> FacebookConnectionPopupController::createComp(const Value::List&) {
  auto popup = make<FacebookConnectionPopup>(forGuest_, connect_);
  popup->draw();
  return popup;
}

void FacebookConnectionPopupController::start(const Value::List& carry) {
  DynamicScreenController::start(carry);
  center();
}

}  // namespace varlo
