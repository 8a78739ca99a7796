/*
 * Works the settings panel in a running app as a player would: the tests find buttons by name, tap
 * or swipe them, and check which screen opens, what is stored and whether the panel has closed.
 * Each test first reaches the lobby or a room and then opens the panel, and where the chat matters
 * it waits for that, too. `InRoom` and `Desktop` take the place of a service in the shared
 * `VarloContext`, to show the panel in another room or on another device. The real service has to
 * be put back before they are destroyed.
 */
#include "varlo/hud/settings/panel/settings.h"

#include "domain/context/platform_services.h"
#include "domain/player/player_settings.h"
#include "domain/texts/locale_manager.h"
#include "engine/data/remote_props.h"
#include "mob/cache/cache.h"
#include "qorbin/statics.h"
#include "qorbin/text/text_utils.h"
#include "support/device.h"
#include "varlo/app.h"
#include "varlo/features/chat/zuv_client_services.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/support/quibo_controller.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/hud/settings/panel/bingo_choosers.h"
#include "varlo/hud/settings/panel/language_view.h"
#include "varlo/hud/settings/panel/settings_buttons.h"
#include "varlo/hud/settings/panel/settings_support.h"
#include "varlo/person.h"
#include "view/sounds/sounds.h"

using namespace varlo;

namespace {

class SettingsTest : public AppTest {
 protected:
  static bool isOpen() { return Settings::ME->visible(); }

  // Screens that have opened by themselves are closed first, since they could cover the button. A
  // failed `ASSERT_TRUE` leaves only this function, and the test that called it goes on.
  void openMenu() {
    await("the menu button", [] { return findNamed("menu"); });
    closeScreens();
    choose("menu");
    ASSERT_TRUE(isOpen());
  }
  /// The names of the visible large buttons, from top to bottom.
  static std::string column() {
    // Sorts by height first and then from left to right, so that buttons in the same row have a
    // fixed order, too.
    auto buttons = findAll<SettingsButton>();
    std::ranges::sort(buttons, {},
                      [](auto* button) { return std::pair(middleOf(*button).y, middleOf(*button).x); });
    std::string names;
    for (auto* button : buttons) names += (names.empty() ? "" : " ") + button->name();
    return names;
  }

  Browser browser;
};

/// Pretends that the player is in the given room, even if the app cannot open that room.
struct InRoom : NavigationServices {
  // `real` is set before the body replaces the navigator, and the destructor puts it back. Two of
  // these must therefore end in the reverse order of their creation.
  explicit InRoom(PrimaryScreen& room) : room(&room), real(navigator()) { VarloContext::ME->navigator(this); }
  ~InRoom() override { VarloContext::ME->navigator(real); }
  PrimaryScreen* primary() const override { return room; }
  void syncing(bool) override {}
  // Opens nothing and only notes which screen was asked for, so a test can check the request
  // without the room.
  void triggerNonPrimary(NonPrimaryScreen& screen, Ref<Invocation>, Value::List) override { asked = &screen; }
  bool gameExitLock() const override { return true; }

  PrimaryScreen* room;
  NavigationServices* real;
  NonPrimaryScreen* asked = nullptr;
};

}  // namespace

