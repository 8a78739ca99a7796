/*
 * Starts the program against a local server, harms one thing at a time, and checks that the player
 * still reaches the room or is offered another try. A test usually calls start() and waits in
 * opens() for the room; stop() and restart() leave what is on disk() in place, so a second start
 * shows what the first one has kept. Spoiled answers are ended with heal() or mend() before the
 * retry that should succeed. The count of downloaded packs begins anew with each start, so it
 * tells whether content was fetched or found on the device.
 */
#include <fstream>
#include <optional>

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
#include "qorbin/log/utils.h"
#include "qorbin/properties.h"
#include "support/device.h"
#include "support/zip.h"
#include "varlo/navigation/layers/main.h"
#include "varlo/person.h"
#include "varlo/program.h"
#include "varlo/sounds/varlo_sounds.h"
#include "varlo/troubles.h"
#include "view/assets/assets.h"

using namespace varlo;
using host::Fault;
namespace fs = std::filesystem;

namespace {

// Each test gets a new fixture, so a screen or a spoiled answer that one test sets does not reach
// the next through these members.
class StartupTest : public ProgramTest {
 protected:
  using ProgramTest::start;
  // The screen has to be opened before the base class starts the program. The using-declaration
  // above keeps the base's overload that takes a provider visible; this override would otherwise
  // hide it from the test that starts with a broken room.
  void start() override {
    if (otherScreen) App::open({.screen = *otherScreen, .headless = true});
    ProgramTest::start();
  }
  /// The screen on which the program starts next, when it is not the same as before.
  std::optional<platform::Screen> otherScreen;

  /// Whether the loading picture says that something is wrong, and offers to try again.
  bool offersRetry() const {
    // No loading picture and a hidden one both count as no offer. The offer is taken to be the
    // picture's last child, so a child added after it would mislead the tests that wait here.
    auto* splash = game->loader();
    return splash && splash->visible() && splash->children().back()->visible();
  }
  // Taps a fixed point and does not look whether the offer is there, so callers wait for
  // offersRetry() first.
  void pressRetry() { tap(384, 820); }

  Saboteur saboteur{local, "/mobile/singles/zavi/android/v21.03/"};
};

// Runs a test once for each trouble in a list. The two empty classes below exist so that serious
// and small troubles can have different tests and different lists.
class TroubledStart : public StartupTest, public testing::WithParamInterface<Trouble> {
 protected:
  // Compares the text and not the pointers. A trouble that is renamed in its list quietly loses
  // the special treatment that a test gives it by this name.
  bool isAbout(const char* name) const { return GetParam().name == std::string(name); }
  /// Closes all dialogs. Returns how many there were.
  int closeDialogs() {
    int count = 0;
    // Asks for the current dialog again on each pass, because choosing an answer ends the one that
    // `told` points to. The short step gives a dialog that waits behind it the time to appear and
    // be counted.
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
// The parameter is a part of the name of the request that is held back.
class HeldStart : public StartupTest, public testing::WithParamInterface<const char*> {};
// The parameter is a path below disk(). The program is restarted as soon as that path exists.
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
  // The first start has an empty device and fetches two packs, the base and the room. The restart
  // below must find both on the device and fetch none.
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 2);
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(PlayerInfo::ME->pid(), player);
  EXPECT_EQ(MainStats::ME->coins(), books(player).coins);
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 0);
}

TEST_F(StartupTest, SaysThatSoundsDoNotComeAndFetchesThemWhenAsked) {
  saboteur.spoil(saboteur.EFFECTS, "", 404);
  start();
  ASSERT_TRUE(runUntil([&] { return offersRetry(); }));
  saboteur.heal();
  // Taken after the wait for the offer, so that only the time from the press to the open room is
  // measured. The retry must get there before the delay after which the loader reports a problem.
  double before = clock().seconds;
  pressRetry();
  ASSERT_TRUE(opens());
  EXPECT_LT(clock().seconds - before, ChunkLoader::NOTIFY_PROBLEM_DELAY);
  EXPECT_TRUE(ContentRecord::ME->isValid("zavi/_snds"));
}

