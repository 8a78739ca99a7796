#pragma once

#include <vector>

#include "engine/data/foreign_message.h"
#include "varlo/base.h"

namespace varlo {

// The vocabulary of features that this program does not have. Their names on the wire are taken. What is known
// of a body stands below; a message that becomes a feature's own moves there.

#define VARLO_FOREIGN_MESSAGES(MESSAGE)       \
  /* live feed */                             \
  MESSAGE("ly", LiveReply)                    \
  MESSAGE("lr", LiveRequest)                  \
  MESSAGE("gr", GameReport)                   \
  MESSAGE("grs", GameReports)                 \
  /* daily missions */                        \
  MESSAGE("wdm", DailyMission)                \
  MESSAGE("wdmc", DailyMissionCollect)        \
  MESSAGE("wdmcd", DailyMissionCollected)     \
  MESSAGE("wdmk", DailyMissionKick)           \
  MESSAGE("wdms", DailyMissions)              \
  MESSAGE("wdmr", DailyMissionsRequest)       \
  MESSAGE("wdt", DailyTask)                   \
  MESSAGE("wdtp", DailyTaskPoints)            \
  /* jamborees */                             \
  MESSAGE("wj", Jamboree)                     \
  MESSAGE("wjj", JamboreeJoin)                \
  MESSAGE("wjjr", JamboreeJoinRequest)        \
  MESSAGE("wjk", JamboreeKick)                \
  MESSAGE("wjp", JamboreePoints)              \
  MESSAGE("wjr", JamboreeRequest)             \
  MESSAGE("wjs", JamboreeScores)              \
  MESSAGE("wjt", JamboreeTask)                \
  MESSAGE("wjm", JamboreeTeam)                \
  /* marathons */                             \
  MESSAGE("wm", Marathon)                     \
  MESSAGE("wmk", MarathonKick)                \
  MESSAGE("wmp", MarathonPoints)              \
  MESSAGE("wmr", MarathonRequest)             \
  MESSAGE("wms", MarathonScores)              \
  MESSAGE("wmt", MarathonTask)                \
  MESSAGE("wmm", MarathonTeam)                \
  MESSAGE("wmta", MarathonTeamAction)         \
  MESSAGE("wmtar", MarathonTeamActionReply)   \
  MESSAGE("wmti", MarathonTeamInvites)        \
  MESSAGE("wttp", TeamTaskPoints)             \
  MESSAGE("wbf", MarathonBusyFriends)         \
  MESSAGE("wbfr", MarathonBusyFriendsRequest) \
  /* promos */                                \
  MESSAGE("wp", Promo)                        \
  MESSAGE("wpc", PromoCollect)                \
  MESSAGE("wpcd", PromoCollected)             \
  MESSAGE("wpk", PromoKick)                   \
  MESSAGE("wpr", PromoRequest)                \
  MESSAGE("wps", PromoScore)                  \
  MESSAGE("wpss", PromoScores)                \
  MESSAGE("wpt", PromoTask)                   \
  MESSAGE("wf", PromoFeed)                    \
  MESSAGE("wfr", PromoFeedRequest)            \
  /* tourneys */                              \
  MESSAGE("y", Tourney)                       \
  MESSAGE("yx", TourneyContext)               \
  MESSAGE("yec", TourneyEntryCriteria)        \
  MESSAGE("ytp", PointsTourneyType)           \
  MESSAGE("ymtt", MultiPatternTourneyType)    \
  MESSAGE("ybi", TourneyBuyIn)                \
  MESSAGE("ybic", TourneyBoughtInCheck)       \
  MESSAGE("ypbi", TourneyBoughtIn)            \
  MESSAGE("yps", TourneyPoints)               \
  MESSAGE("ysc", TourneyQueue)                \
  MESSAGE("ysr", TourneyQueueRequest)         \
  MESSAGE("yt", TourneyStatus)                \
  MESSAGE("yts", TourneyTopStatusRequest)     \
  MESSAGE("yo", TourneyPost)                  \
  MESSAGE("ye", TourneyEnded)                 \
  MESSAGE("yst", TourneyStats)                \
  MESSAGE("ystr", TourneyStatsRequest)        \
  MESSAGE("yws", TourneyWinners)              \
  MESSAGE("ywr", TourneyWinnersRequest)

#define MESSAGE(alias, name) \
  class name : public ForeignMessage {};
VARLO_FOREIGN_MESSAGES(MESSAGE)
#undef MESSAGE

}  // namespace varlo
