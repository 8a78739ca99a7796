// Levels: their requirements and prizes, and how much the player has played the room.
#include "host/features/levels.h"

#include <algorithm>

#include "host/features/features.h"

namespace host {

Levels::Levels(Backend& backend) : backend_(backend) {
  backend.database.table(
      "plays(player INTEGER PRIMARY KEY, rounds INTEGER NOT NULL DEFAULT 0, time INTEGER)");
  // login of the last visit
  backend.database.table("roomVisits(player INTEGER PRIMARY KEY, login INTEGER NOT NULL)");
  backend.onNewcomer([this](int player) {
    // level() returns at least 1, so the stored counter does not begin with 0.
    backend_.players.setCounter(player, shared::LEVEL, level(player));
    backend_.players.setFlag(player, shared::SHOW_AGE_POPUP, true);
    // enteredRoom() and keepPlays() only update this row, so without it they would keep nothing.
    // IGNORE spares the numbers of a player who already has one.
    backend_.database.run("INSERT OR IGNORE INTO plays(player) VALUES(?)", {player});
  });
  backend.onWelcome([this](const PlayerRequest& request, Reply& reply) {
    tellPlays(request.player, reply);
    tellLadder(level(request.player), reply);
  });
  backend.onRooms("ltr", [this](const PlayerRequest& request, Reply& reply) {
    // Use the level that the request names. The player may have just reached it, and the host learns of a new
    // level only with the next balance update.
    const auto& asked = request.message["level"];
    tellLadder(asked.isNumber() ? asked.toInt() : level(request.player), reply);
  });
  backend.onRooms("glev", [this](const PlayerRequest& request, Reply& reply) {
    keepPlays(request.player, request.message);
    reply.acknowledge("GameLevels");
  });
}

int Levels::level(int player) { return std::max(backend_.players.counters(player)[shared::LEVEL], 1); }

// Notes the time of the visit for tellPlays(), and the login in which it happened for
// hasEnteredRoom().
void Levels::enteredRoom(int player) {
  backend_.database.run("UPDATE plays SET time = ? WHERE player = ?", {backend_.now(), player});
  backend_.database.run("REPLACE INTO roomVisits(player, login) VALUES(?, ?)",
                        {player, backend_.players.logins(player)});
}

// A new login ends the visit without deleting anything: one noted in login 7 no longer matches
// when the player is in login 8.
bool Levels::hasEnteredRoom(int player) {
  return backend_.database.number("SELECT 1 FROM roomVisits WHERE player = ? AND login = ?",
                                  {player, backend_.players.logins(player)});
}

void Levels::tellLadder(int from, Reply& reply) const {
  // The level may come straight from a request. Without this limit, a huge number would overflow
  // in the sums below.
  from = std::clamp(from, 1, LAST_LEVEL);
  Value::List levels;
  // Both ends are included, so from level 7 the app gets 11 levels, 7 to 17.
  for (int level = from; level <= from + LEVELS_AHEAD; ++level) {
    // Level 30 gives 100 + 20 * 30 = 700, so the small prize is 350 coins, the large one 1050, and
    // the cash 2 + 30 / 5 = 8. From level 100 on they stay at 1050, 3150 and 22, while the points
    // needed go on growing.
    int coins = 100 + 20 * std::min(level, 100);
    levels.push_back(backend_.messages.make(
        "lev", {{"level", level},
                {"xp", pointsOf(level)},
                {"small", backend_.money(0, coins / 2, shared::LEVEL_UP)},
                {"large", backend_.money(0, coins * 3 / 2, shared::LEVEL_UP)},
                {"cash", backend_.money(2 + std::min(level, 100) / 5, 0, shared::LEVEL_UP)}}));
  }
  reply.add("lt")["levels"] = levels;
}

void Levels::tellPlays(int player, Reply& reply) {
  auto rows = backend_.database.run("SELECT rounds, time FROM plays WHERE player = ?", {player});
  // A player without a row is told the same as one who has never played.
  auto row = rows.empty() ? Database::Row{0, nullptr} : rows[0];
  // Makes a map with a single entry, which is a pair of the game and the value. keepPlays() reads
  // pairs of the same form.
  auto ofZavi = [&](const Value& value) { return Value::List(1, Value::List{backend_.zavi(), value}); };
  reply.add("glev")["levels"] = ofZavi(row.number(0));
  // `time` is null until the first visit. The app then gets an empty value instead of a date.
  reply.add("sss")["activities"] = ofZavi(row.number(1) ? Backend::date(row.number(1)) : Value());
}

// Takes over the rounds that the app has counted. Entries of games with another alias are skipped,
// and of several for this game the highest counts.
void Levels::keepPlays(int player, Message& levels) {
  int rounds = 0;
  for (const auto& pair : *levels["levels"].list()) {
    auto game = pair.list()->at(0).object<Message>();
    if (game && game->alias() == backend_.zavi()->alias())
      rounds = std::max(rounds, pair.list()->at(1).toInt());
  }
  // The stored number never falls: with 40 stored, a reported 35 leaves 40, and 250 is cut to 100.
  backend_.database.run("UPDATE plays SET rounds = max(rounds, ?) WHERE player = ?",
                        {std::min(rounds, MOST_PLAYS), player});
}

void defineLevels(MessageTypes& messages) {
  messages.add("ltr", "level");
  messages.add("lt", "levels:value*");
  messages.add("lev", "level:int xp:int small large cash");
  messages.add("glev", "levels:value>int");
  messages.add("sss", "activities:value>value");
}

void serveLevels(Backend& backend) { backend.the<Levels>(); }

}  // namespace host
