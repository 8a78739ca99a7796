/*
 * Runs the 2D layer's frames: the juggler moves by the time since the last frame, then the stage
 * is drawn. The root container is made later, through a call posted to the loop, so it is null at
 * first. Starting and stopping only switch flags that `nextFrame` reads.
 */
#include "platform/scene/layer.h"

#include <algorithm>

#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "platform/gpu/gpu.h"
#include "platform/scene/stats_line.h"

namespace platform {

namespace {

/// If more seconds than this pass between two frames, the computer has slept. That time is ignored. Otherwise
/// hours of calls and movements would follow at once.
constexpr double ASLEEP = 60;

}  // namespace

DisplayObject* Stage::hitTest(Point local) {
  if (DisplayObject* hit = Container::hitTest(local)) return hit;
  return Rectangle{0, 0, stageWidth_, stageHeight_}.contains(local) ? this : nullptr;
}

Layer::Layer(RootMaker root, const Rectangle& viewPort)
    : maker_(std::move(root)),
      viewPort_(viewPort),
      stage_(std::make_shared<Stage>(viewPort.width, viewPort.height)) {
  current_ = this;
  Loop::ME->post({this, &Layer::makeRoot});
}

Layer::~Layer() {
  // A newer layer may have taken over as the current one, and must stay so.
  if (current_ == this) current_ = nullptr;
}

void Layer::makeRoot() {
  root_ = maker_();
  stage_->addChildAt(root_, 0);
}

void Layer::start() {
  started_ = rendering_ = true;
  // Forgets the time spent stopped, so that the animations don't jump.
  lastStep_ = DeviceClock::ME->steadySeconds();
}

void Layer::stop(bool suspendRendering) {
  started_ = false;
  rendering_ = !suspendRendering;
}

void Layer::beginTurn() { turnBegan_ = DeviceClock::ME->steadySeconds(); }

void Layer::nextFrame() {
  double began = DeviceClock::ME->steadySeconds();
  ++frames_;
  double passed = began - std::exchange(lastStep_, began);
  if (started_) juggler_.advanceTime(passed < ASLEEP ? std::max(0.0, passed) : 0);
  if (rendering_) Surface::ME->draw(painter_, *stage_, viewPort_);

  constexpr double shortest = 0.01;
  double now = DeviceClock::ME->steadySeconds();
  // In milliseconds. The start set by `beginTurn` is used once; without a new one, the next frame
  // counts from its own beginning.
  lastFrameDuration_ =
      std::max(shortest, (now - (turnBegan_ > 0 ? std::exchange(turnBegan_, 0) : began)) * 1000);
  if (!showStats) return;
  if (!stats_) stats_ = std::make_unique<StatsLine>();
  stats_->count(painter_, now, lastFrameDuration_);
  stats_->draw(viewPort_);
}

}  // namespace platform
