#include "varlo/singles/startup.h"

#include <filesystem>
#include <fstream>

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/money/stats_action.h"
#include "domain/player/player_info.h"
#include "engine/data/protocol.h"
#include "host/local_host.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/content_record.h"
#include "mob/loaders/loader_splash.h"
#include "platform/device/dialogs.h"
#include "platform/net/http.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "support/display.h"
#include "support/zip.h"
#include "varlo/main/main.h"
#include "varlo/singles/bonus.h"
#include "varlo/singles/profile.h"
#include "varlo/singles/provider.h"
#include "varlo/sounds/varlo_sounds.h"

using namespace varlo;
using host::Fault;
namespace fs = std::filesystem;

namespace {

const std::string STATIC = std::string(SOURCE_DIR) + "/build/content/static";
const std::string PACKS = "/mobile/singles/zavi/android/v21.03/m1x1/";

/// The whole program on a phone of the test, with a host of its own. Both outlive each run of the program.
class StartupTest : public Phone {
 protected:
  ~StartupTest() override { stop(); }

  void start() {
    game = std::make_unique<SinglesMobStartup>(std::make_shared<SinglesProfile>(
        std::make_shared<ZaviSinglesProvider>(), SinglesHosts::at(local.address()), true));
    game->launch();
  }
  void stop() {
    game.reset();
    platform::Http::ME.reset();
  }
  /// The program ends in the middle of whatever it does. Only the disk remains, and the program starts again.
  void restart() {
    stop();
    fs::path kept = disk().string() + "-kept";
    fs::rename(disk(), kept);
    platform::AnyOne::resetAll();
    platform::DeviceClock::ME.use<HeldClock>();
    platform::Folders::ME.use<TestFolders>();
    platform::Speaker::ME.use<platform::SilentSpeaker>();
    fs::remove(disk());
    fs::rename(kept, disk());
    platform::App::open({.headless = true});
    start();
  }
  static const fs::path& disk() { return platform::Folders::ME->storage; }

  /// Lets the program run until something has happened; the network takes real time.
  template <class Condition>
  bool runUntil(Condition happened, double seconds = 100) {
    platform::Surface::ME->draws = false;
    for (int left = static_cast<int>(seconds * 60); left > 0 && !happened(); --left) {
      platform::Http::ME->wait(2);
      clock().pass(1.0 / 60);
      platform::App::ME->turn();
    }
    return happened();
  }
  bool opens() {
    return runUntil([&] { return game->opened(); });
  }
  /// Whether the loading picture says that something is wrong, and how to go on.
  bool offersRetry() const {
    auto* splash = game->loader();
    return splash && splash->visible() && splash->children().back()->visible();
  }
  void pressRetry() { tap(384, 820); }

  /// The host answers that instead of its file until `heal`.
  void spoil(const std::string& path, std::string body, int status = 200) {
    local.server.page(path, [this, path, body, status](const auto&) {
      if (spoilt_) return host::Server::Page{body, "application/zip", status};
      std::ifstream file(STATIC + path, std::ios::binary);
      return host::Server::Page{{std::istreambuf_iterator<char>(file), {}}, "application/zip"};
    });
  }
  void heal() {
    auto held = local.server.hold();
    spoilt_ = false;
    held.unlock();
    local.server.faults.none();
    local.maintenance(false);
  }

  host::LocalHost local{{.content = STATIC}};
  std::unique_ptr<SinglesMobStartup> game;
  bool spoilt_ = true;
};

std::string fileOf(const std::string& path) {
  std::ifstream file(STATIC + path, std::ios::binary);
  return {std::istreambuf_iterator<char>(file), {}};
}

}  // namespace

TEST_F(StartupTest, EndsInTheRoomAndFindsTheSamePlayerAgain) {
  start();
  step(0.1);
  picture("splash");
  ASSERT_TRUE(opens());
  step(0.2);
  picture("room_scenery");
  int player = PlayerInfo::ME->pid();
  auto balance = [&] {
    auto held = local.server.hold();
    return local.players.record(player).coins;
  };
  EXPECT_EQ(balance(), MainStats::ME->coins());
  auto before = balance();
  MainStats::ME->add(StatsMoney::makeCoins(-40), &StatsAction::ADMIN_GIFT);
  platform::App::ME->exit();  // in the next moment the player closes the game
  platform::App::ME->run();
  EXPECT_EQ(balance(), before - 40);

  auto downloads = MorveskStats::ME->zipFilesDownloaded;
  EXPECT_EQ(downloads, 2);
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(PlayerInfo::ME->pid(), player);
  EXPECT_EQ(MainStats::ME->coins(), before - 40);
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 0);
}