TEST_F(StartupTest, TheLogNeverShowsWhoseDeviceThisIs) {
  start();
  std::string said;
  // Listens before the remote log is activated, so that nothing said at the activation is missed.
  Utils::REMOTE_LOG().listen({game.get(), [&](const std::string& line) { said += line + "\n"; }});
  Utils::activateRemoteLog();
  ASSERT_TRUE(opens());
  // Proves that the listener hears the log at all. With an empty log the searches for the ids
  // below would succeed without showing anything.
  Utils::logError(MorveskError("trouble"), false);
  EXPECT_NE(said.find("trouble"), std::string::npos);
  for (const char* key : {"hardwareId", "mid"}) {
    auto id = Utils::props().asString(key);
    // An empty id would be found in any text, and a very short one could turn up by chance.
    ASSERT_GT(id.size(), 5u) << key;
    EXPECT_EQ(said.find(id), std::string::npos) << key;
  }
}

TEST_F(StartupTest, EffectsAndTheAnnouncerAreHeard) {
  auto own = disk();
  // Here, the program's own folder has "female" in its name. Effects must still not be taken for a woman's
  // voice.
  Folders::ME->storage = own / "glen_x female";
  start();
  ASSERT_TRUE(opens());
  Ref<SoundChannel> heard;
  Callback<const Ref<SoundChannel>&> started{game.get(),
                                             [&](const Ref<SoundChannel>& channel) { heard = channel; }};
  // Calls `play` again at each check until a channel sounds, so a sound that is not ready at the
  // first call gets further chances. `heard` is cleared first, or the channel of the previous
  // sound could count for this one.
  auto sounds = [&](auto play) {
    heard = nullptr;
    return runUntil([&] { return play(), heard && heard->sounding(); }, 10);
  };
  EXPECT_TRUE(sounds([&] { VarloSounds::ME->playFx("bet1", started); }));
  EXPECT_TRUE(sounds([&] { VarloSounds::ME->playVoice("bingo_prize_CLASS", started); }));
  Folders::ME->storage = own;
}

TEST_F(StartupTest, WhatTheStartCannotDoWithoutIsAskedForAgain) {
  // how often the greeting and the products were requested
  std::map<std::string, int> asked{{"sinh", 0}, {"stu", 0}};
  // The server is held while the watcher is put in, and must be let go before the start, which
  // needs its answers.
  auto held = local.server.hold();
  local.server.gateway.watch([&](const host::Request& request, host::Reply&) {
    // Other requests are not in the map and pass untouched. The first request of each kind fails
    // and the second is answered, which is why both counts must end at 2.
    auto question = asked.find(std::string(request.message->alias()));
    if (question != asked.end() && ++question->second == 1) throw Error("the server has a bad moment");
  });
  held.unlock();
  start();
  // EXPECT and not ASSERT, because leaving the test here would skip the removal of the watcher,
  // which refers to the local map.
  EXPECT_TRUE(opens());
  EXPECT_TRUE(runUntil([] { return bool(Products::ME); }, 10));
  held.lock();
  local.server.gateway.watch({});
  for (const auto& [question, times] : asked) EXPECT_EQ(times, 2) << question;
}

TEST_F(StartupTest, ARoomThatCannotBeBuiltOffersAnotherTry) {
  // The first call of createView() throws and clears `broken`, so the second one builds the real
  // room. The flag is mutable because createView() is const.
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
  // Decodes each picture when it is loaded, as on a player's phone. The damage is only found by decoding.
  Texture::late = false;
  start();
  ASSERT_TRUE(opens());
  for (std::string file : {"_base/commons/main0_M1_E.atf", "_base/commons/Rumpelstiltskin_30_M1.fnt",
                           "zavi/zavi0_M1.xml", "zavi/SourceSansProBlack_40_M1_0.png"}) {
    // The damage is done between stop() and restart(), while the program is not running. Exactly
    // one download is expected each time: the pack with the damaged file is renewed and the other
    // one is kept. "overwritten" leaves a file of seven bytes, since the stream empties the file
    // when it opens it.
    for (std::string damage : {"missing", "cut", "overwritten"}) {
      SCOPED_TRACE(file + " is " + damage);
      stop();
      fs::path place = disk() / "caches/m1x1" / file;
      if (damage == "missing") fs::remove(place);
      if (damage == "cut") fs::resize_file(place, fs::file_size(place) / 2);
      if (damage == "overwritten") std::ofstream(place) << "damaged";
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
  // Makes the device look as if its pictures had been fetched for another scale. The next start
  // must fetch both packs for its own scale and empty the other folder, though not remove it,
  // because is_empty() throws for a path that does not exist.
  fs::rename(disk() / "caches/m1x1", disk() / "caches/m3x3");
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 2);
  EXPECT_TRUE(fs::is_empty(disk() / "caches/m3x3"));
}

TEST_F(StartupTest, KeepsThePicturesOfBothDisplays) {
  start();
  ASSERT_TRUE(opens());
  // The second entry goes back to the first display and the third to the large one again. Both
  // must cost no download, which shows that neither display's pictures push out the other's.
  for (auto [screen, downloads] : {std::pair{"1536x2048@264", 2}, {"768x1024", 0}, {"1536x2048@264", 0}}) {
    otherScreen = platform::Screen::parse(screen);
    restart();
    ASSERT_TRUE(opens());
    EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, downloads) << screen;
  }
}

