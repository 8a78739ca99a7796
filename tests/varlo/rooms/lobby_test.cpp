/*
 * Drives the whole app through taps, swipes and simulated time, and checks that the ways between
 * lobby and room lose no money, no round and no screen. A test goes in by enterRoom or a tap on
 * the room's tile and comes back by leaveRoom, the menu or a reload, then compares coins, locked
 * winnings and the screen that shows. HeldContent takes the place of the shared RoomContent so
 * that a test decides when loading ends and whether it succeeds. BingoRoom is a room without
 * content, and its count of visits shows when the navigator starts it.
 */
#include "domain/context/controller.h"
#include "domain/context/hud_services.h"
#include "domain/money/main_stats.h"
#include "domain/navigation/deep_link_invocation.h"
#include "mob/loaders/compressed_cache_manager.h"
#include "mob/loaders/content_record.h"
#include "mob/loaders/loader_manager.h"
#include "qorbin/text/text_utils.h"
#include "support/memory.h"
#include "varlo/app.h"
#include "varlo/components/mission_helper.h"
#include "varlo/features/collection/auto_collector.h"
#include "varlo/features/themes/tematic_controller.h"
#include "varlo/games/levels.h"
#include "varlo/hud/base/hud.h"
#include "varlo/hud/loaders/plovo_loading.h"
#include "varlo/navigation/room_content.h"
#include "varlo/rooms/lobby/room_tile.h"
#include "varlo/sounds/varlo_sounds.h"

using namespace varlo;

namespace {

class LobbyTest : public AppTest {
 protected:
  // Puts the plain content back even if a test stops at a failed assertion while HeldContent is in
  // use. Otherwise the next test would wait for a load that nobody finishes.
  ~LobbyTest() override { RoomContent::ME.use<RoomContent>(); }
};

/// Content that finishes loading when the test says so.
struct HeldContent : RoomContent {
  // Loads nothing yet, but keeps the request in arrive. The screen is held by reference, so it
  // must still exist when the test calls arrive. A second load replaces a request that is still
  // held.
  void load(PrimaryScreen& screen, Callback<bool> done) override {
    arrive = [this, &screen, done](bool whole) {
      if (whole) {
        // The qualified name calls the base version directly. A virtual call would land in this
        // override again and only store another request.
        RoomContent::load(screen, done);
      } else {
        done(false);
      }
    };
  }
  // The cast holds only between use<HeldContent>() and the return to the plain content.
  static HeldContent& get() { return static_cast<HeldContent&>(*ME); }
  // Empty until load has been called, and calling it while empty throws std::bad_function_call.
  std::function<void(bool)> arrive;
};

/// An empty room for tests. It opens at once, and counts how often it is entered.
struct BingoRoom : MorveskController {
  struct Idle : Engine {
    void initiate() override {}
    void dispose() override {}
  };
  struct Hall : View {
    void initiate() override {}
    // Keeps the component it hands out, because dispose and isDisposed work on page and need it to
    // be set.
    Ref<Object> createComponent() override { return page = make<Component>(); }
    void dispose() override { page->dispose(); }
    bool isDisposed() const override { return page->isDisposed(); }
    Ref<Component> page;
  };
  BingoRoom() : MorveskController(make<Idle>()) {}
  void startInner() override {}
  // Counts before it reports ready, so a test that sees the new count can still be ahead of the
  // end of the opening and has to wait for that separately.
  void start(Callback<> ready) override {
    ++visits;
    initiate();
    ready();
  }
  int visits = 0;
};

}  // namespace

TEST_F(LobbyTest, TheAnnouncerOfARoomKeepsTheLanguageInWhichHeCame) {
  enterRoom();
  ASSERT_EQ("EN_", VarloSounds::ME->locale());
  // The language changes while the room is open. The sounds keep "EN_" for this visit and take
  // "ES_" only at the next entry.
  PlayerInfo::ME->translationLocale = &Locale::es_LA;
  EXPECT_EQ("EN_", VarloSounds::ME->locale());
  leaveRoom();
  enterRoom();
  EXPECT_EQ("ES_", VarloSounds::ME->locale());
}

