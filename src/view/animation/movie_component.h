#pragma once

#include "view/animation/path.h"
#include "view/touchable_component.h"

namespace view {

/// A component that is an animation itself. While it plays, `walk` is called for each step until it returns
/// true. It is visible only while it plays.
class MovieComponent : public Component, public Walker {
 public:
  using Walker::Walker;

  /// Stops and goes back to step 0.
  void reset();
  void prePlay() override;
  void preStop() override;
  void dispose() override;

  Signal<Object*>& completed() override { return Component::completed(); }
  Object* asObject() override { return this; }

 protected:
  void dropListeners() override { removeEventListeners(); }
  std::shared_ptr<Object> self() override { return weak_from_this().lock(); }
};

/// A movie component that can be touched. It dispatches PRESS and RELEASE, but no CLICK.
class TouchableMovieComponent : public MovieComponent {
 public:
  explicit TouchableMovieComponent(int fps = 0);

  KeyedTouchSignal<Key::PRESS> PRESS{this, "PRESS"};
  KeyedTouchSignal<Key::RELEASE> RELEASE{this, "RELEASE"};
  KeyedTouchSignal<Key::HOVER> HOVER{this, "HOVER"};
  /// dispatched at every touch event other than hovering
  TouchSignal UNHOVER{this, "UNHOVER"};

  virtual void enable();
  virtual void disable();
  bool enabled() const { return enabled_; }
  void enabled(bool value) {
    if (value) {
      enable();
    } else {
      disable();
    }
  }

  void removeEventListeners() override;
  void dispose() override;
  void set(Key key, const Value& value) override;

 protected:
  void resolveTouchableHierarchy(DisplayObject& child) override { child.touchable(true); }

 private:
  void onTouch(TouchEvent& event);

  bool enabled_ = false;
  bool handling_ = false;
};

}  // namespace view
