/*
 * Builds a grid of small cells, some with an animated icon, and times building it, running 600
 * layer frames and closing it. FrameClock replaces the device clock before the app opens, so the
 * movements follow simulated time and not the speed of the computer. The real clock returns before
 * the results are printed.
 */
#include <cstdio>

#include "benchmarks/figure.h"
#include "platform/app/app.h"
#include "platform/core/clock.h"
#include "platform/core/loop.h"
#include "platform/scene/layer.h"
#include "view/assets/assets_aggregator.h"
#include "view/component.h"
#include "view/frame/activation_controller.h"

// Measures the processor time of a frame, without drawing, for a screen of 500 components with 50 running
// animations.

using namespace view;

namespace {

struct Cell : Component {
  void draww() override {
    addQuad(20, 20, 0x336699);
    icon = addQuad(10, 10, 0xFFFFFF, {{X, 5}, {Y, 5}, {CENTER_PIVOTS, true}});
  }
  Ref<Quad> icon;
};

struct Screen : Component {
  void draww() override {
    for (int i = 0; i < 500; ++i) {
      // Remainder and integer division give 25 columns and 20 rows: cell 27 is in column 2 of row
      // 1, at x 60 and y 50.
      auto cell = addComp<Cell>({{X, i % 25 * 30}, {Y, i / 25 * 50}});
      if (i % 10 == 0) {
        // The durations run from 0.7 for cell 0 to 1.19 for cell 490, so the movements don't turn
        // round in step.
        MTween->to(cell->icon, 0.7 + i / 1000.0,
                   {{X, 15}, {SCALE, 1.5}, {ROTATION, 3}, {REPEAT_COUNT, 0}, {REVERSE, true}},
                   "easeInOutBack", true);
      }
    }
  }
};

/// Moves on by one frame each time it is read.
struct FrameClock : DeviceClock {
  double steadySeconds() const override { return now_ += 1.0 / 60; }
  mutable double now_ = 0;
};

Figure screen("screen", [] {
  DeviceClock::ME.use<FrameClock>();
  if (!App::open({.headless = true})) return void(std::printf("screen: no headless screen\n"));
  auto layer = make<Layer>([] { return make<Container>(); }, Rectangle{0, 0, 768, 1024});
  Loop::ME->turn();
  layer->start();
  ActivationController::ME->wakeup();
  auto shown = make<Screen>();
  double build = milliseconds([&] { shown->draw(); });
  layer->root()->addChild(shown);

  // This stays off to the end, which affects no other figure, because `main` gives each a process
  // of its own.
  Surface::ME->draws = false;
  std::vector<double> frames;
  for (int i = 0; i < 600; ++i) frames.push_back(milliseconds([&] { layer->nextFrame(); }));
  double close = milliseconds([&] {
    shown->dispose();
    shown = nullptr;
    Loop::ME->endFrame();
  });
  DeviceClock::ME.use<DeviceClock>();
  std::printf(
      "screen: 500 components, 50 movements: %.3f ms a frame (at most 1), built in %.1f ms, closed in %.1f "
      "ms\n",
      median(frames), build, close);
});

}  // namespace
