/*
 * Ties an animation's run to a component's visibility: prePlay() starts the steps and shows it,
 * and preStop() hides it and tells that it has completed. running_ is the shared switch that
 * Walker reads before each step. The touchable kind listens for touches while it is enabled and
 * turns them into its own hover, press and release signals.
 */
#include "view/animation/movie_component.h"

namespace view {

void MovieComponent::reset() {
  // finish() calls the listeners before the counters go back to 0.
  if (running_) finish();
  frameCount_ = 0;
  totalTime_ = 0;
}

void MovieComponent::prePlay() {
  reset();
  running_ = true;
  visible(true);
}

void MovieComponent::preStop() {
  // A second stop in the same run returns here, so completion is told once.
  if (!std::exchange(running_, false)) return;
  visible(false);
  tellCompleted();
}

void MovieComponent::dispose() {
  running_ = false;  // a disposed animation must not make another step, not even in this frame
  Component::dispose();
  if (holder()) holder()->remove(this);
}

TouchableMovieComponent::TouchableMovieComponent(int fps) : MovieComponent(fps) { touchable(true); }

void TouchableMovieComponent::enable() {
  if (std::exchange(enabled_, true)) return;
  useHandCursor(true);
  touched().listen({this, &TouchableMovieComponent::onTouch});
}

void TouchableMovieComponent::disable() {
  if (!std::exchange(enabled_, false)) return;
  useHandCursor(false);
  touched().unlisten({this, &TouchableMovieComponent::onTouch});
}

void TouchableMovieComponent::removeEventListeners() {
  MovieComponent::removeEventListeners();
  // enable() returns early while enabled_ is true, so the touch listener has to be restored here.
  if (enabled_) touched().listen({this, &TouchableMovieComponent::onTouch});
}

void TouchableMovieComponent::onTouch(TouchEvent& event) {
  if (handling_) return;
  // A handler may release this component, which has to live until the last dispatch.
  auto kept = weak_from_this().lock();
  Marked handling(handling_);
  if (auto* touch = event.getTouch(*this, TouchPhase::HOVER)) {
    HOVER.dispatch(touch);
  } else {
    UNHOVER.dispatch();
  }
  const Touch* touch = event.getTouch(*this);
  if (!touch || touch->tapCount == 0) return;
  if (touch->phase == TouchPhase::BEGAN) PRESS.dispatch(touch);
  if (touch->phase == TouchPhase::ENDED) RELEASE.dispatch(touch);
}

void TouchableMovieComponent::dispose() {
  MovieComponent::dispose();
  for (TouchSignal* signal : std::initializer_list<TouchSignal*>{&PRESS, &RELEASE, &HOVER, &UNHOVER}) {
    signal->dispose();
  }
}

void TouchableMovieComponent::set(Key key, const Value& value) {
  switch (key) {
    case Key::PRESS:
      return PRESS.listen(value.handler());
    case Key::RELEASE:
      return RELEASE.listen(value.handler());
    case Key::HOVER:
      return HOVER.listen(value.handler());
    case Key::ENABLED:
      return enabled(value.toBoolean());
    default:
      MovieComponent::set(key, value);
  }
}

}  // namespace view
