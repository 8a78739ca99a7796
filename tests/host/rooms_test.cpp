// Tests the host's basic services for the app with many rooms, and its support desk.
#include <algorithm>
#include <set>

#include <gmock/gmock.h>

#include "host/bots.h"
#include "host/features/late_prizes.h"
#include "host/features/levels.h"
#include "host/features/vip.h"
#include "platform/data/json.h"
#include "platform/files/file.h"
#include "support/isolated_test.h"
#include "varlo/person.h"

using namespace host;
using varlo::Person;

namespace {

// The tests send messages to a LocalHost through Person objects and check the answers or the
// host's own records. Its clock stands still at START until a test calls pass(), and some tests
// bring a clock of their own, so that waits and day numbers come out exact. book() numbers the
// updates of a test with one counter that the players share, and prizes() turns offers into a text
// that is easy to compare.
class RoomsHostTest : public IsolatedTest {
 protected:
  // In seconds. It lies 80,000 seconds into day 19675 and 80 seconds into tournament 2361111 of
  // 720 seconds; the tests derive their day and tournament numbers from it.
  static constexpr std::int64_t START = 1'700'000'000;
  static Options at(std::string players = "") {
    return {.players = std::move(players), .clock = [] { return START * 1000; }};
  }

  /// Sends changes of a player's money to the host, as the app does.
  Person::Answer book(Person& who, const std::vector<Ref<Message>>& moneys,
                      const Value::List& counters = {}) {
    Value::List diffs{Value(who.make("s", {{"hash", who.make("h", {{"table", counters}})}}))};
    for (const auto& money : moneys) diffs.push_back(who.make("s", {{"money", money}}));
    return who.send("su", {{"diffs", diffs}, {"number", ++updates}});
  }
  Ref<Message> money(int cash, int coins, int action = 0) { return local.backend.money(cash, coins, action); }

  /// Returns the prizes in an answer as a text: "Cup 2+300;" is a prize of 2 cash and 300 coins with the
  /// message "Cup".
  static std::string prizes(const Person::Answer& answer) {
    std::string text;
    if (!answer.has("rsl")) return text;
    for (const auto& prize : *answer["rsl"]["list"].list()) {
      text += Person::of(prize)["message"].toText();
      if (auto money = Person::of(prize)["money"].object<Message>()) {
        text += " " + (*money)["cash"].toText() + "+" + (*money)["coins"].toText();
      }
      text += ";";
    }
    return text;
  }
  /// Logs in as after a restart of the app.
  static Person::Answer login(Person& who) {
    // With the old session, hello() would be a greeting in the midst of play, which gets a
    // different answer. Session "0" makes the host start a new one.
    who.session = "0";
    return who.hello();
  }

  LocalHost local{at()};
  int updates = 0;
};

}  // namespace

TEST_F(RoomsHostTest, WelcomesInTheOrderThatTheAppNeeds) {
  // The two handlers mark the places where features may add to an answer: the welcome's has to
  // come just before the closing wme, and the first poll's must run for count 0 but not for count
  // 1, hence two jfs and then one.
  local.backend.onWelcome([](const PlayerRequest&, Reply& reply) { reply.add("rsl"); });
  local.backend.onFirstPoll([](const PlayerRequest&, Reply& reply) { reply.add("jfs"); });
  Person ana(local);
  auto welcome = ana.signUp();
  EXPECT_TRUE(welcome.aliases().starts_with("p s if stf rps ci dt mpis ")) << welcome.aliases();
  EXPECT_NE(welcome.aliases().find(" glev sss lt "), std::string::npos);
  EXPECT_TRUE(welcome.aliases().ends_with(" rsl wme")) << welcome.aliases();
  EXPECT_EQ(ana.send("lr", {{"count", 0}}).all("jfs").size(), 2u);
  auto later = ana.send("lr", {{"count", 1}});
  EXPECT_EQ(later.all("jfs").size(), 1u);
  EXPECT_TRUE(later.aliases().ends_with("jfs ly"));
}

