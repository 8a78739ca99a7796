/*
 * Starts the whole app against a local server and checks that the player is never left waiting
 * without a word. Most tests follow one path: a Saboteur or hold() spoils an answer, the app
 * starts, told() sees the message, the fault is healed, and getsInByTryingAgain() must lead into
 * the app. Parameters run this path for serious faults, for small ones that must not stop the
 * player, and for answers held back at different stages. The remaining tests cover interrupted
 * downloads, maintenance, links from outside, the back key and the choice of the picture set.
 */
#include <set>
#include <span>

#include "mob/loaders/content_record.h"
#include "platform/files/encrypted_store.h"
#include "qorbin/statics.h"
#include "support/device.h"
#include "varlo/app.h"
#include "varlo/person.h"
#include "varlo/rooms/start/asset_load_controller.h"
#include "varlo/rooms/start/screen_profile.h"
#include "varlo/troubles.h"

using namespace varlo;
using host::Fault;

namespace {

class StartTest : public AppTest {
 protected:
  // Tests that want a warm start set warm themselves, before they first start the app.
  StartTest() { warm = false; }
  /// Does not check for reported errors, because failed starts report some.
  void TearDown() override {}

  /// Whether the player is told of the trouble, in a dialog of the device or on the loading picture.
  bool told() const {
    // There may be no loading picture at all, hence the check for null. Its text counts just while
    // the picture is visible.
    auto* splash = game->loader();
    return Dialogs::ME->current() || (splash && splash->visible() && shows(Dictio::get("tryAgain")));
  }
  // Tries again as a player would, with at most four waits. Each wait ends at a message or at the
  // door. A message comes first: it is answered, or the loading picture is tapped, and the next
  // wait begins. At the door without a message he comes in. If a wait runs out, the result is
  // false.
  bool getsInByTryingAgain() {
    auto atTheDoor = [&] { return game->opened() || offersGuest(); };
    for (int tries = 0; tries < 4 && runUntil([&] { return told() || atTheDoor(); }); ++tries) {
      if (!told()) return comeIn(), true;
      if (Dialogs::ME->current()) {
        answerDialog();
      } else {
        tap(384, 840);
        pass(0.1);
      }
    }
    return false;
  }
  // Holds back the answers for one path. The delay outlasts the waits of these tests, so it is
  // faults.release() that lets the held answers through.
  void hold(const char* path) {
    local.server.faults.only(path);
    local.server.faults.delay(600'000);
    local.server.faults.some(Fault::LATE, 1);
  }

  Saboteur saboteur{local, "/mobile/android/v21.23/"};
};

/// Chooses the faults that are simulated at the start of the app with many rooms. Each one takes a whole
/// download, so only those in `names` are tested. The tests of the program with one room go through all of
/// them. ALL_TROUBLES=1 tests all of them here, too.
std::vector<Trouble> some(std::span<const Trouble> troubles, std::set<std::string> names) {
  std::vector<Trouble> chosen;
  // erase() returns 1 for a wanted name and also strikes it off the list. It stands before the
  // check of ALL_TROUBLES so that names are struck off in both modes; a name that remains is
  // misspelled and is reported below.
  std::ranges::copy_if(troubles, std::back_inserter(chosen), [&](const Trouble& one) {
    return names.erase(one.name) || std::getenv("ALL_TROUBLES");
  });
  if (!names.empty()) throw Error("no such trouble: " + *names.begin());
  return chosen;
}

void leaveOut(Saboteur& saboteur, std::string alias) {
  // The alias is captured by copy because the function may run after leaveOut() has returned.
  // Exactly one answer must go: with none removed, the test would run without its fault.
  saboteur.spoilWelcome("he", [alias](Value::List& answers) {
    EXPECT_EQ(std::erase_if(answers, [&](const Value& one) { return Person::of(one).alias() == alias; }), 1u);
  });
}

// Each class is a suite of its own, because parameters are bound to the suite. SmallTrouble
// inherits just the machinery; the serious faults are not run for it.
class SeriousTrouble : public StartTest, public testing::WithParamInterface<Trouble> {};
class SmallTrouble : public SeriousTrouble {};
class HeldStart : public StartTest, public testing::WithParamInterface<const char*> {};

}  // namespace

// --- what goes wrong

TEST_P(SeriousTrouble, IsToldAndOverWhenThePlayerTriesAgain) {
  // The name of the fault decides the path. One in the welcome needs a player who has been in
  // before, so the app comes in once undisturbed and is then restarted with the fault. Renaming
  // such a fault without this prefix would change the test.
  bool ofTheWelcome = std::string_view(GetParam().name).starts_with("a welcome");
  if (ofTheWelcome) warm = true, comeIn(), settle();
  GetParam().make(saboteur);
  if (ofTheWelcome) {
    restart();
  } else {
    start();
  }
  ASSERT_TRUE(runUntil([&] { return told(); }, 60)) << texts() << endOfLog();
  EXPECT_FALSE(game->opened());
  if (const auto* dialog = Dialogs::ME->current()) {
    EXPECT_EQ((dialog->title + dialog->body).find("A0?"), std::string::npos) << "a text that came too late";
  }
  if (GetParam().name == std::string("maintenance")) picture("app_start_maintenance");
  saboteur.mend();
  // The fault is mended by now, so trying again must lead in and leave no dialog behind.
  EXPECT_TRUE(getsInByTryingAgain()) << texts() << endOfLog();
  EXPECT_FALSE(Dialogs::ME->current());
}
INSTANTIATE_TEST_SUITE_P(, SeriousTrouble,
                         testing::ValuesIn(some(SERIOUS_TROUBLES,
                                                {"nobody answers", "maintenance", "no base pack",
                                                 "a room without its pictures", "no place at all"})));
INSTANTIATE_TEST_SUITE_P(
    OfTheWelcome, SeriousTrouble,
    testing::Values(Trouble{"a welcome without a player", [](auto& t) { leaveOut(t, "p"); }},
                    Trouble{"a welcome without money", [](auto& t) { leaveOut(t, "s"); }},
                    Trouble{"a welcome without its end", [](auto& t) { leaveOut(t, "wme"); }}));

TEST_P(SmallTrouble, KeepsNobodyFromTheRoom) {
  missingContent.allow(Missing::SOUND, {"*"});
  GetParam().make(saboteur);
  reachDoor();
  // This fault is the one that shows a dialog before the door. It is not in the list below, so it
  // runs with ALL_TROUBLES alone.
  if (GetParam().name == std::string("no place for sounds")) answerDialog();
  enterRoom();
}
INSTANTIATE_TEST_SUITE_P(, SmallTrouble,
                         testing::ValuesIn(some(SMALL_TROUBLES, {"every answer twice", "no effects"})));

TEST_P(HeldStart, SaysSoWithinFifteenSecondsAndCanBeTriedAgain) {
  hold(GetParam());
  start();
  // The clock for the message starts once the server has met the request. 14.5 seconds later the
  // player must have been told, half a second inside the limit.
  ASSERT_TRUE(runUntil([&] { return local.server.faults.drawn() > 0; }));
  Surface::ME->draws = false;
  step(14.5);
  ASSERT_TRUE(told()) << endOfLog();
  // heal() ends the fault for new requests, while the answer already held stays back. So the
  // player gets in by a second request first, and the release below then delivers the first answer
  // late. It must not replace the session.
  saboteur.heal();
  ASSERT_TRUE(getsInByTryingAgain());
  auto session = PlayerInfo::ME->sessionId;
  local.server.faults.release();
  settle();
  EXPECT_EQ(PlayerInfo::ME->sessionId, session) << "the answer that was given up";
  EXPECT_TRUE(inLobby());
}
INSTANTIATE_TEST_SUITE_P(At, HeldStart, testing::Values("hello.echo", "/amf", "zavi.zip"));

TEST_F(StartTest, AnAnswerThatComesLateTakesTheDialogAway) {
  // The dialog that offers to try again is in German. The host's answer switches the app to English, and must
  // still close this dialog.
  DeviceLanguage german("de-DE");
  warm = true;
  hold("hello.echo");
  start();
  // Both packs must be in place first, so that the host's answer is all that is still missing when
  // the time runs out.
  await("the content",
        [] { return ContentRecord::ME->isValid("zavi") && ContentRecord::ME->isValid("zavi/_snds"); });
  step(14.5);
  ASSERT_TRUE(Dialogs::ME->current());
  saboteur.heal();
  local.server.faults.release();
  comeIn();
  EXPECT_FALSE(Dialogs::ME->current());
}

TEST_F(StartTest, WhoComesInAfterLongThoughtIsToldToo) {
  warm = true;
  reachDoor();
  // Waits at the door longer than the time limit. The limit must count from the tap on the button,
  // not from the start of the app.
  pass(15);
  hold("/amf");
  tapText(Dictio::get("enterguest"));
  step(14.5);
  ASSERT_TRUE(told()) << texts() << endOfLog();
  picture("app_start_no_answer");
  saboteur.heal();
  double healed = clock().seconds;
  EXPECT_TRUE(getsInByTryingAgain()) << texts() << endOfLog();
  // The second request must not queue behind the one that was given up, whose answer is still held
  // at this point.
  EXPECT_LT(clock().seconds, healed + 10) << "the answer that was given up held up the next one";
  local.server.faults.release();
  settle();
  // The late answer has arrived by now and must not count as a second welcome.
  EXPECT_EQ(MorveskStats::ME->welcomes, 1);
}

TEST_F(StartTest, GoesOnWhereItWasKilled) {
  start();
  // Restarts as soon as each folder appears, first during the base pack and then during the pack
  // of the room, so that both downloads are cut off.
  for (const char* place : {"caches/m1x1/_base", "caches/m1x1/zavi"}) {
    await(place, [&] { return std::filesystem::exists(disk() / place); });
    restart();
  }
  comeIn();
  restart();
  comeIn();
  // The start before this one was complete, so everything must come from the disk.
  EXPECT_EQ(MorveskStats::ME->zipFilesDownloaded, 0);
}

TEST_F(StartTest, MaintenanceIsToldOnce) {
  warm = true;
  reachLobby();
  local.maintenance(true);
  await(
      "the dialog", [] { return Dialogs::ME->current(); }, 200);
  // Maintenance goes on for another 30 seconds under the open dialog. One answer must still be
  // enough, with no second dialog waiting behind it.
  pass(30);
  local.maintenance(false);
  answerDialog();
  EXPECT_FALSE(Dialogs::ME->current());
  await("the lobby", inLobby);
  enterRoom();
}

TEST_F(StartTest, ReloadOnTheLoadingPictureTriesAtOnce) {
  warm = true;
  reachDoor();
  pass(1);
  local.maintenance(true);
  tapText(Dictio::get("enterguest"));
  await("the dialog", [] { return Dialogs::ME->current(); });
  local.maintenance(false);
  answerDialog();
  // The limit of 8 seconds makes sure that the answer itself starts the next try.
  await("the login screen", offersGuest, 8);
}

// --- the shell

TEST_F(StartTest, MayTakeBreathsAndSpeaksTheLanguageOfTheDevice) {
  DeviceLanguage portuguese("pt-BR");
  // Must be set before start(), since it changes how the start is divided into steps.
  AssetLoadController::ME->BREAK_STARTUP_TO_AVOID_1502 = true;
  start();
  await("the download", [] { return shows("Baixando"); });
  picture("app_start_splash_pt");
  await("the last phase", [] { return endOfLog().find("makePhase:9") != std::string::npos; });
  comeIn();
}

TEST_F(StartTest, ALinkWaitsForTheLobbyAndKeepsItsSecrets) {
  warm = true;
  reachLobby();
  restart();
  // The link arrives right after the restart, before there is a lobby, so it must be kept until
  // the shop can open. The log may name the parameter "token" but not its value.
  App::ME->invoke(std::vector<std::string>{"varlo://open?goto=shop&token=sesame"});
  const std::string& log = Utils::loggerImpl()->getBuffer();
  for (const char* word : {"scheme:varlo", "token", "shop"}) EXPECT_NE(log.find(word), log.npos) << word;
  EXPECT_EQ(log.find("sesame"), log.npos);
  ASSERT_TRUE(opens(Screens::ME->SHOP));

  back();
  // a second press of the back key follows at once; it must not ask whether the player wants to quit
  key(App::BACK);
  pass(0.5);
  EXPECT_FALSE(Screens::ME->SHOP.showing());
  EXPECT_FALSE(Dialogs::ME->current());
  closeScreens();
  // With all screens closed, the same key now asks whether to quit.
  back();
  ASSERT_TRUE(Dialogs::ME->current());
  EXPECT_EQ(Dialogs::ME->current()->body, Dictio::get("quitapp"));
}

TEST_F(StartTest, TheGiftOfALinkIsSpokenOf) {
  warm = true;
  reachLobby();
  restart();
  App::ME->invoke(std::vector<std::string>{"varlo://open?crossofferincentive=summer"});
  // The campaign of this link no longer runs, and the player must hear that instead of nothing.
  ASSERT_TRUE(opens(MorveskScreens::ME->CAMPAIGN_ALERT));
  EXPECT_EQ(Dialogs::ME->current()->body, Dictio::get("campaignOver"));
  Dialogs::ME->choose(0);
  pass(0.1);
  EXPECT_FALSE(MorveskScreens::ME->CAMPAIGN_ALERT.showing());
}

TEST_F(StartTest, ThePicturesAreChosenOnce) {
  auto idOf = [](const ScreenClass& one) {
    return std::string(one.baseAssetID) + "x" + std::to_string(one.baseAssetScale);
  };
  constexpr double MUCH = 4. * Statics::GB, LITTLE = Statics::GB;
  // Little memory lowers the scale by one step: the tablet gets M1x1 instead of M1x2. A memory of
  // 0 does not count as little and keeps M1x2.
  for (auto [screen, memory, expected] : {std::tuple{"768x1024", MUCH, "M1x1"},
                                          {"1536x2048@264", MUCH, "M1x2"},
                                          {"1536x2048@264", LITTLE, "M1x1"},
                                          {"1536x2048@264", 0., "M1x2"},
                                          {"640x960@326", MUCH, "M2x2"},
                                          {"1080x1920@480", LITTLE, "M3x2"},
                                          {"1440x2560@560", MUCH, "M3x3"}}) {
    EXPECT_EQ(idOf(ScreenProfile::choose(platform::Screen::parse(screen), memory)), expected) << screen;
  }
  auto tablet = platform::Screen::parse("1536x2048@264");
  // The first choice is stored and outlives a change of memory: made with little, it stays M1x1
  // even with much. Once the record is damaged, the choice is made anew as M1x2, and that one then
  // holds with little memory too.
  EXPECT_EQ(idOf(ScreenProfile::getAssetsProps(tablet, LITTLE)), "M1x1");
  EXPECT_EQ(idOf(ScreenProfile::getAssetsProps(tablet, MUCH)), "M1x1");
  EncryptedStore::ME->set(ScreenProfile::KEY, Bytes{0x0A, 0xFF});
  EXPECT_EQ(idOf(ScreenProfile::getAssetsProps(tablet, MUCH)), "M1x2") << "a damaged record counts as none";
  EXPECT_EQ(idOf(ScreenProfile::getAssetsProps(tablet, LITTLE)), "M1x2");
}
