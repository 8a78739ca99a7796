/*
 * Moves pieces of money step by step; `walk` returns true when the movement is over. The short
 * rise recycles its piece itself, while the curved flight leaves that to others.
 */
#include "varlo/hud/base/flights/stats_paths.h"

#include <cmath>

#include "domain/context/context.h"
#include "qorbin/log/errors.h"

namespace varlo {

EllipticStatsPath2::EllipticStatsPath2(MoneyInventory inv, Ref<StatObject> sprite)
    : inv_(inv), sprite_(std::move(sprite)) {
  sprite_->show();
}

bool EllipticStatsPath2::walk() {
  // The fade is slight: at frame 10 the alpha is 0.96. It is set back to 1 before recycling,
  // because the piece is used again.
  sprite_->alpha(1 - 0.4 * frameCount_ / 100);
  sprite_->y(sprite_->y() - 15);
  if (frameCount_ < 10) return false;
  sprite_->alpha(1);
  StatObjectsController::ME->recycleStatObject(inv_, sprite_);
  return true;
}

EllipticStatsPath::EllipticStatsPath(Ref<StatObject> sprite, int value, double targetX, double targetY,
                                     double startSpeed, double acceleration)
    : sprite_(std::move(sprite)),
      value_(value),
      target_{targetX, targetY},
      speed_(startSpeed),
      acceleration_(acceleration) {
  if (!sprite_) throw MorveskError("no object");
  if (speed_ == 0 && acceleration_ == 0) speed_ = DEFAULT_START_SPEED, acceleration_ = DEFAULT_ACCELERATION;
  sprite_->show();
  at_ = {sprite_->x(), sprite_->y()};
  // On either side of the target, this sign first pushes the piece down, away from the bar, which
  // bends the path.
  side_ = at_.x > targetX ? -1 : 1;
  // Takes the first step at once. If that already ends the flight, `arrived_` makes the next
  // `walk` finish without moving.
  arrived_ = walk();
}

bool EllipticStatsPath::walk() {
  constexpr double BAR_BOTTOM = 74;
  double distance = std::hypot(at_.x - target_.x, at_.y - target_.y);
  if (arrived_ || distance == 0) return true;

  // Move the banknote or chip to the side as well as towards the counter, so that it flies in a curve.
  double p = (at_.x - target_.x) / distance;
  double q = (at_.y - target_.y) / distance;
  if (VarloContext::ME->mobile()) {
    at_.x -= speed_ * p;
    at_.y -= side_ * speed_ * (at_.x - target_.x) / distance;
  } else {
    at_.x -= q * speed_ * p;
    at_.y -= side_ * speed_ * p;
  }
  double a = target_.x - at_.x, b = target_.y - at_.y;
  if (a == 0 && b == 0) return true;
  at_.x += multiple(a, b) * speed_;
  at_.y += multiple(b, a) * speed_;

  // `at_` keeps the fractions, so rounding for the screen does not add up.
  sprite_->pos(static_cast<int>(at_.x), static_cast<int>(at_.y));
  // The default speeds are 21, 22.8, 24.6 and so on. The minimum of 10 keeps a slowing piece
  // moving.
  speed_ = std::max(10.0, speed_ + acceleration_);
  return at_.y < BAR_BOTTOM;
}

}  // namespace varlo
