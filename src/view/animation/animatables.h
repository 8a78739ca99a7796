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
    // keep the animation alive: unlike an object on the screen, it may have no other owner
    if constexpr (!std::derived_from<T, DisplayObject>) kept_ = anima;
  }
  Anima(Animatable* anima) : animatable_(anima), object_(anima ? anima->asObject() : nullptr) {}

  /// Returns the object to play, such as a frame clip. Null when the object no longer exists.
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

/// Plays and stops animations of any kind.
class Animatables {
 public:
  using Listener = Callback<Object*>;
  static constexpr int ENDLESS = -1;

  static void play(const Anima& anima) { playAnimatable(anima); }
  /// A sequence of pictures (`FrameClip`) calls `complete` and `repeat` each time it has shown its last
  /// picture. An animation that moves things step by step (`Walker`) calls only `complete`, when it has
  /// ended.
  static void playAnimatable(const Anima& anima, Listener complete = {}, Listener repeat = {});
  /// Ends the animation, hides it and removes its listeners. Also cancels a delayed start.
  static void stop(const Anima& anima);

  /// Plays an animation `loops` times after a delay, and then calls `complete`. Nothing is played if `comp`
  /// is disposed of during the delay.
  static void playAnima(Component* comp, const Anima& anima, int loops = ENDLESS, Listener complete = {},
                        double delayInMillis = 0, Listener repeat = {});
};

}  // namespace view
