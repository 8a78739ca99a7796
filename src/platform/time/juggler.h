#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "platform/core/value.h"

namespace platform {

class Juggler;
class Tween;

/// Something that a juggler animates. A display object that moves by itself inherits from this class as well.
/// The juggler does not keep it alive; the destructor removes it from the juggler.
class Animatable {
 public:
  Animatable() = default;
  Animatable(const Animatable&) {}
  Animatable& operator=(const Animatable&) { return *this; }
  virtual ~Animatable();

  virtual void advanceTime(double seconds) = 0;
  virtual Object* asObject() = 0;

  /// The object's slot in its juggler, or -1 when it is in no juggler.
  int jugglerIndex() const { return jugglerIndex_; }
  Juggler* holder() const { return juggler_; }

 private:
  friend class Juggler;
  Juggler* juggler_ = nullptr;
  int jugglerIndex_ = -1;
};

/// A call after a delay, once or repeated. It uses the juggler's time.
class DelayedCall : public Object, public Animatable {
 public:
  /// A count of 0 repeats forever.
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

/// Changes numeric properties of an object over time. The tween does not keep its target alive, and ends when
/// the target no longer exists.
class Tween : public Object, public Animatable {
 public:
  /// `props` can have the tween's own keys (DELAY, TRANSITION, REPEAT_COUNT, REPEAT_DELAY, REVERSE, ON_START,
  /// ON_UPDATE, ON_REPEAT, ON_COMPLETE). All other keys are properties of the target.
  Tween(Weak<Object> target, double seconds, const Props& props = {});

  /// Resets the tween, so that it can be used again.
  Tween& reset(Weak<Object> target, double seconds, std::string_view transition = "linear");
  /// Adds a property to animate. Throws when the target has no such property.
  Tween& animate(Key key, double to);

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }

  Object* target() const { return target_.get(); }
  bool complete() const { return complete_; }
  /// Returns to the beginning, including the delay. A juggler does this by itself when a completed tween is
  /// added to it again.
  void rewind();

  double delay = 0;
  int repeatCount = 1;  ///< 0 repeats forever
  double repeatDelay = 0;
  bool reverse = false;
  Handler onStart;
  Handler onUpdate;
  Handler onRepeat;
  Handler onComplete;
  Ref<Tween> nextTween;  ///< the tween that starts when this one has completed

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
  double time_ = 0;  ///< time in the current run; below 0 during the delay
  int run_ = 0;
  /// true until the tween's first step; until then a change of `delay` still has an effect
  bool waiting_ = true;
  bool started_ = false;
  bool complete_ = false;
};

/// The easing function with that name, such as "easeOutBack". Throws for an unknown name.
double (*transitionNamed(std::string_view name))(double ratio);

/// Animates everything that has been added to it. Objects that are added during a step move from the next
/// step on. Removed objects stop at once.
class Juggler : public Object, public Animatable {
 public:
  Juggler() = default;
  ~Juggler() override;

  /// Adds an object. Does nothing if it has been added before.
  void add(Animatable& animatable);
  /// Adds a tween or a call, and keeps it alive until it ends.
  void add(Ref<Tween> tween);
  void add(Ref<DelayedCall> call);
  /// Removes an object. It need not be in this juggler. No callbacks are called, and no chained tween starts.
  void remove(Animatable* animatable);
  template <class T>
  void remove(const Ref<T>& animatable) {
    remove(animatable.get());
  }

  Ref<DelayedCall> delayCall(Callback<> call, double seconds);
  Ref<DelayedCall> repeatCall(Callback<> call, double seconds, int count = 0);
  Ref<Tween> tween(Weak<Object> target, double seconds, const Props& props);
  /// Makes a tween without starting it.
  Ref<Tween> create(Weak<Object> target, double seconds, const Props& props);
  void removeTweens(const Object* target);
  bool containsTweens(const Object* target) const;

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }

 protected:
  struct Slot {
    Animatable* animatable = nullptr;  ///< the object; null in an empty slot, which the next step removes
    /// keeps the object alive if it is a tween or a delayed call; null for other objects, which have their
    /// own owners
    std::shared_ptr<void> kept;
  };
  void put(Animatable& animatable, std::shared_ptr<void> kept);
  /// Removes the object in this slot from the juggler. No callbacks are called.
  void empty(Slot& slot);

  std::vector<Slot> slots_;
};

}  // namespace platform
