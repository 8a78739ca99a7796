/*
 * Starts the host on files that were damaged, exchanged or left behind, and checks whose coins the
 * player finds afterwards. The fixture answers the questions of a start from a queue that the test
 * fills, and a question too many or too few fails the test. Most tests play a few short games to
 * get files with known sums, tamper with players.db or its copy, start again and compare the
 * coins. A host must be closed before its files are exchanged, except where a test is about an
 * open game.
 */
#include "app/own_host.h"

#include <deque>
#include <fstream>
#include <optional>
#include <thread>

#include <gmock/gmock.h>

#include "platform/device/dialogs.h"
#include "support/display.h"
#include "support/files.h"

namespace app {
namespace {

namespace fs = std::filesystem;
using platform::App, platform::Dialogs, platform::Loop;

/// Starts the host as the game does. Each question is answered as the test has prepared it.
class OwnHostTest : public Phone {
 protected:
  OwnHostTest() {
    platform::DeviceClock::ME.use<platform::DeviceClock>();
    // Each test begins with a file that is no database. Tests that need a proper account remove it
    // first.
    platform::File(players).write(DAMAGED);
    Loop::ME->everyTurn({&*player, [this] {
                           const auto* question = Dialogs::ME->current();
                           // This runs at every turn of the loop, while a question may stay open
                           // for several turns. Its number keeps it from using up a second answer.
                           if (!question || question->number == answered) return;
                           answered = question->number;
                           // The host may have trouble while it starts. The question is about that.
                           dialogs.tellTrouble("the disk is full");
                           // An unexpected question fails the test and is then answered by leaving
                           // the game, so that it does not stay open.
                           int answer = StartupPrompt::LEFT;
                           if (answers.empty()) {
                             ADD_FAILURE() << "there is nothing to ask: " << question->body;
                           } else {
                             answer = answers.front();
                             answers.pop_front();
                           }
                           // LEFT is no button: the player leaves the game instead of choosing.
                           // Other answers are passed on as the number of a button.
                           answer == StartupPrompt::LEFT ? App::ME->exit() : Dialogs::ME->choose(answer);
                         }});
  }

  // Gives null when the player has left instead of going on, so callers check the result before
  // they use it.
  std::unique_ptr<host::LocalHost> start(std::deque<int> given) {
    answers = std::move(given);
    auto host = startHost(dialogs, prompt);
    EXPECT_TRUE(answers.empty()) << "nobody has asked";
    if (host) host->players.ownDevice("phone");
    return host;
  }
  static std::int64_t coinsIn(host::LocalHost& host) {
    return host.players.record(host.players.login("phone")).coins;
  }
  /// Starts the game, and ends it when its player has so many coins.
  void play(std::int64_t coins) {
    auto host = start({});
    ASSERT_TRUE(host);
    int player = host->players.login("phone");
    host->players.openSession(player);
    // Adds the difference, which may be negative: going from 700 coins to 600 adds -100. The host
    // ends with this function, so the file is free for the next start.
    host->players.addMoney(player, 0, coins - coinsIn(*host));
  }