TEST_F(StartupTest, TheLogNeverShowsWhoseDeviceThisIs) {
  start();
  std::string said;
  Utils::REMOTE_LOG().listen({game.get(), [&](const std::string& line) { said += line + "\n"; }});
  Utils::activateRemoteLog();
  ASSERT_TRUE(opens());
  Utils::logError(MorveskError("trouble"), false);
  EXPECT_NE(said.find("trouble"), std::string::npos);
  for (const char* key : {"hardwareId", "mid"}) {
    auto id = Utils::props().asString(key);
    ASSERT_GT(id.size(), 5u) << key;
    EXPECT_EQ(said.find(id), std::string::npos) << key;
  }
}

TEST_F(StartupTest, AgreesWithTheHostToTheCoin) {
  start();
  ASSERT_TRUE(opens());
  int player = PlayerInfo::ME->pid();
  auto books = [&] {
    auto held = local.server.hold();
    return local.players.record(player).coins;
  };
  local.server.faults.delay(30);
  local.server.faults.some(Fault::LATE, 0.5);  // answers overtake each other
  for (int i = 1; i <= 60; ++i) {
    MainStats::ME->add(StatsMoney::makeCoins(-i % 7), &StatsAction::ADMIN_GIFT, 1, i % 2);
    if (i % 10 == 0) {
      auto held = local.server.hold();
      local.players.bonusTime(player, 1);  // the free coins are due
      held.unlock();
      VarloContext::ME->loginDataSource->send(std::make_shared<SinglesBonusCollect>());
    }
    runUntil([] { return false; }, 0.1);
  }
  local.server.faults.none();
  runUntil([] { return !platform::Http::ME->busy(); }, 20);
  EXPECT_GT(books(), 1000) << "the free coins came";
  EXPECT_EQ(MainStats::ME->coins(), books());
}

TEST_F(StartupTest, TheAnnouncerIsHeard) {
  start();
  ASSERT_TRUE(opens());
  platform::Ref<platform::SoundChannel> line;
  auto speaks = [&] {
    VarloSounds::ME->playVoice(
        "bingo_prize_CLASS", {game.get(), [&](const platform::Ref<platform::SoundChannel>& c) { line = c; }});
    return line && line->sounding();
  };
  EXPECT_TRUE(runUntil(speaks, 10));
}

TEST_F(StartupTest, SaysWhatIsWrongAndGoesOnWhenThePlayerTriesAgain) {
  std::string pack = fileOf(PACKS + "zavi.zip");
  std::string base = fileOf(PACKS + "_base.zip");
  std::string damaged = pack;
  for (std::size_t i = damaged.size() / 2; i < damaged.size() / 2 + 5000; ++i) damaged[i] = 'x';
  const std::pair<const char*, std::function<void()>> faults[] = {
      {"nobody answers", [&] { local.server.faults.some(Fault::REJECTED, 1); }},
      {"every answer is cut off", [&] { local.server.faults.some(Fault::CUT, 1); }},
      {"maintenance", [&] { local.maintenance(true); }},
      {"no base pack", [&] { spoil(PACKS + "_base.zip", "", 404); }},
      {"half of the base pack", [&] { spoil(PACKS + "_base.zip", base.substr(0, base.size() / 2)); }},
      {"a damaged room", [&] { spoil(PACKS + "zavi.zip", damaged); }},
      {"a page instead of the room", [&] { spoil(PACKS + "zavi.zip", "<!DOCTYPE HTML PUBLIC>"); }},
      {"pictures that are none",
       [&] {
         Zip zip;
         for (auto* name : {"zavi0", "zavi1", "zavi2"}) {
           zip.add("zavi/" + std::string(name) + "_M1.xml", "<atlas/>")
               .add("zavi/" + std::string(name) + "_M1_E.atf", "?");
         }
         spoil(PACKS + "zavi.zip", zip.text());
       }},
      {"a room without its pictures",
       [&] { spoil(PACKS + "zavi.zip", Zip().add("zavi/readme", "").text()); }},
      {"no place on the disk", [&] { std::ofstream(disk() / "caches") << "in the way"; }},
  };
  start();  // the player and the sounds are known, so that only the fault at hand matters
  ASSERT_TRUE(opens());
  for (const auto& [name, breakSomething] : faults) {
    SCOPED_TRACE(name);
    stop();
    fs::remove_all(disk() / "caches");
    fs::remove(disk() / "csv.info");
    spoilt_ = true;
    breakSomething();
    restart();
    ASSERT_TRUE(runUntil([&] { return offersRetry(); }));
    EXPECT_FALSE(game->opened());
    if (name == std::string("a damaged room")) picture("retry");
    heal();
    if (fs::is_regular_file(disk() / "caches")) fs::remove(disk() / "caches");
    while (platform::Dialogs::ME->current()) {
      platform::Dialogs::ME->choose(0);
      step(0.1);
    }
    if (offersRetry()) pressRetry();
    ASSERT_TRUE(opens());
    restart();
    ASSERT_TRUE(opens());
  }
}

