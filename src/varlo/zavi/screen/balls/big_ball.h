#pragma once

#include "varlo/zavi/screen/balls/ball.h"

namespace varlo::zavi {

class ZaviParticle;

/// The ball that was drawn last, large, in the middle of the rack.
class BigBall : public BallContainer {
 public:
  /// In the place of a number: it asks the player to choose one.
  static constexpr int BLANK = -1;

  int number() const { return number_; }
  void number(int value);
  /// The number that the player chose. It shimmers until the next number is written.
  void setSpecialNumber(int value);
  /// Without its digits it tells only its colour, until the next number is written.
  void showDigits(bool on) { label_->visible(on); }

  void dispose() override;

 protected:
  void draww() override;

 private:
  void showNumber(int value, int face, std::uint32_t color);
  /// The symbol and the word take turns.
  void prompt(bool withSymbol);
  void stopPrompt();

  int number_ = 0;
  Ref<MorveskImage> face_;
  Ref<MorveskTextField> label_;
  Ref<MorveskTextField> word_;
  Ref<MorveskImage> symbol_;
  Ref<ZaviParticle> shimmer_;
};

}  // namespace varlo::zavi
