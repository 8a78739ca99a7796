// Missions that players do without a team: the three daily ones, and the promo.
#include "host/features/missions.h"

#include <algorithm>

#include "host/features/contacts.h"
#include "host/features/features.h"
#include "host/features/late_prizes.h"
#include "host/features/vip.h"
#include "platform/data/json.h"

namespace host {

// --- what all missions share

Ref<Message> MissionTask::message(const MessageTypes& messages, const char* alias, int taskId) const {
  return messages.make(alias, {{"taskId", taskId},
                               {"task", event},
                               {"taskParam", parameter ? Value(parameter) : Value()},
                               {"category", "Zavi"},
                               {"amount", amount}});
}

void MissionTime::tell(Message& mission, int id, std::int64_t now) const {
  mission["closingSeconds"] = closes - now;
  mission["id"] = id;
  mission["startDate"] = Backend::date(opens);
  mission["closureDate"] = Backend::date(closes);
}

void MissionTime::tellSchedule(Message& mission, int id, std::int64_t now) const {
  // Round minutes up, so that no countdown ends too early.
  auto minutesTo = [now](std::int64_t time) { return (time - now + Clock::MINUTE - 1) / Clock::MINUTE; };
  tell(mission, id, now);
  mission["started"] = now >= opens;
  mission["openingMinutes"] = minutesTo(opens);
  mission["closingMinutes"] = minutesTo(closes);
  mission["scheduleStartDate"] = Backend::date(opens);
  mission["scheduleEndDate"] = Backend::date(closes);
}

MissionCounts::MissionCounts(Backend& backend) : database_(backend.database) {
  database_.table(
      "missionCounts(kind TEXT, mission INTEGER, owner INTEGER, task INTEGER, count INTEGER NOT NULL,"
      " PRIMARY KEY(kind, mission, owner, task))");
}

int MissionCounts::of(const Key& key, int task) {
  return static_cast<int>(database_.number(
      "SELECT count FROM missionCounts WHERE kind = ? AND mission = ? AND owner = ? AND task = ?",
      {key.kind, key.mission, key.owner, task}));
}

void MissionCounts::add(const Key& key, int task, int count, int most) {
  auto sum = std::min<std::int64_t>(std::int64_t{of(key, task)} + std::max(count, 0), most);
  database_.run("REPLACE INTO missionCounts(kind, mission, owner, task, count) VALUES(?, ?, ?, ?, ?)",
                {key.kind, key.mission, key.owner, task, sum});
}

namespace {

/// Prizes that players have earned. A prize counts as collected when the app has booked it. Until then it can
/// be requested again, so a lost answer does no harm. After the end of the day, remaining prizes become late
/// prizes.
class MissionPrizes {
 public:
  static constexpr int DAILY = 1023, PROMO = 1032;  // money actions
  struct Prize {
    int action;
    int mission;
    int cash;
    int coins;
  };

  explicit MissionPrizes(Backend& backend) : backend_(backend), database_(backend.database) {
    database_.table(
        "missionPrizes(player INTEGER, action INTEGER, mission INTEGER, day INTEGER NOT NULL,"
        " cash INTEGER NOT NULL, coins INTEGER NOT NULL, message TEXT NOT NULL, state TEXT NOT NULL,"
        " PRIMARY KEY(player, action, mission))");
    backend.onBooking([this](int player, const auto& booking) { strike(player, booking); });
    // A prize that the app has asked for becomes a late prize only at the welcome. During a session the app
    // may still book it, and the player would get it twice.
    backend.onNews([this](const PlayerRequest& request, Reply&) { sendOn(request.player, false); });
    backend.onWelcome([this](const PlayerRequest& request, Reply&) { sendOn(request.player, true); });
  }

