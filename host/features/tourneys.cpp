// Tournaments in the room: one every twelve minutes, alternately for points and for patterns.
#include <algorithm>

#include "host/bots.h"
#include "host/features/accounts.h"
#include "host/features/features.h"
#include "host/features/late_prizes.h"

namespace host {

/// The number of a tournament defines its time and its made-up rivals. Only real players are stored.
class Tourneys {
 public:
  explicit Tourneys(Backend& backend) : backend_(backend), database_(backend.database) {
    // `place` is counted from 0, and stored when the entry is settled.
    database_.table(
        "tourneyEntries(tourney INTEGER NOT NULL, player INTEGER NOT NULL, points INTEGER NOT NULL DEFAULT 0,"
        " stakes INTEGER NOT NULL DEFAULT 0, settled INTEGER NOT NULL DEFAULT 0, place INTEGER,"
        " PRIMARY KEY(player, tourney))");
    database_.run("CREATE INDEX IF NOT EXISTS entriesByPoints ON tourneyEntries(tourney, points DESC)");
    database_.run(
        "CREATE INDEX IF NOT EXISTS entriesToSettle ON tourneyEntries(player, tourney) WHERE NOT settled");
    // in how many former tournaments the player was the first, among the first three, and among the first 25
    database_.table(
        "tourneyPlaces(player INTEGER PRIMARY KEY, p1 INTEGER NOT NULL, p3 INTEGER NOT NULL,"
        " p25 INTEGER NOT NULL)");
    auto tellQueue = [this](const PlayerRequest&, Reply& reply) { reply.add("ysc")["tourneys"] = queue(); };
    backend.onFirstPoll(tellQueue);
    backend.onRooms("ysr", tellQueue);
    backend.onSettle([this](int player) {
      settle(player);
      forgetOld();
    });
    on("yts", &Tourneys::tellStatus);
    on("ybi", &Tourneys::buyIn);
    on("ybic", &Tourneys::tellEntry);
    on("yps", &Tourneys::score);
    backend.onRooms("ywr",
                    [this](const PlayerRequest& request, Reply& reply) { tellWinners(request, reply); });
    backend.onRooms("ystr",
                    [this](const PlayerRequest& request, Reply& reply) { tellStats(request.player, reply); });
  }

 private:
  enum Phase { QUEUED, WARMING_UP, RUNNING, COOLING_DOWN, TERMINATED };
  // The phases of a tournament, in seconds from the beginning of its twelve minutes.
  static constexpr std::int64_t WARM_UP = 240, START = 300, FINISH = 660, PERIOD = 720;
  static constexpr int QUEUE = 9, RIVALS = 9, NAMES = 11;
  static constexpr int SHOWN = 4;  ///< how many lines of the ranking are sent with a tournament's status
  static constexpr int DOUBLE_LINE = 100;  ///< points for a double line
  /// The score of somebody who plays without a pause, for each type of tournament. Made-up rivals get a
  /// percentage of this score.
  static constexpr int STEADY_POINTS = 320, STEADY_PATTERNS = 4 * DOUBLE_LINE;
  /// The coins that are in the pot at the start, and those that the made-up rivals add until the end. Real
  /// players also add a tenth of their stakes.
  static constexpr int FIRST_POT = 1000, REGULARS_POT = 600;
  static constexpr int SHARES[] = {30, 20, 14, 10, 8, 6, 5, 4, 3};  ///< percentage of the pot for each place
  /// The most points that one report from the app can add to a player's score. Only a hacked program reports
  /// more.
  static constexpr int MOST_AT_ONCE = 100'000;
  static constexpr int MOST_POINTS = 1'000'000'000;  ///< the app counts with 32 bits
  /// How many tournaments, about a day's, are kept with all their entries. Of older ones only the places count.
  static constexpr int KEPT = 120;
  /// The most players who are ranked. All others come right after them, and add nothing to the pot. Otherwise
  /// everybody would have to wait for a tournament of many thousand players.
  static constexpr int MOST_RANKED = 1000;
  static constexpr int BEST = 25;  ///< worse places are not counted

  struct Place {
    int player;
    std::int64_t points;
  };
  struct Standing {
    std::vector<Place> places;
    std::int64_t pool = FIRST_POT;

