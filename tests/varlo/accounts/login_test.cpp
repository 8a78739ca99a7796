/*
 * Plays whole account stories with the running app and a local host: making a profile, proving an
 * address by a code, changing accounts, locks, and reloads. A test taps and types as a player
 * does, and then compares what the app holds with the host's books. The helpers build on each
 * other: `swapTo` opens the profile and uses `prove`, which asks for a code and types it. Each
 * code goes into `secrets` on the way, and `TearDown` searches the log of the whole test for them.
 * Faults of the server must be set before the request that they should hit.
 */
#include <gmock/gmock.h>

#include "domain/flags/flags.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_settings.h"
#include "engine/net/data_source_dispatcher.h"
#include "host/features/accounts.h"
#include "host/features/late_prizes.h"
#include "support/social.h"
#include "varlo/app.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/accounts/phone_format.h"
#include "varlo/features/rewards/zivovo.h"
#include "varlo/features/vip/vip_controller.h"
#include "varlo/games/inventories.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/hud/login/login_screen.h"
#include "varlo/hud/login/login_screen_controller.h"
#include "varlo/hud/profile/profl_screen.h"
#include "varlo/person.h"
#include "varlo/sounds/varlo_sounds.h"

using namespace varlo;

namespace {

class AccountsTest : public AppTest {
 protected:
  static constexpr const char* ANA = "ana@x.org";

  void start() override {
    AppTest::start();
    Utils::loggerImpl()->connectLogReceiver(log);
  }
  /// Checks that the log of the whole test has no address, phone number, code or device id.
  void TearDown() override {
    // Proves that the log was collected at all. With an empty log, the search for secrets below
    // would find nothing and pass.
    EXPECT_THAT(log.all, testing::HasSubstr("MHello"));
    // The phone number is searched for both as plain digits and as the input field shows it. The
    // device id is the current one; `anotherDevice` has added earlier ones.
    secrets.insert(secrets.end(), {"@x.org", "11987654321", "98765-4321", deviceId()});
    for (const auto& secret : secrets) {
      for (auto at = log.all.find(secret); at != log.all.npos; at = log.all.find(secret, at + 1)) {
        // A code can also turn up by chance within a longer number: 123456 is part of 91234567. So
        // a hit next to another digit does not count.
        bool inANumber = std::isdigit(log.all[at + secret.size()]) || std::isdigit(log.all[at - 1]);
        EXPECT_TRUE(inANumber) << log.all.substr(log.all.rfind('\n', at), 300);
      }
    }
    AppTest::TearDown();
  }
  static std::string deviceId() { return varlo::CredentialServices::uniqueId(); }

  /// Collects all log lines, because the log itself keeps only the last ones.
  struct WholeLog : LogReceiver {
    void setText(const std::string& text) override {
      // The receiver gets the log's whole text each time, and only what is new is added: after "a
      // b", the text "a b c" adds " c". If the log has dropped its oldest lines, the text no
      // longer starts with `last` and is added in full. Lines may then stand in `all` twice, which
      // does not disturb a search.
      all += text.substr(text.starts_with(last) ? last.size() : 0);
      last = text;
    }
    std::string all, last;
  } log;
  std::vector<std::string> secrets;

  // Null while no login screen is open. Several tests use this to check that the login has closed.
  static LoginScreen* login() { return LoginScreenController::ME->screen(); }
  static const Identity& identity() { return *varlo::CredentialServices::ME->identity(); }
  static ProflScreen::Step profileStep() { return find<ProflScreen>()->step(); }
  static bool says(const char* key, const Dictio::Params& params = {}) {
    return shows(Dictio::get(key, params));
  }
  void awaitWords(const char* key, const Dictio::Params& params = {}) {
    await(
        key, [&] { return says(key, params); }, 20);
    pass(0.1);
  }
  void tapWords(const char* key) {
    tapText(Dictio::get(key));
    pass(0.1);
  }
  void tapBack() {
    tapPicture("btn_back_sk");
    pass(0.1);
  }
  /// Replaces the text of an input field.
  void fill(InputField& field, const std::string& text) {
    tapOn(field.input());
    field.setSelection();
    // Deletes with the backspace key, as a player would, so that the field's own handling of keys
    // takes part. The number of presses is fixed beforehand, so the loop ends even if the field
    // refuses to delete something.
    for (int left = field.textLength(); left > 0; --left) key(8);
    type(text);
  }
  // Hides the function of the base class, so that no code can be used in these tests without being
  // searched for in the log.
  std::string sentCode() { return secrets.emplace_back(AppTest::sentCode()); }
  void typeCode(const std::string& code) {
    type(code);
    tapWords("Next");
    settle();
  }
  void next() {
    // Finds the button by its state and not by its words. It may be disabled while an address is
    // being checked, so this waits until a button can be pressed, and takes the first one.
    auto enabled = [] { return findAll<PlateButton>([](auto& button) { return button.isEnabled(); }); };
    await("a way on", [&] { return !enabled().empty(); });
    tapOn(*enabled().at(0));
  }
  /// Types a Brazilian phone number, and waits until the server has checked it.
  void fillPhone(const std::string& digits) {
    const auto& box = *login()->centerBoxInput;
    fill(*box.inputCountry, "55");
    fill(*box.inputPhone, digits);
    settle();
  }
  void askForCode(const std::string& email) {
    fill(*login()->centerBoxInput->inputEmail, email);
    next();
    awaitWords("proflsentcode");
  }
  void prove(const std::string& email) {
    askForCode(email);
    typeCode(sentCode());
  }

