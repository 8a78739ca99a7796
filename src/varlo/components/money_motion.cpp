#include "varlo/components/money_motion.h"

#include <cmath>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "platform/core/loop.h"
#include "qorbin/log/tried.h"
#include "qorbin/statics.h"
#include "varlo/assets/common_assets.h"
#include "varlo/sounds/sound_ids.h"
#include "view/gpu_view_utils.h"
#include "view/sounds/sounds.h"

namespace varlo {

// --- the flight

void MoneyParticle3D::start() {
  particleUpdated = particleEnded = started_ = false;
  if (loaded()) {
    begin();
  } else {
    completeCallback = {this, &MoneyParticle3D::begin};
  }
}

void MoneyParticle3D::begin() {
  if (std::exchange(started_, true)) return Utils::log("MoneyParticle3D.callBackComplete. started: true");
  if (!player()) {  // the animation could not be loaded, so end it at once
    onOccurParticle("COLLECT");
    return onOccurParticle("END");
  }
  // the animation was designed for a stage of this height; on a higher stage it is moved, so that the money
  // still flies to the counters
  constexpr double designHeight = 1024;
  player()->y = (Statics::STAGE_HEIGHT - designHeight) / 2;
  player()->occurred.listen({this, &MoneyParticle3D::onOccurParticle});
  player()->start();
  juggler->add(*player());
}

void MoneyParticle3D::onOccurParticle(std::string_view name) {
  if (name == "COLLECT") {
    Utils::log("MoneyParticle3D.onOccurParticle. particleUpdated: " + logText(particleUpdated));
    if (!std::exchange(particleUpdated, true)) MOTION_UPDATE.dispatch();
  } else if (name == "END") {
    particleEnded = true;
    MOTION_END.dispatch();
  }
}

// --- the collect

namespace {

struct Tier {
  const char* number;  ///< the number in the name of a money animation: "01" in "green01"
  double secondsPerStep;
  double seconds;
};
constexpr Tier tiers[] = {{"01", 0.08, 1}, {"02", 0.06, 2}, {"03", 0.04, 3}};

// Choose the animation for an amount of money. Amounts in these ranges get a longer one (1 or 2), all others
// the shortest (0).
int cashTier(int cash) { return cash >= 21 && cash <= 110 ? 1 : cash >= 300 ? 2 : 0; }
int coinsTier(int coins) { return coins >= 991 && coins <= 2299 ? 1 : coins > 5900 ? 2 : 0; }

// Files that the animations of flying banknotes and chips need.
const std::vector<std::string> CASH_FILES{"greensMtlBytes", "greenMtlBytes",  "greenObjBytes",
                                          "greensObjBytes", "greenTexBitmap", "particleGlowBitmap"};
const std::vector<std::string> COINS_FILES{"chipMtlBytes", "chipObjBytes", "chipTexBitmap",
                                           "particleGlowBitmap"};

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
  std::string log = "MOTIONMONEY " + std::to_string(amount) + "/" + std::to_string(steps) + " " +
                    std::to_string(amount / steps) + "/" + std::to_string(amount % steps);
  for (std::size_t i = 0; i < parts.size(); ++i) {
    log += "\nMOTIONMONEY " + std::to_string(i) + "=" + std::to_string(parts[i]);
  }
  Utils::log(log);
  return parts;
}

void MotionMoney3d::addParticle3D(Kind& kind, const std::string& name, int tier,
                                  const std::vector<std::string>& files) {
  const auto& [number, secondsPerStep, seconds] = tiers[tier];
  kind.secondsPerStep = secondsPerStep;
  kind.steps = static_cast<int>(seconds / secondsPerStep);
  bool flies = tried([&] {
    kind.particles = make<MoneyParticle3D>(VarloCommonAssets::ME->particle3d, name + number, files);
  });
  if (!flies) return;  // the animation could not be made; `playMotion` then counts the money without it
  kind.particles->MOTION_UPDATE.listen({this, &MotionMoney3d::onUpdate});
  kind.particles->MOTION_END.listen({this, &MotionMoney3d::onEnd});
}

void MotionMoney3d::playMotion(const StatsMoney& money, Callback<> callback) {
  reset();
  if (money.nil()) throw MorveskError("invalid: " + money.text());
  money_ = money;
  callback_ = std::move(callback);
  playing_ = true;
  keptBack_ = counted_ = false;
  if (money.hasCash()) addParticle3D(cash_, "green", cashTier(money.cash), CASH_FILES);
  if (money.hasCoin()) addParticle3D(coins_, "chip", coinsTier(money.coins), COINS_FILES);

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
  if (!cash_.particles && !coins_.particles) {
    count();
    delayCall("end", juggler->delayCall({this, &MotionMoney3d::reset}, 0.01));
  }
  Sounds::ME->playFx(CommonSoundID::MIRSOLEN_STORE_BUY_MELODY, {}, 1, Sounds::SOUND_TRANSFORM_VOLUME_50);
}

void MotionMoney3d::keepBack() {
  if (!playing_ || counted_ || std::exchange(keptBack_, true)) return;
  hud()->lock("MotionMoney3d", money_.cash, money_.coins);
  hud()->update();
}

void MotionMoney3d::onUpdate() {
  bool waits = (cash_.particles && !cash_.particles->particleUpdated) ||
               (coins_.particles && !coins_.particles->particleUpdated);
  if (!waits) count();
}

void MotionMoney3d::count() {
  if (std::exchange(counted_, true)) return;
  auto* counters = hud<CounterServices>();
  if (!counters) return;
  if (money_.hasCash()) counters->startCashBumping(cash_.secondsPerStep, split(money_.cash, cash_.steps));
  if (money_.hasCoin()) counters->startCoinBumping(coins_.secondsPerStep, split(money_.coins, coins_.steps));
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
  destroyCall("end");
  for (auto* kind : {&cash_, &coins_}) {
    if (!kind->particles) continue;
    kind->particles->dispose();
    // the particles themselves may have called this function, so keep them alive until the end of the frame
    Loop::ME->bury(std::exchange(kind->particles, nullptr));
  }
  std::exchange(callback_, {})();
}

void MotionMoney3d::dispose() {
  // Drop the callback, so that `reset` does not call it. The callback often closes the open popup, which may
  // already be a different one.
  callback_ = {};
  reset();
  Component::dispose();
}

}  // namespace varlo
