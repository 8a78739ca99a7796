#pragma once

#include <map>
#include <string>
#include <vector>

#include "domain/shared_numbers.h"
#include "engine/data/dto.h"
#include "varlo/base.h"

namespace varlo {

class ZuvUser;

/// Reads a list of objects and removes nulls from it.
template <class T>
void presentObjects(Fields& f, const char* name, std::vector<Ref<T>>& list) {
  f.objects(name, list);
  std::erase(list, nullptr);
}

// --- teams

class Team : public ReplyDto {
 public:
  int team = 0;  ///< number in its mission
  std::string name;
  int icon = 0;  ///< number for `GroupIcon`
  int chatId = 0;
  std::vector<Ref<ZuvUser>> members;

  static bool isPlayer(const ZuvUser& user);
  bool hasPlayer() const;
  /// The first names of the members, with the separator between them.
  std::string memberNames(std::string_view separator = ", ") const;

  void fields(Fields& f) override;
};

class MarathonTeam : public Team {
 public:
  /// how many people a team can have: members and invited players together
  static constexpr std::size_t MOST_PEOPLE = shared::MOST_IN_TEAM;

  std::vector<Ref<ZuvUser>> invitees;  ///< invited players who have not answered yet

  /// Whether the player is the admin, who is the first member.
  bool admin() const { return !members.empty() && isPlayer(*members.front()); }
  bool canInvite(const ZuvUser& zuser) const;

  void fields(Fields& f) override;
};

class JamboreeTeam : public Team {
 public:
  int index = 0;
  void fields(Fields& f) override;
};

// --- rankings

class TeamTaskPoints : public ReplyDto {
 public:
  int count = 0;
  void fields(Fields& f) override { f.int32("count", count); }
};

/// The points and the place of one team in the ranking of a mission.
class Points : public ReplyDto {
 public:
  int score = 0;
  std::map<int, Ref<TeamTaskPoints>> tasks;  ///< by task id
  int teamId = 0;
  int position = -1;  ///< counted from 1

  /// How often the team has accomplished the task with this id.
  int count(int taskId) const;
  void fields(Fields& f) override;
};
class MarathonPoints : public Points {};
class JamboreePoints : public Points {};

class TeamMissionScores : public ReplyDto {
 public:
  std::vector<Ref<Points>> points;  ///< sorted, the best first

  /// The points of a team, or null when it is not in the ranking.
  Ref<Points> ofTeam(int teamId) const;
  void fields(Fields& f) override;
};
class MarathonScores : public TeamMissionScores {};
class JamboreeScores : public TeamMissionScores {};

/// The place of the player's team, and how it has changed. Without a place the position is -1 and the points
/// are 0.
struct Standing {
  int previousPosition = -1;
  int currentPosition = -1;
  int previousScore = 0;
  int currentScore = 0;
};

// --- the progress of one player

class PromoScore : public ReplyDto {
 public:
  int count = 0;  ///< how often the player has done the task; may be more than needed
  bool accomplished = false;
  void fields(Fields& f) override;
};

class PromoScores : public ReplyDto {
 public:
  std::vector<Ref<PromoScore>> scores;  ///< in the order of the tasks
  int promoId = 0;
  bool accomplished = false;
  /// whether the prize was collected, as the server last reported; `PromoController::collected` is more
  /// recent
  bool collected = false;

  /// The progress of a task. 0 when the server has sent none.
  const PromoScore& at(std::size_t step) const;
  void fields(Fields& f) override;
};

class DailyTaskPoints : public ReplyDto {
 public:
  int count = 0;
  int missionId = 0;
  bool accomplished = false;
  bool collected = false;
  void fields(Fields& f) override;
};

}  // namespace varlo
