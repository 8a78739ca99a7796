/*
 * Maps a name to a function that turns the elapsed fraction of a run, from 0 to 1, into the
 * progress of the animation. Most curves are written for their slow start, and `out` and `inOut`
 * derive the mirrored and the two-sided forms from them at compile time.
 */
#include <cmath>
#include <numbers>
#include <utility>

#include "platform/core/error.h"
#include "platform/time/juggler.h"

namespace platform {

namespace {

using Ease = double (*)(double);

constexpr double OVERSHOOT = 1.70158;

double linear(double t) { return t; }
double inQuad(double t) { return t * t; }
double inCubic(double t) { return t * t * t; }
double inQuart(double t) { return t * t * t * t; }
double inSine(double t) { return 1 - std::cos(t * std::numbers::pi / 2); }
// Without the special case the curve would begin at 2^-10, about 0.001, and its `out` form would
// not end at exactly 1.
double inExpo(double t) { return t == 0 ? 0 : std::exp2(10 * (t - 1)); }
double inCirc(double t) { return 1 - std::sqrt(1 - t * t); }
// Goes below 0 first: about -0.088 at t = 0.5. Users of the result must accept values outside 0 to
// 1.
double inBack(double t) { return t * t * ((OVERSHOOT + 1) * t - OVERSHOOT); }

double outBounce(double t) {
  // The bouncing curve consists of four parabolas, one after the other. Each one lasts until the time `end`,
  // and its lowest point is at (`middle`, `height`). The whole curve takes 2.75 units of time.
  struct Hop {
    double end, middle, height;
  };
  // For t = 0.5 the scaled time is 1.375, which is in the second hop: 0.125 squared + 0.75 =
  // 0.765625.
  for (auto hop : {Hop{1, 0, 0}, Hop{2, 1.5, 0.75}, Hop{2.5, 2.25, 0.9375}, Hop{3, 2.625, 0.984375}}) {
    if (t * 2.75 < hop.end) return std::pow(t * 2.75 - hop.middle, 2) + hop.height;
  }
  return 1;
}
double inBounce(double t) { return 1 - outBounce(1 - t); }

double outElastic(double t) {
  constexpr double period = 0.3;
  // The formula gives about 1.0005 at t = 1, so the end is set exactly.
  if (t == 0 || t == 1) return t;
  return std::exp2(-10 * t) * std::sin((t - period / 4) * 2 * std::numbers::pi / period) + 1;
}

template <Ease in>
double out(double t) {
  return 1 - in(1 - t);
}
template <Ease in>
double inOut(double t) {
  // With `inCubic`, 0.25 gives 0.125 / 2 = 0.0625, and 0.75 gives 1 - 0.0625 = 0.9375.
  return t < 0.5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

constexpr std::pair<std::string_view, Ease> transitions[] = {
    {"linear", linear},
    {"easeInQuad", inQuad},
    {"easeOutQuad", out<inQuad>},
    {"easeInCubic", inCubic},
    {"easeOutCubic", out<inCubic>},
    {"easeInOutCubic", inOut<inCubic>},
    {"easeInOut", inOut<inCubic>},
    {"easeOutQuart", out<inQuart>},
    {"easeInSine", inSine},
    {"easeOutSine", out<inSine>},
    {"easeOutExpo", out<inExpo>},
    {"easeInOutExpo", inOut<inExpo>},
    {"easeOutCirc", out<inCirc>},
    {"easeInBack", inBack},
    {"easeOutBack", out<inBack>},
    {"easeInOutBack", inOut<inBack>},
    {"easeOutBounce", outBounce},
    {"easeInOutBounce", inOut<inBounce>},
    {"easeOutElastic", outElastic},
};

}  // namespace

double (*transitionNamed(std::string_view name))(double) {
  for (auto& [known, ease] : transitions) {
    if (known == name) return ease;
  }
  throw Error("there is no transition named " + std::string(name));
}

}  // namespace platform
