#pragma once

#include "qorbin/events/event.h"
#include "varlo/features/missions/mission_messages.h"
#include "varlo/features/missions/missions.h"

namespace varlo {

/// Informs the screens about the missions: `hud()->getMissionServices()`. The functions of this base class do
/// nothing. Subclasses override those that they need. `notifyDailyMission`, `notifyDailyMissionCollect` and
/// `notifyPromo` are never called: listen to the events of the mission controllers instead.
class MissionServices : public Object {
 public:
  virtual void notifyDailyMission(const Ref<DailyMission>& mission, bool kicked) {}
  virtual void notifyDailyMissionCollect(const Ref<DailyMission>& mission) {}

  /// Called for each ranking of the marathon, or with null when there is no marathon.
  virtual void notifyMarathon(const Ref<Marathon>& marathon, const Standing& standing) {}
  /// Tell which team the player is in, and which teams have invited the player. Both functions are called for
  /// each `MarathonTeamActionReply`. `team` and `invites` may be null.
  virtual void notifyMyMarathonTeam(const Ref<MarathonTeam>& team) {}
  virtual void notifyMyMarathonTeamInvites(const Ref<MarathonTeamInvites>& invites) {}
  /// Called with the player's contacts who are VIP players, and with the friends who have a team.
  /// `busyFriends` is null while it is unknown who has a team.
  virtual void notifyMyMarathonTeamInvitables(const std::vector<Ref<ZuvUser>>& friends,
                                              const Ref<MarathonBusyFriends>& busyFriends) {}

  virtual void notifyJamboree(const Ref<Jamboree>& jamboree, const Standing& standing) {}
  virtual void notifyJamboreeJoin(const Ref<JamboreeJoin>& join) {}

  virtual void notifyPromo(const Ref<Promo>& promo, bool kicked, const Ref<PromoTask>& kickedTask) {}
  /// Called when the promo's prize has been booked.
  virtual void notifyPromoCollect(const Ref<Promo>& promo) {}
  virtual void notifyPromoFeed(const Ref<PromoFeed>& feed) {}
};

/// Events for buttons in the lobby that lead to the missions.
struct LobbyMissionAccessEvent {
  static inline Event<> ON_UPDATE{"ON_UPDATE"};
  static inline Event<> ON_DISABLE{"ON_DISABLE"};
};

}  // namespace varlo
