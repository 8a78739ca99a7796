/*
 * Checks what the host stores and answers when simulated players chat, make groups, give presents
 * and try what they may not. The tests start from `ChatHost`, whose players send requests to one
 * `LocalHost`. Results are read from the answers, mostly joined into one text by
 * `Chatter::textsOf`, or straight from the backend. News is handed out once, with a poll or with
 * the answer to another request, so the order of requests matters: a test polls first where older
 * news would blur what it compares.
 */
#include <gtest/gtest.h>

#include "host/features/chats.h"
#include "host/features/contacts.h"
#include "platform/files/file.h"
#include "varlo/chat/chatter.h"

namespace varlo {
namespace {

using enum Chatter::Action;
using platform::Value;

// `SPARE_FLAG` is 43000 + 23019 = 66019, the integer flag in which a player's record counts the
// presents of this kind that are paid but not yet given.
constexpr int SMALL_GIFT = 23019, SPARE_FLAG = 43000 + SMALL_GIFT;

/// Ana is a friend of Bea and Caio. Eve has no friends.
struct ChatHost : testing::Test {
  std::vector<int> contactsOf(const Person& person) {
    return local.backend.the<host::Contacts>().of(person.id);
  }
  /// What the host has stored about chats, except which messages each player has received.
  std::string state() {
    // The text is compared before and after an attempt. The marks of receipt are left out because
    // a mere poll moves them.
    std::string all;
    for (const char* question : {"SELECT id || ':' || icon || name || inviter || ':' || refused FROM chats",
                                 "SELECT chat || ':' || player || ':' || gone || admin || blocked FROM "
                                 "chatMembers ORDER BY chat, player",
                                 "SELECT text FROM chatMessages", "SELECT reason FROM latePrizes",
                                 "SELECT friend || '' FROM rescues"}) {
      // Only the first column of a row is read, so a query has to join what it wants into one
      // expression.
      for (const auto& row : local.backend.database.run(question)) all += row.text(0) + "\n";
    }
    return all;
  }
  // Product and order id are the same for each purchase here, so only `token` tells two purchases
  // apart. The product id repeats the number of `SMALL_GIFT` and must change with it.
  static Person::Answer buy(Chatter& buyer, const std::string& token) {
    return buyer.send("gp", {{"productId", "varlo.gift.23019"}, {"orderId", "1"}, {"token", token}});
  }
  static Person::Answer give(Chatter& giver, int chat, int receiver) {
    return giver.send("zgf", {{"chat", chat}, {"item", SMALL_GIFT}, {"friend", giver.user(receiver)}});
  }
  // Tells whether the host grants a reward for this friend. `invite` selects the reward for having
  // brought him by a link; without it, the claim is for having called him back.
  static bool claims(Chatter& one, int friendId, bool invite) {
    return one.send("zby", {{"friend", one.user(friendId)}, {"invite", invite}}).has("zbyc");
  }

