/*
 * Plays through the ways into an account on a host in the same process: by a proven address, by
 * the device, or by a session. A Person stands for one device with its id and session. The usual
 * path is ask, which makes the host send a code, then guess, which proves the address with it, and
 * then present, which greets the host with that address as a credential. The host hands its codes
 * to the fixture, so prove can do the first two steps alone. Other tests cover limits, barred
 * accounts, profiles and files of older versions.
 */
#include "host/features/accounts.h"

#include <gtest/gtest.h>

#include "host/features/codes.h"
#include "host/secrets.h"
#include "support/isolated_test.h"
#include "varlo/person.h"

using namespace host;
using varlo::Person;

namespace {

class DoorsTest : public IsolatedTest {
 protected:
  static constexpr const char* ANA = "ana@x.org";

  // Each test thus begins with Ana signed up and the owner of her address, and with one code
  // already counted in codesSent.
  DoorsTest() {
    prove(ana, ANA);
    present(ana, ANA);
  }

  static bool isEmail(const std::string& address) { return address.find('@') != address.npos; }
  // The sign @ alone tells the two kinds apart. The same test picks the type here and the alias of
  // the credential in present, so that both agree.
  static const char* typeOf(const std::string& address) { return isEmail(address) ? "EMAIL" : "PHONE"; }
  // The result refers into last, which the next ask or guess overwrites. Read it before that.
  Message& ask(Person& person, const std::string& address) {
    last = person.send("crld", {{"device", person.device}, {"type", typeOf(address)}, {"payload", address}});
    return last["crldr"];
  }
  Message& guess(Person& person, const std::string& address, const std::string& digits) {
    last = person.send(
        "crlv",
        {{"device", person.device}, {"type", typeOf(address)}, {"payload", address}, {"code", digits}});
    return last["crlvr"];
  }
  // The host calls tellCode while it handles the request, so code is already set when guess runs.
  // If the host refuses to send one, code still holds an older one and the proof fails.
  Message& prove(Person& person, const std::string& address) {
    ask(person, address);
    return guess(person, address, code);
  }
  // Tells the host that the address belongs to this person, which counts only with a fresh proof.
  // With replace the device may leave its present account for the one of the address. The answer
  // is returned and not kept in last.
  static Person::Answer present(Person& person, const std::string& address, bool replace = false) {
    auto credential = person.make(isEmail(address) ? "cre" : "crp", {{"payload", address}});
    return person.hello({{"associate", credential}, {"isReplace", replace}});
  }
  /// The player who comes in by the address on a device that the host does not know.
  int ownerOnANewDevice(LocalHost& host, const std::string& address) {
    Person device(host);
    prove(device, address);
    present(device, address);
    return device.id;
  }

  std::string code;  ///< the last one
  int codesSent = 0;
  // No test changes this value. They move the time with local.pass.
  std::int64_t millis = 1'700'000'000'000;
  // Members are built in the order of their declaration. The callbacks use code, codesSent and
  // millis, so these stand before the host, and the host stands before Ana, who signs up with it
  // at once.
  LocalHost local{{.clock = [this] { return millis; },
                   .tellCode =
                       [this](auto& sent) {
                         code = sent.digits;
                         ++codesSent;
                       }}};
  Person ana{local, "Ana", 2};
  Person::Answer last;
};

}  // namespace

