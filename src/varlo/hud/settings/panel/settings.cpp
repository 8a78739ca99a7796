/*
 * Runs the sliding menu panel. draww builds the buttons and pages once and leaves the panel closed
 * at initX. show calls open, which lets chooseEntries pick the buttons for the current screen,
 * stacks them and slides the panel in; hide slides it out, and completeClose then resets the pages
 * and makes it invisible. Other code can close it through the static CLOSE_SETTINGS event and
 * follow it through STATE_CHANGE. The title, the message line and the exit button share the head,
 * and showMessageLine settles which of the two texts is seen.
 */
#include "varlo/hud/settings/panel/settings.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_settings.h"
#include "domain/texts/dictio.h"
#include "platform/app/display_state.h"
#include "qorbin/log/checks.h"
#include "qorbin/log/errors.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/settings/panel/bingo_choosers.h"
#include "varlo/hud/settings/panel/settings_buttons.h"
#include "varlo/hud/settings/panel/settings_more.h"
#include "varlo/hud/settings/panel/settings_support.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/touch_sounds.h"
#include "varlo/sounds/varlo_sounds.h"

namespace varlo {

namespace {

constexpr int SECOND_SQUARE = 234;  ///< position of the second button in a row
constexpr int FOOT_HEIGHT = 135;

}  // namespace

// --- what is on it

void Settings::draww() {
  name("settings");
  bg_ = addComp<TouchableComponent>({{ALPHA, 0}, {ENABLED, true}, {RELEASE, {this, &Settings::onClose}}});
  // the dimming moves with the panel, so it must be wide enough to cover the stage during the whole movement
  bg_->addQuad(HudLayout::width() + 2 * WIDTH, HudLayout::height() + 1, 0x142250);
  addComp<BgSettings>();
  drawHead();
  drawColumn();
  drawFoot();
  drawPages();
  addComp<OpenSettingsButton>(
      {{NAME, "closeMenu"}, {X, 484}, {Y, 18}, {RELEASE, {this, &Settings::onClose}}});

  CLOSE_SETTINGS.listen({this, &Settings::hide});
  x(initX);
  // This and the next two calls use the pages, the head and the sound switches, so they must
  // follow the drawing.
  completeClose();
  initiate();
  setZuvAvailable(false);
}

void Settings::drawHead() {
  title_ = BgSettings::addTitle(*this, "Menu");
  infos_ = addText(440, 100, Dictio::upper("newMessage"), Fonts::BOOGALOO,
                   Lettering::lines(42, Lettering::ON_BLUE), Lettering::around(250, 58));
  // beside the place of the button that opens the menu, or a double click on that one would end the game
  exitGameButton = addComp<ExitGameButton>({{SCALE, 0.78}, {X, 126}, {Y, 18}});
}

void Settings::drawColumn() {
  // containerButtons_ must be set before drawSoundRow adds its row to it. The order in which
  // buttons are added here is not their order on the panel: open stacks them as chooseEntries
  // lists them.
  auto& column = *(containerButtons_ = addComp({{TOUCHABLE, true}}));
  drawSoundRow();
  containerRooms_ = column.addComp({{NAME, "room"}, {TOUCHABLE, true}});
  dauberButton_ = containerRooms_->addComp<DauberButton>();
  voiceButton_ = containerRooms_->addComp<VoiceButton>({{X, SECOND_SQUARE}});
  liveBtn_ = column.addComp<SettingsLiveButton>();
  zuvBtn_ = column.addComp<SettingsZuvButton>();
  vipBtn_ = column.addComp<SettingsVipButton>();
  profileBtn_ = column.addComp<SettingsProfileButton>();
  howToPlayBtn_ = column.addComp<SettingsHowPlayButton>();
  supportBtn_ = column.addComp<SettingsSupportButton>({{RELEASE, {this, &Settings::onSupportHandler}}});
  rateUsBtn_ =
      column.addComp(make<SettingsRectangleButton>("rateUs"), {{RELEASE, {this, &Settings::onRateUs}}});
  feedBackBtn_ = column.addComp(make<SettingsRectangleButton>("opinion"));
  feedBackBtn_->RELEASE.listen({this, [this] {
                                  hide();
                                  Screens::ME->FEEDBACK_POPUP.trigger();
                                }});
}

void Settings::drawSoundRow() {
  containerSounds_ = containerButtons_->addComp({{NAME, "sounds"}, {TOUCHABLE, true}});
  music_ = containerSounds_->addComp(make<SettingsToggleButton>("Music", "menu-ic-music1"));
  music_->RELEASE.listen({this, [this] {
                            PlayerSettings::ME->musicEnabled(music_->toggle());
                            VarloSounds::ME->updatePlayerSettings();
                          }});
  audio_ =
      containerSounds_->addComp(make<SettingsToggleButton>("audio", "menu-ic-fx2"), {{X, SECOND_SQUARE}});
  audio_->RELEASE.listen({this, [this] {
                            PlayerSettings::ME->fxEnabled(audio_->toggle());
                            VarloSounds::ME->updatePlayerSettings();
                            // play the click sound now, because the effects were still off when the button
                            // was pressed
                            TouchSounds::softClick();
                          }});
}

void Settings::drawFoot() {
  // The foot starts 20 below the end of the button stack: with a height of 1000, the stack ends at
  // 865 and the button for more settings lies at 885.
  int top = HudLayout::height() - FOOT_HEIGHT + 20;
  addComp<MoreButton>({{X, 66}, {Y, top}})->CLICK.listen({this, [this] {
                                                            moreSettings_->show();
                                                            TouchSounds::softClick();
                                                          }});
  if (VarloContext::ME->mobile()) return;
  fullScreenBtn_ = addComp<FullscreenButton>(
      {{X, 390}, {Y, top - 10}, {CLICK, {this, &Settings::onFullScreenClickHandler}}});
}

void Settings::drawPages() {
  supportSettings_ = addComp<SettingsSupport>();
  moreSettings_ = addComp<SettingsMore>();
}

void Settings::initiate() {
  // There are no switches before draww. setCurrentToggle changes the switch and its icon without
  // writing the setting back.
  if (!music_) return;
  music_->setCurrentToggle(PlayerSettings::ME->musicEnabled());
  audio_->setCurrentToggle(PlayerSettings::ME->fxEnabled());
}

void Settings::dispose() {
  // The event is static and outlives the panel, so a listener left on it would refer to a panel
  // that is gone.
  CLOSE_SETTINGS.unlisten({this, &Settings::hide});
  Component::dispose();
  // ME is cleared only if it still points here, so another panel that has taken its place keeps
  // it.
  if (ME.get() == this) ME = nullptr;
}

// --- opening and closing

void Settings::show() {
  if (!navigator() || !navigator()->primary()) return Utils::log("null VarloContext.ME.navigator");
  Breakpoint trail;
  try {
    open(trail);
  } catch (const std::exception& error) {
    // The marks tell how far open came. The error goes no further, and STATE_CHANGE is still
    // dispatched with true.
    trail.dump();
    Utils::logError(error, false);
  }
  STATE_CHANGE.dispatch(true);
}

void Settings::open(Breakpoint& trail) {
  // an open banner would lie over the menu
  if (auto* notices = hud<NoticeServices>()) notices->removeHudMessages();
  // A panel that is reopened while it slides out keeps its present alpha, so it does not flash.
  if (!visible()) alpha(0);
  visible(true);
  touchable(true);
  auto entries = chooseEntries(trail);
  trail.mark();
  stackSettingsButtons(*containerButtons_, entries, HEAD_HEIGHT + 24, HudLayout::height() - FOOT_HEIGHT);
  // Set before showMessageLine, which keeps the title hidden while the exit button is visible.
  exitGameButton->visible(!Screens::ME->LOBBY.showing());
  showMessageLine(false);
  // The message line has just been hidden, so a message that still waits is announced again. If
  // both kinds wait, receivedMessage wins and the call is notifyZuv(false).
  if (zuvBtn_->receivedMessage || zuvBtn_->receivedQuiboMessage) notifyZuv(!zuvBtn_->receivedMessage);

  trail.mark();
  auto self = shared_from_this();
  playSteps({{0.0, 0.4, self, {{X, 0}, {ALPHA, 1}}, "easeOutExpo"}, {0.1, 0.4, bg_, {{ALPHA, 0.75}}}});
  trail.mark();
  if (!fullScreenBtn_) return;
  trail.mark("!mobile");
  fullScreenBtn_->enableButton();
  fullScreenBtn_->onChange(!DisplayState::fullScreen());
}

// Outside the lobby, a bingo room gets eight entries: live, chat, VIP, profile, sounds, the row
// for mark and voice, how to play, and support. The marks let show log where an exception arose.
std::vector<Ref<Component>> Settings::chooseEntries(Breakpoint& trail) {
  const auto* game = navigator()->primary()->gamee;
  bool lobby = Screens::ME->LOBBY.showing();
  std::vector<Ref<Component>> entries;
  trail.mark();
  if (!lobby) entries.push_back(liveBtn_);
  trail.mark();
  entries.push_back(zuvBtn_);
  if (game) entries.push_back(vipBtn_);
  entries.push_back(profileBtn_);
  trail.mark();
  entries.push_back(containerSounds_);
  if (game && game->isBingoo()) {
    trail.mark("bingo");
    // Both calls throw for a room that is missing from their tables, and open then ends before it
    // stacks the buttons.
    voiceButton_->configureForBingoRooms();
    dauberButton_->configureForBingoRooms();
    entries.push_back(containerRooms_);
  }
  trail.mark(lobby ? "lobby" : "!lobby");
  if (!lobby) entries.push_back(howToPlayBtn_);
  trail.mark();
  entries.push_back(supportBtn_);
  if (lobby) entries.push_back(feedBackBtn_);
  if (lobby && VarloContext::ME->mobile()) entries.push_back(rateUsBtn_);
  return entries;
}

void Settings::onClose() {
  hide();
  TouchSounds::swish();
}

void Settings::hide() {
  if (!bg_) return;
  if (visible()) {
    touchable(false);  // a closing panel must not take the touches for the screen that was just opened
    auto self = shared_from_this();
    playSteps({{0.0, 0.4, self, {{X, initX}}, "easeOutExpo"},
               {0.1, 0.5, self, {{ALPHA, 0}}, "easeOutExpo"},
               {0.1, 0.5, bg_, {{ALPHA, 0}}},
               {0.5, {this, &Settings::completeClose}},
               // opens the popups that have waited until the menu was closed
               {0.5, {this, [] { navigator()->triggerQueues(); }}}});
  }
  // Dispatched when the movement starts, not when it ends, and also if the panel was already
  // invisible.
  STATE_CHANGE.dispatch(false);
}

void Settings::goBack() {
  // The pages are asked in turn, and the first that returns true ends the search, so the panel
  // stays open under a page that has handled the key.
  if (!moreSettings_->goBack() && !supportSettings_->goBack()) hide();
}

void Settings::completeClose() {
  moreSettings_->reset();
  supportSettings_->reset();
  // Comes before showMessageLine, which shows the title again only if this button is hidden.
  exitGameButton->visible(false);
  showMessageLine(false);
  visible(false);
}

void Settings::onSupportHandler() {
  supportSettings_->show();
  TouchSounds::softClick();
}

void Settings::onFullScreenClickHandler() {
  hide();
  guarded([] { DisplayState::fullScreen(!DisplayState::fullScreen()); });
}

// --- the chat

void Settings::setZuvAvailable(bool available) {
  // drawPages runs after drawColumn, so once moreSettings_ exists, the chat and support buttons do
  // too. A call before draww has no effect.
  if (!moreSettings_) return;
  supportBtn_->available(available);
  zuvBtn_->available(available);
  if (available) {
    moreSettings_->enableMarathon();
  } else {
    moreSettings_->disableMarathon();
  }
}

void Settings::notifyZuv(bool supportMessage) {
  // In a room the exit button takes the head, so a message shows only on the chat button there.
  showMessageLine(Screens::ME->LOBBY.showing() && !exitGameButton->visible());
  zuvBtn_->receiveNewMessage(supportMessage);
}

void Settings::resetZuv() {
  showMessageLine(false);
  zuvBtn_->forgetMessages();
}

void Settings::showMessageLine(bool on) {
  infos_->visible(on);
  title_->visible(!on && !exitGameButton->visible());
}

// --- the rating

void Settings::onRateUs() {
  auto& services = *VarloContext::ME->platformServices();
  // If no rating is awaited, the store opens directly. Otherwise the player is asked first, and
  // his answer goes to onRateAnswer.
  if (!services.waitingForRate()) {
    VarloGameEvents::MOB_ONLY_RATING.dispatch();
    return services.gotoStore();
  }
  if (!services.nativeYesNoPopup("Varlo Bingo", Dictio::get("rateDesc2"), Dictio::upper("rateNow2"),
                                 Dictio::upper("rateNever2"), {this, &Settings::onRateAnswer})) {
    throw MorveskError("RATE Error!");
  }
  Utils::print("RATE nativeYesNoPopup Success!");
}

void Settings::onRateAnswer(bool likes) {
  // A no closes the menu and leads to the feedback popup, because popups can wait until hide has
  // called triggerQueues. A yes leaves the menu open and shows the rating prompt.
  if (!likes) {
    hide();
    return Screens::ME->FEEDBACK_POPUP.trigger();
  }
  VarloGameEvents::FEEDBACKK.dispatch("");
  VarloGameEvents::MOB_ONLY_RATING.dispatch();
  VarloContext::ME->platformServices()->showRatingPrompt(Dictio::get("rateTitle"), Dictio::get("rateDesc"),
                                                         Dictio::get("rateNow"), Dictio::get("rateLater"),
                                                         Dictio::get("rateNever"));
}

}  // namespace varlo
