/*
 * Moves many objects forward in time with one call. Each animatable stores its juggler and its
 * slot index, so removal needs no search. Removal only empties the slot and leaves a gap;
 * `Juggler::advanceTime` closes the gaps before it calls anything, so indexes stay right while
 * objects add or remove others during a step. Tweens and delayed calls added by `Ref` are kept
 * alive by their slot, and other objects take themselves out in their destructor.
 */
#include "platform/time/juggler.h"

#include <algorithm>

#include "platform/core/error.h"
#include "platform/time/tolerance.h"

namespace platform {

namespace {

// With an interval of 0, the loop in `DelayedCall::advanceTime` would never end for an endless
// call.
constexpr double SHORTEST_INTERVAL = 0.001;

}  // namespace

Animatable::~Animatable() {
  if (juggler_) juggler_->remove(this);
}

DelayedCall::DelayedCall(Callback<> call, double seconds, int count)
    : call_(std::move(call)),
      interval_(std::max(seconds, SHORTEST_INTERVAL)),
      count_(count),
      endless_(count == 0) {}

// Makes all calls that are due: with an interval of 0.5, a step of 1.2 makes two calls and leaves
// 0.2 for the next step. The loop ends early when the callback takes this object out of its
// juggler.
void DelayedCall::advanceTime(double seconds) {
  passed_ += seconds;
  Juggler* home = holder();
  while (passed_ >= interval_ - TOLERANCE && !complete() && holder() == home) {
    passed_ -= interval_;
    if (!endless_) --count_;
    // The last call leaves the juggler before the callback runs. The copy of `kept` in
    // `Juggler::advanceTime` still holds this object.
    if (home && (complete() || !call_)) home->remove(this);
    if (!call_) return;
    guarded([&] { call_(); });
  }
}

Juggler::~Juggler() {
  // Objects that outlive the juggler must not point to it any more.
  for (auto& slot : slots_) empty(slot);
}

void Juggler::add(Animatable& animatable) { put(animatable, nullptr); }

void Juggler::add(Ref<Tween> tween) {
  if (!tween) return;
  // A completed tween ignores `advanceTime`, so without the rewind it would stay in its slot and
  // never move.
  if (tween->complete()) tween->rewind();
  put(*tween, tween);
}

void Juggler::add(Ref<DelayedCall> call) {
  if (call) put(*call, call);
}

void Juggler::put(Animatable& animatable, std::shared_ptr<void> kept) {
  if (animatable.juggler_ == this) return;
  if (animatable.juggler_) animatable.juggler_->remove(&animatable);
  animatable.juggler_ = this;
  animatable.jugglerIndex_ = static_cast<int>(slots_.size());
  slots_.push_back({&animatable, std::move(kept)});
}

void Juggler::empty(Slot& slot) {
  if (!slot.animatable) return;
  slot.animatable->juggler_ = nullptr;
  slot.animatable->jugglerIndex_ = -1;
  slot.animatable = nullptr;
  // destroy the object only now, when its slot is empty, because its destructor may remove other objects from
  // this juggler
  auto last = std::move(slot.kept);
}

void Juggler::remove(Animatable* animatable) {
  if (animatable && animatable->juggler_ == this)
    empty(slots_[static_cast<std::size_t>(animatable->jugglerIndex_)]);
}

Ref<DelayedCall> Juggler::delayCall(Callback<> call, double seconds) {
  return repeatCall(std::move(call), seconds, 1);
}

Ref<DelayedCall> Juggler::repeatCall(Callback<> call, double seconds, int count) {
  if (!call) return nullptr;
  auto made = std::make_shared<DelayedCall>(std::move(call), seconds, count);
  add(made);
  return made;
}

Ref<Tween> Juggler::tween(Weak<Object> target, double seconds, const Props& props) {
  auto made = create(target, seconds, props);
  add(made);
  return made;
}

Ref<Tween> Juggler::create(Weak<Object> target, double seconds, const Props& props) {
  return std::make_shared<Tween>(target, seconds, props);
}

void Juggler::removeTweens(const Object* target) {
  if (!target) return;
  for (std::size_t i = 0; i < slots_.size(); ++i) {
    auto* tween = dynamic_cast<Tween*>(slots_[i].animatable);
    if (tween && tween->target() == target) empty(slots_[i]);
  }
}

bool Juggler::containsTweens(const Object* target) const {
  return target && std::ranges::any_of(slots_, [&](const Slot& slot) {
           auto* tween = dynamic_cast<const Tween*>(slot.animatable);
           return tween && tween->target() == target;
         });
}

void Juggler::advanceTime(double seconds) {
  // Slots A, empty, C become A, C: C moves from 2 to 1 and gets the new index.
  std::size_t count = 0;
  for (auto& slot : slots_) {
    if (!slot.animatable) continue;
    auto& place = slots_[count];
    if (&place != &slot) place = std::exchange(slot, {});
    place.animatable->jugglerIndex_ = static_cast<int>(count++);
  }
  slots_.resize(count);

  // Only the first `count` slots are stepped, so objects added meanwhile wait. The loop uses
  // indexes because adding can reallocate `slots_`, and checks the size because a nested step can
  // shorten it.
  for (std::size_t i = 0; i < count && i < slots_.size(); ++i) {
    Animatable* animatable = slots_[i].animatable;
    if (!animatable) continue;
    auto kept = slots_[i].kept;  // keeps the object alive, because it may remove itself during the call
    guarded([&] { animatable->advanceTime(seconds); });
  }
}

}  // namespace platform