TEST_F(DoorsTest, NobodyGetsIntoTheAccountOfAnother) {
  const std::pair<const char*, std::function<void(Person&)>> attempts[] = {
      {"her address alone", [](Person&) {}},
      {"a code that was only sent", [&](Person& thief) { ask(thief, ANA); }},
      {"the code of his own address",
       [&](Person& thief) {
         // The address is made from the name of the thief's own device, so each round uses one
         // that nobody has proven before.
         prove(thief, thief.device.substr(7) + "@x.org");
         guess(thief, ANA, code);
       }},
      {"the code that she has used",
       [&](Person& thief) {
         // Ana asks and uses the code herself, which leaves it in code. The thief then enters it
         // without having asked for one.
         prove(ana, ANA);
         guess(thief, ANA, code);
       }},
      {"the code of another device",
       [&](Person& thief) {
         Person other(local);
         ask(thief, ANA);
         // The later request overwrites code, so the thief enters what was meant for the other
         // device.
         ask(other, ANA);
         guess(thief, ANA, code);
       }},
      {"the right code after five wrong ones",
       [&](Person& thief) {
         ask(thief, ANA);
         for (const char* wrong : {"1", "2", "3", "4", "5"}) guess(thief, ANA, wrong);
         guess(thief, ANA, code);
       }},
      {"an expired code",
       [&](Person& thief) {
         ask(thief, ANA);
         local.pass(601);
         guess(thief, ANA, code);
       }},
      {"a stale proof",
       [&](Person& thief) {
         // Here the thief really has the right code. What stops him is the age of the proof, 601
         // being just past its life.
         prove(thief, ANA);
         local.pass(601);
       }},
      {"a proof from before she was signed out",
       [&](Person& thief) {
         prove(thief, ANA);
         ASSERT_TRUE(local.obey("signout " + std::to_string(ana.id)));
         prove(ana, ANA);
         present(ana, ANA);
       }},
      {"her id", [&](Person& thief) { thief.id = ana.id; }},
      {"her id and her session",
       [&](Person& thief) {
         std::tie(thief.id, thief.session) = {ana.id, ana.session};
       }},
  };
  for (const auto& [what, prepare] : attempts) {
    for (bool plays : {false, true}) {
      // Lets the limits on codes and wrong guesses run out, so that a refusal comes from the
      // attempt at hand and not from the one before.
      local.pass(Clock::HOUR);
      Person thief(local);
      if (plays) thief.signUp();
      prepare(thief);
      // Tries the address with and without leave to replace his account, and then a plain
      // greeting, in case one of the first two has tied his device to her account. An answer may
      // let him in, but only as somebody else.
      for (const auto& answer : {present(thief, ANA), present(thief, ANA, true), thief.hello()}) {
        EXPECT_TRUE(!answer.has("wme") || thief.id != ana.id) << what;
      }
      EXPECT_NE(local.players.playerOf(thief.device), ana.id) << what;
    }
  }

  // The copy keeps the session that Ana has now. Her greeting further down, with a session that
  // does not fit, brings her a new one and ends this one.
  Person thief(local, "Tom"), old = ana;
  EXPECT_EQ(thief.hello({{"associate", thief.make("crf", {{"uid", "77"}})}}).aliases(), "err");
  thief.id = ana.id;
  EXPECT_EQ(thief.takeProfile("Tom", 1).aliases(), "err") << "her id with his session";
  ana.session = "0";
  ana.hello();
  EXPECT_EQ(old.takeProfile("Tom", 1).aliases(), "err") << "a session that has ended";
  EXPECT_EQ(local.backend.the<Accounts>().profile(ana.id).name, "Ana");
}

TEST_F(DoorsTest, EveryAddressLeadsToItsAccountForGood) {
  const char* addresses[] = {ANA, "ana@work.org", "55.11987654321", "55.21987654321", "ana@home.org"};
  for (const char* address : addresses) {
    prove(ana, address);
    present(ana, address);
  }
  // The profile shows one address of each kind, the one added last, but the earlier ones still
  // lead to the account.
  last = ana.hello();
  auto& shown = Person::of(last["wme"]["identity"]);
  EXPECT_EQ(shown["email"].toText() + shown["phone"].toText(), "ana@home.org55.21987654321") << "the newest";
  for (const char* address : addresses) EXPECT_EQ(ownerOnANewDevice(local, address), ana.id) << address;

  local.pass(Clock::HOUR);
  // A copy with her id and device, so that ana keeps the old id for comparison. An address without
  // an owner, presented with replace, opens a new account on the device, and a known address leads
  // back to the old one. The new address stays with the new account.
  Person phone = ana;
  prove(phone, "new@x.org");
  present(phone, "new@x.org", true);
  ASSERT_NE(phone.id, ana.id);
  prove(phone, "ana@work.org");
  present(phone, "ana@work.org", true);
  EXPECT_EQ(phone.id, ana.id);
  EXPECT_NE(ownerOnANewDevice(local, "new@x.org"), ana.id);
}

