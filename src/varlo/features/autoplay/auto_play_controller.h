#pragma once

#include "platform/core/one.h"
#include "platform/scene/display_object.h"
#include "varlo/base.h"

namespace platform {
class DelayedCall;
}

namespace varlo {

/// A button that autoplay can press. It raises its own press and release, without a touch, and drops the
/// player's touches while `AutoPlayController::running()`.
class AutoPlaySubordinateButton {
 public:
  virtual void dispatchAutoPress() = 0;
  virtual void dispatchAutoRelease() = 0;

 protected:
  ~AutoPlaySubordinateButton() = default;
};

/// Presses a room's buttons for the player. The room tells it whenever a button comes on; it presses that
/// button a moment later, or leaves it to the player when it is one that the mode does not press.
class AutoPlayController final : public Object {
 public:
  static inline One<AutoPlayController> ME;
  static constexpr double EXTRA_DELAY = 0.22;  ///< seconds in which the player sees what is bought

  /// What the room hands over.
  struct Controls {
    AutoPlaySubordinateButton* playButton = nullptr;
    AutoPlaySubordinateButton* endButton = nullptr;
    bool (*tryPurchaseExtraCash)() = nullptr;  ///< whether the cash price of the next ball can be paid
    Weak<DisplayObject> autoPlayContainer;     ///< holds the two buttons; hidden while autoplay presses
    Weak<DisplayObject> panel;                 ///< shown in their place
  };

  /// With `extraMode` it also buys extra balls, peels them and plays the board.
  void enableAutoPlay(bool extraMode, Controls controls);
  void disableAutoPlay();
  /// Turns it off and lets go of the room.
  void dispose();

  bool autoPlay() const { return autoPlay_; }
  /// The mode chosen last; it means nothing while autoplay is off.
  bool extraMode() const { return extraMode_; }
  bool withExtras() const { return autoPlay_ && extraMode_; }
  /// The buttons are out of the player's hands just now.
  bool running() const;

  /// A button has come on: one that plays on, one that costs extra (in cash, with `cashStake`), or the peel.
  void onButtonEnabled(bool play, bool extra = false, bool peel = false, bool cashStake = false);
  /// The next round can begin soon. If autoplay is going to start it, its button shows from now on.
  void beforePlay();
  /// The server is awaited no longer: the press that waited for that follows.
  void notifySyncEnded();

 private:
  void takeOver(bool on);
  void schedule(double seconds);
  void press();

  Controls controls_;
  bool autoPlay_ = false;
  bool extraMode_ = false;
  bool cashStake_ = false;  ///< of the next press; it goes to END when the player lacks the cash
  int pendingHits_ = 0;
  Ref<DelayedCall> pendingPress_;
  Callback<> deferred_;
};

}  // namespace varlo
