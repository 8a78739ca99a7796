#pragma once

#include "varlo/zavi/screen/balls/ball.h"

namespace varlo::zavi {

class ZaviParticle;

/// The large ball in the middle of the rack, with the last drawn number.
class BigBall : public BallContainer {
 public:
  /// Used instead of a number: the ball asks the player to choose one.
  static constexpr int BLANK = -1;

  int number() const { return number_; }
  void number(int value);
  /// Shows the number that the player has chosen with the power-up `HandpickBonus`. The ball shimmers until
  /// the next number is shown.
  void setSpecialNumber(int value);
  /// Hides the digits until the next number is set, so that only the colour is visible.
  void showDigits(bool on) { label_->visible(on); }

  void dispose() override;

 protected:
  void draww() override;

 private:
  void showNumber(int value, int face, std::uint32_t color);
  /// While the player must choose a number, the ball alternates between a symbol and a text that says so.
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