TEST_F(DoorsTest, TheOwnDeviceFindsItsAccountAgainWhenItHasLostItsId) {
  auto& players = local.players;
  const std::string former = ana.device;
  Person visitor(local, "Bea");  // another program on this computer, which greets more often than the game
  for (int i = 0; i < 5; ++i) visitor.hello();
  // Gives the program a new id and tells the host that this is the device it runs on, which is how
  // the host can recognise her.
  auto loseId = [&](const std::string& next) { players.ownDevice(ana.device = next); };
  // Comes in by both doors, the greeting and then the sign-in with sinh, and returns the id that
  // each one gives. Both have to name the same player.
  auto whoPlays = [&] {
    ana.hello();
    auto credential = ana.make("crh", {{"hid", ana.device}});
    auto answer = ana.send("sinh", {{"credential", credential}, {"clientVersion", 21.03}});
    return std::pair(ana.id, answer["sinp"]["pid"].toInt());
  };
  const std::pair her(ana.id, ana.id);
  for (const char* id :
       {"a second id", "a third id"}) {  // the file does not tell yet which device is the own one
    loseId(id);
    EXPECT_EQ(whoPlays(), her) << id;
  }
  const int sent = codesSent;
  EXPECT_FALSE(visitor.hello().has("wme")) << "other programs could fill her file";
  EXPECT_FALSE(ask(visitor, "ana@x.org")["dispatched"].toBoolean());
  EXPECT_EQ(codesSent, sent);
  // Her account has moved on to the newest id, so the id she had at first no longer leads to it.
  for (const std::string& device : {former, std::string("unknown")})
    EXPECT_EQ(players.playerOf(device), 0) << device;
  EXPECT_EQ(players.playerOf(visitor.device), visitor.id);
  // After a sign-out the own device alone is not enough, but the host still remembers whose it
  // was.
  ASSERT_TRUE(local.obey("signout " + std::to_string(ana.id)));
  loseId("a fourth id");
  EXPECT_TRUE(ana.hello().has("sgnup")) << "an account that wants a proof still does";
  EXPECT_EQ(players.formerPlayerOf(ana.device), ana.id);

  // This id has an account of its own, which then counts more than the one last played on this
  // computer.
  int other = players.login("played with an earlier version");
  loseId("played with an earlier version");
  EXPECT_EQ(whoPlays(), std::pair(other, other));
}

TEST_F(DoorsTest, WhatIsSentTwiceCountsOnce) {
  Person bea(local, "Bea");
  // Capitals and the blank at the end do not make another address, as the requests further down
  // show: they are answered with the same code.
  ask(bea, "Bea@X.org ");
  std::string first = code;
  int before = codesSent;
  local.pass(Codes::LIFE - 1);
  // Begins at 2, because the first request has been made above. The code goes out again until it
  // has been sent TIMES_SENT times in all, and so the count grows by one less than that.
  for (int sent = 2; sent < 10; ++sent)
    EXPECT_EQ(ask(bea, "bea@x.org")["dispatched"].toBoolean(), sent <= Codes::TIMES_SENT);
  EXPECT_EQ(code, first);
  EXPECT_EQ(codesSent - before, Codes::TIMES_SENT - 1);
  local.pass(Codes::LIFE - 1);  // the last one that was sent is as good as a new one
  // The same wrong code entered twice costs one of the five tries, not two, so a message that is
  // repeated after a lost answer does no harm. The right code may be repeated as well.
  for (int again = 0; again < 2; ++again) EXPECT_EQ(guess(bea, "bea@x.org", "1")["tries"].toInt(), 4);
  for (int again = 0; again < 2; ++again)
    EXPECT_TRUE(guess(bea, "bea@x.org", code)["shouldSignIn"].toBoolean());

  // Stands for a request whose answer got lost. Bea still has her old id and asks again, and must
  // get the account that the first request opened, former + 1, and not a further one.
  Person unanswered = bea;
  int former = bea.id;
  present(unanswered, "bea@x.org", true);
  EXPECT_TRUE(present(bea, "bea@x.org", true)["wme"]["isReplace"].toBoolean());
  EXPECT_EQ(bea.id, former + 1);
  EXPECT_FALSE(local.players.exists(former + 2));
}

