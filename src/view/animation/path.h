#pragma once

#include "platform/core/signal.h"
#include "platform/time/juggler.h"
#include "view/base.h"

namespace view {

/// Divides the juggler's time into steps of equal length. A slow frame makes several steps, so that the
/// animation keeps its speed.
class Walker : public Animatable {
 public:
  /// The animation moves on `fps` times a second. 0 means 30 times.
  explicit Walker(int fps = 0) : frameLengthInSecs_(1.0 / (fps > 0 ? fps : 30)) {}

  bool isRunning() const { return running_; }
  void advanceTime(double seconds) final;

  /// `prePlay` is called when the animation starts, and `preStop` when it ends.
  virtual void prePlay() = 0;
  virtual void preStop() = 0;

  /// Ends the animation and forgets its listeners. They are called only if the animation was running.
  void finish();
  /// Dispatched when the animation has ended.
  virtual Signal<Object*>& completed() = 0;

 protected:
  /// Moves the animation on by one step. Returns true when the animation is over.
  virtual bool walk();
  virtual void dropListeners() {}
  virtual std::shared_ptr<Object> self() = 0;

  int frameCount_ = 0;    ///< steps made so far
  double totalTime_ = 0;  ///< seconds since the animation's last step
  bool running_ = false;

 private:
  double frameLengthInSecs_;
};

/// The base of animations that move other objects step by step. They are played and stopped through
/// `Animatables`. The juggler keeps them alive while they run.
class Path : public Object, public Walker, public std::enable_shared_from_this<Path> {
 public:
  using Walker::Walker;

  void reset();
  void prePlay() override { running_ = true; }
  void preStop() override;
  void dispose() { finish(); }

  Signal<Object*>& completed() override { return completed_; }
  Object* asObject() override { return this; }

 protected:
  /// The part of the speed that goes to one axis, so that the movement is a straight line. `a` is the
  /// distance left on that axis, `b` the distance left on the other.
  static double multiple(double a, double b) { return a / (std::abs(a) + std::abs(b)); }
  std::shared_ptr<Object> self() override { return weak_from_this().lock(); }

 private:
  Signal<Object*> completed_;
};

}  // namespace view
