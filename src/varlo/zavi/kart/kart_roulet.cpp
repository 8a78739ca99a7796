/*
 * Runs the reels in a cycle: `rollRolet` sets them spinning, GO puts a storyboard into `spin_`
 * that calls `stopReel` for one reel after the other, and the last stop calls `judge`, whose own
 * storyboard leads back to `rollRolet`. `spin_` advances only in `tick`, so stops and pauses wait
 * whenever the race does. The size of `symbols_` tells which reel stops next and whether the reels
 * still roll.
 */
#include "varlo/zavi/kart/kart_roulet.h"

#include "varlo/zavi/common/sounds.h"
#include "varlo/zavi/kart/go_button.h"
#include "varlo/zavi/kart/hint_game.h"
#include "varlo/zavi/kart/race.h"
#include "varlo/zavi/session/kart_bonus.h"
#include "view/sounds/sounds.h"

namespace varlo::zavi {

namespace {

constexpr int REEL_HEIGHT = 110;

/// Several tyres in a row.
struct TyreRun {
  int first = 0;
  int length = 0;

  // A symbol other than a tyre restarts the run at the next index with length 0. Only a longer run
  // replaces the longest, so the first of equal runs is kept. X, tyre, tyre, tyre, X gives first 1
  // and length 3.
  static TyreRun longestOf(const std::vector<int>& symbols) {
    TyreRun longest, run;
    for (int i = 0; i < std::ssize(symbols); ++i) {
      run = symbols[i] == KartBonus::TYRE ? TyreRun{run.first, run.length + 1} : TyreRun{i + 1, 0};
      if (run.length > longest.length) longest = run;
    }
    return longest;
  }
};

}  // namespace

class KartRoulet::Reel : public Component {
 public:
  /// Spins the reel until `stopOn` is called. It has two symbols: a tyre, which can win a boost for the kart,
  /// and an X, which wins nothing.
  void spin(double late) {
    const Props FALL{{Y, REEL_HEIGHT}, {REPEAT_COUNT, 0}};
    for (const auto& image : {tyre_, cross_}) setDynamics(image, {{Y, -2 * REEL_HEIGHT}, {VISIBLE, true}});
    alpha(1);
    // The cross starts 0.3 seconds after the tyre, which is one and a half falls of 0.2 seconds,
    // so the two pictures take turns in the window.
    playSteps({
        {late, late + 0.1, stopped_, {{Y, REEL_HEIGHT}}},
        {late, late + 0.2, tyre_, FALL},
        {late + 0.3, late + 0.5, cross_, FALL},
    });
  }

  void stopOn(int symbol) {
    hide(tyre_, cross_);
    stopped_->texture(Picture(symbol == KartBonus::TYRE ? "pneu_stop_go" : "x_stop_go").texture());
    stopped_->y(-24);
    playSteps({{0.0, 0.2, stopped_, {{Y, 0}}, "easeOutBack"}});
  }

 protected:
  void draww() override {
    stopped_ = addImage("pneu_stop_go");
    tyre_ = addImage("pneu_move_go", {{VISIBLE, false}});
    cross_ = addImage("x_move_go", {{VISIBLE, false}});
  }