TEST_F(DoorsTest, SendsADeviceFiveCodesAnHour) {
  Person eager(local);
  // Six different addresses, so it is the limit of the device that stops the sixth and not that of
  // an address.
  for (int i = 1; i <= 6; ++i)
    EXPECT_EQ(ask(eager, std::to_string(i) + "@x.org")["dispatched"].toBoolean(), i <= 5);
  EXPECT_EQ(last["crldr"]["reason"].toText(), "TOO_MANY_TRIES");
  local.pass(Clock::HOUR);
  EXPECT_TRUE(ask(eager, "bea@x.org")["dispatched"].toBoolean());
}

TEST_F(DoorsTest, StrangersCanNeitherGuessACodeNorKeepTheOwnerOfAnAddressOut) {
  // How many right codes lead in on a new device.
  auto codesFor = [&](const char* address) {
    Person device(local);
    ask(device, address);
    for (int entered = 1; entered < 10; ++entered) {
      // Kept, because the host may answer a right code by sending another one, which overwrites
      // code. The old code is then entered once more to show that the verdict stays the same.
      std::string sent = code;
      if (guess(device, address, sent)["verified"].toBoolean()) {
        EXPECT_TRUE(present(device, address).has("wme"));
        return entered;
      }
      EXPECT_FALSE(present(device, address).has("wme")) << "that could be a lucky guess";
      EXPECT_EQ(guess(device, address, sent)["tries"].toInt(), shared::ANOTHER_CODE) << "the answer got lost";
    }
    return 0;
  };
  for (const char* address : {ANA, "new@x.org"}) {
    int strangers = 0;
    // The strangers add up: each round only brings their number to the given one. Below GUESSED
    // wrong guesses one right code is enough, from there on it takes two, and even 300 do not
    // raise that, so the owner can still get in.
    for (auto [guesses, codes] : {std::pair{Codes::GUESSED - 1, 1}, {Codes::GUESSED, 2}, {300, 2}}) {
      for (; strangers < guesses; ++strangers) {
        Person stranger(local);
        ask(stranger, address);
        guess(stranger, address, "1");
      }
      EXPECT_EQ(codesFor(address), codes) << address;
    }
  }
  EXPECT_EQ(ownerOnANewDevice(local, ANA), 0) << "one code is too little";
  local.pass(Clock::HOUR);
  EXPECT_EQ(ownerOnANewDevice(local, ANA), ana.id);
}

TEST_F(DoorsTest, EveryVerdictBringsTheTexts) {
  std::string id = std::to_string(ana.id);
  EXPECT_EQ(Person(local).hello().aliases(), "dt sgnup");
  ASSERT_TRUE(local.obey("lock " + id + " 90"));
  // The lock of 90 and the block overlap. After 91 the lock is over, and the block remains until a
  // lock of 0 lifts it.
  EXPECT_EQ(ana.hello().aliases(), "dt timeout");
  ASSERT_TRUE(local.obey("block " + id));
  local.pass(91);
  EXPECT_EQ(ana.hello().aliases(), "dt blocked");
  EXPECT_EQ(ana.takeProfile("Eva", 1).aliases(), "err");
  EXPECT_EQ(ana.send("sinh", {{"credential", ana.make("crh", {{"hid", ana.device}})}}).aliases(), "err")
      << "nor into the program with one room";
  ASSERT_TRUE(local.obey("lock " + id + " 0"));
  EXPECT_TRUE(ana.hello().has("wme"));
  // Each line is refused, and the host has to go on: 99 is nobody's id, and lock 1 lacks its time.
  for (auto line : {"block 99", "lock 1", "signout 2"}) {
    Person guest(local, "Gil");
    EXPECT_FALSE(local.obey(line)) << line;
  }
}

TEST_F(DoorsTest, NobodyLosesHisGameToABarredAccount) {
  Person bea(local, "Bea");
  prove(bea, "bea@x.org");
  present(bea, "bea@x.org");
  ASSERT_TRUE(local.obey("block " + std::to_string(bea.id)));
  const int own = ana.id;
  prove(ana, "bea@x.org");
  // With replace Ana would leave her own game for the other account. As that one is barred, she
  // stays where she is, and the answer carries the verdict on the code as well.
  auto answer = present(ana, "bea@x.org", true);
  EXPECT_TRUE(answer.has("wme") && answer.has("crlvr")) << answer.aliases();
  EXPECT_EQ(ana.id, own);

  prove(bea, "new@x.org");
  EXPECT_EQ(present(bea, "new@x.org").aliases(), "dt blocked crlvr") << "a word on what has become of it";
}