  void openProfile() {
    closeScreens();
    Screens::ME->PROFL.trigger();
    ASSERT_TRUE(opens(Screens::ME->PROFL));
  }
  /// Asks for another account, and proves that it is the player's. He has not said yes to the change yet.
  void swapTo(const std::string& email) {
    // Stops at the question whether to change accounts. The test must then press "CONFIRM" or
    // cancel.
    openProfile();
    tapWords("proflswitchaccount");
    tapWords("Connect");
    prove(email);
  }
  void awaitPlay(int pid) {
    await("the lobby", [&] { return !login() && game->opened() && inLobby() && player() == pid; });
    settle();
    // Answers that arrive while the app settles can still change the screen, so the lobby is
    // awaited a second time before the remaining screens are closed.
    await("the lobby", inLobby);
    closeScreens();
  }
  void anotherDevice() {
    // The old id must be noted before the files are removed, because the app cannot tell it
    // afterwards. With an empty disk, the restarted app knows neither the player nor his session.
    secrets.push_back(deviceId());
    for (const auto& file : std::filesystem::directory_iterator(disk())) std::filesystem::remove_all(file);
    warm = true;
    restart();
    reachDoor();
    pass(1);
  }
  /// Creates a player on another device, whose account has the mail address `email`.
  Person owner(const std::string& email, std::int64_t moreCoins) {
    Person person(local, "Bea", 4);
    attach(person, email);
    // These coins come on top of those that each new player gets, so tests expect `FIRST_COINS`
    // plus this number.
    onHost([&](host::Backend& backend) { backend.players.addMoney(person.id, 0, moreCoins); });
    return person;
  }
  void attach(Person& person, const std::string& address) {
    person.attach(address, [this] { return sentCode(); });
  }
  /// Runs a command on the host that ends the player's session. Waits until the app notices that, and reloads
  /// the game.
  void console(const std::string& line) {
    ASSERT_TRUE(local.obey(line));
    // The app learns of the ended session only from an answer of the host, so some request must be
    // sent. This one will do.
    VipController::ME->request();
    await("the end of the session", [] { return Screens::ME->DUPLICATE_LOGIN.showing(); });
    pass(0.8);
    // The notice comes either as a dialog or as a screen with its own button. Both lead to a
    // reload.
    if (Dialogs::ME->current()) {
      answerDialog();
    } else {
      tapWords("Reload");
    }
  }
};

}  // namespace

TEST_F(AccountsTest, AGuestMakesAProfileAndFindsHisCoinsOnAnotherDevice) {
  reachDoor();
  pass(1);
  picture("app_accounts_choices");
  tapWords("FacebookConnect");
  answerDialog();
  ASSERT_TRUE(offersGuest()) << "no social network: a notice, and no wait";
  // A second greeting while the player is still choosing must not create an account. The host is
  // asked for player 1, the id that the first account would get.
  varlo::CredentialServices::ME->resendHello();
  settle();
  EXPECT_FALSE(onHost([](host::Backend& backend) { return backend.players.exists(1); }))
      << "a flicker signs nobody up";

  reachLobby();
  pass(6);
  tapNamed("menu");
  pass(1);
  tapNamed("settingsProfile");
  ASSERT_TRUE(opens(Screens::ME->PROFL));
  picture("app_accounts_choose");
  tapWords("proflecreate");
  auto& names = *find<ProflNameComp>();
  // Each of these last names must keep the player at the name step. Among them are blanks,
  // characters that show nothing, and one that turns the direction of writing.
  for (const char* noName : {"an", "<MODERATOR>", "    ", "\u3164\u3164\u3164", "\u202Eana"}) {
    fill(*names.inputName, "aNA");
    fill(*names.inputLastName, noName);
    tapWords("Next");
    ASSERT_EQ(profileStep(), ProflScreen::NAME_STEP) << noName;
  }
  fill(*names.inputLastName, "da costa");
  picture("app_accounts_name");
  tapWords("Next");
  picture("app_accounts_pictures");
  EXPECT_FALSE(says("proflchangebadge"));
  tapOn(*findAll<ProflThumb>([](auto& thumb) { return thumb.id == 10; }).at(0));
  pass(1);
  picture("app_accounts_ready");
  tapWords("ok");
  settle();
  int ana = player();
  auto stored = onHost([&](host::Backend& backend) { return backend.the<host::Accounts>().profile(ana); });
  // The names were typed as "aNA" and "da costa". The host must have stored the tidied form, and
  // the app must show the same.
  EXPECT_EQ(stored.name + " " + stored.lastName + " " + std::to_string(stored.picture), "Ana Dacosta 10");
  EXPECT_EQ(PlayerInfo::ME->uinfo->fullName(), "Ana Dacosta");

  // The player adds an address and a phone number.
  openProfile();
  picture("app_accounts_settings");
  tapWords("loginemail");
  EXPECT_FALSE(offersGuest());
  picture("app_accounts_add");
  tapWords("Connect");
  // This address has no ending, so the enter key must not start a check.
  fill(*login()->centerBoxInput->inputEmail, "ana@x");
  key(13);
  EXPECT_FALSE(says("checking"));
  askForCode("Ana@x.org");
  // Adding an address to the current account must not begin a new session, so the id is compared
  // after the code has been accepted.
  std::string session = PlayerInfo::ME->sessionId;
  typeCode(sentCode());
  pass(0.6);
  picture("app_accounts_confirmed");
  EXPECT_TRUE(says("svoAccountConfirmed", {{"type", Dictio::get("loginemail")}}));
  // The address was typed with a capital letter and is kept in small ones.
  EXPECT_EQ(identity().email, ANA);
  EXPECT_EQ(PlayerInfo::ME->sessionId, session);
  // The confirmation closes by itself after a while; nobody presses anything here.
  pass(5);
  ASSERT_FALSE(login());

  openProfile();
  tapWords("loginphone");
  tapWords("Connect");
  auto& box = *login()->centerBoxInput;
  tapOn(*box.inputEmail);
  type("another@x.org");
  EXPECT_EQ(box.inputEmail->text(), ANA) << "it would take the place of the one that he has";
  // This number is refused because it is not a mobile one. The next one is accepted, and the same
  // form can be used again without going back.
  fillPhone("1133334444");
  awaitWords("loginnotmobile");
  fillPhone("11987654321");
  EXPECT_EQ(box.inputPhone->text(), "(11) 98765-4321");
  picture("app_accounts_phone");
  next();
  awaitWords("proflsentcode");
  typeCode(sentCode());
  EXPECT_EQ(identity().phone, "55.11987654321");
  back();
  ASSERT_FALSE(login());

  hud()->addMoneyAndUpdate(&StatsAction::CREDIT, StatsMoney::makeCoins(777));
  settle();
  int coins = MainStats::ME->coins();

  // From here on, the app has nothing on its disk. Coins, picture and names can only come from the
  // host, after the address has been proved.
  anotherDevice();
  tapWords("Connect");
  picture("app_accounts_address");
  prove(ANA);
  awaitPlay(ana);
  EXPECT_EQ(MainStats::ME->coins(), coins);
  EXPECT_EQ(PlayerInfo::ME->uinfo->annex()->pix, 10);
  openProfile();
  picture("app_accounts_whole");
  tapOn<ProflUser>();
  EXPECT_TRUE(says("proflchangedays", {{"day", 7}})) << texts();
  picture("app_accounts_picture_locked");
  // The picture has just been chosen and may be changed again after seven days, so a tap on
  // another one must lead nowhere.
  tapOn<ProflThumb>();
  EXPECT_EQ(profileStep(), ProflScreen::PHOTO_STEP);
}

