/*
 * Checks the pictures, sounds and voices that the program draws or loads for itself, mostly
 * through the real singletons with small fakes underneath. The fixture puts its fake services into
 * VarloContext, and a test steers a singleton and then reads the outcome from a counter, the
 * speaker or the recorded log. The log serves as a measuring tool in the sound tests, where a
 * sound that can't be found leaves a line. As the singletons are shared state, the order of
 * wakeup, dispatch and release calls within a test is part of what it checks.
 */
#include <filesystem>

#include "domain/flags/flags.h"
#include "platform/files/file.h"
#include "platform/scene/leaves.h"
#include "platform/sound/speaker.h"
#include "platform/text/fonts.h"
#include "platform/texture/bitmap.h"
#include "support/files.h"
#include "support/model.h"
#include "support/screens.h"
#include "varlo/assets/common_assets.h"
#include "varlo/assets/common_assets_manager.h"
#include "varlo/assets/drawn_bitmaps.h"
#include "varlo/assets/embeds.h"
#include "varlo/assets/hud_assets.h"
#include "varlo/components/external_image_preloader.h"
#include "varlo/navigation/room_bar.h"
#include "varlo/navigation/screens.h"
#include "varlo/singles/hud_services.h"
#include "varlo/sounds/varlo_sounds.h"
#include "view/particles/particles.h"

namespace varlo {
namespace {

// Fakes are handed to the context by address and are members of the fixture, so they live as long
// as the test body. A test that needs other behaviour replaces one of them, as the test of
// people's pictures does.
struct AssetsTest : OnScreen {
  AssetsTest() {
    engine::AssetDumper::ME->REMOTE_DUMP_USES = false;
    auto& context = *VarloContext::ME;
    context.platformServices(&services);
    context.hudServices(&hud);
    context.navigator(&navigator);
  }

