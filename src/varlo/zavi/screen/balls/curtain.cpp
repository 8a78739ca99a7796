#include "varlo/zavi/screen/balls/curtain.h"

#include "varlo/zavi/common/particle.h"
#include "varlo/zavi/common/sounds.h"
#include "view/animation/frame_clip.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

void CurtainBallBingo::draww() {
  Props centred{{CENTER_PIVOTS, true}};
  auto cloth = addComp();
  auto support = addImage("cortinasuporte", centred);
  double middle = support->width() / 2, rodY = support->height() / 2 + 4;
  apply(*support, {{X, middle}, {Y, rodY}});
  roller_ = addImage("cortinarolo", centred, {{X, middle}, {Y, rodY}, {SCALE_Y, 0.4}});

  drop_ = cloth->addMovie("cortinabola", centred, {{X, middle}});
  still_ = cloth->addImage("cortinabola0020", centred, {{X, middle}, {VISIBLE, false}});
  closedY_ = still_->height() / 2 + roller_->height();
  drop_->y(closedY_);
  still_->y(closedY_);
  PRESS.listen({this, &CurtainBallBingo::rollCurtain});
  // show only the part of the cloth below the roller; the rest is rolled up
  cloth->clipRect({0, rodY - 4, support->width(), still_->height() + 20});
  sparks_ = make<ZaviParticle>("explosion", this, static_cast<int>(middle), static_cast<int>(closedY_));
}

void CurtainBallBingo::activate(bool automatic) {
  deactivate();
  automatic_ = automatic;
  count_ = 1;
  roller_->scaleY(0.4);
  still_->y(closedY_);
  hide(still_);
  show();
  if (!automatic) {
    sparks_->start(0.4);
    Sounds::ME->playFx(SoundID::PEEL);
    Sounds::ME->playFx(SoundID::HEART_BEAT);
  }
  drop_->fps(automatic ? 60 : 42);
  playAnima(drop_, 1, {this, &CurtainBallBingo::onDropped});
}

void CurtainBallBingo::deactivate() {
  stop(drop_);
  stopSteps();
  disable();
  hide();
}

void CurtainBallBingo::onDropped() {
  show(still_);
  dropCallback();
  if (automatic_) return rollUp();
  enable();
  lift(0.5, 1, peekY(), 0.6, "easeInOutCubic");
}

void CurtainBallBingo::rollCurtain() {
  if (!enabled()) return;  // ignore presses until the curtain has dropped in front of the ball
  if (++count_ == STEPS) {
    disable();
    return lift(0, 0.2, openY(), 1, "linear", {this, &CurtainBallBingo::onOpened});
  }
  // Each press by the player raises the curtain in front of the ball a little. Compute its height from the
  // number of presses, because the curtain may still be moving after the last press.
  int presses = count_ - 1;
  lift(0, 0.3, peekY() - 10 * presses, 0.6 + 0.01 * presses, "easeOutElastic");
  rollCallback();
}

void CurtainBallBingo::lift(double from, double to, double y, double roll, std::string_view transition,
                            Callback<> then) {
  playSteps({{from, to, still_, {{Y, y}}, transition},
             {from, to, roller_, {{SCALE_Y, roll}}, transition},
             {to, std::move(then)}});
}

void CurtainBallBingo::rollUp() {
  constexpr double SLOWS = 0.3, OPENS = SPEED + 0.6, OPEN = OPENS + 0.2;
  Sounds::ME->playFx(SoundID::PEEL_AUTOMATIC);
  playSteps({{0, SLOWS, still_, {{Y, peekY() + 30}}, "easeInOutCubic"},
             {0, SLOWS, roller_, {{SCALE_Y, 0.6}}, "easeInOutCubic"},
             {SLOWS, OPENS, still_, {{Y, 0}}},
             {SLOWS, OPENS, roller_, {{SCALE_Y, 0.8}}},
             {OPENS, OPEN, still_, {{Y, openY()}}},
             {OPENS, OPEN, roller_, {{SCALE_Y, 1}}},
             {OPEN, {this, &CurtainBallBingo::onOpened}}});
}

void CurtainBallBingo::onOpened() {
  if (automatic_) Sounds::ME->stopFx(SoundID::PEEL_AUTOMATIC);
  if (rollCallback) {
    rollCallback();
  } else {
    deactivate();
  }
}

void CurtainBallBingo::dispose() {
  sparks_.reset();
  TouchableComponent::dispose();
}

}  // namespace varlo::zavi
