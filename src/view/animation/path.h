#pragma once

#include "platform/core/signal.h"
#include "platform/time/juggler.h"
#include "view/base.h"

namespace view {

/// Divides the juggler's time into steps of equal length. A slow frame makes several steps, so that the
/// animation keeps its speed.
class Walker : public Animatable {
 public:
  /// `fps` is the number of steps a second; 0 means 30.
  explicit Walker(int fps = 0) : frameLengthInSecs_(1.0 / (fps > 0 ? fps : 30)) {}

  bool isRunning() const { return running_; }
  void advanceTime(double seconds) final;

  /// Subclasses prepare a run in `prePlay` and end it in `preStop`.
  virtual void prePlay() = 0;
  virtual void preStop() = 0;

  /// Ends the run: leaves the juggler, removes the listeners, and calls them if the animation was running.
  void finish();
  /// Dispatched at the end of a run.
  virtual Signal<Object*>& completed() = 0;

 protected:
  /// Makes one step. Returns true to end the run.
  virtual bool walk();
  virtual void dropListeners() {}
  virtual std::shared_ptr<Object> self() = 0;

  int frameCount_ = 0;    ///< steps made so far
  double totalTime_ = 0;  ///< time that is not yet enough for a step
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
  /// For a movement in a straight line, with the distance `a` left to go on one axis and `b` on the other.
  /// Multiply the speed by the result to get the step on the first axis.
  static double multiple(double a, double b) { return a / (std::abs(a) + std::abs(b)); }
  std::shared_ptr<Object> self() override { return weak_from_this().lock(); }

 private:
  Signal<Object*> completed_;
};

}  // namespace view
