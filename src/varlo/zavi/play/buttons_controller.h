#pragma once

#include <cstdint>
#include <optional>

#include "varlo/features/collection/auto_collector.h"
#include "varlo/zavi/screen/panel/play_button.h"

namespace varlo::zavi {

class ButtonPanel;

/// Knows the current meaning of the play button. It turns presses on that button, on END and on the cards
/// into calls of the engine and the playback, which then set the button's next meaning.
///
/// A press takes effect when the button is released, and only if its meaning has not changed since it was
/// pressed.
class ButtonsController : public Object {
 public:
  static inline Weak<ButtonsController> ME;
  explicit ButtonsController(ButtonPanel& panel);
  void dispose();

  using State = PlayButton::Phase;
  using enum PlayButton::Phase;
  static constexpr double HOLD_FOR_AUTO = 1;  ///< seconds
  /// seconds between two steps of the curtain over the large ball, while the play button is held down
  static constexpr double PEEL_INTERVAL = 0.35;

  State state() const { return state_; }
  /// True while an extra ball is offered or has just been bought.
  bool cancellable() const { return state_ == EXTRA || state_ == SUPER; }
  /// Sets what a press on the play button does, and turns the button on or off. While autoplay is running, it
  /// may press the button a moment later. That depends on the kind of autoplay that the player has chosen.
  void setState(State state, bool on = true);
  /// Shows the player's buttons or the one of autoplay. Only this function decides which of these buttons are
  /// visible. When the dice board opens or closes, they are only faded.
  void showButtons();
  /// Shows an amount in the payout box.
  void setPayout(const StatsMoney& money);

 private:
  bool checkAvailable() const;
  void playPressHandler();
  void playReleaseHandler();
  void endHandler();
  void cardPressHandler();
  /// Does what the play button means now. Returns false when that had no effect.
  bool act();
  bool buyBall();
  void showAutoModeOptions();
  void repeatPeel();
  void letGo();

  ButtonPanel& panel_;
  State state_ = PLAY;
  std::int64_t changedAt_ = 0;
  std::optional<State> pressed_;  ///< what the play button meant when it was pressed
  AutoCollectorButtonEventApprover approver_;
  /// runs while the play button is held down: opens the menu of autoplay, or raises the curtain over the
  /// large ball step by step
  Ref<DelayedCall> held_;
};

}  // namespace varlo::zavi
