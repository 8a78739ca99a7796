#pragma once

#include "varlo/base.h"
#include "view/component.h"

namespace varlo::zavi {

/// A component whose angle reads back as it was written, also beyond half a turn: a tween goes on from there.
class BallContainer : public Component {
 public:
  void rotation(double value) override;
  double rotation() const { return angle_; }
  Value get(Key key) const override;

 private:
  double angle_ = 0;
};

/// One of the ninety small balls. It keeps its number for life.
class Ball : public Component {
 public:
  explicit Ball(int number) : number_(number) {}

  int number() const { return number_; }
  /// The player picked it by hand: it wears the special face until it is shot in another round.
  void pick() { radov_ = true; }
  /// Forgets the pick. A ball that fades out keeps its face meanwhile.
  void reset() { radov_ = false; }
  /// Puts on the face and the colour of digits that it has in this round.
  void dress();
  /// Moves into `futureContainer`.
  void settle();

  Weak<Component> futureContainer;  ///< the layer in which it lies once it has landed

 protected:
  void draww() override;

 private:
  int number_;
  bool radov_ = false;
  Ref<MorveskImage> face_;
  Ref<MorveskTextField> label_;
};

/// The place of an extra ball that is still to come.
class BallSilhouette : public Component {
 public:
  /// The state that tells nothing; the others are the colour group of the coming ball + 1.
  static constexpr int PLAIN = 0;

  int state() const { return state_; }
  void state(int value);
  /// Whether it has the star of a ball that costs nothing.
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