TEST_F(RoomsHostTest, AClockThatWasAheadKeepsNobodyWaiting) {
  std::int64_t now = (START + 365 * Clock::DAY) * 1000;
  LocalHost host({.clock = [&now] { return now; }});
  Person ana(host);
  ana.signUp();
  ana.send("tbc");
  ana.send("lyr", {{"action", 2}});
  ana.send("b3", {{"day", 1}, {"collected", 0}, {"toCollect", 100}});
  book(ana, {money(0, 200, shared::LOGIN_BONUS)});
  host.players.bonusTime(ana.id, now / 1000 + 300);

  // What the host has stored now lies a year in the future. Taken literally it would make her wait
  // for a year, so the host must count a normal wait from here.
  now = START * 1000;
  // The rounds take place 0 and 100 seconds after START, so the hour shows 3600 and then 3500
  // seconds, and the minutes of b3 go from 0 to 100 / 60 = 1. The second round proves that a login
  // does not begin the waits afresh.
  for (int waited : {0, 100}) {
    now += waited * 1000;
    auto welcome = login(ana);
    EXPECT_EQ(welcome["tb"]["seconds"].toInt(), Clock::HOUR - waited);
    EXPECT_EQ(welcome["lys"]["remainingSecs"].toInt(), 4 * Clock::HOUR - waited);
    EXPECT_EQ(welcome["b3"]["minutes"].toInt(), waited / 60);
    EXPECT_EQ(ana.send("sinbcr")["sinbc"]["seconds"].toInt(), 300 - waited);
  }
}

TEST_F(RoomsHostTest, AClockThatIsAheadForAWhileTakesNothing) {
  std::int64_t now = START * 1000;
  LocalHost host({.clock = [&now] { return now; }});
  Person ana(host);
  ana.signUp();
  auto& vips = host.backend.the<Vips>();
  vips.addStars(ana.id, 10);
  ana.send("vipur");
  ASSERT_EQ(vips.level(ana.id), 1);
  const std::int64_t ahead = 40 * Clock::DAY * 1000;
  now += ahead;
  EXPECT_EQ(vips.level(ana.id), 0);
  // Adding stars while the level seems to have lapsed must not store the lapse, or the level would
  // be lost once the clock is right again.
  vips.addStars(ana.id, 1);
  now -= ahead;
  EXPECT_EQ(vips.level(ana.id), 1);

  // This is 19675 + 1, so the request names mission 19676 * 3 = 59028, of a day that has not come
  // yet now that the clock is back.
  int tomorrow = static_cast<int>(START / Clock::DAY) + 1;
  EXPECT_TRUE(ana.send("wdmk", {{"id", tomorrow * 3}, {"count", 1}}).has("wdms"))
      << "he gets the present ones";
}

TEST_F(RoomsHostTest, AsksOnlyANewcomerForHisAge) {
  Person ana(local);
  ana.signUp();
  EXPECT_EQ(local.players.record(ana.id).flags, std::set{4003});
  local.players.setFlag(ana.id, 4003, false);
  login(ana);
  EXPECT_TRUE(local.players.record(ana.id).flags.empty());
}

TEST_F(RoomsHostTest, KeepsTheTwoProgramsApart) {
  Person ana(local, "Ana");
  // sinh opens a session of the other program. From here on the same player gets other answers to
  // the same messages, until login() opens a session of the app with many rooms.
  auto oneRoom =
      ana.send("sinh", {{"credential", ana.make("crh", {{"hid", ana.device}})}, {"clientVersion", 21.03}});
  EXPECT_EQ(oneRoom.aliases(), "sinp rps if ci dt sinsss sinwel");
  ana.session = oneRoom["sinp"]["sessionId"].toText();
  local.backend.the<LatePrizes>().owe(ana.id, {"a race", "Well done", 0, 50});
  EXPECT_EQ(ana.send("pg").aliases(), "ak");
  EXPECT_EQ(book(ana, {money(0, 5)}).aliases(), "");
  EXPECT_EQ(Person::of(ana.send("stu")["mpis"]["products"].list()->at(0)).alias(), "sinpr");

  login(ana);
  EXPECT_EQ(book(ana, {money(0, 5)}).aliases(), "sur");
  ana.session = "1";
  EXPECT_EQ(book(ana, {money(0, 5)}).aliases(), "err");
  EXPECT_EQ(local.players.record(ana.id).coins, Players::FIRST_COINS + 5);
}

