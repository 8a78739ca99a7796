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
  /// Adds a tween that starts when the last one of this timeline has ended.
  void add(Ref<Tween> tween);

 private:
  Ref<Tween> first_;
};

/// Builds movements: `MTween->to(chest, 0.4, {{SCALE, 1.2}, {DELAY, 0.1}}, "easeOutBack", true)`.
///
/// With `autoInitiate` the movement starts at once. Otherwise the caller starts it, or adds it to a chain:
///
///   MTween->timeline({MTween->to(…), MTween->callback({this, &Card::open}), MTween->fadeOut(card, 0.3)})->play();
class MorveskTween : public Object {
 public:
  static inline Singleton<MorveskTween> ME;

  Ref<Tween> create(Weak<Object> target, double seconds, const Props& props);
  Ref<Tween> to(Weak<Object> target, double seconds, const Props& props,
                std::string_view transition = "linear", bool autoInitiate = false);
  /// Gives the target the values of `props` at once. The tween then moves it from there back to the values
  /// that it had before.
  Ref<Tween> from(Weak<Object> target, double seconds, const Props& props,
                  std::string_view transition = "linear", bool autoInitiate = false);
  /// Starts to move the target to the values of `props` in `timeIn` seconds, and then back in `timeOut`
  /// seconds. If `timeOut` is 0, the way back takes `timeIn` seconds, too. Handlers such as ON_COMPLETE are
  /// called only on the way back.
  Ref<Tween> reverse(Weak<Object> target, double timeIn, const Props& props,
                     std::string_view transitionIn = "linear", double timeOut = 0,
                     std::string_view transitionOut = "");

  Ref<MorveskTimeline> timeline(const std::vector<Ref<Tween>>& tweens);
  static Ref<Tween> lastTweenOf(Ref<Tween> tween);

  // The next functions make tweens that can be put into a chain. Such a tween waits until it is started,
  // unless `autoInitiate` is true.
  Ref<Tween> callback(Callback<> handler, double delay = 0);
  Ref<Tween> setVisibility(const Ref<DisplayObject>& object, bool value, double delay = 0);
  Ref<Tween> removeFromParent(const Ref<DisplayObject>& object, double delay = 0);
  Ref<Tween> fadeOut(Weak<Object> object, double seconds, double delay = 0,
                     std::string_view transition = "linear", bool autoInitiate = false);
  Ref<Tween> fadeIn(Weak<Object> object, double seconds, double delay = 0,
                    std::string_view transition = "linear", bool autoInitiate = false);

  /// Makes a call after a delay. The delay begins at once, without a call of `play`.
  Ref<Tween> delayed(Callback<> handler, double delay = 0);

  /// Stops the tween and everything that is chained to it.
  void stop(const Ref<Tween>& tween);
  void stop(const Ref<MorveskTimeline>& timeline);
  /// Stops all tweens of the target.
  void stop(const Anima& target);
  void play(const Ref<MorveskTimeline>& timeline);
};

inline constexpr const Singleton<MorveskTween>& MTween = MorveskTween::ME;

}  // namespace view