  /// Adds a prize. `message` is its text if it becomes a late prize.
  void earn(int player, const Prize& prize, const std::string& message) {
    database_.run(
        "INSERT OR IGNORE INTO missionPrizes(player, action, mission, day, cash, coins, message, state)"
        " VALUES(?, ?, ?, ?, ?, ?, ?, 'earned')",
        {player, prize.action, prize.mission, backend_.clock.day(), prize.cash, prize.coins, message});
  }
  /// Allows the app to book a prize that the player collects. False when the player has not earned it or has
  /// had it already.
  bool grant(int player, int action, int mission) {
    return database_.change(
        "UPDATE missionPrizes SET state = 'granted' WHERE player = ? AND action = ? AND mission = ?"
        " AND state != 'collected'",
        {player, action, mission});
  }
  bool collected(int player, int action, int mission) {
    return database_.number(
        "SELECT state = 'collected' FROM missionPrizes WHERE player = ? AND action = ? AND mission = ?",
        {player, action, mission});
  }

 private:
  /// Marks prizes as collected after the app has booked their money. The app may book several prizes as one
  /// sum.
  void strike(int player, const PlayerChange::Booking& booking) {
    if (booking.action != DAILY && booking.action != PROMO) return;
    auto [cash, coins] = booking.money;
    for (const auto& row : database_.run("SELECT rowid, cash, coins FROM missionPrizes"
                                         " WHERE player = ? AND action = ? AND state = 'granted'"
                                         " ORDER BY cash DESC, coins DESC",
                                         {player, booking.action})) {
      if (row.number(1) > cash || row.number(2) > coins) continue;
      cash -= row.number(1);
      coins -= row.number(2);
      database_.run("UPDATE missionPrizes SET state = 'collected' WHERE rowid = ?", {row.number(0)});
    }
  }

  /// Turns prizes of former days into late prizes. Those that the app may book are among them only with
  /// `granted`.
  void sendOn(int player, bool granted) {
    const std::string over = " FROM missionPrizes WHERE player = ? AND day < ? AND (state != 'granted' OR ?)";
    Database::Row his{player, backend_.clock.day(), int{granted}};
    for (const auto& row : database_.run(
             "SELECT action, mission, cash, coins, message" + over + " AND state != 'collected'", his)) {
      auto reason = "mission " + std::to_string(row.number(0)) + " " + std::to_string(row.number(1));
      backend_.the<LatePrizes>().owe(player, {reason, row.text(4), row.number(2), row.number(3)});
    }
    database_.run("DELETE" + over, his);
  }

  Backend& backend_;
  Database& database_;
};

// --- the day's missions

class DailyMissions {
 public:
  explicit DailyMissions(Backend& backend)
      : backend_(backend), counts_(backend.the<MissionCounts>()), prizes_(backend.the<MissionPrizes>()) {
    auto tell = [this](const PlayerRequest& request, Reply& reply) { tellAll(request.player, reply); };
    backend.onFirstPoll(tell);
    backend.onRooms("wdmr", tell);
    backend.onRooms("wdmk", [this](const PlayerRequest& request, Reply& reply) { kick(request, reply); });
    backend.onRooms("wdmc", [this](const PlayerRequest& request, Reply& reply) {
      int id = request.message["missionId"].toInt();
      if (!prizes_.grant(request.player, MissionPrizes::DAILY, id))
        return reply.acknowledge("DailyMissionCollect");
      reply.add("wdmcd")["missionId"] = id;
    });
  }

 private:
  struct Mission {
    MissionTask task;
    int cash;
    int coins;
  };
  /// The missions of each day: an easy one, a harder one, and one for VIP players. Each day has the next row;
  /// after the last, the first comes again. For choosing the numbers: a minute of continuous play gives about
  /// ten lines, one double line, and ninety coins at the lowest stake.
  static constexpr int A_DAY = 3;
  static constexpr Mission DAYS[][A_DAY] = {
      {{{"ZAVI_PATTERN", "LINE", 8}, 0, 100},
       {{"ZAVI_EXTRA", nullptr, 60}, 0, 250},
       {{"ZAVI_PAYOUT", nullptr, 1500}, 15, 0}},
      {{{"ZAVI_PAYOUT", nullptr, 150}, 0, 100},
       {{"ZAVI_PATTERN", "DOUBLE_LINE", 8}, 0, 250},
       {{"ZAVI_DICE_RESULT", nullptr, 40}, 15, 0}},
      {{{"ZAVI_EXTRA", nullptr, 15}, 0, 100},
       {{"ZAVI_DICE_RESULT", nullptr, 25}, 0, 250},
       {{"ZAVI_PATTERN", "LINE", 120}, 15, 0}},
      {{{"ZAVI_DICE_RESULT", nullptr, 10}, 0, 100},
       {{"ZAVI_PATTERN", "LINE", 60}, 0, 250},
       {{"ZAVI_PATTERN", "DOUBLE_LINE", 15}, 15, 0}},
  };

