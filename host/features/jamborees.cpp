/*
 * Runs a contest between fixed teams that collect points by accomplishing tasks together. A
 * player's team follows from his number, so it is not stored. The app gets the whole jamboree at
 * its first poll or on request, and then reports each step of a task as a `wjk` kick. A kick is
 * added to the count of the player's team, and the answer brings the scores. lines() works the
 * scores out of these counts and adds what the bots have scored.
 */
#include "host/bots.h"
#include "host/features/accounts.h"
#include "host/features/features.h"
#include "host/features/team_contest.h"

namespace host {

namespace {

/// There is a jamboree on every other day. Every player with a profile automatically belongs to one of the
/// four teams.
class Jamborees : TeamContest {
 public:
  explicit Jamborees(Backend& backend) : TeamContest(backend, "jamboree", PRIZES) {
    backend.onFirstPoll(
        [this](const PlayerRequest& request, Reply& reply) { tell(request.player, false, reply); });
    backend.onRooms("wjr", [this](const PlayerRequest& request, Reply& reply) {
      tell(request.player, request.message["scoresOnly"].toBoolean(), reply);
    });
    backend.onRooms("wjk", [this](const PlayerRequest& request, Reply& reply) { kick(request, reply); });
    // Joining changes nothing, because the team is already settled. The app is only told its
    // number. A guest has no team and gets a bare acknowledgement.
    backend.onRooms("wjjr", [this](const PlayerRequest& request, Reply& reply) {
      if (!teamOf(request.player)) return reply.acknowledge("JamboreeJoin");
      reply.add("wjj")["team"] = teamOf(request.player);
    });
  }

 private:
  static constexpr int TEAMS = 4;
  static constexpr const char* NAMES[TEAMS] = {"jamboreeBlueTeam", "jamboreeGreenTeam", "jamboreeMagentaTeam",
                                               "jamboreeRedTeam"};
  static constexpr int FIRST_ICON = 101;
  static constexpr int PRIZES[] = {600, 300, 200, 100};
  /// The tasks. Each time a team has accomplished one, it gets a point.
  static constexpr MissionTask GOALS[TASKS] = {
      {"ZAVI_PATTERN", "LINE", 10}, {"ZAVI_EXTRA", nullptr, 25}, {"ZAVI_KART_WIN", nullptr, 1}};
  static constexpr std::int64_t STEADY = 20;

  MissionTime timeOf(int day) const override { return MissionTime::wholeDay(day); }
  // Setting the lowest bit always gives an odd day. Day 21 stays 21 and day 20 becomes 21, so on
  // the day between two jamborees the next one is already shown.
  int current() const override { return backend_.clock.day() | 1; }
  // Team numbers begin with 1, because 0 means that a player has no team.
  static int teamOfAnybody(int person) { return 1 + person % TEAMS; }
  // A guest has no team until he has a profile. Then his number decides: player 7 is in team 1 + 7
  // % 4 = 4, and player 8 in team 1.
  int teamOf(int player) {
    return backend_.the<Accounts>().profile(player).guest() ? 0 : teamOfAnybody(player);
  }

  std::vector<Line> lines(int day, int, int) override {
    std::vector<Line> all;
    for (int team = 1; team <= TEAMS; ++team) {
      auto& line = all.emplace_back(team, 0);
      // Each task is divided on its own, so leftovers of different tasks never add up to a point.
      // Counts of 25, 30 and 2 give 25 / 10 + 30 / 25 + 2 / 1 = 2 + 1 + 2 = 5 points.
      for (int task = 0; task < TASKS; ++task) line.score += count(day, team, task) / GOALS[task].amount;
      for (const auto& bot : Bots::ALL) {
        if (teamOfAnybody(bot.id) == team) line.score += scoreOf(bot, day, STEADY);
      }
    }
    return all;
  }

  // Names only the reader and the team's bots as members. Other players of the team are not
  // listed, although their kicks count for its score.
  Ref<Message> teamMessage(int team, int player) {
    std::vector<int> members;
    if (teamOf(player) == team) members.push_back(player);
    for (const auto& bot : Bots::ALL) {
      if (teamOfAnybody(bot.id) == team) members.push_back(bot.id);
    }
    return backend_.messages.make("wjm", {{"team", team},
                                          {"name", NAMES[team - 1]},
                                          {"icon", FIRST_ICON + team},
                                          {"members", backend_.users(members)},
                                          {"index", team - 1}});
  }

  void tell(int player, bool scoresOnly, Reply& reply) {
    int id = current();
    if (!scoresOnly) {
      Value::List tasks, teams;
      // The task's id also carries the jamboree's. With three tasks, jamboree 21 has the tasks 63
      // to 65, and kick() splits 64 into 64 / 3 = 21 and 64 % 3 = 1. Both places must keep to the
      // same formula.
      for (int task = 0; task < TASKS; ++task)
        tasks.push_back(GOALS[task].message(backend_.messages, "wjt", id * TASKS + task));
      for (int team = 1; team <= TEAMS; ++team) teams.push_back(teamMessage(team, player));
      auto& jamboree = reply.add("wj", {{"nameKey", "jamboree"},
                                        {"tasks", tasks},
                                        {"prizes", prizeList()},
                                        {"teams", teams},
                                        {"registrationOpen", true}});
      timeOf(id).tellSchedule(jamboree, id, backend_.now());
    }
    reply.add("wjs")["points"] = pointsList("wjp", id, teamOf(player));
  }

  void kick(const PlayerRequest& request, Reply& reply) {
    int id = current(), taskId = request.message["id"].toInt(), team = teamOf(request.player);
    // The app may still show the tasks of an earlier jamboree, or those of one that has not begun.
    // Such kicks, and those of guests, are acknowledged but not counted.
    if (!team || taskId / TASKS != id || !timeOf(id).runs(backend_.now()))
      return reply.acknowledge("JamboreeKick");
    // A kick is one step, whatever `count` the request names. It is added before tell(), so that
    // the scores are read after it.
    counts_.add({kind_, id, team}, taskId % TASKS, 1);
    takePart(request.player, id, team, NAMES[team - 1]);
    tell(request.player, true, reply);
  }
};

}  // namespace

void defineJamborees(MessageTypes& messages) {
  messages.add("wj", TEAM_MISSION + " registrationOpen:flag");
  messages.add("wjt", MISSION_TASK);
  messages.add("wjm", MISSION_TEAM + " index:int");
  messages.add("wjs", "points:value*");
  messages.add("wjp", TEAM_POINTS);
  messages.add("wjr", "locale scoresOnly:flag");
  messages.add("wjk", "id:int count:int jamboreeId:int");
  messages.add("wjjr", "locale");
  messages.add("wjj", "team:int");
}

void serveJamborees(Backend& backend) { backend.the<Jamborees>(); }

}  // namespace host
