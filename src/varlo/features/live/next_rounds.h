#pragma once

#include <vector>

#include "varlo/features/bingo/feeds.h"

namespace varlo {

/// The next bingo rounds with a special prize. `Round` is `SpecialRound` for the weekly rounds, or `MegaFeed`
/// for those with a big prize.
template <class Round>
struct NextRounds {
  static constexpr std::size_t MOST_FOLLOWING = 8;

  /// `all` must be sorted by time. Its first round becomes `nextRound`, and up to eight more become
  /// `nextRounds`. Rounds that are over are left out.
  explicit NextRounds(const std::vector<Ref<Round>>& all) {
    for (std::size_t place = 0; place < all.size() && place <= MOST_FOLLOWING; ++place) {
      if (!all[place] || all[place]->expired()) continue;
      if (place == 0) {
        nextRound = all[place];
      } else {
        nextRounds.push_back(all[place]);
      }
    }
  }
  bool within(int hours) const { return nextRound && nextRound->hoursToGo() <= hours; }

  Ref<Round> nextRound;  ///< null when there is none
  std::vector<Ref<Round>> nextRounds;
};

NextRounds<SpecialRound> nextSpecialRounds();
NextRounds<MegaFeed> nextMegaRounds();

}  // namespace varlo