TEST_F(StartupTest, LoadsSideBySideLeaveEachOtherAlone) {
  start();
  ASSERT_TRUE(opens());
  std::string ended;
  auto& loader = *LoaderManager::ME;
  auto load = [&](const char* key) {
    // Disposes the assets first, so that the loader has to read them from the device again.
    CommonMobAssetsManager::ME->getAssets(key)->dispose();
    loader.loadAssets({key}, {game.get(), [&ended, key](bool success) {
                                ended += std::string(key) + (success ? "+ " : "- ");
                              }});
  };
  // Takes one file away from the room's assets, so "Zavi" must fail while "Singles" still
  // succeeds.
  fs::remove(disk() / "caches/m1x1/zavi/zavi0_M1.xml");
  load("Zavi");
  load("Singles");
  // More than 10 characters means that both have ended: "Singles+ " alone has 9 and "Zavi- " has
  // 6, together 15.
  EXPECT_TRUE(runUntil([&] { return ended.size() > 10; }, 10));
  EXPECT_NE(ended.find("Zavi-"), ended.npos) << ended;
  EXPECT_NE(ended.find("Singles+"), ended.npos) << ended;
}

TEST_F(StartupTest, BuildsTheRoomAnewAfterMaintenance) {
  start();
  ASSERT_TRUE(opens());
  step(0.1);
  // A weak reference, so the test does not keep the old room alive. If the old room is gone, this
  // gives null and the comparison below still tells the new room from it.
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
  // Without this the room would be taken from the device, and the spoiled download would not be
  // noticed.
  ContentRecord::ME->invalidate("zavi");
  saboteur.spoil(saboteur.ROOM, "", 500);
  VarloContext::ME->platformServices()->killApp(true);
  ASSERT_TRUE(runUntil([] { return Dialogs::ME->current(); }));
  EXPECT_FALSE(Main::ME->primary());
  saboteur.heal();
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
  auto formerSound = [] { return File::storage("sounds/zavi/_snds/former.mp3"); };
  formerSound().write("no longer played");
  // The first pass publishes new content and expects both packs and the removal of the old sound.
  // The second publishes nothing and must download nothing.
  for (int expected : {2, 0}) {
    if (expected) local.publishContent();
    restart();
    ASSERT_TRUE(opens());
    EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, expected);
    EXPECT_FALSE(formerSound().exists()) << "the sounds are new, too";
  }

  // the pictures may come from a host with higher numbers
  ContentRecord::ME->renew(9e14);
  // Marks both packs as valid under the very high number. The restart must fetch them all the
  // same, so a number that merely differs from the host's has to count as out of date, even when
  // it is the higher one.
  for (auto* content : {"_base", "zavi"}) ContentRecord::ME->validate(content);
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 2);

  // If only the room's pack fails to load, the retry must not download the base pack again.
  local.publishContent();
  saboteur.spoil(saboteur.ROOM, "", 500);
  restart();
  ASSERT_TRUE(runUntil([&] { return offersRetry(); }));
  EXPECT_TRUE(ContentRecord::ME->isValid("_base"));
  // The program is not restarted before the retry, so the count goes on, and the retry may add
  // only the room's pack.
  int before = MorveskStats::ME->zipFilesDownloaded;
  saboteur.heal();
  pressRetry();
  ASSERT_TRUE(opens());
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, before + 1);

  // a start without the network must not make the content on the device invalid
  local.server.faults.some(Fault::REJECTED, 1);
  restart();
  EXPECT_TRUE(runUntil([&] { return offersRetry(); }));
  saboteur.heal();
  restart();
  ASSERT_TRUE(opens());
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 0);
}

