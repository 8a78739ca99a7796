// Tests what players can do to others who are not their friends, or by sending invented data.
#include "host/features/chats.h"
#include "host/features/late_prizes.h"
#include "support/isolated_test.h"
#include "varlo/chat/chatter.h"

using namespace host;
using varlo::Chatter;
using varlo::Person;

namespace {

// Ana is the player whom most of these tests protect, and Bea is a friend who may also send too
// much. They act through Chatter objects, and the tests compare the results with the limits that
// Chats and Players declare, mostly by name, so that they follow when a limit changes. The clock
// stands still, so nothing here depends on waiting.
class StrangersTest : public IsolatedTest {
 protected:
  int messagesIn(int chat) { return static_cast<int>(Person::of(ana.chat(chat))["messages"].list()->size()); }
  /// The number of counters and flags that the host keeps for a player.
  std::size_t kept(Person& who) {
    auto record = local.players.record(who.id);
    return record.counters.size() + record.flags.size() + record.integerFlags.size() +
           local.players.textFlags(who.id).size();
  }
  Person::Answer book(Person& who, const Value::List& counters) {
    auto changes = who.make("s", {{"hash", who.make("h", {{"table", counters}})}});
    return who.send("su", {{"diffs", Value::List{Value(changes)}}, {"number", ++updates}});
  }

  LocalHost local{{.clock = [] { return 1'700'000'000'000; }}};
  Chatter ana{local, "Ana"}, bea{local, "Bea"};
  int updates = 0;
};

}  // namespace

TEST_F(StrangersTest, CannotFillThePlayersChats) {
  Chatter eve(local, "Eve"), fay(local, "Fay");
  ASSERT_TRUE(eve.invite(ana.id) && fay.invite(ana.id));
  fay.act(fay.chatWith(ana.id), Chatter::BLOCK, ana.id);
  int invitation = ana.chatWith(eve.id), friends = ana.befriend(bea);
  // The <= makes one post more than the limit, and the surplus must not be kept.
  for (int i = 0; i <= Chats::MOST_UNANSWERED; ++i)
    eve.post(invitation, R"({"a":9,"x":")" + std::string(900, 'x') + "\"}");
  EXPECT_EQ(messagesIn(invitation), Chats::MOST_UNANSWERED);
  ana.post(friends, "hello");
  // Together with "hello" this is one message too many. "hello" is the oldest, yet "ball 1" has to
  // go, because Bea has written most.
  for (int i = 1; i <= Chats::MOST_MESSAGES; ++i)
    local.backend.the<Chats>().write(friends, bea.id, "ball " + std::to_string(i));
  EXPECT_EQ(messagesIn(friends), Chats::MOST_MESSAGES);
  EXPECT_TRUE(ana.history(friends).starts_with("hello|ball 2|")) << "who writes most loses his own";

  for (int i = 0; i < Chats::MOST_INVITATIONS; ++i) Chatter(local, "Eva").invite(ana.id);
  EXPECT_EQ(std::ssize(ana.chats()), Chats::MOST_INVITATIONS + 1);
  EXPECT_NE(ana.history(invitation), "no chat") << "others cannot delete it";
  ana.answer(invitation, false);
  EXPECT_TRUE(Chatter(local, "Eva").invite(ana.id)) << "an answer makes room";

  // The loop refuses the chat with Bea too, but that is a friendship already and must survive. The
  // refused invitations disappear.
  for (const auto& chat : ana.chats()) ana.answer(Person::of(chat)["chat"].toInt(), false);
  EXPECT_LT(std::ssize(ana.chats()), 30) << "who was refused makes room for friends";
  EXPECT_NE(ana.history(friends), "no chat");
  EXPECT_EQ(ana.history(invitation), "no chat");
  eve.follow(ana.id);
  EXPECT_FALSE(eve.invite(ana.id)) << "but cannot ask again";
  EXPECT_EQ(ana.chatWith(eve.id), 0);
  EXPECT_TRUE(ana.invite(eve.id));
  EXPECT_FALSE(ana.invite(fay.id)) << "she has blocked her";
}

