// Tests the teams of the marathon: their chats, and their prizes.
#include "host/features/vip.h"
#include "support/isolated_test.h"
#include "varlo/chat/chatter.h"

using namespace host;
using varlo::Chatter;
using varlo::Person;

namespace {

// The members are built in the order of their declaration: the path must exist before the host
// opens it, and the host before the three players who are given it.
class TeamsTest : public IsolatedTest {
 protected:
  // The position of a name is the number that act() sends as "action", from 0 for GET to 8 for
  // QUIT. Inserting or moving a name would make the tests ask the host for something else.
  enum Action { GET, CREATE, INVITE, UNINVITE, ACCEPT, REFUSE, REMOVE, EDIT, QUIT };

  static Options at(std::string players) {
    // The clock returns the same instant at every call, so a slow test can't slip into the next
    // marathon. Time moves only where a test calls pass().
    return {.players = std::move(players), .clock = [] { return std::int64_t{1'700'000'000'000}; }};
  }
  // Sends one "wmta" request. Name and icon go along with every action, though they matter only
  // where a team gets its name: CREATE founds "Gulls" by default, and EDIT with another name
  // renames the team. Most actions leave the team at 0, as the host knows the player's own team;
  // ACCEPT has to tell which team is meant.
  static Person::Answer act(Person& who, Action action, int team = 0, int member = 0,
                            const char* name = "Gulls") {
    auto user = who.make("z2", {{"uinfo", who.make("u", {{"pid", member}})}});
    return who.send(
        "wmta", {{"action", int{action}}, {"team", team}, {"name", name}, {"icon", 125}, {"member", user}});
  }
  // Each call asks the host anew with GET, so it tells the present team. A test that needs the id
  // after the player has quit must read it before.
  static int teamOf(Person& who, const char* field = "team") {
    return Person::of(act(who, GET)["wmtar"]["team"])[field].toInt();
  }
  static int chatOf(Person& who) { return teamOf(who, "chatId"); }
  /// The player becomes a VIP player, who may found a team.
  void promote(Person& who) {
    // The stars are put directly into the host's feature, and must be there before the request
    // that relies on them.
    local->backend.the<Vips>().addStars(who.id, 10);
    who.send("vipur");
  }
  /// The teams that have invited the player, as his app gets them.
  static std::vector<int> invitations(Person& who) {
    // The answer is kept in a variable because the loop walks a list that lies inside it.
    auto told = act(who, GET);
    std::vector<int> teams;
    for (const auto& team : *Person::of(told["wmtar"]["invites"])["teams"].list())
      teams.push_back(Person::of(team)["team"].toInt());
    return teams;
  }
  // The two must be friends before the invitation, and invited before they can accept. A failing
  // ASSERT leaves only this helper, and the calling test goes on.
  void bringIn(Chatter& member, Chatter& other) {
    member.befriend(other);
    act(member, INVITE, 0, other.id);
    ASSERT_TRUE(act(other, ACCEPT, teamOf(member))["wmtar"]["success"].toBoolean());
  }
  /// The coins of the first late prize that the player gets when he comes back.
  static int prize(Person& who) {
    // The list is copied, since the answer it belongs to is a temporary that is gone after this
    // line.
    auto prizes = *who.hello()["rsl"]["list"].list();
    return Person::of(Person::of(prizes.at(0))["money"])["coins"].toInt();
  }
  /// Scores full cards in the current marathon.
  void score(Person& who, int fullCards) {
    constexpr int TASKS = 3, FULL = 2;
    // One marathon lasts an hour and is numbered by the hours of the clock. Each has three tasks
    // with ids in a row, so full cards in marathon 100 are counted under 100 * 3 + 2 = 302.
    int marathon = static_cast<int>(local->backend.now() / Clock::HOUR);
    for (int i = 0; i < fullCards; ++i) who.send("wmk", {{"id", marathon * TASKS + FULL}, {"count", 1}});
  }

  std::string file = platform::Folders::ME->storage / "players.db";
  // It is optional so that a test can put a new host on the same file with emplace(), as a restart
  // would.
  std::optional<LocalHost> local{at(file)};
  Chatter ana{*local, "Ana"}, bea{*local, "Bea"}, caio{*local, "Caio"};
};

}  // namespace

