/*
 * Lays pages side by side in one row and moves it by finger or by `setPage`; tall pages also
 * scroll by finger or wheel. A press records the starting positions, moves are measured from them,
 * and the release picks a page and calls `setPage`. ACTION reports this to a controller shared by
 * all sliders: MOVED switches pages on, ENDED leaves just the page that was reached. The static
 * MOVING flag tells the controller to suppress clicks during a drag. `initSlider` needs the row,
 * so the slider must be drawn first.
 */
#include "varlo/components/scroll/page_slider.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/features/tutorial_controller.h"
#include "platform/app/app.h"
#include "qorbin/statics.h"
#include "varlo/components/scroll/scroll_view.h"
#include "view/gesture_handler.h"

namespace varlo {

// --- a page

void SliderContent::draww() {
  bgQuad = addQuad(Statics::TOTAL_W, Statics::TOTAL_H, 0xFFFFFF, {{ALPHA, 0.01}, {VISIBLE, false}});
  componentHolder = addComp();
}

void SliderContent::active(bool value) {
  if (std::exchange(active_, value) != value) changed();
}

// An inactive page keeps its place and its children; it just costs no drawing.
void SliderContent::render(Painter& painter) {
  if (active_) TouchableComponent::render(painter);
}

// --- the row of pages

void PageSlider::draww() {
  row_ = addComp({{TOUCHABLE, true}});
  if (!setup_.masked) return;
  auto mask = addQuad(setup_.visibleWidth, setup_.visibleHeight, 0xFFFFFF,
                      {{X, setup_.maskPosition.x}, {Y, setup_.maskPosition.y}, {ALPHA, 0.5}});
  row_->mask(mask);
}

void PageSlider::addPage(const Ref<SliderContent>& page, bool contentVerticalSlide) {
  page->verticalScroll = contentVerticalSlide;
  page->draw();
  // The position comes from the count before the page is added: with a width of 768, the third
  // page lies at 1536.
  page->x(static_cast<double>(pages_.size()) * setup_.visibleWidth);
  pages_.push_back(page);
  row_->addChild(page);
}

void PageSlider::addForceSizePage(const Ref<SliderContent>& page, bool contentVerticalSlide) {
  page->draw();
  page->width(setup_.visibleWidth);
  page->height(setup_.visibleHeight);
  addPage(page, contentVerticalSlide);
}

void PageSlider::initSlider() {
  row_->touched().listen({this, &PageSlider::onTouch});
  App::ME->wheeled.listen({this, &PageSlider::onWheel});
}

// Finds the page nearest to the row's position. With three pages of 768 and the row at -500, 2188
// / 768 is cut to 2, so the result is page 1. The clamp covers a row pulled past its ends, and
// gives 0 when there are no pages.
int PageSlider::getPage() const {
  int count = static_cast<int>(pages_.size());
  int width = setup_.visibleWidth;
  int page = count - static_cast<int>((width * count + std::trunc(row_->x()) + width / 2.0) / width);
  return std::clamp(page, 0, std::max(count - 1, 0));
}

void PageSlider::setPage(int page, bool tween) {
  if (pages_.empty()) return;
  page = std::clamp(page, 0, static_cast<int>(pages_.size()) - 1);
  juggler->removeTweens(row_);
  previousPage_ = page;
  auto& action = PageSliderController::ME->ACTION;
  auto* target = pages_[static_cast<std::size_t>(page)].get();
  // The page being left and the target are both switched on, so both are drawn during the slide.
  // ENDED on arrival switches the first one off.
  action.dispatch(TouchPhase::MOVED, pages_[static_cast<std::size_t>(getPage())].get(), nullptr);
  action.dispatch(TouchPhase::MOVED, target, nullptr);

  double x = -page * setup_.visibleWidth;
  auto arrived = Handler(this, [target, &action] { action.dispatch(TouchPhase::ENDED, target, nullptr); });
  if (tween) {
    MTween->to(row_, 0.5, {{X, x}, {ON_COMPLETE, arrived}}, "easeOutExpo", true);
  } else {
    row_->x(x);
    // Without a tween the arrival is reported at once, so listeners get the same sequence either
    // way.
    arrived(this, nullptr);
  }
}

// --- the finger

void PageSlider::onTouch(TouchEvent& event) {
  auto* touch = event.getTouch(*row_);
  if (!touch || pages_.empty()) return;
  if (touch->phase == TouchPhase::BEGAN) gesture_.page = nullptr;  // ends an old gesture
  // A touch that begins while locked leaves the gesture without a page, so its later moves do
  // nothing even if the lock is lifted meanwhile.
  if (locked) return;
  if (touch->phase == TouchPhase::MOVED) return onMove(*touch);
  MOVING = false;
  // Lets a scroll that is still running pull the page back inside its limits when it ends.
  // Dragging clears this, so the page is not pulled away from the finger.
  fixVertical_ = true;
  if (touch->phase == TouchPhase::BEGAN) onPress(*touch);
  if (touch->phase == TouchPhase::ENDED) onRelease();
}

void PageSlider::onPress(const Touch& touch) {
  int index = getPage();
  const auto& page = pages_[static_cast<std::size_t>(index)];
  gesture_ = {.page = page,
              .index = index,
              .finger = touch.getLocation(*this),
              .rowX = row_->x(),
              .pageY = page->y()};
  // Stops the row and the page where they are, so the finger can catch them in motion.
  juggler->removeTweens(row_);
  juggler->removeTweens(page);
}

void PageSlider::onMove(const Touch& touch) {
  auto& [page, index, finger, rowX, pageY, direction, slides] = gesture_;
  if (!page) return;  // the slider was locked when this touch began, so the touch must not move it now
  Point way = touch.getLocation(*this) - finger;
  // The first part of the way decides whether the finger turns pages or scrolls a page.
  if (direction == Gesture::UNDECIDED && way.length() >= GestureHandler::SLOP) {
    // An exact diagonal counts as horizontal. The choice then holds for the rest of the gesture.
    direction = std::abs(way.x) < std::abs(way.y) ? Gesture::VERTICAL : Gesture::HORIZONTAL;
  }
  bool vertical = direction == Gesture::VERTICAL;
  // Once sliding has begun it stays on, so the row keeps following a finger that returns to its
  // starting point.
  slides |=
      vertical ? page->verticalScroll : setup_.horizontal && std::abs(way.x) > HORIZONTAL_MOVE_TOLERANCE;
  if (!slides) return;
  MOVING = true;
  fixVertical_ = false;
  PageSliderController::ME->ACTION.dispatch(TouchPhase::MOVED,
                                            pages_[static_cast<std::size_t>(getPage())].get(), &touch);
  if (vertical) {
    double y = pageY + way.y;
    // A position beyond the tolerance is ignored instead of clamped, so the page stays at the last
    // accepted one.
    if (y <= VERTICAL_MOVE_TOLERANCE && y >= lowestY(*page) - VERTICAL_MOVE_TOLERANCE) scroll(*page, y);
  } else {
    for (const auto& each : pages_) {
      // Switches on neighbours before they show. With a width of 768 and the row at -300, pages 0
      // and 1 are at -300 and 468 and qualify; page 2 at 1236 does not.
      bool comesIntoView = std::abs(row_->x() + each->x()) <= setup_.visibleWidth;
      if (comesIntoView) PageSliderController::ME->ACTION.dispatch(TouchPhase::MOVED, each.get(), &touch);
    }
    juggler->removeTweens(row_);
    MTween->to(row_, 0.300004, {{X, rowX + way.x}}, "easeOutExpo", true);
  }
}

void PageSlider::onRelease() {
  if (!gesture_.page) return;
  // If the page is already being sent to a limit, the end of that scroll need not check again.
  if (springBack(*gesture_.page)) fixVertical_ = false;

  int page = std::clamp(snappedPage(), 0, static_cast<int>(pages_.size()) - 1);
  // Has to come before `setPage`, which overwrites `previousPage_`. The value -1 can only be there
  // before the first `setPage`.
  if (page != previousPage_ && previousPage_ != -1) {
    PageSliderController::ME->addMovedComp(*pages_[static_cast<std::size_t>(getPage())]);
  }
  setPage(page);
  CHANGE_PAGE.dispatch(page, this);
}

/// The index of the page that the slider moves to if the finger is lifted now.
int PageSlider::snappedPage() const {
  // The padding is the distance needed to turn a page. From page 1 with width 768 and padding 100,
  // a row at -900 is past -868 and gives page 2, -600 is past -668 and gives page 0, and -800
  // stays on 1. Past the ends the result can be -1 or the page count, so the caller clamps it.
  double x = row_->x();
  double width = setup_.visibleWidth;
  int page = static_cast<int>(std::floor(-x / width)) + (x > -gesture_.index * width ? 1 : 0);
  if (x < -page * width - setup_.padding) return page + 1;
  if (x >= -page * width + setup_.padding) return page - 1;
  return page;
}

// --- scrolling

void PageSlider::onWheel(WheelEvent& event) {
  if (locked || pages_.empty() || !contains(event.target)) return;
  SliderContent& page = *pages_[static_cast<std::size_t>(getPage())];
  if (!page.verticalScroll || lowestY(page) >= 0) return;
  // Cleared only when this page can scroll; otherwise the event keeps its target for other
  // listeners.
  event.target = nullptr;
  // quick notches add up, so each one begins where the page is going, and not where it is just now
  double from = juggler->containsTweens(&page) ? goal_ : page.y();
  scroll(page, std::clamp(from - event.notches * ScrollView::WHEEL_STEP, lowestY(page), 0.0), 0.15);
}

double PageSlider::lowestY(const SliderContent& page) const {
  // The page's position at which its lower edge meets the bottom, or the screen's height if no
  // bottom is set. A page 1500 high, with bottom 1000 and the row at 100, gives -600.
  return (setup_.bottom ? setup_.bottom : Statics::TOTAL_H) - row_->y() - page.height();
}

void PageSlider::scroll(SliderContent& page, double y, double seconds) {
  if (!page.verticalScroll) return;
  // Taking the flag allows one pull back per release. `springBack` scrolls again even from exactly
  // 0, so without this the two would call each other endlessly.
  auto settle = [this, &page] {
    if (std::exchange(fixVertical_, false)) springBack(page, 0.300001);
  };
  goal_ = y;
  juggler->removeTweens(&page);
  MTween->to(&page, seconds, {{Y, y}, {ON_COMPLETE, {this, settle}}}, "easeOutCubic", true);
}

bool PageSlider::springBack(SliderContent& page, double seconds) {
  double y = page.y();
  double lowest = lowestY(page);
  if (y >= 0) scroll(page, 0, seconds);
  if (y <= lowest) scroll(page, lowest, seconds);
  return y >= 0 || y <= lowest;
}

// --- all sliders

PageSliderController::PageSliderController() { ACTION.listen({this, &PageSliderController::onAction}); }

void PageSliderController::onAction(TouchPhase phase, SliderContent* page) {
  TouchableComponent::ignoreClick(PageSlider::MOVING);
  if (!page) return;
  page->active(true);
  if (phase == TouchPhase::MOVED) {
    if (std::ranges::find(toDeactivate_, Weak<SliderContent>(page)) == toDeactivate_.end()) {
      toDeactivate_.push_back(page);
    }
  } else {
    // The page that was reached is usually in this list as well, so it is switched off here and
    // must be switched on again below. Pages deleted meanwhile are skipped.
    for (const auto& other : std::exchange(toDeactivate_, {})) {
      if (other) other->active(false);
    }
    page->active(true);
  }
  if (MorveskContext::ME->mobile()) idle(page, phase == TouchPhase::ENDED);
}

void PageSliderController::reset() {
  juggler->remove(idleOn_);
  juggler->remove(idleOff_);
}

void PageSliderController::idle(SliderContent* page, bool on) {
  if (TutorialController::ME->pendingAny()) return;
  reset();
  // Looked up by the page's class, so pages of one class share the entry.
  bool known = moved_.contains(typeid(*page));
  if (known || !on) return page->idle(false);
  // `page` is the owner of these callbacks, so they are not called when the page no longer exists.
  idleOn_ = juggler->delayCall({page, [page] { page->idle(true); }}, DELAY_ON);
  // Repeats itself: idling starts after DELAY_ON and lasts DELAY_OFF. The next start comes two
  // DELAY_ON later, since the nested call waits once and `idle` waits again. Both handles are kept
  // so that `reset` can stop the cycle at any point.
  idleOff_ = juggler->delayCall(
      {page,
       [this, page] {
         page->idle(false);
         idleOn_ = juggler->delayCall({page, [this, page] { idle(page, true); }}, DELAY_ON);
       }},
      DELAY_ON + DELAY_OFF);
}

}  // namespace varlo