TEST_F(DoorsTest, EachAccountKeepsItsLanguageOnADeviceOfSeveral) {
  Person bea(local, "Bea");
  prove(bea, "bea@x.org");
  present(bea, "bea@x.org");
  // Greets from Ana's device with a freshly proven address and returns the language that the host
  // settles on for the account.
  auto language = [&](const char* address, const char* ofTheApp) {
    prove(ana, address);
    last = ana.send("he", {{"welcome", ana.make("crh", {{"hid", ana.device}})},
                           {"associate", ana.make("cre", {{"payload", address}})},
                           {"locale", ofTheApp}});
    return last["p"]["translationLocale"].toText();
  };
  ana.session = "0";
  // Ana already plays on this device, so the language of the app becomes hers. When the account
  // changes, the app still brings that of the player before, and the account's own counts: Bea
  // keeps en_US, and Ana gets her pt_BR back although the app says en_US.
  EXPECT_EQ(language(ANA, "pt_BR"), "pt_BR");
  EXPECT_EQ(language("bea@x.org", "pt_BR"), "en_US");
  EXPECT_EQ(language(ANA, "en_US"), "pt_BR");
}

TEST_F(DoorsTest, KeepsOnlyProfilesThatAScreenCanShow) {
  const struct {
    const char *name, *lastName;
    int picture;
  } refused[] = {
      {"Eva", "<MODERATOR>", 1}, {"<MODERATOR>", "null", 1},      {"Eva", "null", 11},  {"Eva", "null", -1},
      {"", "null", 1},           {"Sixteen letters!", "null", 1}, {"E\nva", "null", 1}, {"   ", "null", 1},
      {"Eva", "\u202Enhoj", 1}};
  auto& accounts = local.backend.the<Accounts>();
  // None of these may change the profile: a false moderator, pictures outside the range, a name
  // that is empty, blank, 16 characters long or broken over lines, and a mark that turns the
  // direction of writing. The label 8 sent afterwards is refused too. What remains is Ana, no last
  // name, picture 2 and label 0.
  for (auto [name, lastName, picture] : refused) ana.takeProfile(name, picture, lastName);
  ana.send("viplr", {{"label", 2 * 4}});
  auto kept = accounts.profile(ana.id);
  EXPECT_EQ(kept.name + kept.lastName + std::to_string(kept.picture) + std::to_string(kept.label), "Ana20");

  ASSERT_TRUE(local.obey("operator " + std::to_string(ana.id)));
  EXPECT_EQ(Person::of(ana.hello()["p"]["uinfo"])["lastName"].toText(), Accounts::MODERATOR);
  EXPECT_NE((*local.backend.user(ana.id))["lastName"].toText(), Accounts::MODERATOR)
      << "his friends see a friend";
}