TEST_F(RoomsHostTest, KeepsNothingOfARequestThatFails) {
  Person ana(local, "Ana");
  // The handler fails in the midst of the request. The error has to reach the caller and the 5
  // coins must not stay: a request counts as a whole or not at all.
  local.backend.onBooked([](int, const auto&) { throw platform::Error("the disk is full"); });
  EXPECT_ANY_THROW(book(ana, {money(0, 5)}));
  EXPECT_EQ(local.players.record(ana.id).coins, Players::FIRST_COINS);
}

TEST_F(RoomsHostTest, RemembersTheTimeThatHasBeenPassed) {
  // Both hosts use this file, and the block ends the first one before the second starts, so the
  // passed time can reach the second through the file alone.
  auto options = at(platform::Folders::ME->storage / "players.db");
  {
    LocalHost first(options);
    for (const char* line : {"pass", "pass -1", "pass soon", "pass 1e30", "fly 3"})
      EXPECT_FALSE(first.obey(line)) << line;
    EXPECT_TRUE(first.obey("pass 24"));
    EXPECT_TRUE(first.obey("pass 0.5"));
  }
  LocalHost second(options);
  auto settings = *Person(second).signUp()["rps"]["props"].list();
  // The two passes add up to 24.5 hours, or 88,200 seconds. Counted from the midnight before START
  // that makes 80,000 + 88,200 = 168,200 seconds, which is still within the next day, 19676.
  EXPECT_EQ(settings.at(0).list()->at(1), Value((START + 24.5 * 3600) * 1000));
  EXPECT_EQ(settings.at(1).list()->at(1), Value(START / 86400 + 1));
}

TEST_F(RoomsHostTest, OffersALatePrizeOnceALoginUntilItIsBooked) {
  Person ana(local, "Ana");
  auto& late = local.backend.the<LatePrizes>();
  book(ana, {money(0, 300)});
  EXPECT_TRUE(late.owe(ana.id, {"cup 1", "Cup", 2, 300}));
  EXPECT_FALSE(late.owe(ana.id, {"cup 1", "Cup", 2, 300}));
  late.owe(ana.id, {"thanks", "Thanks"});
  // the prize has not been offered yet, so booking 300 coins does not count as collecting it
  book(ana, {money(0, 300)});
  EXPECT_EQ(prizes(ana.send("pg")), "Cup 2+300;Thanks;");
  EXPECT_EQ(prizes(ana.send("pg")), "");

  book(ana,
       // Three bookings: a win in a bingo round, a wrong amount, and the cash of the late prize. Only the
       // last one may count as collecting the prize.
       {money(0, 300, 250), money(0, 299), money(2, 0)});
  // Cash and coins of a prize are settled separately, so what is left is offered again. The
  // message of thanks had no money to collect and does not come back.
  EXPECT_EQ(prizes(login(ana)), "Cup 0+300;");
  // Now a purchase and the prize both wait for 300 coins. The purchase goes first, so a single
  // booking leaves the prize open. The jar below has the same precedence.
  local.players.validate("a receipt", ana.id, {0, 300});
  book(ana, {money(0, 300)});
  EXPECT_EQ(prizes(login(ana)), "Cup 0+300;") << "that was the purchase";
  ana.send("baif", {{"coins", 300}});
  EXPECT_TRUE(ana.send("gp", {{"productId", "varlo.zivovo.71"}, {"token", "a full jar"}}).has("gp"));
  book(ana, {money(0, 300)});
  EXPECT_EQ(prizes(login(ana)), "Cup 0+300;") << "that was the jar";
  book(ana, {money(0, 300)});
  EXPECT_EQ(prizes(login(ana)), "");
  EXPECT_FALSE(late.owe(ana.id, {"cup 1", "Cup", 2, 300}));

  for (const char* cup : {"cup 3", "cup 4"}) late.owe(ana.id, {cup, "Cup", 0, 300});
  // The cups must be offered before a booking can count as collecting them. Then three debts of
  // 300 meet three equal bookings in one request, and no debt may use up two of them.
  ana.send("pg");
  local.players.validate("another receipt", ana.id, {0, 300});
  book(ana, {money(0, 300), money(0, 300), money(0, 300)});
  EXPECT_EQ(prizes(login(ana)), "") << "a purchase and both cups";

  late.owe(ana.id, {"cup 2", "Cup", 0, 50});
  // The clock stands still during these logins, so the host cannot go by the time that has passed.
  // The query gives 1 just if cup 2 is the one row left, as group_concat would join the reasons of
  // several.
  for (int day = 0; day < 12; ++day) login(ana);
  EXPECT_EQ(local.backend.database.number("SELECT group_concat(reason) = 'cup 2' FROM latePrizes"), 1)
      << "what was paid long ago is forgotten, but nothing else";
}

