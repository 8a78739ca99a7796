#pragma once

#include "view/animation/animatables.h"
#include "view/animation/juggler.h"

namespace view {

/// Tweens that play one after another.
class MorveskTimeline : public Object {
 public:
  explicit MorveskTimeline(Ref<Tween> first) : first_(std::move(first)) {}

  const Ref<Tween>& tween() const { return first_; }
  Ref<Tween> play();
  Ref<Tween> stop();
  void dispose();
  /// Behind the last one.
  void add(Ref<Tween> tween);

 private:
  Ref<Tween> first_;
};

/// Builds movements: `MTween->to(chest, 0.4, {{SCALE, 1.2}, {DELAY, 0.1}}, "easeOutBack", true)`.
///
/// With `autoInitiate` the movement starts at once; without it the caller starts it, or chains it:
///
///   MTween->timeline({MTween->to(…), MTween->callback({this, &Card::open}), MTween->fadeOut(card, 0.3)})->play();
class MorveskTween : public Object {
 public:
  static inline One<MorveskTween> ME;

  Ref<Tween> create(Weak<Object> target, double seconds, const Props& props);
  Ref<Tween> to(Weak<Object> target, double seconds, const Props& props,
                std::string_view transition = "linear", bool autoInitiate = false);
  /// The target takes the values at once and moves back to where it was.
  Ref<Tween> from(Weak<Object> target, double seconds, const Props& props,
                  std::string_view transition = "linear", bool autoInitiate = false);
  /// There and back again, started. Handlers belong to the way back. A `timeOut` of 0 takes as long as the
  /// way there.
  Ref<Tween> reverse(Weak<Object> target, double timeIn, const Props& props,
                     std::string_view transitionIn = "linear", double timeOut = 0,
                     std::string_view transitionOut = "");

  Ref<MorveskTimeline> timeline(const std::vector<Ref<Tween>>& tweens);
  static Ref<Tween> lastTweenOf(Ref<Tween> tween);

  // Single steps for chains; none of them is started.
  Ref<Tween> callback(Callback<> handler, double delay = 0);
  Ref<Tween> setVisibility(const Ref<DisplayObject>& object, bool value, double delay = 0);
  Ref<Tween> removeFromParent(const Ref<DisplayObject>& object, double delay = 0);
  Ref<Tween> fadeOut(Weak<Object> object, double seconds, double delay = 0,
                     std::string_view transition = "linear", bool autoInitiate = false);
  Ref<Tween> fadeIn(Weak<Object> object, double seconds, double delay = 0,
                    std::string_view transition = "linear", bool autoInitiate = false);

  /// A call after a while, started.
  Ref<Tween> delayed(Callback<> handler, double delay = 0);

  /// Ends a chain: the tween and everything behind it.
  void stop(const Ref<Tween>& tween);
  void stop(const Ref<MorveskTimeline>& timeline);
  /// Ends every tween of the target.
  void stop(const Anima& target);
  void play(const Ref<MorveskTimeline>& timeline);
};

inline constexpr const One<MorveskTween>& MTween = MorveskTween::ME;

}  // namespace view
