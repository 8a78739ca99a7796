#pragma once

#include "platform/core/signal.h"
#include "platform/time/juggler.h"
#include "view/base.h"

namespace view {

/// Cuts the juggler's time into steps of one length. A slow frame walks several of them, so that the
/// animation keeps its speed.
class Walker : public Animatable {
 public:
  /// Steps a second; 0 gives 30.
  explicit Walker(int fps = 0) : frameLengthInSecs_(1.0 / (fps > 0 ? fps : 30)) {}

  bool isRunning() const { return running_; }
  void advanceTime(double seconds) final;

  /// Begins and ends a run. `Animatables` calls them; subclasses add what they need.
  virtual void prePlay() = 0;
  virtual void preStop() = 0;

  /// Leaves the juggler, forgets its listeners, and tells them when it was running.
  void finish();
  /// Heard at the end of a run.
  virtual Signal<Object*>& completed() = 0;

 protected:
  /// One step; true ends the run.
  virtual bool walk();
  virtual void dropListeners() {}
  virtual std::shared_ptr<Object> self() = 0;

  int frameCount_ = 0;    ///< steps done
  double totalTime_ = 0;  ///< not yet turned into steps
  bool running_ = false;

 private:
  double frameLengthInSecs_;
};

/// The base of what moves something else step by step, without a display of its own. Played and stopped
/// through `Animatables`; the juggler keeps it while it runs.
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
  /// The signed share of a in |a| + |b|: how much of a step goes along one axis.
  static double multiple(double a, double b) { return a / (std::abs(a) + std::abs(b)); }
  std::shared_ptr<Object> self() override { return weak_from_this().lock(); }

 private:
  Signal<Object*> completed_;
};

}  // namespace view