TEST_F(TeamsTest, KeepTheirChatAsLongAsTheyHaveMembers) {
  for (auto* who : {&ana, &bea, &caio}) promote(*who);
  act(ana, CREATE);
  bringIn(ana, bea);
  int chat = chatOf(bea);
  // Leaving the chat is not leaving the team. When Ana then quits the team, Bea is its one member
  // and the chat has nobody in it; it must survive that.
  bea.act(chat, Chatter::QUIT);
  act(ana, QUIT);
  act(ana, CREATE);
  EXPECT_EQ(ana.history(chat), "no chat");
  ASSERT_NE(bea.history(chat), "no chat") << "the team still has a member, although nobody is in its chat";

  bea.act(chat, Chatter::REJOIN);
  // Bea can bring in Caio only because she still belongs to the team. Caio must land in the same
  // old chat, not in a new one.
  bringIn(bea, caio);
  bea.post(chat, "welcome");
  EXPECT_TRUE(caio.poll().ends_with("welcome|"));
  EXPECT_EQ(chatOf(caio), chat);

  bea.act(chat, Chatter::QUIT);
  act(bea, QUIT);
  // The same request worked above while she was a member, and now it must do nothing.
  bea.act(chat, Chatter::REJOIN);
  EXPECT_EQ(bea.history(chat), "no chat") << "the chat is only for the team";
  // The id is read before the last member quits, for afterwards GET has no team to tell of.
  int team = teamOf(caio);
  act(caio, QUIT);
  EXPECT_EQ(local->backend.database.number("SELECT count(*) FROM teams WHERE id = ?", {team}), 0);
  EXPECT_EQ(caio.send("zp").aliases(), "zu zlc");
  EXPECT_EQ(caio.history(chat), "no chat");
  EXPECT_EQ(local->backend.database.number("SELECT count(*) FROM chats WHERE id = ?", {chat}), 0);
}

TEST_F(TeamsTest, AreLeftAndJoinedAgainAlsoInTheirChat) {
  for (auto* who : {&ana, &bea}) promote(*who);
  act(ana, CREATE);
  bringIn(ana, bea);
  int chat = chatOf(ana);
  bea.post(chat, "back soon");
  act(bea, QUIT);
  // Who quits the team is marked in the chat with "exit", and must not be marked as blocked as
  // well.
  EXPECT_FALSE(ana.about(chat, bea.id, "exit").isNull());
  EXPECT_FALSE(ana.about(chat, bea.id, "blocked").toBoolean()) << "the app would hide what she has written";
  EXPECT_EQ(bea.history(chat), "no chat");
  // This empties what is waiting for Ana, so that the next poll shows nothing but the return of
  // Bea.
  ana.poll();
  act(ana, INVITE, 0, bea.id);
  act(bea, ACCEPT, teamOf(ana));
  EXPECT_EQ(ana.poll(), "!|") << "she has joined";
  EXPECT_TRUE(ana.about(chat, bea.id, "exit").isNull());
}

TEST_F(TeamsTest, AreNotHeardOfByWhoHasBlockedAMember) {
  for (auto* who : {&ana, &bea, &caio}) promote(*who);
  act(ana, CREATE);
  bringIn(ana, bea);
  ana.befriend(caio);
  // The block below is made in the private chat of Bea and Caio, while the invitation comes from
  // Ana. One blocked member is enough to hide the whole team.
  int chat = bea.befriend(caio);
  act(ana, INVITE, 0, caio.id);
  EXPECT_EQ(invitations(caio), std::vector{teamOf(ana)});
  caio.act(chat, Chatter::BLOCK, bea.id);
  EXPECT_EQ(invitations(caio), std::vector<int>()) << "the team could tell him anything by its name";
  EXPECT_FALSE(act(caio, ACCEPT, teamOf(ana))["wmtar"]["success"].toBoolean());
}

TEST_F(TeamsTest, InviteNobodyAnyMoreWhenHisFriendHasLeft) {
  for (auto* who : {&ana, &bea, &caio}) promote(*who);
  ana.befriend(caio);
  act(ana, CREATE);
  bringIn(ana, bea);
  act(ana, INVITE, 0, caio.id);
  // Bea keeps the former team alive, so the refusal at the end is due to the replaced invitation
  // and not to a team that is gone.
  int former = teamOf(ana);
  act(ana, QUIT);
  act(ana, CREATE);
  act(ana, INVITE, 0, caio.id);
  EXPECT_EQ(invitations(caio), std::vector{teamOf(ana)}) << "one friend can send one invitation";
  EXPECT_FALSE(act(caio, ACCEPT, former)["wmtar"]["success"].toBoolean());
}

TEST_F(TeamsTest, ShowAPlayerTheirNewestInvitations) {
  promote(caio);
  std::vector<int> teams;
  for (int i = 0; i < 25; ++i) {
    // Each round makes a new player of the same name, whose team and invitation stay on the host
    // after the object is gone.
    Chatter eve(*local, "Eve");
    promote(eve);
    eve.befriend(caio);
    act(eve, CREATE);
    act(eve, INVITE, 0, caio.id);
    // The newest team goes to the front. If the ids were 1 to 25, the vector would run from 25 to
    // 1, and cutting it to 20 leaves 25 to 6.
    teams.insert(teams.begin(), teamOf(eve));
  }
  teams.resize(20);
  EXPECT_EQ(invitations(caio), teams);
}