  // The sums differ, so the coins tell which of two files a start has used.
  static constexpr int NEWEST = 90'000, OLDER = 50'000;
  const std::string DAMAGED = std::string(10'000, 'x');
  const fs::path players = platform::Folders::ME->storage / "players.db";
  const platform::File copy = platform::File::storage("players-copy.db");
  std::optional<platform::Object> player{std::in_place};  ///< answers the questions
  std::deque<int> answers;
  int answered = 0;
  HostDialogs dialogs{nullptr};
  StartupPrompt prompt{std::vector<std::string>()};
};

TEST_F(OwnHostTest, ADamagedFileIsReplacedOnlyWhenThePlayerWantsIt) {
  constexpr int BEGIN_ANEW = 0, EXIT = 1;
  // Both ways to say no come first, because they must leave the damaged file as it is. The yes
  // after them moves it aside, where its bytes are still kept.
  for (int no : {StartupPrompt::LEFT, EXIT}) {
    EXPECT_FALSE(start({no}));
    EXPECT_EQ(platform::textOf(readFile(players)), DAMAGED) << no;
  }
  EXPECT_TRUE(start({BEGIN_ANEW}));
  EXPECT_EQ(platform::textOf(readFile(platform::Folders::ME->storage / "players-aside-1.db")), DAMAGED);
}

// The page size by which `destroy` finds its place. It must be that of the files the host writes.
constexpr int PAGE = 4096;

/// Destroys the page with which a table or an index begins, or only its end.
void destroy(const fs::path& file, const char* name, int bytes = PAGE) {
  // The temporary database is gone at the end of this statement, before its file is overwritten.
  auto page = host::Database(file).number("SELECT rootpage FROM sqlite_master WHERE name = ?", {name});
  // Pages are counted from 1, so page 3 ends at byte 12288. With 4096 bytes the writing starts at
  // 8192 and covers the whole page, with 1 byte it hits only the last one.
  std::fstream(file, std::ios::in | std::ios::out).seekp(page * PAGE - bytes) << std::string(bytes, 'x');
}

/// What can happen to a file, and whether its money can still be read.
constexpr struct {
  // The order matters: the first entry must leave the file alone, because no question is expected
  // for it, and a later test picks the entries 1 to 3 by their index.
  const char* name;
  bool readable;
  void (*happen)(const fs::path& file);
} LOSSES[] = {
    {"as it was", true, [](auto&) {}},
    {"missing", false, [](auto& file) { fs::remove(file); }},
    {"empty", false, [](auto& file) { fs::resize_file(file, 0); }},
    {"no database", false, [](auto& file) { std::ofstream(file) << "a text"; }},
    {"another database", false,
     [](auto& file) {
       // Removed first, so that the new database has a table, but none of the host's.
       fs::remove(file);
       host::Database(file).table("others(id INTEGER)");
     }},
    {"cut short", true, [](auto& file) { fs::resize_file(file, fs::file_size(file) / 2); }},
    {"with a wrong length", true,
     [](auto& file) { std::fstream(file, std::ios::in | std::ios::out).seekp(29) << 'x'; }},
    {"without its purchases", true, [](auto& file) { destroy(file, "purchases"); }},
    {"without its devices", true, [](auto& file) { destroy(file, "devices"); }},
    {"with a wrong index", true, [](auto& file) { destroy(file, "sqlite_autoindex_devices_1", 1); }},
    {"without its players", false, [](auto& file) { destroy(file, "players"); }},
};

// Combines each loss of the file with each loss of its copy. Every round begins with the same two
// good files, so no damage is carried over.
TEST_F(OwnHostTest, WhateverHappensToTheFilesTheGreenButtonKeepsTheNewestMoney) {
  fs::remove(players);
  play(OLDER);
  // The second start copies the file as the first game left it. So the copy holds 50,000 coins and
  // the file 90,000.
  play(NEWEST);
  // With both files missing, a start would otherwise look like the first one on this device, and
  // the question that the test expects would not come.
  platform::File::storage("csv.info").write("shows that somebody has played here");
  const std::string newest = players.string() + ".newest", older = players.string() + ".older";
  fs::copy(players, newest);
  fs::copy(copy.path(), older);
  for (const auto& loss : LOSSES) {
    for (const auto& other : LOSSES) {
      SCOPED_TRACE(std::string("the file ") + loss.name + ", its copy " + other.name);
      fs::copy_file(newest, players, fs::copy_options::overwrite_existing);
      fs::copy_file(older, copy.path(), fs::copy_options::overwrite_existing);
      loss.happen(players);
      other.happen(copy.path());
      // A file that is whole needs no question, whatever has happened to its copy. In all other
      // rounds the player presses button 0.
      auto host = start(&loss == LOSSES ? std::deque<int>() : std::deque{0});
      ASSERT_TRUE(host);
      // The file comes before its copy. If it is cut short, 90,000 coins remain; if it is missing
      // and the copy is cut short, 50,000; if both are missing, the player begins with
      // FIRST_COINS.
      auto coins = loss.readable ? NEWEST : other.readable ? OLDER : host::Players::FIRST_COINS;
      EXPECT_EQ(coinsIn(*host), coins);
      host.reset();
      // The choice must last: the next start asks nothing and finds the same coins.
      host = start({});
      ASSERT_TRUE(host) << "it was asked already";
      EXPECT_EQ(coinsIn(*host), coins);
    }
  }
}

TEST_F(OwnHostTest, AnOldFileTakesThePlaceOfANewerAccountOnlyWhenThePlayerWantsIt) {
  const fs::path former = players.string() + ".former",
                 aside = players.parent_path() / "players-copy-aside-1.db";
  for (auto [before, now] : {std::pair{OLDER, NEWEST}, {OLDER, 700}}) {
    // The file set aside must go as well, because the check at the end of the round expects the
    // name with the number 1.
    for (const auto& file : {players, copy.path(), aside}) fs::remove(file);
    play(before);
    fs::copy_file(players, former, fs::copy_options::overwrite_existing);
    play(now);
    play(now);  // this start makes a copy of it
    // The present account is chosen first, while it is still in use. Choosing the former one then
    // sets it aside, which is checked below.
    for (int coins : {now, before}) {
      fs::copy_file(former, players, fs::copy_options::overwrite_existing);
      // Button 0 keeps the larger sum. With 50,000 before and 700 now, keeping the 700 takes
      // button 1; with 90,000 now, button 1 brings back the 50,000.
      auto host = start({coins == std::max(now, before) ? 0 : 1});
      ASSERT_TRUE(host);
      EXPECT_EQ(coinsIn(*host), coins) << "the green button keeps the most";
    }
    EXPECT_TRUE(start({}));
    EXPECT_EQ(host::Database(aside).number("SELECT coins FROM players"), now) << "it is kept";
  }
}

TEST_F(OwnHostTest, ACopyOfAnotherAccountIsNotOverwrittenWithoutAWord) {
  fs::remove(players);
  play(NEWEST);
  const fs::path brought = players.string() + ".brought";
  // With its file moved away and the copy removed, the next game begins another account.
  fs::rename(players, brought);
  host::Database(brought).run("UPDATE players SET coins = 100, cash = 9000");
  fs::remove(copy.path());
  // The sums fall from game to game, so each copy may hold more than the file. As it is the same
  // account, `play` expects no question.
  for (int coins : {700, 600, 500}) play(coins);  // nobody asks about what was lost by playing
  fs::rename(brought, copy.path());
  auto host = start({0});
  ASSERT_TRUE(host);
  // The player's own file has 500 coins. Button 0 still stands for the brought account with its
  // 100 coins, because its 9000 cash counts for more.
  EXPECT_EQ(coinsIn(*host), 100) << "its cash is worth more";
}

TEST_F(OwnHostTest, WhatAKilledGameHasLeftDoesNotDestroyAFileThatIsCopiedOverItsOwn) {
  fs::remove(players);
  play(NEWEST);
  const std::string old = players.string() + ".old", left = players.string() + ".left";
  fs::rename(players, old);
  fs::remove(copy.path());
  for (int logins = 0; logins < 5; ++logins) play(OLDER);
  for (const char* mode : {"WAL", "DELETE"}) {  // earlier versions used the first one
    const std::string ending = std::string(mode) == "WAL" ? "-wal" : "-journal";
    for (bool copied : {false, true}) {
      // A journal is left only by a game that is killed in the middle of a write.
      if (copied && ending == "-journal") break;
      SCOPED_TRACE(ending + (copied ? " beside another file" : " beside its own"));
      {
        host::Database killed(players);
        killed.run(std::string("PRAGMA journal_mode = ") + mode);
        killed.run("PRAGMA cache_size = 1");  // else the file is written only at the end
        killed.run("BEGIN");
        // The row is written anew, but its coins stay the same. The expected sum therefore holds
        // whether this change survives or is rolled back.
        killed.run("UPDATE players SET coins = coins + 0, bonus = bonus + 1");
        killed.run("CREATE TABLE IF NOT EXISTS filling(text)");
        // Each row has 2000 characters, so 200 rows are far more than a cache of one page can
        // hold, and the file is written before the transaction ends.
        for (int i = 0; i < 200; ++i) killed.run("INSERT INTO filling VALUES(hex(zeroblob(1000)))");
        // Committed changes wait in the -wal file. For the other mode the transaction stays open,
        // because its journal is needed only until the commit.
        if (ending == "-wal") killed.run("COMMIT");
        // Both files are copied while the database is open. Closing it in good order would tidy up
        // the -wal or -journal file, and nothing of a killed game would be left to test.
        fs::copy_file(players, left, fs::copy_options::overwrite_existing);
        fs::copy_file(players.string() + ending, left + ending, fs::copy_options::overwrite_existing);
      }
      fs::copy_file(left + ending, players.string() + ending, fs::copy_options::overwrite_existing);
      std::this_thread::sleep_for(std::chrono::seconds(3));  // the disk is slow, or the copying
      // The pause before this is the same in both cases, so a gap in time alone does not show that
      // the file is a foreign one.
      fs::copy_file(copied ? old : left, players, fs::copy_options::overwrite_existing);
      auto host = start({});
      ASSERT_TRUE(host);
      EXPECT_EQ(coinsIn(*host), copied ? NEWEST : OLDER);
      host.reset();
      fs::remove(copy.path());
    }
    // The round with the copied file has left 90,000 coins here. The next mode needs an account
    // with 50,000 again.
    fs::remove(players);
    play(OLDER);
  }
}

TEST_F(OwnHostTest, WhatHappensToTheFileOfAnOpenGameIsLeftToTheNextStart) {
  fs::remove(players);
  play(OLDER);
  const std::string former = players.string() + ".former";
  fs::copy(players, players.string() + ".other");
  // The plus turns the lambda into a function pointer, so that it fits into one list with the
  // functions from LOSSES.
  const auto bringBack = +[](const fs::path& file) {
    std::ofstream(file, std::ios::binary)
        << std::ifstream(file.string() + ".former", std::ios::binary).rdbuf();
  };
  // The library compares only these bytes, which tell how often a file was written.
  const auto bringOneThatWasWrittenAsOften = +[](const fs::path& file) {
    constexpr int PLACE = 24;
    char bytes[16];
    std::ifstream(file, std::ios::binary).seekg(PLACE).read(bytes, sizeof bytes);
    std::fstream other(file.string() + ".other", std::ios::in | std::ios::out | std::ios::binary);
    other.seekp(PLACE).write(bytes, sizeof bytes);
    // A stream that has just written must seek before it can read, and the copy has to start at
    // the first byte.
    other.seekg(0);
    std::ofstream(file, std::ios::binary) << other.rdbuf();
  };
  for (auto happen :
       {LOSSES[1].happen, LOSSES[2].happen, LOSSES[3].happen, bringBack, bringOneThatWasWrittenAsOften}) {
    auto host = start({});
    ASSERT_TRUE(host);
    host->players.login("phone");
    auto closed = [&] {
      bool is = false;
      // If the check throws, the answer stays false, so trouble alone does not pass for a closed
      // server.
      platform::guarded([&] { is = host->server.isClosed(); });
      return is;
    };
    fs::copy_file(players, former, fs::copy_options::overwrite_existing);
    // Changes made by the host itself must not close it. They also make the file differ from the
    // former one that `bringBack` puts in its place.
    host->players.login("another phone");
    EXPECT_FALSE(closed());
    happen(players);
    // Asked twice, because the first check may come to nothing, for instance by throwing. The
    // second must find the server closed.
    EXPECT_TRUE(closed() || closed()) << "whatever it answered would go into the wrong file";
    host.reset();
    // The file and its copy are made equal again, so that the next start has nothing to ask.
    for (const auto& file : {players, copy.path()})
      fs::copy_file(former, file, fs::copy_options::overwrite_existing);
  }
}

TEST_F(OwnHostTest, AFullDiskIsToldEachTimeAlsoAfterAQuestion) {
  ASSERT_TRUE(start({0}));
  dialogs.begin();
  // Ends the automatic answers, so that a dialog stays open until the test looks at it.
  player.reset();
  Loop::ME->turn();
  EXPECT_FALSE(Dialogs::ME->current()) << "the question was about it";
  // The second round shows that a message the player has closed does not silence the next one.
  for (int time = 0; time < 2; ++time) {
    dialogs.tellTrouble("the disk is full");
    Loop::ME->turn();
    ASSERT_TRUE(Dialogs::ME->current()) << time;
    EXPECT_THAT(Dialogs::ME->current()->body, testing::HasSubstr("the disk is full"));
    Dialogs::ME->choose(0);
    Loop::ME->turn();
  }
}

}  // namespace
}  // namespace app
