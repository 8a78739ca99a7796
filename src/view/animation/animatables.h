#pragma once

#include "platform/scene/display_object.h"
#include "platform/time/juggler.h"
#include "view/base.h"

namespace view {

class Component;

/// Something that can be played: a frame clip, a movie component, a path, or anything else that the juggler
/// moves.
class Anima {
 public:
  template <std::derived_from<Animatable> T>
  Anima(const Ref<T>& anima) : Anima(anima.get()) {
    // keeps a path alive, because it may have no other owner
    if constexpr (!std::derived_from<T, DisplayObject>) kept_ = anima;
  }
  Anima(Animatable* anima) : animatable_(anima), object_(anima ? anima->asObject() : nullptr) {}

  /// The thing to play. Null when it no longer exists.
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

/// Plays and stops anything animated. Components offer these functions as `play`, `stop` and `playAnima`.
class Animatables {
 public:
  using Listener = Callback<Object*>;
  static constexpr int ENDLESS = -1;

  static void play(const Anima& anima) { playAnimatable(anima); }
  /// For a frame clip, `complete` and `repeat` are both called at the end of each pass. For a `Walker`,
  /// `complete` is called when it has ended, and `repeat` is ignored.
  static void playAnimatable(const Anima& anima, Listener complete = {}, Listener repeat = {});
  /// Ends the animation, hides it and removes its listeners. Also cancels a delayed start.
  static void stop(const Anima& anima);

  /// Plays `loops` passes and then calls `complete`. `repeat` is called before each pass. After a delay
  /// nothing starts if `comp` no longer exists.
  static void playAnima(Component* comp, const Anima& anima, int loops = ENDLESS, Listener complete = {},
                        double delayInMillis = 0, Listener repeat = {});
};

}  // namespace view
