#include "varlo/zavi/kart/kart_race.h"

#include <algorithm>
#include <cmath>

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "platform/core/clock.h"
#include "qorbin/log/errors.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "varlo/features/tourneys/tourney_controller.h"
#include "varlo/games/game_events.h"
#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/kart/anima_end_race.h"
#include "varlo/zavi/kart/choose_kart.h"
#include "varlo/zavi/kart/fireworks.h"
#include "varlo/zavi/kart/header_minimap.h"
#include "varlo/zavi/kart/kart_car.h"
#include "varlo/zavi/kart/kart_roulet.h"
#include "varlo/zavi/kart/race_track.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

namespace {

constexpr int RACE_ROAD_Y = 310;

// The race's emblem (`logo_`) moves and shrinks when other parts of the screen need its place.
Props emblemAt(double y, double scale) { return {{Y, y}, {SCALE, scale}}; }

}  // namespace

void KartRace::draww() { hide(); }

/// Builds the screen at the first race, because most visits to the room have none.
void KartRace::build() {
  int height = Statics::STAGE_HEIGHT;
  // keeps the race's small map away from the bar at the top of the app
  int margin = std::max((height - 1024) / 2, 20 - Statics::CONTENT_Y);
  int top = -margin - Statics::CONTENT_Y;
  layer_ = addComp<TouchableComponent>({{Y, margin}, {ENABLED, true}});

  backdrop_ = layer_->addComp();
  backdrop_->addQuad(768, 2 - top, 0x2C9BEA, {{Y, top}});
  backdrop_->addQuad(768, height + top - 900, 0x1E9BC4, {{Y, 900}});
  scenery_ = backdrop_->addComp<KartMontainRocks>();
  track_ = backdrop_->addComp<RaceTrack>({{Y, RACE_ROAD_Y}});
  const Props ON_ROAD{{SMOOTHING, "bilinear"}, {VISIBLE, false}};
  finishLine_ = layer_->addImage("linha_chegada", ON_ROAD, {{Y, RACE_ROAD_Y + 5}});
  startLine_ = layer_->addImage("linha_chegada", ON_ROAD, {{Y, RACE_ROAD_Y + 5}});
  farFlag_ = layer_->addImage("checkpoint", ON_ROAD, {{SCALE, 0.8}, {Y, RACE_ROAD_Y - 166}});
  car_ = layer_->addComp<KartCar>({{X, 20}, {Y, RACE_ROAD_Y - 20}});
  nearFlag_ = layer_->addImage("checkpoint", ON_ROAD, {{Y, RACE_ROAD_Y - 14}});
  logo_ = layer_->addImage("logo_kart_full", {{SMOOTHING, "trilinear"}, {CENTER_PIVOTS, true}, {X, 384}});
  slot_ = layer_->addComp<KartRoulet>({{X, 9}, {Y, 688}});
  choice_ = layer_->addComp<ChooseKart>({{Y, 56}});
  minimap_ = layer_->addComp<HeaderMinimap>({{Y, 48}});
  fireworks_ = layer_->addComp(make<Fireworks>(Rectangle{100, 100, 700, 300}));
  end_ = layer_->addComp<AnimaEndRace>();
  flash_ = layer_->addQuad(768, height, 0xFFFFFF, {{Y, top}, {ALPHA, 0}});
  flash_->touchable(false);

  track_->animaFlagCallback = {this, &KartRace::animaFlagCallback};
  track_->halted = {this, [this] { playSteps({{3.0, {this, &KartRace::showContratulations}}}); }};
  slot_->boosted = {this, &KartRace::boost};
  minimap_->checkpointPassed = {this, [this] { addFlag(false); }};
  minimap_->completed = {fireworks_.get(), &Fireworks::start};
  minimap_->ended = {this, &KartRace::stopRace};
}

// --- opening and closing

void KartRace::activate(Callback<> endCallback) {
  if (!layer_) build();
  KartBonus::ME->abandon();
  endCallback_ = std::move(endCallback);
  color_ = nullptr;
  active = true;
  TourneyController::ME->makeRoom(true);  // hides the tournament's panel, which would cover the GO button
  scenery_->activate();
  track_->activate();
  backdrop_->alpha(0);
  setDynamics(logo_, emblemAt(300, 0));
  show();
  auto music = [] {
    Sounds::ME->setMusicVolume(0.3);
    Sounds::ME->playMusic(SoundID::KART_LOOP, {}, Sounds::LOOP);
  };
  playSteps({
      {0.0, 1.3, logo_, {{SCALE, 1}}, "easeOutElastic"},
      {1.0, {this, music}},
      {1.4, 1.55, backdrop_, {{ALPHA, 1}}},
      {2.4, 2.6, logo_, emblemAt(756, 0.75), "easeInOutBack"},
      {2.6, {this, &KartRace::offerCars}},
  });
}

void KartRace::deactivate() {
  if (!std::exchange(active, false)) return;
  KartBonus::ME->abandon();
  TourneyController::ME->makeRoom(false);
  stopSteps();
  destroyDelayedCalls();
  juggler->removeTweens(startLine_, logo_);
  scenery_->deactivate();
  track_->deactivate();
  car_->deactivate();
  slot_->deactivate();
  choice_->deactivate();
  minimap_->deactivate();
  end_->deactivate();
  fireworks_->clear();
  removeFlags();
  hide(startLine_);
  flash_->alpha(0);
  Sounds::ME->stopMusic();
  hide();
}

void KartRace::dispose() {
  deactivate();
  Component::dispose();
}

// --- to the start

