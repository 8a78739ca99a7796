/*
 * Pays out a new level and plays the machine that shows its prizes. `request` opens the screen
 * with a ticket, `createComp` checks the ticket, and the controller's `start` raises the level and
 * books the prizes of the open slots as locked money. The screen then goes from `runSlots` and
 * `endRun` to `collect` and `finish`, whose event makes the controller close it. The money leaves
 * `locked_` once, in `collect` or else in `dispose`. Experience is held from the making of the
 * ticket until the controller's `dispose`, or until an unused ticket is destroyed.
 */
#include "varlo/hud/rewards/level/level_up_screen.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "domain/money/xp_listener.h"
#include "domain/navigation/carry.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "domain/varlo_statics.h"
#include "qorbin/log/tried.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/collect_button.h"
#include "varlo/components/lettering.h"
#include "varlo/components/money_motion.h"
#include "varlo/features/autoplay/auto_play_controller.h"
#include "varlo/features/vip/vip_levels.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/games/game_events.h"
#include "varlo/games/levels.h"
#include "varlo/games/stats_actions.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/missions/mission_notifications.h"
#include "varlo/hud/rewards/level/level_up_pieces.h"
#include "varlo/navigation/screens.h"
#include "view/sounds/sounds.h"

namespace varlo {

namespace {

constexpr double MUSIC_VOLUME = 0.6;
constexpr int FREE_SLOTS = 3;

void holdExperience(bool on) {
  auto* stats = MainStats::ME.peek();
  if (stats && stats->xpListener) stats->xpListener->calledLevelUp = on;
}

/// Must be in the carry of the level-up screen, so that no link can open that screen. Until the screen has
/// closed, the player gets no further experience. Otherwise he would reach the same level twice.
struct LevelUpTicket : Object {
  LevelUpTicket() { holdExperience(true); }
  // Lets experience count again if no screen has taken the ticket. Once one has,
  // `LevelUpScreenController::dispose` does it instead, so that the end of the ticket cannot lift
  // the hold while the screen is open.
  ~LevelUpTicket() override {
    if (!used) holdExperience(false);
  }
  /// the player who has reached the level; if another one signs in before the screen opens, that one must not
  /// get the prizes
  const int player = PlayerInfo::ME->pid();
  bool used = false;
};

}  // namespace

// --- the screen

int LevelUpScreen::openSlots() { return std::min(TOTAL_SLOTS, FREE_SLOTS + VipStatus2::now().stars); }

void LevelUpScreen::draww() {
  background_ = addImage("levelpopup05", Lettering::around(384, 380), {{VISIBLE, false}});
  auto window = addComp();
  // Cuts off the panel while it slides in from below: it starts at y 625, and nothing of it shows
  // beyond 752.
  window->clipRect({0, 0, static_cast<double>(Statics::TOTAL_W), 752});
  panel_ = window->addComp({{VISIBLE, false}});
  seagull_ = panel_->addComp<SeagullLandsOnLever>({{X, MIDDLE - 473}});
  panel_->addImage("levelupmachine", Lettering::around(MIDDLE, 436));
  panel_->addImage("placa", Lettering::around(MIDDLE, 146));
  panel_->addText(360, 70, Dictio::upper("levelup"), Fonts::BOOGALOO, Lettering::line(58, Lettering::ON_RED),
                  Lettering::around(MIDDLE, 108));
  panel_->addText(90, 60, "KM", Fonts::BOOGALOO, Lettering::line(44, {0xFFE27A, Lettering::ON_RED.edge}),
                  Lettering::around(MIDDLE + 108, 180));
  for (int x : {-98, -34, 30}) {
    digits_.push_back(panel_->addText(56, 68, "0", Fonts::BOOGALOO, Lettering::line(58, Lettering::DARK),
                                      Lettering::around(MIDDLE + x, 178)));
  }

  for (int i = 0; i < TOTAL_SLOTS; ++i) {
    const int x = MIDDLE + 168 * (i % 3 - 1), y = i < FREE_SLOTS ? 345 : 527;
    auto slot = slots_.emplace_back(panel_->addComp(make<LevelUpSlot>(i + 1), {{X, x}, {Y, y}}));
    if (i >= FREE_SLOTS) slot->setVip();
    // With 1 star, 4 slots are open. The fifth (i = 4) then shows the lock of VIP level 2, because
    // i + 1 - FREE_SLOTS is 2.
    if (i < openSlots()) continue;
    slot->setLocked();
    auto lock = panel_->addImage(VipLevel::of(i + 1 - FREE_SLOTS).lock, Lettering::around(x + 46, y - 50));
    lock->scale(66 / lock->height());
  }

  collect_ = addComp<CollectButton>({{NAME, "collect"}, {VISIBLE, false}, {X, MIDDLE - 140}, {Y, 652}},
                                    {{RELEASE, {this, &LevelUpScreen::collect}}});
  collect_->disable();
  hand_ = addComp<HandPointer>({{X, MIDDLE - 96}, {Y, 700}, {TOUCHABLE, false}});
  flight_ = addComp<MotionMoney3d>();
}

void LevelUpScreen::start(int level, const std::vector<Ref<StatsMoney>>& prizes, const StatsMoney& paid) {
  // Kept until it is collected, so that `dispose` can unlock it if the screen closes early.
  locked_ = paid;
  showLevel(level);
  for (std::size_t i = 0; i < std::min(prizes.size(), slots_.size()); ++i) {
    // `update` throws for an empty prize. Each call is wrapped by itself, so that the other slots
    // still get theirs.
    tried([&] { slots_[i]->update(*prizes[i]); });
  }
  // The slots start 1 second after the seagull by the clock, not by a signal from the lever. A
  // change to one of these times has to consider the other.
  playSteps({
      {0.5, background_, {{VISIBLE, true}, {SCALE_Y, 0}}},
      {0.5, 0.9, background_, {{SCALE_Y, 1}}, "easeOutBack"},
      {0.9, panel_, {{VISIBLE, true}, {Y, 625}}},
      {0.9, 1.2, panel_, {{Y, -25}}},
      {1.2, 1.3, panel_, {{Y, 0}}},
      {1.3, {seagull_.get(), &SeagullLandsOnLever::playAnimation}},
      {2.3, {this, &LevelUpScreen::runSlots}},
  });
}

/// The sign has a sheet for each of three digits. A longer number gets one wide sheet that covers them.
void LevelUpScreen::showLevel(int level) {
  const auto number = TextUtils::formatWithHeadingZeros(level, static_cast<int>(digits_.size()));
  // Level 7 gives "007" and fits the three sheets; level 1000 gives four characters and takes the
  // wide one.
  if (number.size() == digits_.size()) {
    for (std::size_t i = 0; i < digits_.size(); ++i) digits_[i]->text(number.substr(i, 1));
    return;
  }
  // Spans x 330 to 514, just like the three digits: their middles are at 358, 422 and 486, and
  // each is 56 wide.
  panel_->addObject(RoundQuad::drawRoundQuad(184, 64, 10, 0xFFF6DF), {{X, MIDDLE - 126}, {Y, 147}});
  panel_->addText(176, 68, number, Fonts::BOOGALOO, Lettering::line(58, Lettering::DARK),
                  Lettering::around(MIDDLE - 34, 178));
}

void LevelUpScreen::runSlots() {
  const double spinning = TOTAL_SLOTS * slots_.front()->getSpinDuration();
  for (const auto& slot : slots_) slot->spin();
  for (int i = 0; i < openSlots(); ++i) delayCall2({slots_[i].get(), &LevelUpSlot::blink}, spinning + 1);
  delayCall2({this, &LevelUpScreen::endRun}, spinning + 2);
}

void LevelUpScreen::endRun() {
  const bool autoPlay = AutoPlayController::ME->autoPlay();
  Sounds::ME->setMusicVolume(MUSIC_VOLUME);
  // Without a press, `collect` comes after 10 seconds. In autoplay it comes after 1 second, and
  // neither the button nor the hand is shown.
  delayCall("autoCollect", juggler->delayCall({this, &LevelUpScreen::collect},
                                              autoPlay ? TIME_TO_AUTO_PLAY_COLLECT : TIME_TO_COLLECT));
  if (autoPlay) return;
  collect_->enable();
  setDynamics(collect_, {{VISIBLE, true}, {ALPHA, 0}});
  MTween->fadeIn(collect_, 0.3, 0, "linear", true);
  delayCall("showHandPointer",
            juggler->delayCall({this, [this] { hand_->working(true); }}, TIME_TO_SHOW_HAND_POINTER));
}

void LevelUpScreen::collect() {
  // The button and the timer both lead here. Stopping both first keeps the other one from
  // collecting again, and keeps the hand from appearing late.
  collect_->disable();
  destroyCall("showHandPointer");
  destroyCall("autoCollect");
  hand_->working(false);
  if (locked_.nil()) return finish();
  // `locked_` is emptied before the flight starts, so that `dispose` does not unlock the same
  // money again.
  flight_->playMotion(std::exchange(locked_, {}), {this, &LevelUpScreen::finish});
}

void LevelUpScreen::finish() {
  for (const auto& slot : slots_) slot->reset();
  RELEASE_INTENT.dispatch();
}

void LevelUpScreen::dispose() {
  if (auto rest = std::exchange(locked_, {}); !rest.nil() && hud()) hud()->unlockRest("LevelUpScreen", rest);
  TouchableComponent::dispose();
}

// --- the controller

void LevelUpScreenController::request() {
  Screens::ME->LEVEL_UP.trigger(make<Invocation>()->setBgAlpha(0.8), {make<LevelUpTicket>()});
}

Ref<DisplayObject> LevelUpScreenController::createComp(const Value::List& carry) {
  auto ticket = Carry(carry).object<LevelUpTicket>(0);
  // A ticket is good for one start. Without this check, opening the screen again with the same
  // carry would pay for another level.
  if (ticket->used || ticket->player != PlayerInfo::ME->pid()) throw WrongCarry(0, "level that is owed");
  // The round that brings the new level often counts for a mission too. Keep the page's title below the
  // mission's banner.
  constexpr int BANNER_END = MissionNotifications::SHOWN_Y + MissionNotifications::HEIGHT, TITLE = 70;
  int top = static_cast<int>(BANNER_END * VarloStatics::SCALE_MIRSOLEN()) - TITLE;
  return Component::createComp<LevelUpScreen>({{Y, VarloContext::ME->mobile() ? top : Statics::CONTENT_Y}});
}

void LevelUpScreenController::start(const Value::List& carry) {
  DynamicScreenController::start(carry);
  // Set before the level is raised, so that this ticket cannot raise it a second time.
  Carry(carry).object<LevelUpTicket>(0)->used = true;
  music_ = Sounds::ME->getCurrentMusicId();
  Sounds::ME->stopMusic();

  auto& stats = *MainStats::ME;
  stats.xp(0);
  stats.level(stats.level() + 1);
  // Without a table or a record there are no prizes. `paid` then stays empty, and the screen
  // closes without a flight of money.
  auto record = LevelTable::ME ? LevelTable::ME->getCurrentLevel() : nullptr;
  auto prizes = record ? record->list : std::vector<Ref<StatsMoney>>();
  StatsMoney paid;
  // Prizes belong to slots by position: with 6 prizes and 4 open slots, the first 4 are paid.
  for (int i = 0; i < std::min<int>(LevelUpScreen::openSlots(), std::ssize(prizes)); ++i)
    paid.add(*prizes[i]);
  // The screen gets the same `paid` below, because what it unlocks later must match what is locked
  // here.
  hud()->addLockedMoney(&VarloStatsAction::LOGIN_LEVELUP, paid);

  auto screen = comp<LevelUpScreen>();
  screen->RELEASE_INTENT.listen({this, &LevelUpScreenController::onReleaseIntent});
  screen->start(stats.level(), prizes, paid);
  if (record) tried([&] { VarloGameEvents::KM_UPGRADE.dispatch(record); });
  Hud::ME->levelUp(stats.level());
}

/// Closes the screen, even if another page covers it.
void LevelUpScreenController::onReleaseIntent() { navigator()->releaseSecondary(&Screens::ME->LEVEL_UP); }

void LevelUpScreenController::dispose() {
  holdExperience(false);
  auto& sounds = *Sounds::ME;
  // The exchange keeps a second call from starting the music again. The volume goes to 0 first, so
  // that the music comes back from silence when it is raised below.
  if (auto music = std::exchange(music_, ""); !music.empty()) {
    sounds.returnToMusic(music);
    sounds.setMusicVolume(0);
  }
  sounds.setMusicVolume(MUSIC_VOLUME, 1);
  if (Hud::ME) Hud::ME->updateXP(false);
  DynamicScreenController::dispose();
}

}  // namespace varlo
