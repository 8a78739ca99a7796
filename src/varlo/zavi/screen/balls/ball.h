#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

/// A component that returns its rotation as it was set, even if that is more than half a turn. So a tween can
/// continue from there.
class BallContainer : public Component {
 public:
  void rotation(double value) override;
  double rotation() const { return angle_; }
  Value get(Key key) const override;

 private:
  double angle_ = 0;
};

/// One of the ninety small balls. Its number never changes.
class Ball : public Component {
 public:
  explicit Ball(int number) : number_(number) {}

  int number() const { return number_; }
  /// Marks the ball as picked by the player. It has a special look until it is shot in another round.
  void pick() { radov_ = true; }
  /// The ball no longer counts as picked. It keeps its special look until it is shot again, so that it does
  /// not change while it fades out.
  void reset() { radov_ = false; }
  /// Sets the picture and the colour of the digits for this round.
  void dress();
  /// Moves a ball that has landed into the layer of its tray (`futureContainer`).
  void settle();

  Weak<Component> futureContainer;  ///< the layer for the ball after it has landed

 protected:
  void draww() override;

 private:
  int number_;
  bool radov_ = false;
  Ref<MorveskImage> face_;
  Ref<MorveskTextField> label_;
};

/// The place for a future extra ball.
class BallSilhouette : public Component {
 public:
  /// The state of a place that shows no colour. Every other state is the colour group of the ball that will
  /// come there, plus 1.
  static constexpr int PLAIN = 0;

  int state() const { return state_; }
  void state(int value);
  /// Whether the place shows the star of a free ball.
  bool free() const { return star_->visible(); }
  void free(bool value) { star_->visible(value); }
  void reset();

 protected:
  void draww() override;

 private:
  int state_ = PLAIN;
  Ref<MorveskImage> image_;
  Ref<MorveskImage> star_;
};

}  // namespace varlo::zavi