TEST_F(StrangersTest, CannotFillThePlayersGroups) {
  ana.befriend(bea);
  EXPECT_EQ(bea.openGroup({ana.id}, "many\n\n\nlines"), 0);
  std::vector<int> groups;
  // Lets a new friend open groups with Ana until openGroup() returns 0, which means that it was
  // refused. The bound of 100 ends the loop if the host should set no limit.
  auto fill = [&](const char* name) {
    Chatter other(local, name);
    ana.befriend(other);
    while (int group = groups.size() < 100 ? other.openGroup({ana.id}) : 0) groups.push_back(group);
  };
  for (const char* name : {"Caio", "Dora", "Eva", "Fay"}) fill(name);
  for (int i = 0; i < 2; ++i)
    EXPECT_NE(bea.openGroup({ana.id}), 0) << "a few friends do not use up what others may do";
  EXPECT_LT(std::ssize(groups), Chats::MOST_GROUPS);
  ana.poll();  // her next answer names only the new group
  int own = ana.openGroup({bea.id});
  EXPECT_NE(own, 0) << "what others do uses up nothing of her own";
  ana.act(own, Chatter::QUIT);
  ana.act(own, Chatter::REJOIN);
  EXPECT_TRUE(ana.about(own, ana.id, "exit").isNull());

  // Ten groups that Ana has left make room, which Gil fills again. Her list then holds the most
  // groups that others may open, her own group, and the chats with Bea, Caio, Dora, Eva, Fay and
  // Gil.
  for (int i = 0; i < 10; ++i) ana.act(groups[i], Chatter::QUIT);
  fill("Gil");
  constexpr int FRIENDS = 6;
  EXPECT_EQ(std::ssize(ana.chats()), Chats::MOST_GROUPS + 1 + FRIENDS);
  EXPECT_EQ(ana.history(groups[0]), "no chat") << "a group that was left makes room";
  EXPECT_NE(ana.history(groups.back()), "no chat");
}

TEST_F(StrangersTest, MayFillAllChatsAndTheAnswerStaysShort) {
  std::vector<int> groups{ana.befriend(bea)};
  for (int i = 0; i < 10; ++i) {
    groups.push_back(bea.openGroup({ana.id}));
    groups.push_back(ana.openGroup({bea.id}));
  }
  auto& chats = local.backend.the<Chats>();
  // Writes 300 messages of Bea into each of the 21 chats, the friends' chat and 20 groups, which
  // makes 6300 for one call.
  auto fill = [&](const std::string& text) {
    constexpr int MANY = 300;
    local.backend.database.together([&] {
      for (int group : groups) {
        for (int i = 0; i < MANY; ++i) chats.write(group, bea.id, text);
      }
    });
  };
  fill("hi");
  for (int i = 0; i < 2; ++i) {
    EXPECT_EQ(ana.send("zp").aliases(), "zu zlc") << "the app is called until it loads the chats";
  }
  int told = 0;
  for (int group : groups) told += messagesIn(group);
  EXPECT_TRUE(told > Chats::MOST_TOLD / 2 && told <= Chats::MOST_TOLD) << told;

  Chatter caio(local, "Caio");
  int quiet = ana.befriend(caio);
  for (const char* text : {"one", "two", "three"}) caio.post(quiet, text);
  // Now 6300 texts of 1000 characters compete with the quiet chat for the room in an answer, and
  // Ana's own new message must still be in it.
  fill(std::string(1000, 'x'));
  EXPECT_NE(Chatter::textsOf(Chatter::newsOf(ana.post(quiet, "four"))).find("four|"), std::string::npos)
      << "her app takes a message for lost that does not come back";
  std::size_t bytes = 0;
  for (const auto& chat : ana.chats()) {
    for (const auto& message : *Person::of(chat)["messages"].list())
      bytes += Person::of(message)["text"].toText().size();
  }
  EXPECT_TRUE(bytes > Chats::MOST_BYTES / 2 && bytes <= Chats::MOST_BYTES) << bytes;
  EXPECT_EQ(ana.history(quiet), "one|two|three|four|") << "much that is written elsewhere hides nothing";
}

