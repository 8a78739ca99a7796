#pragma once

#include <string>

#include "platform/core/one.h"
#include "qorbin/events/event.h"
#include "varlo/zavi/rules/bonus.h"

namespace varlo::zavi {

/// The player's active power-up: the pawn's square and the remaining rounds. Both are stored in one integer
/// flag on the server.
///
/// The remaining rounds are counted for stake 1: a round with stake 3 counts as three. When too few are left
/// for another round, the dice board is offered. The power-up stays active until the dice give the next one.
class BonusSession : public Object {
 public:
  static inline One<BonusSession> ME;
  /// The server's flag for the active power-up has the value `OFFSET + MAX_DURATION * square + rounds`, made
  /// from the pawn's square and the remaining rounds.
  static constexpr int OFFSET = 2000;
  static constexpr int MAX_DURATION = 1000;

  /// Called when the engine starts. Restores the power-up as soon as the server's flags have arrived. Until
  /// then the session is inactive: functions return null or -1, and nothing is stored.
  void reset();
  bool active() const { return active_; }
  /// Dispatched when the power-up has been restored late, because `reset` had to wait for the server's flags.
  Event<> RESTORED{"RESTORED"};

  /// The active power-up. Repairs an invalid stored value.
  const Bonus* bonus();
  /// Whether this power-up is active: `BonusSession::ME->is(HammerBonus)`.
  bool is(const Bonus& which) { return bonus() == &which; }
  int bonusIndex() const;
  int remainingRounds() const;

  // How long the power-up lasts at a certain stake.

  /// How many more rounds the power-up lasts if they are played at the current stake.
  int remainingRoundsForStake() const;
  /// The whole duration of the active power-up, counted in rounds with stake 1 like `remainingRounds`. 0
  /// while inactive.
  int rollingRounds();
  bool hasEnoughRemainingRoundsForStake(int unitaryStake) const { return remainingRounds() >= unitaryStake; }

  // These functions change the power-up. Only the dice board and the engine call them.
  void bonusIndex(int index);
  /// Sets the remaining duration, or 0 if it is too short for another round at this stake. `stored` is called
  /// when the server has stored it.
  void remainingRounds(int rounds, Callback<> stored = {});
  /// Call this when the pawn has moved. Starts the new power-up with its whole duration and changes the marks
  /// on the cards.
  void enable(Callback<> stored = {});
  /// A round has been played. Subtracts its stake from the power-up's remaining duration.
  void processRound(int unitaryStake) { remainingRounds(remainingRounds() - unitaryStake); }

  std::string toString();

 private:
  void activate();
  void flagsArrived();
  void validateZaviBonus();
  void store(int index, int rounds, Callback<> stored = {});

  bool active_ = false;
};

}  // namespace varlo::zavi
