#include <algorithm>
#include <span>

#include "host/bots.h"
#include "host/features/contacts.h"
#include "host/features/features.h"
#include "host/features/marathon_teams.h"
#include "host/features/team_contest.h"

namespace host {

namespace {

/// A marathon takes the first fifty minutes of each hour. Its id is the number of the hour. In the other ten
/// minutes the next one is announced.
class Marathons : TeamContest {
 public:
  explicit Marathons(Backend& backend)
      : TeamContest(backend, "marathon", PRIZES), teams_(backend.the<MarathonTeams>()) {
    backend.database.run(
        "CREATE INDEX IF NOT EXISTS marathonScores ON missionCounts(mission, count DESC, owner) WHERE " +
        SCORES);
    backend.database.run("CREATE INDEX IF NOT EXISTS scoresOfTeam ON missionCounts(owner) WHERE " + SCORES);
    backend.onFirstPoll([this](const PlayerRequest& request, Reply& reply) {
      teams_.tell(request.player, MarathonTeams::GET, true, reply);
      tellAll(request.player, reply);
    });
    backend.onRooms("wmr", [this](const PlayerRequest& request, Reply& reply) {
      if (request.message["scoresOnly"].toBoolean()) {
        tellScores(request.player, reply);
      } else {
        tellAll(request.player, reply);
      }
    });
    backend.onRooms("wmta", [this](const PlayerRequest& request, Reply& reply) {
      int team = teams_.of(request.player);
      bool success = teams_.act(request.player, request.message);
      // the prize names the team as it is called at the end
      backend_.database.run("UPDATE contestants SET teamName = ? WHERE kind = ? AND mission = ? AND team = ?",
                            {teams_.name(team), kind_, current(), team});
      strikeDeserted(current(), team);
      teams_.tell(request.player, request.message["action"].toInt(), success, reply);
      tellAll(request.player, reply);
    });
    backend.onRooms("wmk", [this](const PlayerRequest& request, Reply& reply) { kick(request, reply); });
    backend.onRooms("wbfr",
                    [this](const PlayerRequest& request, Reply& reply) { tellBusy(request.player, reply); });
  }

 private:
  static constexpr std::int64_t LENGTH = 50 * Clock::MINUTE;
  /// points of a player who plays for the whole marathon; made-up rivals reach 10 to 80 percent of this
  static constexpr std::int64_t STEADY = 6000;
  static constexpr int PRIZES[] = {2000, 1200, 800, 500, 400, 300, 250, 200, 150, 100, 50};
  static constexpr const char* NAMES[] = {"zavi6Marathon",  "zavi10Marathon", "zavi11Marathon",
                                          "zavi13Marathon", "zavi17Marathon", "zavi21Marathon"};
  static constexpr MissionTask WORTH[TASKS] = {
      {"ZAVI_PATTERN", "LINE", 10}, {"ZAVI_PATTERN", "DOUBLE_LINE", 60}, {"ZAVI_PATTERN", "FULL", 500}};
  struct Rival {
    const char* name;
    int icon;
  };
  /// The names and icons of made-up teams. Each has one member, a made-up rival, whose id is also the team's
  /// number.
  static constexpr Rival RIVALS[] = {{"Maré Alta", 126},  {"Old Salts", 124}, {"Coconuts", 135},
                                     {"Sunny Side", 132}, {"Vikings", 125},   {"Fanfarra", 136},
                                     {"Starfish", 131},   {"Surf Club", 129}, {"Lucky Hearts", 120},
                                     {"Tartarugas", 137}, {"Sombrinhas", 128}};

  MissionTime timeOf(int marathon) const override {
    return {marathon * Clock::HOUR, marathon * Clock::HOUR + LENGTH};
  }
  int current() const override {
    return static_cast<int>((backend_.now() + Clock::HOUR - LENGTH) / Clock::HOUR);
  }

  /// A team's points are kept beside its counts, as if they were a task, so that the index `marathonScores`
  /// leads to the best teams.
  static constexpr int SCORE = TASKS, MOST_POINTS = 1'000'000'000;
  static inline const std::string SCORES = "kind = 'marathon' AND task = " + std::to_string(SCORE);

  /// Removes a team from the ranking when nobody is in it, and everybody who has scored for it has scored for
  /// another team since. Otherwise a player could found team after team and fill the ranking alone.
  void strikeDeserted(int marathon, int team) {
    backend_.database.run(
        "DELETE FROM missionCounts WHERE kind = ?1 AND mission = ?2 AND owner = ?3"
        " AND NOT EXISTS (SELECT 1 FROM teamPeople WHERE team = ?3 AND NOT invited)"
        " AND NOT EXISTS (SELECT 1 FROM contestants WHERE kind = ?1 AND mission = ?2 AND team = ?3)",
        {kind_, marathon, team});
    // Forget the team, too, unless it has scores left. A new team may get its number, and would have them.
    backend_.database.run(
        "DELETE FROM teams WHERE id = ?1"
        " AND NOT EXISTS (SELECT 1 FROM teamPeople WHERE team = ?1)"
        " AND NOT EXISTS (SELECT 1 FROM missionCounts WHERE owner = ?1 AND " +
            SCORES + ")",
        {team});
  }

