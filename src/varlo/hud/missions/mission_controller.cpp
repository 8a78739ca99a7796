/*
 * Forwards news about the marathon, the player's team, its invitations and the friends who can be
 * invited to the marathon's screen, and news of a collected promo to the feature items.
 * MarathonScreen::ME is tested before each use, and without a screen the news is dropped here, not
 * stored for later.
 */
#include "varlo/hud/missions/mission_controller.h"

#include "qorbin/log/utils.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/live/feature_items.h"
#include "varlo/hud/missions/marathon/marathon_screen.h"

namespace varlo {

void MissionController::notifyMarathon(const Ref<Marathon>& marathon, const Standing&) {
  // This goes out whether or not the screen is open, as the event is not addressed to the screen.
  LobbyMissionAccessEvent::ON_UPDATE.dispatch();
  if (MarathonScreen::ME) MarathonScreen::ME->updateMarathonDetails(marathon);
}

void MissionController::notifyMyMarathonTeam(const Ref<MarathonTeam>& team) {
  if (MarathonScreen::ME) MarathonScreen::ME->updateMyMarathonTeam(team);
}

void MissionController::notifyMyMarathonTeamInvites(const Ref<MarathonTeamInvites>& invites) {
  if (MarathonScreen::ME) MarathonScreen::ME->updateMyMarathonTeamInvites(invites);
}

void MissionController::notifyMyMarathonTeamInvitables(const std::vector<Ref<ZuvUser>>& friends,
                                                       const Ref<MarathonBusyFriends>& busyFriends) {
  Utils::print("NOTIFY FRIENDS : " + std::to_string(friends.size()) + " | " +
               logText(ZuvController::pidMode()));
  if (MarathonScreen::ME) MarathonScreen::ME->updateFriendsList(friends, busyFriends);
}

void MissionController::notifyPromoCollect(const Ref<Promo>&) { FeatureItemsController::ME->update(); }

}  // namespace varlo
