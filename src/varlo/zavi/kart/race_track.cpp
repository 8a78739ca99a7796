/*
 * Scrolls the road and the coast past the kart. Both join the juggler in `startRace`, and
 * `advanceTime` hands the elapsed time to `pass`; time during which something covers the race is
 * dropped, not caught up. `activate` must come before `startRace`, because it resets the speeds
 * that the last race left behind. The road's `boost`, `stopBoost` and `stopRace` only set values
 * that the following passes work with.
 */
#include "varlo/zavi/kart/race_track.h"

#include <algorithm>
#include <cmath>

#include "domain/context/context.h"
#include "domain/navigation/navigation_services.h"
#include "platform/core/random.h"
#include "varlo/zavi/kart/race.h"

namespace varlo::zavi {

namespace {

/// Repeats a picture side by side. The copies overlap by one unit, so that there are no gaps.
Ref<Component> addBand(Component& parent, const char* picture, int times, double y) {
  auto band = parent.addComp({{Y, y}});
  for (int i = 0; i < times; ++i) {
    auto image = band->addImage(picture, {{SMOOTHING, "bilinear"}});
    image->x(i * (image->width() - 1));
  }
  band->flatten();
  return band;
}

/// Moves a row of repeated pictures to the left. After the width of one picture the row jumps back, so that
/// its end never comes into view.
void scrollBand(Component& band, double distance) {
  // `fmod` keeps the sign, so the row stays between minus one picture and 0. With pictures 1000
  // apart, a row at -960 that moves by 70 lands on -30 instead of -1030. The row needs at least
  // two pictures.
  band.x(std::fmod(band.x() - distance, band.getChildAt(1)->x()));
}

constexpr double BEACH = 2500;  ///< the beach repeats after this distance

/// The things on the beach in front of the road. The middle is left free for the race's emblem.
constexpr struct {
  const char* picture;
  double x;
  double y;  ///< lower edge of the picture
} ON_THE_BEACH[] = {
    {"kart_fans", 4, 532},
    {"kart_parasol", 576, 556},
    {"kart_palm", RaceTrack::PALMS - 24, 606},
    {"kart_palm", RaceTrack::PALMS + 590, 606},
};

}  // namespace

void PassingView::deactivate() {
  instantStop();
  hide();
}

void PassingView::dispose() {
  instantStop();
  Component::dispose();
}

void PassingView::advanceTime(double seconds) {
  if (navigator()->primaryInFront()) pass(seconds);
}

// --- the road

void RaceTrack::draww() {
  addImage("ground_gradient", {{SMOOTHING, "bilinear"}, {WIDTH, 1000}, {X, -100}, {Y, 200}});
  shore_ = addBand(*this, "kart_shore", 5, 610);
  road_ = addBand(*this, "road", 2, 0);
  foreground_ = addBand(*this, "kart_foreground", 3, 200);
  beach_ = addComp();
  for (double start : {0.0, BEACH}) {
    for (const auto& thing : ON_THE_BEACH) {
      beach_->addImage(thing.picture, {{SMOOTHING, "bilinear"}, {PIVOT_RATIO_Y, 1}},
                       {{X, start + thing.x}, {Y, thing.y}});
    }
  }
  beach_->flatten();
  hide();
}

void RaceTrack::activate() {
  step_ = slowest_ = CRUISING;
  slowing_ = 0;
  halts_ = false;
  showBeach(START);
  show();
}

void RaceTrack::showBeach(double place) { beach_->x(-place); }

void RaceTrack::boost() {
  step_ = BOOSTED;
  slowing_ = 0;
}

// Spreads the loss over two seconds: from 60 to 35 is 25 in 120 frames, about 0.21 a frame.
void RaceTrack::stopBoost() { slowing_ = (step_ - CRUISING) / (2 * RACE_FRAMES_PER_SECOND); }

void RaceTrack::stopRace(bool won, bool boosting) {
  // From 35 down to 5 takes 30 frames, half a second. From 60 at three times the rate it takes
  // about 18.
  slowing_ = boosting ? 3 : 1;
  slowest_ = ROLLING;
  halts_ = !won;
}

void RaceTrack::pass(double seconds) {
  double frames = seconds * RACE_FRAMES_PER_SECOND;
  double before = std::exchange(step_, std::max(step_ - slowing_ * frames, slowest_));
  // The mean of the old and new speed keeps the distance the same at different frame rates while
  // the road slows evenly.
  double distance = (before + step_) / 2 * frames;
  scrollBand(*road_, distance);
  double nearer = distance + 8 * frames;
  for (const auto& band : {foreground_, shore_}) scrollBand(*band, nearer);
  // The things on the beach are drawn twice, `BEACH` apart, so this jump back shows the same view.
  beach_->x(std::fmod(beach_->x() - nearer, BEACH));
  animaFlagCallback(distance);
  if (!halts_ || step_ > ROLLING) return;
  // Leaves the juggler before the callback; otherwise each later frame would call `halted` again.
  instantStop();
  halted();
}

// --- the coast

void KartMontainRocks::draww() {
  addImage("ceu_kart", {{SMOOTHING, "bilinear"}, {WIDTH, 1200}, {X, -200}});
  for (Point place : {Point{-40, -60}, {420, -130}})
    addImage("kart_clouds", {{SMOOTHING, "bilinear"}, {X, place.x}, {Y, place.y}});
  sea_ = addBand(*this, "mar_kart", 3, 150);
  island_ = addImage("ilha_bg", {{SMOOTHING, "bilinear"}, {Y, 112}});
  for (auto* strip : {&left_, &right_}) strip->rocks = addComp({{Y, 314}});
  hide();
}

void KartMontainRocks::Strip::fill(double x) {
  static constexpr std::string_view KINDS[] = {"stone_a", "stone_b", "stone_c", "top_a", "top_b"};
  rocks->removeChildren(0, -1, true);
  rocks->x(x);
  length = 0;
  for (int i = 0; i < 8; ++i) {
    auto kind = KINDS[Random::ME->below(std::size(KINDS))];
    int lower = kind.starts_with("stone") ? Random::ME->below(13) - 10 : Random::ME->below(8);
    // A gap of 100 to 200 comes before each rock, whose middle stands at `length`. After a gap of
    // 150, a first rock 200 wide covers 50 to 250, and `length` becomes 350.
    length += 100 + Random::ME->below(101);
    auto rock = rocks->addImage(kind, {{SMOOTHING, "bilinear"}, {PIVOT_RATIO_X, 0.5}, {PIVOT_RATIO_Y, 1}},
                                {{X, length}, {Y, lower}});
    length += rock->width();
  }
  rocks->flatten();
}

void KartMontainRocks::activate() {
  factorMontain_ = 10;
  slowing_ = 0;
  island_->x(0);
  left_.fill(0);
  right_.fill(left_.end());
  show();
}

void KartMontainRocks::stopRace(bool completed) {
  if (!completed) return instantStop();
  // The speed reaches its floor of 2 after four seconds, whatever it was before: from 10 it loses
  // 2 a second.
  slowing_ = (factorMontain_ - 2) / 4;
}

void KartMontainRocks::pass(double seconds) {
  factorMontain_ = std::max(factorMontain_ - slowing_ * seconds, 2.0);
  auto drift = [&](double nearness) {
    // Larger `nearness` means faster. At factor 10 the rocks move 1.8 a frame, the sea 1.6 and the
    // island 1.3.
    return (nearness * factorMontain_ + 1) * seconds * RACE_FRAMES_PER_SECOND;
  };
  scrollBand(*sea_, drift(0.06));
  if (island_->bounds().right() > 0) island_->x(island_->x() - drift(0.03));
  left_.rocks->x(left_.rocks->x() - drift(0.08));
  right_.rocks->x(left_.end());
  if (left_.end() >= 0) return;
  // The right strip already begins where the left one ends, so it takes over without a gap. The
  // strip that has left the view gets new rocks and is joined on behind it.
  std::swap(left_, right_);
  right_.fill(left_.end());
}

}  // namespace varlo::zavi
