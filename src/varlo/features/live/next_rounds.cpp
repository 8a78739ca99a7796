/*
 * Supplies the coming special and mega rounds, sorting a copy of the mega feeds by time because
 * `NextRounds` needs them in order.
 */
#include "varlo/features/live/next_rounds.h"

#include <algorithm>

namespace varlo {

NextRounds<SpecialRound> nextSpecialRounds() { return NextRounds(BingoFeeds::ME->specialRounds()); }

NextRounds<MegaFeed> nextMegaRounds() {
  auto feeds = MegaFeeds::ME ? MegaFeeds::ME->feeds : std::vector<Ref<MegaFeed>>();
  std::ranges::stable_sort(feeds, {}, &MegaFeed::hoursToGo);
  return NextRounds(feeds);
}

}  // namespace varlo
