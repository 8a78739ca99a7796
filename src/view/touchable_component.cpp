#include "view/touchable_component.h"

#include <algorithm>

#include "platform/app/app.h"
#include "platform/scene/layer.h"
#include "qorbin/statics.h"
#include "view/animation/juggler.h"

namespace view {

namespace {

/// Whether the finger is still near the place of its press. This tells a click from a slide.
bool isNearItsBeginning(const Touch& touch) {
  auto* layer = Layer::current();
  double tolerance = 20 * (layer ? layer->contentScaleFactor() : 1);
  Point way = touch.global - touch.began;
  return std::abs(way.x) <= tolerance && std::abs(way.y) <= tolerance;
}

/// Whether the last press drags something. See `TouchableComponent::ignoreClick`.
struct Drag : Object {
  static inline Singleton<Drag> ME;
  bool ignoreClick = false;
};

}  // namespace

// --- signals

TouchSignal::Listeners& TouchSignal::event() {
  if (!event_) event_ = make<Listeners>(std::string(classOf(*owner_)) + "_" + name_);
  return *event_;
}

void TouchSignal::dispatch(const Touch* touch) {
  if (auto event = event_) event->dispatch(owner_, touch);
}

void TouchSignal::dispose() {
  if (event_) event_->dispose();
  event_.reset();
}

// --- life

TouchableComponent::TouchableComponent() { touchable(true); }
TouchableComponent::~TouchableComponent() = default;

void TouchableComponent::enable() {
  if (std::exchange(enabled_, true)) return;
  useHandCursor(true);
  touched().listen({this, &TouchableComponent::onTouch});
  listenToKeys(!keys_.empty());
}

void TouchableComponent::disable() {
  if (!std::exchange(enabled_, false)) return;
  useHandCursor(false);
  touched().unlisten({this, &TouchableComponent::onTouch});
  listenToKeys(false);
  press_ = 0;  // who still holds it does not mean what it does when it is on again
}

void TouchableComponent::dispose() {
  listenToKeys(false);
  for (TouchSignal* signal :
       {static_cast<TouchSignal*>(&PRESS), static_cast<TouchSignal*>(&RELEASE),
        static_cast<TouchSignal*>(&CLICK), static_cast<TouchSignal*>(&HOVER), &HOVER_ONCE, &UNHOVER}) {
    signal->dispose();
  }
  Component::dispose();
  hovered_ = false;
}

void TouchableComponent::set(Key key, const Value& value) {
  switch (key) {
    case Key::PRESS:
      return PRESS.listen(value.handler());
    case Key::RELEASE:
      return RELEASE.listen(value.handler());
    case Key::CLICK:
      return CLICK.listen(value.handler());
    case Key::HOVER:
      return HOVER.listen(value.handler());
    case Key::ENABLED:
      return enabled(value.toBoolean());
    default:
      Component::set(key, value);
  }
}

Value TouchableComponent::get(Key key) const {
  return key == Key::ENABLED ? Value(enabled_) : Component::get(key);
}

// --- touches

void TouchableComponent::onTouch(TouchEvent& event) {
  if (blocked_ || handling_) return;
  // keeps this component alive, because a listener may remove the last reference to it
  auto kept = weak_from_this().lock();
  Marked handling(handling_);
  onHover(event);
  const Touch* touch = event.getTouch(*this);
  if (!touch || touch->tapCount == 0) return;
  if (touch->phase == TouchPhase::BEGAN) {
    ignoreClick(false);
    press_ = touch->press;
    refused_ = refuses();
    if (PRESS.heard() && !refused_) dispatchPress(touch);
  } else if (touch->phase == TouchPhase::ENDED) {
    // a press that began while this component was off is not for what it does now
    if (touch->press != press_ || refused_) return;
    if (RELEASE.heard()) dispatchRelease(touch);
    if (CLICK.heard() && isNearItsBeginning(*touch)) dispatchClick(touch);
  }
}

void TouchableComponent::onHover(TouchEvent& event) {
  if (!event.getTouch(*this)) {
    if (std::exchange(hovered_, false)) UNHOVER.dispatch();
  } else if (auto* touch = event.getTouch(*this, TouchPhase::HOVER)) {
    if (HOVER_ONCE.heard() && !std::exchange(hovered_, true)) HOVER_ONCE.dispatch(touch);
    HOVER.dispatch(touch);
  }
}

void TouchableComponent::dispatchClick(const Touch* touch) {
  if (!ignoreClick()) CLICK.dispatch(touch);
}

bool TouchableComponent::ignoreClick() { return Drag::ME->ignoreClick; }
void TouchableComponent::ignoreClick(bool value) { Drag::ME->ignoreClick = value; }

bool TouchableComponent::isMeant(const Touch* touch) const {
  if (!touch) return true;
  return !ignoreClick() && (isNearItsBeginning(*touch) || localBounds().contains(touch->getLocation(*this)));
}

void TouchableComponent::emulate(TouchSignal& signal) {
  if (!visible() || !stage() || !enabled_ || handling_) return;
  auto kept = weak_from_this().lock();
  Marked handling(handling_);
  if (&signal == &PRESS) {
    dispatchPress(nullptr);
  } else if (&signal == &RELEASE) {
    dispatchRelease(nullptr);
  } else if (&signal == &CLICK) {
    dispatchClick(nullptr);
  } else {
    signal.dispatch();
  }
}

// --- keys

void TouchableComponent::assignKeys(std::vector<int> codes) {
  keys_ = std::move(codes);
  if (enabled_) listenToKeys(!keys_.empty());
}

void TouchableComponent::listenToKeys(bool on) {
  keyHeld_ = keyHeld_ && on;
  auto* layer = Layer::current();
  if (!layer) return;
  auto& keys = layer->stage().keys;
  if (on) {
    keys.listen({this, &TouchableComponent::onKey});
  } else {
    keys.unlisten({this, &TouchableComponent::onKey});
  }
}

bool TouchableComponent::verifyKeyEvent() { return !blocked_ && App::ME->reaches(*this); }

void TouchableComponent::onKey(KeyEvent& event) {
  if (std::ranges::find(keys_, event.keyCode) == keys_.end()) return;
  if (!event.down) return letKeyGo(!event.cancelled && !BlockKeyboard::ME->isBlocked());
  // While a key is held down, its event is repeated. A repetition must not press this component, because the
  // player may have meant another button when the key went down.
  if (keyHeld_ || event.repeated || BlockKeyboard::ME->isBlocked() || !verifyKeyEvent()) return;
  if (!event.take(*this)) return;
  keyHeld_ = true;
  refused_ = refuses();
  ignoreClick(false);  // a drag that ended long ago must not spoil this key's click
  if (PRESS.heard() && !refused_) emulate(PRESS);
}

void TouchableComponent::letKeyGo(bool counts) {
  if (!std::exchange(keyHeld_, false) || refused_) return;
  if (counts && visible() && stage()) {
    if (RELEASE.heard()) emulate(RELEASE);
    if (CLICK.heard()) emulate(CLICK);
  } else if (RELEASE.heard()) {
    // end the press like a finger that is lifted elsewhere, or a button would go on looking pressed
    auto kept = weak_from_this().lock();
    Touch elsewhere{.global = Touch::ELSEWHERE, .phase = TouchPhase::ENDED};
    dispatchRelease(&elsewhere);
  }
}

// --- with delays of its own

Ref<DelayedCall> UberTouchableComponent::delay(Callback<> function, double seconds) {
  // remove finished calls from the list of delayed calls, which would otherwise grow without end
  std::erase_if(delays_, [](const auto& call) { return call->jugglerIndex() < 0; });
  auto call = juggler->delayCall(std::move(function), seconds);
  if (call) delays_.push_back(call);
  return call;
}

void UberTouchableComponent::killDelays() {
  for (const auto& call : std::exchange(delays_, {})) juggler->remove(call);
}

void UberTouchableComponent::dispose() {
  TouchableComponent::dispose();
  killDelays();
}

}  // namespace view