  /// Returns the best teams of players that have points, and the team of the player who asks.
  std::vector<Line> playing(int marathon, int ownTeam, int most) {
    std::vector<Line> teams;
    for (const auto& row : backend_.database.run("SELECT owner, count FROM missionCounts WHERE " + SCORES +
                                                     " AND mission = ? ORDER BY count DESC, owner LIMIT ?",
                                                 {marathon, most})) {
      teams.push_back({row.integer(0), row.number(1)});
    }
    if (ownTeam && !std::ranges::count(teams, ownTeam, &Line::team))
      teams.push_back({ownTeam, count(marathon, ownTeam, SCORE)});
    return teams;
  }

  std::vector<Line> lines(int marathon, int ownTeam, int most) override {
    auto all = playing(marathon, ownTeam, most);
    for (const auto& bot : std::span(Bots::ALL).first(std::size(RIVALS)))
      all.push_back({bot.id, scoreOf(bot, marathon, STEADY / 10) * 10});
    return all;
  }

  void tellAll(int player, Reply& reply) {
    int id = current();
    Value::List tasks, teams;
    for (int task = 0; task < TASKS; ++task)
      tasks.push_back(WORTH[task].message(backend_.messages, "wmt", id * TASKS + task));
    for (std::size_t i = 0; i < std::size(RIVALS); ++i) {
      int bot = Bots::ALL[i].id;
      teams.push_back(backend_.messages.make("wmm", {{"team", bot},
                                                     {"name", RIVALS[i].name},
                                                     {"icon", RIVALS[i].icon},
                                                     {"members", backend_.users({bot})},
                                                     {"invitees", Value::List{}}}));
    }
    for (auto [team, score] : playing(id, teams_.of(player), MOST_TOLD))
      teams.push_back(teams_.message(team, player));
    auto& marathon = reply.add("wm", {{"nameKey", NAMES[id % std::ssize(NAMES)]},
                                      {"tasks", tasks},
                                      {"prizes", prizeList()},
                                      {"teams", teams},
                                      {"vipOnly", true}});
    timeOf(id).tellSchedule(marathon, id, backend_.now());
    tellScores(player, reply);
  }

  void tellScores(int player, Reply& reply) {
    reply.add("wms")["points"] = pointsList("wmp", current(), teams_.of(player));
  }

  void kick(const PlayerRequest& request, Reply& reply) {
    int id = current(), taskId = request.message["id"].toInt(), team = teams_.of(request.player);
    if (!team || taskId / TASKS != id || !timeOf(id).runs(backend_.now()))
      return reply.acknowledge("MarathonKick");
    int task = taskId % TASKS;
    counts_.add({kind_, id, team}, task, 1);
    counts_.add({kind_, id, team}, SCORE, WORTH[task].amount, MOST_POINTS);
    for (int member : teams_.members(team)) {
      int former = teamOfContestant(member, id);
      // The place that a member has in a former team is his until he scores for this one himself.
      if (former == team || (former && member != request.player)) continue;
      takePart(member, id, team, teams_.name(team));
      strikeDeserted(id, former);
    }
    tellScores(request.player, reply);
  }

  void tellBusy(int player, Reply& reply) {
    Value::List busy;
    for (int contact : backend_.the<Contacts>().of(player)) {
      if (int team = teams_.of(contact))
        busy.push_back(Value::List{std::to_string(contact), teams_.name(team)});
    }
    reply.add("wbf")["friendsByTeam"] = busy;
  }

  MarathonTeams& teams_;
};

}  // namespace

void defineMarathons(MessageTypes& messages) {
  messages.add("wm", TEAM_MISSION);
  messages.add("wmt", MISSION_TASK);
  messages.add("wmm", MISSION_TEAM + " invitees:value*");
  messages.add("wms", "points:value*");
  messages.add("wmp", TEAM_POINTS);
  messages.add("wttp", "count:int");
  messages.add("wmr", "locale scoresOnly:flag");
  messages.add("wmk", "id:int count:int");
  messages.add("wmta", "locale action:int team:int name icon:int member");
  messages.add("wmtar", "action:int success:flag team invites");
  messages.add("wmti", "teams:value*");
  messages.add("wbfr", "friends:value*");
  messages.add("wbf", "friendsByTeam:value>value");
}

void serveMarathons(Backend& backend) { backend.the<Marathons>(); }

}  // namespace host