TEST_F(AccountsTest, AVipChangesBadgeAndPictureAndKeepsHisName) {
  takeProfile("Ana", 2);
  onHost([](host::Backend& backend) {
    backend.database.run("INSERT OR REPLACE INTO vips VALUES(?, 2, 60, 0, 0, 1, 1)", {player()});
    backend.players.setFlag(player(), FlagInventory::CAN_CHANGE_PROFL_NAME.id, true);
  });
  // Lets the seven days pass in which a picture cannot be changed.
  skip(7 * host::Clock::DAY);
  restart();
  reachLobby();
  openProfile();
  tapOn<ProflUser>();
  tapWords("proflchangebadge");
  picture("app_accounts_badges");
  // Looks the tile up anew for each use, because swiping moves it.
  auto tile = [](int id) {
    return findAll<AvatarBadges>([&](auto& one) { return one.badgeId == id; }).at(0);
  };
  auto turnTo = [&](int id) {
    // Swipes until the tile is at most 260 away from x = 384. A tile at 900 is 516 away, so the
    // hand moves left, from 384 to 204; one at 600 is 216 away and can be tapped. After eight
    // swipes it gives up, so that a list that does not move cannot hang the test.
    for (int left = 8; left > 0 && std::abs(middleOf(*tile(id)).x - 384) > 260; --left) {
      swipe({384, 800}, {middleOf(*tile(id)).x > 384 ? 204.0 : 564.0, 800});
      pass(0.5);
    }
  };
  turnTo(43);
  picture("app_accounts_badges_locked");
  tapOn(*tile(43));
  ASSERT_EQ(profileStep(), ProflScreen::BADGES_VIP) << "level 3 is locked";
  turnTo(33);
  tapOn(*tile(33));
  ASSERT_EQ(profileStep(), ProflScreen::BADGES_PLACE);
  // Each press moves the badge to its next place. There are four, so six presses end at the third,
  // which has the number 2.
  for (int corners = 0; corners < 6; ++corners) tapPicture("profile-cardavatarstroke");
  picture("app_accounts_badge_place");
  tapWords("ok");
  picture("app_accounts_vip");
  EXPECT_TRUE(findPicture("Avatar33_sk"));

  tapOn<ProflUser>();
  // Picture 6 is only looked at and then left with the arrow. Picture 8 is the one that is
  // confirmed, and the one that must be there after the restart.
  tapOn(*findAll<ProflThumb>([](auto& thumb) { return thumb.id == 6; }).at(0));
  EXPECT_TRUE(findPicture("Avatar33_sk")) << "the preview shows him with his new badge";
  tapBack();
  tapOn(*findAll<ProflThumb>([](auto& thumb) { return thumb.id == 8; }).at(0));
  tapWords("ok");
  settle();

  restart();
  reachLobby();
  const auto& user = *PlayerInfo::ME->uinfo;
  EXPECT_EQ(user.fullName(), "Ana Costa");
  EXPECT_EQ(user.annex()->pix, 8);
  // The label holds the badge and its place in one number: badge 33 at place 2 gives 33 * 4 + 2 =
  // 134.
  EXPECT_EQ(VipController::ME->getAvatarLabel(user), 33 * 4 + 2);
  // Changing badge and picture must not use up the right to change the name.
  EXPECT_TRUE(MainStats::ME->containsFlag(FlagInventory::CAN_CHANGE_PROFL_NAME));
}

TEST_F(AccountsTest, ACodeThatFailsEndsInWordsThatSayWhatToDo) {
  reachDoor();
  pass(1);
  tapWords("Connect");
  fill(*login()->centerBoxInput->inputEmail, "ana@@x.org");
  next();
  awaitWords("invalidEmaill");

  // The player cancels the login before the answer for his address arrives. The late answer must not continue
  // the login.
  local.server.faults.delay(150);
  local.server.faults.some(host::Fault::LATE, 1);
  fill(*login()->centerBoxInput->inputEmail, "first@x.org");
  next();
  // The answer is still on its way at this point. After it has arrived, the app must still offer
  // the choices of the first screen.
  LoginScreenController::ME->btnCancelClick();
  settle();
  local.server.faults.none();
  ASSERT_TRUE(offersGuest());

  tapWords("Connect");
  // two answers get lost, so the app must repeat its requests before the player can type the code
  for (int answers = 2; answers > 0; --answers) local.server.faults.next(host::Fault::CUT);
  askForCode(ANA);
  std::string code = sentCode();
  // Makes a code of six digits that differs from the right one: for the code 123456, `wrong(1)` is
  // 123457 + 100000 = 223457. The remainder keeps the result below 1000000.
  auto wrong = [&](int number) { return std::to_string((std::stoi(code) + number) % 900'000 + 100'000); };
  typeCode(wrong(1));
  // There are five tries, and one is used up, so four are left.
  EXPECT_TRUE(says("invalidCode", {{"num", 4}})) << texts();
  picture("app_accounts_wrong_code");
  // Uses up the other four tries. After that, even the right code must be refused.
  for (int guess = 2; guess <= 5; ++guess) typeCode(wrong(guess));
  typeCode(code);
  EXPECT_TRUE(says("tooManyTries")) << texts();

  tapBack();
  askForCode(ANA);
  // Eleven minutes are longer than a code is valid. The player has to go back and ask for a new
  // one.
  skip(11 * 60);
  typeCode(sentCode());
  EXPECT_TRUE(says("codeExpired")) << texts();

  tapBack();
  askForCode(ANA);
  code = sentCode();
  typeCode(wrong(1));
  // The right code meets maintenance first and a broken line next. Neither may use it up or end
  // the login: as soon as the line is good, the app must get in without another press.
  local.maintenance(true);
  typeCode(code);
  answerDialog();
  local.maintenance(false);
  local.server.faults.some(host::Fault::CUT, 1);
  next();
  awaitWords("checkYourInternet");
  local.server.faults.none();
  // The id is 1, so none of the failed attempts above has created an account.
  awaitPlay(1);
  EXPECT_EQ(identity().email, ANA) << "a free address makes a new account";
}

