/*
 * Keeps the players' balances, devices, sessions, purchases, counters and flags in one database
 * file. A device's id leads through `devices` to a player, for whom `openSession` then gives out a
 * session id. `update` books the changes that arrive under rising numbers and uses those numbers
 * and the balance to recognize repeats. A payment goes through two steps: `validate` stores it as
 * not arrived, and a later `update` marks it as arrived. Ids of devices and sessions and the
 * tokens of payments are stored as hashes, so each lookup must hash its argument first.
 */
#include "host/players.h"

#include <sodium.h>

#include "domain/shared_numbers.h"
#include "host/migrations.h"
#include "host/secrets.h"
#include "platform/core/error.h"

namespace host {

namespace {

// These run at each start. A table that exists keeps its columns, so a column added here reaches
// older files only through `migrate`. `kept` reads cells by position, so the order player, id,
// value matters in the tables of counters and flags.
constexpr const char* TABLES[] = {
    "CREATE TABLE IF NOT EXISTS players(id INTEGER PRIMARY KEY AUTOINCREMENT, cash INTEGER NOT NULL,"
    " coins INTEGER NOT NULL, logins INTEGER NOT NULL DEFAULT 0, session TEXT,"
    " updates INTEGER NOT NULL DEFAULT 0, sessionUpdates INTEGER NOT NULL DEFAULT 0,"
    " bonus INTEGER NOT NULL DEFAULT 0, device TEXT)",
    // how many balance updates were booked in sessions that have ended
    "CREATE TABLE IF NOT EXISTS endedSessions(session TEXT PRIMARY KEY, updates INTEGER NOT NULL)",
    "CREATE TABLE IF NOT EXISTS devices(device TEXT PRIMARY KEY, player INTEGER NOT NULL,"
    " signedOut INTEGER NOT NULL DEFAULT 0)",
    // the device to which the file belongs; nobody's when the host has many players
    "CREATE TABLE IF NOT EXISTS ownDevice(id INTEGER PRIMARY KEY, device TEXT NOT NULL)",
    "CREATE TABLE IF NOT EXISTS counters(player INTEGER, id INTEGER, value INTEGER, PRIMARY KEY(player, id))",
    "CREATE TABLE IF NOT EXISTS flags(player INTEGER, id INTEGER, PRIMARY KEY(player, id))",
    "CREATE TABLE IF NOT EXISTS integerFlags(player INTEGER, id INTEGER, value INTEGER,"
    " PRIMARY KEY(player, id))",
    "CREATE TABLE IF NOT EXISTS purchases(token TEXT PRIMARY KEY, player INTEGER NOT NULL,"
    " cash INTEGER NOT NULL, coins INTEGER NOT NULL, arrived INTEGER NOT NULL DEFAULT 0, device TEXT)",
    "CREATE INDEX IF NOT EXISTS purchasesByAmount ON purchases(player, arrived, cash, coins)",
    "CREATE TABLE IF NOT EXISTS textFlags(player INTEGER, id INTEGER, value TEXT, PRIMARY KEY(player, id))",
};

}  // namespace

Players::Players(const std::string& file) : database_(file) {
  // `sodium_init` returns 1 when it has run before, so only a negative result is a failure.
  if (sodium_init() < 0) throw platform::Error("no source of secure numbers");
  database_.together([&] {
    // This must come before the tables are made, because `IF NOT EXISTS` would leave an old table
    // in its old form.
    migrate(database_);
    for (auto* table : TABLES) database_.run(table);
  });
}

int Players::create() {
  // The other columns take their defaults. The ids begin at 1, so 0 can mean "no player"
  // elsewhere.
  return database_
      .run("INSERT INTO players(cash, coins) VALUES(?, ?) RETURNING id", {FIRST_CASH, FIRST_COINS})
      .at(0)
      .integer(0);
}

bool Players::exists(int player) { return database_.number("SELECT 1 FROM players WHERE id = ?", {player}); }

// --- devices and sessions

void Players::ownDevice(const std::string& device) {
  const std::string present = ownDevice_ = hashOf(device);
  // Nothing to do when the stored own device is this one and still has an account. `device` must
  // stay the only column name that both tables share, because `NATURAL JOIN` compares all shared
  // ones.
  if (database_.number("SELECT 1 FROM ownDevice NATURAL JOIN devices WHERE device = ?", {present})) return;
  // If the file belonged to device A with player 5 and the game now comes as B, A's row is renamed
  // to B and still leads to player 5. The second statement then finds B present and does nothing.
  // It matters only when no row could be renamed, and picks the player with the most logins.
  database_.together([&] {
    // Earlier versions did not store the own device. Then it is the one with the first account, because other
    // programs on this computer cannot find the game's host before it runs.
    database_.run(
        "UPDATE OR IGNORE devices SET device = ? WHERE device ="
        " ifnull((SELECT device FROM ownDevice), (SELECT device FROM devices ORDER BY player LIMIT 1))",
        {present});
    // a damaged file may have lost its devices
    database_.run(
        "INSERT OR IGNORE INTO devices(device, player)"
        " SELECT ?, id FROM players ORDER BY logins DESC LIMIT 1",
        {present});
    // The fixed id keeps this table at one row. It is written last, because the first statement
    // still needs the former device from it.
    database_.run("REPLACE INTO ownDevice(id, device) VALUES(1, ?)", {present});
  });
}

bool Players::admits(const std::string& device) const {
  return !device.empty() && (ownDevice_.empty() || ownDevice_ == hashOf(device));
}

int Players::login(const std::string& device) {
  int player = playerOf(device);
  // A device that has signed out counts as new here, so it gets another player. A known player is
  // bound again too, which records the device he used last.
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
  // `REPLACE` takes the device from its former player, if any, and sets `signedOut` back to 0.
  if (playerOf(device) != player)
    database_.run("REPLACE INTO devices(device, player) VALUES(?, ?)", {hashOf(device), player});
  // `validate` copies this device into new purchases, and `update` prefers purchases made on it.
  database_.run("UPDATE players SET device = ? WHERE id = ?", {hashOf(device), player});
  // A value that the player already has stays. If the flag was removed, the next binding sets it
  // to its first value again.
  database_.run("INSERT OR IGNORE INTO integerFlags(player, id, value) VALUES(?, ?, ?)",
                {player, shared::ZAVI_BONUS, FIRST_BOARD});
}

void Players::signOut(int player) {
  // The rows stay, so that `formerPlayerOf` can still find the player.
  database_.run("UPDATE devices SET signedOut = 1 WHERE player = ?", {player});
  closeSession(player);
}

std::string Players::openSession(int player) {
  // Only digits, because the program with one room takes no other session.
  constexpr int DIGITS = 39;  // as many as 128 bits have
  std::string session = randomDigits(DIGITS);
  constexpr int MOST_REMEMBERED = 10'000;
  // The old session's count must be saved before the last statement overwrites it, or `hasBooked`
  // could not answer for that session.
  database_.together([&] {
    // Where an earlier version has failed halfway, the session is there already.
    database_.run(
        "REPLACE INTO endedSessions(session, updates) SELECT session, sessionUpdates FROM players"
        " WHERE id = ? AND session IS NOT NULL",
        {player});
    // New rows get the highest rowid, so the lowest are the oldest: with 10,005 as the highest,
    // those up to 5 go.
    database_.run("DELETE FROM endedSessions WHERE rowid <= (SELECT max(rowid) FROM endedSessions) - ?",
                  {MOST_REMEMBERED});
    // `updates` keeps its value, because `update` needs it to recognize a repeat from the session
    // before.
    database_.run("UPDATE players SET session = ?, logins = logins + 1, sessionUpdates = 0 WHERE id = ?",
                  {hashOf(session), player});
  });
  return session;
}

void Players::closeSession(int player) {
  // Nothing is written to `endedSessions` here, so `hasBooked` does not learn of a session closed
  // this way.
  database_.run("UPDATE players SET session = NULL WHERE id = ?", {player});
}

void Players::closeAllSessions() {
  database_.run("UPDATE players SET session = NULL WHERE session IS NOT NULL");
}

bool Players::isOpen(int player, const std::string& session) {
  return !database_.run("SELECT 1 FROM players WHERE id = ? AND session = ?", {player, hashOf(session)})
              .empty();
}

bool Players::hasBooked(const std::string& session, int update) {
  // If a session ended after update 7, this is true for 7 and below, and false for 8.
  return database_.number("SELECT 1 FROM endedSessions WHERE session = ? AND updates >= ?",
                          {hashOf(session), update});
}

int Players::logins(int player) { return static_cast<int>(number(player, "logins")); }

// --- what is theirs

std::int64_t Players::number(int player, const std::string& column) {
  // A column's name cannot be a bound value, so it is joined into the text. Pass only fixed names.
  auto rows = database_.run("SELECT " + column + " FROM players WHERE id = ?", {player});
  if (rows.empty()) throw platform::Error("no such player");
  return rows[0].number(0);
}

std::vector<Database::Row> Players::kept(const std::string& table, int player) {
  return database_.run("SELECT * FROM " + table + " WHERE player = ? ORDER BY id LIMIT ?",
                       {player, MOST_OF_A_KIND});
}

std::map<int, int> Players::keptNumbers(const std::string& table, int player) {
  std::map<int, int> numbers;
  for (const auto& row : kept(table, player)) numbers[row.integer(1)] = row.integer(2);
  return numbers;
}

void Players::keep(const std::string& table, const Database::Row& row) {
  // The row's own id is left out of the count, so a player with 500 rows can still change each of
  // them, while a new one is ignored.
  auto others = database_.number(
      "SELECT count(*) FROM (SELECT 1 FROM " + table + " WHERE player = ? AND id != ? LIMIT ?)",
      {row[0], row[1], MOST_OF_A_KIND});
  if (others >= MOST_OF_A_KIND) return;
  // A row of two cells is for `flags`, which has no value.
  const char* cells = row.size() == 2 ? "(player, id) VALUES(?, ?)" : "(player, id, value) VALUES(?, ?, ?)";
  database_.run("REPLACE INTO " + table + cells, row);
}

std::map<int, int> Players::counters(int player) { return keptNumbers("counters", player); }
std::map<int, int> Players::integerFlags(int player) { return keptNumbers("integerFlags", player); }

int Players::integerFlag(int player, int id) {
  return static_cast<int>(
      database_.number("SELECT value FROM integerFlags WHERE player = ? AND id = ?", {player, id}));
}

PlayerRecord Players::record(int player) {
  PlayerRecord record;
  record.cash = number(player, "cash");
  record.coins = number(player, "coins");
  record.counters = counters(player);
  for (auto& row : kept("flags", player)) record.flags.insert(row.integer(1));
  record.integerFlags = integerFlags(player);
  return record;
}

bool Players::update(int player, int updateNumber, const PlayerChange& change, std::int64_t expectedCash,
                     std::int64_t expectedCoins) {
  bool again = false;
  database_.together([&] {
    bool changesMoney = change.cash || change.coins;
    // An update without money leaves the balance as it was, so a matching balance would prove
    // nothing.
    bool balanceHolds =
        number(player, "cash") == expectedCash && number(player, "coins") == expectedCoins && changesMoney;
    // Say update 4 raised 3000 coins to 3050, but the answer was lost and a new session began.
    // Sent again, it still expects 3050, which is already stored, so it is a repeat. A different
    // update 4 that adds 50 more expects 3100 and is booked.
    again = updateNumber <= number(player, "sessionUpdates") ||
            (updateNumber == number(player, "updates") && balanceHolds);
    if (again) return;
    addMoney(player, change.cash, change.coins);
    // The money itself is already in `change.cash` and `change.coins`. Each amount marks at most
    // one waiting purchase: `IS NOT` yields 0 for the present device, which sorts first, and then
    // the oldest row wins.
    for (const auto& money : change.purchases) {
      // The player may have paid for the same on another device, which has not booked it yet.
      database_.run(
          "UPDATE purchases SET arrived = 1 WHERE rowid = (SELECT rowid FROM purchases"
          " WHERE player = ?1 AND cash = ?2 AND coins = ?3 AND arrived = 0"
          " ORDER BY device IS NOT (SELECT device FROM players WHERE id = ?1), rowid LIMIT 1)",
          {player, money.cash, money.coins});
    }
    for (auto [id, value] : change.counters) setCounter(player, id, value);
    for (int id : change.produced) setFlag(player, id, true);
    // An id that is both produced and consumed ends up removed, because this comes second.
    for (int id : change.consumed) setFlag(player, id, false);
    database_.run("UPDATE players SET updates = ?, sessionUpdates = ? WHERE id = ?",
                  {updateNumber, updateNumber, player});
  });
  return !again;
}

bool Players::validate(const std::string& token, int player, const PlayerChange::Money& money) {
  std::string hash = hashOf(token);
  // The phone may report a purchase again after the player has switched to another account. If the old
  // account has not received the coins and cash yet, the new account gets them.
  database_.run(
      "INSERT INTO purchases(token, player, cash, coins, device)"
      " VALUES(?1, ?2, ?3, ?4, (SELECT device FROM players WHERE id = ?2))"
      " ON CONFLICT(token) DO UPDATE SET player = excluded.player, device = excluded.device"
      " WHERE arrived = 0",
      {hash, player, money.cash, money.coins});
  // A payment that has arrived stays with its player, and the result is false. One still waiting
  // gives true, however often it is reported.
  auto rows = database_.run("SELECT arrived FROM purchases WHERE token = ?", {hash});
  return rows.at(0).number(0) == 0;
}

bool Players::awaitsTooMany(int player, const std::string& token) {
  constexpr int MOST_AWAITED = 200;
  // The present payment is not counted, so reporting it again cannot push it over the limit.
  return database_.number(
      "SELECT count(*) >= ?3 FROM (SELECT 1 FROM purchases WHERE player = ?1 AND arrived = 0 AND token != ?2"
      " LIMIT ?3)",
      {player, hashOf(token), MOST_AWAITED});
}

int Players::purchases(int player) {
  return static_cast<int>(database_.number("SELECT count(*) FROM purchases WHERE player = ?", {player}));
}

std::map<PlayerChange::Money, int> Players::awaited(int player) {
  std::map<PlayerChange::Money, int> amounts;
  auto rows = database_.run(
      "SELECT cash, coins, count(*) FROM purchases WHERE player = ? AND arrived = 0 GROUP BY cash, coins",
      {player});
  for (const auto& row : rows) amounts[{row.number(0), row.number(1)}] = row.integer(2);
  return amounts;
}

void Players::addMoney(int player, std::int64_t cash, std::int64_t coins) {
  // Both amounts stay between 0 and `MOST_MONEY`: 40 cash and a change of -100 give 0.
  database_.run(
      "UPDATE players SET cash = min(max(cash + ?1, 0), ?4), coins = min(max(coins + ?2, 0), ?4)"
      " WHERE id = ?3",
      {cash, coins, player, MOST_MONEY});
}

void Players::setIntegerFlag(int player, int id, int value) {
  if (value == -1) {
    database_.run("DELETE FROM integerFlags WHERE player = ? AND id = ?", {player, id});
  } else {
    keep("integerFlags", {player, id, value});
  }
}

void Players::setTextFlag(int player, int id, const std::optional<std::string>& value) {
  if (!value) {
    database_.run("DELETE FROM textFlags WHERE player = ? AND id = ?", {player, id});
    return;
  }
  // The cast makes `length` count bytes instead of characters, to match `size()` below.
  auto others = static_cast<std::size_t>(database_.number(
      "SELECT sum(length(CAST(value AS BLOB))) FROM textFlags WHERE player = ? AND id != ?", {player, id}));
  // A text that is too long is ignored and the former one stays. With 31,500 bytes in other flags,
  // 600 more would exceed 32,000.
  if (value->size() <= LONGEST_TEXT_FLAG && others + value->size() <= MOST_TEXT)
    keep("textFlags", {player, id, *value});
}

std::map<int, std::string> Players::textFlags(int player) {
  std::map<int, std::string> flags;
  for (const auto& row : kept("textFlags", player)) flags[row.integer(1)] = row.text(2);
  return flags;
}

void Players::setCounter(int player, int id, int value) { keep("counters", {player, id, value}); }

void Players::setFlag(int player, int id, bool on) {
  if (on) return keep("flags", {player, id});
  database_.run("DELETE FROM flags WHERE player = ? AND id = ?", {player, id});
}

std::int64_t Players::bonusTime(int player) { return number(player, "bonus"); }
void Players::bonusTime(int player, std::int64_t time) {
  database_.run("UPDATE players SET bonus = ? WHERE id = ?", {time, player});
}

}  // namespace host
