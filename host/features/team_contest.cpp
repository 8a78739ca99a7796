/*
 * Records which team each player has scored for and turns that record into a prize once the
 * contest is over. Derived classes supply the schedule and the unsorted scores, and call
 * takePart() when a player scores. The settle callback later picks up the player's rows of ended
 * contests, ranks the teams again, hands the prize to LatePrizes and deletes the row.
 */
#include "host/features/team_contest.h"

#include <algorithm>

#include "host/bots.h"
#include "host/features/late_prizes.h"
#include "platform/data/json.h"

namespace host {

// Keeps only the pointer and the span, so the kind and the prizes must outlive this object. There
// must be at least one prize, because pay() falls back on the last one.
TeamContest::TeamContest(Backend& backend, const char* kind, std::span<const int> prizes)
    : backend_(backend), counts_(backend.the<MissionCounts>()), kind_(kind), prizes_(prizes) {
  backend.database.table(
      "contestants(kind TEXT, player INTEGER, mission INTEGER, team INTEGER NOT NULL, teamName TEXT NOT NULL,"
      " PRIMARY KEY(kind, player, mission))");
  // The primary key has the player before the mission, so it is of little help in finding a team's
  // contestants.
  backend.database.run("CREATE INDEX IF NOT EXISTS contestantsOfTeam ON contestants(kind, mission, team)");
  backend.onSettle([this](int player) { settle(player); });
}

std::int64_t TeamContest::scoreOf(const Bot& bot, int mission, std::int64_t steady) const {
  auto [opens, closes] = timeOf(mission);
  double elapsed = static_cast<double>(backend_.now() - opens) / static_cast<double>(closes - opens);
  // The cap at 1.0 freezes a rival's score once the contest closes, so a prize settled days later
  // still sees the final ranking.
  return elapsed <= 0 ? 0 : bot.score(kind_ + std::to_string(mission), std::min(elapsed, 1.0), steady);
}

int TeamContest::teamOfContestant(int player, int mission) {
  return static_cast<int>(
      backend_.database.number("SELECT team FROM contestants WHERE kind = ? AND player = ? AND mission = ?",
                               {kind_, player, mission}));
}

// The key allows one row per player and mission, so scoring for another team replaces the former
// one. Ask teamOfContestant() first if that team matters.
void TeamContest::takePart(int player, int mission, int team, const std::string& teamName) {
  backend_.database.run(
      "REPLACE INTO contestants(kind, player, mission, team, teamName) VALUES(?, ?, ?, ?, ?)",
      {kind_, player, mission, team, teamName});
}

Value::List TeamContest::prizeList() const {
  Value::List prizes;
  for (int coins : prizes_) prizes.push_back(backend_.money(0, coins));
  return prizes;
}

Value::List TeamContest::pointsList(const char* alias, int mission, int ownTeam) {
  Value::List points;
  for (auto [team, score] : ranking(mission, ownTeam, MOST_TOLD)) {
    Value::List tasks;
    for (int task = 0; team == ownTeam && task < TASKS; ++task) {
      // Task ids run on across missions: mission 7 has 21, 22 and 23, and dividing by TASKS gives
      // 7 again.
      tasks.push_back(Value::List{mission * TASKS + task,
                                  backend_.messages.make("wttp", {{"count", count(mission, team, task)}})});
    }
    points.push_back(backend_.messages.make(alias, {{"score", score}, {"tasks", tasks}, {"teamId", team}}));
  }
  return points;
}

std::vector<TeamContest::Line> TeamContest::ranking(int mission, int ownTeam, int most) {
  auto all = lines(mission, ownTeam, most);
  // Highest score first; equal scores go by lower team number, so that places don't vary between
  // calls.
  std::ranges::sort(all, {}, [](const Line& line) { return std::pair(-line.score, line.team); });
  return all;
}

void TeamContest::settle(int player) {
  constexpr int AT_ONCE = 10;
  for (const auto& row :
       backend_.database.run("SELECT mission, team, teamName FROM contestants"
                             " WHERE kind = ? AND player = ? AND mission < ? ORDER BY mission DESC LIMIT ?",
                             {kind_, player, current(), AT_ONCE})) {
    int mission = row.integer(0);
    pay(player, mission, row.integer(1), row.text(2));
    // Without this the next settling would pay the same contest again.
    backend_.database.run("DELETE FROM contestants WHERE kind = ? AND player = ? AND mission = ?",
                          {kind_, player, mission});
  }
}

void TeamContest::pay(int player, int mission, int team, const std::string& teamName) {
  // the most teams of players whose places are told apart; all others come right after them
  constexpr int MOST_RANKED = 1000;
  auto all = ranking(mission, team, MOST_RANKED);
  auto place = static_cast<std::size_t>(std::ranges::find(all, team, &Line::team) - all.begin());
  auto result = Value::Record{{"type", kind_}, {"position", place + 1}, {"teamname", teamName}};
  // Places beyond the list earn the last prize: with four prizes, place 6 is cut to index 3.
  backend_.the<LatePrizes>().owe(player, {.reason = kind_ + (" " + std::to_string(mission)),
                                          .message = platform::writeJson(result),
                                          .coins = prizes_[std::min(place, prizes_.size() - 1)]});
}

}  // namespace host
