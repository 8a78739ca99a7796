// Tests that players keep what earlier versions have stored, also when they go back to one for a while.
#include <fstream>
#include <set>

#include <gmock/gmock.h>

#include "host/features/vip.h"
#include "support/isolated_test.h"
#include "varlo/chat/chatter.h"

using namespace host;
using varlo::Chatter;

namespace {

class MigrationsTest : public IsolatedTest {
 protected:
  static constexpr int TOURNEY = 2'454'001, MARATHON = 490'800;

  /// Starts the host anew, after the file was changed. The players greet it, which settles their contests.
  void restart(const std::vector<const char*>& changes) {
    for (const char* change : changes) local->backend.database.run(change);
    local.emplace(options);
    for (auto* who : {&ana, &bea}) {
      varlo::Person again(*local);
      again.device = who->device;
      again.hello();
    }
  }
  /// What the present version has stored and earlier ones have not.
  std::string stored() {
    std::string all;
    for (const char* question :
         {"SELECT chat, player, bringer FROM chatMembers JOIN chats ON id = chat WHERE icon BETWEEN 1 AND 99",
          "SELECT chat, player, gone FROM chatMembers", "SELECT player, stamp, chat FROM chatCopies",
          "SELECT owner, task, count FROM missionCounts", "SELECT player, settled, place FROM tourneyEntries",
          "SELECT player, coins, giver FROM latePrizes WHERE coins ORDER BY player, coins"}) {
      for (const auto& row : local->backend.database.run(question)) {
        for (std::size_t i = 0; i < row.size(); ++i) all += std::to_string(row.number(i)) + " ";
        all += "\n";
      }
    }
    return all;
  }

  const Options options{.players = platform::Folders::ME->storage / "players.db",
                        .clock = [] { return (TOURNEY * std::int64_t{720} + 400) * 1000; }};
  std::optional<LocalHost> local{options};
  Chatter ana{*local, "Ana"}, bea{*local, "Bea"};
};

}  // namespace

TEST_F(MigrationsTest, LoseNothing) {
  // A later version has used the file, and has given each table a column that this one does not know.
  auto& database = local->backend.database;
  for (const auto& table :
       database.run("SELECT name FROM sqlite_master WHERE type = 'table' AND name != ?", {"sqlite_sequence"}))
    database.run("ALTER TABLE " + table.text(0) + " ADD COLUMN later INTEGER");

  int chat = ana.befriend(bea);
  ana.post(ana.openGroup({bea.id}), "hello");
  ana.send("gp", {{"productId", "varlo.gift.23019"}, {"orderId", "1"}, {"token", "gift"}});
  ana.send("zgf", {{"chat", chat}, {"item", 23019}, {"friend", ana.user(bea.id)}});
  local->backend.the<Vips>().addStars(ana.id, 10);
  ana.send("vipur");
  ana.send("wmta", {{"action", 1}, {"name", "Gulls"}, {"icon", 125}, {"member", ana.user(0)}});
  ana.send("wmk", {{"id", MARATHON * 3 + 2}, {"count", 1}});
  for (auto [who, points] : {std::pair{&ana, 900}, {&bea, 5}}) {
    who->send("ybi", {{"tourneyId", TOURNEY}});
    who->send("yps", {{"tourneyId", TOURNEY}, {"points", points}});
  }
  ana.act(chat, Chatter::BLOCK, bea.id);
  local->pass(Clock::HOUR / 4);
  restart({});
  const auto before = stored();

  restart({"DROP INDEX copiesOfChat", "ALTER TABLE chatCopies DROP COLUMN chat",
           "ALTER TABLE chatMembers DROP COLUMN bringer", "ALTER TABLE latePrizes DROP COLUMN giver",
           "ALTER TABLE tourneyEntries DROP COLUMN place", "DELETE FROM missionCounts WHERE task = 3",
           "PRAGMA user_version = 0"});
  EXPECT_EQ(stored(), before);

  // An earlier version has used the file since. It knows nothing of the file's number.
  restart({"CREATE INDEX entriesOfTourney ON tourneyEntries(tourney)", "UPDATE latePrizes SET giver = 0",
           "UPDATE tourneyEntries SET place = NULL", "DELETE FROM missionCounts WHERE task = 3"});
  EXPECT_EQ(stored(), before);

  // When the later version comes back, it finds that this one has used the file.
  restart({"PRAGMA user_version = 4"});
  EXPECT_EQ(stored(), before);
  EXPECT_EQ(local->backend.database.number("PRAGMA user_version"), 3);
}

using FormerFileTest = IsolatedTest;

// A column that is added without a conversion is missing in the files that players have.
TEST_F(FormerFileTest, GetsEveryColumn) {
  auto columns = [](Database& players) {
    std::set<std::string> found;
    for (const auto& row : players.run("SELECT t.name || '.' || c.name FROM sqlite_master t"
                                       " JOIN pragma_table_info(t.name) c WHERE t.type = 'table'"))
      found.insert(row.text(0));
    return found;
  };
  const auto file = platform::Folders::ME->storage / "players.db";
  {
    Database former(file);
    std::ifstream tables(SOURCE_DIR "/tests/data/players_version_2.sql");
    ASSERT_TRUE(tables);
    for (std::string line; std::getline(tables, line);) former.run(line);
  }
  LocalHost present({.players = file}), fresh(Options{});
  std::vector<std::string> missing;
  std::ranges::set_difference(columns(fresh.backend.database), columns(present.backend.database),
                              std::back_inserter(missing));
  EXPECT_THAT(missing, testing::IsEmpty()) << "host/migrations.cpp says how to add a column";
}
