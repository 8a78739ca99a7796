#pragma once

#include "qorbin/events/event.h"
#include "varlo/features/missions/mission_messages.h"
#include "varlo/features/missions/missions.h"

namespace varlo {

/// Informs the screens about marathon and jamboree, and about the prize of a promo. For the progress of daily
/// missions and promos, listen to the events of their controllers instead.
class MissionServices : public Object {
 public:
  virtual void notifyDailyMission(const Ref<DailyMission>& mission, bool kicked) {}
  virtual void notifyDailyMissionCollect(const Ref<DailyMission>& mission) {}

  /// Called whenever the server has sent a new ranking of the marathon. `marathon` is null when there is no
  /// marathon.
  virtual void notifyMarathon(const Ref<Marathon>& marathon, const Standing& standing) {}
  /// These two functions are called with the player's marathon team and with the invitations from other
  /// teams. Null means that there are none.
  virtual void notifyMyMarathonTeam(const Ref<MarathonTeam>& team) {}
  virtual void notifyMyMarathonTeamInvites(const Ref<MarathonTeamInvites>& invites) {}
  /// Called with the friends whom the player could invite to his marathon team. Those in `busyFriends` have a
  /// team already. `busyFriends` is null until the server has sent it.
  virtual void notifyMyMarathonTeamInvitables(const std::vector<Ref<ZuvUser>>& friends,
                                              const Ref<MarathonBusyFriends>& busyFriends) {}

  virtual void notifyJamboree(const Ref<Jamboree>& jamboree, const Standing& standing) {}
  virtual void notifyJamboreeJoin(const Ref<JamboreeJoin>& join) {}

  virtual void notifyPromo(const Ref<Promo>& promo, bool kicked, const Ref<PromoTask>& kickedTask) {}
  /// Called when the promo's prize has been booked.
  virtual void notifyPromoCollect(const Ref<Promo>& promo) {}
  virtual void notifyPromoFeed(const Ref<PromoFeed>& feed) {}
};

/// Events that tell the lobby's mission buttons to update or to become disabled.
struct LobbyMissionAccessEvent {
  static inline Event<> ON_UPDATE{"ON_UPDATE"};
  static inline Event<> ON_DISABLE{"ON_DISABLE"};
};

}  // namespace varlo
