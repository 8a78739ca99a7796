#include "app/own_host.h"

#include <deque>
#include <fstream>
#include <optional>

#include "platform/device/dialogs.h"
#include "support/display.h"
#include "support/files.h"

namespace app {
namespace {

using platform::App, platform::Dialogs, platform::Loop;

/// Starts the host as the game does. Each question is answered as the test has prepared it.
class OwnHostTest : public Phone {
 protected:
  OwnHostTest() {
    platform::DeviceClock::ME.use<platform::DeviceClock>();
    platform::File(players).write(DAMAGED);
    Loop::ME->everyTurn({&*player, [this] {
                           const auto* question = Dialogs::ME->current();
                           if (!question || question->number == answered) return;
                           answered = question->number;
                           // The host may have trouble while it starts. The question is about that.
                           dialogs.tellTrouble("the disk is full");
                           int answer = answers.front();
                           answers.pop_front();
                           answer == Doorstep::LEFT ? App::ME->exit() : Dialogs::ME->choose(answer);
                         }});
  }

  std::unique_ptr<host::LocalHost> start(std::deque<int> given) {
    answers = std::move(given);
    return startHost(dialogs, doorstep);
  }

  const std::string DAMAGED = std::string(10'000, 'x');
  const std::string players = platform::Folders::ME->storage / "players.db";
  std::optional<platform::Object> player{std::in_place};  ///< answers the questions
  std::deque<int> answers;
  int answered = 0;
  HostDialogs dialogs;
  Doorstep doorstep{std::vector<std::string>()};
};

TEST_F(OwnHostTest, ADamagedFileIsReplacedOnlyWhenThePlayerWantsIt) {
  constexpr int BEGIN_ANEW = 0, EXIT = 1;
  for (int no : {Doorstep::LEFT, EXIT}) {
    EXPECT_FALSE(start({no}));
    EXPECT_EQ(platform::textOf(readFile(players)), DAMAGED) << no;
  }
  EXPECT_TRUE(start({BEGIN_ANEW}));
  EXPECT_EQ(platform::textOf(readFile(platform::Folders::ME->storage / "players-damaged-1.db")), DAMAGED);
}

TEST_F(OwnHostTest, ALostFileComesBackFromItsCopy) {
  namespace fs = std::filesystem;
  constexpr int PLAY_ON = 0, EXIT = 1;
  const platform::File copy = platform::File::storage("players-copy.db");
  const std::string wal = players + "-wal", changes = players + "-changes";
  const std::pair<const char*, std::function<void()>> losses[] = {
      {"missing", [&] { fs::remove(players); }},
      {"missing, with changes still beside it",
       [&] {
         fs::remove(players);
         fs::copy(changes, wal);  // they belong to the lost file, and would destroy the copy
       }},
      {"empty", [&] { fs::resize_file(players, 0); }},
      {"half", [&] { fs::resize_file(players, fs::file_size(players) / 2); }},
      {"without a page",
       [&] { std::fstream(players, std::ios::in | std::ios::out).seekp(4096) << std::string(4096, 'x'); }},
  };
  fs::remove(players);
  std::int64_t coins = 0;
  for (const auto& [name, lose] : losses) {
    SCOPED_TRACE(name);
    copy.remove();
    {
      auto host = start({EXIT});
      ASSERT_TRUE(host) << "nothing was lost, so there is nothing to ask";
      copy.finishWrites();
      EXPECT_EQ(copy.exists(), coins > 0) << "this game may be killed";
      int id = host->players.login("phone");
      host->players.addMoney(id, 0, 1000);
      fs::copy(wal, changes, fs::copy_options::overwrite_existing);
      host->players.addMoney(id, 0, 1000);
      coins = host->players.record(id).coins;
    }
    lose();
    for (int no : {Doorstep::LEFT, EXIT}) EXPECT_FALSE(start({no}));
    auto host = start({PLAY_ON});
    ASSERT_TRUE(host);
    EXPECT_EQ(host->players.record(host->players.login("phone")).coins, coins);
  }
}

TEST_F(OwnHostTest, AFullDiskIsToldEachTimeAlsoAfterAQuestion) {
  ASSERT_TRUE(start({0}));
  dialogs.begin();
  player.reset();
  Loop::ME->turn();
  EXPECT_FALSE(Dialogs::ME->current()) << "the question was about it";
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
