#include <fstream>

#include "domain/context/context.h"
#include "domain/context/platform_services.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"
#include "domain/store/products.h"
#include "engine/data/protocol.h"
#include "mob/loaders/chunk_loader.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/content_record.h"
#include "mob/loaders/loader_manager.h"
#include "platform/device/dialogs.h"
#include "platform/texture/bitmap.h"
#include "platform/zip/unpack.h"
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "support/files.h"
#include "support/zip.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/program.h"
#include "varlo/sounds/varlo_sounds.h"
#include "view/assets/assets.h"

using namespace varlo;
using host::Fault;
namespace fs = std::filesystem;

namespace {

const std::string PACKS = "/mobile/singles/zavi/android/v21.03/m1x1/";
const std::string EFFECTS = "/mobile/commons/zavi/_snds.zip";

class StartupTest : public ProgramTest {
 public:
  using ProgramTest::disk;
  using ProgramTest::local;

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
      return host::Server::Page{fileOf(path), "application/zip"};
    });
  }
  void heal() {
    auto held = local.server.hold();
    spoilt_ = false;
    local.server.gateway.edit({});
    held.unlock();
    local.server.faults.none();
    local.maintenance(false);
  }

  /// The same with the true archive, in which all files of one ending have another content.
  void spoilFiles(const std::string& path, std::string_view ending, const std::string& content) {
    auto archive = readFile(STATIC + path);
    ByteView rest = archive;
    Zip zip;
    unpack([&] { return std::exchange(rest, {}); }, {},
           [&](ArchiveEntry& entry) {
             zip.add(entry.name, entry.name.ends_with(ending) ? content : std::string(textOf(entry.content)));
             return true;
           });
    spoil(path, zip.text());
  }
  /// The welcome comes, with a player's record that has been through the function's hands.
  void spoilPlayer(std::function<void(Value::List& answers, host::Message& player)> change) {
    auto held = local.server.hold();
    local.server.gateway.edit([change](const host::Request& request, host::Reply& reply) {
      if (request.message->alias() == "sinh")
        change(reply.objects, *reply.objects[0].object<host::Message>());
    });
  }

  static std::string fileOf(const std::string& path) { return std::string(textOf(readFile(STATIC + path))); }

  bool spoilt_ = true;
};

/// What goes wrong at the first start of the program.
struct Trouble {
  const char* name;
  void (*make)(StartupTest&);
};
void PrintTo(const Trouble& trouble, std::ostream* out) { *out << trouble.name; }

class TroubledStart : public StartupTest, public testing::WithParamInterface<Trouble> {
 protected:
  bool isAbout(const char* name) const { return GetParam().name == std::string(name); }
  /// All is well again, also on the disk.
  void mend() {
    heal();
    for (const auto& place : {disk(), disk() / "caches", disk() / "sounds"}) {
      if (fs::is_regular_file(place)) fs::remove(place);
    }
    if (fs::is_directory(disk() / "csv.info")) fs::remove(disk() / "csv.info");
  }
  /// Answers how many there were.
  int closeDialogs() {
    int count = 0;
    while (const auto* told = Dialogs::ME->current()) {
      EXPECT_EQ((told->title + told->body).find("A0?"), std::string::npos) << "a text that came too late";
      ++count;
      Dialogs::ME->choose(0);
      step(0.1);
    }
    return count;
  }
};
class SeriousTrouble : public TroubledStart {};
class SmallTrouble : public TroubledStart {};
class HeldStart : public StartupTest, public testing::WithParamInterface<const char*> {};
class KilledStart : public StartupTest, public testing::WithParamInterface<const char*> {};

}  // namespace

TEST_F(StartupTest, EndsInTheRoomAndFindsTheSamePlayerAgain) {
  start();
  step(0.1);
  picture("splash");
  ASSERT_TRUE(opens());
  step(0.2);
  picture("room_scenery");
  int player = PlayerInfo::ME->pid();
  EXPECT_EQ(MainStats::ME->coins(), books(player).coins);
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 2);
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(PlayerInfo::ME->pid(), player);
  EXPECT_EQ(MainStats::ME->coins(), books(player).coins);
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 0);
}

