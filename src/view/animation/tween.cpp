/*
 * Builds tweens on top of the juggler and links them through nextTween, so that one follows
 * another. A tween waits until it is added to the juggler, by autoInitiate or a timeline's play(),
 * or until its turn in a chain comes. Calls, visibility changes and removals are made as tweens of
 * no length, so they fit into the same chains as movements.
 */
#include "view/animation/tween.h"

#include <algorithm>
#include <set>

#include "platform/scene/display_object.h"

namespace view {

namespace {

/// Every tween needs a target. This one is for tweens that only wait and change nothing.
struct Token : Object {
  static inline Singleton<Token> ME;
  void set(Key, const Value&) override {}
  Value get(Key) const override { return 0; }
};

Props with(std::string_view transition, const Props& props) {
  Props all{{TRANSITION, transition.empty() ? "linear" : transition}};
  all.insert(all.end(), props.begin(), props.end());
  return all;
}

}  // namespace

// --- timelines

Ref<Tween> MorveskTimeline::play() {
  juggler->add(first_);
  return first_;
}

Ref<Tween> MorveskTimeline::stop() {
  MTween->stop(first_);
  return first_;
}

void MorveskTimeline::dispose() {
  stop();
  first_.reset();
}

void MorveskTimeline::add(Ref<Tween> tween) { MTween->lastTweenOf(first_)->nextTween = std::move(tween); }

Ref<MorveskTimeline> MorveskTween::timeline(const std::vector<Ref<Tween>>& tweens) {
  // An empty list gives null, which play() and stop() for timelines accept.
  if (tweens.empty()) return nullptr;
  // Overwrites the links of all tweens but the last. If one of those already leads a chain of its
  // own, the rest of that chain is cut off; the last tween keeps what follows it.
  for (std::size_t i = 1; i < tweens.size(); ++i) tweens[i - 1]->nextTween = tweens[i];
  return make<MorveskTimeline>(tweens.front());
}

// The chain must have an end. Unlike stop(), this walk does not notice a chain that leads back to
// its start.
Ref<Tween> MorveskTween::lastTweenOf(Ref<Tween> tween) {
  while (tween && tween->nextTween) tween = tween->nextTween;
  return tween;
}

// --- movements

Ref<Tween> MorveskTween::create(Weak<Object> target, double seconds, const Props& props) {
  return juggler->create(target, seconds, props);
}

Ref<Tween> MorveskTween::to(Weak<Object> target, double seconds, const Props& props,
                            std::string_view transition, bool autoInitiate) {
  auto tween = create(target, seconds, with(transition, props));
  if (autoInitiate) juggler->add(tween);
  return tween;
}

Ref<Tween> MorveskTween::from(Weak<Object> target, double seconds, const Props& props,
                              std::string_view transition, bool autoInitiate) {
  Props back;
  // The old values have to be read before apply() overwrites them. If X is 100 and `props` says 0,
  // the target jumps to 0 and the tween brings it back to 100.
  for (const auto& [key, value] : props) back.push_back({key, target->get(key)});
  platform::apply(*target.get(), props);
  return to(target, seconds, back, transition, autoInitiate);
}

Ref<Tween> MorveskTween::reverse(Weak<Object> target, double timeIn, const Props& props,
                                 std::string_view transitionIn, double timeOut,
                                 std::string_view transitionOut) {
  Props there, back;
  for (const auto& property : props) {
    if (property.value.as<Handler>()) {
      back.push_back(property);
    } else {
      there.push_back(property);
      // Remembers where the target is now, before the first tween is started and can move it.
      back.push_back({property.key, target->get(property.key)});
    }
  }
  auto first = to(target, timeIn, there, transitionIn, true);
  // The way back is not given to the juggler here; it is started as the successor of the first
  // tween. With a timeIn of 0.4 and a timeOut of 0, each way takes 0.4 seconds.
  first->nextTween =
      to(target, timeOut > 0 ? timeOut : timeIn, back, transitionOut.empty() ? transitionIn : transitionOut);
  return first;
}

Ref<Tween> MorveskTween::callback(Callback<> handler, double delay) {
  // The tween has no length, so the delay alone decides when its end, and with it the call, comes.
  return to(Token::ME.get(), 0, {{DELAY, delay}, {ON_COMPLETE, {this, [handler] { handler(); }}}});
}

Ref<Tween> MorveskTween::delayed(Callback<> handler, double delay) {
  auto tween = callback(std::move(handler), delay);
  juggler->add(tween);
  return tween;
}

Ref<Tween> MorveskTween::setVisibility(const Ref<DisplayObject>& object, bool value, double delay) {
  // The function holds a plain pointer, so it does not itself keep the object alive while the
  // tween waits.
  return callback({object.get(), [object = object.get(), value] { object->visible(value); }}, delay);
}

Ref<Tween> MorveskTween::removeFromParent(const Ref<DisplayObject>& object, double delay) {
  return callback({object.get(), [object = object.get()] { object->removeFromParent(); }}, delay);
}

Ref<Tween> MorveskTween::fadeOut(Weak<Object> object, double seconds, double delay,
                                 std::string_view transition, bool autoInitiate) {
  return to(object, seconds, {{ALPHA, 0}, {DELAY, delay}}, transition, autoInitiate);
}

Ref<Tween> MorveskTween::fadeIn(Weak<Object> object, double seconds, double delay,
                                std::string_view transition, bool autoInitiate) {
  return to(object, seconds, {{ALPHA, 1}, {DELAY, delay}}, transition, autoInitiate);
}

// --- stop and play

void MorveskTween::stop(const Ref<Tween>& tween) {
  // The last tween of a chain can lead back to the first. Without the set `stopped`, this loop would never
  // end.
  std::set<Tween*> stopped;
  // The tween that runs now may be any link of the chain, so every link is removed and not just
  // the first.
  for (Tween* at = tween.get(); at && stopped.insert(at).second; at = at->nextTween.get())
    juggler->remove(at);
}

void MorveskTween::stop(const Ref<MorveskTimeline>& timeline) {
  if (timeline) timeline->stop();
}

void MorveskTween::stop(const Anima& target) { juggler->removeTweens(target.object()); }

void MorveskTween::play(const Ref<MorveskTimeline>& timeline) {
  if (timeline) timeline->play();
}

}  // namespace view
