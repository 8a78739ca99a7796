#pragma once

#include "qorbin/events/event.h"
#include "varlo/features/missions/mission_messages.h"
#include "varlo/features/missions/missions.h"

namespace varlo {

/// How the missions' controllers reach the screens: `hud()->getMissionServices()`. These answers are those of
/// a program that shows none. Daily missions and the promo's progress come as their controllers' events.
class MissionServices : public Object {
 public:
  virtual void notifyDailyMission(const Ref<DailyMission>& mission, bool kicked) {}
  virtual void notifyDailyMissionCollect(const Ref<DailyMission>& mission) {}

  /// At every ranking; with null when the server says that there is none.
  virtual void notifyMarathon(const Ref<Marathon>& marathon, const Standing& standing) {}
  /// After every action of the team, both; either may be null.
  virtual void notifyMyMarathonTeam(const Ref<MarathonTeam>& team) {}
  virtual void notifyMyMarathonTeamInvites(const Ref<MarathonTeamInvites>& invites) {}
  /// The player's contacts who are VIP players. Who of them has a team may not be known yet.
  virtual void notifyMyMarathonTeamInvitables(const std::vector<Ref<ZuvUser>>& friends,
                                              const Ref<MarathonBusyFriends>& busyFriends) {}

  virtual void notifyJamboree(const Ref<Jamboree>& jamboree, const Standing& standing) {}
  virtual void notifyJamboreeJoin(const Ref<JamboreeJoin>& join) {}

  virtual void notifyPromo(const Ref<Promo>& promo, bool kicked, const Ref<PromoTask>& kickedTask) {}
  /// Its prize is booked.
  virtual void notifyPromoCollect(const Ref<Promo>& promo) {}
  virtual void notifyPromoFeed(const Ref<PromoFeed>& feed) {}
};

/// For whatever leads from the lobby to the missions.
struct LobbyMissionAccessEvent {
  static inline Event<> ON_UPDATE{"ON_UPDATE"};
  static inline Event<> ON_DISABLE{"ON_DISABLE"};
};

}  // namespace varlo