TEST_F(StrangersTest, WhoIsBlockedStaysAway) {
  int chat = ana.befriend(bea);
  Chatter caio(local, "Caio");
  bea.befriend(caio);
  int group = bea.openGroup({ana.id, caio.id});
  // Both block each other, and then Bea takes her block back. Ana's still stands, so the group
  // stays closed to her.
  bea.act(group, Chatter::BLOCK, ana.id);
  ana.act(chat, Chatter::BLOCK, bea.id);
  bea.act(group, Chatter::UNBLOCK, ana.id);
  EXPECT_EQ(ana.history(group), "no chat");

  ASSERT_TRUE(ana.invite(caio.id));
  ana.act(ana.chatWith(caio.id), Chatter::BLOCK, caio.id);
  EXPECT_FALSE(caio.invite(ana.id, "one more word"));
  EXPECT_EQ(ana.poll(), "");

  Chatter dora(local, "Dora");
  for (auto* one : {&ana, &bea}) dora.befriend(*one);
  int hers = ana.openGroup({dora.id}), beas = bea.openGroup({dora.id});
  // Dora is a friend of both and tries to bring them together, first through the two groups and
  // then through a new one. The block counts no matter who does the adding.
  dora.act(hers, Chatter::ADD, bea.id);
  dora.act(beas, Chatter::ADD, ana.id);
  EXPECT_EQ(bea.history(hers), "no chat") << "a common friend does not bring her back";
  EXPECT_EQ(ana.history(beas), "no chat");
  EXPECT_EQ(dora.openGroup({ana.id, bea.id}), 0);

  // What she writes to a blocked friend never reaches him. Her app shows that by the kind of the message.
  ana.post(chat, "goodbye");
  // Unblocking does not deliver what was written during the block; Bea gets just what comes
  // afterwards.
  ana.act(chat, Chatter::UNBLOCK, bea.id);
  EXPECT_EQ(bea.history(chat), "");
  auto message = Person::of(ana.chat(chat))["messages"].list()->back();
  EXPECT_EQ(Person::of(message)["text"].toText(), R"({"a":6,"m":"goodbye"})");
  ana.post(chat, "hello again");
  EXPECT_EQ(bea.history(chat), "hello again|");
}

TEST_F(StrangersTest, DoNotFillTheListOfAGroupsMembers) {
  ana.befriend(bea);
  int group = ana.openGroup({bea.id});
  ana.post(group, "hello");
  // Five more guests come and go than the list of members may hold. Neither may the list grow past
  // MOST_EVER, nor may their coming and going push "hello" out of the history.
  for (int i = 0; i < Chats::MOST_EVER + 5; ++i) {
    Chatter guest(local, "Guest");
    bea.befriend(guest);
    bea.act(group, Chatter::ADD, guest.id);
    guest.act(group, Chatter::QUIT);
  }
  EXPECT_EQ(std::ssize(*Person::of(ana.chat(group))["members"].list()), Chats::MOST_EVER);
  EXPECT_NE(ana.history(group).find("hello|"), std::string::npos);
  // This poll takes in the news so far, so that the next answer holds just what the edit has
  // changed.
  bea.poll();
  ana.act(group, Chatter::EDIT);
  auto news = Chatter::newsOf(bea.send("zp"));
  auto& edited = Person::of(news.at(0));
  EXPECT_EQ(edited["name"].toText(), "Ours");
  EXPECT_EQ(edited["members"].list()->size() + edited["messages"].list()->size(), 1u)
      << "her program has the others already";
}

TEST_F(StrangersTest, AreOfferedManyGiftsInTurn) {
  // Every gift needs a reason of its own, because owe() refuses one that it knows. The polls then
  // offer 50 + 50 + 20 = 120.
  for (int i = 0; i < 120; ++i)
    local.backend.the<LatePrizes>().owe(ana.id, {"gift " + std::to_string(i), "Gift", 0, 5});
  std::vector<std::size_t> offers;
  for (auto ping = ana.send("pg"); ping.has("rsl"); ping = ana.send("pg"))
    offers.push_back(ping["rsl"]["list"].list()->size());
  EXPECT_EQ(offers, (std::vector<std::size_t>{50, 50, 20}));
}

