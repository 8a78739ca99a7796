/*
 * Handles the releases of the settings panel's buttons and draws the ones with a look of their
 * own. A button that leads to a screen runs the base class's release, dispatches `CLOSE_SETTINGS`
 * and then triggers the screen. The chat button also keeps two message flags: `receiveNewMessage`
 * sets one of them, and the badges, the height of the label and the repeating glow follow from the
 * flags until `forgetMessages` clears both. The two buttons at the foot only draw themselves and
 * show the press.
 */
#include "varlo/hud/settings/panel/settings_buttons.h"

#include "domain/context/context.h"
#include "domain/handshake/echo.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "platform/texture/drawing.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/components/tutorial_video.h"
#include "varlo/features/live/live_controller.h"
#include "varlo/features/support/quibo_controller.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/settings/panel/settings.h"
#include "varlo/navigation/screens.h"
#include "view/animation/frame_clip.h"

namespace varlo {

// --- those that open a screen

void SettingsLiveButton::releaseHandler(const Touch* touch) {
  SettingsButton::releaseHandler(touch);
  LiveController::ME->checkRequest();
  Analytics::ME->track(AnalEvent("LIVE")
                           .withStrParam("live_origin", "SETTINGS")
                           .withStrParam("primary", navigator()->primaryClass()));
  Settings::CLOSE_SETTINGS.dispatch();
  Screens::ME->LIVE.trigger();
}

void SettingsVipButton::releaseHandler(const Touch* touch) {
  SettingsButton::releaseHandler(touch);
  Settings::CLOSE_SETTINGS.dispatch();
  Screens::ME->VIP_STARS.trigger();
}

void SettingsProfileButton::releaseHandler(const Touch* touch) {
  SettingsButton::releaseHandler(touch);
  Settings::CLOSE_SETTINGS.dispatch();
  Screens::ME->PROFL.trigger();
}

void SettingsHowPlayButton::releaseHandler(const Touch* touch) {
  SettingsButton::releaseHandler(touch);
  // A video wins over the help page and leaves the panel open. Without a video, only the ZAVI
  // screen has a page to open, and elsewhere nothing opens. The event below is dispatched in all
  // three cases.
  if (YoutubeTutorial::available()) {
    YoutubeTutorial::openVideoTutorial();
  } else if (Screens::ME->ZAVI.showing()) {
    Settings::CLOSE_SETTINGS.dispatch();
    Screens::ME->HELP_ZAVI.trigger();
  }
  VarloGameEvents::VIDEO_TUTORIAL.dispatch();
}

// --- the chat

void NewMessage::draww() {
  constexpr int RADIUS = 14;
  auto dot = make<Bitmap>(2 * RADIUS, 2 * RADIUS, true, 0);
  // Corner radii of half the side turn the 28 by 28 square into a circle.
  Drawing(*dot).fill(color_).roundRect({0, 0, 2 * RADIUS, 2 * RADIUS}, RADIUS, RADIUS);
  addDisposableImage("newIcon", dot)->attachBitmapData(dot);
  // The text box starts 3 to the right of the dot, at 31. It is 40 high and starts at 14 - 20 =
  // -6, so its middle is at 14, level with the middle of the dot.
  addText(116, 40, Dictio::upper(key_), Fonts::PTSANS_BOLD, Lettering::line(28, {0xFFFFFF, 0x6B0065}),
          {{H_ALIGN, "left"}, {X, 2 * RADIUS + 3}, {Y, RADIUS - 20}});
}

void SettingsZuvButton::draww() {
  SettingsButton::draww();
  glow_ = addMovie("menu-btn2active", {{FPS, 10}, {TOUCHABLE, false}});
  friendBadge_ = addComp(make<NewMessage>(0xEA212D), {{Y, 94}, {VISIBLE, false}});
  supportBadge_ = addComp(make<NewMessage>(0xBBFF3B, "Support"), {{Y, 94}, {VISIBLE, false}});
}

// Sets one flag and leaves the other, so a friend's message and one from support can wait
// together. Needs `draww` to have run, because the glow and the badges are created there.
void SettingsZuvButton::receiveNewMessage(bool quiboMessage) {
  (quiboMessage ? receivedQuiboMessage : receivedMessage) = true;
  showBadges();
  glow();
}

void SettingsZuvButton::showBadges() {
  // Two badges share the row at 150 and 280. A single one moves towards the middle, to 226 or 204.
  bool both = receivedMessage && receivedQuiboMessage;
  liftLabel(waiting() ? 22 : 0);
  setDynamics(friendBadge_, {{VISIBLE, receivedMessage}, {X, both ? 150 : 226}});
  setDynamics(supportBadge_, {{VISIBLE, receivedQuiboMessage}, {X, both ? 280 : 204}});
  // Raised in this order, the badges end up above the glow.
  topChild(glow_);
  topChild(friendBadge_);
  topChild(supportBadge_);
}

// Plays the glow and, when it ends, books the next call of itself after `PAUSE`. The pending call
// and the running clip are stopped first, so a second message restarts the cycle instead of adding
// another one. The cycle does not check the flags: `forgetMessages` has to end it.
void SettingsZuvButton::glow() {
  constexpr double PAUSE = 3;
  destroyCall("glow");
  stop(glow_);
  playAnima(glow_, 1, {this, [this] {
                         delayCall("glow", juggler->delayCall({this, [this] { glow(); }}, PAUSE));
                       }});
}

void SettingsZuvButton::forgetMessages() {
  // Cleared before `showBadges`, which reads the flags to hide both badges and put the label back
  // to 0.
  receivedMessage = receivedQuiboMessage = false;
  destroyCall("glow");
  stop(glow_);
  showBadges();
}

void SettingsZuvButton::pressHandler(const Touch* touch) {
  // with a badge the button has no pressed look, because the badge would not move with it
  if (!waiting()) SettingsButton::pressHandler(touch);
}

void SettingsZuvButton::releaseHandler(const Touch* touch) {
  constexpr int OWN_PROFILE = 1;
  SettingsButton::releaseHandler(touch);
  Settings::CLOSE_SETTINGS.dispatch();
  if (!Hud::ME) return;
  // friends know a player by his profile, but support also helps a guest
  if (PlayerInfo::ME->isGuest() && Echo::inPidMode() && !QuiboController::ME->shouldDisplay()) {
    // The profile gets the chat's method as a value to go on with. All three conditions must hold:
    // a guest in pid mode for whom support should be displayed goes straight to the chat.
    Screens::ME->PROFL.trigger(nullptr, {OWN_PROFILE, Value(Hud::ME.get(), &Hud::gotoZuv)});
  } else {
    Hud::ME->gotoZuv();
  }
}

// --- the foot

void MoreButton::draww() {
  name("More");
  // Invisible, but it extends the button 13 beyond the picture's origin at the left and the top:
  // it covers -13 to 257 across and -13 to 93 down.
  addQuad(270, 106, 0, {{ALPHA, 0}, {X, -13}, {Y, -13}});
  auto inner = addComp();
  inner->addImage("menu-zavi");
  inner->addText(160, 80, Dictio::upper("More"), Fonts::BOOGALOO, Lettering::line(55, {0x1F6FC4, 0}),
                 {{H_ALIGN, "left"}, {X, 90}});
  sinkUnderFinger(*this, *inner, 2);
  enable();
}

void FullscreenButton::draww() {
  name("Fullscreen");
  addImage("menu-fullon");
  // Lies over the normal picture and serves both as the pressed and as the disabled look. The
  // label below takes its position from this picture's size, so the picture must be added first.
  hit_ = addImage("menu-fulloff", {{VISIBLE, false}});
  label_ = addText(190, 34, Dictio::upper("Fullscreen"), Fonts::BOOGALOO, Lettering::line(25, {0x824224, 0}),
                   Lettering::around(hit_->width() / 2, hit_->height() + 16));
  PRESS.listen({this, [this] { sink(true); }});
  RELEASE.listen({this, [this] { sink(false); }});
}

void FullscreenButton::sink(bool down) {
  // A pivot of -5 shifts the content 5 down without touching the button's own position.
  pivotY(down ? -5 : 0);
  hit_->visible(down);
}

void FullscreenButton::enableButton() {
  hit_->visible(false);
  enable();
}

void FullscreenButton::disableButton() {
  hit_->visible(true);
  disable();
}

void FullscreenButton::onChange(bool offerFullScreen) {
  label_->text(Dictio::upper(offerFullScreen ? "Fullscreen" : "Normalscreen"));
}

}  // namespace varlo