    int indexOf(int player) const {
      auto found = std::ranges::find(places, player, &Place::player);
      return found == places.end() ? -1 : static_cast<int>(found - places.begin());
    }
    std::int64_t prize(int index) const {
      return index >= 0 && index < std::ssize(SHARES) && places[index].points > 0 ? pool * SHARES[index] / 100
                                                                                  : 0;
    }
  };

  static bool byPatterns(int id) { return id % 2 == 0; }
  static std::string nameOf(int id) {
    return (id % NAMES < 10 ? "ZaviTourney0" : "ZaviTourney") + std::to_string(id % NAMES);
  }
  int current() const { return static_cast<int>(backend_.now() / PERIOD); }
  std::int64_t millisUntil(int id, std::int64_t moment) const {
    return (id * PERIOD + moment) * 1000 - backend_.clock.millis();
  }
  Phase phaseOf(int id) const {
    auto age = backend_.now() - id * PERIOD;
    return age < WARM_UP  ? QUEUED
           : age < START  ? WARMING_UP
           : age < FINISH ? RUNNING
           : age < PERIOD ? COOLING_DOWN
                          : TERMINATED;
  }

  // --- requests

  /// Registers the handler for a request about a tournament. The handler is not called when the tournament
  /// has not begun, nor when it is over. The answer says which.
  void on(const char* alias, void (Tourneys::*answer)(int id, const PlayerRequest&, Reply&)) {
    backend_.onRooms(alias, [this, answer](const PlayerRequest& request, Reply& reply) {
      int id = request.message["tourneyId"].toInt();
      if (phaseOf(id) == QUEUED) return reply.acknowledge("TourneyStatus");
      if (phaseOf(id) == TERMINATED) {
        reply.add("ye")["tourneyId"] = id;
      } else {
        (this->*answer)(id, request, reply);
      }
    });
  }

  void buyIn(int id, const PlayerRequest& request, Reply& reply) {
    if (phaseOf(id) == RUNNING && !backend_.the<Accounts>().profile(request.player).guest()) {
      database_.run("INSERT OR IGNORE INTO tourneyEntries(tourney, player) VALUES(?, ?)",
                    {id, request.player});
    }
    tellEntry(id, request, reply);
  }

  void tellEntry(int id, const PlayerRequest& request, Reply& reply) {
    if (database_.number("SELECT 1 FROM tourneyEntries WHERE tourney = ? AND player = ?",
                         {id, request.player})) {
      reply.add("ypbi")["tourneyId"] = id;
    } else {
      reply.acknowledge("TourneyBoughtIn");
    }
  }

  /// Adds points to the player's score. Points also count shortly after the tournament's end, because the
  /// player's last round may have begun before the end.
  void score(int id, const PlayerRequest& request, Reply& reply) {
    auto told = [&](const char* field) {
      return std::clamp(request.message[field].toInt(), 0, MOST_AT_ONCE);
    };
    database_.run(
        "UPDATE tourneyEntries SET points = min(points + ?, ?), stakes = stakes + ?"
        " WHERE tourney = ? AND player = ?",
        {told("points"), MOST_POINTS, told("stakes"), id, request.player});
    tellStatus(id, request, reply);
  }

  /// Adds a tournament's status to the answer. It contains the player and his neighbours in the ranking.
  void tellStatus(int id, const PlayerRequest& request, Reply& reply) {
    Standing now = standing(id, request.player);
    int own = now.indexOf(request.player), count = static_cast<int>(now.places.size());
    reply.addValue(status(id, now, own, std::max(std::min(own - 2, count - SHOWN), 0)));
  }

  void tellWinners(const PlayerRequest& request, Reply& reply) {
    int id = request.message["tourneyId"].toInt();
    if (phaseOf(id) < COOLING_DOWN) return reply.acknowledge("TourneyWinners");
    Standing last = standing(id, request.player);
    int own = last.indexOf(request.player);
    reply.add("yws",
              {{"topStatus", status(id, last, own, 0)}, {"myPos", own < 0 ? Value() : post(last, own)}});
  }

