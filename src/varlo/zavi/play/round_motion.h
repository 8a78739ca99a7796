#pragma once

#include <vector>

#include "platform/time/juggler.h"
#include "varlo/base.h"

namespace varlo::zavi {

class Round;
struct Draw;

/// Plays a computed round: shows its balls, waits at exciting moments, offers extra balls, and has the prize
/// counted. It has no influence on the result.
///
/// After each pause it continues in `proceed`, when all balls have landed and no celebration is running.
class RoundMotion : public Object, public Animatable {
 public:
  static inline Weak<RoundMotion> ME;
  RoundMotion();
  /// Stops the playback. The round itself is not changed.
  void dispose();

  // The pauses between balls, in seconds.

  /// The pause between two default balls, which is longer when a card needs only one more ball for a good
  /// pattern. The index is the priority of the best such pattern.
  static constexpr double TRIGGER_INTERVALS[]{0.032, 0.032, 0.16, 0.16, 0.32};
  /// The additional pause for celebrating a prize. The index is the priority of the best pattern that the
  /// ball has completed.
  static constexpr double HOLD_INTERVALS[]{0, 0.15, 8.7, 8.7, 13.8};
  static constexpr double HAMMER_BOMB_HOLD_INTERVAL = 0.32;

  enum class State {
    IDLE,
    DRAWING,          ///< the default balls are shot one after the other
    PRIZE_IN_FLIGHT,  ///< the next ball waits until the current one has landed
    HALTED,           ///< the next ball waits for the player
    LAST_IN_FLIGHT,   ///< the last ball is in the air
    PICKING,          ///< waits for the player to pick a number
    BEFORE_OFFER,
    OFFERING,  ///< the player can buy a ball or end the round
    PEELING,
    EXTRA_BALL,  ///< a bought ball is in the air or its prize is being celebrated
    COLLECTING
  };
  State state() const { return state_; }
  /// The prize of all balls that have landed.
  int payout() const { return payout_; }

  void triggerRound(const Ref<Round>& round);
  /// Shows the ball that was just bought.
  void triggerExtra();
  /// The player has picked a ball, for which the playback has waited. Shows this ball and the default balls
  /// after it.
  void notifyPickedBall();

  // Actions of the player.

  /// The player has pressed NEXT. Shoots the next default ball.
  void resume();
  void peelButtonPressed();
  /// The player has skipped the celebration. Ends the pause made for it.
  void removeAnimInterval();
  /// Ends the round and starts counting its payout: at once if the player has pressed END, otherwise after a
  /// short pause.
  void endRound(bool endRoundByUser = true);

  /// Stops the default balls.
  void halt();
  /// Hides the sun in the ball rack, and cancels the call that would show it again.
  void destroyJumpingBalls();

  void advanceTime(double seconds) override;
  Object* asObject() override { return this; }

 private:
  void pace();
  void triggerDefaultBall();
  void triggerExtraBall();
  void shoot(const Draw& draw, bool halted);
  void cyclesCallback(const Draw& draw);
  void hold(double seconds);
  void endHold();
  void proceed();
  void showPayout();
  void pauseForPick();
  void processEndOfDraws();
  void offer();

  bool evaluatePeeling(int ball) const;
  void peel(int ball);
  void peelBall();
  void peelBallCompleted();

  void autoCollectCallback();
  void rest();
  /// Calls a function after a pause. Only one call can wait, so an earlier one is cancelled.
  void later(Callback<> call, double seconds);

  State state_ = State::IDLE;
  Ref<Round> round_;
  int triggerCount_ = 0;  ///< number of balls that have been shot
  int ballCounter_ = 0;   ///< number of balls that have landed
  int payout_ = 0;
  int previousPayout_ = 0;  ///< amount in the payout box
  int maxMissingPriority_ = 0;
  /// numbers that would win more than a line; the curtain covers an extra ball with the colour of one of them
  std::vector<int> colorPeelNumbers_;
  double ttime_ = 0;  ///< how much of the pause before the next default ball has passed, in seconds
  double triggerInterval_ = 0;
  bool held_ = false;
  int peels_ = 0;
  bool endRoundByUser_ = false;
  Ref<DelayedCall> call_;
};

}  // namespace varlo::zavi