  struct Hud : TestHud, NoticeServices, RoomBarServices {
    void addHudMessage(const std::string&, const std::string&, Callback<>, bool) override {}
    void removeHudMessages() override {}
    void showLoading(const std::string&) override {}
    // Throwing here imitates a failure in the middle of the work that follows loading. It shows
    // whether the screens that wait behind that work are still opened.
    void hideLoading(const std::string& id) override {
      if (fails) throw MorveskError("no " + id);
    }
    void hudInGame() override {}
    bool menuOpen() const override { return false; }
    void showKm() override {}
    void hideKm() override {}
    void showTourneyFooter() override {}
    void hideTourneyFooter(bool) override {}
    void connectToFirstRoom(const Gamee&) override {}
    void makeWay() override {}
    void gotoZuv() override {}
    void checkDeeplink() override { ++links; }
    bool fails = false;
    int links = 0;
  };
  TestServices services;
  Hud hud;
  TestNavigator navigator;
  RecordedLog log;
};

// --- drawn bitmaps

TEST_F(AssetsTest, DrawnBitmapsHaveTheirSizesAndColours) {
  // The last check asks for this name on purpose, so its absence is announced beforehand.
  missingContent.allow(Missing::PICTURE, {"btn_xxl"});
  auto& pack = *VarloCommonAssets::ME;
  struct Probe {
    const char* name;
    int width, height, x, y;
    std::uint32_t color;
  };
  // Colours are written as alpha, red, green and blue, with alpha in the top byte.
  constexpr std::uint32_t confirm = 0xFF255009, set = 0xFF864911, white = 0xFFFFFFFF;
  // The probes sit where a drawing mistake would show. For the confirm button, the middle column
  // 113 has the edge colour in row 0, the fill from row 1 to row 74 and the edge again in row 75,
  // although the bitmap is 78 high. For corner_28, one corner is white and the opposite one is
  // transparent.
  for (const auto& [name, width, height, x, y, color] : std::initializer_list<Probe>{
           {"btn_s-confirm_sk", 226, 78, 113, 0, confirm},
           {"btn_s-confirm_sk", 226, 78, 113, 1, 0xFF1EEF2E},
           {"btn_s-confirm_sk", 226, 78, 113, 74, 0xFF029F21},
           {"btn_s-confirm_sk", 226, 78, 113, 75, confirm},
           {"btn_m-normal_sk", 324, 113, 162, 2, 0xFFB33405},
           {"btn_s-fb_sk", 403, 139, 0, 0, 0},
           {"btn-fb1hit_sk", 574, 122, 300, 60, 0xFF04429C},
           {"btn_set_vip_idle", 453, 150, 1, 75, set},
           {"navigatorScrollBg", 26, 508, 13, 200, 0xFF3096BE},
           {"corner_28", 28, 28, 0, 0, white},
           {"corner_28", 28, 28, 27, 27, 0},
       }) {
    auto bitmap = pack.getDynamicBitmap(name);
    EXPECT_EQ(Point(bitmap->width(), bitmap->height()), Point(width, height)) << name;
    auto found = bitmap->getPixel32(x, y);
    // Alpha must match exactly. The colour is compared only for probes that aren't 0, because a
    // fully transparent pixel has no visible colour.
    EXPECT_EQ(found >> 24, color >> 24) << name;
    if (color) {
      EXPECT_COLOR(color & 0xFFFFFF, found & 0xFFFFFF) << name << " " << y;
    }
  }
  // An unknown name ends in an exception, so callers don't get an empty bitmap back.
  EXPECT_THROW(pack.getDynamicBitmap("btn_xxl"), MorveskError);
}

/// Puts all pictures that the program draws itself on one sheet, for people to look at.
TEST_F(AssetsTest, ContactSheetOfDrawnBitmaps) {
  show<Component>()->addQuad(768, 1024, 0x8FB8C8);
  double x = 12, y = 12, tallest = 0;
  int count = 0;
  auto names = drawnBitmapNames();
  std::ranges::rotate(names, names.begin() + 1);  // the tall track comes last
  for (auto name : names) {
    auto bitmap = VarloCommonAssets::ME->getDynamicBitmap(std::string(name));
    double scale = bitmap->height() < 30 ? 2 : 0.45;  // the corners are small
    double width = bitmap->width() * scale, height = bitmap->height() * scale;
    // Starts a new row when the picture would pass x = 760. A picture 574 wide is shown at 0.45,
    // which is 258.3: two fit, ending at 270.3 and 538.6, but a third would end at 806.9 and so
    // moves down. The new row begins 10 below the tallest picture of the finished one, whose
    // height is then forgotten.
    if (x + width > 760) x = 12, y += tallest + 10, tallest = 0;
    auto image = make<Image>(Texture::fromBitmap(std::string(name), bitmap));
    add(image, {{X, x}, {Y, y}, {SCALE, scale}, {SMOOTHING, "trilinear"}});
    x += width + 10;
    tallest = std::max(tallest, height);
    ++count;
  }
  // The exact number makes a lost or added picture noticeable. After adding one, adapt it and
  // check that the last row still ends above the lower edge of the sheet, as the next line
  // demands.
  EXPECT_EQ(count, 45);
  EXPECT_LT(y + tallest, 1024);
  step();
  picture("drawn_bitmaps");
}

// --- what ships with the program

TEST_F(AssetsTest, TheStartFillsTheCommonPack) {
  // The manager is awake and both sets of embeds are in place before the event is dispatched,
  // since the dispatch is the moment at which the pack gets filled.
  CommonAssetsManager::ME->wakeup();
  CommonImportEvents::ME->syncSprites = &CommonAssetEmbeds;
  CommonImportEvents::ME->particles = &CommonParticlesEmbeds;
  CommonImportEvents::ME->SYNC_SPRITES.dispatch();
  EXPECT_FALSE(VarloCommonAssets::ME->isCached()) << "a phone downloads its pictures";
  EXPECT_TRUE(CommonParticles::ME->retrieveParticle("vipIconShine"));

  EXPECT_TRUE(Fonts::start());
  // A second start reports false. The fonts are counted after both calls, so registering them
  // twice would show as well.
  EXPECT_FALSE(Fonts::start());
  EXPECT_EQ(FontRegistry::ME->deviceFonts().size(), 33u);
  EXPECT_EQ(log.errors, std::vector<std::string>{});
}

// Two screens ask before the sprites are there and one asks afterwards. The first two have to
// wait, and the failure in hideLoading must not keep them waiting for good.
TEST_F(AssetsTest, HudScreensOpenWhateverFails) {
  struct Waiting : Object {
    int opened = 0;
  } screens;
  hud.fails = true;
  auto& manager = *AssetsManagerHud::ME;
  // Imitates a screen that is about to open: a new gate waits for the manager's pretask and counts
  // the opening once it is released. The callback is attached before process() runs, so a release
  // during that call is counted too.
  auto trigger = [&] {
    auto gate = make<MultiSemaphore>("screen", std::vector<Value>{&manager.pretask});
    gate->acquire({&screens, [&] { ++screens.opened; }});
    manager.pretask.process(gate);
  };
  trigger();
  trigger();
  EXPECT_EQ(screens.opened, 0);
  ImportEventsHud::ME->ASYNC_SPRITES.dispatch();
  EXPECT_EQ(screens.opened, 2);
  // Two gates were waiting, yet the failure is logged once: it belongs to the shared loading and
  // not to each screen.
  EXPECT_EQ(log.errors.size(), 1u);
  // Everything is loaded by now, so this gate opens without another dispatch.
  trigger();
  EXPECT_EQ(screens.opened, 3);

  // This time the work after loading gets through, but the deep link still waits for the HUD's
  // semaphore. Were it checked earlier, the counter would already be 1 before the release.
  hud.fails = false;
  ImportEventsHud::ME->ASYNC_SPRITES.dispatch();
  EXPECT_EQ(hud.links, 0);
  VarloContext::ME->HUD_SEMAPHORE.release();
  EXPECT_EQ(hud.links, 1);
}

TEST_F(AssetsTest, TheSoundsOfTheHudAreBoundWhoeverComesFirst) {
  missingContent.allow(Missing::SOUND, {"B", SoundID::BIRTHDAYCARD_PARTY});
  // Lets the sounds written below into the storage folder be found as if they had been installed.
  // Without real files, a registered sound would count as missing too.
  Folders::ME->install = Folders::ME->storage;
  auto tone = readFile(SOURCE_DIR "/tests/platform/sounds/tone.mp3");
  for (std::string id : {CommonSoundID::CLICK_01, SoundID::COLLECT_CASH, SoundID::BIRTHDAYCARD_PARTY, "B"})
    File::storage("embeds/sounds/" + id + ".mp3").write(tone);
  // Returns how many of the four sounds could be played. Each missing one leaves one line in the
  // log, so two lines mean 4 - 2 = 2. The log must be cleared first, and the frame is ended so
  // that the next call starts with fresh requests.
  auto heard = [&] {
    log.lines.clear();
    for (auto id : {CommonSoundID::CLICK_01, SoundID::COLLECT_CASH, SoundID::BIRTHDAYCARD_PARTY, "B"})
      VarloSounds::ME->playFx(id);
    VarloSounds::ME->onEnterFrame();
    return 4 - static_cast<int>(log.lines.size());
  };
  EXPECT_EQ(heard(), 0);
  // This pack is announced before the managers wake up, the other one after it. Both orders must
  // lead to bound sounds.
  HudSyncSoundsPack();
  CommonAssetsManager::ME->wakeup();
  AssetsManagerHud::ME->wakeup();
  EXPECT_EQ(heard(), 2) << "left for the binders";
  HudAsyncSoundsPack();
  EXPECT_EQ(heard(), 4) << "told to the binders";
  // Giving up the HUD's sounds silences all four, including the one whose id comes from
  // CommonSoundID.
  SoundEmbeds::ME->dispose("Hud");
  EXPECT_EQ(heard(), 0);
}

// --- pictures of people

TEST_F(AssetsTest, PicturesOfPeopleAreFetchedBeforeTheyShow) {
  // Notes each request as person, kind and size, which makes the order and the number of requests
  // visible in one string.
  struct Network : TestServices {
    std::string retrieveUserPictureURL(const std::string& uid, const std::string& type,
                                       int size) const override {
      asked += uid + ":" + type + ":" + std::to_string(size) + " ";
      return "";
    }
    // Must be mutable, because the overridden method that writes to it is const.
    mutable std::string asked;
  } network;
  VarloContext::ME->platformServices(&network);
  auto feed = [](const char* id, const char* uid) {
    auto room = make<RoomFeed>();
    room->roomId = id;
    for (const char* person : {uid, ""}) {
      auto user = make<UserInfo>();
      user->setAnnex(make<FBUserAnnex>(person));
      room->users.push_back(user);
    }
    return room;
  };
  auto& loader = *ExternalImagePreLoader::ME;
  loader.loadRoomFeeds({feed("r1", "ann")});
  EXPECT_EQ(network.asked, "") << "the player is in no room";
  // From here on the player is in r1. Of the two feeds loaded below, r2 is therefore passed over
  // and bob isn't asked for, while eve is fetched in the large size.
  VarloContext::ME->roomFeed(feed("r1", "ann"));
  loader.loadFirstTime();
  loader.loadRoomFeeds({feed("r2", "bob"), feed("r1", "eve")});
  // Of these two, only joe with 0 is fetched, and the 60 is passed on as the size. The entry with
  // 3 causes no request.
  loader.loadZuvPhotos({{"joe", 0}, {"sue", 3}}, 60);
  EXPECT_EQ(network.asked, "ann:square:-1 eve:large:-1 joe:square:60 ");
}

// --- the announcer

struct AnnouncerTest : AssetsTest {
  // Keeps the samples that the silent speaker would have played, so that a test can measure their
  // loudness.
  AnnouncerTest() { SilentSpeaker::ME->recording = true; }

