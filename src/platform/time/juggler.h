#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "platform/core/value.h"

namespace platform {

class Juggler;
class Tween;

/// Something that a juggler moves on with time. A display object that moves by itself inherits it beside its
/// own base. The juggler does not keep it: one that goes takes itself out.
class Animatable {
 public:
  Animatable() = default;
  Animatable(const Animatable&) {}
  Animatable& operator=(const Animatable&) { return *this; }
  virtual ~Animatable();

  virtual void advanceTime(double seconds) = 0;
  /// The same thing as an object, for tweens and callbacks that name it.
  virtual Object* asObject() = 0;

  /// Its slot in the juggler that holds it; -1 outside.
  int jugglerIndex() const { return jugglerIndex_; }
  Juggler* holder() const { return juggler_; }

 private:
  friend class Juggler;
  Juggler* juggler_ = nullptr;
  int jugglerIndex_ = -1;
};

/// A call after some time, once or repeated. Its time is the juggler's.
class DelayedCall : public Object, public Animatable {
 public:
  /// A count of 0 repeats without end.
  DelayedCall(Callback<> call, double seconds, int count = 1);
  bool complete() const { return !endless_ && count_ == 0; }
  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }

 private:
  Callback<> call_;
  double interval_;
  double passed_ = 0;
  int count_;
  bool endless_;
};

/// Moves numeric properties of one object to new values. The tween holds its target weakly and leaves
/// silently when the target is gone.
class Tween : public Object, public Animatable {
 public:
  /// The list holds the tween's own keys (DELAY, TRANSITION, REPEAT_COUNT, REPEAT_DELAY, REVERSE, ON_START,
  /// ON_UPDATE, ON_REPEAT, ON_COMPLETE); every other key is a number of the target.
  Tween(Weak<Object> target, double seconds, const Props& props = {});

  /// Makes the tween as new, for owners that use one again and again.
  Tween& reset(Weak<Object> target, double seconds, std::string_view transition = "linear");
  /// Throws when the target has no such number.
  Tween& animate(Key key, double to);
  Tween& moveTo(double x, double y);

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }

  Object* target() const { return target_.get(); }
  bool complete() const { return complete_; }
  /// Back to the beginning, delay included. A completed tween that is added again does it by itself.
  void rewind();

  double delay = 0;
  int repeatCount = 1;  ///< 0 is endless
  double repeatDelay = 0;
  bool reverse = false;
  Handler onStart;
  Handler onUpdate;
  Handler onRepeat;
  Handler onComplete;
  Ref<Tween> nextTween;  ///< started by the juggler when this one completes

 private:
  struct Track {
    Key key;
    double from;
    double to;
  };
  void setOwn(const Property& property);
  void begin();
  void show(double progress);
  void finish();
  bool tell(const Handler& handler);

  Weak<Object> target_;
  double seconds_ = 0;
  double (*ease_)(double);
  std::vector<Track> tracks_;
  double time_ = 0;  ///< within the current run; below 0 while it waits
  int run_ = 0;
  bool waiting_ = true;  ///< for the first advance, which takes the delay into account
  bool started_ = false;
  bool complete_ = false;
};

/// The easing equation of that name ("easeOutBack"); throws for a name that does not exist.
double (*transitionNamed(std::string_view name))(double ratio);

/// Moves everything in time that has been added to it. What is added during a pass first moves in the next
/// one; what is removed during a pass moves no more.
class Juggler : public Object, public Animatable {
 public:
  Juggler() = default;
  ~Juggler() override;

  /// Adding twice is adding once.
  void add(Animatable& animatable);
  /// The same for tweens and calls, which the juggler keeps until they end.
  void add(Ref<Tween> tween);
  void add(Ref<DelayedCall> call);
  /// Removes anything, also what is in no juggler. Removal calls nothing and starts nothing.
  void remove(Animatable* animatable);
  template <class T>
  void remove(const Ref<T>& animatable) {
    remove(animatable.get());
  }

  Ref<DelayedCall> delayCall(Callback<> call, double seconds);
  Ref<DelayedCall> repeatCall(Callback<> call, double seconds, int count = 0);
  Ref<Tween> tween(Weak<Object> target, double seconds, const Props& props);
  /// The same tween, not started.
  Ref<Tween> create(Weak<Object> target, double seconds, const Props& props);
  void removeTweens(const Object* target);
  bool containsTweens(const Object* target) const;

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }

 protected:
  struct Slot {
    Animatable* animatable = nullptr;  ///< null in a slot that was emptied; the next pass closes the gap
    std::shared_ptr<void> kept;        ///< tweens and calls live as long as they are in here
  };
  void put(Animatable& animatable, std::shared_ptr<void> kept);
  /// Takes out what is in the slot, which stays as a gap. Nobody is told.
  void empty(Slot& slot);

  std::vector<Slot> slots_;
};

}  // namespace platform
