#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo::zavi {

class ZaviParticle;

/// The curtain before an extra ball that may win. It drops over the large ball and rolls up again, by itself
/// or a little with every PRESS, which the playback also dispatches for the play button.
class CurtainBallBingo : public TouchableComponent {
 public:
  static inline Weak<CurtainBallBingo> ME;
  CurtainBallBingo() { singleton(ME, this); }

  static constexpr int STEPS = 5;       ///< the drop is the first, the press that opens it the last
  static constexpr double SPEED = 0.8;  ///< seconds; the base of the slow part of rolling up by itself

  void activate(bool automatic);
  void deactivate();
  /// One step by hand.
  void rollCurtain();

  /// For the playback: called after every step by hand, the last time when the curtain is open; by a curtain
  /// that rolls up by itself only then.
  Callback<> rollCallback;
  /// For the rack: nothing of the large ball can be seen now.
  Callback<> dropCallback;

  void dispose() override;

 protected:
  void draww() override;

 private:
  void onDropped();
  /// Moves the cloth, and thickens the roll, in the place of whatever moved them before.
  void lift(double from, double to, double y, double roll, std::string_view transition, Callback<> then = {});
  void rollUp();
  void onOpened();
  /// Where the middle of the cloth is at the first look under it, and when it is open.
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