TEST_F(RoomsHostTest, KeepsOfOldTournamentsOnlyThePlaces) {
  Person ana(local, "Ana"), bea(local, "Bea"), caio(local, "Caio");
  // A tournament's number is its start divided by 720 seconds. The next one, 2361112, starts at
  // 1,700,000,640, so passing 1040 seconds leads to 400 seconds after its start.
  int id = START / 720;
  local.pass((id + 1) * 720 + 400 - START);
  for (auto [who, points] : {std::pair{&ana, 900}, {&bea, 800}, {&caio, 1}}) {
    who->send("ybi", {{"tourneyId", id + 1}});
    who->send("yps", {{"tourneyId", id + 1}, {"points", points}});
  }
  // Joins the figures for the first place, the first 3 and the first 25. A first place counts in
  // all three and gives "111", a second place "011", and Caio's "001" means a place below the
  // third.
  auto places = [](Person& who) {
    auto stats = who.send("ystr");
    return stats["yst"]["p1"].toText() + stats["yst"]["p3"].toText() + stats["yst"]["p25"].toText();
  };
  auto entries = [&] { return local.backend.database.number("SELECT count(*) FROM tourneyEntries"); };
  local.pass(Clock::HOUR);
  EXPECT_EQ(places(ana), "111");
  EXPECT_EQ(places(caio), "001") << "without a prize";
  EXPECT_EQ(entries(), 3);
  local.pass(2 * Clock::DAY);
  EXPECT_EQ(places(ana), "111");
  EXPECT_EQ(entries(), 0);
  EXPECT_EQ(places(bea), "011");
  EXPECT_NE(prizes(login(bea)).find("\"position\":2"), std::string::npos) << "she has not been here since";
}