TEST_F(TeamsTest, TellOthersOnlyWhatTheRankingNeeds) {
  for (auto* who : {&ana, &bea, &caio}) promote(*who);
  act(ana, CREATE);
  ana.befriend(bea);
  act(ana, INVITE, 0, bea.id);
  score(ana, 1);
  act(caio, CREATE);
  auto& database = local->backend.database;
  int marathon = static_cast<int>(local->backend.now() / Clock::HOUR);
  database.together([&] {
    // The 2000 made-up teams have their own id as their score, so 2999 leads and 1000 is last.
    // Their players' numbers start at 1'001'000, far from those of the real players.
    for (int team = 1000; team < 3000; ++team) {
      database.run("INSERT INTO teams VALUES(?, 'Waves', 120, 0)", {team});
      database.run("INSERT INTO teamPeople(team, player, invited) VALUES(?, ?, 0)", {team, 1'000'000 + team});
      database.run("INSERT INTO missionCounts VALUES('marathon', ?, ?, 3, ?)", {marathon, team, team});
    }
  });
  // Returns a copy, because the answer may be a temporary of the call, and a null value if the
  // team is not listed.
  auto teamIn = [](const Person::Answer& answer, int team) -> Value {
    for (const auto& one : *answer["wm"]["teams"].list()) {
      if (Person::of(one)["team"].toInt() == team) return one;
    }
    return {};
  };
  auto told = caio.send("wmr");
  // The ranking is cut to its top, but the asking player's team is added even without a score, and
  // with its chat id.
  EXPECT_LT(told["wm"]["teams"].list()->size(), 100u);
  EXPECT_TRUE(teamIn(told, 1000).isNull());
  EXPECT_FALSE(teamIn(told, 2999).isNull());
  EXPECT_NE(Person::of(teamIn(told, teamOf(caio, "team")))["chatId"].toInt(), 0) << "her own is always there";

  // With the made-up scores gone, the single card of Ana's team is enough to bring it into the
  // ranking that Caio sees.
  database.run("DELETE FROM missionCounts WHERE owner >= 1000");
  auto rival = teamIn(caio.send("wmr"), teamOf(ana, "team"));
  EXPECT_EQ(Person::of(rival)["chatId"].toInt(), 0);
  EXPECT_TRUE(Person::of(rival)["invitees"].list()->empty());
  // Ana herself still sees whom she has invited, so the empty list above is withheld and not lost.
  EXPECT_EQ(std::ssize(*Person::of(act(ana, GET)["wmtar"]["team"])["invitees"].list()), 1);

  int former = teamOf(ana);
  act(ana, QUIT);
  act(ana, CREATE);
  // The team has no member left, yet it stays while Ana has scored for nobody else. Her first card
  // for the new team removes the old one.
  EXPECT_FALSE(teamIn(caio.send("wmr"), former).isNull()) << "she still gets its prize";
  score(ana, 1);
  EXPECT_TRUE(teamIn(caio.send("wmr"), former).isNull()) << "nobody fills the ranking with teams";
  EXPECT_EQ(database.number("SELECT count(*) FROM teams WHERE id = ?", {former}), 0);
}

/// Older versions could delete the chat of a team that still had members.
TEST_F(TeamsTest, GetANewChatWhenTheFileHasLostTheirs) {
  promote(ana);
  act(ana, CREATE);
  // The declarations run from left to right, so the chat with Bea is made after the team's.
  int lost = chatOf(ana), friends = ana.befriend(bea);
  local->backend.database.run("DELETE FROM chats WHERE id = ?", {lost});
  EXPECT_EQ(std::ssize(ana.chats()), 1);
  // Goes through the actions by number, from READ to REJOIN. None of them may bring the deleted
  // chat back or send anything to Ana.
  for (int action = Chatter::READ; action <= Chatter::REJOIN; ++action)
    ana.act(lost, static_cast<Chatter::Action>(action), bea.id);
  ana.post(lost, "anybody?");
  EXPECT_EQ(ana.poll(), "");

  auto device = ana.device;
  // SQLite keeps this number for the program's own use. Set to 0, it makes the next start treat
  // the file as an old one and mend it.
  local->backend.database.run("PRAGMA user_version = 0");
  local.emplace(at(file));
  Person again(*local);
  // By the same device the host knows the new object as the same player.
  again.device = device;
  again.hello();
  int mended = chatOf(again);
  EXPECT_NE(mended, 0);
  std::vector<int> chats;
  Person::Answer loaded = again.send("zl");
  for (const auto& chat : *loaded["zcs"]["chats"].list()) chats.push_back(Person::of(chat)["chat"].toInt());
  EXPECT_EQ(chats, (std::vector{friends, mended}));
}

