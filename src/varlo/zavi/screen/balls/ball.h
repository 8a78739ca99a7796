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
  /// Gives the ball a special look for this round, because the player has picked it.
  void pick() { radov_ = true; }
  /// Forgets that the player has picked this ball, so that it looks like any other ball when it is drawn
  /// again.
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
  /// The colour of the coming extra ball is hidden. When a power-up reveals the colour, the state is its
  /// number, from 1 to 6.
  static constexpr int PLAIN = 0;

  int state() const { return state_; }
  void state(int value);
  /// Whether the place shows a star, which means that its extra ball costs nothing.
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
