#pragma once

#include "view/animation/path.h"
#include "view/touchable_component.h"

namespace view {

/// A component that is a movie of its own: while it plays, `walk` runs once a step until it answers true. It
/// is on screen only while it plays.
class MovieComponent : public Component, public Walker {
 public:
  using Walker::Walker;

  /// Ends a run and goes back to step 0.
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

/// One that can be touched: no clicks, and no matter how far the finger moves.
class TouchableMovieComponent : public MovieComponent {
 public:
  explicit TouchableMovieComponent(int fps = 0);

  KeyedTouchSignal<Key::PRESS> PRESS{this, "PRESS"};
  KeyedTouchSignal<Key::RELEASE> RELEASE{this, "RELEASE"};
  KeyedTouchSignal<Key::HOVER> HOVER{this, "HOVER"};
  TouchSignal UNHOVER{this, "UNHOVER"};  ///< at every touch that is no hovering

  virtual void enable();
  virtual void disable();
  bool enabled() const { return enabled_; }
  void enabled(bool value) { value ? enable() : disable(); }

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