  /// Tells the app in how many tournaments the player was the first, among the first three, and among the
  /// first 25.
  void tellStats(int player, Reply& reply) {
    auto rows = database_.run("SELECT p1, p3, p25 FROM tourneyPlaces WHERE player = ?", {player});
    auto former = rows.empty() ? Database::Row{0, 0, 0} : rows[0];
    auto latest = database_.run(
        "SELECT sum(place < 1), sum(place < 3), sum(place < ?) FROM tourneyEntries"
        " WHERE player = ? AND settled AND points",
        {BEST, player})[0];
    reply.add("yst", {{"p1", former.number(0) + latest.number(0)},
                      {"p3", former.number(1) + latest.number(1)},
                      {"p25", former.number(2) + latest.number(2)}});
  }

  void settle(int player) {
    for (const auto& row :
         database_.run("SELECT tourney FROM tourneyEntries WHERE player = ? AND tourney < ? AND NOT settled",
                       {player, current()})) {
      pay(player, row.integer(0), standing(row.integer(0), player));
    }
  }

  void pay(int player, int id, const Standing& last) {
    int index = last.indexOf(player);
    database_.run("UPDATE tourneyEntries SET settled = 1, place = ? WHERE tourney = ? AND player = ?",
                  {index, id, player});
    if (last.prize(index) == 0) return;
    backend_.the<LatePrizes>().owe(
        player, {.reason = "tourney " + std::to_string(id),
                 .message = R"({"tourney":{"position":)" + std::to_string(index + 1) + R"(,"name":")" +
                            nameOf(id) + R"("}})",
                 .coins = last.prize(index),
                 .action = shared::TOURNEY_PAYOUT});
  }

  /// Deletes the entries of old tournaments, and only counts the places. Each request does a few, so that
  /// nobody has to wait for those of many years, or of many players.
  void forgetOld() {
    constexpr int AT_ONCE = 100;
    int id = static_cast<int>(
        database_.number("SELECT min(tourney) FROM tourneyEntries WHERE tourney < ?", {current() - KEPT}));
    if (id == 0) return;
    auto unpaid = database_.run(
        "SELECT player FROM (SELECT player, settled FROM tourneyEntries WHERE tourney = ?"
        " ORDER BY points DESC, rowid LIMIT ?) WHERE NOT settled",
        {id, BEST});
    if (!unpaid.empty()) {
      Standing last = standing(id);
      for (const auto& row : unpaid) pay(row.integer(0), id, last);
    }
    // the last ones go first, so that the others keep their places
    std::string worst =
        "(SELECT rowid FROM tourneyEntries WHERE tourney = ? ORDER BY points, rowid DESC LIMIT ?)";
    database_.run(
        "INSERT INTO tourneyPlaces(player, p1, p3, p25)"
        " SELECT player, place < 1, place < 3, 1 FROM tourneyEntries"
        " WHERE points AND place < ? AND rowid IN " +
            worst + " ON CONFLICT(player) DO UPDATE SET p1 = p1 + excluded.p1, p3 = p3 + excluded.p3," +
            " p25 = p25 + excluded.p25",
        {BEST, id, AT_ONCE});
    database_.run("DELETE FROM tourneyEntries WHERE rowid IN " + worst, {id, AT_ONCE});
  }

  // --- how it stands

  /// Ranks the best players and the made-up rivals. `own` is a player who is ranked in any case.
  Standing standing(int id, int own = 0) {
    Standing now;
    if (phaseOf(id) < RUNNING) return now;
    double elapsed = std::min(-millisUntil(id, START) / 1000. / (FINISH - START), 1.0);
    now.pool += static_cast<int>(REGULARS_POT * elapsed);
    for (const auto& row : database_.run("SELECT player, points, stakes FROM tourneyEntries WHERE tourney = ?"
                                         " ORDER BY points DESC, rowid LIMIT ?",
                                         {id, MOST_RANKED})) {
      now.places.push_back({row.integer(0), row.number(1)});
      now.pool += std::min<std::int64_t>(row.number(2) / 10, FIRST_POT);
    }
    if (std::ssize(now.places) == MOST_RANKED && now.indexOf(own) < 0) {
      for (const auto& row :
           database_.run("SELECT points FROM tourneyEntries WHERE tourney = ? AND player = ?", {id, own}))
        now.places.push_back({own, row.number(0)});
    }
    std::string event = "tourney " + std::to_string(id);
    for (const auto* bot : Bots::pick(event, RIVALS)) {
      auto points = byPatterns(id) ? bot->score(event, elapsed, STEADY_PATTERNS) / DOUBLE_LINE * DOUBLE_LINE
                                   : bot->score(event, elapsed, STEADY_POINTS);
      now.places.push_back({bot->id, points});
    }
    // If a player and a made-up rival have equal points, the player comes first. But a player who has not
    // played yet, with 0 points, comes last.
    auto rank = [](const Place& place) {
      return std::pair(place.points, (place.points > 0) != bool(Bots::find(place.player)));
    };
    std::ranges::stable_sort(now.places, std::greater{}, rank);
    return now;
  }

  Value post(const Standing& now, int index) {
    return backend_.messages.make("yo", {{"uinfo", backend_.user(now.places[index].player)},
                                         {"index", index},
                                         {"points", now.places[index].points},
                                         {"prize", backend_.money(0, now.prize(index))}});
  }

  Value status(int id, const Standing& now, int own, int first) {
    Value::List posts;
    for (int index = first; index < std::min<int>(first + SHOWN, now.places.size()); ++index)
      posts.push_back(post(now, index));
    return backend_.messages.make("yt", {{"tourney", describe(id, now)}, {"myIndex", own}, {"pos", posts}});
  }

  Value describe(int id, const Standing& now) {
    const auto& messages = backend_.messages;
    Value::List patterns{Value(Value::List{"DOUBLE", DOUBLE_LINE})};
    auto context = messages.make(
        "yx",
        {{"name", nameOf(id)},
         {"type", byPatterns(id) ? messages.make("ymtt", {{"patterns", patterns}}) : messages.make("ytp")},
         {"game", backend_.zavi()},
         {"durationInMinutes", (FINISH - START) / Clock::MINUTE},
         {"entryCriteria", messages.make("yec")}});
    // The milliseconds until the tournament starts or ends. Never -1, because the app would then show that
    // the tournament waits for a round.
    auto until = [&](std::int64_t moment) {
      auto millis = millisUntil(id, moment);
      return millis == -1 ? 0 : millis;
    };
    auto tourney = messages.make("y", {{"context", context},
                                       {"tourneyId", id},
                                       {"phase", static_cast<int>(phaseOf(id))},
                                       {"millisToStart", until(START)},
                                       {"millisToFinish", until(FINISH)},
                                       {"startDate", Backend::date(id * PERIOD + START)},
                                       {"pool", backend_.money(0, now.pool)},
                                       {"players", static_cast<int>(now.places.size())}});
    for (int index = 0; index < std::min<int>(3, now.places.size()); ++index) {
      (*tourney)["p" + std::to_string(index + 1)] = post(now, index);
    }
    return tourney;
  }

  Value::List queue() {
    Value::List tourneys;
    for (int id = current(), end = id + QUEUE; id < end; ++id) tourneys.push_back(describe(id, standing(id)));
    return tourneys;
  }

  Backend& backend_;
  Database& database_;
};

