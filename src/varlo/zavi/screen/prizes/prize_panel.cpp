/*
 * Runs the full-screen animations for the box, the double line and bingo. Each prize builds its
 * layers once in `draww`, and `animate` then plays a list of timed steps over them. The box and
 * the double line pass their own steps to `open`, while bingo makes its whole timeline itself and
 * uses `rest` both to prepare and to clean up. Only the double line takes input while it plays: a
 * touch or a play key leads to `skip`, which jumps to the same ending that a full run reaches.
 */
#include "varlo/zavi/screen/prizes/prize_panel.h"

#include <algorithm>

#include "domain/context/game_services.h"
#include "platform/app/app.h"
#include "platform/scene/filter.h"
#include "platform/scene/layer.h"
#include "varlo/assets/fonts.h"
#include "varlo/components/play_keys.h"
#include "varlo/features/bingo/jackpots.h"
#include "varlo/zavi/common/particle.h"
#include "view/animation/frame_clip.h"

namespace varlo::zavi {

void PrizePanel::draww() {
  // Later children are drawn on top, so the box covers the double line, and both cover bingo.
  bingo = addComp<BingoPrize>();
  doubleLine = addComp<DoubleLinePrize>();
  box = addComp<BoxPrize>();
  touchable(true);
}

void PrizePanel::dispose() {
  Component::dispose();
  if (ME.get() == this) ME = nullptr;
}

// --- the box

void BoxPrize::draww() {
  touchable(false);
  // The stars are added before the band and the title, so they fly behind them.
  stars_ = make<ZaviParticle>("square", addComp().get(), WIDE / 2, 20);
  addBand(0x339900, 0x1F6B05);
  addTitle("Box", 0xFFFF00, 0x164D00);
}

void BoxPrize::animate() {
  // `end()` is 0.4 + 3 * 1.5 + 1 = 5.9, the moment when the bunting stops drifting. The band is
  // closed 0.4 s later, at 6.3.
  constexpr Pace pace{.slide = 0.3,
                      .driftEnd = 5.9,
                      .bandFrom = 0.2,
                      .bandOpen = 0.4,
                      .blinkFrom = 0.3,
                      .blink = 0.2,
                      .longWait = 1.5,
                      .shortWait = 1,
                      .coinSeconds = 0.3,
                      .sparkSeconds = 0.2};
  stars_->start();
  auto steps = closing(pace.end());
  // The stars were started without a duration, so a step has to stop them, just as the band begins
  // to close.
  steps.push_back({pace.end() + 0.1, {stars_.get(), &ZaviParticle::stop}});
  open(pace, std::move(steps));
}

void BoxPrize::dispose() {
  // The effect is released before the base class takes apart the component it was made for.
  stars_ = nullptr;
  BandCelebration::dispose();
  if (ME.get() == this) ME = nullptr;
}

// --- the double line

void DoubleLinePrize::draww() {
  touchable(false);
  addDim();
  streaks_ = make<ZaviParticle>("linhabg", addComp().get(), WIDE / 4, 60);
  addBand(0xD0351D, 0x8F1410);
  stars_ = make<ZaviParticle>("bingostars", addComp().get(), WIDE / 2, 120);
  // Both marks share one layer, so a single step can show or hide them together. The layer lies
  // over the band and the stars.
  marks_ = addComp({{Y, TITLE_Y}, {VISIBLE, false}});
  for (auto& mark : x2_) {
    mark = marks_->addText(100, 90, "x2", Fonts::OPENSANS_BOLD,
                           {{FONT_SIZE, 60}, {COLOR, 0xFFFFFE}, {CENTER_PIVOTS, true}});
  }
  addTitle("DoubleLine", 0xFFFF99, 0x6F0405);
  RELEASE.listen({this, &DoubleLinePrize::skip});
}

void DoubleLinePrize::animate(bool is2x) {
  // `end()` is 0.2 + 3 * 1.3 + 0.8 = 4.9, so the streaks, which run for 4.8 s, fade out just
  // before the ending starts.
  constexpr Pace pace{.slide = 0.2,
                      .driftEnd = 3.7,
                      .bandFrom = 0.1,
                      .bandOpen = 0.2,
                      .blinkFrom = 0.2,
                      .blink = 0.1,
                      .longWait = 1.3,
                      .shortWait = 0.8,
                      .coinSeconds = 0.2,
                      .sparkSeconds = 0.1};
  enable();
  dim(0.4);
  streaks_->start(4.8);
  stars_->start();
  glow(0xFFFFFF);
  auto& [left, right] = x2_;
  // The marks are moved and scaled even when `is2x` is false; they just stay hidden. At 1.8 s they
  // bounce outwards from 84 and 684 to 64 and 704, and at 2.3 s their glow changes from white.
  std::vector<Step> steps{
      {0.0, marks_, {{VISIBLE, false}}},
      {0.0, left, {{SCALE, 1.2}, {X, 84}}},
      {0.0, right, {{SCALE, 1.2}, {X, WIDE - 84}}},
      {1.0, marks_, {{VISIBLE, is2x}}},
      {1.8, 2.1, left, {{SCALE, 1}, {X, 64}}, "easeOutBounce"},
      {1.8, 2.1, right, {{SCALE, 1}, {X, WIDE - 64}}, "easeOutBounce"},
      {2.3, {this, [this] { glow(0xC59A08); }}},
  };
  for (auto& step : ending(pace.end())) steps.push_back(std::move(step));
  open(pace, std::move(steps));
}

std::vector<Step> DoubleLinePrize::ending(double at) {
  // `at` is 4.9 in a full run and 0 after a skip, so both ways out go through `leave`.
  auto steps = closing(at);
  steps.push_back({at, {this, &DoubleLinePrize::leave}});
  steps.push_back({at + 0.1, marks_, {{VISIBLE, false}}});
  return steps;
}

void DoubleLinePrize::leave() {
  // After a skip, `disable` has already run, so it must stay harmless to call it twice.
  disable();
  undim();
  streaks_->stop();
  stars_->stop();
}

void DoubleLinePrize::skip() {
  // Input goes off first, so a second release cannot skip again. The bursts have to be removed
  // separately, because they run on their own once started. Listeners of `SKIPPED` are told last,
  // when the ending is already playing.
  disable();
  stopBursts();
  playSteps(ending(0));
  SKIPPED.dispatch();
}

void DoubleLinePrize::glow(std::uint32_t color) {
  for (auto& mark : x2_) mark->nativeFilters({Filter::glow(color, 1, 10, 10, 1)});
}

DisplayObject* DoubleLinePrize::hitTest(Point local) {
  // A touch that lands on `uncovered` is not claimed here, so it can go on to that object although
  // the celebration lies over it. The point goes through global coordinates, because each object
  // tests in its own.
  bool beside = uncovered && uncovered->visible() && uncovered->touchable() &&
                uncovered->hitTest(uncovered->globalToLocal(localToGlobal(local)));
  return beside ? nullptr : BandCelebration::hitTest(local);
}

void DoubleLinePrize::enable() {
  BandCelebration::enable();
  touchable(true);
  Layer::current()->stage().keys.listen({this, &DoubleLinePrize::onKey});
}

void DoubleLinePrize::disable() {
  BandCelebration::disable();
  touchable(false);
  // `dispose` also comes through here, and by then there may be no current layer.
  if (auto* layer = Layer::current()) layer->stage().keys.unlisten({this, &DoubleLinePrize::onKey});
}

void DoubleLinePrize::onKey(KeyEvent& event) {
  if (std::ranges::count(PLAY_KEYS, event.keyCode) == 0 || event.repeated) return;
  // Only when the key is let go, or the same press would also reach the play button.
  if (event.down) {
    keyHeld_ = App::ME->reaches(*this);
  } else if (std::exchange(keyHeld_, false) && !event.cancelled) {
    RELEASE.dispatch();
  }
}

void DoubleLinePrize::dispose() {
  // The key listener has to be removed before the object goes away, even if the celebration is
  // still playing.
  disable();
  streaks_ = stars_ = nullptr;
  BandCelebration::dispose();
  if (ME.get() == this) ME = nullptr;
}

// --- bingo

namespace {

constexpr int BINGO_MIDDLE = 84;  ///< vertical middle of the word BINGO and of the coloured band behind it

}  // namespace

void BingoPrize::draww() {
  touchable(false);
  addDim();
  lights_ = make<ZaviParticle>("bingobg", addComp().get(), WIDE / 2, 0);
  shower_ = make<ZaviParticle>("bingostars", addComp().get(), WIDE / 2, 95);
  band_ = addComp({{Y, BINGO_MIDDLE}, {SCALE_Y, 0}});
  // Two copies stand 768 apart. When the band has moved by -768, the second copy is where the
  // first one began, so the repeated movement can jump back to 0 without a visible break.
  for (int x : {0, WIDE}) band_->addImage("faixabingo", {{CENTER_PIVOT_Y, true}, {X, x}});
  addWord();
  stars_ = addComp();
  cash_ = addComp();
  badge_ = addComp({{VISIBLE, false}});
}

void BingoPrize::addWord() {
  word_ = addComp({{X, WIDE / 2}, {Y, BINGO_MIDDLE}});
  double wide = 0;
  for (const char* letter : {"B", "I", "N", "G", "O"}) {
    auto& image = letters_.emplace_back(word_->addImage(letter, {{CENTER_PIVOTS, true}, {ALPHA, 0}}));
    // Letters 100 and 40 wide get their centres at 50 and 120. The pivot is then at 70, half of
    // the total width, which centres the word and lets it shake around its middle.
    image->x(wide + image->width() / 2);
    wide += image->width();
  }
  word_->pivotX(wide / 2);
}

void BingoPrize::fillBadge() {
  // The badge is rebuilt for each celebration, because the stars and the markup may have changed.
  // Without stars it stays empty, so showing it has no effect.
  badge_->removeChildren(0, -1, true);
  int stars = GameServices::ME->vipStars();
  if (stars < 1) return;
  badge_->addImage("vipjack" + std::to_string(stars) + "_sk",
                   {{NAME, "vipImg"}, {CENTER_PIVOTS, true}, {SCALE, 0.75}, {X, 590}, {Y, -52}});
  badge_->addText(103, 51, "+" + std::to_string(JackpotMarkupController::ME->myPercentageMarkup()) + "%",
                  Fonts::RUMPELSTILTSKIN, {{NAME, "vip"}, {FONT_SIZE, 45}, {COLOR, 0xFFCDF9}},
                  {{RESIZE_OFFSET, true}, {X, 640}, {Y, -76}});
}

void BingoPrize::animate(bool vip) {
  // This has to come first: it hides the badge and starts fading the dim layer out, and the calls
  // below reverse both. It also sets the word's scale to 1, which the positions of the letters
  // below rely on.
  rest();
  dim(0.6);
  fillBadge();
  show(badge_);
  lights_->start();
  shower_->start(90);

  const Props bob{{Y, -8}, {REPEAT_COUNT, 0}, {REVERSE, true}};
  // The band's scrolling and the bobbing repeat without end, and `rest` at 10.6 s stops them. The
  // shake flips the scale 8 times, an even number, so the word ends at full size.
  std::vector<Step> steps{
      {0.0, 0.3, band_, {{SCALE_Y, 1}}},
      {0.0, 3.0, band_, {{X, -WIDE}, {REPEAT_COUNT, 0}}},
      {2.9, {this, [this, vip] { addStars(vip); }}},
      {2.9, 3.4, cash_, bob},
      {3.0, {this, &BingoPrize::shake}, 8, 0.1},
      {9.8, 10.6, band_, {{SCALE_Y, 0}}},
      {10.6, {this, &BingoPrize::rest}},
  };
  for (int i = 0; auto& letter : letters_) {
    Point middle{word_->x() - word_->pivotX() + letter->x(), BINGO_MIDDLE};
    // The first letter comes at 0.5 s and goes at 9.8 s, the fifth at 2.5 s and 10.4 s, so all are
    // gone before `rest`. `i` is raised only after both times have used it.
    double comes = 0.5 + 0.5 * i, goes = 9.8 + 0.15 * i++;
    steps.insert(steps.end(),
                 {{comes, letter, {{ALPHA, 1}, {SCALE, 0.4}}},
                  {comes, comes + 0.25, letter, {{SCALE, 1}}, "easeOutBack"},
                  {comes, {this, [this, middle] { sparks(middle, 0.1); }}},
                  {comes, comes + 0.5, letter, bob},
                  {goes, letter, {{ALPHA, 0}}},
                  {goes, {this, [this, middle] { coins(middle, 0.1, 10), sparks(middle, 0.1); }}}});
  }
  // The nine calls, from 5.3 to 9.3 s, match the nine entries in `addStars`. `burstStar` takes a
  // star without checking for one, so the two counts have to change together.
  for (int i = 0; i < 9; ++i) steps.push_back({5.3 + 0.5 * i, {this, [this, i] { burstStar(i); }}});
  playSteps(std::move(steps));
}

void BingoPrize::addStars(bool vip) {
  constexpr struct {
    double x, y, scale;
  } stars[] = {{77, 18, 0.6},   {140, 58, 0.8},  {80, 155, 0.9}, {305, -4, 0.7}, {505, 8, 0.4},
               {470, 165, 0.7}, {600, 148, 0.6}, {620, 8, 1},    {660, 110, 0.6}};
  for (const auto& [x, y, scale] : stars) {
    auto star = stars_->addMovie("estrela", {{CENTER_PIVOTS, true}, {X, x}, {Y, y}, {SCALE, 0}});
    play(star);
    MTween->to(star, 0.25, {{SCALE, scale}}, "easeOutBack", true);
  }
  // The layer still bobs without VIP, but it is empty.
  if (!vip) return;
  for (Point at : {Point{140, 8}, {275, 170}, {405, 10}, {653, 90}}) {
    cash_->addImage("cashinhud_sk", {{CENTER_PIVOTS, true}, {SCALE, 0.75}, {X, at.x}, {Y, at.y}});
  }
}

/// Lets a star burst into coins. Every second time a banknote disappears with it, because there are about
/// half as many banknotes as stars.
void BingoPrize::burstStar(int index) {
  auto take = [this](Component& layer) {
    // The position is read before the child is removed and disposed of. Child 0 is the one added
    // first, so the stars go in the order of the table.
    Point at{layer.getChildAt(0)->x(), layer.getChildAt(0)->y()};
    layer.removeChildAt(0, true);
    sparks(at, 0.1);
    return at;
  };
  coins(take(*stars_), 0.1, 10);
  // The odd indexes 1, 3, 5 and 7 take the four banknotes. Without VIP the layer is empty, and the
  // check skips it.
  if (index % 2 == 1 && cash_->numChildren() > 0) take(*cash_);
}

void BingoPrize::shake() { word_->scale(word_->scale() < 1 ? 1 : 0.9); }

void BingoPrize::rest() {
  // The steps have to stop before the values are reset, or a running tween could overwrite them.
  stopSteps();
  undim();
  hide(badge_);
  lights_->stop();
  shower_->stop();
  setDynamics(band_, {{X, 0}, {SCALE_Y, 0}});
  word_->scale(1);
  // The bobbing can stop at any height, so Y is set back along with alpha. X stays, because it
  // holds the letter's place in the word.
  for (auto& letter : letters_) setDynamics(letter, {{ALPHA, 0}, {Y, 0}});
  stars_->removeChildren(0, -1, true);
  cash_->removeChildren(0, -1, true);
  cash_->y(0);
}

void BingoPrize::dispose() {
  // As with the other prizes, the effects go before the layers they were made for.
  lights_ = shower_ = nullptr;
  Celebration::dispose();
  if (ME.get() == this) ME = nullptr;
}

}  // namespace varlo::zavi