  /// Registers the announcer's sounds in one language, with the male and the female voice.
  void registerVoices(const std::string& locale) {
    for (const char* kind : {"male", "female"}) {
      File folder(std::string(SOURCE_DIR "/build/content/work/sounds/") + locale + "/" + kind);
      for (const auto& file : folder.list()) {
        // The folder follows the argument, but the id takes its language from the sounds' present
        // locale, so both must agree. With EN_, the female file bingo_prize becomes
        // LOC_F_EN_bingo_prize_CLASS.
        auto id =
            (kind[0] == 'f' ? "LOC_F_" : "LOC_M_") + sounds.locale() + file.path().stem().string() + "_CLASS";
        SoundEmbeds::ME->registerFromSound("Zavi", id, make<Sound>(file));
      }
    }
  }
  // Sets both locales of the player, comparing by address. The group is pt_BR for that locale and
  // en_US for the rest: de_DE gives the group en_US and the translation de_DE.
  void speak(const Locale& locale) {
    PlayerInfo::ME->groupLocale = &locale == &Locale::pt_BR ? &Locale::pt_BR : &Locale::en_US;
    PlayerInfo::ME->translationLocale = &locale;
  }

  VarloSounds& sounds = *VarloSounds::ME;
  varlo::Screens& screens = *varlo::Screens::ME;
};

TEST_F(AnnouncerTest, SpeaksInTheRoom) {
  navigator.screen = &screens.ZAVI;
  sounds.preferVoice("FEMALE");
  registerVoices("en_US");
  sounds.playVoice("bingo_prize_CLASS");
  sounds.playVoice("bingo_prize_CLASS");  // a line that is requested twice in one frame must still be heard
  EXPECT_EQ(Speaker::ME->sounding(), 1);
  step(0.7);
  // A sound can count as playing and still be silent, so the loudest recorded sample has to exceed
  // a small threshold.
  double loudest = 0;
  for (float sample : SilentSpeaker::ME->heard) loudest = std::max(loudest, std::abs(double(sample)));
  EXPECT_GT(loudest, 0.05);
  EXPECT_FALSE(log.contains("missing sound"));

  sounds.onEnterFrame();
  sounds.playVoice("bingo_prize_CLASS");
  EXPECT_EQ(Speaker::ME->sounding(), 1) << "it starts anew";

  sounds.preferVoice("NO_VOICE");
  sounds.onEnterFrame();
  sounds.playVoice("square_prize_CLASS");
  // The one sound is still the earlier line. The new request adds nothing and doesn't stop what is
  // already running.
  EXPECT_EQ(Speaker::ME->sounding(), 1) << "the player wants no voice";
}

TEST_F(AnnouncerTest, SpeaksAsThePlayerWantsIt) {
  sounds.voice(VarloSounds::MALE_VOICE);
  SinglesHudServices bar;
  auto flags = make<IFlags>();
  flags->hash.put(53, 2);  // 2 means no voice
  IFlagsController::ME->execute(flags);
  // The flag has arrived, but the old voice stays until the welcome semaphore is released.
  EXPECT_EQ(sounds.voice(), "LOC_M_");
  VarloContext::ME->WELCOME_SEMAPHORE.release();
  EXPECT_EQ(sounds.voice(), "");
  flags->hash.put(53, 3);
  IFlagsController::ME->execute(flags);
  // The later flag value is taken over with this call, with no further release. Changing the voice
  // leaves music and effects switched on.
  sounds.updatePlayerSettings();
  EXPECT_EQ(sounds.voice(), "LOC_F_");
  EXPECT_TRUE(sounds.music() && sounds.fx());
}

TEST_F(AnnouncerTest, HasAVoiceForEachRoomAndLanguage) {
  struct Case {
    PrimaryScreen* screen;
    const Locale& locale;
    const char* chosen;
    const char* voice;
    const char* language;
  };
  // The chosen voice is a wish that the room and the language may overrule. In ZAVI, a female
  // choice for en_US becomes male, while LOBBY keeps it. The language can fall back as well: de_DE
  // speaks EN_ in ZAVI but DE_ in BRESMO.
  for (const auto& [screen, locale, chosen, voice, language] : std::initializer_list<Case>{
           {&screens.ZAVI, Locale::en_US, "LOC_F_", "LOC_M_", "EN_"},
           {&screens.ZAVI, Locale::fr_FR, "LOC_M_", "LOC_F_", "FR_"},
           {&screens.ZAVI, Locale::de_DE, "LOC_F_", "LOC_M_", "EN_"},
           {&screens.BRESMO, Locale::de_DE, "", "LOC_F_", "DE_"},
           {&screens.OMATRA, Locale::pt_BR, "LOC_M_", "LOC_F_", "PT_"},
           {&screens.TOLVANI, Locale::en_US, "LOC_F_", "LOC_F_", "EN_"},
           {&screens.TOLVANI, Locale::it_IT, "LOC_F_", "LOC_M_", "IT_"},
           {&screens.GRELLAN, Locale::es_LA, "LOC_F_", "LOC_M_", "ES_"},
           {&screens.GRELLAN, Locale::pt_BR, "", "", "PT_"},
           {&screens.LOBBY, Locale::pt_BR, "LOC_F_", "LOC_F_", "PT_"},
       }) {
    navigator.screen = screen;
    speak(locale);
    sounds.voice(chosen);
    EXPECT_EQ(sounds.voice(), voice) << screen->id << locale.code;
    EXPECT_EQ(sounds.locale(), language) << screen->id << locale.code;
  }
}

TEST_F(AnnouncerTest, CallsBallsOnceTheirSoundsAreThere) {
  // No sound is registered here, so each request ends as a log line. That line tells which id was
  // built.
  missingContent.allow(Missing::SOUND, {"*"});
  navigator.screen = &screens.LOBBY;
  auto asked = [&](const auto& ask) {
    log.lines.clear();
    sounds.onEnterFrame();
    ask();
    std::string ids;
    // Cuts the id out of the message by dropping 24 characters in front and 10 behind, 34 in all.
    // A line of 40 characters leaves 6. If the wording of the message changes, these numbers must
    // follow; a line shorter than 24 would make substr throw.
    for (const auto& line : log.lines) ids += line.substr(24, line.size() - 34) + " ";
    return ids;
  };
  auto twoBalls = [&] { sounds.playBall("b7_CLASS"), sounds.playBall("b8_CLASS"); };
  EXPECT_EQ(asked(twoBalls), "");
  screens.LOBBY.asyncSoundsComplete = true;
  // Two balls in one frame lead to one request, for the first. Its id carries the language but no
  // voice.
  EXPECT_EQ(asked(twoBalls), "EN_b7_CLASS ");

  speak(Locale::de_DE);
  sounds.voice(VarloSounds::FEMALE_VOICE);
  auto ended = SoundID::TOURNEY_ENDED_LOC;
  // In the lobby, German falls back to EN_ for this line, while Spanish below gets ES_. The line
  // has only the language in front; the call after it gets voice and language.
  EXPECT_EQ(asked([&] { sounds.playVoice(ended, {}, 1, {}, true); }), "EN_encerrou_torneio_CLASS ");
  EXPECT_EQ(asked([&] { sounds.playVoice("x", {}, 0, {}, false, "", true); }), "LOC_F_EN_x ");
  speak(Locale::es_LA);
  EXPECT_EQ(asked([&] { sounds.playVoice(ended, {}, 1, {}, true); }), "ES_encerrou_torneio_CLASS ");
}

}  // namespace
}  // namespace varlo
