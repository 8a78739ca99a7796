#include "varlo/components/money_motion.h"

#include <cmath>
#include <numbers>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "platform/core/random.h"
#include "qorbin/log/utils.h"
#include "qorbin/statics.h"
#include "view/gpu_view_utils.h"
#include "view/sounds/sounds.h"

namespace varlo {

// --- the flight

namespace {

constexpr double COLLECT_AT = 1;        // seconds until the first piece reaches its counter
constexpr double APPROACH = 0.55;       // seconds that a piece takes from the cloud to the counter
constexpr Point CASH_COUNTER{132, 40};  // on the stage
constexpr Point COINS_COUNTER{322, 40};
constexpr int PIECES[] = {14, 30, 52};

double random(double from, double to) { return from + Random::ME->next() * (to - from); }

}  // namespace

struct MoneyParticle3D::Piece {
  Ref<MorveskImage> image;
  Point speed;    ///< at the burst, in units a second
  double depth;   ///< how near it comes: 1 is the plane of the screen
  double spin;    ///< turns about its own axis, radians a second
  double tilt;    ///< turns in the plane
  double leaves;  ///< when it sets out for the counter
};

MoneyParticle3D::MoneyParticle3D(std::string flight)
    : size_(flight.back() - '0'), cash_(flight.starts_with("green")) {
  if (size_ < 1 || size_ > 3) throw MorveskError("particle " + flight + " does not exist");
}
MoneyParticle3D::~MoneyParticle3D() = default;

void MoneyParticle3D::draww() {
  touchable(false);
  int count = PIECES[size_ - 1];
  for (int i = 0; i < count; ++i) {
    double angle = random(-1.1, 0.1) * std::numbers::pi;  // to all sides, hardly downwards
    double force = random(350, 1100);
    double last = size_ - APPROACH;  // the last piece arrives at the very end
    auto image = addImage(cash_ ? "cashin106_sk" : "fichad92_sk",
                          {{SMOOTHING, "bilinear"}, {CENTER_PIVOTS, true}, {VISIBLE, false}});
    pieces_.push_back(
        {.image = image,
         .speed = {std::cos(angle) * force, std::sin(angle) * force},
         .depth = random(0.7, 1.6),
         .spin = random(4, 11),
         .tilt = random(-2.5, 2.5),
         .leaves = COLLECT_AT - APPROACH + last * i / std::max(count - 1, 1) + (size_ > 1 ? 0 : 0.1)});
  }
}

void MoneyParticle3D::start() {
  draw();
  particleUpdated = particleEnded = false;
  time_ = 0;
  juggler->add(*this);
}

/// A piece shoots off, slows down and sinks a little; from the moment it leaves the cloud it is drawn to the
/// counter.
void MoneyParticle3D::place(const Piece& piece) {
  constexpr double drag = 2.4, sinking = 45;
  auto& image = *piece.image;
  double t = std::min(time_, piece.leaves);
  double reach = (1 - std::exp(-drag * t)) / drag;
  Point cloud{piece.speed.x * reach, piece.speed.y * reach + sinking * t * t};
  double way = std::clamp((time_ - piece.leaves) / APPROACH, 0.0, 1.0);
  Point counter = globalToLocal(cash_ ? CASH_COUNTER : COINS_COUNTER);
  double pull = way * way;
  double grown = std::min(time_ / 0.25, 1.0) * (1 + (piece.depth - 1) * std::min(time_, 1.0));
  double size = 0.75 * grown * (1 - pull) + 0.4 * pull;
  image.visible(way < 1);
  image.x(cloud.x + (counter.x - cloud.x) * pull);
  image.y(cloud.y + (counter.y - cloud.y) * pull - 60 * std::sin(way * std::numbers::pi));
  image.scaleX(size);
  image.scaleY(size * std::cos(piece.spin * time_));
  image.rotation(piece.tilt * time_ * (1 - pull));
}

void MoneyParticle3D::advanceTime(double seconds) {
  time_ += seconds;
  for (const auto& piece : pieces_) place(piece);
  if (time_ >= COLLECT_AT && !std::exchange(particleUpdated, true)) MOTION_UPDATE.dispatch();
  if (time_ >= COLLECT_AT + size_ && !std::exchange(particleEnded, true)) {
    juggler->remove(this);
    MOTION_END.dispatch();
  }
}

// --- the collect

namespace {

struct Tier {
  int size;
  double secondsPerStep;
  double seconds;
};
constexpr Tier tiers[] = {{1, 0.08, 1}, {2, 0.06, 2}, {3, 0.04, 3}};

// Only what lies in the middle band, or in the top one, flies in a greater crowd.
int cashTier(int cash) { return cash >= 21 && cash <= 110 ? 1 : cash >= 300 ? 2 : 0; }
int coinsTier(int coins) { return coins >= 991 && coins <= 2299 ? 1 : coins > 5900 ? 2 : 0; }

}  // namespace

void MotionMoney3d::draww() {
  auto container = addComp({{X, Statics::STAGE_WIDTH / 2}, {Y, 440}});
  iconHolder_ = container->addComp();
}

void MotionMoney3d::setItem(const Ref<DisplayObject>& icon) {
  iconHolder_->removeChildren(0, -1, true);
  iconHolder_->pos(0, 0);
  iconHolder_->scale(1);
  GpuViewUtils::centerPivots(*iconHolder_);
  if (icon) {
    iconHolder_->addChild(icon);
    icon->x(-std::floor(icon->width() / 2));
    icon->y(-std::floor(icon->height() / 2));
  }
  iconHolder_->scale(0.4);
  iconHolder_->show();
}

std::vector<int> MotionMoney3d::split(int amount, int steps) {
  std::vector<int> parts(static_cast<std::size_t>(steps), amount / steps);
  for (int i = 0; i < amount % steps; ++i) ++parts[static_cast<std::size_t>(i)];
  return parts;
}

void MotionMoney3d::addParticle3D(Kind& kind, const char* name, int tier) {
  const auto& [size, secondsPerStep, seconds] = tiers[tier];
  kind.secondsPerStep = secondsPerStep;
  kind.steps = static_cast<int>(seconds / secondsPerStep);
  kind.particles =
      addComp(make<MoneyParticle3D>(name + std::to_string(size)), {{X, Statics::STAGE_WIDTH / 2}, {Y, 440}});
  kind.particles->MOTION_UPDATE.listen({this, &MotionMoney3d::onUpdate});
  kind.particles->MOTION_END.listen({this, &MotionMoney3d::onEnd});
}

void MotionMoney3d::playMotion(const StatsMoney& money, Callback<> callback) {
  reset();
  if (money.nil())
    throw MorveskError("invalid: " + numberToText(money.cash) + "/" + numberToText(money.coins));
  money_ = money;
  callback_ = std::move(callback);
  playing_ = true;
  counted_ = false;
  if (money.hasCash()) addParticle3D(cash_, "green0", cashTier(money.cash));
  if (money.hasCoin()) addParticle3D(coins_, "chip0", coinsTier(money.coins));

  if (iconHolder_->numChildren() > 0) {
    playSteps({{0.0, 0.3, iconHolder_, {{SCALE, 1.4}}, "easeInOutExpo"},
               {0.7, 0.9, iconHolder_, {{SCALE, 0.9}}, "easeOutCubic"},
               {0.9, iconHolder_, {{VISIBLE, false}}}});
  }
  if (cash_.particles) cash_.particles->start();
  if (coins_.particles) {
    auto chips = coins_.particles.get();
    delayCall("coins",
              juggler->delayCall({chips, &MoneyParticle3D::start}, money.cashAndCoins() ? 0.5 : 0.01));
  }
  Sounds::ME->playFx("mirsolen_buy_melody", {}, 1, Sounds::SOUND_TRANSFORM_VOLUME_50);
}

void MotionMoney3d::onUpdate() {
  bool waits = (cash_.particles && !cash_.particles->particleUpdated) ||
               (coins_.particles && !coins_.particles->particleUpdated);
  if (!waits) count();
}

void MotionMoney3d::count() {
  if (std::exchange(counted_, true)) return;
  auto* hud = VarloContext::ME->hudServices();
  if (!hud) return;
  if (money_.hasCash()) hud->startCashBumping(cash_.secondsPerStep, split(money_.cash, cash_.steps));
  if (money_.hasCoin()) hud->startCoinBumping(coins_.secondsPerStep, split(money_.coins, coins_.steps));
}

void MotionMoney3d::onEnd() {
  bool waits = (cash_.particles && !cash_.particles->particleEnded) ||
               (coins_.particles && !coins_.particles->particleEnded);
  if (!waits) reset();
}

void MotionMoney3d::reset() {
  if (!std::exchange(playing_, false)) return;
  count();
  destroyCall("coins");
  for (auto* kind : {&cash_, &coins_}) {
    if (auto particles = std::exchange(kind->particles, nullptr)) particles->dispose();
  }
  std::exchange(callback_, {})();
}

void MotionMoney3d::dispose() {
  reset();
  Component::dispose();
}

}  // namespace varlo
