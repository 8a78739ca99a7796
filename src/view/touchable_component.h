#pragma once

#include "platform/input/touch.h"
#include "qorbin/events/event.h"
#include "view/component.h"

namespace view {

/// An event of a touchable component. Listeners get the component and the touch. The touch is null when a key
/// or the program caused the event.
class TouchSignal {
 public:
  using Listeners = Event<Object*, const Touch*>;

  TouchSignal(Component* owner, const char* name) : owner_(owner), name_(name) {}
  TouchSignal(const TouchSignal&) = delete;

  void listen(Handler handler) { event().listen(std::move(handler)); }
  void listenOnce(Handler handler) { event().listenOnce(std::move(handler)); }
  void unlisten(const Handler& handler) {
    if (event_) event_->unlisten(handler);
  }
  /// Whether anybody has listened to this event so far. If not, it need not be dispatched.
  bool heard() const { return event_ != nullptr; }
  /// The event's name, made of the component's class and the kind of event, such as "StoreButton_PRESS".
  const std::string& id() { return event().id(); }
  void dispatch(const Touch* touch = nullptr);
  void dispose();

 private:
  Listeners& event();

  Component* owner_;
  const char* name_;
  std::shared_ptr<Listeners> event_;  ///< the listeners; null until the first one is added
};

/// A signal that can also be used as a key in property lists, as in `{RELEASE, {this, &Store::onBuy}}`.
template <Key K>
class KeyedTouchSignal : public TouchSignal {
 public:
  using TouchSignal::TouchSignal;
  constexpr operator Key() const { return K; }
};

/// A component that can be touched. It does not react until it is enabled.
///
///   addComp<Card>({{ENABLED, true}, {CLICK, {this, &Table::onCard}}});
///   card->PRESS.listen({this, &Table::lift});
///
/// CLICK is dispatched only if the finger is lifted near the place of the press. RELEASE is dispatched
/// wherever the finger is lifted, but buttons ignore a release outside of them.
class TouchableComponent : public Component {
 public:
  TouchableComponent();
  ~TouchableComponent() override;

  KeyedTouchSignal<Key::PRESS> PRESS{this, "PRESS"};
  KeyedTouchSignal<Key::RELEASE> RELEASE{this, "RELEASE"};
  KeyedTouchSignal<Key::CLICK> CLICK{this, "CLICK"};
  /// dispatched at every movement of the pointer over the component
  KeyedTouchSignal<Key::HOVER> HOVER{this, "HOVER"};
  TouchSignal HOVER_ONCE{this, "HOVER_ONCE"};  ///< dispatched once when the pointer enters the component
  /// Dispatched when the pointer leaves the component, if HOVER_ONCE has a listener. Also dispatched when a
  /// press is cancelled, for example because the player begins to scroll.
  TouchSignal UNHOVER{this, "UNHOVER"};

  virtual void enable();
  virtual void disable();
  bool isEnabled() const { return enabled_; }
  bool enabled() const { return enabled_; }
  void enabled(bool value) {
    if (value) {
      enable();
    } else {
      disable();
    }
  }

  /// Between `block` and `unblock` the component ignores touches and keys.
  void block() { blocked_ = true; }
  void unblock() { blocked_ = false; }
  bool blocked() const { return blocked_; }

  /// Called when a press begins, by hand or key. If true, that press does nothing.
  virtual bool refuses() { return false; }

  /// Sets the keys of the keyboard that work like a touch on this component. `codes` are key codes, such as
  /// 13 for enter and 32 for space.
  void assignKeys(std::vector<int> codes);

  /// Called when a press comes to nothing, because the finger has left the component or begun to scroll.
  /// Buttons also restore their look here.
  virtual void lift() { UNHOVER.dispatch(); }

  /// Has the same effect as a touch: `play->emulate(play->CLICK)`. Does nothing while the component is
  /// hidden, disabled or not on the stage.
  void emulate(TouchSignal& signal);

  /// Set when the finger has begun to drag something, so that the release is no click. The next press resets
  /// it.
  static bool ignoreClick();
  static void ignoreClick(bool value);

  void dispose() override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 protected:
  // Subclasses override these functions to refuse a press, release or click, or to react to it.
  virtual void dispatchPress(const Touch* touch) { PRESS.dispatch(touch); }
  virtual void dispatchRelease(const Touch* touch) { RELEASE.dispatch(touch); }
  virtual void dispatchClick(const Touch* touch);
  /// Whether a key may press the component now. By default this is so when a finger could press it.
  virtual bool verifyKeyEvent();
  /// Whether a release triggers the component: the finger must be over it or near the place of the press, and
  /// must not have scrolled a page. Always true for a key.
  bool isMeant(const Touch* touch) const;
  void resolveTouchableHierarchy(DisplayObject& child) override { child.touchable(true); }

  bool enabled_ = false;

 private:
  void onTouch(TouchEvent& event);
  void onHover(TouchEvent& event);
  void onKey(KeyEvent& event);
  void letKeyGo(bool counts);
  void listenToKeys(bool on);

  std::vector<int> keys_;
  bool blocked_ = false;
  bool hovered_ = false;
  /// true while a listener is running; further events of this component are ignored meanwhile
  bool handling_ = false;
  bool keyHeld_ = false;
  int press_ = 0;         ///< the last press that has begun on this component
  bool refused_ = false;  ///< whether that press does not count
};

/// A touchable component whose delayed calls can be cancelled all at once.
class UberTouchableComponent : public TouchableComponent {
 public:
  Ref<DelayedCall> delay(Callback<> function, double seconds);
  void killDelays();
  void dispose() override;

 private:
  std::vector<Ref<DelayedCall>> delays_;
};

}  // namespace view