TEST_F(LobbyTest, WhoPressesPlayUntilTheRoomIsThereHasPaidForNoRound) {
  reachLobby();
  ASSERT_TRUE(findText("play"));
  // The place is measured once in the lobby and then pressed blindly, also while the loader and
  // the room are on the screen.
  Point at = middleOf(*findText("play"));
  for (double pause : {0.2, 0.5}) {
    int before = coins();
    // Presses until the room is open and its power-up is known, at most 50 times, which is 10
    // seconds at a pause of 0.2 and 25 seconds at 0.5.
    for (int left = 50; left > 0 && !(inRoom() && zavi::BonusSession::ME->active()); --left) {
      hands.click(at);
      hands.pass(pause);
    }
    // One more press at the very moment the room is ready must still cost nothing. Only the press
    // 1.2 seconds later may begin a round.
    hands.click(at);
    EXPECT_EQ(coins(), before) << "one press every " << pause << " s";
    hands.pass(1.2);
    hands.click(at);
    EXPECT_TRUE(zavi::ZaviEngine::ME->round) << "the room's button stands at the same place";
    ASSERT_TRUE(finishRound());
    leaveRoom();
  }
}

TEST_F(LobbyTest, TheRoomStandsAnyNumberOfVisitsAndKeepsNoCoin) {
  reachLobby();
  pass(6);
  picture("app_lobby_boardwalk");
  swipe({384, 950}, {384, 100});
  swipe({384, 950}, {384, 100});
  EXPECT_TRUE(inLobby()) << "a drag over the pavilion is no tap";
  picture("app_lobby_end");
  swipe({384, 100}, {384, 1000});
  swipe({384, 100}, {384, 1000});

  enterRoom();
  int before = coins();
  play(zavi::Script().win(zavi::Pattern::DOUBLE_LINE_12, 29));
  // Half a second is short enough for the prize to be still locked, which the next assertion
  // requires. Leaving has to release it.
  pass(0.5);
  ASSERT_GT(locked().coins, 0);
  int owned = coins();
  ASSERT_GT(owned, before);
  leaveRoom();
  // Nothing stays locked, yet the sum is the same as before leaving, both in the app and in the
  // settled books.
  EXPECT_TRUE(locked().nil());
  EXPECT_EQ(owned, coins());
  EXPECT_EQ(owned, settledBooks().coins);

  // for a longer test, set VISITS=50
  int visits = std::getenv("VISITS") ? std::atoi(std::getenv("VISITS")) : 4;
  std::size_t settled = 0;
  // The visits -2 and -1 only warm up the caches, and memory is marked at visit 0. With the
  // default of 4 there are six visits, four of them measured. VISITS must be at least 1 for the
  // mark to be taken.
  for (int visit = -2; visit < visits; ++visit) {
    if (visit == 0) settled = memoryInUse();
    enterRoom();
    leaveRoom();
  }
  EXPECT_LT(memoryInUse(), settled + 1'500'000);
  RecordProperty("grown", static_cast<int>(memoryInUse() - settled));
  enterRoom();
  play();
  EXPECT_TRUE(finishRound());
}

