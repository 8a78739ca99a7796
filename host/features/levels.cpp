// Levels: their requirements and prizes, and how much the player has played the room.
#include "host/features/levels.h"

#include <algorithm>

#include "host/features/features.h"

namespace host {

Levels::Levels(Desk& desk) : desk_(desk) {
  desk.database.table("plays(player INTEGER PRIMARY KEY, rounds INTEGER NOT NULL DEFAULT 0, time INTEGER)");
  // login of the last visit
  desk.database.table("roomVisits(player INTEGER PRIMARY KEY, login INTEGER NOT NULL)");
  desk.onNewcomer([this](int player) {
    desk_.players.setCounter(player, shared::LEVEL, level(player));
    desk_.players.setFlag(player, shared::SHOW_AGE_POPUP, true);
    desk_.database.run("INSERT OR IGNORE INTO plays(player) VALUES(?)", {player});
  });
  desk.onWelcome([this](const Visit& visit, Reply& reply) {
    tellPlays(visit.player, reply);
    tellLadder(level(visit.player), reply);
  });
  desk.onRooms("ltr", [this](const Visit& visit, Reply& reply) {
    // Use the level that the request names. The player may have just reached it, and the host learns of a new
    // level only with the next balance update.
    const auto& asked = visit.message["level"];
    tellLadder(asked.isNumber() ? asked.toInt() : level(visit.player), reply);
  });
  desk.onRooms("glev", [this](const Visit& visit, Reply& reply) {
    keepPlays(visit.player, visit.message);
    reply.acknowledge("GameLevels");
  });
}

int Levels::level(int player) { return std::max(desk_.players.counters(player)[shared::LEVEL], 1); }

void Levels::enteredRoom(int player) {
  desk_.database.run("UPDATE plays SET time = ? WHERE player = ?", {desk_.now(), player});
  desk_.database.run("REPLACE INTO roomVisits(player, login) VALUES(?, ?)",
                     {player, desk_.players.logins(player)});
}

bool Levels::hasEnteredRoom(int player) {
  return desk_.database.number("SELECT 1 FROM roomVisits WHERE player = ? AND login = ?",
                               {player, desk_.players.logins(player)});
}

void Levels::tellLadder(int from, Reply& reply) const {
  from = std::clamp(from, 1, LAST_LEVEL);
  Value::List levels;
  for (int level = from; level <= from + LEVELS_AHEAD; ++level) {
    int coins = 100 + 20 * std::min(level, 100);
    levels.push_back(
        desk_.words.make("lev", {{"level", level},
                                 {"xp", pointsOf(level)},
                                 {"small", desk_.money(0, coins / 2, shared::LEVEL_UP)},
                                 {"large", desk_.money(0, coins * 3 / 2, shared::LEVEL_UP)},
                                 {"cash", desk_.money(2 + std::min(level, 100) / 5, 0, shared::LEVEL_UP)}}));
  }
  reply.add("lt")["levels"] = levels;
}

void Levels::tellPlays(int player, Reply& reply) {
  auto rows = desk_.database.run("SELECT rounds, time FROM plays WHERE player = ?", {player});
  auto row = rows.empty() ? Database::Row{0, nullptr} : rows[0];
  auto ofZavi = [&](const Value& value) { return Value::List(1, Value::List{desk_.zavi(), value}); };
  reply.add("glev")["levels"] = ofZavi(row.number(0));
  reply.add("sss")["activities"] = ofZavi(row.number(1) ? Desk::date(row.number(1)) : Value());
}

void Levels::keepPlays(int player, Message& levels) {
  int rounds = 0;
  for (const auto& pair : *levels["levels"].list()) {
    auto game = pair.list()->at(0).object<Message>();
    if (game && game->alias() == desk_.zavi()->alias()) rounds = std::max(rounds, pair.list()->at(1).toInt());
  }
  desk_.database.run("UPDATE plays SET rounds = max(rounds, ?) WHERE player = ?",
                     {std::min(rounds, MOST_PLAYS), player});
}

void speakLevels(Vocabulary& words) {
  words.add("ltr", "level");
  words.add("lt", "levels:value*");
  words.add("lev", "level:int xp:int small large cash");
  words.add("glev", "levels:value>int");
  words.add("sss", "activities:value>value");
}

void serveLevels(Desk& desk) { desk.the<Levels>(); }

}  // namespace host