TEST_F(StartupTest, SaysThatSoundsDoNotComeAndFetchesThemWhenAsked) {
  spoil(EFFECTS, "", 404);
  start();
  ASSERT_TRUE(runUntil([&] { return offersRetry(); }));
  heal();
  double before = clock().seconds;
  pressRetry();
  ASSERT_TRUE(opens());
  EXPECT_LT(clock().seconds - before, ChunkLoader::NOTIFY_PROBLEM_DELAY);
  EXPECT_TRUE(ContentRecord::ME->isValid("zavi/_snds"));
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

TEST_F(StartupTest, EffectsAndTheAnnouncerAreHeard) {
  auto own = disk();
  Folders::ME->storage =
      own / "glen_x female";  // the player's folder may be called like a language or a voice
  start();
  ASSERT_TRUE(opens());
  Ref<SoundChannel> heard;
  Callback<const Ref<SoundChannel>&> started{game.get(),
                                             [&](const Ref<SoundChannel>& channel) { heard = channel; }};
  auto sounds = [&](auto play) {
    heard = nullptr;
    return runUntil([&] { return play(), heard && heard->sounding(); }, 10);
  };
  EXPECT_TRUE(sounds([&] { VarloSounds::ME->playFx("bet1", started); }));
  EXPECT_TRUE(sounds([&] { VarloSounds::ME->playVoice("bingo_prize_CLASS", started); }));
  Folders::ME->storage = own;
}

TEST_F(StartupTest, WhatTheStartCannotDoWithoutIsAskedForAgain) {
  std::map<std::string, int> asked{{"sinh", 0}, {"stu", 0}};  // the greeting and the products
  auto held = local.server.hold();
  local.server.gateway.watch([&](const host::Request& request, host::Reply&) {
    auto question = asked.find(std::string(request.message->alias()));
    if (question != asked.end() && ++question->second == 1) throw Error("the server has a bad moment");
  });
  held.unlock();
  start();
  EXPECT_TRUE(opens());
  EXPECT_TRUE(runUntil([] { return bool(Products::ME); }, 10));
  held.lock();
  local.server.gateway.watch({});
  for (const auto& [question, times] : asked) EXPECT_EQ(times, 2) << question;
}

TEST_F(StartupTest, ARoomThatCannotBeBuiltOffersAnotherTry) {
  struct Provider : ZaviSinglesProvider {
    Ref<View> createView() const override {
      if (std::exchange(broken, false)) throw MorveskError("no room");
      return ZaviSinglesProvider::createView();
    }
    mutable bool broken = true;
  };
  start(make<Provider>());
  ASSERT_TRUE(runUntil([&] { return offersRetry(); }));
  EXPECT_FALSE(game->opened());
  pressRetry();
  EXPECT_TRUE(opens());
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

TEST_F(StartupTest, AnotherScreenFetchesItsOwnPictures) {
  start();
  ASSERT_TRUE(opens());
  stop();
  fs::rename(disk() / "caches/m1x1", disk() / "caches/m3x3");
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 2);
  EXPECT_TRUE(fs::is_empty(disk() / "caches/m3x3"));
}

TEST_F(StartupTest, LoadsSideBySideLeaveEachOtherAlone) {
  start();
  ASSERT_TRUE(opens());
  std::string ended;
  auto& loader = *LoaderManager::ME;
  auto load = [&](const char* key) {
    CommonMobAssetsManager::ME->getAssets(key)->dispose();
    loader.loadAssets({key}, {game.get(), [&ended, key](bool success) {
                                ended += std::string(key) + (success ? "+ " : "- ");
                              }});
  };
  fs::remove(disk() / "caches/m1x1/zavi/zavi0_M1.xml");
  load("Zavi");
  load("Singles");
  EXPECT_TRUE(runUntil([&] { return ended.size() > 10; }, 10));
  EXPECT_NE(ended.find("Zavi-"), ended.npos) << ended;
  EXPECT_NE(ended.find("Singles+"), ended.npos) << ended;
}

TEST_F(StartupTest, BuildsTheRoomAnewAfterMaintenance) {
  start();
  ASSERT_TRUE(opens());
  step(0.1);
  Weak<DisplayObject> first = Main::ME->primary();
  auto beach = pixel(200, 900);
  ErrorDto::MAINTENANCE.dispatch();
  step();
  ASSERT_TRUE(Dialogs::ME->current());
  Dialogs::ME->choose(0);
  EXPECT_TRUE(runUntil([&] { return Main::ME->primary() && Main::ME->primary().get() != first.get(); }));
  step(0.1);
  picture("room_anew");
  EXPECT_COLOR(beach, pixel(200, 900));
}

TEST_F(StartupTest, ARoomThatDoesNotComeBackOffersAnotherTry) {
  start();
  ASSERT_TRUE(opens());
  ContentRecord::ME->invalidate("zavi");
  spoil(PACKS + "zavi.zip", "", 500);
  VarloContext::ME->platformServices()->killApp(true);
  ASSERT_TRUE(runUntil([] { return Dialogs::ME->current(); }));
  EXPECT_FALSE(Main::ME->primary());
  heal();
  Dialogs::ME->choose(0);
  EXPECT_TRUE(runUntil([] { return Main::ME->primary() != nullptr; }));
  EXPECT_FALSE(Dialogs::ME->current());
}

TEST_F(StartupTest, TheBackKeyAsksBeforeItEndsTheGame) {
  start();
  ASSERT_TRUE(opens());
  key(App::BACK);
  step();
  const auto* question = Dialogs::ME->current();
  ASSERT_TRUE(question);
  EXPECT_EQ(question->body, "Are you sure you want to quit?");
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

  // of new content, too, each pack comes once, however often the player has to try for the other one
  local.publishContent();
  spoilt_ = true;
  spoil(PACKS + "zavi.zip", "", 500);
  restart();
  ASSERT_TRUE(runUntil([&] { return offersRetry(); }));
  EXPECT_TRUE(ContentRecord::ME->isValid("_base"));
  int before = MorveskStats::ME->zipFilesDownloaded;
  heal();
  pressRetry();
  ASSERT_TRUE(opens());
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, before + 1);

  local.server.faults.some(Fault::REJECTED, 1);  // without the network the content that is here is good
  restart();
  EXPECT_TRUE(runUntil([&] { return offersRetry(); }));
  heal();
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 0);
}

