/*
 * Derives all that is shown from one number, the scroll position. Finger, wheel and `scrollTo` go
 * through `glide`, which sets the property VALUE at once or tweens it; `set` hands each value to
 * `place`, which moves the content, shows the rows in sight and places the thumb. A drag runs from
 * `onPress` through `takeHold` and `onMove` to `onRelease`, which may let the list coast.
 * `byPlayer_` records who began the movement, and so decides whether SCROLLED is dispatched.
 */
#include "varlo/components/scroll/scroll_view.h"

#include <algorithm>
#include <cmath>

#include "platform/app/app.h"
#include "platform/core/clock.h"
#include "view/gesture_handler.h"

namespace varlo {

namespace {

constexpr double SLOP = GestureHandler::SLOP;
constexpr double COAST_SECONDS = 1;  // how many seconds a list goes on moving after the finger was lifted
constexpr double FASTEST = 6000;
constexpr double SAME_TURN = 0.004;  // events that are less than this apart have come in one turn of the loop
constexpr double THUMB_WIDTH = 8, THUMB_GRIP = 26, SHORTEST_THUMB = 56;

}  // namespace

void ScrollView::draww() {
  ground_ = addQuad(1, 1, 0, {{ALPHA, 0}});
  content_ = addComp<TouchableComponent>();
  if (setup_.bar) {
    thumb_ = addComp<TouchableComponent>({{NAME, "thumb"}, {ALPHA, 0}, {VISIBLE, false}});
    // Both quads are 1 high, so the SCALE_Y that `placeThumb` sets is the thumb's height.
    thumb_->addQuad(THUMB_GRIP, 1, 0, {{ALPHA, 0}});
    thumb_->addQuad(THUMB_WIDTH, 1, setup_.barColor, {{X, THUMB_GRIP - THUMB_WIDTH - 4}, {ALPHA, 0.75}});
  }
  touched().listen({this, &ScrollView::onTouch});
  App::ME->wheeled.listen({this, &ScrollView::onWheel});
  resize(setup_.width, setup_.height);
}

void ScrollView::resize(double width, double height) {
  setup_.width = width;
  setup_.height = height;
  clipRect(localBounds());
  setDynamics(ground_, {{SCALE_X, width}, {SCALE_Y, height}});
  place(offset_);
}

void ScrollView::set(Key key, const Value& value) {
  if (key != Key::VALUE) return TouchableComponent::set(key, value);
  place(value.toNumber());
  if (!byPlayer_) return;
  flashThumb();
  SCROLLED.dispatch();
}

Value ScrollView::get(Key key) const {
  return key == Key::VALUE ? Value(offset()) : TouchableComponent::get(key);
}

// --- what is in it

void ScrollView::add(const Ref<DisplayObject>& row, double height) {
  if (height < 0) height = row->height();
  row->y(contentHeight_);
  // `showRows` hides only rows that are listed in `alive_`, so a new row must start hidden.
  // `addSpace` leads to `place`, which shows it if it is in sight.
  row->visible(false);
  content_->addChild(row);
  rows_.push_back({contentHeight_, height, row, {}});
  addSpace(height);
}

void ScrollView::addRows(std::size_t count, double rowHeight, const Filler& fill) {
  for (int i = 0; std::cmp_less(i, count); ++i) {
    rows_.push_back({contentHeight_ + i * rowHeight, rowHeight, nullptr, fill, i});
  }
  addSpace(static_cast<double>(count) * rowHeight);
}

void ScrollView::addRows(const std::vector<int>& heights, const Filler& fill) {
  double top = contentHeight_;
  for (int i = 0; double height : heights) {
    rows_.push_back({top, height, nullptr, fill, i++});
    top += height;
  }
  contentHeight(top);
}

void ScrollView::clear() {
  if (contentHeight_ > 0) offset_ = offset();  // an empty list still has the position from before
  rows_.clear();
  // These are indices into `rows_`, so they must go before `contentHeight(0)` runs `showRows` on
  // the empty list.
  alive_.clear();
  content_->removeChildren(0, -1, true);
  contentHeight(0);
}

void ScrollView::contentHeight(double value) {
  contentHeight_ = value;
  place(offset_);
}

// --- where it stands

double ScrollView::maxOffset() const { return std::max(contentHeight_ - setup_.height, 0.0); }
// With content of 2000 in a window of 500, a stored 1800 reads as 1500. After `clear` the result
// is 0, while `offset_` waits for new content.
double ScrollView::offset() const { return std::clamp(offset_, 0.0, maxOffset()); }

void ScrollView::scrollTo(double offset, double seconds) { glide(offset, seconds, false); }

void ScrollView::glide(double offset, double seconds, bool byPlayer) {
  juggler->removeTweens(this);
  goal_ = std::clamp(offset, 0.0, maxOffset());
  // Must be set before VALUE changes, because `set` reads it.
  byPlayer_ = byPlayer;
  if (seconds <= 0) return set(Key::VALUE, goal_);
  MTween->to(this, seconds, {{VALUE, goal_}}, "easeOutCubic", true);
}

void ScrollView::place(double offset) {
  offset_ = offset;
  // With `fromBottom`, content of 300 in a window of 500 starts at y = 200.
  double spare = setup_.fromBottom ? std::max(setup_.height - contentHeight_, 0.0) : 0;
  content_->y(std::round(spare - this->offset()));
  showRows();
  if (thumb_) placeThumb();
}

void ScrollView::showRows() {
  double top = offset(), bottom = top + setup_.height;
  std::erase_if(alive_, [&](std::size_t index) {
    Row& row = rows_[index];
    // The gap between the row and the window, negative when they overlap. For a window from 1000
    // to 1500, a row of height 90 at 450 is 460 away and is only hidden; at 400 it is 510 away,
    // more than the window's height, and is disposed of if it has a filler.
    double away = std::max(top - row.top - row.height, row.top - bottom);
    // Remove the visible rows from the list `alive_`, too. They are added again below, and would otherwise be
    // in it twice.
    if (away < 0) return true;
    row.object->visible(false);
    if (row.fill && away > setup_.height) std::exchange(row.object, nullptr)->dispose();
    // A hidden row with a filler stays listed, so that a later call can dispose of it. A row
    // without one could not be rebuilt, so it is kept and leaves the list.
    return !row.fill || !row.object;
  });
  // This binary search relies on the rows being stored from top to bottom.
  auto first =
      std::ranges::partition_point(rows_, [&](const Row& row) { return row.top + row.height <= top; });
  for (auto i = static_cast<std::size_t>(first - rows_.begin()); i < rows_.size() && rows_[i].top < bottom;
       ++i) {
    showRow(rows_[i]);
    alive_.push_back(i);
  }
}

void ScrollView::showRow(Row& row) {
  if (row.object) return row.object->visible(true);
  auto holder = content_->addComp({{Y, row.top}});
  row.object = holder;
  row.fill(row.index, *holder);
}

double ScrollView::thumbHeight() const {
  double share = setup_.height / std::max(contentHeight_, setup_.height);
  // In a window of 500, content of 2000 gives 125, content of 10000 gives 56 instead of 25, and
  // content of 600 gives 250 instead of 417. The upper limit leaves the thumb room to travel, by
  // which `onMove` divides.
  return std::min(std::max(setup_.height * share, SHORTEST_THUMB), setup_.height / 2);
}

void ScrollView::placeThumb() {
  if (maxOffset() <= 0) return thumb_->hide();
  setDynamics(thumb_, {{X, setup_.width - THUMB_GRIP},
                       {Y, (setup_.height - thumbHeight()) * offset() / maxOffset()},
                       {SCALE_Y, thumbHeight()}});
}

void ScrollView::flashThumb() {
  if (!thumb_ || maxOffset() <= 0) return;
  juggler->removeTweens(thumb_);
  setDynamics(thumb_, {{ALPHA, 1}, {VISIBLE, true}});
  // The thumb stays visible during a drag. `onRelease` calls this again after resetting `drag_`,
  // and then it fades.
  if (dragging()) return;
  MTween->to(thumb_, 0.3, {{ALPHA, 0}, {DELAY, 0.6}, {ON_COMPLETE, {this, [this] { thumb_->hide(); }}}},
             "linear", true);
}

// --- the finger and the wheel

void ScrollView::onTouch(TouchEvent& event) {
  const Touch* touch = event.getTouch(*this);
  if (!touch) return;
  if (touch->phase == TouchPhase::BEGAN) onPress(*touch);
  if (touch->phase == TouchPhase::ENDED) onRelease();
  if (touch->phase != TouchPhase::MOVED) return;
  onMove(*touch);
  // While the list scrolls, do not pass the touch on. Otherwise a `PageSlider` around the list would move
  // too.
  event.stopped = dragging();
}

void ScrollView::onPress(const Touch& touch) {
  if (maxOffset() <= 0 || blocked()) return;
  bool coasts = byPlayer_ && juggler->containsTweens(this) && std::abs(goal_ - offset()) > 2 * SLOP;
  drag_ = {.state = Drag::UNDECIDED, .finger = touch.getLocation(*this)};
  drag_.byThumb = thumb_ && touch.isOn(*thumb_);
  if (coasts || drag_.byThumb) takeHold(touch);  // a touch that stops a moving list must not press a row
}

void ScrollView::onMove(const Touch& touch) {
  Point way = touch.getLocation(*this) - drag_.finger;
  if (drag_.state == Drag::UNDECIDED) {
    // A mainly vertical movement takes hold of the list. One that goes sideways for more than
    // three times SLOP gives up the list for the rest of this touch.
    if (std::abs(way.y) >= SLOP && std::abs(way.y) >= std::abs(way.x)) takeHold(touch);
    if (!dragging() && std::abs(way.x) > 3 * SLOP) drag_.state = Drag::NONE;
  }
  if (!dragging()) return;

  double now = DeviceClock::ME->steadySeconds();
  // An upward movement is negative but increases the offset, hence the sign. The shortest interval
  // of 1/120 second keeps events in quick succession from giving huge speeds.
  double speed = -touch.getMovement(*this).y / std::max(now - drag_.movedAt, 1.0 / 120);
  drag_.speedBefore = std::exchange(drag_.speed, std::clamp((drag_.speed + speed) / 2, -FASTEST, FASTEST));
  drag_.movedAt = now;
  // The content follows the finger, so the offset changes against it. For the thumb, a
  // `maxOffset()` of 1500 and 375 of travel make each unit count as 4.
  double gear = drag_.byThumb ? maxOffset() / (setup_.height - thumbHeight()) : -1;
  glide(drag_.offset + way.y * gear, 0, true);
}

void ScrollView::takeHold(const Touch& touch) {
  juggler->removeTweens(this);
  drag_.state = Drag::HOLDING;
  drag_.offset = offset();
  drag_.movedAt = DeviceClock::ME->steadySeconds();
  flashThumb();
  for (const auto& object : touch.path) {
    if (object.get() == this) break;
    auto* pressed = dynamic_cast<TouchableComponent*>(object.get());
    // Components that are already blocked are left out, since `onRelease` unblocks all those in
    // `left` and would end a block that was set elsewhere.
    if (!pressed || pressed->blocked()) continue;
    pressed->lift();
    pressed->block();
    drag_.left.emplace_back(pressed);
  }
}

void ScrollView::onRelease() {
  Drag drag = std::exchange(drag_, {});
  for (const auto& pressed : drag.left) {
    if (pressed) pressed->unblock();
  }
  if (drag.state != Drag::HOLDING) return;
  flashThumb();
  double rest = DeviceClock::ME->steadySeconds() - drag.movedAt;
  // The last movement seems too slow if the finger was lifted in the middle of it.
  if (rest < SAME_TURN && drag.speedBefore != 0) drag.speed = drag.speedBefore;
  // The list does not coast if the finger rested before it was lifted. A speed of 0 must also end
  // here, because the duration below is divided by it.
  if (rest > 0.1 || drag.byThumb || drag.speed == 0) return;
  // The list must go on at the speed of the finger. A movement by `glide` begins at three times its average
  // speed. So its average speed must be a third of the finger's speed.
  double way = std::clamp(offset() + drag.speed * COAST_SECONDS / 3, 0.0, maxOffset()) - offset();
  // At a speed of 1500 the list goes 500 in 1 second. If only 100 are left, it takes 0.2 seconds,
  // so that it still starts at the finger's speed.
  if (way != 0) glide(offset() + way, 3 * way / drag.speed, true);
}

void ScrollView::onWheel(WheelEvent& event) {
  if (!contains(event.target) || maxOffset() <= 0 || dragging() || blocked()) return;
  event.target = nullptr;
  // A notch during a movement by the player adds to its goal: two quick notches from 0 lead to
  // 220, however far the first has got.
  double from = byPlayer_ && juggler->containsTweens(this) ? goal_ : offset();
  glide(from + event.notches * WHEEL_STEP, 0.25, true);
}

}  // namespace varlo
