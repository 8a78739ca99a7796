#pragma once

#include "varlo/hud/base/flights/stat_objects.h"
#include "view/animation/path.h"

namespace varlo {

/// Lets a piece of money rise a little and disappear.
class EllipticStatsPath2 : public Path {
 public:
  EllipticStatsPath2(MoneyInventory inv, Ref<StatObject> sprite);

 protected:
  bool walk() override;

 private:
  MoneyInventory inv_;
  Ref<StatObject> sprite_;
};

/// The flight of a banknote or chip, which stands for a part of a prize.
class AbstractStatsPath {
 public:
  virtual ~AbstractStatsPath() = default;
  virtual const Ref<StatObject>& object() const = 0;
  virtual int value() const = 0;
};

/// Lets a banknote or chip fly towards a target in a curve, faster and faster. The flight also ends when the
/// piece reaches the bar at the top of the screen.
class EllipticStatsPath : public Path, public AbstractStatsPath {
 public:
  static constexpr double DEFAULT_START_SPEED = 21;
  static constexpr double DEFAULT_ACCELERATION = 1.8;

  /// `sprite` is the banknote or chip, and `value` its part of the prize. If `startSpeed` and `acceleration`
  /// are both 0, the defaults are used.
  EllipticStatsPath(Ref<StatObject> sprite, int value, double targetX, double targetY, double startSpeed = 0,
                    double acceleration = 0);

  const Ref<StatObject>& object() const override { return sprite_; }
  int value() const override { return value_; }

 protected:
  bool walk() final;

 private:
  Ref<StatObject> sprite_;
  int value_;
  Point at_;
  Point target_;
  int side_ = 1;  ///< side of the curve
  double speed_;
  double acceleration_;
  bool arrived_ = false;
};

}  // namespace varlo