TEST_F(SettingsTest, EveryPageOpensFromTheLobby) {
  reachLobby();
  openMenu();
  EXPECT_EQ(column(), "zuvChat settingsProfile Music audio Support opinion rateUs");
  EXPECT_FALSE(findNamed("exitGame"));
  choose("Support");
  EXPECT_FALSE(findNamed("SupportPage")) << "grey until the chat is there";
  // A tap beside the panel closes it, but it needs a moment to slide out.
  tap(700, 600);
  pass(0.6);
  EXPECT_FALSE(isOpen());

  awaitChat();
  openMenu();
  picture("app_settings_lobby");
  back();
  pass(0.6);
  EXPECT_FALSE(isOpen());
  Person helper(local, "Olga", 2);
  onHost([&](host::Backend& backend) { backend.obey("operator " + std::to_string(helper.id)); });
  helper.hello();
  // The chat alone does not enable the support page, so the helper, now an operator, writes again
  // at each check until it is available.
  await("support", [&] {
    helper.send("qbozp");
    return QuiboController::ME->isSettingsAvailable();
  });
  openMenu();
  choose("Support");
  picture("app_settings_support");
  choose("Support_chat");
  picture("app_settings_subjects");
  choose("back");
  EXPECT_FALSE(findNamed("STORE")) << "the arrow closes the subjects first";
  choose("loginemail");
  EXPECT_EQ(browser.pages(), std::vector<std::string>{"https://www.example.com/support"});
  EXPECT_FALSE(isOpen());

  // The panel was closed from the support page, but it must open at its first page again.
  openMenu();
  EXPECT_FALSE(findNamed("SupportPage"));
  for (const char* button : {"Support", "Support_chat", "GAME_BUG"}) choose(button);
  EXPECT_TRUE(!isOpen() && Zuv::ME->isZuvVisible());
  leaveChat();
  pass(1);

  openMenu();
  choose("More");
  picture("app_settings_more");
  choose("backpack");
  EXPECT_EQ(browser.pages().back(), "https://www.example.com/varlobingo/backpack/index.html?en_US&backpack");
  choose("language");
  picture("app_settings_languages");
  choose("back");
  EXPECT_FALSE(findNamed("languagePage"));
  // Only 0.2 seconds pass here, so the back key arrives while the page is still moving. It must
  // close this one page and leave the one below.
  tapNamed("language");
  pass(0.2);
  key(App::BACK);
  pass(0.5);
  EXPECT_FALSE(findNamed("languagePage")) << "the back key does not wait until the page has slid in";
  EXPECT_TRUE(findNamed("MorePage"));
  choose("marathon");
  ASSERT_TRUE(opens(Screens::ME->MARATHON));
  for (const char* button : {"menu", "More", "marathon"}) choose(button);  // it opens only once
  EXPECT_FALSE(isOpen());

  for (auto [button, screen] :
       {std::pair<const char*, NonPrimaryScreen*>{"opinion", &Screens::ME->FEEDBACK_POPUP},
        {"settingsProfile", &Screens::ME->PROFL}}) {
    openMenu();
    choose(button);
    EXPECT_TRUE(opens(*screen)) << button;
  }

  openMenu();
  Screens::ME->FEEDBACK_POPUP.trigger();
  pass(1);
  EXPECT_TRUE(isOpen()) << "what comes by itself waits for the menu";
  back();
  EXPECT_TRUE(opens(Screens::ME->FEEDBACK_POPUP));
  closeScreens();

  // The swipes start on the buttons. Neither the rating dialog nor the music switch may react,
  // although the finger went down on them.
  openMenu();
  for (const char* button : {"rateUs", "Music"}) {
    Point at = middleOf(*findNamed(button));
    swipe(at, {at.x, at.y - 200});
  }
  EXPECT_FALSE(Dialogs::ME->current()) << "a swipe presses nothing";
  EXPECT_TRUE(Sounds::ME->music());
  choose("Music");
  EXPECT_FALSE(Sounds::ME->music());
  choose("rateUs");
  answerDialog(1);
  EXPECT_TRUE(opens(Screens::ME->FEEDBACK_POPUP)) << "who does not like the game is asked why";
}

