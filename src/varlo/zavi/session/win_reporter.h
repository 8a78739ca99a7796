#pragma once

#include <bitset>

#include "platform/core/singleton.h"
#include "varlo/base.h"
#include "varlo/zavi/rules/card.h"

namespace varlo::zavi {

/// Tells everybody who counts them what the player's balls have won: the missions, the tournament and the VIP
/// jackpot.
///
/// The money of a round is booked as soon as it is decided. But what a ball wins counts only when the player has
/// seen it land. Otherwise a mission or the tournament's ranking would tell him what he is about to win.
class WinReporter : public Object {
 public:
  static inline Singleton<WinReporter> ME;
  WinReporter();

  /// Call this when a round begins, before its price is booked, because that price belongs to the tournament's pot.
  void begin();
  /// Call this when the player has seen a ball land.
  void land(const Draw& draw);
  /// Call this when the round has ended, or when the player leaves in the middle of it. Then the rest of the round
  /// lands at once, without pictures, so that he loses nothing of it.
  void end();

 private:
  void tellPatterns(const CardMatches& card);

  int player_ = 0;  ///< whose round it is
  /// The balls of this round whose winnings have been told, by their place in the round.
  std::bitset<ZaviStatics::TOTAL_PATH_BALLS> landed_;
};

}  // namespace varlo::zavi
