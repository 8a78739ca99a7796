#pragma once

#include <span>

#include "platform/scene/display_object.h"
#include "platform/time/juggler.h"
#include "view/base.h"

namespace view {

/// The game's scheduler: `juggler->delayCall({this, &Screen::hint}, 1.5)`. It runs tweens, delayed calls,
/// clips and timers. They advance only when a frame is drawn, so they stop while the app sleeps.
class MorveskJuggler : public Juggler {
 public:
  static inline Singleton<MorveskJuggler> ME;

  using Juggler::add;
  /// Runs an animation that is not visible itself, such as a `Path`, which moves other objects. Keeps it
  /// alive until it ends.
  template <std::derived_from<Animatable> T>
  requires(!std::derived_from<T, DisplayObject> && !std::same_as<T, Tween> &&
           !std::same_as<T, DelayedCall>) void add(const Ref<T>& animator) {
    if (animator) put(*animator, animator);
  }

  /// Makes the call at the end of the next frame's animation. Calls are made in the order in which they were
  /// added.
  void dispatchNextFrame(Callback<> call);

  /// Removes all tweens of these objects: `juggler->removeTweens(chest, collect)`.
  template <class... T>
  void removeTweens(const Ref<T>&... targets) {
    (Juggler::removeTweens(targets.get()), ...);
  }
  using Juggler::removeTweens;
  /// Removes all tweens of the targets in a list. Tweens that are chained to the removed ones never start.
  void removeTweenList(std::span<const Object* const> targets);

  void advanceTime(double seconds) override;

  /// Writes to the remote log how many animations of each class are running.
  void dump() const;

 private:
  friend Singleton<MorveskJuggler>;
  MorveskJuggler();

  std::vector<Callback<>> nextFrame_;
};

inline constexpr const Singleton<MorveskJuggler>& juggler = MorveskJuggler::ME;

}  // namespace view
