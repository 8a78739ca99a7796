/*
 * Shows the tournament of the open room as a panel or a narrow strip, and passes the controller's
 * news on to it. A new status goes through `update`, which stores it, lets `checkLocalStatus` set
 * visibility, contents and look, and then plays the arrow and sounds that depend on earlier
 * values. Taps, network changes and crowding each set a flag, from which `fittingLook` derives the
 * look. `turn` then moves panel, strip and time bar together.
 */
#include "varlo/hud/tourneys/tournament_bar.h"

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/handshake/echo.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "varlo/components/lettering.h"
#include "varlo/components/plate_button.h"
#include "varlo/features/tourneys/tournament_type_handler.h"
#include "varlo/features/tourneys/tourney.h"
#include "varlo/games/room_feed.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/tourneys/bar_pieces.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/navigation/screens.h"
#include "varlo/sounds/touch_sounds.h"
#include "varlo/sounds/varlo_sounds.h"

namespace varlo {

namespace {

constexpr int TOURNEY_HEADER = 46;    ///< height of the panel's header
constexpr int TOURNEY_RANKING = 484;  ///< width of the panel's left part, with the ranking
/// where the panel and the strip are while they are hidden: behind the level bar
constexpr int TOURNEY_OUT_OF_SIGHT = 44;
constexpr Lettering::Ink ON_ORANGE{0xFFFFFF, 0x7A3208};

/// Whether the room has tournaments. Some types of bingo rooms do not.
bool roomHasTourneys() {
  // While there is no room feed, the answer is yes, and the check of the open room in
  // `checkLocalStatus` decides alone.
  const auto& room = VarloContext::ME->roomFeed();
  return !room ||
         (room->kioskNameKey != RoomFeed::VELTO_CORAL && room->kioskNameKey != RoomFeed::TOLVANI_AUTO);
}

}  // namespace

// --- its parts

void TournamentBar::draww() {
  drawStrip();
  drawPanel();
  timeBar_ = addComp<TimeBar>({{X, 14}, {Y, TOURNEY_OUT_OF_SIGHT}});
  hide();
  auto& device = *VarloContext::ME->platformServices();
  // Both listeners are removed in `dispose` with the same pairs of object and method, so a change
  // here must be made there too.
  device.registerNetworkChangeListener({this, &TournamentBar::onNetwork});
  device.registerFacebookStatsChangeListener({this, &TournamentBar::onSocialLogin});
}

void TournamentBar::drawStrip() {
  strip_ = addComp<TouchableComponent>({{NAME, "strip"}, {Y, TOURNEY_OUT_OF_SIGHT}, {ENABLED, true}},
                                       {{CLICK, {this, &TournamentBar::toggle}}});
  strip_->addImage("torneiorodapemenor");
  stripPlace_ = strip_->addText(250, 44, "", Fonts::RUMPELSTILTSKIN, Lettering::line(30, ON_ORANGE),
                                {{X, 259}, {Y, 5}});
  stripPrize_ = strip_->addComp(make<TourneyAmount>(160, 26, 0xFFEEAC), {{X, 620}, {Y, 27}});
  offlineStrip_ = strip_->addComp({{VISIBLE, false}});
  offlineStrip_->addImage("torneiorodapeoff");
  offlineStrip_->addText(500, 44, Dictio::upper("ConnectToInternet"), Fonts::RUMPELSTILTSKIN,
                         Lettering::line(24), {{X, 256}, {Y, 5}});
}

void TournamentBar::drawPanel() {
  // RIGHT is 492 and MIDDLE is 628. The three prize places start at 495, 583 and 671, and the last
  // ends at 759, within the width of 768.
  constexpr int RIGHT = TOURNEY_RANKING + 8, MIDDLE = (RIGHT + WIDTH) / 2 - 2;
  panel_ = addComp<TouchableComponent>({{NAME, "panel"}, {Y, TOURNEY_OUT_OF_SIGHT}});
  // `toggle` is bound to this child and not to `panel_`, because the header and the connect button
  // are outside it and have click actions of their own.
  auto ground =
      panel_->addComp<TouchableComponent>({{ENABLED, true}, {CLICK, {this, &TournamentBar::toggle}}});
  ground->addImage("torneiorodapemaior");
  nameLabel_ = ground->addText(226, 40, "", Fonts::RUMPELSTILTSKIN, Lettering::line(25, ON_ORANGE),
                               {{X, RIGHT}, {Y, 5}});
  ground->addText(84, 40, Dictio::upper("tourneyPot"), Fonts::RUMPELSTILTSKIN, Lettering::line(26),
                  {{X, RIGHT + 10}, {Y, 60}});
  pot_ = ground->addComp(make<TourneyAmount>(160, 30, 0xFFC52E), {{X, MIDDLE + 42}, {Y, 80}});
  for (int i = 0; auto& place : places_) {
    place = ground->addComp<TournamentPrize>({{X, RIGHT + 3 + i++ * TournamentPrize::WIDTH}, {Y, 114}});
  }
  cup_ = ground->addImage("torneiotaca", {{CENTER_PIVOTS, true}, {SMOOTHING, "bilinear"}},
                          {{SCALE, 0.7}, {X, MIDDLE}, {Y, 168}});
  // The rows start at 10, 128, 246 and 364. The last one ends at 480, just inside the ranking's
  // 484.
  for (int i = 0; auto& row : rows_) {
    row = ground->addComp<TournamentBarPlayer>(
        {{X, 10 + i++ * (TournamentBarPlayer::WIDTH + 2)}, {Y, TOURNEY_HEADER + 7}});
  }
  mainMessage_ = ground->addText(444, 74, "", Fonts::RUMPELSTILTSKIN, Lettering::lines(28, Lettering::CREAM),
                                 {{X, 22}, {Y, TOURNEY_HEADER + 10}});
  criteriaMessage_ = ground->addText(444, 88, "", Fonts::PTSANS_BOLD, Lettering::lines(19),
                                     {{X, 22}, {Y, TOURNEY_HEADER + 86}});

  auto header = panel_->addComp<TouchableComponent>({{NAME, "info"}, {X, 260}, {ENABLED, true}},
                                                    {{CLICK, {this, [this] { showInfo(criteria()); }}}});
  // The transparent quad gives the header a tap area of 220 by 46, larger than its icon and label.
  header->addQuad(220, TOURNEY_HEADER, 0, {{ALPHA, 0}});
  header->addImage("torneioinfo", {{X, 6}, {Y, 9}});
  typeLabel_ = header->addText(170, 40, "", Fonts::RUMPELSTILTSKIN, Lettering::line(25, ON_ORANGE),
                               {{H_ALIGN, "left"}, {X, 44}, {Y, 5}});
  drawConnectPanel();
}

/// Draws the panel for players without name and picture, who must make a profile or connect to the social
/// network first.
void TournamentBar::drawConnectPanel() {
  // The mode is read once for picture, texts and button. `onConnect` asks for it again at the tap
  // to choose the screen.
  bool profile = Echo::inPidMode();
  connectPanel_ = panel_->addComp({{Y, TOURNEY_HEADER}, {VISIBLE, false}});
  connectPanel_->addImage(profile ? "torneiotaca" : "iconefacebook_sk",
                          {{CENTER_PIVOTS, true}, {X, 84}, {Y, 92}});
  connectPanel_->addText(310, 76, Dictio::upper(profile ? "tourneyNeedsProfile" : "FacebookConnect"),
                         Fonts::RUMPELSTILTSKIN, Lettering::lines(26, Lettering::CREAM), {{X, 156}, {Y, 14}});
  connectPanel_->addComp(make<PlateButton>(Dictio::upper(profile ? "proflecreate" : "Connect"),
                                           PlateStyle{.width = 300, .height = 66}),
                         {{X, 161}, {Y, 98}, {ENABLED, true}, {CLICK, {this, &TournamentBar::onConnect}}});
}

void TournamentBar::dispose() {
  if (auto* device = VarloContext::ME->platformServices()) {
    device->removeNetworkChangeListener({this, &TournamentBar::onNetwork});
    device->removeFacebookStatsChangeListener({this, &TournamentBar::onSocialLogin});
  }
  Component::dispose();
  // Another bar may have taken over `ME` by now, so it is cleared only if it still refers to this
  // one.
  if (ME.get() == this) ME = nullptr;
}

// --- coming and going

void TournamentBar::showME() {
  // Must be set first, since both branches end in `checkLocalStatus`, which reads it to decide on
  // visibility.
  allowed_ = true;
  // A status that is not the stored one, for example after `hideME` has dropped that, needs the
  // whole `update`. Otherwise it is enough to fit visibility and look to the room.
  if (const auto& followed = TourneyController::ME->status(); followed && followed != currentTourney_) {
    update(followed);
  } else {
    checkLocalStatus();
  }
}

void TournamentBar::hideME(bool resetBar) {
  allowed_ = false;
  hide();
  if (!resetBar) return;
  // Without a stored status, the next one counts as a new tournament, so `update` starts over with
  // pot, place and greeting. As the bar is already hidden, `turn` moves the parts away at once and
  // without sound.
  currentTourney_ = nullptr;
  reset();
  turn(Look::AWAY);
}

void TournamentBar::checkLocalStatus() {
  const auto* room = navigator()->primary();
  // The tournament must be active and belong to the game of the open room. The room's game is
  // normalized before it is compared with the tournament's.
  bool here = currentTourney_ && currentTourney_->tourney->active() && room && room->gamee &&
              room->gamee->normalize() == currentTourney_->tourney->context->game;
  // Visibility is set before `turn`, which takes its duration and sound from it.
  visible(here && allowed_ && roomHasTourneys());
  present();
  // Puts the parts out of sight, so that they slide in again when a tournament returns. If there
  // is one but the bar is not allowed, the look stays as it was.
  if (!here) return turn(Look::AWAY);
  if (visible()) turn(fittingLook());
}

void TournamentBar::checkPopup() {
  if (visible()) turn(fittingLook(), false);
}

void TournamentBar::crowd(bool on) {
  crowded_ = on;
  if (visible()) turn(fittingLook());
}

TournamentBar::Look TournamentBar::fittingLook() const {
  // One of these reasons is enough for the strip. The panel returns only when none of them holds.
  return compacted_ || offline_ || crowded_ || navigator()->popup() ? Look::COMPACT : Look::OPENED;
}

bool TournamentBar::opened() const { return visible() && look_ == Look::OPENED && Main::ME->showsGame(); }

void TournamentBar::turn(Look look, bool heard) {
  // Many callers ask for a look that is already there, for example with each status. They must not
  // start the movement or the sound again.
  if (std::exchange(look_, look) == look) return;
  double panelY = look == Look::OPENED ? -OPENED_HEIGHT : TOURNEY_OUT_OF_SIGHT;
  double stripY = look == Look::COMPACT ? -COMPACT_HEIGHT : TOURNEY_OUT_OF_SIGHT;
  // A hidden bar is placed almost at once, since nobody sees it slide.
  double seconds = visible() ? 0.5 : 0.001;
  playSteps({
      {0.0, seconds, panel_, {{Y, panelY}}, "easeOutCubic"},
      {0.0, seconds, strip_, {{Y, stripY}}, "easeOutCubic"},
      {0.0, seconds, timeBar_, {{Y, std::min(panelY, stripY + 2) + 10}}, "easeOutCubic"},
  });
  if (heard && visible()) TouchSounds::swish();
}

void TournamentBar::toggle() {
  // A press on the open panel reduces it to the strip. A press on the strip opens the panel. If something
  // prevents this, for example a popup, the panel opens as soon as it can.
  compacted_ = opened();
  if (compacted_) Hud::ME->closeMessage();
  checkLocalStatus();
}

void TournamentBar::onNetwork(bool available) {
  // `exchange` returns the old value. If `offline_` was false and the network goes, it becomes
  // true and the bar is updated; a second report of the same state ends here.
  if (std::exchange(offline_, !available) == !available) return;
  offlineStrip_->visible(offline_);
  checkLocalStatus();
}

void TournamentBar::onConnect() {
  if (Echo::inPidMode()) {
    Screens::ME->PROFL.trigger();
  } else {
    Screens::ME->FACEBOOK_GUEST_CONNECTION.trigger();
  }
}

// --- a status

void TournamentBar::update(const Ref<TourneyStatus>& status) {
  const Tourney& tourney = *status->tourney;
  // Compares with the previous status, so this must come before `currentTourney_` is replaced.
  // During the same active tournament the pot is left alone here, because `updatePot` sets it
  // meanwhile.
  if (!currentTourney_ || currentTourney_->tourney->tourneyId != tourney.tourneyId || !tourney.active()) {
    reset();
    pot_->showMoney(*tourney.pool);
  }
  currentTourney_ = status;
  checkLocalStatus();
  // A start time that has already passed is shown as 00:00 instead of a negative time.
  if (tourney.phase == Tourney::WARMING_UP) updateTimeBarToStart(std::max(tourney.millisToStart(), 0.0));
  if (tourney.phase == Tourney::COOLING_DOWN) {
    pot_->showMoney(*tourney.pool);
    timeBar_->showState("ended");
    timeBar_->startBlink();
  }
  // Must follow `checkLocalStatus`: this step and the next ask `opened`, and the arrow needs rows
  // filled from the new status.
  markMove();
  // While the panel is not open, `greetedPhase_` stays unchanged. The sound for a phase is then
  // made up for at the first status that finds the panel open in that phase.
  if (opened()) celebrate();
}

void TournamentBar::reset() {
  // With place 0, the first known place serves only as a base for later comparisons and shows no
  // arrow.
  greetedPhase_ = myPlace_ = 0;
  // A line of the previous tournament may still be waiting for its second to pass, and must not be
  // spoken into the next.
  destroyCall("voice");
  timeBar_->reset();
  timeBar_->showState("tourney");
}

void TournamentBar::present() {
  // `onSocialLogin` can get here before there is any status.
  if (!currentTourney_) return;
  const Tourney& tourney = *currentTourney_->tourney;
  nameLabel_->text(Dictio::upper(tourney.context->name));
  std::string type = TournamentTypeHandler::getTournamentTypeName(*tourney.context->type);
  typeLabel_->text(type.empty() ? Dictio::upper("tourneyPatterns") : type);

  // A negative `myIndex` means that the player has no place. The messages or the connect panel
  // then take the room of the ranking rows, which `presentRanking` hides in the same cases.
  bool watching = tourney.phase == Tourney::WARMING_UP || currentTourney_->myIndex < 0;
  bool over = tourney.phase == Tourney::COOLING_DOWN;
  bool known = PlayerInfo::ME->uinfo->isIdentified() || VarloContext::ME->facebook();
  // Three cases exclude each other. An unknown player without a place sees only the connect panel
  // while the tournament runs, a known one sees message and criteria, and after the end both see
  // only the message.
  connectPanel_->visible(watching && !known && !over);
  mainMessage_->visible(watching && (known || over));
  criteriaMessage_->visible(watching && known && !over);
  mainMessage_->text(tourney.phase == Tourney::WARMING_UP ? Dictio::upper("tourneyinitround")
                     : tourney.phase == Tourney::RUNNING  ? Dictio::get("tourneyNewRound")
                                                          : Dictio::upper("TourneyFinished"));
  criteriaMessage_->text(criteria());
  presentRanking();
  presentStrip();
}

void TournamentBar::presentRanking() {
  const TourneyStatus& status = *currentTourney_;
  const Tourney& tourney = *status.tourney;
  // Relies on the numeric order of the phases: those from RUNNING on count as begun.
  bool begun = tourney.phase >= Tourney::RUNNING;
  cup_->visible(!begun);
  const TourneyPost* top[] = {tourney.p1.get(), tourney.p2.get(), tourney.p3.get()};
  // Null makes a place hide itself, both before the start and while nobody holds it.
  for (std::size_t i = 0; i < places_.size(); ++i) places_[i]->update(begun ? top[i] : nullptr);
  for (std::size_t i = 0; i < rows_.size(); ++i) {
    // `pos` may have fewer entries than there are rows. With two entries, the first two rows are
    // filled and the others hidden.
    bool filled = begun && status.myIndex >= 0 && i < status.pos.size();
    if (filled) {
      rows_[i]->update(status.myIndex, *status.pos[i]);
    } else {
      rows_[i]->reset();
    }
  }
}

void TournamentBar::presentStrip() {
  const TourneyStatus& status = *currentTourney_;
  bool ranked = status.tourney->phase >= Tourney::RUNNING && status.myIndex >= 0;
  // Without a place, the strip repeats the tournament's name from the panel, so `present` must set
  // `nameLabel_` before it calls this.
  stripPlace_->text(ranked ? "#" + std::to_string(std::int64_t{status.myIndex} + 1) : nameLabel_->text());
  if (!ranked) return stripPrize_->showMoney(*status.tourney->pool);
  // The player's own post may be missing from `pos`. Hiding first prevents the pot or an older
  // prize from staying beside the place.
  stripPrize_->hide();
  for (const auto& post : status.pos) {
    if (post->index == status.myIndex) stripPrize_->showMoney(*post->prize);
  }
}

std::string TournamentBar::criteria() const {
  if (!currentTourney_) return "";
  const auto& context = *currentTourney_->tourney->context;
  return TournamentTypeHandler::getTournamentPoints(*context.type, context.game->id);
}

/// Shows with an arrow whether the player has moved up or down in the ranking.
void TournamentBar::markMove() {
  const TourneyStatus& status = *currentTourney_;
  if (status.myIndex < 0 || status.myIndex >= status.tourney->players) return;
  // The place is stored even if no arrow follows, so a move made while the panel is closed is not
  // shown later.
  int place = status.myIndex + 1, before = std::exchange(myPlace_, place);
  // No arrow appears for the first known place, an unchanged place, the last place of all, or a
  // closed panel. A change from 5 to 3 among 10 players gives an upward arrow; a change from 9 to
  // 10 gives none.
  if (before == 0 || before == place || place == status.tourney->players || !opened()) return;
  // The arrow belongs on the row with the player's own post, which can be any of them. The lower
  // of both sizes keeps the index valid in `rows_` and `pos`.
  for (std::size_t i = 0; i < std::min(rows_.size(), status.pos.size()); ++i) {
    if (status.pos[i]->index == status.myIndex) rows_[i]->showArrow(place < before);
  }
}

void TournamentBar::celebrate() {
  int phase = currentTourney_->tourney->phase;
  // The phase is remembered before anything is played, so further statuses of the same phase stay
  // silent.
  if (std::exchange(greetedPhase_, phase) == phase) return;
  if (phase == Tourney::WARMING_UP) Sounds::ME->playFx(SoundID::TOURNEY_WARMING_UP);
  if (phase == Tourney::COOLING_DOWN) announce(SoundID::TOURNEY_ENDED, SoundID::TOURNEY_ENDED_LOC);
  if (phase != Tourney::RUNNING) return;
  announce(SoundID::TOURNEY_STARTED, SoundID::TOURNEY_STARTED_LOC);
  Hud::ME->triggerTourneyParticles();
}

void TournamentBar::announce(const char* sound, const char* line) {
  Sounds::ME->playFx(sound);
  // The voice follows a second after the sound, under a name by which `reset` can cancel it. Only
  // the pointer `line` is captured, so its text must still exist then.
  delayCall("voice",
            juggler->delayCall({this, [line] { VarloSounds::ME->playVoice(line, {}, 1, {}, true); }}, 1));
}

// --- between two

void TournamentBar::updateTimeBarToStart(double milliseconds) {
  // Times can arrive before the first status or after `hideME` has dropped it.
  if (!currentTourney_) return;
  // A pending start has no time to count down to, so a text replaces the countdown and `showState`
  // empties the bar.
  if (currentTourney_->tourney->pendingStart()) {
    timeBar_->showState("waitRoundStart");
  } else {
    timeBar_->showTime(milliseconds);
  }
}

void TournamentBar::updateTimeBarToFinish(double milliseconds, double fraction) {
  if (!currentTourney_) return;
  if (currentTourney_->tourney->pendingFinish()) {
    timeBar_->showState("waitRoundEnd");
  } else {
    timeBar_->showTime(milliseconds, fraction);
  }
}

void TournamentBar::updatePot(int amount, bool cash) { pot_->showAmount(amount, cash); }

// --- the way to it

void TourneyViewController::notifyTourneyStatus(const Ref<TourneyStatus>& status) {
  if (TournamentBar::ME) TournamentBar::ME->update(status);
}
void TourneyViewController::notifyTourneyTimeToStart(double milliseconds) {
  if (TournamentBar::ME) TournamentBar::ME->updateTimeBarToStart(milliseconds);
}
void TourneyViewController::notifyTourneyTimeToFinish(double milliseconds, double fraction) {
  if (TournamentBar::ME) TournamentBar::ME->updateTimeBarToFinish(milliseconds, fraction);
}
void TourneyViewController::updatePot(int amount, bool cash) {
  if (TournamentBar::ME) TournamentBar::ME->updatePot(amount, cash);
}
void TourneyViewController::compactTourneys(bool on) {
  if (TournamentBar::ME) TournamentBar::ME->crowd(on);
}
void TourneyViewController::hideTourneys() {
  if (Hud::ME) Hud::ME->hideTourneyFooter();
}

// Does not touch the bar itself, but leaves the arrangement to the navigator.
void TourneyViewController::showTourneys() { navigator()->arrange(); }

}  // namespace varlo
