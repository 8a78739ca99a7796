/*
 * Lays out the ball rack and shows on it what is drawn and what is offered. `draww` builds the
 * layers, and `setLargeBall` puts the next small ball, still hidden, into the layer where it will
 * fly. Offers light up the tube or the ring, and flags remember this, so that `reset` puts out
 * what was marked as shown and a repeated offer of the tube does nothing.
 */
#include "varlo/zavi/screen/balls/ball_panel.h"

#include <span>

#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/screen/balls/ball_controller.h"
#include "varlo/zavi/screen/balls/big_ball.h"
#include "varlo/zavi/screen/balls/curtain.h"
#include "varlo/zavi/screen/balls/sun_panel.h"
#include "varlo/zavi/session/zavi_engine.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

namespace {

using Places = std::span<const Ref<BallSilhouette>>;

void fadeTo(const Ref<DisplayObject>& object, double alpha, double seconds, double delay = 0,
            std::string_view transition = "linear") {
  // Drop the running tweens first, so that an older fade or a pending reset from `putOut` does not
  // act on the object later.
  juggler->removeTweens(object);
  MTween->to(object, seconds, {{ALPHA, alpha}, {DELAY, delay}}, transition, true);
}

/// Fades in the places for extra balls. `coming` has the next balls if a power-up lets the player see their
/// colours. Otherwise it is empty.
void lightUp(Places places, const std::vector<ExtraSilhouette>& coming) {
  for (std::size_t k = 0; k < places.size(); ++k) {
    places[k]->reset();
    // `coming` starts with the next ball, which flies to the last place: in the tube, place 5 at
    // the top gets entry 0. The colour is raised by 1 because state 0 means PLAIN.
    if (!coming.empty()) places[k]->state(coming.at(places.size() - 1 - k).color + 1);
    places[k]->alpha(0);
    fadeTo(places[k], 1, 0.5, 0.05 * k);
  }
}

/// Fades out the places for extra balls in half a second. Their colours and stars disappear earlier, after
/// `plainAfter` seconds.
void putOut(Places places, double plainAfter) {
  for (std::size_t k = 0; k < places.size(); ++k) {
    fadeTo(places[k], 0, 0.5, 0.02 * k);
    // Add this after `fadeTo`, which would remove it together with the other tweens.
    MTween->to(places[k], plainAfter, {{ON_COMPLETE, {places[k].get(), &BallSilhouette::reset}}}, "linear",
               true);
  }
}

}  // namespace

Point BallPanel::ringPlace(int place) {
  constexpr double RADIUS = 39;
  constexpr std::array<Point, RING_PLACES> PLACES{{{RADIUS, 0}, {0, RADIUS}, {-RADIUS, 0}, {0, -RADIUS}}};
  return PLACES.at(static_cast<std::size_t>(place));
}

// --- what is on it

void BallPanel::draww() {
  double tubeFoot = Picture("contextras1").texture()->height(), lowestPlace = tubeFoot - 38;
  drawTrays(tubeFoot);
  bgExtra_ = addImage("contextras1", {{CENTER_PIVOT_X, true}, {ALPHA, 0.5}});
  bgExtraBorder_ = addImage("contextras2", {{CENTER_PIVOT_X, true}, {X, -1}, {Y, -6}, {ALPHA, 0}});
  drawPlaces(lowestPlace);

  // Children added later lie in front: the balls cover the places, the large ball covers the balls
  // in the layers before it, and the curtain covers the large ball.
  Props middle{{Y, CENTER_Y}};
  ballsRightContainer_ = addComp(middle);
  ballsLeftContainer_ = addComp(middle);
  tempBallsContainer_ = addComp(middle);
  extrasContainer_ = addComp({{X, -2}, {Y, lowestPlace}});
  superExtrasContainer_ = addComp(middle);
  bigBall = addComp<BigBall>(middle, {{VISIBLE, false}});
  curtain = addComp<CurtainBallBingo>({{CENTER_PIVOTS, true}, {VISIBLE, false}}, middle);
  curtain->dropCallback = {this, [this] { bigBall->showDigits(true); }};
  sun = addComp<SunPanel>(middle);

  for (int number = 1; number <= ZaviStatics::NUMBERS; ++number) {
    availableBalls.push_back(make<Ball>(number));
    availableBalls.back()->draw();
  }
}

void BallPanel::drawTrays(double top) {
  auto left = addImage("contnormball", {{Y, top - 5}});
  left->x(-left->width() - 32);
  // The right tray is the left one mirrored around x = 0. With a width of 300, the left one spans
  // -332 to -32 and the right one 32 to 332.
  addImage("contnormball", {{SCALE_X, -1}, {X, -left->x()}, {Y, left->y()}});
  addImage("contshowtball", {{CENTER_PIVOT_X, true}, {Y, top}});
  for (int x : {-106, 106}) {
    Props mark{{CENTER_PIVOTS, true}, {X, x}, {Y, 347}};
    plusOff_.push_back(addImage("plusoff", mark));
    plusOn_.push_back(addImage("plusball", mark, {{ALPHA, 0}}));
  }
}

void BallPanel::drawPlaces(double lowest) {
  for (int k = 0; auto& place : extraBallSilhouettes) {
    // Place 0 is the lowest, and place 5 is 5 * 49 = 245 higher. `BallPath::shootExtra` computes
    // the same heights relative to `extrasContainer_`.
    place = addComp<BallSilhouette>({{X, -2}, {Y, lowest - TUBE_STEP * k++}, {ALPHA, 0}});
  }
  for (int k = 0; auto& place : superBallSilhouettes) {
    Point at = ringPlace(k++);
    place = addComp<BallSilhouette>({{X, at.x}, {Y, CENTER_Y + at.y}, {ALPHA, 0}});
  }
}