void defineTourneys(MessageTypes& messages) {
  messages.add(
      "y",
      "context tourneyId:int phase:int millisToStart:int millisToFinish:int startDate pool players:int "
      "p1 p2 p3");
  for (int place : {1, 2, 3}) {
    messages.only("y", "p" + std::to_string(place),
                  [place](Message& tourney) { return tourney["players"].toInt() >= place; });
  }
  messages.add("yx", "name type game durationInMinutes:int entryCriteria feature:flag");
  messages.add("yec", "minStars:int minLevel:int");
  messages.add("ytp", "");
  messages.add("ymtt", "patterns:value>int");
  messages.add("yo", "uinfo index:int points:int prize");
  messages.add("ysr", "locale");
  messages.add("ysc", "tourneys:value*");
  messages.add("yt", "tourney myIndex:int pos:value*");
  messages.add("yps", "tourneyId:int points:int stakes:int");
  messages.add("ystr", "");
  messages.add("yst", "p1:int p3:int p25:int");
  messages.add("yws", "topStatus myPos");
  for (const char* alias : {"ywr", "yts", "ybi", "ybic", "ypbi", "ye"}) messages.add(alias, "tourneyId:int");
}

void serveTourneys(Backend& backend) { backend.the<Tourneys>(); }

}  // namespace host
