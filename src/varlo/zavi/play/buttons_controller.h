#pragma once

#include <cstdint>
#include <optional>

#include "varlo/features/collection/auto_collector.h"
#include "varlo/zavi/screen/panel/play_button.h"

namespace varlo::zavi {

class ButtonPanel;

/// What the play button means just now. It turns the presses on that button, on END and on the cards into calls
/// of the engine and the playback, which in turn say what the button means next.
///
/// A press acts at its release, and only if the meaning has not changed under the finger.
class ButtonsController : public Object {
 public:
  static inline Weak<ButtonsController> ME;
  explicit ButtonsController(ButtonPanel& panel);
  void dispose();

  using State = PlayButton::Phase;
  using enum PlayButton::Phase;
  static constexpr double HOLD_FOR_AUTO = 1;     ///< seconds
  static constexpr double PEEL_INTERVAL = 0.35;  ///< while the button is held

  State state() const { return state_; }
  /// A ball is on offer, or has just been bought.
  bool cancellable() const { return state_ == EXTRA || state_ == SUPER; }
  void setState(State state, bool on = true);
  /// Shows an amount in the payout box.
  void setPayout(const StatsMoney& money);

 private:
  bool checkAvailable() const;
  void playPressHandler();
  void playReleaseHandler();
  void endHandler();
  void cardPressHandler();
  /// Whether something came of it.
  bool act();
  bool buyBall();
  void showAutoModeOptions();
  void repeatPeel();
  void letGo();

  ButtonPanel& panel_;
  State state_ = PLAY;
  std::int64_t changedAt_ = 0;
  std::optional<State> pressed_;  ///< the state that the finger found
  AutoCollectorButtonEventApprover approver_;
  Ref<DelayedCall> held_;  ///< what happens if the finger stays
};

}  // namespace varlo::zavi