 private:
  Ref<MorveskImage> stopped_;
  Ref<MorveskImage> tyre_;
  Ref<MorveskImage> cross_;
};

void KartRoulet::draww() {
  frame_ = addComp<TouchableComponent>();
  frame_->addImage("hud_go");
  auto windows = frame_->addComp({{X, 24}, {Y, 26}});
  windows->clipRect({0, 0, REELS * 98, REEL_HEIGHT});
  for (int i = 0; i < REELS; ++i) {
    const Props LIGHT{{X, 24 + i * 98}, {Y, 148}, {VISIBLE, false}};
    reels_[i] = windows->addComp<Reel>({{X, i * 98}});
    blueLights[i] = frame_->addImage("slot_1", LIGHT);
    yellowLights[i] = frame_->addImage("slot_2", LIGHT);
  }
  btGo = frame_->addComp<GoButton>({{X, 626}, {Y, 95}, {ENABLED, false}, {PRESS, {this, &KartRoulet::onGo}}});
  hint = frame_->addComp<HintGame>({{X, 660}, {Y, -44}});
  hint->touchable(false);
  hide();
}

void KartRoulet::activate(bool enabled, Callback<> initCallBack) {
  initCallBack_ = std::move(initCallBack);
  firstGo_ = true;
  show();
  frame_->x(-768);
  frame_->playSteps({{0.0, 0.3, frame_, {{X, 0}}}});
  if (!enabled) return btGo->turn(false);
  rollRolet();
  hint->showHandHint();
}

void KartRoulet::tick() {
  bool rolling = visible() && symbols_.size() < REELS;
  // `KartRace::tick` stops this sound while something covers the race. The next tick that gets
  // here starts it again.
  if (rolling && !Sounds::ME->fxIsPlaying(SoundID::KART_SLOT)) Sounds::ME->playFx(SoundID::KART_SLOT);
  if (auto spin = spin_)
    // While an animation runs, it may replace itself in `spin_` with the next one. `spin` keeps the old one
    // from being deleted too early.
    spin->advanceTime(1.0 / RACE_TICKS_PER_SECOND);
}

void KartRoulet::rollRolet() {
  symbols_.clear();
  for (int i = 0; i < REELS; ++i) reels_[i]->spin(i / 10.0);
  btGo->turn(true);
}

void KartRoulet::onGo() {
  // The button goes off first, because a second press before the last stop would begin another
  // five calls of `stopReel`, and its index would run past the last reel.
  btGo->turn(false);
  hint->hideHandHint();
  spin_ = make<Storyboard>(std::vector<Step>{
      {0.3, {this, &KartRoulet::stopReel}, REELS, 0.4},
  });
}

void KartRoulet::stopReel() {
  static constexpr int FIRST_SPIN[REELS] = {KartBonus::EX, KartBonus::TYRE, KartBonus::TYRE, KartBonus::TYRE,
                                            KartBonus::EX};
  auto index = symbols_.size();
  // The first spin is fixed and takes no symbol from `KartBonus`. Its three tyres in the middle
  // make each race begin with a boost.
  symbols_.push_back(firstGo_ ? FIRST_SPIN[index] : KartBonus::ME->retrieveSymbol());
  reels_[index]->stopOn(symbols_.back());
  Sounds::ME->playFx(SoundID::KART_SLOT_STOP);
  if (symbols_.size() == REELS) judge();
}

void KartRoulet::judge() {
  static constexpr std::pair<int, const char*> BOOSTS[] = {
      {0, SoundID::KART_BOOST_FAIL},
      {KartBonus::_3_TYRES_BOOST_MILLIS, SoundID::KART_BOOST_SMALL},
      {KartBonus::_4_TYRES_BOOST_MILLIS, SoundID::KART_BOOST_MEDIUM},
      {KartBonus::_5_TYRES_BOOST_MILLIS, SoundID::KART_BOOST_BIG},
  };
  auto run = TyreRun::longestOf(symbols_);
  // Runs of 0 to 2 tyres give entry 0, which has no boost; 3, 4 and 5 tyres give entries 1, 2 and
  // 3.
  auto [millis, sound] = BOOSTS[std::max(run.length - 2, 0)];
  double seconds = millis / 1000.0;
  spin_ = make<Storyboard>(std::vector<Step>{
      {seconds, {this, &KartRoulet::lightsOff}},
      {seconds + 0.3, {this, &KartRoulet::rollRolet}},
  });
  Sounds::ME->stopFx(SoundID::KART_SLOT);
  Sounds::ME->playFx(sound);
  // This comes before `boosted`, because the callback starts the race that the boost then speeds
  // up.
  if (std::exchange(firstGo_, false)) initCallBack_();
  if (millis == 0) {
    for (const auto& reel : reels_) reel->alpha(0.7);
  } else {
    blink(run.first, run.length);
    boosted(seconds);
  }
}

void KartRoulet::blink(int first, int count) {
  auto toggle = [this, first, count] {
    auto& lights = count == REELS ? yellowLights : blueLights;
    for (int i = first; i < first + count; ++i) lights[i]->visible(!lights[i]->visible());
  };
  toggle();
  delayCall("blink", juggler->repeatCall({this, toggle}, 0.2));
}

void KartRoulet::lightsOff() {
  destroyCall("blink");
  for (int i = 0; i < REELS; ++i) hide(blueLights[i], yellowLights[i]);
}

void KartRoulet::deactivate() {
  // Without a storyboard, a later tick can neither stop a reel nor begin a new spin.
  spin_ = nullptr;
  killTweens();
  lightsOff();
  btGo->turn(false);
  hint->hideHandHint();
  Sounds::ME->stopFx(SoundID::KART_SLOT);
  hide();
}

void KartRoulet::dispose() {
  if (visible()) Sounds::ME->stopFx(SoundID::KART_SLOT);
  Component::dispose();
}

}  // namespace varlo::zavi
