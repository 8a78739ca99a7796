/*
 * Builds prize animations from timed steps, short-lived particle effects and a black layer that
 * fades in and out. A subclass adds its band and title once while drawing; `open` then turns a
 * table of times into steps and hands them to `playSteps` together with the steps of the caller.
 * `closing` only returns steps, so the same ending can be appended to a full run or played alone.
 */
#include "varlo/zavi/screen/prizes/celebration.h"

#include "platform/scene/filter.h"
#include "qorbin/statics.h"
#include "varlo/assets/fonts.h"
#include "varlo/zavi/common/particle.h"
#include "view/text/dynamic_text.h"

namespace varlo::zavi {

void Celebration::dispose() {
  stopBursts();
  TouchableMovieComponent::dispose();
}

void Celebration::addDim() { dim_ = addQuad(1, 1, 0x000000, {{ALPHA, 0}, {VISIBLE, false}}); }

void Celebration::dim(double alpha) {
  auto side = [](int known) { return known > 0 ? known : 1000.0; };
  Point from = globalToLocal({0, 0});
  Point to = globalToLocal({side(Statics::STAGE_WIDTH), side(Statics::STAGE_HEIGHT)});
  // A fade-out that is still running has to go first, or its completion callback would hide the
  // layer again.
  juggler->removeTweens(dim_);
  // The quad is 1 by 1, so its scale equals its size in local units: corners at -100 and 900 give
  // a SCALE_X of 1000. A stage side that is not known yet counts as 1000.
  setDynamics(dim_, {{X, from.x}, {Y, from.y}, {SCALE_X, to.x - from.x}, {SCALE_Y, to.y - from.y}});
  show(dim_);
  MTween->to(dim_, 0.2, {{ALPHA, alpha}}, "linear", true);
}

void Celebration::undim() {
  juggler->removeTweens(dim_);
  MTween->to(dim_, 0.2, {{ALPHA, 0}, {ON_COMPLETE, {this, [this] { hide(dim_); }}}}, "linear", true);
}

/// Lets `count` coins burst out within `seconds`. The particle system makes `maxNumParticles / lifespan`
/// coins a second, so `maxNumParticles` is set to fit.
void Celebration::coins(Point at, double seconds, int count) {
  // For 10 coins in 0.1 s with a lifespan of 0.5 s, the limit is 10 * 0.5 / 0.1 = 50, which makes
  // 100 coins a second, or 10 in 0.1 s.
  const auto& system = burst("coin", at, seconds).particle();
  if (system)
    system->values.maxNumParticles = static_cast<int>(std::ceil(count * system->values.lifespan / seconds));
}

void Celebration::sparks(Point at, double seconds) { burst("explosion", at, seconds); }

ZaviParticle& Celebration::burst(const char* name, Point at, double seconds) {
  // Effects without a particle system are dropped here, so the list does not grow with every
  // burst. The returned reference is valid only while `bursts_` holds the effect.
  std::erase_if(bursts_, [](const auto& effect) { return !effect->particle(); });
  auto& effect =
      *bursts_.emplace_back(make<ZaviParticle>(name, this, static_cast<int>(at.x), static_cast<int>(at.y)));
  effect.start(seconds);
  return effect;
}

// --- the band

void BandCelebration::addBand(std::uint32_t color, std::uint32_t shade) {
  // The band starts closed. It has to be added before the bunting and the title, because later
  // children are drawn on top.
  band_ = addComp({{X, WIDE / 2}, {Y, BAND_Y}, {SCALE_Y, 0}});
  auto cloth = band_->addQuad(WIDE, 126, color, {{CENTER_PIVOTS, true}});
  for (int corner : {0, 1}) cloth->setVertexColor(corner, shade);
  Props bunting{{CENTER_PIVOTS, true}, {SCALE_X, 1.3}, {VISIBLE, false}};
  header_ = addImage("fitalinhadupla", bunting, {{Y, 22}});
  footer_ = addImage("fitalinhadupla", bunting, {{Y, 144}});
}

void BandCelebration::addTitle(const std::string& key, std::uint32_t color, std::uint32_t shade) {
  title_ = addComp({{X, WIDE / 2}, {Y, TITLE_Y}, {VISIBLE, false}});
  auto text = title_->addDynamicText(540, 90, key, true, Fonts::OPENSANS_BOLD,
                                     {{FONT_SIZE, 60}, {COLOR, color}, {RESIZE_OFFSET, true}},
                                     {{CENTER_PIVOTS, true}});
  text->nativeFilters({Filter::dropShadow(3, 1.57, shade, 1, 2, 2, 6)});
}

void BandCelebration::open(const Pace& pace, std::vector<Step> more) {
  double half = header_->width() / 2;
  // The steps at 0.0 restore the starting state, since an earlier run may have been cut short. The
  // title starts at alpha 0 and each blink flips it, so the odd count of 7 leaves it visible.
  std::vector<Step> steps{
      {0.0, header_, {{VISIBLE, true}, {X, 3 * half}}},
      {0.0, footer_, {{VISIBLE, true}, {X, -half}}},
      {0.0, band_, {{SCALE_Y, 0}}},
      {0.0, title_, {{VISIBLE, true}, {Y, TITLE_Y}, {SCALE_Y, 1}, {ALPHA, 0}}},
      {0.0, pace.slide, header_, {{X, half}}},
      {0.0, pace.slide, footer_, {{X, 788 - half}}},
      {pace.slide, pace.driftEnd, header_, {{X, 798 - half}}},
      {pace.slide, pace.driftEnd, footer_, {{X, half}}},
      {pace.bandFrom, pace.bandOpen, band_, {{SCALE_Y, 1}}},
      {pace.blinkFrom + pace.blink, {this, [this] { title_->alpha(1 - title_->alpha()); }}, 7, pace.blink},
  };

  const struct {
    double wait;
    Point at;
  } bursts[] = {
      {0, {150, 0}},    {0, {700, 160}},           {pace.longWait, {200, 160}}, {pace.longWait, {700, -20}},
      {0, {150, 160}},  {pace.longWait, {160, 0}}, {pace.shortWait, {160, 80}}, {0, {360, 80}},
      {0.2, {660, 80}}, {0.2, {960, 80}}};
  // Each wait is added to the time of the burst before it. The seventh and eighth bursts fall on
  // `Pace::end()`, and the last two follow 0.2 and 0.4 s later, while the band closes.
  double time = pace.bandOpen;
  for (const auto& [wait, at] : bursts) {
    // The position and the pace are captured by value, because the callback runs after `open` has
    // returned.
    auto pair = [this, at = at, pace] {
      coins(at, pace.coinSeconds, 7);
      sparks(at, pace.sparkSeconds);
    };
    steps.push_back({time += wait, {this, pair}, 2});
  }

  steps.insert(steps.end(), more.begin(), more.end());
  playSteps(std::move(steps));
}

std::vector<Step> BandCelebration::closing(double at) {
  // The bunting leaves by the sides it came from. The title moves to the middle of the band while
  // both flatten, so they close onto the same line.
  double half = header_->width() / 2;
  return {
      {at, at + 0.3, header_, {{X, 3 * half}}},
      {at, at + 0.3, footer_, {{X, -half}}},
      {at + 0.1, at + 0.4, band_, {{SCALE_Y, 0}}},
      {at + 0.1, at + 0.4, title_, {{Y, BAND_Y}, {SCALE_Y, 0}}},
      {at + 0.3, {this, [this] { hide(header_, footer_); }}},
      {at + 0.4, title_, {{VISIBLE, false}}},
  };
}

}  // namespace varlo::zavi
