#include "host/players.h"

#include <sodium.h>

#include "host/secrets.h"
#include "platform/core/error.h"

namespace host {

namespace {

constexpr const char* PLAYERS =
    "players(id INTEGER PRIMARY KEY AUTOINCREMENT, cash INTEGER NOT NULL, coins INTEGER NOT NULL,"
    " logins INTEGER NOT NULL DEFAULT 0, session TEXT, updates INTEGER NOT NULL DEFAULT 0,"
    " sessionUpdates INTEGER NOT NULL DEFAULT 0, bonus INTEGER NOT NULL DEFAULT 0)";

constexpr const char* TABLES[] = {
    "CREATE TABLE IF NOT EXISTS devices(device TEXT PRIMARY KEY, player INTEGER NOT NULL,"
    " signedOut INTEGER NOT NULL DEFAULT 0)",
    "CREATE TABLE IF NOT EXISTS counters(player INTEGER, id INTEGER, value INTEGER, PRIMARY KEY(player, id))",
    "CREATE TABLE IF NOT EXISTS flags(player INTEGER, id INTEGER, PRIMARY KEY(player, id))",
    "CREATE TABLE IF NOT EXISTS integerFlags(player INTEGER, id INTEGER, value INTEGER,"
    " PRIMARY KEY(player, id))",
    "CREATE TABLE IF NOT EXISTS purchases(token TEXT PRIMARY KEY, player INTEGER NOT NULL,"
    " cash INTEGER NOT NULL, coins INTEGER NOT NULL, arrived INTEGER NOT NULL DEFAULT 0)",
    "CREATE TABLE IF NOT EXISTS textFlags(player INTEGER, id INTEGER, value TEXT, PRIMARY KEY(player, id))",
};

std::int64_t toNumber(const Database::Cell& cell) {
  auto* number = std::get_if<std::int64_t>(&cell);
  return number ? *number : 0;
}
int toInt(const Database::Cell& cell) { return static_cast<int>(toNumber(cell)); }

}  // namespace

Players::Players(const std::string& file) : database_(file) {
  if (sodium_init() < 0) throw platform::Error("no source of secure numbers");
  database_.together([&] {
    database_.table(PLAYERS);
    for (auto* table : TABLES) database_.run(table);
    separateDevices();
  });
}

/// The first versions kept a player's one device in his own row.
void Players::separateDevices() {
  if (!database_.number("SELECT 1 FROM pragma_table_info('players') WHERE name = 'credential'")) return;
  database_.run("INSERT INTO devices(device, player) SELECT credential, id FROM players");
  database_.run("ALTER TABLE players RENAME TO formerPlayers");
  database_.table(PLAYERS);
  database_.run(
      "INSERT INTO players SELECT id, cash, coins, logins, session, updates, sessionUpdates, bonus"
      " FROM formerPlayers");
  database_.run("DROP TABLE formerPlayers");
}

int Players::create() {
  return database_
      .run("INSERT INTO players(cash, coins) VALUES(?, ?) RETURNING id", {FIRST_CASH, FIRST_COINS})
      .at(0)
      .integer(0);
}

bool Players::exists(int player) { return database_.number("SELECT 1 FROM players WHERE id = ?", {player}); }

// --- devices and sessions

int Players::login(const std::string& device) {
  int player = playerOf(device);
  database_.together([&] { bind(device, player = player ? player : create()); });
  return player;
}

int Players::playerOf(const std::string& device) {
  return static_cast<int>(
      database_.number("SELECT player FROM devices WHERE device = ? AND NOT signedOut", {hashOf(device)}));
}

int Players::formerPlayerOf(const std::string& device) {
  return static_cast<int>(
      database_.number("SELECT player FROM devices WHERE device = ? AND signedOut", {hashOf(device)}));
}

void Players::bind(const std::string& device, int player) {
  if (playerOf(device) != player) {
    database_.run("REPLACE INTO devices(device, player) VALUES(?, ?)", {hashOf(device), player});
  }
  database_.run("INSERT OR IGNORE INTO integerFlags VALUES(?, ?, ?)", {player, BOARD_FLAG, FIRST_BOARD});
}

void Players::signOut(int player) {
  database_.run("UPDATE devices SET signedOut = 1 WHERE player = ?", {player});
  closeSession(player);
}

std::string Players::openSession(int player, std::string session) {
  if (session.empty()) session = std::to_string(1 + randombytes_uniform(0x7FFFFFFF));
  database_.run("UPDATE players SET session = ?, logins = logins + 1, sessionUpdates = 0 WHERE id = ?",
                {hashOf(session), player});
  return session;
}

void Players::closeSession(int player) {
  database_.run("UPDATE players SET session = NULL WHERE id = ?", {player});
}

bool Players::isOpen(int player, const std::string& session) {
  return !database_.run("SELECT 1 FROM players WHERE id = ? AND session = ?", {player, hashOf(session)})
              .empty();
}

int Players::logins(int player) { return static_cast<int>(number(player, "logins")); }

// --- what is theirs

std::int64_t Players::number(int player, const std::string& column) {
  auto rows = database_.run("SELECT " + column + " FROM players WHERE id = ?", {player});
  if (rows.empty()) throw platform::Error("no such player");
  return toNumber(rows[0][0]);
}

PlayerRecord Players::record(int player) {
  PlayerRecord record;
  record.cash = number(player, "cash");
  record.coins = number(player, "coins");
  for (auto& row : database_.run("SELECT id, value FROM counters WHERE player = ?", {player})) {
    record.counters[toInt(row[0])] = toInt(row[1]);
  }
  for (auto& row : database_.run("SELECT id FROM flags WHERE player = ?", {player})) {
    record.flags.insert(toInt(row[0]));
  }
  for (auto& row : database_.run("SELECT id, value FROM integerFlags WHERE player = ?", {player})) {
    record.integerFlags[toInt(row[0])] = toInt(row[1]);
  }
  return record;
}

bool Players::update(int player, int updateNumber, const PlayerChange& change, std::int64_t expectedCash,
                     std::int64_t expectedCoins) {
  bool again = false;
  database_.together([&] {
    bool changesMoney = change.cash || change.coins;
    bool balanceHolds =
        number(player, "cash") == expectedCash && number(player, "coins") == expectedCoins && changesMoney;
    again = updateNumber <= number(player, "sessionUpdates") ||
            (updateNumber == number(player, "updates") && balanceHolds);
    if (again) return;
    addMoney(player, change.cash, change.coins);
    for (const auto& money : change.purchases) {
      database_.run(
          "UPDATE purchases SET arrived = 1 WHERE rowid = (SELECT min(rowid) FROM purchases"
          " WHERE player = ? AND cash = ? AND coins = ? AND arrived = 0)",
          {player, money.cash, money.coins});
    }
    for (auto [id, value] : change.counters) setCounter(player, id, value);
    for (int id : change.produced) setFlag(player, id, true);
    for (int id : change.consumed) setFlag(player, id, false);
    database_.run("UPDATE players SET updates = ?, sessionUpdates = ? WHERE id = ?",
                  {updateNumber, updateNumber, player});
  });
  return !again;
}

bool Players::validate(const std::string& token, int player, const PlayerChange::Money& money) {
  std::string hash = hashOf(token);
  // Until its money has arrived, a purchase is for whoever asks: a phone may change its player.
  database_.run(
      "INSERT INTO purchases(token, player, cash, coins) VALUES(?, ?, ?, ?)"
      " ON CONFLICT(token) DO UPDATE SET player = excluded.player WHERE arrived = 0",
      {hash, player, money.cash, money.coins});
  auto rows = database_.run("SELECT arrived FROM purchases WHERE token = ?", {hash});
  return toNumber(rows.at(0).at(0)) == 0;
}

int Players::purchases(int player) {
  return static_cast<int>(database_.number("SELECT count(*) FROM purchases WHERE player = ?", {player}));
}

int Players::awaited(int player, const PlayerChange::Money& money) {
  return static_cast<int>(database_.number(
      "SELECT count(*) FROM purchases WHERE player = ? AND cash = ? AND coins = ? AND arrived = 0",
      {player, money.cash, money.coins}));
}

void Players::addMoney(int player, std::int64_t cash, std::int64_t coins) {
  database_.run(
      "UPDATE players SET cash = min(max(cash + ?, 0), 2147483647),"
      " coins = min(max(coins + ?, 0), 2147483647) WHERE id = ?",
      {cash, coins, player});
}

void Players::setIntegerFlag(int player, int id, int value) {
  if (value == -1) {
    database_.run("DELETE FROM integerFlags WHERE player = ? AND id = ?", {player, id});
  } else {
    database_.run("REPLACE INTO integerFlags VALUES(?, ?, ?)", {player, id, value});
  }
}

void Players::setTextFlag(int player, int id, const std::optional<std::string>& value) {
  if (value) {
    database_.run("REPLACE INTO textFlags VALUES(?, ?, ?)", {player, id, *value});
  } else {
    database_.run("DELETE FROM textFlags WHERE player = ? AND id = ?", {player, id});
  }
}

std::map<int, std::string> Players::textFlags(int player) {
  std::map<int, std::string> flags;
  for (auto& row : database_.run("SELECT id, value FROM textFlags WHERE player = ?", {player})) {
    flags[row.integer(0)] = row.text(1);
  }
  return flags;
}

void Players::setCounter(int player, int id, int value) {
  database_.run("REPLACE INTO counters VALUES(?, ?, ?)", {player, id, value});
}

void Players::setFlag(int player, int id, bool on) {
  database_.run(
      on ? "INSERT OR IGNORE INTO flags VALUES(?, ?)" : "DELETE FROM flags WHERE player = ? AND id = ?",
      {player, id});
}

std::int64_t Players::bonusTime(int player) { return number(player, "bonus"); }
void Players::bonusTime(int player, std::int64_t time) {
  database_.run("UPDATE players SET bonus = ? WHERE id = ?", {time, player});
}

}  // namespace host
