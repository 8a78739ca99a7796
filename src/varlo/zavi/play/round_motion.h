#pragma once

#include <vector>

#include "domain/money/stats_money.h"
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

  /// The pause between two balls, by the priority of the best pattern that lacks only one square. The balls
  /// come more slowly when a large prize is near.
  static constexpr double TRIGGER_INTERVALS[]{0.032, 0.032, 0.16, 0.16, 0.32};
  /// The additional seconds for celebrating a prize: no prize, line, double line, box, full card.
  static constexpr double HOLD_INTERVALS[]{0, 0.15, 8.7, 8.7, 13.8};
  static constexpr double HAMMER_BOMB_HOLD_INTERVAL = 0.32;

  enum class State {
    IDLE,
    DRAWING,          ///< the balls are shot one after the other
    PRIZE_IN_FLIGHT,  ///< the next ball waits until the current one has landed
    HALTED,           ///< the next ball waits for the player
    LAST_IN_FLIGHT,   ///< the last ball is in the air
    PICKING,          ///< waits while the player picks the next ball, which a power-up allows
    BEFORE_OFFER,
    OFFERING,  ///< the player can buy a ball or end the round
    PEELING,
    EXTRA_BALL,  ///< a bought ball is in the air or its prize is being celebrated
    COLLECTING
  };
  State state() const { return state_; }
  /// The coins won by the balls that have landed.
  int payout() const { return payout_; }

  void triggerRound(const Ref<Round>& round);
  /// Shows the ball that was just bought.
  void triggerExtra();
  /// Continues the round after the player has picked the next ball, which the power-up `HandpickBonus`
  /// allows.
  void notifyPickedBall();

  // Actions of the player.

  /// Shoots the next ball, because the player has pressed NEXT.
  void resume();
  void peelButtonPressed();
  /// The player has skipped the celebration. Ends the pause made for it.
  void removeAnimInterval();
  /// Ends the round and starts counting its payout: at once if the player has pressed END, otherwise after a
  /// short pause.
  void endRound(bool endRoundByUser = true);

  /// Stops the playback for good, unless the payout is being counted already. Balls that are in the air do
  /// not count any more.
  void halt();
  /// Hides the animated sun that the ball rack shows between rounds. Also stops the timer that would show the
  /// sun again.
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
  StatsMoney payoutLeft() const;  ///< what has been won and not spent yet
  void showPayout();
  void onMoneySpent(const StatsMoney& money);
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
  int triggerCount_ = 0;  ///< number of balls that have begun to fly to their place
  int ballCounter_ = 0;   ///< number of balls that have landed
  int payout_ = 0;
  int spent_ = 0;        ///< the part of the payout that has paid for extra balls
  int shownPayout_ = 0;  ///< amount in the payout box
  int maxMissingPriority_ = 0;
  /// Numbers that would win more than a line. For an extra ball in the colour of such a number, a curtain
  /// first shows only the colour, for suspense.
  std::vector<int> colorPeelNumbers_;
  double ttime_ = 0;  ///< how long the pause before the next ball has lasted, in seconds
  double triggerInterval_ = 0;
  bool held_ = false;
  int peels_ = 0;
  bool endRoundByUser_ = false;
  Ref<DelayedCall> call_;
};

}  // namespace varlo::zavi
