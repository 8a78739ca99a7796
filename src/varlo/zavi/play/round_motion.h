#pragma once

#include <vector>

#include "platform/time/juggler.h"
#include "varlo/base.h"

namespace varlo::zavi {

class Round;
struct Draw;

/// Plays a round that has been computed: shoots its balls, waits where it gets exciting, offers more, and has
/// what was won counted in. It decides nothing of the outcome.
///
/// Whatever it waits for, it goes on in `proceed`, once every ball has landed and no prize is held.
class RoundMotion : public Object, public Animatable {
 public:
  static inline Weak<RoundMotion> ME;
  RoundMotion();
  /// Ends all that is still to come. A round under way stays as it is.
  void dispose();

  // In seconds.
  /// From one default ball to the next, by the best pattern that any card has been one ball short of.
  static constexpr double TRIGGER_INTERVALS[]{0.032, 0.032, 0.16, 0.16, 0.32};
  /// Time for the celebration, by the best pattern that the ball has completed.
  static constexpr double HOLD_INTERVALS[]{0, 0.15, 8.7, 8.7, 13.8};
  static constexpr double HAMMER_BOMB_HOLD_INTERVAL = 0.32;

  enum class State {
    IDLE,
    DRAWING,          ///< the default balls follow each other by the clock
    PRIZE_IN_FLIGHT,  ///< the clock stands until a ball lands
    HALTED,           ///< the next ball waits for the player
    LAST_IN_FLIGHT,   ///< no draw follows
    PICKING,          ///< the player picks a number
    BEFORE_OFFER,
    OFFERING,  ///< a ball can be bought, or the round ended
    PEELING,
    EXTRA_BALL,  ///< a ball that was bought flies, and its prize is held
    COLLECTING
  };
  State state() const { return state_; }
  /// What the balls that have landed have won.
  int payout() const { return payout_; }

  void triggerRound(const Ref<Round>& round);
  /// The round has drawn a ball that was bought.
  void triggerExtra();
  /// The round has drawn the picked ball and those behind it.
  void notifyPickedBall();

  // What the player does.
  /// NEXT.
  void resume();
  void peelButtonPressed();
  /// Cuts short the hold of a prize.
  void removeAnimInterval();
  /// Has the payout counted: at once for the player's END, else after a breath.
  void endRound(bool endRoundByUser = true);

  /// Stops the clock of the default balls.
  void halt();
  /// Hides the sun, and keeps it from coming back by itself.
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
  /// The one call that the present state waits for.
  void later(Callback<> call, double seconds);

  State state_ = State::IDLE;
  Ref<Round> round_;
  int triggerCount_ = 0;  ///< balls shot
  int ballCounter_ = 0;   ///< balls landed
  int payout_ = 0;
  int previousPayout_ = 0;  ///< what the box shows
  int maxMissingPriority_ = 0;
  std::vector<int> colorPeelNumbers_;  ///< still to come, and worth more than a line
  double ttime_ = 0;                   ///< since the last default ball
  double triggerInterval_ = 0;
  bool held_ = false;
  int peels_ = 0;
  bool endRoundByUser_ = false;
  Ref<DelayedCall> call_;
};

}  // namespace varlo::zavi
