#pragma once

#include <string>

#include "platform/core/one.h"
#include "qorbin/events/event.h"
#include "varlo/zavi/rules/bonus.h"

namespace varlo::zavi {

/// The player's power-up: on which square the pawn stands and how many rounds are left there. Both live in one
/// integer flag, so the server keeps them from run to run.
///
/// A round takes as many "rounds" as its stake. When too few are left the board is offered; the power-up works
/// on until the dice have brought the next.
class BonusSession : public Object {
 public:
  static inline One<BonusSession> ME;
  /// The flag holds `OFFSET + MAX_DURATION * square + rounds`.
  static constexpr int OFFSET = 2000;
  static constexpr int MAX_DURATION = 1000;

  /// The engine starts: the stored power-up takes effect, as soon as the server has sent the flags. Until
  /// then the session is inactive: it answers null and -1, and stores nothing.
  void reset();
  bool active() const { return active_; }
  /// The flags have come after `reset`, and the session is active now. The engine listens.
  Event<> RESTORED{"RESTORED"};

  /// Repairs a stored value that names no square.
  const Bonus* bonus();
  /// `BonusSession::ME->is(HammerBonus)`
  bool is(const Bonus& which) { return bonus() == &which; }
  int bonusIndex() const;
  int remainingRounds() const;

  // At the stake of the coming round.
  /// How many rounds can still be played.
  int remainingRoundsForStake() const;
  /// The whole duration of the active power-up, in the units of `remainingRounds`; 0 while inactive.
  int rollingRounds();
  bool hasEnoughRemainingRoundsForStake(int unitaryStake) const { return remainingRounds() >= unitaryStake; }

  // For the board and the engine.
  void bonusIndex(int index);
  /// What is too little for one more round at this stake is dropped. `stored` hears when the server has it.
  void remainingRounds(int rounds, Callback<> stored = {});
  /// The pawn has moved: the marks of the power-up before go, the new one starts with its whole duration.
  void enable(Callback<> stored = {});
  /// Counts a round at that stake.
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
