#include "host/features/accounts.h"
#include "host/features/features.h"
#include "host/features/team_contest.h"
#include "host/regulars.h"

namespace host {

namespace {

/// There is a jamboree on every other day. Every player with a profile automatically belongs to one of the
/// four teams.
class Jamborees : TeamContest {
 public:
  explicit Jamborees(Desk& desk) : TeamContest(desk, "jamboree", PRIZES) {
    desk.onFirstPoll([this](const Visit& visit, Reply& reply) { tell(visit.player, false, reply); });
    desk.onRooms("wjr", [this](const Visit& visit, Reply& reply) {
      tell(visit.player, visit.message["scoresOnly"].toBoolean(), reply);
    });
    desk.onRooms("wjk", [this](const Visit& visit, Reply& reply) { kick(visit, reply); });
    desk.onRooms("wjjr", [this](const Visit& visit, Reply& reply) {
      if (!teamOf(visit.player)) return reply.acknowledge("JamboreeJoin");
      reply.add("wjj")["team"] = teamOf(visit.player);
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
  int current() const override { return desk_.clock.day() | 1; }
  // Team numbers begin with 1, because 0 means that a player has no team.
  static int teamOfAnybody(int person) { return 1 + person % TEAMS; }
  int teamOf(int player) { return desk_.the<Accounts>().profile(player).guest() ? 0 : teamOfAnybody(player); }

  std::vector<Line> lines(int day, int, int) override {
    std::vector<Line> all;
    for (int team = 1; team <= TEAMS; ++team) {
      auto& line = all.emplace_back(team, 0);
      for (int task = 0; task < TASKS; ++task) line.score += count(day, team, task) / GOALS[task].amount;
      for (const auto& regular : Regulars::ALL) {
        if (teamOfAnybody(regular.id) == team) line.score += scoreOf(regular, day, STEADY);
      }
    }
    return all;
  }

  Ref<Message> teamMessage(int team, int player) {
    std::vector<int> members;
    if (teamOf(player) == team) members.push_back(player);
    for (const auto& regular : Regulars::ALL) {
      if (teamOfAnybody(regular.id) == team) members.push_back(regular.id);
    }
    return desk_.words.make("wjm", {{"team", team},
                                    {"name", NAMES[team - 1]},
                                    {"icon", FIRST_ICON + team},
                                    {"members", desk_.users(members)},
                                    {"index", team - 1}});
  }

  void tell(int player, bool scoresOnly, Reply& reply) {
    int id = current();
    if (!scoresOnly) {
      Value::List tasks, teams;
      for (int task = 0; task < TASKS; ++task)
        tasks.push_back(GOALS[task].message(desk_.words, "wjt", id * TASKS + task));
      for (int team = 1; team <= TEAMS; ++team) teams.push_back(teamMessage(team, player));
      auto& jamboree = reply.add("wj", {{"nameKey", "jamboree"},
                                        {"tasks", tasks},
                                        {"prizes", prizeList()},
                                        {"teams", teams},
                                        {"registrationOpen", true}});
      timeOf(id).tellSchedule(jamboree, id, desk_.now());
    }
    reply.add("wjs")["points"] = pointsList("wjp", id, teamOf(player));
  }

  void kick(const Visit& visit, Reply& reply) {
    int id = current(), taskId = visit.message["id"].toInt(), team = teamOf(visit.player);
    if (!team || taskId / TASKS != id || !timeOf(id).runs(desk_.now()))
      return reply.acknowledge("JamboreeKick");
    counts_.add({kind_, id, team}, taskId % TASKS, 1);
    takePart(visit.player, id, team, NAMES[team - 1]);
    tell(visit.player, true, reply);
  }
};

}  // namespace

void speakJamborees(Vocabulary& words) {
  words.add("wj", TEAM_MISSION + " registrationOpen:flag");
  words.add("wjt", MISSION_TASK);
  words.add("wjm", MISSION_TEAM + " index:int");
  words.add("wjs", "points:value*");
  words.add("wjp", TEAM_POINTS);
  words.add("wjr", "locale scoresOnly:flag");
  words.add("wjk", "id:int count:int jamboreeId:int");
  words.add("wjjr", "locale");
  words.add("wjj", "team:int");
}

void serveJamborees(Desk& desk) { desk.the<Jamborees>(); }

}  // namespace host
