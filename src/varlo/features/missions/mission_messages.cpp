/*
 * Fills the arguments of mission requests, describes the fields of replies, and ties the message
 * classes to their names in the protocol. Requests set their arguments in constructors, where the
 * base class runs first, while replies go through `fields`. `JamboreeJoin` also looks up its team
 * in the jamboree that the controller holds.
 */
#include "varlo/features/missions/mission_messages.h"

#include "domain/player/player_info.h"
#include "varlo/features/chat/zuv_user.h"
#include "varlo/features/missions/team_controllers.h"

namespace varlo {

MissionRequest::MissionRequest() {
  // Without a player or a group, a null value still takes the first place, so that the arguments
  // of derived classes keep their positions.
  const auto* player = PlayerInfo::ME.peek();
  setArgs(player && player->groupLocale ? Value(player->groupLocale->code) : Value());
}

void PromoFeed::fields(Fields& f) {
  f.int32("total", total);
  f.values("friends", friends);
}

MarathonTeamAction::MarathonTeamAction(Action action, const Details& details) {
  // Sets the same five positions for every action. `INVITE` for team 7 gives 2, 7, an empty name,
  // icon 0 and the member. The action travels as its number in the enum, so a new one inserted in
  // the middle would shift those after it.
  setArgs(static_cast<int>(action), details.team ? details.team->team : 0, details.name, details.icon,
          details.member ? Value(details.member) : Value());
}

void MarathonTeamActionReply::fields(Fields& f) {
  f.int32("action", action);
  f.boolean("success", success);
  f.object("team", team);
  f.object("invites", invites);
}

std::string MarathonBusyFriends::getTeamName(const std::string& id) const {
  auto found = friendsByTeam.find(id);
  return found == friendsByTeam.end() ? "" : found->second;
}

void MarathonBusyFriends::fields(Fields& f) {
  // An entry consists of the friend's id and then the team's name; neither has a field name of its
  // own.
  f.pairs("friendsByTeam", friendsByTeam, [&f](std::string& id, std::string& team) {
    f.text("", id);
    f.text("", team);
  });
}

int JamboreeJoin::index() const {
  auto jamboree = JamboreeController::ME->jamboree();
  // The cast turns null into null, so a missing jamboree and an unknown team both end in -1. The
  // lookup happens at the time of the call, so the result can change when another jamboree
  // arrives.
  auto joined = std::dynamic_pointer_cast<JamboreeTeam>(jamboree ? jamboree->resolveTeam(team) : nullptr);
  return joined ? joined->index : -1;
}

void registerMissionClasses(AmfAliases& aliases) {
  // Both sides must use the same names, and no two classes may share one. That is why the teams
  // are "wjm" and "wmm": "wjt" and "wmt" belong to the tasks.
  aliases.add<DailyMission>("wdm");
  aliases.add<DailyMissionCollect>("wdmc");
  aliases.add<DailyMissionCollected>("wdmcd");
  aliases.add<DailyMissionKick>("wdmk");
  aliases.add<DailyMissions>("wdms");
  aliases.add<DailyMissionsRequest>("wdmr");
  aliases.add<DailyTask>("wdt");
  aliases.add<DailyTaskPoints>("wdtp");
  aliases.add<Jamboree>("wj");
  aliases.add<JamboreeJoin>("wjj");
  aliases.add<JamboreeJoinRequest>("wjjr");
  aliases.add<JamboreeKick>("wjk");
  aliases.add<JamboreePoints>("wjp");
  aliases.add<JamboreeRequest>("wjr");
  aliases.add<JamboreeScores>("wjs");
  aliases.add<JamboreeTask>("wjt");
  aliases.add<JamboreeTeam>("wjm");
  aliases.add<Marathon>("wm");
  aliases.add<MarathonKick>("wmk");
  aliases.add<MarathonPoints>("wmp");
  aliases.add<MarathonRequest>("wmr");
  aliases.add<MarathonScores>("wms");
  aliases.add<MarathonTask>("wmt");
  aliases.add<MarathonTeam>("wmm");
  aliases.add<MarathonTeamAction>("wmta");
  aliases.add<MarathonTeamActionReply>("wmtar");
  aliases.add<MarathonTeamInvites>("wmti");
  aliases.add<TeamTaskPoints>("wttp");
  aliases.add<MarathonBusyFriends>("wbf");
  aliases.add<MarathonBusyFriendsRequest>("wbfr");
  aliases.add<Promo>("wp");
  aliases.add<PromoCollect>("wpc");
  aliases.add<PromoCollected>("wpcd");
  aliases.add<PromoKick>("wpk");
  aliases.add<PromoRequest>("wpr");
  aliases.add<PromoScore>("wps");
  aliases.add<PromoScores>("wpss");
  aliases.add<PromoTask>("wpt");
  aliases.add<PromoFeed>("wf");
  aliases.add<PromoFeedRequest>("wfr");
}

}  // namespace varlo