TEST_F(StrangersTest, CannotBuryThePlayerInGifts) {
  int chat = ana.befriend(bea), bought = 0;
  auto give = [&](int gifts) {
    for (int i = 0; i < gifts; ++i) {
      // Every purchase has its own token, and Bea changes her name after each gift. The gifts must
      // still add up to one prize and not become one per name.
      bea.send("gp", {{"productId", "varlo.gift.23122"}, {"token", "gift " + std::to_string(++bought)}});
      bea.send("zgf", {{"chat", chat}, {"item", 23122}, {"friend", bea.user(ana.id)}});
      bea.takeProfile("Bea" + std::to_string(bought), 1);
    }
  };
  // Returns for each gift in an answer how many of the bought ones it is worth.
  auto offered = [](const Person::Answer& answer) {
    std::vector<int> gifts;
    if (!answer.has("rsl")) return gifts;
    for (const auto& prize : *answer["rsl"]["list"].list()) {
      auto& money = Person::of(Person::of(prize)["money"]);
      // A gift is worth 7000 coins and 130 cash, so 20 of them make 140,000 coins and 2600 cash.
      // The check below makes sure that both amounts stand for the same number of gifts.
      gifts.push_back(money["coins"].toInt() / 7000);
      EXPECT_EQ(money["cash"].toInt(), gifts.back() * 130);
    }
    return gifts;
  };
  using Gifts = std::vector<int>;
  auto collect = [&](int gifts) {
    for (auto [cash, coins] : {std::pair{130 * gifts, 0}, {0, 7000 * gifts}}) {
      auto money = ana.make("s", {{"money", local.backend.money(cash, coins, shared::GIFT)}});
      ana.send("su", {{"diffs", Value::List{Value(money)}}, {"number", ++updates}});
    }
  };
  give(20);
  EXPECT_EQ(offered(ana.send("pg")), Gifts{20});
  give(5);
  EXPECT_EQ(offered(ana.send("pg")), Gifts{}) << "the first is still to be collected";
  collect(20);
  EXPECT_EQ(offered(ana.send("pg")), Gifts{5});
  // These 3 join the 5 that were offered before and are not collected yet, which makes 8. The 3
  // after the block must not count.
  give(3);
  ana.act(chat, Chatter::BLOCK, bea.id);
  give(3);
  ana.session = "0";
  EXPECT_EQ(offered(ana.hello()), Gifts{8})
      << "also those that were offered before, but none after the block";
  collect(8);
  EXPECT_EQ(offered(ana.send("pg")), Gifts{});
}

/// The host must limit the counters and flags in a player's record, because all players wait while it reads
/// one.
TEST_F(StrangersTest, HaveNoMoreCountersAndFlagsThanAPlayerCanHave) {
  Value::List invented;
  // So many counters in one request are refused as a whole. The batches of 400 further down keep
  // each request small, so that they test the limit on what is stored.
  for (int i = 0; i < 20'000; ++i) invented.push_back(Value::List{100 + i, 1});
  EXPECT_EQ(book(bea, invented).aliases(), "err");
  EXPECT_LT(kept(bea), 10u);

  for (int from = 0; from < 2000; from += 400)
    book(bea, Value::List(invented.begin() + from, invented.begin() + from + 400));
  for (int id = 100; id < 700; ++id) {
    bea.send("ifw", {{"id", id}, {"value", 1}});
    bea.send("stfw", {{"id", id}, {"value", "x"}});
  }
  bea.send("stfw", {{"id", 100}, {"value", std::string(100'000, 'x')}});
  // The factor 3 stands for counters, integer flags and text flags, which are limited separately.
  // The 10 leaves room for what a new player has anyway.
  EXPECT_LE(kept(bea), 3u * Players::MOST_OF_A_KIND + 10);
  for (int id = 100; id < 200; ++id)
    ana.send("stfw", {{"id", id}, {"value", std::string(Players::LONGEST_TEXT_FLAG, 'x')}});
  // The texts have the greatest length allowed, so here their total length sets the limit and not
  // their number.
  EXPECT_EQ(local.players.textFlags(ana.id).size(), Players::MOST_TEXT / Players::LONGEST_TEXT_FLAG);
  EXPECT_EQ(local.players.textFlags(bea.id)[100], "x");

  book(bea, Value::List(1, Value::List{100, 7}));
  EXPECT_EQ(local.players.counters(bea.id)[100], 7) << "what is there can still change";
}
