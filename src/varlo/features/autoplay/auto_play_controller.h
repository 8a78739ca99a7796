#pragma once

#include <optional>

#include "platform/core/singleton.h"
#include "qorbin/time/timestamp.h"
#include "varlo/base.h"

namespace platform {
class DelayedCall;
}

namespace varlo {

/// A button that autoplay can press. It then dispatches press and release without a touch. While
/// `AutoPlayController::running()`, it ignores the player's touches.
class AutoPlaySubordinateButton {
 public:
  virtual void dispatchAutoPress() = 0;
  virtual void dispatchAutoRelease() = 0;

 protected:
  ~AutoPlaySubordinateButton() = default;
};

/// Presses a room's buttons for the player. The room reports each button that becomes enabled. Autoplay
/// presses it a moment later, if the mode includes that button.
class AutoPlayController final : public Object {
 public:
  static inline Singleton<AutoPlayController> ME;
  /// how many seconds autoplay waits before it buys an extra ball
  static constexpr double EXTRA_DELAY = 0.22;
  /// how many seconds the player has to press the stop button when it has come back
  static constexpr double CHANCE = 1;

  /// The room's parts that autoplay needs.
  struct Controls {
    AutoPlaySubordinateButton* playButton = nullptr;
    AutoPlaySubordinateButton* endButton = nullptr;
    /// whether the player has enough cash for the next ball; cash is a currency of the game, like coins
    bool (*tryPurchaseExtraCash)() = nullptr;
    bool (*stopHeld)() = nullptr;  ///< whether the player's finger is on the stop button
    Callback<> showButtons;        ///< shows the play button or, during autoplay, the stop button
  };

  /// With `extraMode`, autoplay also buys extra balls, opens the curtain that covers a ball, and rolls the
  /// dice on the board for power-ups.
  void enableAutoPlay(bool extraMode, Controls controls);
  void disableAutoPlay();
  /// Ends autoplay. Call this when the room closes.
  void dispose();

  bool autoPlay() const { return autoPlay_; }
  /// Whether autoplay also does extra steps, such as buying balls. Only valid while autoplay is on.
  bool extraMode() const { return extraMode_; }
  bool withExtras() const { return autoPlay_ && extraMode_; }
  /// Whether autoplay now presses the buttons instead of the player. It can leave some decisions to him, such
  /// as buying an extra ball.
  bool running() const { return running_; }

  /// Called when the play button becomes enabled. The arguments tell what the button does now: `play` starts
  /// or continues the round, `peel` opens the curtain that covers a ball, and `extra` is anything else, such
  /// as buying a ball. With `cashStake`, that ball costs cash instead of coins.
  void onButtonEnabled(bool play, bool extra = false, bool peel = false, bool cashStake = false);
  /// Called shortly before the next round. If autoplay is on, it presses the buttons from now on instead of
  /// the player.
  void beforePlay();
  /// Call this when the player may want to press the stop button just now, for example because it has come back.
  /// Autoplay then waits a moment.
  void hesitate() { chance_.emplace(); }
  /// If a button becomes enabled while the game waits for the server, autoplay does not press it yet. This is
  /// called when the wait is over, and lets autoplay press the button.
  void notifySyncEnded();

 private:
  void takeOver(bool on);
  void schedule(double seconds);
  void watch();
  void press();

  Controls controls_;
  bool autoPlay_ = false;
  bool running_ = false;
  bool extraMode_ = false;
  /// whether the play button now buys a ball that costs cash, a currency of the game, instead of coins
  bool cashStake_ = false;
  int pendingHits_ = 0;
  std::optional<Clock> chance_;  ///< since when the player can press the stop button
  Ref<DelayedCall> watch_;
  Ref<DelayedCall> pendingPress_;
  Callback<> deferred_;
};

}  // namespace varlo