TEST_F(StartupTest, APackThatAnotherOvertakesSaysSo) {
  start();
  ASSERT_TRUE(opens());
  std::string heard;
  // A std::function, because the lambda calls itself by name. The pack is invalidated before each
  // load, or a load could end at once with what is on the device.
  std::function<void(std::string)> load = [&](std::string name) {
    ContentRecord::ME->invalidate("zavi");
    CompressedCacheManager::ME->load("zavi", {game.get(), [&heard, &load, name](bool success) {
                                                heard += name + (success ? " came " : " gone ");
                                                if (name == "first") load("again");
                                              }});
  };
  load("first");
  CompressedCacheManager::ME->isValid("zavi", {game.get(), [&heard] { heard += "here "; }});
  load("second");
  // The second load overtakes the first, whose callback then starts "again", which overtakes the
  // second. The question from isValid() is not answered by either of the lost loads; it waits for
  // the last one and hears before that load's own callback.
  EXPECT_TRUE(runUntil([&] { return heard == "first gone second gone here again came "; })) << heard;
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
  // Lists the files outside of the room's own folder, which a load may change, and of the store's
  // records. Comparing this list before and after shows whether an archive has left anything
  // elsewhere.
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
    // Each archive also has a good entry. One bad name must make the whole load fail and leave the
    // pack invalid.
    saboteur.spoil(saboteur.ROOM, Zip().add("zavi/good", "1").add(name, "2").text());
    // Empty until the callback has come, so that a load that fails is not confused with one that
    // is still running.
    std::optional<bool> success;
    CompressedCacheManager::ME->load("zavi", {game.get(), [&](bool result) { success = result; }});
    ASSERT_TRUE(runUntil([&] { return success.has_value(); }));
    EXPECT_FALSE(*success);
    EXPECT_FALSE(ContentRecord::ME->isValid("zavi"));
  }
  EXPECT_EQ(everything(), before);
}

TEST_P(SeriousTrouble, IsToldAndOverWhenThePlayerTriesAgain) {
  GetParam().make(saboteur);
  start();
  ASSERT_TRUE(runUntil([&] { return offersRetry(); }));
  EXPECT_FALSE(game->opened());
  if (isAbout("a damaged room")) picture("retry");
  saboteur.mend();
  closeDialogs();
  // Presses as often as the offer comes back, because one retry need not be enough for every
  // trouble.
  ASSERT_TRUE(runUntil([&] {
    if (offersRetry()) pressRetry();
    return game->opened();
  }));
  restart();
  ASSERT_TRUE(opens());
}

INSTANTIATE_TEST_SUITE_P(, SeriousTrouble, testing::ValuesIn(SERIOUS_TROUBLES));
// These answers arrive intact but lack something in their content, so the start must look into the
// greeting and not only at whether it came.
INSTANTIATE_TEST_SUITE_P(
    OfTheWelcome, SeriousTrouble,
    testing::ValuesIn<Trouble>({
        {"no player", [](auto& t) { t.spoilWelcome("sinh", [](auto& all) { all.erase(all.begin()); }); }},
        {"player 0",
         [](auto& t) { t.spoilWelcome("sinh", [](auto& all) { Person::of(all[0])["pid"] = 0; }); }},
        {"no money",
         [](auto& t) { t.spoilWelcome("sinh", [](auto& all) { Person::of(all[0])["stats"] = nullptr; }); }},
    }));

TEST_P(SmallTrouble, KeepsNobodyFromPlaying) {
  // Here the sounds are expected to be missing, so this is allowed before the start.
  if (isAbout("no effects") || isAbout("no place for sounds")) missingContent.allow(Missing::SOUND, {"*"});
  GetParam().make(saboteur);
  start();
  ASSERT_TRUE(opens());
  // The comparison turns into 1 or 0: one dialog when there is no place for sounds, none for the
  // other troubles.
  EXPECT_EQ(closeDialogs(), isAbout("no place for sounds")) << "one warning, not one for each file";
  saboteur.mend();
  restart();
  ASSERT_TRUE(opens());
  for (auto* content : {"_base", "zavi", "zavi/_snds", "zavi/en_US"}) {
    EXPECT_TRUE(ContentRecord::ME->isValid(content)) << content;
  }
}

