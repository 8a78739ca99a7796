/*
 * Runs the kart race by counting ticks. `activate` sets up the clock, the map and the prizes,
 * `startRace` sets the count going, and each `tick` moves the helmet, counts down and looks for
 * the next checkpoint. A checkpoint goes through `pass` to `award`, which adds to `won_` and sends
 * the amount flying to its total. The last checkpoint or the end of the time leads to
 * `stopCronometro`, which books at once and reports through `ended` later.
 */
#include "varlo/zavi/kart/header_minimap.h"

#include <algorithm>

#include "varlo/assets/fonts.h"
#include "varlo/components/lettering.h"

namespace varlo::zavi {

namespace {

// Index 0 is the dot at the start, which has no prize. `activate` reads the table up to and
// including `KartBonus::CHECKPOINTS`, so it needs an entry for each of these numbers.
constexpr int CHECKPOINT_X[] = {8, 89, 176, 254, 348};
// Lies beyond the first dot at 8, so the first tick of the race already passes checkpoint 0.
constexpr int HELMET_START = 15;
constexpr int MINIMAP_ROAD_Y = 62;
constexpr int PRIZE_BOX_X = 586;
constexpr int RACE_TICKS = KartBonus::RACE_TIME_MILLIS * RACE_TICKS_PER_SECOND / 1000;

/// Adds a text with the prize for passing a checkpoint of the kart race.
Ref<MorveskTextField> addShare(Component& parent, const StatsMoney& prize, const char* font, int size) {
  return parent.addText(size * 4, size * 3 / 2, "+" + std::to_string(prize.get()), font,
                        Lettering::line(size, {prize.hasCoin() ? 0xED1F24u : 0x276415u, 0xFFFFFF}),
                        {{CENTER_PIVOTS, true}});
}

}  // namespace

void HeaderMinimap::draww() {
  header_ = addComp();
  header_->addImage("hud_up_display", {{X, 10}});
  header_->addImage("cronometro_kart", {{X, 26}, {Y, 18}});
  time = header_->addText(100, 66, "", Fonts::OPENSANS_EXTRA_BOLD, Lettering::line(44), {{X, 72}, {Y, 14}});
  header_->addImage("hud_up_display", {{X, PRIZE_BOX_X}});
  auto addRow = [&](const char* icon, Ref<MorveskTextField>& total) {
    auto row = header_->addComp({{X, PRIZE_BOX_X + 40}});
    row->addImage(icon, {{SMOOTHING, "bilinear"}, {CENTER_PIVOTS, true}});
    total = row->addText(98, 62, "", Fonts::OPENSANS_EXTRA_BOLD, Lettering::line(40), {{X, 24}, {Y, -32}});
    return row;
  };
  coinRow_ = addRow("hud_up_fichas", coinTotal);
  cashRow_ = addRow("cashin_kart", cashTotal);
  map_ = header_->addComp({{X, 192}});
  awards_ = addComp();
  hide();
}

// --- before the race

void HeaderMinimap::activate(const KartBonus::Partials& prizes) {
  prizes_ = prizes;
  won_ = {};
  ticks_ = next_ = 0;
  // The way is counted in pixels times `MOVE_TICKS`. A speed of 3 for each tick thus moves the
  // helmet 3 pixels in 0.8 seconds, and a speed of 20 moves it 20.
  way_ = HELMET_START * MOVE_TICKS;
  showTime();
  layOutTotals();

  map_->removeChildren(0, -1, true);
  checkpoints_.clear();
  map_->addImage("path_mapinha", {{Y, MINIMAP_ROAD_Y - 22}});
  for (int i = 0; i <= KartBonus::CHECKPOINTS; ++i) addCheckpoint(i);
  helmet = map_->addImage("capacete_mapinha", {{SMOOTHING, "bilinear"}, {CENTER_PIVOTS, true}},
                          {{X, HELMET_START}, {Y, MINIMAP_ROAD_Y}});

  alpha(1);
  show();
  // Takes off this component's own position. If it stands at 20, the header starts at -160, which
  // is 140 above the parent's top edge.
  header_->y(-y() - 140);
  header_->playSteps({{0.0, 1.3, header_, {{Y, 0}}, "easeOutBounce"}});
}

// The red dot lies on a green one, so `pass` only has to hide the red one.
void HeaderMinimap::addCheckpoint(int number) {
  auto holder =
      map_->addComp({{NAME, "chk" + std::to_string(number)}, {X, CHECKPOINT_X[number]}, {Y, MINIMAP_ROAD_Y}});
  holder->addImage("greendot_mapinha", {{CENTER_PIVOTS, true}});
  auto& checkpoint = checkpoints_.emplace_back(holder->addImage("reddot_mapinha", {{CENTER_PIVOTS, true}}));
  if (number == 0) return;
  checkpoint.label = addShare(*holder, prizes_[number - 1], Fonts::RUMPELSTILTSKIN, 30);
  checkpoint.label->y(-38);
}

// With two kinds of prize the rows shrink and share the box, at 29 and 67. A single row stands in
// the middle at 48.
void HeaderMinimap::layOutTotals() {
  bool coins = std::ranges::any_of(prizes_, &StatsMoney::hasCoin);
  bool cash = std::ranges::any_of(prizes_, &StatsMoney::hasCash);
  bool both = coins && cash;
  setDynamics(coinRow_, {{VISIBLE, coins}, {SCALE, both ? 0.8 : 1}, {Y, both ? 29 : 48}});
  setDynamics(cashRow_, {{VISIBLE, cash}, {SCALE, both ? 0.8 : 1}, {Y, both ? 67 : 48}});
  coinTotal->text("");
  cashTotal->text("");
}

// --- the race

void HeaderMinimap::startRace() {
  running_ = true;
  speed_ = CRUISING;
}

void HeaderMinimap::tick(bool boosted) {
  if (!running_) return;
  way_ += speed_;
  helmet->x(double(way_) / MOVE_TICKS);
  // `boosted` counts only on every `MOVE_TICKS`-th tick and is ignored in between. The new speed
  // applies from the next tick.
  if (++ticks_ % MOVE_TICKS == 0) speed_ = boosted ? BOOSTED : CRUISING;
  if (ticks_ % RACE_TICKS_PER_SECOND == 0) showTime();
  // One check for each tick is enough, since the dots are at least 78 pixels apart. `next_` has
  // already moved on when `pass` runs. From 15 to the dot at 89 the helmet needs about 19.7
  // seconds without a boost.
  if (way_ > CHECKPOINT_X[next_] * MOVE_TICKS) pass(next_++);
  // Comes after the checkpoint, so that a kart which passes the last one on the very last tick
  // still wins. `running_` is then false, and the race does not end twice.
  if (running_ && ticks_ == RACE_TICKS) stopCronometro(false);
}

void HeaderMinimap::showTime() {
  int seconds = (RACE_TICKS - ticks_) / RACE_TICKS_PER_SECOND;
  time->text((seconds < 10 ? ":0" : ":") + std::to_string(seconds));
}

void HeaderMinimap::pass(int checkpoint) {
  hide(checkpoints_[checkpoint].redDot);
  if (checkpoint == 0) return;
  award(checkpoint);
  if (checkpoint < KartBonus::CHECKPOINTS) return checkpointPassed();
  // Lets the helmet roll a little past the last dot. `tick` no longer moves it, because the next
  // line stops the race.
  juggler->tween(helmet, 0.5, {{X, CHECKPOINT_X[checkpoint] + 10}});
  stopCronometro(true);
  completed();
}

void HeaderMinimap::award(int checkpoint) {
  // Must come before `stopCronometro`, which books the prize.
  KartBonus::ME->setCheckpoint(checkpoint);
  const StatsMoney& prize = prizes_[checkpoint - 1];
  won_.coins += prize.coins;
  won_.cashin += prize.cash;
  hide(checkpoints_[checkpoint].label);

  auto flier = awards_->addComp({{X, 384}, {Y, 190}, {SCALE, 0}});
  addShare(*flier, prize, Fonts::OPENSANS_EXTRA_BOLD, 150);
  // Keeps the sum as it is now. If prizes of 50 and 30 coins are in the air together, the first
  // writes 50 and the second 80.
  auto arrive = [flier = flier.get(), total = prize.hasCoin() ? coinTotal : cashTotal,
                 amount = prize.hasCoin() ? won_.coins : won_.cashin] {
    total->text(std::to_string(amount));
    flier->dispose();
  };
  flier->playSteps({
      {0.0, 0.2, flier, {{SCALE, 1}}},
      {1.0, 1.3, flier, {{X, PRIZE_BOX_X + 110}, {Y, 50}, {SCALE, 40 / 150.}}},
      {1.3, {flier.get(), arrive}},
  });
}

void HeaderMinimap::stopCronometro(bool completed) {
  running_ = false;
  // The delay is longer than the 1.3 seconds of a flying prize, so the last total is filled in
  // before `ended` is called.
  playSteps({{1.5, {this, [this, completed] { ended(completed, won_); }}}});
  KartBonus::ME->book();
}

void HeaderMinimap::deactivate() {
  running_ = false;
  killTweens();
  // Removes prizes that are still flying.
  awards_->removeChildren(0, -1, true);
  hide();
}

}  // namespace varlo::zavi
