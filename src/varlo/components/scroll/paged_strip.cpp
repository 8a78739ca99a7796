/*
 * Turns a drag into steps from page to page. `onDrag` adds the finger's movement to a position
 * that is not shown, and tweens the strip to the nearest page only when that page changes.
 */
#include "varlo/components/scroll/paged_strip.h"

#include "view/animation/tween.h"

namespace varlo {

PagedStrip::PagedStrip(const Ref<DisplayObject>& strip, double pageWidth)
    : strip_(strip),
      gestures_(make<GestureHandler>(strip, GestureHandler::Steps{this, &PagedStrip::onDrag})),
      pageWidth_(pageWidth) {
  strip->touched().listen({this, &PagedStrip::onTouch});
}

void PagedStrip::limits(double lowest, double highest) {
  // `std::clamp` in `onDrag` needs a lowest value that is not above the highest. If it would be,
  // both become equal and the strip stays put.
  lowest_ = std::min(lowest, highest);
  highest_ = highest;
}

void PagedStrip::placeAt(double x) {
  juggler->removeTweens(strip_);
  moving_ = false;
  strip_->x(offset_ = goal_ = x);
}

/// Each drag begins at the page that is shown. What is left of the drag before must not count.
void PagedStrip::onTouch(const TouchEvent& event) {
  if (event.getTouch(*strip_, TouchPhase::BEGAN)) offset_ = goal_;
}

void PagedStrip::onDrag(Point movement) {
  offset_ = std::clamp(offset_ + movement.x, lowest_, highest_);
  bool atAnEnd = offset_ == lowest_ || offset_ == highest_;
  // With pages 200 wide and limits of -500 and 0, an offset of -310 gives floor(-1.05) = -2, so
  // the goal is -400. At -500 the goal is the limit itself, although no page begins there.
  double page = std::floor(offset_ / pageWidth_ + 0.5) * pageWidth_;
  double goal = atAnEnd ? offset_ : std::clamp(page, lowest_, highest_);
  if (std::exchange(goal_, goal) == goal) return;
  moving_ = true;
  juggler->removeTweens(strip_);
  Handler arrived{this, [this] { moving_ = false; }};
  MTween->to(strip_, 0.4, {{Key::X, goal}, {Key::ON_COMPLETE, arrived}}, transition, true);
}

}  // namespace varlo
