#pragma once

#include <cstdint>
#include <optional>

#include "varlo/features/collection/auto_collector.h"
#include "varlo/zavi/screen/panel/play_button.h"

namespace varlo::zavi {

class ButtonPanel;

/// Handles presses on the play button, on the cards, and on the button that ends a round. The play button can
/// start a round, buy an extra ball or roll the dice, depending on the moment.
///
/// A press on the play button takes effect when it is released. If the button's meaning has changed in the
/// meantime, nothing happens.
class ButtonsController : public Object {
 public:
  static inline Weak<ButtonsController> ME;
  explicit ButtonsController(ButtonPanel& panel);
  void dispose();

  using State = PlayButton::Phase;
  using enum PlayButton::Phase;
  static constexpr double HOLD_FOR_AUTO = 1;  ///< seconds
  /// While the player holds the play button, the curtain that hides an extra ball rises step by step. This is
  /// the time for one step, in seconds.
  static constexpr double PEEL_INTERVAL = 0.35;

  State state() const { return state_; }
  /// True while an extra ball is offered or has just been bought.
  bool cancellable() const { return state_ == EXTRA || state_ == SUPER; }
  /// Sets what a press on the play button does, and turns the button on or off. Tells autoplay when the
  /// button is on, so that autoplay can press it.
  void setState(State state, bool on = true);
  /// Shows the buttons for playing by hand, or during autoplay the button that stops it.
  void showButtons();
  /// Shows an amount in the payout box.
  void setPayout(const StatsMoney& money);

 private:
  bool checkAvailable() const;
  void playPressHandler();
  void playReleaseHandler();
  void takeBackPress();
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
  /// The action of the play button when it was pressed. If the action changes before the release, the press
  /// has no effect.
  std::optional<State> pressed_;
  AutoCollectorButtonEventApprover approver_;
  /// The timer that runs while the play button is held down. It opens the menu of autoplay, or uncovers an
  /// extra ball that is hidden behind a curtain.
  Ref<DelayedCall> held_;
};

}  // namespace varlo::zavi