TEST_F(AccountsTest, AfterTheGuessesOfStrangersTwoCodesLeadIn) {
  reachDoor();
  // Five devices ask for codes for the same address, and each sends a wrong one. The owner must
  // not be shut out by this, but his first right code is no longer enough.
  for (int i = 0; i < 5; ++i) {
    Person stranger(local);
    Value::Record address{{"device", stranger.device}, {"type", "EMAIL"}, {"payload", ANA}};
    stranger.send("crld", address);
    address.emplace_back("code", "1");
    stranger.send("crlv", address);
  }
  pass(1);
  tapWords("Connect");
  askForCode(ANA);
  typeCode(sentCode());
  EXPECT_TRUE(says("anotherCode")) << texts();
  picture("app_accounts_second_code");
  // This is a new code from a second message. Together, the two codes prove that the address is
  // his.
  type(sentCode());
  tapWords("Next");
  awaitPlay(1);
  EXPECT_EQ(identity().email, ANA);
}

TEST_F(AccountsTest, ALockRunsOutABlockDoesNotAndASignedOutDeviceProvesItself) {
  auto bea = owner("bea@x.org", 55);
  reachLobby();
  std::string guest = std::to_string(player());

  console("lock " + guest + " 3725");
  // 3725 seconds are one hour, two minutes and five seconds. The text ends before the last digit,
  // so it fits as long as fewer than ten seconds are shown.
  await("the lock", [] { return shows("1h02'0"); });
  picture("app_accounts_lock");
  back();
  answerDialog(1);
  ASSERT_TRUE(login()) << "the back key does not open it";
  skip(3725);
  // When the time is over, the app must go on by itself with the same player.
  awaitPlay(std::stoi(guest));

  LoginScreenController::ME->open("email");
  askForCode(ANA);
  // The lock falls into the middle of a login, between the request for the code and its use. When
  // it has run out, the player must be back in his game, now with the new address.
  ASSERT_TRUE(local.obey("lock " + guest + " 9"));
  typeCode(sentCode());
  VipController::ME->request();
  awaitPlay(std::stoi(guest));
  EXPECT_FALSE(Dialogs::ME->current()) << "nobody has taken his session";

  ASSERT_TRUE(local.obey("block " + guest));
  restart();
  await("the block", [] { return login() && says("blockedHelp"); });
  picture("app_accounts_blocked");
  tapWords("sorvaneConnectNewAccount");
  // Going back and choosing the same way again must work, because a blocked player has no other
  // way on.
  tapBack();
  tapWords("sorvaneConnectNewAccount");
  local.server.faults.next(host::Fault::CUT);  // a lost request must not throw him back
  prove("bea@x.org");
  awaitPlay(bea.id);

  console("signout " + std::to_string(bea.id));
  awaitWords("recentAccounts");
  // After a sign-out, the device shows the address only in part, and the player must type it in
  // full to prove that he knows it.
  EXPECT_TRUE(shows("b***@x.org"));
  EXPECT_FALSE(offersGuest());
  tapPicture("svo-mailseal");
  EXPECT_TRUE(says("insertMail"));
  picture("app_accounts_recent");
  prove("bea@x.org");
  awaitPlay(bea.id);
  EXPECT_EQ(MainStats::ME->coins(), books(bea.id).coins);

  console("block " + std::to_string(bea.id));
  await("the block", [] { return says("blockedHelp"); });
  EXPECT_TRUE(shows("bea@x.org")) << texts();
  // A lock of zero seconds also lifts a block, as the login below shows.
  ASSERT_TRUE(local.obey("lock " + std::to_string(bea.id) + " 0"));
  tapWords("sorvaneConnectNewAccount");
  prove("bea@x.org");
  awaitPlay(bea.id);
}

TEST_F(AccountsTest, WhatWasAskedInAnEndedSessionSaysNothingAboutTheNext) {
  reachLobby();
  settle();
  // Opens another session for the same player on the host, which ends the one that the app uses.
  onHost([](host::Backend& backend) { backend.players.openSession(player()); });
  local.server.faults.next(host::Fault::LATE);
  VipController::ME->request();
  // The refusal exists now but is held back. The app must get its next session before the refusal
  // is let through, or the test would show nothing.
  await("the refusal", [this] { return local.server.faults.drawn() == 1; });
  varlo::CredentialServices::ME->hello();
  std::string former = PlayerInfo::ME->sessionId;
  await("the next session", [&] { return PlayerInfo::ME->sessionId != former; });
  local.server.faults.release();
  settle();
  EXPECT_FALSE(Screens::ME->DUPLICATE_LOGIN.showing());
  // The app must not have become deaf to refusals: the end of the new session is still noticed.
  console("lock " + std::to_string(player()) + " 3725");
}