TEST_F(LobbyTest, WhoLeavesByTheMenuPaysForNothingMoreAndLosesNoLevel) {
  // Leaves by the menu, and looks at every poll on the way whether the text about the opening
  // store has appeared, since a check in the lobby alone would miss a brief showing.
  auto exit = [&] {
    tapNamed("exitGame");
    await("the lobby", [] {
      EXPECT_FALSE(shows(Dictio::get("openingStore")));
      return inLobby();
    });
  };
  enterRoom(zavi::EmptyBonus);
  await("the menu button", [] { return findNamed("menu"); });
  // Two plain rounds are laid ready, so that autoplay would have another one to begin if leaving
  // did not stop it.
  chance().rounds.assign(2, {});
  turnOnAutoPlay(false);
  choose("menu");
  ASSERT_TRUE(waitFor(Button::PLAY));
  int before = coins();
  exit();
  EXPECT_EQ(coins(), before) << "autoplay begins no other round";

  enterRoom(zavi::EmptyBonus);
  own(0, 4);
  // One point below the current level's figure, so that the next round is enough to raise the
  // level.
  MainStats::ME->xp(LevelTable::ME->getCurrentLevel()->xp - 1);
  play();
  tapNamed("menu");
  pass(0.2);
  exit();
  EXPECT_TRUE(opens(screens().LEVEL_UP));

  enterRoom(zavi::EmptyBonus);
  own(0, 1000);
  MainStats::ME->xp(LevelTable::ME->getCurrentLevel()->xp - 1);
  using zavi::Pattern;
  chance().rounds = {
      zavi::Script().win(Pattern::DOUBLE_LINE_12, 15).oneShort(Pattern::DOUBLE_LINE_12, 30, 1)};
  pressPlay();
  ASSERT_TRUE(playUntil(Button::EXTRA));
  pressEnd();
  // The player must leave while the collector is still at work, or the last expectation would
  // prove nothing.
  ASSERT_TRUE(AutoCollector::busy());
  tapNamed("menu");
  exit();
  EXPECT_TRUE(locked().nil());
  EXPECT_TRUE(opens(screens().LEVEL_UP)) << "though his winnings were still being counted";
}

TEST_F(LobbyTest, NoWayEndsBeforeALoadingScreen) {
  reachLobby();
  // Five ways to a place that must not open: two games, a primary screen, a mission and a deep
  // link. Lambdas that capture nothing convert to plain function pointers, so one loop can run
  // them all.
  for (auto refused : std::initializer_list<void (*)()>{
           [] { navigator()->triggerGame(*HalvukVBB::ME); },
           [] { navigator()->triggerGame(*NubeloVBB::ME); },
           [] { navigator()->triggerPrimary(screens().HOUSE); },
           [] { MissionHelper::ME->goToGamee(TrundaBingoo::ME); },
           [] {
             DeepLinkInvocation::ME->loadVariables("?goto=estova", DeepLinkInvocation::Origin::INBOX);
             DeepLinkInvocation::ME->processActions();
           },
       }) {
    refused();
    pass(0.1);
    EXPECT_TRUE(inLobby());
  }

  // if a room's pictures cannot be loaded, the player returns to the lobby and is told
  RoomContent::ME.use<HeldContent>();
  // From here on the loader stands until the test calls arrive.
  tapOn<RoomTile>();
  ASSERT_TRUE(opens(screens().ZAVI_LOADER));
  EXPECT_FALSE(shows(Dictio::get("loading"))) << "not in the first two seconds";
  // Going back while the room loads must not close the loader.
  back();
  ASSERT_TRUE(screens().ZAVI_LOADER.showing());
  EXPECT_TRUE(shows(Dictio::get("loading")));
  picture("app_lobby_way_in");
  // Empties arrive before the call. The failure sends the player back to the lobby, whose own load
  // stores a new request in arrive, and that must not overwrite the function that is running.
  std::exchange(HeldContent::get().arrive, {})(false);
  ++expectedErrors;
  ASSERT_TRUE(opens(screens().LOBBY_LOADER));
  picture("app_lobby_way_back");
  // The way back loads through the held content too, so it has to be let through before the lobby
  // can show.
  HeldContent::get().arrive(true);
  await("the lobby", inLobby);
  pass(0.5);
  EXPECT_TRUE(shows(Dictio::get("errorMessage"))) << texts();
  RoomContent::ME.use<RoomContent>();

  // the room must open even if the server does not answer the room's first request
  hud<NoticeServices>()->removeHudMessages();
  // Takes the room's request and never replies.
  onHost([](host::Backend& backend) {
    backend.onRooms("zvh", [](const host::PlayerRequest&, host::Reply&) {});
  });
  tapOn<RoomTile>();
  // After 14 seconds without an answer the loader still stands. Then the room has to open within
  // the short limit of the await below.
  pass(14);
  EXPECT_TRUE(screens().ZAVI_LOADER.showing());
  await("the room", inRoom, 3);
}