TEST(Addresses, HaveOneFormEach) {
  // An empty third text means that the address is refused. Capitals, blanks around it and the zero
  // before a national number disappear, so that two spellings cannot lead to two accounts.
  const char* cases[][3] = {{"EMAIL", " Ana@X.org", "ana@x.org"},
                            {"EMAIL", "ana@x", ""},
                            {"EMAIL", "a@b@x.org", ""},
                            {"EMAIL", "a\n@x.org", ""},
                            {"UID", "77", ""},
                            {"PHONE", "44.07400123456", "44.7400123456"},
                            {"PHONE", "55.1133334444", ""},
                            {"PHONE", "11987654321", ""},
                            {"PHONE", ".5", ""},
                            {"PHONE", "55.11987654321", "55.11987654321"}};
  for (auto [type, payload, normal] : cases) {
    auto address = Address::read(type, payload);
    EXPECT_EQ(address ? address->text : "", normal) << payload;
  }
  // The right length depends on the country: ten digits are possible for 1 but too few for 55,
  // whose mobile number above has eleven.
  const char* phones[][3] = {{"1", "201", "TOO_SHORT"},
                             {"55", "1198765432", "TOO_SHORT"},
                             {"1", "2015550123", "IS_POSSIBLE"},
                             {"1", "20155501234", "TOO_LONG"},
                             {"999", "1234567", "INVALID_COUNTRY_CODE"},
                             {"55", "11x", "INVALID_CHARACTER"},
                             {"44", "2079460000", "NOT_MOBILE"}};
  for (auto [country, digits, status] : phones)
    EXPECT_STREQ(PhoneVerdict::of(country, digits).status, status) << digits;
  EXPECT_STREQ(PhoneVerdict::of("1", std::string(200'000, '2')).status, "TOO_LONG") << "and at once";
}

TEST_F(DoorsTest, APlayerOfTheFirstVersionsKeepsHisCoins) {
  std::filesystem::create_directories(platform::Folders::ME->storage);
  std::string file = platform::Folders::ME->storage / "players.db";
  {
    // Writes a file with the columns of an early version. The credential is stored as a hash, as
    // login looks it up. The inner block closes the database before Players opens the file.
    Database old(file);
    old.table(
        "players(id INTEGER PRIMARY KEY AUTOINCREMENT, credential TEXT UNIQUE NOT NULL, cash INTEGER NOT "
        "NULL,"
        " coins INTEGER NOT NULL, logins INTEGER NOT NULL DEFAULT 0, session TEXT, updates INTEGER NOT NULL "
        "DEFAULT 0,"
        " sessionUpdates INTEGER NOT NULL DEFAULT 0, bonus INTEGER NOT NULL DEFAULT 0)");
    old.run("INSERT INTO players(id, credential, cash, coins) VALUES(7, ?, 1, 4242)", {hashOf("phone")});
  }
  // The first start brings the file up to date, and the second has to cope with one that already
  // is. The tablet gets 8, the number after 7, and finds it again the next time.
  for (int start = 0; start < 2; ++start) {
    Players players(file);
    EXPECT_EQ(players.record(players.login("phone")).coins, 4242);
    EXPECT_EQ(players.login("tablet"), 8);
  }
}

TEST_F(DoorsTest, AnAccountOfTheFirstVersionsKeepsItsAddressesAndMayReplaceABlankName) {
  std::filesystem::create_directories(platform::Folders::ME->storage);
  std::string file = platform::Folders::ME->storage / "players.db";
  {
    LocalHost host({.players = file});
    host.players.create();
    auto& old = host.backend.database;
    // Makes the file look old: version 0, and a table of addresses whose UNIQUE allows a player
    // only one of each type. Adding a second email further down works only if the host has
    // replaced that table.
    old.run("PRAGMA user_version = 0");
    old.run("DROP TABLE addresses");
    old.table(
        "addresses(address TEXT PRIMARY KEY, type TEXT NOT NULL, player INTEGER NOT NULL, UNIQUE(player, "
        "type))");
    old.run("INSERT INTO addresses VALUES('eva@x.org', 'EMAIL', 1), ('55.11987654321', 'PHONE', 1)");
    // The first account has a name of blanks and a last name of one invisible character, so it
    // counts as unnamed. The second has a real name with a direction mark behind it, which is
    // removed.
    old.run("INSERT INTO accounts(player, name, lastName, picture) VALUES(1, '   ', '\u3164', 3)");
    old.run("INSERT INTO accounts(player, name, lastName, picture) VALUES(2, 'דנה\u200F', '\u202EnoL', 3)");
  }
  EXPECT_EQ(LocalHost({.players = file}).backend.the<Accounts>().profile(2).name, "דנה")
      << "she keeps her name";
  std::vector<std::string> addresses{"eva@x.org", "55.11987654321"};
  // this host has no texts, so it calls a guest by the key of the word
  for (auto [added, name] : {std::pair{"eva@work.org", "guestName"}, {"eva@home.org", "Eva"}}) {
    // Opens the same file twice. The first time the account goes by the guest name and takes the
    // name Eva, and the second time that name must still be there. Its codes go into the same
    // member that prove reads.
    LocalHost later{{.players = file, .tellCode = [this](auto& sent) { code = sent.digits; }}};
    for (const auto& address : addresses) EXPECT_EQ(ownerOnANewDevice(later, address), 1) << address;
    Person eva(later);
    prove(eva, "eva@x.org");
    last = present(eva, "eva@x.org");
    EXPECT_EQ(Person::of(last["p"]["uinfo"])["firstName"].toText(), name);
    eva.takeProfile("Eva", 3);
    // The new address joins the list, so the second start checks that it has survived as well.
    prove(eva, addresses.emplace_back(added));
    present(eva, added);
  }
}