// --- balls

void BallPanel::setLargeBall(int number, bool extra, bool sExtra) {
  bigBall->number(number);
  show(bigBall);
  // BLANK has no small ball: `ball(-1)` would throw.
  if (number == BigBall::BLANK) return;

  const auto& next = ball(number);
  const auto& tray = balls.size() % 2 ? ballsRightContainer_ : ballsLeftContainer_;
  const auto& layer = sExtra ? superExtrasContainer_ : extra ? extrasContainer_ : tempBallsContainer_;
  layer->addChild(next);
  // Extra balls stay in the layer in which they fly. Default balls change from the temporary layer
  // to a tray in `Ball::settle`.
  next->futureContainer = (extra ? layer : tray).get();
  next->dress();
  next->hide();
  // Do not add a ball twice. This function is called again when a ball that was hidden behind a curtain is
  // uncovered.
  if (balls.empty() || balls.back() != next) balls.push_back(next);
}

void BallPanel::setRadovBall(int number) {
  bigBall->setSpecialNumber(number);
  // The small ball changes its look only in `dress`, so the pick must come before `setLargeBall`
  // is called for this number.
  ball(number)->pick();
}

// --- offers

void BallPanel::enableExtra(const Round& round) {
  if (std::exchange(tubeShown_, true)) return;
  bool revealed = round.bonus() == ExtraSilhouetteBonus;
  lightUp(extraBallSilhouettes, revealed ? round.getExtraSilhouettes() : std::vector<ExtraSilhouette>{});
  for (std::size_t ball = 0; ball < TUBE_PLACES; ++ball) {
    const auto& price = round.extraStakes()[ball];
    // Set the stars after `lightUp`, which clears them. Ball 0 belongs to the top place, 5. A
    // missing price gives no star.
    extraBallSilhouettes[TUBE_PLACES - 1 - ball]->free(price && price->nil());
  }
  fadeTo(bgExtra_, 1, 0.5);
  fadeTo(bgExtraBorder_, 1, 0.3, 0.2);
  // Do not use `fadeTo` here, because it would remove the fade-in that has just been added.
  MTween->fadeOut(bgExtraBorder_, 0.3, 0.8, "linear", true);
  hide(bigBall);
  enableSunExtraAnim();
}

void BallPanel::enableSuperExtra(const Round& round) {
  bool revealed = round.bonus() == ExtraSilhouetteBonus;
  lightUp(superBallSilhouettes, revealed ? round.getSuperExtraSilhouettes() : std::vector<ExtraSilhouette>{});
  // Marking the tube too makes later calls of `enableExtra` return at once until `reset`.
  tubeShown_ = ringShown_ = true;
  enableSunSuperAnim();
}

void BallPanel::setExtraPrice(bool superJustEnabled, bool isSuper, StatsMoney extraStake,
                              const Callback<>& callback) {
  const auto& request = ZaviEngine::ME->newRound;
  if (request && request->freeSpin && extraStake.coinsOnly()) extraStake.clear();
  PRICE_OFFERED.dispatch(extraStake, isSuper);
  if (isSuper) hide(bigBall);

  bool firstExtra = !std::exchange(extraAnnounced_, true);
  // For the offers extra, extra, super, super, the sound plays at the first and the third, unless
  // `superJustEnabled` asks for it again. A super offer sets both flags.
  bool firstSuper = isSuper && !std::exchange(superAnnounced_, true);
  if (firstExtra || firstSuper || superJustEnabled)
    Sounds::ME->playFx(isSuper ? SoundID::SUPER_EXTRA_BALL_ACTIVATED : SoundID::EXTRA_BALL_ACTIVATED);
  callback();
}

void BallPanel::lightPlusMarks(bool on) {
  if (std::exchange(plusLit_, on) == on) return;
  for (const auto& mark : on ? plusOn_ : plusOff_) fadeTo(mark, 1, 0.3, 0, "easeOutExpo");
  for (const auto& mark : on ? plusOff_ : plusOn_) fadeTo(mark, 0, 0.3);
}

void BallPanel::reset() {
  extraAnnounced_ = superAnnounced_ = false;
  if (std::exchange(tubeShown_, false)) {
    putOut(extraBallSilhouettes, 0.12);
    fadeTo(bgExtra_, 0.5, 0.5);
    fadeTo(bgExtraBorder_, 0, 0.2);
  }
  if (std::exchange(ringShown_, false)) putOut(superBallSilhouettes, 0.08);
  // This forgets the picks, but a ball keeps its special look until the next `dress`.
  for (const auto& each : availableBalls) each->reset();
}

// --- the sun

void BallPanel::enableSunAnimation() {
  hide(bigBall);
  if (BallController::ME) {
    // The controller's `reset` fades out the balls and then calls the panel's `reset` itself.
    BallController::ME->reset();
  } else {
    reset();
  }
  show(sun);
  sun->animateIddleSun();
}

void BallPanel::enableSunExtraAnim() {
  show(sun);
  sun->animateExtraBallSun();
}

void BallPanel::enableSunSuperAnim() {
  show(sun);
  sun->animateSuperSun();
}

void BallPanel::disableSunAnimation() { hide(sun); }

void BallPanel::dispose() {
  // Balls that were never on the screen have no parent that would dispose of them, so it is done here for all
  // balls.
  for (const auto& each : availableBalls) each->dispose();
  Component::dispose();
}

}  // namespace varlo::zavi