  // A mission's id contains the number of its day, so that no id is used twice.
  static const Mission& missionOf(int id) { return DAYS[id / A_DAY % std::ssize(DAYS)][id % A_DAY]; }
  static bool forVips(int id) { return id % A_DAY == A_DAY - 1; }
  int count(int player, int id) { return counts_.of({"daily", id, player}, 0); }

  void tellAll(int player, Reply& reply) {
    int day = backend_.clock.day();
    Value::List missions;
    for (int id = day * A_DAY; id < (day + 1) * A_DAY; ++id) {
      const auto& [task, cash, coins] = missionOf(id);
      auto mission =
          backend_.messages.make("wdm", {{"index", id % A_DAY},
                                         {"task", task.message(backend_.messages, "wdt", id)},
                                         {"vip", forVips(id)},
                                         {"money", backend_.money(cash, coins, MissionPrizes::DAILY)}});
      MissionTime::wholeDay(day).tell(*mission, id, backend_.now());
      missions.push_back(mission);
    }
    reply.add("wdms")["missions"] = missions;
    for (int id = day * A_DAY; id < (day + 1) * A_DAY; ++id) tellPoints(player, id, reply);
  }

  void tellPoints(int player, int id, Reply& reply) {
    reply.add("wdtp", {{"count", count(player, id)},
                       {"missionId", id},
                       {"accomplished", count(player, id) >= missionOf(id).task.amount},
                       {"collected", prizes_.collected(player, MissionPrizes::DAILY, id)}});
  }

  void kick(const PlayerRequest& request, Reply& reply) {
    int id = request.message["id"].toInt();
    // The app may still show another day's missions after the clock was set.
    if (id / A_DAY != backend_.clock.day()) return tellAll(request.player, reply);
    if (forVips(id) && backend_.the<Vips>().level(request.player) == 0)
      return reply.acknowledge("DailyMissionKick");
    const auto& [task, cash, coins] = missionOf(id);
    counts_.add({"daily", id, request.player}, 0, request.message["count"].toInt(), task.amount);
    if (count(request.player, id) >= task.amount) {
      prizes_.earn(request.player, {MissionPrizes::DAILY, id, cash, coins}, "%dailymission%");
    }
    tellPoints(request.player, id, reply);
  }

  Backend& backend_;
  MissionCounts& counts_;
  MissionPrizes& prizes_;
};

// --- the promo

/// There is a new promo every day.
class Promos {
 public:
  explicit Promos(Backend& backend)
      : backend_(backend), counts_(backend.the<MissionCounts>()), prizes_(backend.the<MissionPrizes>()) {
    auto tell = [this](const PlayerRequest& request, Reply& reply) {
      tellPromo(reply);
      tellScores(request.player, reply);
    };
    backend.onFirstPoll(tell);
    backend.onRooms("wpr", tell);
    backend.onRooms("wpk", [this](const PlayerRequest& request, Reply& reply) { kick(request, reply); });
    backend.onRooms("wpc", [this](const PlayerRequest& request, Reply& reply) {
      int id = request.message["promoId"].toInt();
      if (prizes_.grant(request.player, MissionPrizes::PROMO, id)) reply.add("wpcd")["promoId"] = id;
      tellScores(request.player, reply);
    });
    backend.onRooms("wfr", [this](const PlayerRequest& request, Reply& reply) { tellFeed(request, reply); });
  }

 private:
  static constexpr int STEPS = 3;
  struct Promo {
    const char* nameKey;
    MissionTask tasks[STEPS];
    int coins;
  };
  static constexpr Promo PROMOS[] = {
      {"zavi8Promo",
       {{"ZAVI_PATTERN", "LINE", 150}, {"ZAVI_EXTRA", nullptr, 100}, {"ZAVI_PAYOUT", nullptr, 1500}},
       800},
      {"zavi9Promo",
       {{"ZAVI_DICE_RESULT", nullptr, 50},
        {"ZAVI_PATTERN", "LINE", 120},
        {"ZAVI_PATTERN", "DOUBLE_LINE", 15}},
       900},
      {"zavi11Promo",
       {{"ZAVI_PAYOUT", nullptr, 2000}, {"ZAVI_EXTRA", nullptr, 120}, {"ZAVI_PATTERN", "DOUBLE_LINE", 20}},
       1000},
  };

