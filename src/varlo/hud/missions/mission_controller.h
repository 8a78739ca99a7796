#pragma once

#include "varlo/features/missions/mission_services.h"

namespace varlo {

/// Brings what the missions' controllers have heard to the marathon's screen, while that shows. The banner and
/// the cards listen to the controllers' events themselves.
class MissionController : public MissionServices {
 public:
  static inline One<MissionController> ME;

  void notifyMarathon(const Ref<Marathon>& marathon, const Standing& standing) override;
  void notifyMyMarathonTeam(const Ref<MarathonTeam>& team) override;
  void notifyMyMarathonTeamInvites(const Ref<MarathonTeamInvites>& invites) override;
  void notifyMyMarathonTeamInvitables(const std::vector<Ref<ZuvUser>>& friends,
                                      const Ref<MarathonBusyFriends>& busyFriends) override;
  void notifyPromoCollect(const Ref<Promo>& promo) override;
};

}  // namespace varlo
