#pragma once

#include <span>
#include <string>
#include <vector>

#include "host/features/missions.h"

namespace host {

struct Bot;

/// What marathons and jamborees have in common: a ranking, and prizes for everybody who has scored for the
/// team.
class TeamContest {
 public:
  virtual ~TeamContest() = default;

 protected:
  static constexpr int TASKS = 3;
  /// The most teams of players in the ranking that the app gets. The player's own team is always in it.
  static constexpr int MOST_TOLD = 50;
  struct Line {
    int team;
    std::int64_t score;
  };

  /// `prizes` are the coins for each place.
  TeamContest(Backend& backend, const char* kind, std::span<const int> prizes);

  virtual MissionTime timeOf(int mission) const = 0;
  /// The contest that is running, or the next one. All before it have ended.
  virtual int current() const = 0;
  /// The teams of the ranking with their points, not sorted yet: the best `most` teams of players, the
  /// player's own team, and the made-up ones. After the contest's end they never change.
  virtual std::vector<Line> lines(int mission, int ownTeam, int most) = 0;

  int count(int mission, int team, int task) { return counts_.of({kind_, mission, team}, task); }
  /// The current points of a made-up rival. They are a share of `steady`, the final score of a player who
  /// plays all the time.
  std::int64_t scoreOf(const Bot& bot, int mission, std::int64_t steady) const;
  /// The team whose prize the player will get, or 0.
  int teamOfContestant(int player, int mission);
  void takePart(int player, int mission, int team, const std::string& teamName);

  Value::List prizeList() const;
  Value::List pointsList(const char* alias, int mission, int ownTeam);

  Backend& backend_;
  MissionCounts& counts_;
  const char* kind_;

 private:
  std::vector<Line> ranking(int mission, int ownTeam, int most);
  /// Gives the player his prizes of contests that have ended. His team mates may have scored for him in many
  /// of them while he was away. The next requests settle the rest.
  void settle(int player);
  void pay(int player, int mission, int team, const std::string& teamName);

  std::span<const int> prizes_;
};

// The fields of the messages about a contest, about one of its teams, and about a team's points.
inline const std::string TEAM_MISSION =
    SCHEDULED_MISSION + "prizes:value* teams:value* scheduleStartDate scheduleEndDate vipOnly:flag";
inline const std::string MISSION_TEAM = "team:int name icon:int chatId:int members:value*";
inline const std::string TEAM_POINTS = "score:int tasks:int>value teamId:int";

}  // namespace host
