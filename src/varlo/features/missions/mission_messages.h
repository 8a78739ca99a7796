#pragma once

#include "varlo/features/missions/teams.h"

namespace varlo {

/// The base of requests about missions. Each begins with the player's group of languages
/// (`PlayerInfo::groupLocale`), or with null if that is unknown.
class MissionRequest : public DirectRequestDto {
 public:
  MissionRequest();
};

/// Reports progress in a mission. The server adds `count` to the progress so far.
class MissionKick : public DirectRequestDto, public Lasting {
 public:
  explicit MissionKick(int id = 0, int count = 0) : DirectRequestDto(id, count) {}

  Callback<bool> ended;  ///< called with whether the server has answered
  void answered() override { ended(true); }
  void failed() override { ended(false); }
};

// --- the day's missions

class DailyMissionsRequest : public MissionRequest {};
/// Reports progress in a daily mission. Contains the mission's id, while other kicks contain the task's.
class DailyMissionKick : public MissionKick {
 public:
  using MissionKick::MissionKick;
};
class DailyMissionCollect : public MissionRequest {
 public:
  explicit DailyMissionCollect(int missionId = 0) { setArgs(missionId); }
};
class DailyMissionCollected : public ReplyDto {
 public:
  int missionId = 0;
  void fields(Fields& f) override { f.int32("missionId", missionId); }
};

// --- the promo

class PromoRequest : public MissionRequest {};
class PromoKick : public MissionKick {
 public:
  using MissionKick::MissionKick;
};
class PromoCollect : public MissionRequest {
 public:
  explicit PromoCollect(int promoId = 0) { setArgs(promoId); }
  void answered() override { whenOver(); }
  void failed() override { whenOver(); }

  Callback<> whenOver;
};
class PromoCollected : public ReplyDto {
 public:
  int promoId = 0;
  void fields(Fields& f) override { f.int32("promoId", promoId); }
};

/// Asks which of these friends have completed the promo.
class PromoFeedRequest : public DirectRequestDto {
 public:
  explicit PromoFeedRequest(int promoId = 0, Value friendIds = {}) : DirectRequestDto(promoId, friendIds) {}
};
class PromoFeed : public ReplyDto {
 public:
  int total = 0;
  std::vector<Value> friends;
  void fields(Fields& f) override;
};

// --- the marathon

class MarathonRequest : public MissionRequest {
 public:
  explicit MarathonRequest(bool scoresOnly = false) { setArgs(scoresOnly); }
};
class MarathonKick : public MissionKick {
 public:
  using MissionKick::MissionKick;
};

/// An action for the player's team. The server gets these requests one after the other (`Ordered`), because
/// each answer replaces the team, and an older answer must not arrive last.
class MarathonTeamAction : public MissionRequest, public Ordered {
 public:
  enum Action { GET, CREATE, INVITE, UNINVITE, ACCEPT, REFUSE, REMOVE, EDIT, QUIT };
  /// The values for an action, such as the team's new name. Set only those that the action needs.
  struct Details {
    const Team* team = nullptr;
    Value name;
    int icon = 0;
    Ref<ZuvUser> member;
  };
  MarathonTeamAction() : MarathonTeamAction(GET, {}) {}
  MarathonTeamAction(Action action, const Details& details);
  void failed() override { whenFailed(); }

  Callback<> whenFailed;
};

/// Teams that have invited the player.
class MarathonTeamInvites : public ReplyDto {
 public:
  std::vector<Ref<MarathonTeam>> teams;
  void fields(Fields& f) override { presentObjects(f, "teams", teams); }
};

/// The server's answer to an action such as creating a team. It contains the player's current team, even if
/// the action has failed.
class MarathonTeamActionReply : public ReplyDto {
 public:
  int action = 0;
  bool success = false;
  Ref<MarathonTeam> team;
  Ref<MarathonTeamInvites> invites;
  void fields(Fields& f) override;
};

class MarathonBusyFriendsRequest : public DirectRequestDto {
 public:
  explicit MarathonBusyFriendsRequest(Value::List friendIds = {}) : DirectRequestDto(std::move(friendIds)) {}
};
class MarathonBusyFriends : public ReplyDto {
 public:
  std::map<std::string, std::string> friendsByTeam;  ///< names of the teams, by the friends' ids

  /// The name of the team of the friend with this id. "" when the friend is not in the list.
  std::string getTeamName(const std::string& id) const;
  void fields(Fields& f) override;
};

// --- the jamboree

class JamboreeRequest : public MissionRequest {
 public:
  explicit JamboreeRequest(bool scoresOnly = false) { setArgs(scoresOnly); }
};
class JamboreeKick : public MissionKick {
 public:
  explicit JamboreeKick(int taskId = 0, int count = 0, int jamboreeId = 0) : MissionKick(taskId, count) {
    setArgs(jamboreeId);
  }
};
class JamboreeJoinRequest : public MissionRequest {};
class JamboreeJoin : public ReplyDto {
 public:
  int team = 0;

  /// The `JamboreeTeam::index` of the team that the player has joined. -1 when the current jamboree does not
  /// have that team.
  int index() const;
  void fields(Fields& f) override { f.int32("team", team); }
};

/// Registers the names of all mission messages.
void registerMissionClasses(AmfAliases& aliases);

}  // namespace varlo