  int today() const { return backend_.clock.day(); }
  const Promo& promo() const { return PROMOS[today() % std::ssize(PROMOS)]; }
  int count(int player, int step) { return counts_.of({"promo", today(), player}, step); }
  bool done(int player, int step) { return count(player, step) >= promo().tasks[step].amount; }
  bool allDone(int player) { return done(player, 0) && done(player, 1) && done(player, 2); }

  void tellPromo(Reply& reply) {
    Value::List tasks;
    for (int step = 0; step < STEPS; ++step) {
      tasks.push_back(promo().tasks[step].message(backend_.messages, "wpt", today() * STEPS + step));
    }
    auto& message = reply.add("wp", {{"nameKey", promo().nameKey},
                                     {"tasks", tasks},
                                     {"prize", backend_.money(0, promo().coins, MissionPrizes::PROMO)}});
    MissionTime::wholeDay(today()).tellSchedule(message, today(), backend_.now());
  }

  void tellScores(int player, Reply& reply) {
    Value::List scores;
    for (int step = 0; step < STEPS; ++step) {
      scores.push_back(backend_.messages.make(
          "wps", {{"count", count(player, step)}, {"accomplished", done(player, step)}}));
    }
    reply.add("wpss", {{"scores", scores},
                       {"promoId", today()},
                       {"accomplished", allDone(player)},
                       {"collected", prizes_.collected(player, MissionPrizes::PROMO, today())}});
  }

  void kick(const PlayerRequest& request, Reply& reply) {
    int id = request.message["id"].toInt(), step = id % STEPS;
    if (id / STEPS != today()) return reply.acknowledge("PromoKick");
    counts_.add({"promo", today(), request.player}, step, request.message["count"].toInt(),
                promo().tasks[step].amount);
    if (allDone(request.player)) {
      prizes_.earn(request.player, {MissionPrizes::PROMO, today(), 0, promo().coins},
                   platform::writeJson(Value::Record{{"type", "promo"}, {"promokey", promo().nameKey}}));
    }
    tellScores(request.player, reply);
  }

  /// Tells the app which of the player's friends have completed the promo.
  void tellFeed(const PlayerRequest& request, Reply& reply) {
    Value::List friends;
    for (int contact : backend_.the<Contacts>().of(request.player)) {
      if (allDone(contact)) friends.push_back(std::to_string(contact));
    }
    reply.add("wf", {{"total", friends.size()}, {"friends", friends}});
  }

  Backend& backend_;
  MissionCounts& counts_;
  MissionPrizes& prizes_;
};

}  // namespace

void defineMissions(MessageTypes& messages) {
  messages.add("wdms", "missions:value*");
  messages.add("wdm", "closingSeconds:int id:int startDate closureDate index:int task vip:flag money");
  messages.add("wdt", MISSION_TASK);
  messages.add("wdtp", "count:int missionId:int accomplished:flag collected:flag");
  messages.add("wdmr", "locale");
  messages.add("wdmk", "id:int count:int");
  messages.add("wdmc", "locale missionId:int");
  messages.add("wdmcd", "missionId:int");

  messages.add("wp", SCHEDULED_MISSION + "prize scheduleStartDate scheduleEndDate");
  messages.add("wpt", MISSION_TASK);
  messages.add("wpss", "scores:value* promoId:int accomplished:flag collected:flag");
  messages.add("wps", "count:int accomplished:flag");
  messages.add("wpr", "locale");
  messages.add("wpk", "id:int count:int");
  messages.add("wpc", "locale promoId:int");
  messages.add("wpcd", "promoId:int");
  messages.add("wfr", "promoId:int friends:value*");
  messages.add("wf", "total:int friends:value*");
}

void serveMissions(Backend& backend) {
  backend.the<DailyMissions>();
  backend.the<Promos>();
}

}  // namespace host
