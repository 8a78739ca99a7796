#pragma once

#include <vector>

#include "engine/data/foreign_message.h"
#include "varlo/base.h"

namespace varlo {

// The vocabulary of features that this program does not have. Their names on the wire are taken. What is known
// of a body stands below; a message that becomes a feature's own moves there.

#define VARLO_FOREIGN_MESSAGES(MESSAGE)    \
  /* tourneys */                           \
  MESSAGE("y", Tourney)                    \
  MESSAGE("yx", TourneyContext)            \
  MESSAGE("yec", TourneyEntryCriteria)     \
  MESSAGE("ytp", PointsTourneyType)        \
  MESSAGE("ymtt", MultiPatternTourneyType) \
  MESSAGE("ybi", TourneyBuyIn)             \
  MESSAGE("ybic", TourneyBoughtInCheck)    \
  MESSAGE("ypbi", TourneyBoughtIn)         \
  MESSAGE("yps", TourneyPoints)            \
  MESSAGE("ysc", TourneyQueue)             \
  MESSAGE("ysr", TourneyQueueRequest)      \
  MESSAGE("yt", TourneyStatus)             \
  MESSAGE("yts", TourneyTopStatusRequest)  \
  MESSAGE("yo", TourneyPost)               \
  MESSAGE("ye", TourneyEnded)              \
  MESSAGE("yst", TourneyStats)             \
  MESSAGE("ystr", TourneyStatsRequest)     \
  MESSAGE("yws", TourneyWinners)           \
  MESSAGE("ywr", TourneyWinnersRequest)

#define MESSAGE(alias, name) \
  class name : public ForeignMessage {};
VARLO_FOREIGN_MESSAGES(MESSAGE)
#undef MESSAGE

}  // namespace varlo