  // Members are built in the order of their declaration, and the players below already send
  // requests while they are built, so the host must come first. The clock function returns a
  // constant.
  host::LocalHost local{
      {.content = SOURCE_DIR "/build/content/static", .clock = [] { return 1'700'000'000'000; }}};
  Chatter ana{local, "Ana"}, bea{local, "Bea"}, caio{local, "Caio"}, eve{local, "Eve"};
  // `befriend` lets the other player follow Ana's link and Ana accept. Bea and Caio have thus used
  // up their first link before a test begins.
  int anaBea = ana.befriend(bea), anaCaio = ana.befriend(caio);
};

TEST_F(ChatHost, ALinkAsksItsOwnerOnceTheNewcomerHasAProfile) {
  Person dan(local);
  dan.signUp();
  // The link is followed twice, yet one invitation must come of it. The part after the comma is
  // not the owner's id here, unlike in `Chatter::follow`, and the link counts all the same.
  for (int i = 0; i < 2; ++i) dan.send("afa", {{"installId", std::to_string(eve.id) + ",x"}});
  EXPECT_TRUE(eve.chats().empty());
  dan.takeProfile("Dan", 3);
  ASSERT_EQ(1u, eve.chats().size());
  EXPECT_TRUE(contactsOf(eve).empty());

  int chat = eve.chatWith(dan.id);
  eve.answer(chat);
  EXPECT_EQ(std::vector{dan.id}, contactsOf(eve));
  EXPECT_EQ("I", eve.about(chat, dan.id, "flags").toText());
  EXPECT_FALSE(claims(eve, dan.id, false));
  EXPECT_TRUE(claims(eve, dan.id, true));

  // Only the first link that a new player follows earns a reward.
  EXPECT_EQ("", eve.about(eve.befriend(bea), bea.id, "flags").toText());
}

TEST_F(ChatHost, ALinkCountsAlsoWhenItsOwnerWasAGuestOrPrivateAtThatTime) {
  // Looks up the chat in the backend, since a plain `Person` has no `chatWith`. It yields 0 where
  // there is no chat, so the result also serves as a condition.
  auto invitation = [&](const Person& newcomer, const Person& owner) {
    auto chat = local.backend.the<host::Chats>().between(newcomer.id, owner.id);
    return chat ? chat->id : 0;
  };
  auto allowInvitations = [](Person& player, const char* on) {
    Value::List props{Value::List{"invitable", on}};
    player.send("zca", {{"code", int{SETTINGS}}, {"settings", player.make("zpp", {{"props", props}})}});
  };
  Person guest(local);
  guest.signUp();
  Chatter dan(local, "Dan"), fay(local, "Fay");
  dan.follow(guest.id);
  // A later link to another id must not displace the first one, which still waits for the guest to
  // take a profile.
  dan.follow(123'456);
  EXPECT_FALSE(invitation(dan, guest));
  guest.takeProfile("Gus", 3);
  ASSERT_TRUE(invitation(dan, guest));

  // With invitations switched off, Fay's link is kept but not shown. Switching them on again turns
  // it into an invitation without her following it anew.
  allowInvitations(guest, "false");
  fay.follow(guest.id);
  EXPECT_FALSE(invitation(fay, guest));
  allowInvitations(guest, "true");
  ASSERT_TRUE(invitation(fay, guest));

  for (auto* newcomer : {&dan, &fay}) {
    guest.send("zia", {{"chat", invitation(*newcomer, guest)}, {"accept", true}});
    EXPECT_TRUE(guest.send("zby", {{"friend", dan.user(newcomer->id)}, {"invite", true}}).has("zbyc"));
  }
}

TEST_F(ChatHost, InvitationsNeedAPublicPlayerAndEndWithARefusal) {
  Value::List closed{Value::List{"invitable", "false"}};
  caio.send("zca", {{"code", int{SETTINGS}}, {"settings", caio.make("zpp", {{"props", closed}})}});
  EXPECT_FALSE(eve.invite(caio.id));
  ASSERT_TRUE(eve.invite(bea.id, "let us play"));
  EXPECT_EQ("let us play|", bea.poll());
  int chat = bea.chatWith(eve.id);
  // Of six lines four are kept. With the invitation's own text, Eve has five messages in the chat
  // until Bea writes back, which lifts the limit.
  for (int i = 0; i < 6; ++i) eve.post(chat, "?");
  EXPECT_EQ("let us play|?|?|?|?|", bea.history(chat));
  bea.post(chat, "who are you?");
  eve.post(chat, "Eve");
  EXPECT_EQ("let us play|?|?|?|?|who are you?|Eve|", bea.history(chat));
  bea.answer(chat, false);
  eve.post(chat, "please");
  EXPECT_FALSE(eve.invite(bea.id));
  EXPECT_EQ("", bea.poll());
}

TEST_F(ChatHost, WhoHasRefusedMayChangeHisMindAndWhoWasRefusedCannotAskAgain) {
  Chatter dan(local, "Dan"), fay(local, "Fay");
  dan.follow(eve.id);
  ASSERT_TRUE(fay.invite(eve.id));
  // Dan has asked by a link and Fay by a direct invitation. After the refusal both try both ways
  // again, and neither may succeed.
  for (auto* other : {&dan, &fay}) {
    int chat = eve.chatWith(other->id);
    eve.answer(chat, false);
    other->follow(eve.id);
    EXPECT_FALSE(other->invite(eve.id));
    EXPECT_TRUE(contactsOf(*other).empty());

    // Eve's step towards the one she refused makes them friends at once, with no answer needed,
    // because his wish is already known.
    eve.follow(other->id);
    EXPECT_EQ(std::vector{eve.id}, contactsOf(*other));
    other->post(chat, "at last");
    EXPECT_EQ("at last|", eve.poll());
  }
  EXPECT_TRUE(claims(eve, dan.id, true)) << "she has brought him";
}

TEST_F(ChatHost, TwoWhoHaveFollowedEachOthersLinksAreFriends) {
  Person dan(local);
  dan.signUp();
  dan.send("afa", {{"installId", std::to_string(eve.id) + ",x"}});
  // Dan is still a guest, so both links wait. His profile completes the pair, and nobody has to
  // accept.
  eve.follow(dan.id);
  EXPECT_TRUE(contactsOf(eve).empty());
  dan.takeProfile("Dan", 3);
  EXPECT_EQ(std::vector{dan.id}, contactsOf(eve));
}

TEST_F(ChatHost, NewsComesOnceAndMarksAreLaterThanWhatTheyCover) {
  // Takes away the news from the making of the friendship, so that the later poll brings just the
  // two new messages.
  bea.poll();
  auto echo = Chatter::newsOf(ana.post(anaBea, "ha"));
  EXPECT_EQ("ha|", Chatter::textsOf(echo));
  double written = Person::of(echo[0])["time"].as<platform::Date>()->time;
  // Reads Bea's mark as Ana sees it. An earlier poll may have left an older date, so a mark counts
  // only if it is strictly later than the first message.
  auto mark = [&](const char* field) {
    Value date = ana.about(anaBea, bea.id, field);
    return !date.isNull() && date.as<platform::Date>()->time > written;
  };
  EXPECT_FALSE(mark("received"));
  ana.post(anaBea, "ha");
  EXPECT_EQ("ha|ha|", bea.poll());
  EXPECT_TRUE(Chatter::newsOf(bea.send("zp")).empty());
  EXPECT_TRUE(mark("received") && !mark("read"));
  bea.act(anaBea, READ);
  EXPECT_TRUE(mark("read"));

  // Muting and clearing stay on Bea's side: Ana does not learn of the one and keeps her history
  // after the other.
  bea.act(anaBea, MUTE);
  EXPECT_FALSE(ana.about(anaBea, bea.id, "muted").toBoolean());
  bea.act(anaBea, CLEAR);
  EXPECT_EQ("", bea.history(anaBea));
  EXPECT_EQ("ha|ha|", ana.history(anaBea));
  local.pass(8 * host::Clock::DAY);
  EXPECT_EQ("", ana.history(anaBea));

  // A new session makes the host add "zlc" to the next answer, even to that of a post. Further
  // down, Bea's new profile does the same to Ana's poll.
  bea.session = "0";
  bea.hello();
  auto first = bea.post(anaBea, "from a new login");
  EXPECT_EQ("from a new login|", Chatter::textsOf(Chatter::newsOf(first)));
  EXPECT_TRUE(first.has("zlc"));

  bea.takeProfile("Beatriz", 4);
  EXPECT_EQ("zu zlc", ana.send("zp").aliases());
}

TEST_F(ChatHost, WhatIsWrittenAfterAStartOfTheHostIsToldBeforeTheAppHasLoadedItsChats) {
  std::filesystem::create_directories(platform::Folders::ME->storage);
  // The players are kept in a file, because the second host must find what the first has stored.
  const host::Options options{.players = platform::Folders::ME->storage / "players.db"};
  std::optional<host::LocalHost> host(options);
  int id = 0, chat = 0;
  {
    // The inner block ends the players before the host to which they refer is replaced.
    Chatter dan(*host, "Dan"), fay(*host, "Fay");
    std::tie(id, chat) = std::pair(dan.id, dan.befriend(fay));
    dan.post(chat, "before");
  }
  // `emplace` destroys the old host before it builds the new one, so the two do not have the file
  // open together. Nobody has sent "zl" to the new host when the message is written.
  host.emplace(options);
  auto& chats = host->backend.the<host::Chats>();
  chats.write(chat, id, "after");
  host::Reply reply(host->backend.messages);
  chats.tellNews(id, reply);
  EXPECT_EQ("after|", Chatter::textsOf(Chatter::newsOf({{reply.objects[0].object<host::Message>()}})));
  EXPECT_EQ(reply.objects.size(), 2u) << "the app must load its chats again";
}

TEST_F(ChatHost, NobodyGetsWhatWasWrittenWhileHeWasNotInTheGroup) {
  int group = ana.openGroup({bea.id, caio.id});
  ana.post(group, "one");
  // Bea leaves by herself and keeps what she has read, while Caio is removed and loses the whole
  // chat. Neither may get "two", not even after coming back.
  bea.act(group, QUIT);
  ana.act(group, BLOCK, caio.id);
  ana.post(group, "two");
  EXPECT_EQ("", bea.poll());
  EXPECT_EQ("no chat", caio.history(group));
  EXPECT_EQ("one|", bea.history(group));
  // `about` returns "no member" for somebody who is not listed, so the empty text proves that Ana
  // is still in Bea's copy of the group.
  EXPECT_EQ("", bea.about(group, ana.id, "flags").toText())
      << "without her, the app would not show her words";
  EXPECT_EQ("no member", bea.about(group, caio.id, "flags").toText()) << "he has written nothing";
  bea.act(group, REJOIN);
  ana.act(group, UNBLOCK, caio.id);
  ana.post(group, "three");
  EXPECT_EQ("!|!|!|one|!|!|!|three|", bea.history(group));
  EXPECT_EQ("!|three|", caio.poll());
  int brief = ana.openGroup({caio.id});
  ana.act(brief, BLOCK, caio.id);
  EXPECT_TRUE(Chatter::newsOf(caio.send("zp")).empty()) << "his program has never known that group";

  ana.act(group, QUIT);
  EXPECT_TRUE(bea.about(group, bea.id, "admin").toBoolean());
  // A member may add only a friend of hers, so Bea and Eve must become friends first. Eve then
  // sees one event and none of the earlier texts.
  bea.befriend(eve);
  bea.act(group, ADD, eve.id);
  EXPECT_EQ("!|", eve.history(group));
}

TEST_F(ChatHost, WhatAPlayerMayNotDoChangesNothingAndTellsHimNothing) {
  Chatter dan(local, "Dan"), fay(local, "Fay");
  int anaDan = ana.befriend(dan);
  ana.befriend(fay);
  int group = ana.openGroup({bea.id, caio.id, dan.id, fay.id});
  ana.act(group, BLOCK, caio.id);
  dan.act(group, QUIT);
  ana.act(anaDan, BLOCK, dan.id);
  ASSERT_TRUE(eve.invite(fay.id));
  int invitation = eve.chatWith(fay.id);
  // Eve owns a present, so her attempt to give it can fail only because Bea is a stranger. Bea's
  // own attempt below is the reverse: a friend, but nothing bought.
  buy(eve, "eve's");
  // Empties the news of all six before the secrets are written. Bea is entitled to both secrets
  // and polls once more; in the answers to the others, a secret would be a leak.
  for (auto* one : {&ana, &bea, &caio, &dan, &eve, &fay}) one->poll();
  ana.post(anaBea, "secret");
  ana.post(group, "secret");
  bea.poll();
  auto asAna = [&](std::string_view alias, Value::Record fields) {
    // The copy keeps Eve's session and changes only the id, which is how a forged envelope looks
    // to the host.
    Person forger = eve;
    forger.id = ana.id;
    return forger.send(alias, std::move(fields));
  };

  // The calls run in the loop below. 4294967300 is 2^32 + 4, so cut to 32 bits it would become 4,
  // the event number of the forged gift above it.
  const std::pair<const char*, std::function<Person::Answer()>> attempts[] = {
      {"a stranger writes", [&] { return eve.post(anaBea, "hi"); }},
      {"with Ana's header",
       [&] {
         return eve.send("zs", {{"header", eve.user(ana.id)}, {"chat", anaBea}, {"text", "hi"}});
       }},
      {"with Ana's id in the envelope",
       [&] {
         return asAna("zs", {{"chat", anaBea}, {"text", "hi"}});
       }},
      {"loads with it", [&] { return asAna("zl", {}); }},
      {"polls with Ana's id",
       [&] {
         return eve.send("zp", {{"id", std::to_string(ana.id)}});
       }},
      {"writes to a chat without an id",
       [&] {
         return eve.send("zs", {{"chat", -1}, {"text", "hi"}, {"friend", eve.user(ana.id)}});
       }},
      {"reads", [&] { return eve.act(anaBea, READ); }},
      {"blocks", [&] { return eve.act(anaBea, BLOCK, bea.id); }},
      {"joins", [&] { return eve.act(group, REJOIN); }},
      {"adds herself", [&] { return eve.act(group, ADD, eve.id); }},
      {"makes a group of strangers",
       [&] {
         return eve.send("zng", {{"name", "x"}, {"icon", 1}, {"users", Value::List{eve.user(ana.id)}}});
       }},
      {"accepts her own invitation",
       [&] {
         return eve.send("zia", {{"chat", invitation}, {"accept", true}});
       }},
      {"gives to a stranger", [&] { return give(eve, anaBea, bea.id); }},
      {"somebody else accepts it",
       [&] {
         return bea.send("zia", {{"chat", invitation}, {"accept", true}});
       }},
      {"a member removes", [&] { return bea.act(group, BLOCK, ana.id); }},
      {"a member restores", [&] { return bea.act(group, UNBLOCK, caio.id); }},
      {"a member renames", [&] { return bea.act(group, EDIT); }},
      {"a member adds a stranger", [&] { return bea.act(group, ADD, eve.id); }},
      {"who was removed writes", [&] { return caio.post(group, "hi"); }},
      {"who was removed rejoins", [&] { return caio.act(group, REJOIN); }},
      {"who has left writes", [&] { return dan.post(group, "hi"); }},
      {"who is blocked writes", [&] { return dan.post(anaDan, "hi"); }},
      {"who is blocked unblocks himself", [&] { return dan.act(anaDan, UNBLOCK, dan.id); }},
      {"a forged gift", [&] { return bea.post(anaBea, R"({"a":4,"t":"1"})"); }},
      {"an event whose number wraps", [&] { return bea.post(anaBea, R"({"a":4294967300})"); }},
      {"a brace that is no JSON", [&] { return bea.post(anaBea, "{hi"); }},
      {"too long a text", [&] { return bea.post(anaBea, std::string(129, 'a')); }},
      {"too long a special text",
       [&] { return bea.post(anaBea, R"({"a":7,"m":")" + std::string(129, 'a') + "\"}"); }},
      {"an empty text", [&] { return bea.post(anaBea, ""); }},
      {"an icon of the game's",
       [&] {
         return bea.send("zng", {{"name", "x"}, {"icon", 120}, {"users", Value::List{bea.user(ana.id)}}});
       }},
      {"a gift that was not bought", [&] { return give(bea, anaBea, ana.id); }},
      {"a rescue of who is here",
       [&] {
         return bea.send("zrs", {{"friend", bea.user(ana.id)}, {"text", "hi"}});
       }},
  };
  // One snapshot serves for the whole table, so an attempt that does change something also makes
  // those after it fail. The first failure is the one to look at.
  std::string before = state();
  for (const auto& [what, attempt] : attempts) {
    auto answer = attempt();
    EXPECT_EQ(before, state()) << what;
    EXPECT_EQ("", answer.has("err") ? "" : Chatter::textsOf(Chatter::newsOf(answer))) << what;
    EXPECT_FALSE(answer.has("zcs")) << what;
  }
  // The same kind of event with a short text is accepted, so the long one above is refused for its
  // length.
  EXPECT_EQ("!|", Chatter::textsOf(Chatter::newsOf(bea.post(anaBea, R"({"a":7,"m":"hi"})"))));
}

TEST_F(ChatHost, AGiftThatIsPaidOnceArrivesOnce) {
  EXPECT_TRUE(buy(ana, "first").has("gp"));
  EXPECT_TRUE(buy(ana, "first").has("gp"));
  // The host goes by its own count: a flag set to 5 falls back to 1 with the next poll, as one
  // token was paid, though it was sent twice.
  local.players.setIntegerFlag(ana.id, SPARE_FLAG, 5);
  ana.poll();
  EXPECT_EQ(1, local.players.record(ana.id).integerFlags[SPARE_FLAG]);

  EXPECT_EQ("!|", Chatter::textsOf(Chatter::newsOf(give(ana, anaBea, bea.id))));
  EXPECT_EQ("", Chatter::textsOf(Chatter::newsOf(give(ana, anaCaio, caio.id))));
  // The token was used up with the present. Sending it again gets another kind of answer and
  // leaves the count at 0.
  EXPECT_TRUE(buy(ana, "first").has("ppc"));
  EXPECT_EQ(0, local.players.record(ana.id).integerFlags[SPARE_FLAG]);
  // The list is copied because the answer it belongs to is gone at the end of the statement.
  auto owed = *bea.send("pg")["rsl"]["list"].list();
  ASSERT_EQ(1u, owed.size());
  EXPECT_EQ(2500, Person::of(Person::of(owed[0])["money"])["coins"].toInt());
  EXPECT_FALSE(caio.send("pg").has("rsl"));
}

TEST_F(ChatHost, WhoIsCalledBackAndWhoHasCalledAreBothRewarded) {
  ASSERT_TRUE(local.obey("away " + std::to_string(ana.id) + " 8"));
  EXPECT_EQ("R", bea.about(anaBea, ana.id, "flags").toText());
  // The request names a sum of its own, but Ana is later owed the host's `RESCUE` coins. Bea's
  // claim fails as long as Ana has not come back.
  bea.send("zrs",
           {{"friend", bea.user(ana.id)}, {"text", "come back"}, {"money", local.backend.money(999, 999)}});
  EXPECT_EQ("", bea.about(anaBea, ana.id, "flags").toText());
  EXPECT_FALSE(claims(bea, ana.id, false));

  auto owed = *ana.hello()["rsl"]["list"].list();
  EXPECT_EQ(host::Contacts::RESCUE, Person::of(Person::of(owed.at(0))["money"])["coins"].toInt());
  EXPECT_EQ("come back|", ana.history(anaBea));
  EXPECT_EQ("B", bea.about(anaBea, ana.id, "flags").toText());
  EXPECT_EQ("", caio.about(anaCaio, ana.id, "flags").toText());
}

}  // namespace
}  // namespace varlo
