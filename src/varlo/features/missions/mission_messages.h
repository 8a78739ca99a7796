#pragma once

#include "varlo/features/missions/teams.h"

namespace varlo {

/// Begins with the code of the player's group of languages, if that is known.
class MissionRequest : public DirectRequestDto {
 public:
  MissionRequest();
};

/// Something has happened so many times that a task counts.
class MissionKick : public DirectRequestDto {
 public:
  explicit MissionKick(int id = 0, int count = 0) : DirectRequestDto(id, count) {}
};

// --- the day's missions

class DailyMissionsRequest : public MissionRequest {};
/// By the id of the mission, not of its task.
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

/// Which of these friends have made it.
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

/// In order: each answer replaces the player's team, so an older one must not come last.
class MarathonTeamAction : public MissionRequest, public Ordered {
 public:
  enum Action { GET, CREATE, INVITE, UNINVITE, ACCEPT, REFUSE, REMOVE, EDIT, QUIT };
  /// What an action does not need stays as it is here.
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

/// The teams that have invited the player.
class MarathonTeamInvites : public ReplyDto {
 public:
  std::vector<Ref<MarathonTeam>> teams;
  void fields(Fields& f) override { presentObjects(f, "teams", teams); }
};

/// How things stand after an action, whether it succeeded or not.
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
  std::map<std::string, std::string> friendsByTeam;  ///< a friend's id, and the name of his team

  /// "" for who is in none.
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

  /// That of the team in the jamboree in force; -1 when it has none such.
  int index() const;
  void fields(Fields& f) override { f.int32("team", team); }
};

/// Gives all messages of the missions their names on the wire.
void registerMissionClasses(AmfAliases& aliases);

}  // namespace varlo
