#include "host/migrations.h"

#include <string>

#include "domain/shared_numbers.h"
#include "host/players.h"
#include "platform/data/unicode.h"

namespace host {

namespace {

/// The number of the present version. A new column takes two steps: name it where its feature makes the table,
/// with a DEFAULT, and here raise this number and add a line such as
/// `if (version < 4) addColumn(players, "jars", "price INTEGER NOT NULL DEFAULT 0");` to `migrate`. A file
/// can go through the same step more than once. Write into a table by the names of its columns, also here, so
/// that an earlier version can still write when a later one has added a column. A new table also goes into
/// `tests/data/players_version_2.sql`.
constexpr int PRESENT = 3;

bool exists(Database& players, const std::string& table) {
  return players.number("SELECT 1 FROM sqlite_master WHERE name = ?", {table});
}

/// Does nothing when the table is missing, as in a new file: the feature makes it with all columns.
void addColumn(Database& players, const std::string& table, const std::string& description) {
  if (!exists(players, table)) return;
  auto name = description.substr(0, description.find(' '));
  if (players.number("SELECT 1 FROM pragma_table_info(?) WHERE name = ?", {table, name})) return;
  players.run("ALTER TABLE " + table + " ADD COLUMN " + description);
}

// --- version 0: all that were before files had a number

/// The chats of marathon teams had this icon or a later one.
constexpr int FIRST_TEAM_ICON = 100;

/// Whether such a version has used the file after its conversion. They make one of these in every file that
/// they open, and the conversion removes it. Only the last of them leaves no trace, but it writes what the
/// present version does.
bool hasTracesOfVersion0(Database& players) {
  return exists(players, "lettersRead") || exists(players, "entriesOfTourney");
}

void removeTracesOfVersion0(Database& players) {
  players.run("DROP TABLE IF EXISTS lettersRead");
  for (const char* index : {"entriesOfTourney", "contestantsOfMission", "soldOnDay", "purchasesOfPlayer"})
    players.run(std::string("DROP INDEX IF EXISTS ") + index);
}

/// A player could have only one device. It was in his own row.
void separateDevices(Database& players) {
  if (!players.number("SELECT 1 FROM pragma_table_info('players') WHERE name = 'credential'")) return;
  players.run("ALTER TABLE players RENAME TO formerPlayers");
  players.table(
      "players(id INTEGER PRIMARY KEY AUTOINCREMENT, cash INTEGER NOT NULL, coins INTEGER NOT NULL,"
      " logins INTEGER NOT NULL DEFAULT 0, session TEXT, updates INTEGER NOT NULL DEFAULT 0,"
      " sessionUpdates INTEGER NOT NULL DEFAULT 0, bonus INTEGER NOT NULL DEFAULT 0)");
  players.run(
      "INSERT INTO players SELECT id, cash, coins, logins, session, updates, sessionUpdates, bonus"
      " FROM formerPlayers");
  players.table(
      "devices(device TEXT PRIMARY KEY, player INTEGER NOT NULL, signedOut INTEGER NOT NULL DEFAULT 0)");
  players.run("INSERT INTO devices(device, player) SELECT credential, id FROM formerPlayers");
  players.run("DROP TABLE formerPlayers");
}

/// A player could have only one address of each kind.
void allowMoreAddresses(Database& players) {
  if (!players.number("SELECT 1 FROM pragma_index_list('addresses') WHERE origin = 'u'")) return;
  players.run("ALTER TABLE addresses RENAME TO formerAddresses");
  players.table("addresses(address TEXT PRIMARY KEY, type TEXT NOT NULL, player INTEGER NOT NULL)");
  players.run("INSERT INTO addresses SELECT address, type, player FROM formerAddresses ORDER BY rowid");
  players.run("DROP TABLE formerAddresses");
}

/// Names could have marks that turn the direction of a line, or show nothing at all. A player whose name
/// shows nothing becomes a guest, so that his app lets him choose another.
void mendNames(Database& players) {
  for (const auto& row : players.run("SELECT player, name, lastName FROM accounts WHERE name IS NOT NULL")) {
    auto readable = [](const std::string& name) {
      auto own = platform::withoutTurns(name);
      return platform::isReadable(own) ? own : "";
    };
    auto name = readable(row.text(1)), lastName = name.empty() ? "" : readable(row.text(2));
    if (name == row.text(1) && lastName == row.text(2)) continue;
    players.run(
        "UPDATE accounts SET name = ?1, lastName = ?2, picture = iif(?1 = '', 0, picture) WHERE player = ?3",
        {name, lastName, row.number(0)});
  }
}

/// Of the invitations that a player has refused, only the latest are kept as chats.
void forgetRefusedInvitations(Database& players) {
  if (!exists(players, "lastChat")) {
    // Whoever had refused somebody could not change his mind by following that person's link. Forget that he
    // has tried, so that the link counts when he follows it again.
    players.run(
        "DELETE FROM chatLinks WHERE EXISTS (SELECT 1 FROM chats JOIN chatMembers own ON chat = id"
        " WHERE inviter = owner AND refused AND own.player = chatLinks.player)");
  }
  players.table("refusals(player INTEGER, inviter INTEGER, PRIMARY KEY(player, inviter))");
  players.run(
      "CREATE TEMP TABLE surplus AS SELECT * FROM (SELECT id, own.player, inviter, own.blocked,"
      " row_number() OVER (PARTITION BY own.player ORDER BY refused DESC) AS place"
      " FROM chats JOIN chatMembers own ON own.chat = id AND own.player != inviter"
      " JOIN chatMembers other ON other.chat = id AND other.player = inviter"
      " WHERE refused AND NOT other.blocked) WHERE place > 20");
  players.run(
      "INSERT OR IGNORE INTO refusals(player, inviter) SELECT player, inviter FROM surplus"
      " UNION SELECT inviter, player FROM surplus WHERE blocked");
  players.run("DELETE FROM chats WHERE id IN (SELECT id FROM surplus)");
  players.run("DROP TABLE surplus");
}

/// Teams could lose their chat although they had members, and deserted ones kept theirs.
void mendTeams(Database& players) {
  const std::string living = " IN (SELECT team FROM teamPeople WHERE NOT invited)";
  const std::string lost = " chat NOT IN (SELECT id FROM chats)";
  players.run("DELETE FROM teamPeople WHERE team NOT IN (SELECT id FROM teams)");
  players.run("UPDATE teams SET chat = 0 WHERE NOT id" + living);
  players.run("DELETE FROM chats WHERE icon >= ? AND id NOT IN (SELECT chat FROM teams)", {FIRST_TEAM_ICON});
  for (const char* table : {"chatMembers", "chatMessages"})
    players.run(std::string("DELETE FROM ") + table + " WHERE" + lost);

  players.run("UPDATE teams SET chat = id + (SELECT ifnull(max(id), 0) FROM chats) WHERE id" + living +
              " AND" + lost);
  players.run(
      "INSERT INTO chatMembers(chat, player, joined, received, read, gone, cleared, admin, muted, blocked,"
      " changed, bringer) SELECT chat, player, stamp, 0, 0, 0, 0, 0, 0, 0, stamp, player"
      " FROM teams JOIN teamPeople ON team = teams.id JOIN chatStamp WHERE NOT invited AND" +
      lost);
  players.run(
      "INSERT INTO chats(id, icon, name, inviter, invited, refused, changed)"
      " SELECT chat, icon, name, 0, 0, 0, 0 FROM teams WHERE chat AND" +
      lost);
}

void convertChats(Database& players) {
  addColumn(players, "chatMembers", "bringer INTEGER");
  addColumn(players, "chatCopies", "chat INTEGER");
  forgetRefusedInvitations(players);
  mendTeams(players);
  // It was not stored who had added a player to a group. Mostly it was the admin.
  players.run(
      "UPDATE chatMembers SET bringer = ifnull((SELECT player FROM chatMembers a"
      " WHERE a.chat = chatMembers.chat AND admin), player) WHERE bringer IS NULL");
  // Nor was it stored when a player had left his marathon team.
  players.run(
      "UPDATE chatMembers SET gone = changed WHERE blocked AND gone = 0"
      " AND chat IN (SELECT id FROM chats WHERE icon >= ?)",
      {FIRST_TEAM_ICON});
  players.run("DELETE FROM chatCopies WHERE stamp NOT IN (SELECT stamp FROM chatMessages)");
  players.run(
      "UPDATE chatCopies SET chat = (SELECT chat FROM chatMessages m WHERE m.stamp = chatCopies.stamp)"
      " WHERE chat IS NULL");
}

void convertContests(Database& players) {
  // Of marathon teams it was only stored how often they had accomplished each task. Their points are kept as
  // if they were a task, too.
  players.run(
      "REPLACE INTO missionCounts(kind, mission, owner, task, count)"
      " SELECT kind, mission, owner, 3, sum(count * CASE task WHEN 0 THEN 10 WHEN 1 THEN 60 ELSE 500 END)"
      " FROM missionCounts WHERE kind = 'marathon' AND task < 3"
      " AND (mission, owner) IN (SELECT mission, team FROM contestants WHERE kind = 'marathon')"
      " GROUP BY mission, owner");
  // The places in tournaments were not stored, either. So these tournaments are settled again. The rows
  // without money in `latePrizes` keep them from bringing a second prize.
  addColumn(players, "tourneyEntries", "place INTEGER");
  players.run(
      "INSERT OR IGNORE INTO latePrizes(player, reason, message, cash, coins, action, offered)"
      " SELECT player, 'tourney ' || tourney, '', 0, 0, 0, logins FROM tourneyEntries"
      " JOIN players ON players.id = player WHERE settled AND place IS NULL");
  players.run("UPDATE tourneyEntries SET settled = 0 WHERE place IS NULL");
}

/// Gifts were stored without their givers.
void findGivers(Database& players) {
  addColumn(players, "latePrizes", "giver INTEGER NOT NULL DEFAULT 0");
  players.run(
      "UPDATE latePrizes SET giver = ifnull((SELECT player FROM sales JOIN purchases USING(token)"
      " WHERE sales.id = substr(reason, 6)), 0) WHERE action = ? AND giver = 0",
      {shared::GIFT});
}

/// A player could have any number of text flags, and each welcome contains them.
void limitTextFlags(Database& players) {
  players.run(
      "DELETE FROM textFlags WHERE rowid IN (SELECT rowid FROM (SELECT rowid,"
      " sum(length(CAST(value AS BLOB))) OVER (PARTITION BY player ORDER BY id) AS bytes FROM textFlags)"
      " WHERE bytes > ?)",
      {std::int64_t{Players::MOST_TEXT}});
}

void convertVersion0(Database& players) {
  separateDevices(players);
  if (exists(players, "chats")) {  // else only the program with one room has used the file
    limitTextFlags(players);
    allowMoreAddresses(players);
    mendNames(players);
    convertChats(players);
    findGivers(players);
    convertContests(players);
  }
  removeTracesOfVersion0(players);
}

// --- version 1

/// The index for a player's team also led to all of his invitations.
void replaceTeamIndex(Database& players) { players.run("DROP INDEX IF EXISTS teamsOfPlayer"); }

// --- version 2

/// It was not stored on which device a player had paid.
void nameDevices(Database& players) {
  for (const char* table : {"players", "purchases"}) addColumn(players, table, "device TEXT");
}

}  // namespace

void migrate(Database& players) {
  auto version = hasTracesOfVersion0(players) ? 0 : players.number("PRAGMA user_version");
  if (version == PRESENT) return;
  players.together([&] {
    if (version < 1) convertVersion0(players);
    if (version < 2) replaceTeamIndex(players);
    if (version < 3) nameDevices(players);
    players.run("PRAGMA user_version = " + std::to_string(PRESENT));
  });
}

}  // namespace host