TEST_F(AccountsTest, FromReloadToTheWelcomeTheOldRoomTakesNoPressWhateverTheAnswer) {
  takeProfile();
  awaitChat();
  const std::string id = std::to_string(player());
  auto& faults = local.server.faults;
  // The delay is far longer than the test waits, so answers arrive only when they are released.
  auto holdAnswers = [&] { faults.delay(600'000), faults.some(host::Fault::LATE, 1); };
  auto sendAnswers = [&] { faults.none(), faults.release(); };
  // Tries both ways to start a round, the button and the space key. Neither may work while the app
  // is still connecting, although the room can be seen.
  auto expectNoRound = [this] {
    pass(0.6);
    EXPECT_TRUE(says("tryAgain")) << texts();
    tapOn(*panel().playButton);
    key(32);
    pass(0.1);
    EXPECT_FALSE(engine().round);
  };
  // Makes the host answer each greeting of a player who does not sign up with this message only.
  auto answerGreetings = [this](const char* alias, const Value::Record& fields) {
    onHost([&](host::Backend& backend) {
      // Captures by copy, because the host runs this function after `answerGreetings` has
      // returned. Greetings with a sign-up pass unchanged, so that a player can still get in.
      backend.server.gateway.edit([=](const host::Request& request, host::Reply& reply) {
        if (request.message->alias() != "he" || (*request.message)["signup"].toBoolean()) return;
        reply.objects.clear();
        reply.add(alias, fields);
      });
    });
  };
  auto tryOnAGoodLine = [&] {
    faults.none();
    pass(3);
    tapWords("tryAgain");
    await("the lobby", inLobby, 5);
  };
  // One case below adds a single unit of cash. The end of the test compares with this value to see
  // that it was booked once.
  const int greens = cash();
  const struct {
    const char* answer;
    std::function<void()> prepare, goOn;
  } cases[] = {
      {"a welcome, and he presses RELOAD twice", [] {}, [] { navigator()->reload(); }},
      {"none, but the line is good again", [] {}, tryOnAGoodLine},
      {"none, because a balance update has none either, but the line is good again",
       [&] {
         // Answers are held before the balance changes, so the update is still unanswered when the
         // session ends. It must survive the reload.
         holdAnswers();
         own(cash() + 1, coins());
         pass(0.2);
         faults.none();
       },
       tryOnAGoodLine},
      {"a lock, and the chat is open",
       [&] {
         choose("menu");
         choose("zuvChat");
         ASSERT_TRUE(Zuv::ME->isZuvVisible());
         ASSERT_TRUE(local.obey("lock " + id + " 30"));
       },
       [&] {
         sendAnswers();
         await("the lock", [] { return shows("0h00'"); });
         EXPECT_FALSE(BlockKeyboard::ME->isBlocked());
         skip(30);
       }},
      {"an offer to sign up",
       [&] {
         answerGreetings("sgnup", {{"newPlayerEnabled", true}});
       },
       [&] {
         sendAnswers();
         await("the choices", offersGuest);
         pass(1);
         // Signing up needs an answer as well, and until it arrives the old room must stay closed.
         holdAnswers();
         tapWords("enterguest");
         expectNoRound();
       }},
      {"maintenance", [&] { local.maintenance(true); },
       [&] {
         sendAnswers();
         answerDialog();
         await("the next notice", [] { return Dialogs::ME->current(); });
         // Maintenance ends while the notice is open, and answers are held before it is closed.
         // The next greeting therefore goes out but gets no answer yet.
         local.maintenance(false);
         holdAnswers();
         answerDialog();
         expectNoRound();
       }},
      {"a refusal",
       [&] {
         answerGreetings("err", {{"message", "NOT_VALIDATED"}});
       },
       [&] {
         sendAnswers();
         settle();
         expectNoRound();
         // Brings back the host's normal answers first, or the next try would be refused as well.
         onHost([](host::Backend& backend) { backend.server.gateway.edit({}); });
         tapWords("tryAgain");
       }},
      {"none for a long time, and the menu is open", [&] { choose("menu"); },
       [&] {
         faults.some(host::Fault::REJECTED, 1);
         faults.release();
         pass(90);
         expectNoRound();
         back();
         answerDialog(1);
         faults.none();
         tapWords("tryAgain");
       }},
  };
  for (const auto& [answer, prepare, goOn] : cases) {
    SCOPED_TRACE(answer);
    enterRoom();
    ASSERT_TRUE(waitFor(Button::PLAY));
    // Each case must add exactly one welcome, however many greetings it needed.
    const int welcomes = MorveskStats::ME->welcomes;
    prepare();
    onHost([](host::Backend& backend) { backend.players.openSession(player()); });
    VipController::ME->request();
    await("the notice", [] { return Dialogs::ME->current(); });
    // Must come before the dialog is answered, because that starts the reload and with it the
    // greeting.
    holdAnswers();
    answerDialog();
    expectNoRound();
    picture("app_accounts_reconnecting");
    goOn();
    sendAnswers();
    await("the lobby", [] { return inLobby() && !login() && !navigator()->popup(); });
    EXPECT_FALSE(BlockKeyboard::ME->isBlocked());
    settle();
    EXPECT_EQ(MorveskStats::ME->welcomes, welcomes + 1);
    // Removes what the case has changed on the host, so that the next one starts with normal
    // answers.
    onHost([](host::Backend& backend) { backend.server.gateway.edit({}); });
  }
  EXPECT_EQ(cash(), greens + 1);
  EXPECT_EQ(books(player()).cash, greens + 1);
  // A real round shows that the room takes presses again after all these reloads.
  enterRoom();
  play();
  EXPECT_TRUE(finishRound());
}

TEST_F(AccountsTest, AReloadThatEndsInAnEndlessLockLeavesEveryRecentAccountInReach) {
  static constexpr const char* LOCKED = "mariana.souza-albuquerque@mail.x.org";
  reachLobby();
  onHost([](host::Backend& backend) {
    // only once, because another reload would replace the login screen that is used below
    backend.server.gateway.on("vipr2", [first = true](auto&, host::Reply& reply) mutable {
      if (std::exchange(first, false)) reply.add("reload");
    });
  });
  VipController::ME->request();
  await("the reload", [] { return MorveskStats::ME->reloads == 1 && inLobby(); });

  onHost([](host::Backend& backend) {
    backend.server.gateway.on("he", [&backend](auto&, host::Reply& reply) {
      // Five recent accounts, four of them with nothing but a phone number. They do not all fit on
      // the screen, so the test has to swipe below.
      Value::List recent{backend.messages.make(
          "idy",
          {{"uid", "7"}, {"firstName", "Ana"}, {"lastName", "Costa"}, {"email", ANA}, {"phone", "55.123"}})};
      for (const char* phone : {"1.11", "1.22", "1.33", "1.55"})
        recent.push_back(backend.messages.make("idy", {{"phone", phone}}));
      // Nine seconds above the limit, so the screen shows words instead of a countdown.
      reply.add("timeout", {{"seconds", LoginScreenController::TIMEOUT_MAX_SECONDS + 9},
                            {"identity", backend.messages.make("idy", {{"email", LOCKED}})},
                            {"identities", recent}});
    });
  });
  varlo::CredentialServices::ME->hello();
  awaitWords("timeoutnotpossible");
  EXPECT_TRUE(shows(LOCKED)) << "he may have several accounts";
  picture("app_accounts_lock_endless");
  tapWords("sorvaneConnectNewAccount");
  picture("app_accounts_recent_many");
  fill(*login()->centerBoxInput->inputEmail, ANA);
  EXPECT_EQ(login()->centerBoxInput->inputEmail->typed(), ANA)
      << "not held by the address of the locked account";
  swipe({300, 290}, {300, 100});
  tapOn(*findAll<Image>([](Image& image) { return image.texture()->name() == "svo-phoneseal"; }).at(0));
  EXPECT_TRUE(shows(Dictio::get("insertPhone") + " 1.55")) << texts();
  tapBack();
  // The arrow leads back to the lock and not into the game.
  EXPECT_TRUE(says("timeoutnotpossible"));
}

TEST_F(AccountsTest, SwapsAccountsOnlyWhenThePlayerSaysSo) {
  auto bea = owner("bea@x.org", 55), joana = owner("jobea@x.org", 66);
  attach(joana, "55.11987654321");
  takeProfile();
  int guest = player();
  swapTo("bea@x.org");
  EXPECT_TRUE(says("svoUnrecoverableWrn"));
  picture("app_accounts_replace");
  Point middle = App::ME->presses().hand();
  // These presses land below and to the right of the last one, where the question has appeared. A
  // hurried player who presses again must not confirm it by accident.
  for (double lower : {40, 80}) tap(middle.x + 60, middle.y + lower);
  EXPECT_TRUE(says("svoUnrecoverableWrn")) << "he has pressed NEXT once more";
  tapWords("Support_entry_cancel");
  tapBack();
  EXPECT_EQ(player(), guest);
  // Music is switched off for the guest only. After the change of account, it shows whose settings
  // the app uses.
  PlayerSettings::ME->musicEnabled(false);
  VarloSounds::ME->updatePlayerSettings();
  swapTo("bea@x.org");
  tapWords("CONFIRM");
  ASSERT_TRUE(opens(Screens::ME->AGE_REQUIREMENT)) << "nobody has asked Bea";
  awaitPlay(bea.id);
  EXPECT_TRUE(VarloSounds::ME->music()) << "it was the other one who wants none";
  EXPECT_EQ(MainStats::ME->coins(), host::Players::FIRST_COINS + 55);
  EXPECT_EQ(PlayerInfo::ME->uinfo->name(), "Bea");
  picture("app_accounts_swapped");

  // the player confirms the change of account after eleven minutes, which is too late
  swapTo("jobea@x.org");
  skip(11 * 60);
  tapWords("CONFIRM");
  awaitWords("login_error");
  picture("app_accounts_failure");
  // The late answer must leave the current player as he is. The same change then needs a new code.
  EXPECT_EQ(player(), bea.id);
  tapWords("Connect");
  prove("jobea@x.org");
  EXPECT_TRUE(says("replaceconfirmtext")) << texts();
  tapWords("Support_entry_cancel");
  tapBack();

  // adding a phone number that belongs to another account is refused
  openProfile();
  tapWords("loginphone");
  tapWords("Connect");
  fillPhone("11987654321");
  next();
  awaitWords("proflsentcode");
  typeCode(sentCode());
  EXPECT_TRUE(says("replacenotallowed"));
  picture("app_accounts_refused");
  tapWords("ok");
  tapBack();
  ASSERT_FALSE(login());

  openProfile();
  tapWords("proflswitchaccount");
  tapWords("Connect");
  // Written in capitals, this is still the address of the account that is in use, so no code is
  // sent.
  fill(*login()->centerBoxInput->inputEmail, "BEA@x.org");
  next();
  EXPECT_TRUE(says("alreadyconnected"));
  tapBack();
  tapBack();

  swapTo("new@x.org");
  EXPECT_TRUE(says("svoNewAccount")) << texts();
  picture("app_accounts_new");
  tapWords("CONFIRM");
  // The next free id shows that a new account was made and that the earlier guest was not used
  // again.
  awaitPlay(guest + 1);
  EXPECT_TRUE(PlayerInfo::ME->isGuest());
  EXPECT_EQ(books(bea.id).coins, host::Players::FIRST_COINS + 55);
  enterRoom();
  play();
  ASSERT_TRUE(finishRound());
  settle();
  EXPECT_EQ(books(player()).coins, MainStats::ME->coins());
}

TEST_F(AccountsTest, MoneyBookedDuringASwapNeverReachesTheOtherAccount) {
  auto bea = owner("bea@x.org", 55);
  takeProfile();
  int ana = player();
  swapTo("bea@x.org");
  // Books the coins directly, without a round, so that money can arrive at any moment of the
  // change.
  auto win = [](int coins) { MainStats::ME->add(StatsMoney::makeCoins(coins), &StatsAction::ROLLBACK); };
  win(1000);
  LoginScreenController::ME->btnConfirmCode();
  // Books one more coin at each check until the player changes. So there is money on its way right
  // up to the moment of the change.
  await("the other account", [&] { return player() == bea.id || (win(1), false); });
  awaitPlay(bea.id);
  EXPECT_EQ(MainStats::ME->coins(), host::Players::FIRST_COINS + 55);
  // How many single coins were booked depends on the number of checks, so only a lower limit can
  // be tested here. Bea's balance above must fit exactly.
  EXPECT_GE(books(ana).coins, host::Players::FIRST_COINS + 1000) << "what he had is his";
  win(7);
  EXPECT_EQ(settledBooks().coins, host::Players::FIRST_COINS + 55 + 7);
}

TEST_F(AccountsTest, FlagsAndPiggyBankStayWithTheirOwnerDuringASwap) {
  constexpr int SPINS = VarloIFlagsInventory::FREE_SPIN_BONUS_ZAVI;
  auto bea = owner("bea@x.org", 55);
  takeProfile();
  int ana = player();
  swapTo("bea@x.org");
  // Each call earns one free spin and enough experience for one coin in the jar. The numbers below
  // count these calls.
  auto earn = [] {
    IFlagsController::ME->increment(SPINS);
    ZivovoController::ME->addXp(ZivovoController::ME->jar()->xpStep);
  };
  auto savings = [&](int player) {
    return onHost([&](host::Backend& backend) {
      return backend.database.number("SELECT coins FROM jars WHERE player = ?", {player});
    });
  };
  for (int i = 0; i < 5; ++i) earn();
  const int saved = ZivovoController::ME->coins();
  EXPECT_GE(saved, 5);
  local.server.faults.delay(300);
  local.server.faults.some(host::Fault::LATE, 1);
  LoginScreenController::ME->btnConfirmCode();
  // At this moment the change has been confirmed, but the host has not yet answered. What is
  // earned now must not end up with Bea.
  await("the greeting", [] { return DataSourceDispatcher::ME->isQueued<MHello>(); });
  earn();
  ZivovoController::ME->report();  // as with a ping
  local.server.faults.none();
  awaitPlay(bea.id);
  // The five coins from before the change must be there. The one earned during the greeting may or
  // may not be, so this is a lower limit.
  EXPECT_GE(savings(ana), saved);
  EXPECT_GE(books(ana).integerFlags[SPINS], 5);
  EXPECT_EQ(savings(bea.id), 0);
  EXPECT_EQ(books(bea.id).integerFlags.count(SPINS), 0u);
  earn();
  ZivovoController::ME->report();
  EXPECT_EQ(settledBooks().integerFlags[SPINS], 1);
  EXPECT_EQ(savings(bea.id), 1);
  earn();
  // Nothing has been reported since the last coin, so closing the window must send it.
  close();
  EXPECT_EQ(savings(bea.id), 2) << "nor is it lost with the window";
}

TEST_F(AccountsTest, OverABadLineANewcomerIsWelcomedOnce) {
  reachDoor();
  pass(1);
  // Faults hit only this path, so other requests still get through.
  local.server.faults.only("/amf");
  local.server.faults.some(host::Fault::CUT, 1);
  tapText(Dictio::get("enterguest"));
  pass(120);
  // The app must have tried several times. Otherwise the single welcome below would prove nothing.
  EXPECT_GT(local.server.faults.drawn(), 5);
  local.server.faults.none();
  await("the lobby", [&] { return game->opened() && inLobby(); });
  pass(60);
  EXPECT_EQ(MorveskStats::ME->welcomes, 1);
}

TEST_F(AccountsTest, APrizeThatWaitsIsPaidOnceWhenAnotherDeviceHasHadTheSession) {
  reachLobby();
  onHost([](host::Backend& backend) {
    // The host owes the prize from now on. The restart makes the app ask again, so that the prize
    // is offered at the next welcome.
    backend.the<host::LatePrizes>().owe(player(), {"a test", "Well played", 0, 300});
  });
  restart();
  comeIn();
  ASSERT_TRUE(opens(Screens::ME->REVERSE_STATS));
  LoginScreenController::ME->open("email");
  tapBack();
  EXPECT_TRUE(Screens::ME->REVERSE_STATS.showing()) << "the arrow closes the login alone";
  // The session ends while the prize is on the screen but not yet collected. After the reload it
  // must be offered again and paid once, which the exact balance at the end shows.
  onHost([](host::Backend& backend) { backend.players.openSession(player()); });
  console("fine");
  await("the reload", [] { return MorveskStats::ME->reloads == 1 && inLobby(); });
  ASSERT_TRUE(opens(Screens::ME->REVERSE_STATS));
  tapWords("collect");
  ASSERT_TRUE(closes(Screens::ME->REVERSE_STATS));
  settle();
  EXPECT_EQ(books(player()).coins, host::Players::FIRST_COINS + 300);
}

TEST_F(AccountsTest, ASocialLoginIsRefusedInWordsOrPaysItsRewardOnce) {
  struct Network : mob::Social {
    // Reports success at once, with the token that the test has set. This call is not written to
    // `calls`.
    void connect() override { FBController::ME->dispatchLoginStatus(true, token); }
    std::string token;
  };
  reachLobby();
  auto network = make<Network>();
  // The controller is made anew, so that it starts with the network of this test.
  FBController::ME.reset();
  FBController::ME->initiate(network);
  auto logIn = [&](const char* token) {
    network->token = secrets.emplace_back(token);
    tapWords("FacebookConnect");
  };
  openProfile();
  {
    // The server is held only within these braces, so that the picture shows the waiting screen.
    // The refusal can arrive after them.
    auto held = local.server.hold();
    logIn("refused-token");
    picture("app_accounts_social");
  }
  awaitWords("login_error");
  tapBack();

  // from now on, the host accepts the social login; `outcome` is the part of its answer that tells the app
  // what to do next
  auto accept = [&](const char* outcome) {
    onHost([=](host::Backend& backend) {
      backend.server.gateway.on("crlv", [=](auto&, host::Reply& reply) {
        reply.add("crlvr", {{"type", "UID"}, {"payload", "77"}, {"verified", true}, {outcome, true}});
      });
    });
  };
  accept("willReplace");
  openProfile();
  logIn("token-of-another-account");
  awaitWords("replaceconfirmtext");
  tapWords("Support_entry_cancel");
  EXPECT_FALSE(login());
  // Cancelling must also log out of the social network. Otherwise the app would stay connected to
  // an account that the player has not accepted.
  EXPECT_THAT(network->calls, testing::HasSubstr("disconnect"));

  accept("shouldSignIn");
  onHost([](host::Backend& backend) {
    auto& gateway = backend.server.gateway;
    // The host's own code does not know this social account. So the link is taken out of the
    // greeting, and the id 77 is written into the answers further down.
    gateway.watch([](const host::Request& request, auto&) {
      if (request.message->alias() == "he") (*request.message)["associate"] = Value();
    });
    gateway.edit([](auto&, host::Reply& reply) {
      for (const auto& one : reply.objects) {
        auto& message = Person::of(one);
        if (message.alias() == "wme") Person::of(message["identity"])["uid"] = "77";
        if (message.alias() == "p") Person::of(Person::of(message["uinfo"])["annex"])["uid"] = "77";
      }
    });
  });
  int coins = MainStats::ME->coins();
  openProfile();
  logIn("good-token");
  awaitWords("svoAccountConfirmed", {{"type", "FACEBOOK"}});
  // One more greeting brings one more welcome. The reward must still be paid once, so exactly 200
  // coins are added.
  varlo::CredentialServices::ME->hello();
  pass(5.5);
  awaitWords("fbGrantCollect");
  pass(1);
  tapWords("collect");
  pass(4);
  EXPECT_FALSE(says("fbGrantCollect")) << "one welcome pays";
  EXPECT_EQ(MainStats::ME->coins(), coins + 200);

  openProfile();
  EXPECT_FALSE(says("FacebookConnect"));
  tapOn<ProflUser>();
  tapOn(*findAll<ProflThumb>([](auto& thumb) { return thumb.id == ProflController::SOCIAL_PICTURE; }).at(0));
  tapWords("ok");
  settle();
  EXPECT_TRUE(PlayerInfo::ME->uinfo->annex()->picture().facebook());
}

TEST_F(AccountsTest, TheProfileDoesWhatItWasOpenedFor) {
  reachLobby();
  int done = 0;
  auto open = [&](ChooseProflComp::Kind kind) {
    // The second value is a function that the profile calls when it has done what it was opened
    // for.
    Screens::ME->PROFL.trigger(nullptr, {static_cast<int>(kind), Value(game.get(), [&] { ++done; })});
    ASSERT_TRUE(opens(Screens::ME->PROFL));
  };
  open(ChooseProflComp::PROFL_FB);
  EXPECT_FALSE(says("proflecreate"));
  tapWords("enterguest");
  EXPECT_EQ(done, 0) << "it would ask for the social network again";
  open(ChooseProflComp::PROFL_GUEST);
  tapWords("FacebookConnect");
  answerDialog();
  ASSERT_FALSE(login());
  tapWords("enterguest");
  EXPECT_EQ(done, 1);

  pass(40);  // gives the chat time to load, because the player opens it next
  closeScreens();
  tapNamed("menu");
  pass(1);
  tapNamed("zuvChat");
  // A guest has no name for the chat yet, so the chat sends him to his profile first.
  ASSERT_TRUE(opens(Screens::ME->PROFL));
  EXPECT_FALSE(offersGuest());
  tapWords("proflecreate");
  fill(*find<ProflNameComp>()->inputName, "Ana");
  // The enter key moves on from the first name to the last name, and then to the pictures.
  key(13);
  type("Costa");
  key(13);
  tapOn<ProflThumb>();
  tapWords("ok");
  settle();
  // The chat must open by itself when the profile is ready, because that is what the player had
  // asked for.
  EXPECT_TRUE(Zuv::ME->isZuvVisible());
  EXPECT_FALSE(Screens::ME->PROFL.showing());
  EXPECT_TRUE(shows("Ana")) << texts();
}

TEST(PhonesAndNames, AreCleanedAsTyped) {
  EXPECT_EQ(SorvaneUtils::phoneToPayload(SorvaneUtils::countryCode("55"), "(11) 555-0123"), "55.115550123");
  // Signs and spaces are dropped, but a country code typed into the number stays: "+1 (555) 010"
  // becomes 1555010 behind the "1." of the country.
  EXPECT_EQ(SorvaneUtils::phoneToPayload(SorvaneUtils::countryCode("+1"), "+1 (555) 010"), "1.1555010");
  // Zero means that there is no usable country: nothing typed, letters, a zero, or too many
  // digits.
  for (const char* country : {"", "Country", "+0", "9999999999"})
    EXPECT_EQ(SorvaneUtils::countryCode(country), 0u);
  // The first letter becomes a capital and the others small, and the first space is dropped. A
  // single letter stays as it is. The last name grows by one letter, because "ß" becomes "SS", and
  // is cut to 15 again.
  const std::pair<const char*, const char*> names[] = {{"xYZ", "Xyz"},
                                                       {"ab cd ef", "Abcd ef"},
                                                       {"a", "a"},
                                                       {"éVORA", "Évora"},
                                                       {"ßabcdefghijklmn", "SSabcdefghijklm"}};
  for (auto [typed, name] : names) EXPECT_EQ(ProflNameComp::formatted(typed), name);
  // With four places for each badge, 248 would be badge 62 and 7 would be badge 1. Neither these
  // nor a negative label may show anything.
  for (int label : {-5, 62 * 4, 7}) EXPECT_FALSE(BadgePositions::of(label).shows());
}