TEST_F(StartupTest, APackThatAnotherOvertakesSaysSo) {
  start();
  ASSERT_TRUE(opens());
  std::string heard;
  std::function<void(std::string)> load = [&](std::string name) {
    ContentRecord::ME->invalidate("zavi");
    CompressedCacheManager::ME->load("zavi", {game.get(), [&heard, &load, name](bool success) {
                                                heard += name + (success ? " came " : " gone ");
                                                if (name == "first") load("again");
                                              }});
  };
  load("first");
  load("second");
  EXPECT_TRUE(runUntil([&] { return heard == "first gone second gone again came "; })) << heard;
}

TEST_F(StartupTest, WhatGoesWrongAtTheVeryEndHarmsNobody) {
  start();
  ASSERT_TRUE(opens());
  stop();
  Utils::logError(MorveskError("too late"), false);
  EXPECT_TRUE(Utils::loggerImpl());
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
    ContentRecord::ME->invalidate("zavi");
    spoilt_ = true;
    spoil(PACKS + "zavi.zip", Zip().add("zavi/good", "1").add(name, "2").text());
    std::optional<bool> success;
    CompressedCacheManager::ME->load("zavi", {game.get(), [&](bool result) { success = result; }});
    ASSERT_TRUE(runUntil([&] { return success.has_value(); }));
    EXPECT_FALSE(*success);
    EXPECT_FALSE(ContentRecord::ME->isValid("zavi"));
  }
  EXPECT_EQ(everything(), before);
}

