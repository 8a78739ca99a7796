#pragma once

#include "platform/input/touch.h"
#include "qorbin/events/event.h"
#include "view/component.h"

namespace view {

/// One thing that can happen to a touchable component. It passes the component and the touch, which is null
/// when a key or the program did it.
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
  /// Whether anybody ever listened.
  bool heard() const { return event_ != nullptr; }
  /// The event's name: "StoreButton_PRESS".
  const std::string& id() { return event().id(); }
  void dispatch(const Touch* touch = nullptr);
  void dispose();

 private:
  Listeners& event();

  Component* owner_;
  const char* name_;
  std::shared_ptr<Listeners> event_;  ///< made for the first listener
};

/// Such a thing that a property list can name: `{RELEASE, {this, &Store::onBuy}}` reads the same inside a
/// touchable component, where `RELEASE` is the component's own signal.
template <Key K>
class KeyedTouchSignal : public TouchSignal {
 public:
  using TouchSignal::TouchSignal;
  constexpr operator Key() const { return K; }
};

/// A component that can be touched. It reacts to nothing until it is enabled.
///
///   addComp<Card>({{ENABLED, true}, {CLICK, {this, &Table::onCard}}});
///   card->PRESS.listen({this, &Table::lift});
///
/// A click is a release near the press. RELEASE also comes when the finger lets go elsewhere, except from a
/// button. Everything that is added into a touchable component lets touches reach it.
class TouchableComponent : public Component {
 public:
  TouchableComponent();
  ~TouchableComponent() override;

  KeyedTouchSignal<Key::PRESS> PRESS{this, "PRESS"};
  KeyedTouchSignal<Key::RELEASE> RELEASE{this, "RELEASE"};
  KeyedTouchSignal<Key::CLICK> CLICK{this, "CLICK"};
  KeyedTouchSignal<Key::HOVER> HOVER{this, "HOVER"};  ///< at every movement over it
  TouchSignal HOVER_ONCE{this, "HOVER_ONCE"};         ///< when the pointer comes
  TouchSignal UNHOVER{this, "UNHOVER"};               ///< when it leaves, if HOVER_ONCE was heard

  virtual void enable();
  virtual void disable();
  bool isEnabled() const { return enabled_; }
  bool enabled() const { return enabled_; }
  void enabled(bool value) { value ? enable() : disable(); }

  /// While blocked it hears neither touches nor keys.
  void block() { blocked_ = true; }
  void unblock() { blocked_ = false; }
  bool blocked() const { return blocked_; }

  /// The keys that press it while it is enabled: 13 enter, 108 keypad enter, 32 space, 37 to 40 arrows.
  void assignKeys(std::vector<int> codes);

  /// The finger has left without pressing it: it looks as before, and hears UNHOVER.
  virtual void lift() { UNHOVER.dispatch(); }

  /// Does what a touch would: `play->emulate(play->CLICK)`. Nothing while it is hidden, off the stage or
  /// disabled.
  void emulate(TouchSignal& signal);

  /// Set while something slides under the finger: the release that follows is no click. The next press clears
  /// it.
  static bool ignoreClick();
  static void ignoreClick(bool value);

  void dispose() override;
  void set(Key key, const Value& value) override;
  Value get(Key key) const override;

 protected:
  // Subclasses refuse or decorate what happens.
  virtual void dispatchPress(const Touch* touch) { PRESS.dispatch(touch); }
  virtual void dispatchRelease(const Touch* touch) { RELEASE.dispatch(touch); }
  virtual void dispatchClick(const Touch* touch);
  /// Whether a key that goes down presses it: where a finger could, unless a subclass says otherwise.
  virtual bool verifyKeyEvent();
  /// Whether the finger lets go of it on it, and has moved no page meanwhile. So it does when a key is let go.
  bool isMeant(const Touch* touch) const;
  void resolveTouchableHierarchy(DisplayObject& child) override { child.touchable(true); }

  bool enabled_ = false;

 private:
  void onTouch(TouchEvent& event);
  void onHover(TouchEvent& event);
  void onKey(KeyEvent& event);
  void letKeyGo();
  void listenToKeys(bool on);

  std::vector<int> keys_;
  bool blocked_ = false;
  bool hovered_ = false;
  bool handling_ = false;  ///< a listener is at work; what it causes here is ignored
  bool keyHeld_ = false;
};

/// A touchable component whose delayed calls can be dropped all at once.
class UberTouchableComponent : public TouchableComponent {
 public:
  Ref<DelayedCall> delay(Callback<> function, double seconds);
  void killDelays();
  void dispose() override;

 private:
  std::vector<Ref<DelayedCall>> delays_;
};

}  // namespace view
