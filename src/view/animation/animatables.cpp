/*
 * Starts, repeats and stops clips, walkers and other animations through the shared juggler.
 * `playAnima` wraps the request in a `Passes` object and calls its `next`, either at once or from
 * a delayed call. In a counted run, `next` plays one pass and hands itself on as the listener, so
 * the end of one pass leads to the next. Delayed starts are noted in `PendingStarts`, where `stop`
 * finds and cancels them.
 */
#include "view/animation/animatables.h"

#include <map>

#include "view/animation/frame_clip.h"
#include "view/animation/juggler.h"
#include "view/animation/movie_component.h"

namespace view {

namespace {

/// Animations that start after a delay. The key of `calls` is the animated object.
struct PendingStarts : Object {
  static inline Singleton<PendingStarts> ME;
  std::multimap<const Object*, Ref<DelayedCall>> calls;

  void cancel(const Object* anima) {
    auto [from, to] = calls.equal_range(anima);
    for (auto at = from; at != to; ++at) juggler->remove(at->second);
    calls.erase(from, to);
  }
  // A negative index means that the call is no longer in the juggler. Each delayed start that
  // fires drops such entries.
  void forgetStarted() {
    std::erase_if(calls, [](const auto& entry) { return entry.second->jugglerIndex() < 0; });
  }
};

/// Repeats an animation as often as the caller of `playAnima` wants.
struct Passes : Object, std::enable_shared_from_this<Passes> {
  Passes(const Anima& anima, int left, Animatables::Listener complete, Animatables::Listener repeat)
      : anima(anima), left(left), complete(std::move(complete)), repeat(std::move(repeat)) {}

  // With `left` at 2, the first call leaves 1 and plays, the second leaves 0 and plays, and the
  // third stops the animation and calls `complete`. `repeat` is called before each pass, even the
  // first.
  void next(Object* sender) {
    if (left < Animatables::ENDLESS) throw MorveskError("unexpected loops: " + std::to_string(left));
    if (left == 0) {
      Animatables::stop(anima);
      return complete(sender);
    }
    repeat(sender);
    if (left == Animatables::ENDLESS) return Animatables::playAnimatable(anima, {}, repeat);
    --left;
    // The listener from the first pass is still on the clip, so later passes only restart it.
    // Adding it again would run `next` twice for one ending.
    if (auto* clip = anima.as<FrameClip>(); clip && std::exchange(listening, true)) return clip->play();
    Animatables::playAnimatable(anima,
                                {this, [self = shared_from_this()](Object* sender) { self->next(sender); }});
  }

  Anima anima;
  int left;
  Animatables::Listener complete;
  Animatables::Listener repeat;
  bool listening = false;
};

}  // namespace

void Animatables::playAnimatable(const Anima& anima, Listener complete, Listener repeat) {
  if (!anima.get()) return;
  if (auto* clip = anima.as<FrameClip>()) {
    if (complete) clip->completed().listen(complete);
    if (repeat) clip->completed().listen(repeat);
    clip->visible(true);
    clip->play();
  } else if (auto* walker = anima.as<Walker>()) {
    // If the movie still plays, end that first. Otherwise the new listener would be called for the old run.
    if (auto* movie = anima.as<MovieComponent>()) movie->reset();
    if (complete) walker->completed().listen(complete);
    walker->prePlay();
  }
  if (anima.kept()) {
    juggler->add(anima.kept());
  } else {
    juggler->add(*anima.get());
  }
}

void Animatables::stop(const Anima& anima) {
  if (!anima.get()) return;
  // Without this, a start that is still waiting would play the animation after it was stopped.
  PendingStarts::ME->cancel(anima.object());
  if (auto* clip = anima.as<FrameClip>()) {
    clip->visible(false);
    if (clip->isPlaying()) clip->stop();
    clip->removeEventListeners();
  } else if (auto* walker = anima.as<Walker>()) {
    return walker->finish();
  }
  juggler->remove(anima.get());
}

void Animatables::playAnima(Component* comp, const Anima& anima, int loops, Listener complete,
                            double delayInMillis, Listener repeat) {
  auto passes = make<Passes>(anima, loops, std::move(complete), std::move(repeat));
  if (delayInMillis <= 0) return passes->next(nullptr);
  // `alone` records that no component was given, because a null `comp` can later also mean that
  // the component was destroyed.
  auto start = [passes, comp = Weak<Component>(comp), alone = !comp] {
    PendingStarts::ME->forgetStarted();
    auto* shown = passes->anima.as<DisplayObject>();
    bool wanted = (alone || (comp && !comp->isDisposed())) && !(shown && shown->disposed());
    if (wanted) passes->next(nullptr);
  };
  auto call = juggler->delayCall({passes.get(), start}, delayInMillis / 1000);
  PendingStarts::ME->calls.emplace(anima.object(), call);
}

}  // namespace view
