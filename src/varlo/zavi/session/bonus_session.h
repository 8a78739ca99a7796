#pragma once

#include <string>

#include "platform/core/singleton.h"
#include "qorbin/events/event.h"
#include "varlo/zavi/rules/bonus.h"

namespace varlo::zavi {

/// The player's active power-up: the pawn's square and the remaining rounds. Both are stored in one integer
/// flag on the server.
///
/// When the rounds are used up, the player must roll the dice for the next power-up. At a higher stake, a
/// round counts as several rounds.
class BonusSession : public Object {
 public:
  static inline Singleton<BonusSession> ME;
  /// The server's flag for the active power-up has the value `OFFSET + MAX_DURATION * square + rounds`, made
  /// from the pawn's square and the remaining rounds.
  static constexpr int OFFSET = 2000;
  static constexpr int MAX_DURATION = 1000;

  /// Called when the engine starts. Restores the power-up as soon as the server's flags have arrived. Until
  /// then the session is inactive: functions return null or -1, and nothing is stored.
  void reset();
  bool active() const { return active_; }
  /// Dispatched when the server's flag with the active power-up arrives only after the room was opened. The
  /// screen then shows the power-up.
  Event<> RESTORED{"RESTORED"};

  /// The active power-up. Repairs an invalid stored value.
  const Bonus* bonus();
  /// Whether this power-up is active: `BonusSession::ME->is(HammerBonus)`.
  bool is(const Bonus& which) { return bonus() == &which; }
  int bonusIndex() const;
  int remainingRounds() const;

  // How many rounds the power-up lasts.

  /// How many more rounds the power-up lasts if they are played at the current stake.
  int remainingRoundsForStake() const;
  /// Returns how many rounds the power-up gets at its start. At a higher stake it gets more, because each
  /// round counts as several.
  int rollingRounds();
  bool hasEnoughRemainingRoundsForStake(int unitaryStake) const { return remainingRounds() >= unitaryStake; }

  // These functions change the power-up. Only the dice board and the engine call them.
  void bonusIndex(int index);
  /// Sets the power-up's remaining rounds. A round with stake 3 uses up three of them. If too few are left
  /// for a round at the current stake, the rest is lost.
  void remainingRounds(int rounds, Callback<> stored = {});
  /// Call this when the pawn has moved. Starts the new power-up and puts its marks, such as fish, on the
  /// cards.
  void enable(Callback<> stored = {});
  /// Call this for each new round: it uses up a part of the power-up's duration. A higher stake uses up more.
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