TEST_F(LobbyTest, WhoAsksForAPackThatIsLoadingWaitsForItsPictures) {
  enterRoom();
  int answered = 0;
  for (const char* key : {"Lobby", "common_feature_live"}) {
    // The picture is looked up inside the callback, because success must mean that its texture can
    // be used at that very moment, not some time later.
    LoaderManager::ME->holdAssets(key, {game.get(), [&](bool success) {
                                          EXPECT_TRUE(success);
                                          EXPECT_EQ("live_heading",
                                                    Picture("live_heading").texture()->name());
                                          ++answered;
                                        }});
  }
  await("both", [&] { return answered == 2; });
}

TEST_F(LobbyTest, AReloadBuildsTheLobbyAndTheBarAnew) {
  enterRoom();
  // Holds on to the old bar, so that it can still be asked after the reload whether it was
  // disposed.
  auto bar = screens().HUD.component();
  screens().LIVE.trigger();
  navigator()->reload();
  // The second call comes while the first reload is under way, and the two together must count as
  // one.
  navigator()->reload();
  await("the lobby", inLobby);
  EXPECT_EQ(1, MorveskStats::ME->reloads);
  EXPECT_FALSE(LoaderManager::ME->bugReload());
  EXPECT_FALSE(navigator()->secondary());
  EXPECT_TRUE(bar->disposed());
  EXPECT_TRUE(shows(TextUtils::formatNumber(coins()))) << texts();
  enterRoom();
  play();
  EXPECT_TRUE(finishRound());
}

TEST_F(LobbyTest, ContentThatIsTakenFromTheDeviceComesAgain) {
  enterRoom();
  // The files vanish while the room is open, so leaving and entering again both have to do without
  // the copy on the disk.
  for (const char* pack : {"_base", "zavi"}) std::filesystem::remove_all(disk() / "caches/m1x1" / pack);
  leaveRoom();
  enterRoom();

  // With this one file gone, the first attempt to leave fails and logs the two errors expected
  // here. The player is told and keeps his round, and a later attempt gets through.
  std::filesystem::remove(disk() / "caches/m1x1/_base/lobby/loader_mobile0_M1.xml");
  expectedErrors = 2;
  await("the menu button", [] { return findNamed("menu"); });
  play(zavi::Script().win(zavi::Pattern::DOUBLE_LINE_12, 28));
  ASSERT_TRUE(playUntil(zavi::PlayButton::EXTRA));
  choose("menu");
  choose("exitGame");
  await("a word", [&] { return shows(Dictio::get("errorMessage")); });
  pass(5);
  EXPECT_TRUE(finishRound()) << "he stays, and so does his round";
  hud<NoticeServices>()->removeHudMessages();
  leaveRoom();
}

TEST_F(LobbyTest, NoPlaceOpensWhileNobodyLooks) {
  reachLobby();
  // Sends the app away for ten seconds during loading. The loader must be what shows on return, so
  // the place behind it has not opened unseen.
  auto lookAside = [&](SecondaryScreen& loader) {
    App::ME->deactivate();
    pass(10);
    App::ME->activate();
    EXPECT_TRUE(runUntil([&] { return loader.showing(); })) << endOfLog();
  };
  tapOn<RoomTile>();
  lookAside(screens().ZAVI_LOADER);
  await("the room", inRoom);
  navigator()->reload();
  lookAside(screens().LOBBY_LOADER);
  await("the lobby", inLobby);
  enterRoom();
}

