#pragma once

#include "varlo/features/missions/mission_services.h"

namespace varlo {

/// Passes news from the missions' controllers to the marathon's screen, if it is open. Banner and cards
/// listen to the controllers directly.
class MissionController : public MissionServices {
 public:
  static inline Singleton<MissionController> ME;

  void notifyMarathon(const Ref<Marathon>& marathon, const Standing& standing) override;
  void notifyMyMarathonTeam(const Ref<MarathonTeam>& team) override;
  void notifyMyMarathonTeamInvites(const Ref<MarathonTeamInvites>& invites) override;
  void notifyMyMarathonTeamInvitables(const std::vector<Ref<ZuvUser>>& friends,
                                      const Ref<MarathonBusyFriends>& busyFriends) override;
  void notifyPromoCollect(const Ref<Promo>& promo) override;
};

}  // namespace varlo
