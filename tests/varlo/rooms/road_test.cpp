/*
 * Follows one new player from the first start through door, lobby and room, and then through a
 * restart that must recognise him. The long test is one chain in which each step builds on the
 * money, language and account left by the one before. A separate test compares the sound packs of
 * the bar with the files on disk.
 */
#include "mob/loaders/compressed_cache_manager.h"
#include "varlo/app.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/sounds/varlo_sounds.h"
#include "view/assets/embed_class.h"

using namespace varlo;

namespace {

class RoadTest : public AppTest {
 protected:
  /// Opens the menu, and presses the named buttons one after the other.
  void inMenu(std::initializer_list<const char*> names) {
    await("the menu button", [] { return findNamed("menu"); });
    closeScreens();
    tapNamed("menu");
    // The comma puts the pause before each tap, which gives the menu or submenu time to open.
    for (const char* name : names) pass(0.9), tapNamed(name);
    pass(0.9);
  }
};

}  // namespace

TEST_F(RoadTest, LeadsANewcomerIntoTheRoomAndBackAndKnowsHimNextTime) {
  // Has to be set before start.
  warm = false;
  start();
  step(0.1);
  picture("app_start_splash");
  reachDoor();
  pass(1);
  picture("app_start_door");
  std::filesystem::recursive_directory_iterator pack(disk() / "caches/m1x1/_base");
  auto files =
      std::count_if(begin(pack), end(pack), [](const auto& entry) { return entry.is_regular_file(); });
  // The constant must equal the number of files in the pack, so it changes whenever a file is
  // added or removed.
  EXPECT_EQ(CompressedCacheManager::ME->baseElements, files)
      << "the loading picture's bar ends in the wrong place";
  reachLobby();
  picture("app_start_lobby");
  int guest = player(), first = coins();

  enterRoom(zavi::HammerBonus);
  play(zavi::Script().win(zavi::Pattern::DOUBLE_LINE_12, 30));
  ASSERT_TRUE(finishRound());
  EXPECT_GT(coins(), first);
  picture("app_start_room");

  await("the chat", [] { return ZuvController::ME->ZUV_SEMAPHORE.released(); });
  inMenu({"Support"});
  EXPECT_TRUE(findNamed("SupportPage"));
  leaveChat();
  inMenu({"More", "language", "pt_BR"});

  int before = coins();
  play(zavi::Script().win(zavi::Pattern::DOUBLE_LINE_12, 28));
  int owned = coins();
  EXPECT_GT(owned, before);
  ASSERT_NE(playback(), zavi::RoundMotion::State::IDLE);
  // Leaves while the round is still playing. The books must then hold the full amount, prize
  // included.
  inMenu({"exitGame"});
  await("the lobby", inLobby);
  enterRoom();
  EXPECT_EQ(settledBooks().coins, owned);

  restart();
  reachDoor();
  EXPECT_TRUE(game->opened()) << "nobody asks him who he is";
  EXPECT_FALSE(opens(Screens::ME->AGE_REQUIREMENT, 3));
  EXPECT_EQ(player(), guest);
  EXPECT_EQ(coins(), owned);
  EXPECT_EQ(Dictio::get("language"), "Idioma");
  picture("app_start_back");
}

TEST(RoadContentTest, HasEverySoundThatThePacksOfTheBarName) {
  const std::filesystem::path sounds = SOURCE_DIR "/build/content/install/sounds";
  for (const auto* pack : {&CommonSoundEmbeds, &HudSyncSoundsPack::EMBEDS, &HudAsyncSoundsPack::EMBEDS}) {
    // Either folder will do for a sound.
    for (const auto& id : pack->members()) {
      EXPECT_TRUE(exists(sounds / "zavi" / (id + ".mp3")) || exists(sounds / "rooms" / (id + ".mp3"))) << id;
    }
  }
}