TEST_F(StartupTest, RenewsThePackOfADamagedFile) {
  start();
  ASSERT_TRUE(opens());
  for (std::string file : {"_base/commons/main0_M1_E.atf", "_base/commons/Rumpelstiltskin_30_M1.fnt",
                           "zavi/zavi0_M1.xml", "zavi/SourceSansProBlack_40_M1_0.png"}) {
    for (bool missing : {true, false}) {
      SCOPED_TRACE(file);
      stop();
      fs::remove(disk() / "caches/m1x1" / file);
      if (!missing) std::ofstream(disk() / "caches/m1x1" / file) << "damaged";
      restart();
      ASSERT_TRUE(opens());
      EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 1);
    }
  }
}

TEST_F(StartupTest, BuildsTheRoomAnewAfterMaintenance) {
  start();
  ASSERT_TRUE(opens());
  step(0.1);
  auto* first = Main::ME->primary().get();
  ErrorDto::MAINTENANCE.dispatch();
  step();
  ASSERT_TRUE(platform::Dialogs::ME->current());
  platform::Dialogs::ME->choose(0);
  EXPECT_TRUE(runUntil([&] { return Main::ME->primary() && Main::ME->primary().get() != first; }));
  step(0.1);
  picture("room_anew");
  EXPECT_COLOR(0xFCE4A9, pixel(200, 950));
}

TEST_F(StartupTest, TheBackKeyAsksBeforeItEndsTheGame) {
  start();
  ASSERT_TRUE(opens());
  key(platform::App::BACK);
  step();
  const auto* question = platform::Dialogs::ME->current();
  ASSERT_TRUE(question);
  EXPECT_EQ(question->body, "Are you sure you want to quit?");
}

TEST_F(StartupTest, BearsWhatItCanDoWithout) {
  const std::pair<const char*, std::function<void()>> faults[] = {
      {"no number of the content",
       [&] { spoil("/mobile/singles/zavi/android/v21.03/version.txt", "", 404); }},
      {"late answers",
       [&] {
         local.server.faults.delay(30);
         local.server.faults.some(Fault::LATE, 1);
       }},
      {"every answer twice", [&] { local.server.faults.some(Fault::TWICE, 1); }},
      {"no sounds", [&] { spoil("/mobile/commons/zavi/_snds.zip", "", 404); }},
      {"no place for sounds",
       [&] {
         mob::ContentRecord::ME->invalidate("zavi/_snds");
         mob::ContentRecord::ME->invalidate("zavi/en_US");
         fs::remove_all(disk() / "sounds");
         std::ofstream(disk() / "sounds") << "in the way";
       }},
  };
  for (const auto& [name, breakSomething] : faults) {
    SCOPED_TRACE(name);
    spoilt_ = true;
    breakSomething();
    restart();
    EXPECT_TRUE(opens());
    heal();
  }
}

TEST_F(StartupTest, FetchesThePacksAgainAfterAnEndInTheirMiddle) {
  start();
  ASSERT_TRUE(runUntil([&] { return fs::exists(disk() / "caches/m1x1/_base"); }));
  restart();
  ASSERT_TRUE(runUntil([&] { return fs::exists(disk() / "caches/m1x1/zavi"); }));
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 2);
}

TEST_F(StartupTest, FetchesNewContentOnce) {
  start();
  ASSERT_TRUE(opens());
  for (int expected : {2, 0}) {
    if (expected) local.publishContent();
    restart();
    ASSERT_TRUE(opens());
    EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, expected);
  }
  local.server.faults.some(Fault::REJECTED, 1);  // without the network the content that is here is good
  restart();
  EXPECT_TRUE(runUntil([&] { return offersRetry(); }));
  heal();
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 0);
}

TEST_F(StartupTest, LetsNoArchiveWriteOutsideOfItsFolder) {
  start();
  ASSERT_TRUE(opens());
  auto everything = [&] {
    std::set<std::string> files;
    for (const auto& entry : fs::recursive_directory_iterator(disk())) {
      auto name = fs::relative(entry.path(), disk()).string();
      if (!name.starts_with("caches/m1x1/zavi") && !name.starts_with("store")) files.insert(name);
    }
    return files;
  };
  auto before = everything();
  for (std::string name :
       {"../evil", "zavi/../../evil", "/tmp/evil", "_base/evil", "evil", "zavi\\..\\evil"}) {
    SCOPED_TRACE(name);
    mob::ContentRecord::ME->invalidate("zavi");
    spoilt_ = true;
    spoil(PACKS + "zavi.zip", Zip().add("zavi/good", "1").add(name, "2").text());
    std::optional<bool> success;
    mob::CompressedCacheManager::ME->load("zavi", {game.get(), [&](bool result) { success = result; }});
    ASSERT_TRUE(runUntil([&] { return success.has_value(); }));
    EXPECT_FALSE(*success);
    EXPECT_FALSE(mob::ContentRecord::ME->isValid("zavi"));
  }
  EXPECT_EQ(everything(), before);
}
