#pragma once

#include "platform/scene/display_object.h"
#include "platform/time/juggler.h"
#include "view/base.h"

namespace view {

class Component;

/// Something to play: a frame clip, a movie component, a path, or whatever else a juggler can move.
class Anima {
 public:
  template <std::derived_from<Animatable> T>
  Anima(const Ref<T>& anima) : Anima(anima.get()) {
    if constexpr (!std::derived_from<T, DisplayObject>) kept_ = anima;  // nobody else may hold a path
  }
  Anima(Animatable* anima) : animatable_(anima), object_(anima ? anima->asObject() : nullptr) {}

  /// Null once it is gone.
  Animatable* get() const { return object_ ? animatable_ : nullptr; }
  Object* object() const { return object_.get(); }
  template <class T>
  T* as() const {
    return dynamic_cast<T*>(get());
  }
  const std::shared_ptr<Animatable>& kept() const { return kept_; }

 private:
  Animatable* animatable_;
  Weak<Object> object_;
  std::shared_ptr<Animatable> kept_;
};

/// The one way to play and stop anything animated. Components offer it as `play`, `stop` and `playAnima`.
class Animatables {
 public:
  using Listener = Callback<Object*>;
  static constexpr int ENDLESS = -1;

  static void play(const Anima& anima) { playAnimatable(anima); }
  /// `complete` is told at the end, of each pass for a frame clip. So is `repeat`, which only clips know.
  static void playAnimatable(const Anima& anima, Listener complete = {}, Listener repeat = {});
  /// Hides it, ends it and drops its listeners. A start that is still to come is cancelled.
  static void stop(const Anima& anima);

  /// Plays that many passes and then calls `complete`; `repeat` is called before each. Nothing starts when
  /// the component for which it plays is gone by then.
  static void playAnima(Component* comp, const Anima& anima, int loops = ENDLESS, Listener complete = {},
                        double delayInMillis = 0, Listener repeat = {});
};

}  // namespace view
