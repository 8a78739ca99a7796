#pragma once

#include <span>

#include "platform/scene/display_object.h"
#include "platform/time/juggler.h"
#include "view/base.h"

namespace view {

/// The one scheduler of the game: `juggler->delayCall({this, &Screen::hint}, 1.5)`. Every tween, delayed
/// call, clip and timer runs in it, so all of them rest while nothing is drawn.
class MorveskJuggler : public Juggler {
 public:
  static inline One<MorveskJuggler> ME;

  using Juggler::add;
  /// Moves a path or another animator without a display of its own, and keeps it until it leaves.
  template <std::derived_from<Animatable> T>
  requires(!std::derived_from<T, DisplayObject> && !std::same_as<T, Tween> &&
           !std::same_as<T, DelayedCall>) void add(const Ref<T>& animator) {
    if (animator) put(*animator, animator);
  }

  /// Runs the call right after the next advance of everything, in the order in which calls came.
  void dispatchNextFrame(Callback<> call);

  /// Takes out every tween of these: `juggler->removeTweens(chest, collect)`.
  template <class... T>
  void removeTweens(const Ref<T>&... targets) {
    (Juggler::removeTweens(targets.get()), ...);
  }
  using Juggler::removeTweens;
  /// The same for many targets; what is chained behind their tweens never starts.
  void removeTweenList(std::span<const Object* const> targets);

  void advanceTime(double seconds) override;

  /// Tells the remote log how many animatables of each class it holds.
  void dump() const;

 private:
  friend One<MorveskJuggler>;
  MorveskJuggler();

  std::vector<Callback<>> nextFrame_;
};

inline constexpr const One<MorveskJuggler>& juggler = MorveskJuggler::ME;

}  // namespace view
