#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

class ZaviParticle;

/// The curtain that hides an extra ball which may win. It rises by itself, or step by step when the player
/// presses the curtain or the play button.
class CurtainBallBingo : public TouchableComponent {
 public:
  static inline Weak<CurtainBallBingo> ME;
  CurtainBallBingo() { singleton(ME, this); }

  /// In the first step, the curtain drops over an extra ball. Each press on the curtain or the play button is
  /// a further step, and the last one uncovers the ball.
  static constexpr int STEPS = 5;
  /// Seconds, not a speed: the greater this value, the longer a curtain takes to open by itself.
  static constexpr double SPEED = 0.8;

  void activate(bool automatic);
  void deactivate();
  /// Called for each press on the curtain, which hides a ball. The first presses raise the curtain a little,
  /// and the fourth opens it.
  void rollCurtain();

  /// Tells the round's playback that a press has raised the curtain a little, or that the curtain is open.
  /// The playback then waits for the next press, or continues the round.
  Callback<> rollCallback;
  /// Called when the curtain covers the large ball. The ball then gets its number, which the player does not
  /// see yet.
  Callback<> dropCallback;

  void dispose() override;

 protected:
  void draww() override;

 private:
  void onDropped();
  /// Moves the cloth to the height `y`, and scales the roller to the thickness `roll`. Stops an earlier
  /// movement.
  void lift(double from, double to, double y, double roll, std::string_view transition, Callback<> then = {});
  void rollUp();
  void onOpened();
  /// Two positions for the middle of the curtain: `peekY` shows a little of the ball behind the curtain,
  /// `openY` all of it.
  double peekY() const { return closedY_ - (still_->height() / 2 - 35); }
  double openY() const { return 30 - still_->height() / 2; }

  bool automatic_ = false;
  int count_ = 1;
  double closedY_ = 0;
  Ref<MorveskFrameClip> drop_;
  Ref<MorveskImage> still_;
  Ref<MorveskImage> roller_;
  Ref<ZaviParticle> sparks_;
};

}  // namespace varlo::zavi