TEST_P(SeriousTrouble, IsToldAndOverWhenThePlayerTriesAgain) {
  GetParam().make(*this);
  start();
  ASSERT_TRUE(runUntil([&] { return offersRetry(); }));
  EXPECT_FALSE(game->opened());
  if (isAbout("a damaged room")) picture("retry");
  mend();
  closeDialogs();
  ASSERT_TRUE(runUntil([&] {
    if (offersRetry()) pressRetry();
    return game->opened();
  }));
  restart();
  ASSERT_TRUE(opens());
}

INSTANTIATE_TEST_SUITE_P(
    , SeriousTrouble,
    testing::ValuesIn<Trouble>({
        {"nobody answers", [](auto& t) { t.local.server.faults.some(Fault::REJECTED, 1); }},
        {"every answer is cut off", [](auto& t) { t.local.server.faults.some(Fault::CUT, 1); }},
        {"maintenance", [](auto& t) { t.local.maintenance(true); }},
        {"no base pack", [](auto& t) { t.spoil(PACKS + "_base.zip", "", 404); }},
        {"half of the base pack",
         [](auto& t) {
           std::string pack = t.fileOf(PACKS + "_base.zip");
           t.spoil(PACKS + "_base.zip", pack.substr(0, pack.size() / 2));
         }},
        {"a damaged room",
         [](auto& t) {
           std::string pack = t.fileOf(PACKS + "zavi.zip");
           t.spoil(PACKS + "zavi.zip", pack.replace(pack.size() / 2, 5000, 5000, 'x'));
         }},
        {"a page instead of the room",
         [](auto& t) { t.spoil(PACKS + "zavi.zip", "<!DOCTYPE HTML PUBLIC>"); }},
        {"pictures that are none",
         [](auto& t) {
           Zip zip;
           for (auto* name : {"zavi0", "zavi1", "zavi2"}) {
             zip.add("zavi/" + std::string(name) + "_M1.xml", "<atlas/>")
                 .add("zavi/" + std::string(name) + "_M1_E.atf", "?");
           }
           t.spoil(PACKS + "zavi.zip", zip.text());
         }},
        {"a room without its pictures",
         [](auto& t) { t.spoil(PACKS + "zavi.zip", Zip().add("zavi/readme", "").text()); }},
        {"a room of empty atlases", [](auto& t) { t.spoilFiles(PACKS + "zavi.zip", ".xml", "<atlas/>"); }},
        {"a base of empty atlases", [](auto& t) { t.spoilFiles(PACKS + "_base.zip", ".xml", "<atlas/>"); }},
        {"pictures that are too large together",
         [](auto& t) {
           auto picture = Bitmap(2048, 1024, true, 0).encodePng();
           t.spoilFiles(PACKS + "_base.zip", ".atf", std::string(textOf(picture)));
         }},
        {"an archive without effects", [](auto& t) { t.spoil(EFFECTS, Zip().text()); }},
        {"effects of no length", [](auto& t) { t.spoilFiles(EFFECTS, ".mp3", ""); }},
        {"a welcome without a player",
         [](auto& t) { t.spoilPlayer([](auto& answers, auto&) { answers.erase(answers.begin()); }); }},
        {"a welcome for player 0",
         [](auto& t) { t.spoilPlayer([](auto&, auto& player) { player["pid"] = 0; }); }},
        {"a welcome without money",
         [](auto& t) { t.spoilPlayer([](auto&, auto& player) { player["stats"] = nullptr; }); }},
        {"no place for the packs", [](auto& t) { std::ofstream(t.disk() / "caches") << "in the way"; }},
        {"no place at all",
         [](auto& t) {
           fs::remove_all(t.disk());
           std::ofstream(t.disk()) << "in the way";
         }},
    }));

