/*
 * Counts frames and, once at least a second has passed, rewrites a line of text that lies over a
 * translucent bar on a stage of its own.
 */
#include "platform/scene/stats_line.h"

#include <cmath>

#include "platform/scene/layer.h"
#include "platform/scene/leaves.h"
#include "platform/text/fonts.h"
#include "platform/text/text_field.h"

namespace platform {

namespace {

constexpr double WIDTH = 260, HEIGHT = 20;

}  // namespace

StatsLine::StatsLine()
    : stage_(std::make_shared<Stage>(WIDTH, HEIGHT)),
      text_(std::make_shared<TextField>(WIDTH, HEIGHT, "", FontRegistry::SYSTEM, 13, 0xFFFFFF)) {
  auto back = std::make_shared<Quad>(WIDTH, HEIGHT, 0);
  back->alpha(0.6);
  stage_->addChild(back);
  stage_->addChild(text_);
}

void StatsLine::count(const Painter& layer, double now, double milliseconds) {
  ++frames_;
  double passed = now - since_;
  // The first call after a full second ends the interval: 61 frames in 1.02 seconds give 59.8,
  // shown as 60. The milliseconds are those of this call, not an average.
  if (passed < 1) return;
  text_->text(numberToText(std::round(frames_ / passed)) + " fps, " + std::to_string(layer.drawCalls()) +
              " draw calls, " + numberToText(std::round(milliseconds * 10) / 10) + " ms");
  since_ = now;
  frames_ = 0;
}

void StatsLine::draw(const Rectangle& viewPort) {
  Surface::ME->draw(painter_, *stage_, {viewPort.x, viewPort.y, WIDTH, HEIGHT});
}

}  // namespace platform
