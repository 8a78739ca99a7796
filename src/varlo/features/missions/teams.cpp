/*
 * Maps teams, rankings and progress to message fields and answers questions about them. Lists read
 * through presentObjects contain no nulls, so the loops over members and points use the entries
 * unchecked. The scores of a promo keep their nulls, and lookups there must allow for them.
 */
#include "varlo/features/missions/teams.h"

#include <algorithm>
#include <ranges>

#include "domain/player/player_info.h"
#include "varlo/features/chat/zuv_user.h"

namespace varlo {

// --- teams

bool Team::isPlayer(const ZuvUser& user) {
  // As long as the player's own info is missing, nobody counts as the player.
  return PlayerInfo::ME->uinfo && user.equals(*PlayerInfo::ME->uinfo);
}

bool Team::hasPlayer() const {
  return std::ranges::any_of(members, [](const auto& member) { return isPlayer(*member); });
}

std::string Team::memberNames(std::string_view separator) const {
  std::string names;
  for (const auto& member : members) {
    if (!names.empty()) names += separator;
    names += member->firstName();
  }
  return names;
}

void Team::fields(Fields& f) {
  f.int32("team", team);
  f.text("name", name);
  f.int32("icon", icon);
  f.int32("chatId", chatId);
  presentObjects(f, "members", members);
}

bool MarathonTeam::canInvite(const ZuvUser& zuser) const {
  // Open invitations take up places too. If MOST_PEOPLE were 10, 7 members and 2 invitees would
  // leave one place, 7 and 3 none.
  return !isPlayer(zuser) && members.size() + invitees.size() < MOST_PEOPLE;
}

void MarathonTeam::fields(Fields& f) {
  Team::fields(f);
  presentObjects(f, "invitees", invitees);
}

void JamboreeTeam::fields(Fields& f) {
  Team::fields(f);
  f.int32("index", index);
}

// --- rankings

int Points::count(int taskId) const {
  auto found = tasks.find(taskId);
  // An unknown task id and a null entry both count as 0.
  return found != tasks.end() && found->second ? found->second->count : 0;
}

void Points::fields(Fields& f) {
  f.int32("score", score);
  f.pairs("tasks", tasks, [&f](int& taskId, Ref<TeamTaskPoints>& done) {
    f.int32("", taskId);
    f.object("", done);
  });
  f.int32("teamId", teamId);
}

Ref<Points> TeamMissionScores::ofTeam(int teamId) const {
  for (const auto& entry : points | std::views::reverse) {
    if (entry->teamId == teamId) return entry;
  }
  return nullptr;
}

void TeamMissionScores::fields(Fields& f) {
  presentObjects(f, "points", points);
  int position = 0;
  // The position is not a field of the message but follows from the order, counted after nulls are
  // gone: A, null, B gives A place 1 and B place 2.
  for (const auto& entry : points) entry->position = ++position;
}

// --- the progress of one player

void PromoScore::fields(Fields& f) {
  f.int32("count", count);
  f.boolean("accomplished", accomplished);
}

const PromoScore& PromoScores::at(std::size_t step) const {
  static const PromoScore NOTHING;
  // The default is static because a reference to it is returned.
  return step < scores.size() && scores[step] ? *scores[step] : NOTHING;
}

void PromoScores::fields(Fields& f) {
  // Nulls must stay in this list, because an index here is the index of a task; removing one would
  // shift later scores to the wrong tasks.
  f.objects("scores", scores);
  f.int32("promoId", promoId);
  f.boolean("accomplished", accomplished);
  f.boolean("collected", collected);
}

void DailyTaskPoints::fields(Fields& f) {
  f.int32("count", count);
  f.int32("missionId", missionId);
  f.boolean("accomplished", accomplished);
  f.boolean("collected", collected);
}

}  // namespace varlo
