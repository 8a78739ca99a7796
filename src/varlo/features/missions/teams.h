#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/data/dto.h"
#include "varlo/base.h"

namespace varlo {

class ZuvUser;

/// A list in which nothing is absent: what the server sends as null is left out.
template <class T>
void presentObjects(Fields& f, const char* name, std::vector<Ref<T>>& list) {
  f.objects(name, list);
  std::erase(list, nullptr);
}

// --- teams

class Team : public ReplyDto {
 public:
  int team = 0;  ///< its number in its mission
  std::string name;
  int icon = 0;  ///< for a `GroupIcon`
  int chatId = 0;
  std::vector<Ref<ZuvUser>> members;

  static bool isPlayer(const ZuvUser& user);
  bool hasPlayer() const;
  /// The first names of its members, with that between them.
  std::string memberNames(std::string_view separator = ", ") const;

  void fields(Fields& f) override;
};

class MarathonTeam : public Team {
 public:
  static constexpr std::size_t MOST_PEOPLE = 4;  ///< members and invitees together

  std::vector<Ref<ZuvUser>> invitees;  ///< who have not answered yet

  /// Whether the player is its first member.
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

/// One line of a ranking. Its team is `mission.resolveTeam(teamId)`.
class Points : public ReplyDto {
 public:
  int score = 0;
  std::map<int, Ref<TeamTaskPoints>> tasks;  ///< by `taskId`
  int teamId = 0;
  int position = -1;  ///< from 1

  /// How often the team has done that task.
  int count(int taskId) const;
  void fields(Fields& f) override;
};
class MarathonPoints : public Points {};
class JamboreePoints : public Points {};

class TeamMissionScores : public ReplyDto {
 public:
  std::vector<Ref<Points>> points;  ///< the best first

  /// Null for a team that is not ranked.
  Ref<Points> ofTeam(int teamId) const;
  void fields(Fields& f) override;
};
class MarathonScores : public TeamMissionScores {};
class JamboreeScores : public TeamMissionScores {};

/// What a ranking has changed for the player's team. Without a place it stands at -1, with 0 points.
struct Standing {
  int previousPosition = -1;
  int currentPosition = -1;
  int previousScore = 0;
  int currentScore = 0;
};

// --- the progress of one player

class PromoScore : public ReplyDto {
 public:
  int count = 0;  ///< may exceed what the task asks
  bool accomplished = false;
  void fields(Fields& f) override;
};

class PromoScores : public ReplyDto {
 public:
  std::vector<Ref<PromoScore>> scores;  ///< in the order of the promo's tasks
  int promoId = 0;
  bool accomplished = false;
  bool collected = false;  ///< as the server knew it; `PromoController::collected` knows better

  /// Of the task at that place; nothing done where the server has said nothing.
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