TEST_P(SmallTrouble, KeepsNobodyFromPlaying) {
  if (isAbout("no effects") || isAbout("no place for sounds")) missingContent.allow(Missing::SOUND, {"*"});
  GetParam().make(*this);
  start();
  ASSERT_TRUE(opens());
  EXPECT_EQ(closeDialogs(), isAbout("no place for sounds")) << "one warning, not one for each file";
  mend();
  restart();
  ASSERT_TRUE(opens());
  for (auto* content : {"_base", "zavi", "zavi/_snds", "zavi/en_US"}) {
    EXPECT_TRUE(ContentRecord::ME->isValid(content)) << content;
  }
}

const std::string VERSION = "/mobile/singles/zavi/android/v21.03/version.txt";

INSTANTIATE_TEST_SUITE_P(
    , SmallTrouble,
    testing::ValuesIn<Trouble>({
        {"no number of the content", [](auto& t) { t.spoil(VERSION, "", 404); }},
        {"a page instead of the number", [](auto& t) { t.spoil(VERSION, "<!DOCTYPE HTML PUBLIC>"); }},
        {"late answers",
         [](auto& t) {
           t.local.server.faults.delay(30);
           t.local.server.faults.some(Fault::LATE, 1);
         }},
        {"every answer twice", [](auto& t) { t.local.server.faults.some(Fault::TWICE, 1); }},
        {"no effects", [](auto& t) { t.spoil(EFFECTS, "", 404); }},
        {"no place for sounds", [](auto& t) { std::ofstream(t.disk() / "sounds") << "in the way"; }},
        {"a damaged record of the content",
         [](auto& t) { std::ofstream(t.disk() / "csv.info") << "%%=&&zavi"; }},
        {"no place for the record", [](auto& t) { fs::create_directory(t.disk() / "csv.info"); }},
    }));

TEST_P(HeldStart, SaysSoWithinFifteenSecondsAndCanBeTriedAgain) {
  auto& faults = local.server.faults;
  faults.only(GetParam());
  faults.delay(600'000);
  faults.some(Fault::LATE, 1);
  start();
  ASSERT_TRUE(runUntil([&] { return faults.drawn() > 0; }));
  double asked = clock().seconds;
  bool ofTheContent = std::string_view(GetParam()).ends_with(".zip");
  ASSERT_TRUE(runUntil(
      [&] { return ofTheContent ? PlayerInfo::ME->pid() != 0 : ContentRecord::ME->isValid("zavi/en_US"); }));
  step(std::max(asked + 14.5 - clock().seconds, 0.1));
  ASSERT_TRUE(offersRetry());
  heal();
  pressRetry();
  ASSERT_TRUE(opens());

  auto session = PlayerInfo::ME->sessionId;
  faults.release();
  runUntil([] { return !Http::ME->busy(); });
  EXPECT_EQ(PlayerInfo::ME->sessionId, session) << "the answer to the greeting that was given up";
}

INSTANTIATE_TEST_SUITE_P(At, HeldStart,
                         testing::Values("hello.echo", "/amf", "_base.zip", "_snds.zip", "zavi.zip"));

TEST_F(StartupTest, GoesOnWithoutTheNumberOfTheContentWhenThatIsHeldBack) {
  auto& faults = local.server.faults;
  faults.only("version.txt");
  faults.delay(600'000);
  faults.some(Fault::LATE, 1);
  start();
  ASSERT_TRUE(runUntil([&] { return faults.drawn() > 0 && PlayerInfo::ME->pid() != 0; }));
  step(4.1);
  EXPECT_GT(MorveskStats::ME->zipFilesDownloaded, 0);
  EXPECT_TRUE(opens());
}

TEST_P(KilledStart, GoesOnWhereItWas) {
  start();
  ASSERT_TRUE(runUntil([&] { return fs::exists(disk() / GetParam()); }));
  restart();
  ASSERT_TRUE(opens());
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 0);
}

INSTANTIATE_TEST_SUITE_P(AtTheFirst, KilledStart,
                         testing::Values("csv.info", "caches/m1x1/_base", "caches/m1x1/_base/singles",
                                         "sounds/zavi/_snds", "caches/m1x1/zavi", "sounds/zavi/en_US"));
