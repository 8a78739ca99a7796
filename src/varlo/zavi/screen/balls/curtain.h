#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

class ZaviParticle;

/// The curtain that covers an extra ball which may win. It drops over the large ball. Then it rolls up by
/// itself, or a little with each PRESS. A press on the play button has the same effect, because the playback
/// then dispatches PRESS.
class CurtainBallBingo : public TouchableComponent {
 public:
  static inline Weak<CurtainBallBingo> ME;
  CurtainBallBingo() { singleton(ME, this); }

  /// The curtain drops at step 1. Each press is a further step, and the last step opens the curtain.
  static constexpr int STEPS = 5;
  /// In spite of its name this is a time in seconds: the greater it is, the more slowly a curtain rolls up by
  /// itself.
  static constexpr double SPEED = 0.8;

  void activate(bool automatic);
  void deactivate();
  /// Raises the curtain by one step, because the player has pressed.
  void rollCurtain();

  /// A function that the playback of the round sets here. It is called after each press that raises the
  /// curtain, and when the curtain is open. When the curtain rolls up by itself, the function is called only
  /// at the end.
  Callback<> rollCallback;
  /// A function that the ball rack sets here. It is called when the curtain covers the whole large ball.
  Callback<> dropCallback;

  void dispose() override;

 protected:
  void draww() override;

 private:
  void onDropped();
  /// Moves the cloth and changes the thickness of the roll. A movement that is still running is stopped.
  void lift(double from, double to, double y, double roll, std::string_view transition, Callback<> then = {});
  void rollUp();
  void onOpened();
  /// How high the middle of the cloth is when the player sees a little of the ball, and when the curtain is
  /// open.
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