TEST_F(LobbyTest, ABingoRoomIsPutAsideWhileTheAppIsAway) {
  reachLobby();
  // The room has no pictures of its own, so each one that is missing is allowed.
  missingContent.allow(Missing::PICTURE, {"*"});
  auto room = make<BingoRoom>();
  screens().AMBLO.setController(room, [] { return make<BingoRoom::Hall>(); });
  // Marks the packs as valid, and the empty folders below give them a place on the disk, as there
  // is nothing real to load.
  for (const char* content : {"amblo", "amblo/_snds", "amblo/en_US"}) ContentRecord::ME->validate(content);
  FileCache::retrieveLocal("amblo", true).createFolder();
  for (const char* sounds : {"_snds", "en_US"})
    FileCache::retrieveLocal("sounds/amblo/").resolve(sounds).createFolder();
  navigator()->triggerGame(*AmbloBingoo::ME);
  await("the room", [&] { return room->visits == 1; });

  navigator()->notifyAppDeactivation();
  // The same controller is disposed and started again, so visits goes on counting across all the
  // openings in this test.
  EXPECT_TRUE(room->isDisposed());
  navigator()->notifyAppActivation();
  await("the room again", [&] { return room->visits == 2; });

  // if the app wakes up while the store is open, the room is built only after the store has closed
  screens().SHOP.trigger();
  ASSERT_TRUE(opens(screens().SHOP));
  navigator()->notifyAppDeactivation();
  navigator()->notifyAppActivation();
  pass(2);
  EXPECT_EQ(2, room->visits);
  screens().SHOP.release();
  await("the room once more", [&] { return room->visits == 3; });
  // The count rises before the opening is finished, so the loader's end is awaited as well.
  await("its start", [] { return !navigator()->secondary(); });

  // Only the game that is open can be reloaded. A refused call must not leave its waiting popup
  // behind.
  EXPECT_THROW(navigator()->reloadGame(*ZaviVBB::ME), MorveskError);
  EXPECT_FALSE(navigator()->popup());
  navigator()->reloadGame(*AmbloBingoo::ME);
  await("the room anew", [&] { return room->visits == 4 && !navigator()->secondary(); });
  EXPECT_FALSE(navigator()->popup()) << "the wait has ended";
}

TEST_F(LobbyTest, AThemeHasItsLanguageItsSeasonAndItsScreen) {
  reachLobby();
  auto& themes = *TematicController::ME;
  // The host's own theme has to arrive first, or it could come in later and replace the ones
  // configured below.
  await("the host's theme", [&] { return findPicture("containerImage") && themes.enabled(); });

  // Months count from 0 in the theme, so 11 is December and 0 is January. The season runs over the
  // turn of the year, from 20 December to 6 January.
  auto theme = [](const char* languages, const char* persist, const char* screen) {
    return std::string(
               "<theme name='a' startDay='20' startMonth='11' endDay='6' endMonth='0' workingLanguages='") +
           languages + "' persistYear='" + persist + "'><game name='" + screen + "'/></theme>";
  };
  auto winter = theme("pt_BR,en_US", "true", "lobby");
  // At noon on 20 December and on 6 January the theme is off, so both named days lie outside the
  // season. Without persistYear it is off on 3 January, and a theme for pt_BR alone does not serve
  // a player in English. In the last row the first theme belongs to another screen, and the winter
  // theme behind it does not step in.
  const struct {
    std::string themes;
    int month, day;
    bool enabled;
  } cases[] = {
      {winter, 1, 3, true},
      {winter, 12, 27, true},
      {winter, 12, 20, false},
      {winter, 1, 6, false},
      {winter, 2, 15, false},
      {theme("en_US", "false", "lobby"), 1, 3, false},
      {theme("pt_BR", "true", "lobby"), 1, 3, false},
      {theme("en_US", "true", "zavi") + winter, 1, 3, false},
  };
  for (const auto& row : cases) {
    clock().wall = timeOf({.year = 2024, .month = row.month, .day = row.day, .hour = 12});
    // Clears what the row before has configured, so that each row starts without a theme.
    themes.initiate();
    themes.dispose();
    themes.configure("<config><tematic>" + row.themes + "</tematic></config>");
    // A configuration that is cut off must leave the theme from the line above as it is.
    themes.configure("<config");
    EXPECT_EQ(row.enabled, themes.enabled()) << row.themes << " on " << row.day << "/" << row.month;
  }
}