TEST_F(RoomsHostTest, TheLeaderOfATournamentHasNoNegativePoints) {
  Person eve(local, "Eve");
  int id = START / 720 + 1;
  local.pass(id * 720 + 400 - START);
  eve.send("ybi", {{"tourneyId", id}});
  // This is the highest 32-bit value. Adding the 100,000 points below in 32 bits would wrap round
  // to -2,147,383,649.
  local.backend.database.run("UPDATE tourneyEntries SET points = 2147483647");  // some 20,000 reports
  auto answer = eve.send("yps", {{"tourneyId", id}, {"points", 100'000}});
  EXPECT_GT(Person::of(Person::of(answer["yt"]["tourney"])["p1"])["points"].toInt(), 0);
}

TEST_F(RoomsHostTest, TheNextStartEndsTheSessionsAndAddsPlacesThatAnOlderVersionHasNotStored) {
  auto options = at(platform::Folders::ME->storage / "players.db");
  std::optional<LocalHost> first(options);
  Person ana(*first, "Ana");
  int id = START / 720 + 1;
  first->pass(id * 720 + 400 - START);
  ana.send("ybi", {{"tourneyId", id}});
  ana.send("yps", {{"tourneyId", id}, {"points", 900}});
  first->pass(Clock::HOUR);
  EXPECT_EQ(ana.send("ystr")["yst"]["p1"].toInt(), 1);
  // The three statements bring the file into the state of an older version, so that the next start
  // has to work out the places from the points again. Without the stored prize, the check of
  // prizes() below can show that filling in a place does not pay for it a second time.
  first->backend.database.run("DELETE FROM latePrizes");  // it was paid long ago
  first->backend.database.run("UPDATE tourneyEntries SET place = NULL");
  first->backend.database.run("PRAGMA user_version = 0");
  first.reset();

  LocalHost second(options);
  Person again(second);
  // Device and id let her log in as the same player. The session comes from the first host and
  // must be refused, which the err below checks.
  std::tie(again.device, again.id, again.session) = {ana.device, ana.id, ana.session};
  EXPECT_EQ(again.send("ystr").aliases(), "err");
  EXPECT_EQ(prizes(login(again)), "");
  EXPECT_EQ(again.send("ystr")["yst"]["p1"].toInt(), 1);
}

TEST_F(RoomsHostTest, APiggyBankIsEmptyWhenItsCoinsHaveArrived) {
  Person ana(local, "Ana");
  auto report = [&] { ana.send("baif", {{"coins", 300}}); };
  auto pay = [&](const char* token) { ana.send("gp", {{"productId", "varlo.zivovo.71"}, {"token", token}}); };
  auto saved = [&] { return login(ana)["bai"]["coins"].toInt(); };

  report();
  // The row promises 25 percent more on her next purchase: 300 * 25 / 100 = 75 coins, which arrive
  // as a late prize.
  local.backend.database.run("INSERT INTO paymentBonus VALUES(?, 25, ?)", {ana.id, START});
  pay("after the report");
  EXPECT_EQ(saved(), 300) << "the app may have ended before it could book the coins";
  book(ana, {money(0, 300)});
  auto welcome = login(ana);
  EXPECT_EQ(welcome["bai"]["coins"].toInt(), 0);
  EXPECT_THAT(prizes(welcome), testing::HasSubstr(" 0+75;")) << "the bonus on the next purchase";

  // This time the host hears of the purchase before it knows of the 300 coins. The bank must end
  // up empty in this order too.
  pay("before the report");
  report();
  book(ana, {money(0, 300)});
  EXPECT_EQ(saved(), 0);
}

TEST_F(RoomsHostTest, TellsTheRequirementsOfTheNextLevels) {
  Person ana(local, "Ana");
  auto ladder = *ana.send("ltr", {{"level", 3}})["lt"]["levels"].list();
  EXPECT_EQ(Person::of(ladder.front())["xp"], Value(30));
  EXPECT_EQ(Person::of(ladder.back())["level"], Value(13));
}

TEST_F(RoomsHostTest, KeepsPlaysAndLanguageForTheNextStart) {
  Person ana(local, "Ana");
  ana.send("zvh");
  ana.send("glev", {{"levels", Value::List(1, Value::List{local.backend.zavi(), 7})}});
  ana.send("rpw", {{"props", Value::List(1, Value::List{"TranslationLocale", "pt_BR"})}});
  EXPECT_FALSE(ana.hello().has("dt")) << "half of his screens would change";
  auto welcome = login(ana);
  EXPECT_EQ(welcome["glev"]["levels"].list()->at(0).list()->at(1), Value(7));
  EXPECT_EQ(welcome["sss"]["activities"].list()->at(0).list()->at(1), Backend::date(START));
  EXPECT_EQ(welcome["p"]["translationLocale"], Value("pt_BR"));
}

TEST_F(RoomsHostTest, SendsADaysPrizesOnWhileTheAppStaysOpen) {
  Person ana(local, "Ana");
  const int today = static_cast<int>(START / Clock::DAY), easy = today * 3, hard = easy + 1;
  // Both missions are fulfilled but just the hard one is collected, so their prizes take different
  // ways after midnight: the easy one's is offered while the app stays open, the hard one's after
  // the next login.
  for (int mission : {easy, hard}) ana.send("wdmk", {{"id", mission}, {"count", 1000}});
  EXPECT_TRUE(ana.send("wdmc", {{"missionId", hard}}).has("wdmcd"));
  local.pass(Clock::DAY);
  auto ping = ana.send("pg");
  EXPECT_EQ(ping["rps"]["props"].list()->at(1).list()->at(1), Value(today + 1));
  EXPECT_EQ(prizes(ping) + prizes(ana.send("pg")), "%dailymission% 0+100;");
  login(ana);
  EXPECT_EQ(prizes(ana.send("pg")), "%dailymission% 0+250;") << "the app could still have booked this one";
}

TEST_F(RoomsHostTest, FeedsOneJackpotUntilSomebodyWinsIt) {
  Person ana(local, "Ana"), bea(local, "Bea");
  auto pot = [](Person& who, int juice) {
    return who.send("zvjr", {{"juice", juice}})["zvj"]["cash"].toNumber();
  };
  auto lastWinner = [&] {
    return Person::of(
               Person::of(bea.send("lr", {{"count", 1}})["jfs"]["feeds"].list()->back())["uinfo"])["pid"]
        .toInt();
  };
  EXPECT_TRUE(Bots::find(lastWinner()));
  EXPECT_EQ(pot(ana, 500), 35);
  EXPECT_EQ(pot(bea, -400), 35);
  EXPECT_EQ(pot(bea, 2'000'000'000), 1000);

  // The steps build on each other and must run in this order. First she is no VIP player; then she
  // is one, but the login has ended her visit to the room; then she is back, but her 99 is below a
  // tenth of 1000. After the loop she lacks nothing, so the next claim wins.
  const std::pair<const char*, std::function<void()>> steps[] = {
      {"she is no VIP player", [&] { ana.send("zvh"); }},
      {"she has not been in the room since she came",
       [&] {
         local.backend.the<Vips>().addStars(ana.id, 10);
         ana.send("vipur");
         login(ana);
       }},
      {"even the lowest stake wins a tenth", [&] { ana.send("zvh"); }}};
  for (const auto& [lacking, prepare] : steps) {
    prepare();
    // This compares pointers and not texts, which works because lacking refers to the element of
    // steps itself.
    ana.send("zvjn", {{"value", lacking == steps[2].first ? 99 : 1000}});
    EXPECT_EQ(pot(bea, 0), 1000) << lacking;
  }
  ana.send("zvjn", {{"value", 2'000'000'000}});
  EXPECT_EQ(pot(bea, 0), 30);
  EXPECT_EQ(lastWinner(), ana.id);
  auto won = Person::of(bea.send("zvjr")["zvj"]["winners"].list()->front())["value"].toInt();
  EXPECT_EQ(won, 3000) << "the highest stake plays for three times the pot";
}

TEST(Bots, OnlyGainAndLoseToSteadyPlay) {
  std::set<int> winners;
  for (const char* event : {"cup 1", "cup 2", "cup 3", "cup 4"}) {
    for (const auto& bot : Bots::ALL) {
      std::vector<std::int64_t> scores;
      // The 21 scores run from the start of the event to its end. Equal neighbours count as
      // sorted, so a bot may pause but not lose points.
      for (int step = 0; step <= 20; ++step) scores.push_back(bot.score(event, step / 20.0, 1000));
      EXPECT_TRUE(std::ranges::is_sorted(scores));
      EXPECT_EQ(scores.front(), 0);
      EXPECT_TRUE(scores.back() >= 99 && scores.back() <= 800) << scores.back();
    }
    winners.insert(
        std::ranges::max(Bots::ALL, {}, [&](const auto& one) { return one.score(event, 1, 1000); }).id);
  }
  EXPECT_GT(winners.size(), 1u);
}

TEST(Forms, BranchByTheFieldsBefore) {
  MessageTypes messages;
  messages.add("order", "kind:int note size:int").only("order", "note", [](Message& m) {
    return m["kind"] == 2;
  });
  for (int kind : {1, 2}) {
    AmfOutput out(messages.aliases());
    // Both kinds are given a note, but for kind 1 it must be left out of the bytes. Writer and
    // reader have to apply the same rule to kind, or the reader would take the size for the note.
    out.writeObject(Value(messages.make("order", {{"kind", kind}, {"note", "quick"}, {"size", 9}})));
    auto back = AmfInput(out.bytes(), messages.aliases()).readObject().object<Message>();
    EXPECT_EQ((*back)["note"], kind == 2 ? Value("quick") : Value());
    EXPECT_EQ((*back)["size"], Value(9));
  }
}

// --- the support

namespace {

class SupportDeskTest : public RoomsHostTest {
 protected:
  SupportDeskTest() {
    local.obey("operator " + std::to_string(olga.id));
    // The role takes effect with a new session, so Olga has to log in after obey() has named her.
    login(olga);
  }

  /// The support messages in an answer, as one text. "[Ana] kickoff help >receive" means: Ana has opened a
  /// ticket and written "help", and the operator has received it.
  static std::string told(const Person::Answer& answer) {
    std::string all;
    for (const auto& message : answer.messages) {
      if (message->alias() == "qbozc")
        all += "[" + Person::of((*message)["uinfo"])["firstName"].toText() + "] ";
      if (message->alias() != "qbozc" && message->alias() != "qbozu") continue;
      for (const auto& value : *(*message)["items"].list()) {
        auto& item = Person::of(value);
        std::string text = item["text"].toText();
        // The text of a qbozem is JSON, and its first key, such as kickoff, names the event.
        if (item.alias() == "qbozem") text = platform::readJson(text)->record()->at(0).first;
        all += (item["moderator"].isNull() ? "" : ">") + text + " ";
      }
    }
    return all;
  }
  static std::string say(Person& who, const std::string& text) {
    return told(who.send("qbozs", {{"text", text}}));
  }
  static std::string poll(Person& who) { return told(who.send("qbozp")); }
  static std::string ask(Person& who) { return told(who.send("qboko", {{"subject", "VIP"}})); }

  Person ana{local, "Ana"}, bea{local, "Bea"}, olga{local, "Olga"};
};

}  // namespace

TEST_F(SupportDeskTest, IsOpenOnlyWhileTheOperatorPolls) {
  EXPECT_EQ(ana.send("qbozp").aliases(), "qbozu ak");
  poll(olga);
  EXPECT_EQ(ana.send("qbozp").aliases(), "qboa qbozu ak");
  local.pass(60);
  EXPECT_EQ(ana.send("qbozp").aliases(), "qbozu ak");
}

TEST_F(SupportDeskTest, ServesTheOldestTicketAndThenTheNext) {
  EXPECT_EQ(told(olga.send("qbozl")), "[Olga] ");
  EXPECT_EQ(say(olga, "anybody?"), "");
  EXPECT_EQ(ask(ana), "kickoff ");
  ask(bea);
  EXPECT_EQ(say(ana, "help"), "help ");
  EXPECT_EQ(poll(olga), "[Ana] kickoff help >receive ");
  EXPECT_EQ(told(olga.send("qborn")), ">read ");
  EXPECT_EQ(told(olga.send("qborn")), "");
  say(olga, "yes?");
  EXPECT_EQ(poll(ana), ">receive >read >yes? receive ");
  // The rating closes the ticket, so Olga's next poll brings the zip and the waiting ticket of Bea
  // in one answer.
  EXPECT_EQ(told(ana.send("qbozi", {{"rating", 4}})), "zip ");
  EXPECT_EQ(poll(olga), "receive zip [Bea] kickoff ");
  EXPECT_EQ(say(ana, "more"), "reopened more ");
  EXPECT_EQ(poll(olga), "") << "she waits behind Bea now";
  local.pass(11 * Clock::MINUTE);
  EXPECT_TRUE(poll(olga).starts_with("[Ana] ")) << "a silent ticket keeps nobody waiting";
  olga.send("qborn");
  say(bea, "I see, thanks");
  EXPECT_EQ(poll(olga), "") << "she may be writing to Ana";
  // Nobody writes in Ana's ticket during these 11 minutes, so the desk moves on and shows Bea's
  // ticket from its beginning.
  local.pass(11 * Clock::MINUTE);
  EXPECT_EQ(poll(olga), "[Bea] kickoff I see, thanks >receive ");
}

TEST_F(SupportDeskTest, DoesNotShowAnOperatorHisOwnFormerTicket) {
  ask(ana);
  local.obey("operator " + std::to_string(ana.id));
  login(ana);
  EXPECT_EQ(told(ana.send("qbozl")), "[Ana] ");
}

TEST_F(SupportDeskTest, LetsNobodyIntoTheTicketOfAnother) {
  ask(ana);
  say(ana, "my secret");
  bea.takeProfile("Bea", 1, "<MODERATOR>");
  EXPECT_EQ(told(bea.send("qbozl")), "[Bea] ");
  // Had this or the rating below reached Ana's ticket, her history at the end of the test would
  // show a read or a zip.
  bea.send("qborn", {{"pid", ana.id}});
  bea.send("qbozi", {{"rating", 0}});
  for (const auto& text : {std::string(R"({"zip":{}})"), std::string(257, 'x'), std::string()})
    EXPECT_EQ(say(ana, text), "");
  EXPECT_EQ(told(ana.send("qboko", {{"subject", "%supportEmail%"}})), "");
  // Bea now names Olga's id but still has her own session, and the two must belong together.
  bea.id = olga.id;
  EXPECT_EQ(bea.send("qbozl").aliases(), "err");
  EXPECT_EQ(told(ana.send("qbozl")), "[Ana] kickoff my secret ");

  // Olga loses the role at once, while Ana's running session goes on writing as a player, without
  // the ">" of a moderator.
  local.obey("operator " + std::to_string(ana.id));
  EXPECT_EQ(told(olga.send("qbozl")), "[Olga] ") << "she is none any more";
  EXPECT_EQ(say(ana, "still me"), "still me ") << "and Ana only from her next start";
}