TEST_F(TeamsTest, KeepTheirPlacesWhenPaidMembersLeave) {
  // these beat all made-up rivals
  for (auto [who, fullCards] : {std::pair{&ana, 14}, {&bea, 13}, {&caio, 12}}) {
    promote(*who);
    act(*who, CREATE);
    score(*who, fullCards);
  }
  Chatter dora(*local, "Dora");
  promote(dora);
  bringIn(caio, dora);
  local->pass(Clock::HOUR);
  EXPECT_EQ(prize(ana), 2000);
  // Ana quits after she is paid and before Bea is. If her team vanished from the ranking, Bea
  // would move up and get 2000 instead of 1200.
  act(ana, QUIT);
  EXPECT_EQ(prize(bea), 1200);
  act(bea, QUIT);
  act(bea, CREATE);
  score(dora, 1);
  EXPECT_EQ(prize(caio), 800) << "although she plays the next marathon for his team already";
}

TEST_F(TeamsTest, LeaveAPlayerThePlaceThatHeHasEarnedInAnother) {
  for (auto* who : {&ana, &bea, &caio}) promote(*who);
  act(ana, CREATE);
  score(ana, 14);
  // The renaming comes after the score, and the prize must show the new name.
  act(ana, EDIT, 0, 0, "Terns");
  act(ana, QUIT);
  act(bea, CREATE);
  for (auto* mate : {&ana, &caio}) bringIn(bea, *mate);
  score(bea, 13);
  local->pass(Clock::HOUR);
  // Ana has played for the first team and now belongs to the second. She gets the place she scored
  // for, and Caio gets the second place of the team he is in.
  auto prizes = *ana.hello()["rsl"]["list"].list();
  EXPECT_NE(Person::of(prizes.at(0))["message"].toText().find("\"position\":1,\"teamname\":\"Terns\""),
            std::string::npos)
      << Person::of(prizes.at(0))["message"].toText();
  EXPECT_EQ(prize(caio), 1200);
}

TEST_F(TeamsTest, GetTheirPrizesAlsoAfterTheClockWasFarAhead) {
  for (auto* who : {&ana, &bea}) promote(*who);
  act(ana, CREATE);
  bringIn(ana, bea);
  constexpr int AHEAD = 12;
  // Each round passes an hour before it scores, so if the test starts in marathon N, cards are
  // counted in N+1 to N+12 and none in N.
  for (int hour = 0; hour < AHEAD; ++hour) {
    local->pass(Clock::HOUR);
    score(ana, 1);
  }
  // Back in marathon N, the later scores are still in the file. They must neither hide the result
  // of N nor make it look old.
  local->pass(-AHEAD * Clock::HOUR);
  score(ana, 14);
  local->pass(Clock::HOUR);
  EXPECT_EQ(prize(bea), 2000);
}

/// Features look into each other's tables. A row that is missing there must cost nobody more than what it held.
TEST_F(TeamsTest, AnswerWhateverRowsAreMissing) {
  promote(ana);
  promote(bea);
  act(ana, CREATE);
  bringIn(ana, bea);
  score(ana, 1);
  int team = teamOf(ana), group = ana.openGroup({bea.id}), last = chatOf(ana);
  auto& database = local->backend.database;
  // The tables are read from the file itself, so a new table is tested without a change here.
  for (const auto& row : database.run("SELECT name FROM sqlite_master WHERE type = 'table'")) {
    std::string table = row.text(0);
    if (table == "players" || table.starts_with("sqlite")) continue;
    SCOPED_TRACE(table);
    // Each round works with a copy of Ana, so that what she learns from a damaged host doesn't
    // reach the next round.
    Chatter asking = ana;
    // The rollback below undoes the deletion and what the requests have written, so each table is
    // missing alone.
    database.run("BEGIN");
    database.run("DELETE FROM " + table);
    // Only exceptions count here; the answers are not looked at.
    EXPECT_NO_THROW({
      for (const char* alias : {"pg", "zl", "zp", "wmr", "ysr", "stu"}) asking.send(alias);
      asking.send("lr", {{"count", 0}});
      for (int chat = 1; chat <= std::max(group, last); ++chat) {
        asking.post(chat, "hi");
        for (auto action : {Chatter::READ, Chatter::BLOCK, Chatter::QUIT, Chatter::REJOIN})
          asking.act(chat, action, bea.id);
      }
      for (auto action : {GET, INVITE, REMOVE, EDIT, QUIT, CREATE}) act(asking, action, team, bea.id);
      asking.hello();
    });
    database.run("ROLLBACK");
  }
}