TEST_F(SettingsTest, SoundAndLanguageHoldAtTheNextStart) {
  reachDoor();
  // The settings panel is built during this wait, before the player logs in. It must still list the languages
  // that the host names after the login.
  pass(6);
  reachLobby();
  openMenu();
  choose("Music");
  choose("audio");
  // The first tap must reach the cache at once, because the next start reads it. The second tap
  // turns the effects on again, so that only the music stays off.
  EXPECT_FALSE(Cache::ME->cachedProps()->fxEnabled()) << "the next start greets him with a sound";
  choose("audio");
  EXPECT_FALSE(Sounds::ME->music());
  EXPECT_TRUE(Sounds::ME->fx());

  choose("More");
  choose("language");
  EXPECT_EQ(findAll<LanguageItem>().size(), 2u) << "those that the host speaks";
  choose("back");

  // The list follows what the host names at the moment when the page opens. With all languages it
  // is longer than the screen, which the swipes below need.
  std::string many;
  for (const auto* locale : LocaleManager::ALL()) many += locale->code;
  RemoteProps::ME->props.put("SpokenLocales", many);
  choose("language");
  auto rows = findAll<LanguageItem>([](auto& row) { return row.selected(); });
  ASSERT_EQ(rows.size(), 1u);
  EXPECT_EQ(rows[0]->name(), "en_US");
  swipe({200, 900}, {200, 260});
  swipe({200, 900}, {200, 260});
  EXPECT_TRUE(isOpen()) << "a drag chooses nothing";
  EXPECT_LT(middleOf(*findNamed("ru_RU")).y, Statics::TOTAL_H);
  picture("app_settings_languages_end");
  swipe({200, 260}, {200, 900});
  swipe({200, 260}, {200, 900});
  choose("es_LA");  // he changes his mind, and then the line is bad
  openMenu();
  choose("More");
  choose("language");
  // The choice of Portuguese gets lost on its way to the host. The running app keeps English texts
  // and number formats, but after the restart the last choice must win over the Spanish one that
  // was sent before.
  loseRequest("rpw");
  choose("pt_BR");
  EXPECT_FALSE(isOpen());
  settle();
  EXPECT_EQ(Dictio::get("language"), "Language");
  EXPECT_EQ(TextUtils::formatNumber(64'000), "64,000") << "sixty-four, for who reads English";

  restart();
  EXPECT_EQ(Dictio::get("loading"), "Carregando") << "the loading picture speaks it, too";
  EXPECT_FALSE(Cache::ME->cachedProps()->musicEnabled());
  reachLobby();
  EXPECT_EQ(Dictio::get("language"), "Idioma");
  EXPECT_EQ(PlayerInfo::ME->uinfo->retrieveFirstName(), "Convidado");
  EXPECT_EQ(TextUtils::formatNumber(64'000), "64.000");
  EXPECT_STREQ(DeviceInfo::ME->says("Store", "Loja"), "Loja") << "so do the dialogs of the device";
  EXPECT_FALSE(Sounds::ME->music());
  awaitChat();
  openMenu();
  EXPECT_TRUE(findPicture("menu-ic-vnone") && findPicture("menu-ic-fx2"));
  picture("app_settings_lobby_pt");
  choose("More");
  picture("app_settings_more_pt");
  // Both taps hit the same point. The first opens the page, and the second falls where a language
  // may have slid under the finger by then.
  Point button = middleOf(*findNamed("language"));
  for (int i = 0; i < 2; ++i) {
    tap(button.x, button.y);
    pass(0.3);
  }
  pass(0.6);
  EXPECT_TRUE(isOpen()) << "a double click on the button chooses no language";
  EXPECT_EQ(findAll<LanguageItem>().size(), 2u);
  picture("app_settings_languages_pt");
}

TEST_F(SettingsTest, LeavesTheRoomInMidRoundWithItsPayout) {
  enterRoom(zavi::HammerBonus);
  openMenu();
  EXPECT_EQ(column(), "live zuvChat vip settingsProfile Music audio howToPlay Support");
  picture("app_settings_room");
  choose("howToPlay");
  EXPECT_TRUE(opens(Screens::ME->HELP_ZAVI));
  openMenu();
  choose("vip");
  EXPECT_TRUE(opens(Screens::ME->VIP_STARS));
  openMenu();
  choose("live");
  EXPECT_TRUE(opens(Screens::ME->LIVE));

  openMenu();
  Point exit = middleOf(*findNamed("exitGame"));
  swipe(exit, {exit.x, exit.y + 300});
  EXPECT_TRUE(inRoom()) << "a finger that slips off does not leave";
  back();

  // The prize is in the balance as soon as the round has been played, while its balls are still
  // being shown. This balance is what the books must hold after leaving.
  int before = coins();
  play(zavi::Script().win(zavi::Pattern::DOUBLE_LINE_12, 28));
  int after = coins();
  EXPECT_GT(after, before);
  choose("menu");
  // Without this check the test could pass with a round that has already ended, which would prove
  // nothing.
  ASSERT_NE(playback(), zavi::RoundMotion::State::IDLE);
  choose("exitGame");
  await("the lobby", inLobby);
  EXPECT_TRUE(locked().nil());
  EXPECT_EQ(settledBooks().coins, after);
}

TEST_F(SettingsTest, WaitingMessagesShowUntilTheChatIsOpened) {
  reachLobby();
  awaitChat();
  openMenu();
  choose("zuvChat");
  EXPECT_TRUE(opens(Screens::ME->PROFL)) << "a guest needs a profile first";
  takeProfile();
  closeScreens();
  hud<ZuvServices>()->notifyZuv(false);
  hud<ZuvServices>()->notifyZuv(true);
  pass(1);
  auto* menu = static_cast<OpenSettingsButton*>(findNamed("menu"));
  EXPECT_TRUE(menu->newMessage());
  picture("app_settings_notice");
  openMenu();
  EXPECT_TRUE(shows(Dictio::get("newMessage")));
  EXPECT_EQ(findAll<NewMessage>().size(), 2u);
  picture("app_settings_messages");
  choose("zuvChat");
  EXPECT_FALSE(menu->newMessage());
  leaveChat();
  openMenu();
  EXPECT_FALSE(find<NewMessage>() || shows(Dictio::get("newMessage")));
}

TEST_F(SettingsTest, BingoRoomsChooseDauberAndAnnouncer) {
  reachLobby();
  pass(5);
  auto& stored = *PlayerSettings::ME;
  // Shows the panel directly, because `InRoom` only pretends that the player is in the room, so
  // the room's own menu button is not there.
  auto open = [&] {
    Settings::ME->show();
    pass(0.5);
  };
  {
    InRoom amblo(Screens::ME->AMBLO);
    // This room has three daubers, so a stored fifth one appears as the third. The next tap
    // therefore goes on to the first, not to a sixth.
    stored.ambloDauber(PlayerSettings::DAUBER5);
    open();
    EXPECT_TRUE(findPicture("menu-ic-daubcoracao")) << "the last that this room has";
    picture("app_settings_bingo");
    for (auto next : {"DAUBER1", "DAUBER2", "DAUBER3", "DAUBER1"}) {
      choose("Dauber");
      EXPECT_EQ(stored.ambloDauber(), next);
    }
    // Three taps lead back to the man's voice, which is where the second room below starts. There
    // the next tap skips the woman's voice.
    for (auto next : {"FEMALE", "NO_VOICE", "MALE"}) {
      choose("Voice");
      EXPECT_EQ(stored.voiceEnabled(), next);
    }
    choose("exitGame");
    EXPECT_EQ(amblo.asked, &Screens::ME->RESERVED_CARDS_EXIT_ROOM_CONFIRMATION);
  }
  InRoom trunda(Screens::ME->TRUNDA);
  open();
  EXPECT_FALSE(find<DauberButton>()->enabled());
  choose("Voice");
  EXPECT_EQ(stored.voiceEnabled(), "NO_VOICE") << "it has no woman's voice";
}

TEST_F(SettingsTest, WhatIsNoPhoneOffersTheFullScreenAndNoRating) {
  struct Desktop : PlatformServices {
    // Must be read before `Desktop` is installed, while the context still holds the phone's
    // services. The profile is passed on from there, so the player stays the same.
    PlatformServices* phone = VarloContext::ME->platformServices();
    MorveskProfile& profile() override { return phone->profile(); }
    bool mobile() const override { return false; }
    bool network() const override { return true; }
    void initiatePayment(const Ref<Product>&, const std::string&) override {}
    void killApp(bool) override {}
  };
  reachLobby();
  Desktop desktop;
  VarloContext::ME->platformServices(&desktop);
  openMenu();
  EXPECT_EQ(column(), "zuvChat settingsProfile Music audio Support opinion");
  picture("app_settings_desktop");
  choose("Fullscreen");
  EXPECT_FALSE(isOpen());
  openMenu();
  EXPECT_TRUE(shows(Dictio::get("Normalscreen")));
  // `desktop` ends with this test, so the context must not go on pointing to it.
  VarloContext::ME->platformServices(desktop.phone);
}