void KartRace::offerCars() { choice_->activate({this, &KartRace::chooseKartCallback}); }

void KartRace::chooseKartCallback(const KartColor& color) {
  if (color_) return;
  auto now = DeviceClock::ME->steady();
  if (lastChoice_ && now - *lastChoice_ < 5 * Statics::SECOND) {
    Utils::log("lastKartCallbackTime:" + std::to_string(*lastChoice_) + " now:" + std::to_string(now));
    Utils::logError(MorveskError("Double call @ chooseKartCallback"), false);
    return offerCars();
  }
  lastChoice_ = now;
  color_ = &color;
  KartBonus::ME->initiate(color.car);
  car_->activate(color);
  initiateCountdown();
}

void KartRace::initiateCountdown() {
  setDynamics(startLine_, {{X, 310}, {VISIBLE, true}});  // in front of the kart
  juggler->tween(logo_, 0.2, emblemAt(622, 0.42));
  car_->goToStartLine();
  slot_->activate(true, {this, &KartRace::startRace});
  minimap_->activate(KartBonus::ME->getMoneyPartials());
  boostTicks_ = 0;
  delayCall("tick", juggler->repeatCall({this, &KartRace::tick}, 1.0 / RACE_TICKS_PER_SECOND));
}

// --- the race

/// Moves the kart, and then the reels, which can win a boost for it. Keep this order: otherwise boosts would
/// begin earlier, and some players would win more or less money. The race waits while something covers it,
/// because the player cannot press GO then.
void KartRace::tick() {
  if (!navigator()->primaryInFront()) return Sounds::ME->stopFx(SoundID::KART_SLOT);
  minimap_->tick(boostTicks_ > 0);
  if (boostTicks_ > 0 && --boostTicks_ == 0) stopBoost();
  slot_->tick();
}

void KartRace::startRace() {
  scenery_->startRace();
  track_->startRace();
  car_->startRace();
  minimap_->startRace();
}

void KartRace::boost(double seconds) {
  if (startLine_->visible())
    juggler->tween(startLine_, 0.2, {{X, -100}, {ON_COMPLETE, {this, [this] { hide(startLine_); }}}});
  car_->boost();
  track_->boost();
  scenery_->boost();
  boostTicks_ = int(std::lround(seconds * RACE_TICKS_PER_SECOND));
}

void KartRace::stopBoost() {
  car_->stopBoost();
  track_->stopBoost();
  scenery_->stopBoost();
}

void KartRace::addFlag(bool lastFlag) {
  Sounds::ME->playFx(SoundID::KART_CHECKPOINT);
  setDynamics(nearFlag_, {{X, 946}, {VISIBLE, true}});
  setDynamics(farFlag_, {{X, 1066}, {VISIBLE, true}});
  setDynamics(finishLine_, {{X, 975}, {VISIBLE, lastFlag}});
}

void KartRace::animaFlagCallback(double distance) {
  if (!nearFlag_->visible()) return;
  for (const auto& image : {nearFlag_, farFlag_, finishLine_}) image->x(image->x() - distance);
  if (farFlag_->bounds().right() < 0) return removeFlags();
  if (!finishLine_->visible() || finishLine_->x() > 400) return;
  track_->instantStop();
  car_->finishRace();
}

void KartRace::removeFlags() { hide(nearFlag_, farFlag_, finishLine_); }

// --- the end

void KartRace::stopRace(bool won, RacePrize prize) {
  won_ = won;
  prize_ = prize;
  destroyCall("tick");
  scenery_->stopRace(won);
  track_->stopRace(won, car_->boosting);
  car_->stopRace(won);
  slot_->deactivate();
  juggler->tween(logo_, 0.3, emblemAt(756, 0.75));
  if (!won) return;
  VarloGameEvents::ZAVI_KART_WIN.dispatch();
  Sounds::ME->playFx(SoundID::KART_BOOST_BIG);
  addFlag(true);
  playSteps({{2.0, {this, &KartRace::showContratulations}}});
}

void KartRace::showContratulations() {
  Sounds::ME->stopMusic();
  Sounds::ME->playFx(won_ ? SoundID::KART_LONG_END : SoundID::KART_SHORT_END);
  fireworks_->cease();
  playSteps({
      {0.0, 0.15, minimap_, {{ALPHA, 0}}},
      {0.0, 0.15, flash_, {{ALPHA, 1}}},
      {0.15, {this, &KartRace::showEnd}},
      // The prize is shown in a step of its own, so that an error in it does not keep the race from closing.
      {0.15, {this, [] { KartBonus::ME->end(make<ShareBonusIcon>()); }}},
      {0.15, 0.4, flash_, {{ALPHA, 0}}},
      {6.15, {this, [this] { endCallback_(); }}},
  });
}

/// Shows the result of the race. Called while a flash covers the screen, so that the player does not see the
/// parts change.
void KartRace::showEnd() {
  removeFlags();
  minimap_->deactivate();
  track_->instantStop();  // if something has covered the race, the kart has not crossed the finish line yet
  car_->stopUnfinishedRace();
  car_->visible(!won_);
  if (won_) setDynamics(logo_, emblemAt(802, 0.5));
  bool twoRows = prize_.coins > 0 && prize_.cashin > 0;
  // a prize in coins and cash has two rows; hide the race's emblem, because the second row needs its place
  if (twoRows) logo_->scale(0);
  track_->showBeach(twoRows ? RaceTrack::SAND : RaceTrack::PALMS);
  end_->activate(*color_, prize_, won_);
}

}  // namespace varlo::zavi