INSTANTIATE_TEST_SUITE_P(, SmallTrouble, testing::ValuesIn(SMALL_TROUBLES));

TEST_P(HeldStart, SaysSoWithinFifteenSecondsAndCanBeTriedAgain) {
  auto& faults = local.server.faults;
  faults.only(GetParam());
  faults.delay(600'000);
  faults.some(Fault::LATE, 1);
  start();
  ASSERT_TRUE(runUntil([&] { return faults.drawn() > 0; }));
  double asked = clock().seconds;
  bool ofTheContent = std::string_view(GetParam()).ends_with(".zip");
  // Waits until the other half of the start is done: the greeting if a pack is held back, the
  // room's pack if the greeting is. After that, only the held request can be the reason for the
  // offer.
  ASSERT_TRUE(runUntil(
      [&] { return ofTheContent ? PlayerInfo::ME->pid() != 0 : ContentRecord::ME->isValid("zavi"); }));
  // Goes to 14.5 seconds after the request was caught. If that was at 2 and it is now 5, this
  // steps 11.5; if the time has passed already, it steps 0.1.
  step(std::max(asked + 14.5 - clock().seconds, 0.1));
  ASSERT_TRUE(offersRetry());
  saboteur.heal();
  pressRetry();
  ASSERT_TRUE(opens());

  // The retry has got its own session. The late answer to the first greeting is now let through,
  // and must not replace it.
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
  // A little more than four seconds after the greeting, the packs must be on their way without the
  // number.
  step(4.1);
  EXPECT_GT(MorveskStats::ME->zipFilesDownloaded, 0);
  EXPECT_TRUE(opens());
}

TEST_F(StartupTest, TheAnnouncerWaitsToHearHisLanguage) {
  DeviceLanguage language("pt-BR");
  auto& faults = local.server.faults;
  faults.only("hello.echo");
  faults.delay(600'000);
  faults.some(Fault::LATE, 1);
  start();
  ASSERT_TRUE(runUntil([&] { return faults.drawn() > 0 && ContentRecord::ME->isValid("zavi"); }));
  // The condition is never true, so this only lets time pass while the greeting is held back. A
  // language chosen in this time would be chosen too early.
  runUntil([] { return false; }, 3);
  faults.release();
  ASSERT_TRUE(opens());
  EXPECT_EQ(VarloSounds::ME->locale(), "PT_");
}

TEST_F(StartupTest, LostSoundsAreDownloadedAgain) {
  start();
  ASSERT_TRUE(opens());
  auto sound = [] { return disk() / "sounds/zavi/_snds/bet1.mp3"; };
  // An empty file counts as lost.
  auto isThere = [&] { return fs::exists(sound()) && fs::file_size(sound()) > 0; };
  ASSERT_TRUE(isThere());
  // The temporary stream empties the file and closes it at once.
  std::ofstream(sound(), std::ios::trunc);
  for (int starts = 0; starts < 2; ++starts) {  // the first one finds out
    restart();
    ASSERT_TRUE(opens());
  }
  EXPECT_TRUE(runUntil(isThere)) << "an empty file";

  fs::remove_all(disk() / "sounds");
  restart();
  ASSERT_TRUE(opens());
  EXPECT_TRUE(runUntil(isThere)) << "a lost folder";
}

TEST_P(KilledStart, GoesOnWhereItWas) {
  start();
  ASSERT_TRUE(runUntil([&] { return fs::exists(disk() / GetParam()); }));
  restart();
  ASSERT_TRUE(opens());
  restart();
  ASSERT_TRUE(opens());
  // The first restart has to complete what was interrupted, and this second one must find
  // everything on the device.
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 0);
}

INSTANTIATE_TEST_SUITE_P(AtTheFirst, KilledStart,
                         testing::Values("csv.info", "caches/m1x1/_base", "caches/m1x1/_base/singles",
                                         "sounds/zavi/_snds", "caches/m1x1/zavi", "sounds/zavi/en_US"));
