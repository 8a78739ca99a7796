#pragma once

#include "view/animation/juggler.h"

namespace view {

/// One line of a scene. Times are in seconds from the start of the scene.
///
///   playSteps({
///       {0.0, band, {{VISIBLE, true}, {SCALE_Y, 0}}},                 // at that moment: set
///       {0.2, 0.4, band, {{SCALE_Y, 1}}, "easeOutBack"},              // from one moment to another: move
///       {0.4, {this, &BoxPrize::burst}},                              // at that moment: call
///       {0.5, {this, &BoxPrize::blink}, 7, 0.2},                      // and 7 times in all, 0.2 apart
///       {0.0, 3.0, band, {{X, -768}, {REPEAT_COUNT, 0}}},             // without end, until it is stopped
///   });
struct Step {
  Step(double at, Callback<> call, int times = 1, double every = 0)
      : at(at), call(std::move(call)), times(times), every(every) {}
  template <std::derived_from<Object> T>
  Step(double at, const Ref<T>& target, Props props) : at(at), target(target), props(std::move(props)) {}
  template <std::derived_from<Object> T>
  Step(double from, double to, const Ref<T>& target, Props props, std::string_view transition = "linear")
      : at(from), length(to - from), target(target), props(std::move(props)), transition(transition) {}

  double at;
  double length = -1;  ///< length of the movement in seconds; below 0 the properties are set at once
  Weak<Object> target;
  Props props;
  std::string_view transition;
  Callback<> call;
  int times = 1;
  double every = 0;
};

/// Plays steps in the order of their times. A slow frame plays all steps that several quick frames would have
/// played.
class Storyboard : public Object, public Animatable {
 public:
  explicit Storyboard(std::vector<Step> steps);

  /// Stops the scene where it is. No further step is played.
  void stop();
  bool isPlaying() const { return !stopped_ && (next_ < steps_.size() || !running_.empty()); }

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }

 private:
  void begin(const Step& step);
  void moveTo(double time);

  std::vector<Step> steps_;
  std::size_t next_ = 0;
  std::vector<Ref<Tween>> running_;
  double time_ = 0;
  bool stopped_ = false;
};

}  // namespace view
