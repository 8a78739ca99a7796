// Tests the look and handling of the chat's pages. The messages between players are tested in the folder
// `chat`.
#include <set>

#include "host/features/chats.h"
#include "qorbin/statics.h"
#include "varlo/chat/chatting.h"
#include "varlo/components/rounded_quad_cache.h"
#include "varlo/features/chat/zuv_client_services.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/feed/feed.h"
#include "varlo/hud/chat/feed/zuv_input.h"
#include "varlo/hud/chat/pages/chat_item.h"
#include "varlo/hud/chat/pages/chat_list.h"
#include "varlo/hud/chat/pages/list_headers.h"
#include "varlo/hud/chat/pages/message_ticks.h"
#include "varlo/hud/chat/pages/zuv_conversation.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/emoticons.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/navigation/room_bar.h"
#include "varlo/person.h"

using namespace varlo;

namespace {

// Fixture for the pages of the chat. Its helpers write what other players do straight into the
// host's store, and the app under test learns of it by its own polls. A test therefore awaits the
// effect of a change that is made while the app is running.
class ConversationTest : public ChattingTest {
 protected:
  ConversationTest() { takeProfile(); }

  template <class Work>
  auto onChats(Work work) {
    return onHost([&](host::Backend& backend) { return work(backend.the<host::Chats>()); });
  }
  // Stores an invitation from `other` to the player and then clears its inviter, which leaves an
  // ordinary chat between friends. The chat is a copy, so nothing changes in the store before
  // `save`.
  int befriend(const Person& other) {
    return onChats([&](host::Chats& chats) {
      auto chat = *chats.chat(chats.openInvitation(other.id, player()));
      chat.inviter = 0;
      chats.save(chat);
      return chat.id;
    });
  }
  void say(int chat, int sender, const std::string& text) {
    onChats([&](host::Chats& chats) { chats.write(chat, sender, text); });
  }
  // Alters a copy of the member and saves it. `how` is a plain function pointer, so a lambda given
  // here cannot capture anything.
  void change(int chat, int member, void (*how)(host::Chats::Member&, std::int64_t now)) {
    onChats([&](host::Chats& chats) {
      auto changed = *chats.member(chat, member);
      how(changed, chats.stamp());
      chats.save(changed);
    });
  }
  // Both marks are set, since whoever has read a message has also received it.
  static void reads(host::Chats::Member& member, std::int64_t now) { member.read = member.received = now; }

  void openList() {
    reachChat();
    hud<RoomBarServices>()->gotoZuv();
    settle();
  }
  void openChat(const std::string& name) {
    tapText(name);
    settle();
  }
  // Looks only at the last item, so it fails if something else follows the text before the check.
  // The test for an empty feed comes first because `back` needs an item.
  void awaitItem(const std::string& text) {
    await(text, [&] { return !feed().items().empty() && feed().items().back().text == text; });
    pass(1.1);
  }

  static ZuvConversation& page() { return *Zuv::ME->zuvConversation; }
  static Feed& feed() { return *page().feed; }
  static std::string script() {
    std::string all;
    for (const auto& item : feed().items()) all += item.text + "|";
    return all;
  }
  // The set sorts the names and drops doubles. The result tells which chats have a row, not in
  // which order they stand on the screen.
  static std::string rows() {
    std::set<std::string> names;
    for (auto* row : findAll<ChatItem>()) names.insert(row->zuvChat->name());
    std::string all;
    for (const auto& name : names) all += name + "|";
    return all;
  }
};

}  // namespace

TEST(Emoticons, BecomeCharactersInTheOrderOfTheirTable) {
  const std::pair<const char*, const char*> rows[] = {{"hi :) (Y):p!", "hi \u02CC \u02C4\u02D3!"},
                                                      {":):)", "\u02CC\u02CC"},
                                                      {":O:o:D:d", "\u02C5\u02C5\u02BD:d"},
                                                      {":/(T)S2(o)", "\u02D1\u02C0\u02C6\u0276"},
                                                      {"[%]D B|", "\u02D7 \u02D2"},
                                                      {":> (U) :sne:", ":> (U) \u02D1ne:"},
                                                      {"\xFF:\xC3", "\xFF:\xC3"}};
  // The cases cover shortcuts that touch each other, capitals that matter (":D" but not ":d"),
  // unknown ones that stay as typed, a shortcut inside a word (":sne:") and broken UTF-8, which
  // must pass unchanged.
  for (auto [typed, shown] : rows) EXPECT_EQ(EmoticonsZuv::convertToChar(typed), shown) << typed;
  for (const auto& row : EmoticonsZuv::emoticonMap()) {
    auto shown = EmoticonsZuv::convertToChar(std::string(row.shortcut));
    // Decodes a UTF-8 character of two bytes by hand. For U+02CC the bytes are CB 8C: 0x0B shifted
    // by 6 is 0x2C0, and 0x0C added gives 0x2CC.
    EXPECT_EQ((shown.at(0) & 0x1F) << 6 | (shown.at(1) & 0x3F), static_cast<int>(row.charCode))
        << row.shortcut;
    // Several shortcuts can share a character, as ":O" and ":o" do, and the way back can yield
    // only one of them. Rows without a cell are therefore not checked.
    if (row.cell) {
      EXPECT_EQ(EmoticonsZuv::convertToShortcut(shown), row.shortcut);
    }
  }
}

using RoundedQuads = Display;
TEST_F(RoundedQuads, AreHandedOutAgainOnlyWhenTheyHaveComeBack) {
  auto& cache = *RoundedQuadCache::ME;
  auto holder = make<Component>();
  auto first = holder->addObject(cache.retrieve(380, 45, 20, 0xFFFFFF));
  // The key holds rounded sizes and the colour as a decimal number. 380 by 45 and 361 by 49 both
  // become 375 by 47, which is why the last request gets the first object again.
  EXPECT_EQ(first->key, "375|47|20|16777215");
  EXPECT_NE(cache.retrieve(380, 45, 20, 0xFFFFFF), first);
  // Until this call the first object is in use, so an equal request had to get another one.
  cache.recycleChildren(*holder);
  EXPECT_NE(cache.retrieve(380, 45, 20, 0xFF0000), first);
  EXPECT_EQ(cache.retrieve(361, 49, 20, 0xFFFFFF), first);
}

TEST_F(ConversationTest, ShowsDaysWhatIsUnreadAndWhatThePlayerWrites) {
  Person bea(local, "Bea", 4);
  int chat = befriend(bea);
  say(chat, bea.id, "Are you coming to the fair?");
  // The first message is 3 days and 2 hours old in the end, yet its heading says 4 days. Calendar
  // days are counted, and the two hours cross one more midnight.
  skip(2 * 86400 + 2 * 3600);  // past midnight
  say(chat, player(), "Every evening :D");
  change(chat, bea.id, reads);
  skip(86400);
  say(chat, bea.id, "I won the kart race (cp) (100)");
  say(chat, bea.id, "Bingo!");
  openList();
  EXPECT_TRUE(findText("2")) << texts();
  openChat("Bea");
  // Two messages are unread, not three: Bea's first line lies before the player's own and no
  // longer counts.
  EXPECT_EQ(script(),
            "4 DAYS AGO|Are you coming to the fair?|YESTERDAY|Every evening :D|TODAY|2 UNREAD MESSAGES|"
            "I won the kart race (cp) (100)|Bingo!|");
  EXPECT_TRUE(findPicture("tick_greendoble"));

  EXPECT_FALSE(find<SendZuvMessageButton>());
  int oneLine = page().input->barHeight();
  typeMessage("Well done! {Really}. That is the third one this week, is it not? ");
  EXPECT_GT(page().input->barHeight(), oneLine);
  tapOn<EmoticonButton>();
  back();
  EXPECT_FALSE(find<EmoticonsPanel>());
  EXPECT_TRUE(Zuv::ME->isInConversation()) << "the back key has only closed the emoticons";
  tapOn<EmoticonButton>();
  picture("app_chat_emoticons");
  tapPicture("zuvemoticon_08");
  EXPECT_FALSE(find<EmoticonsPanel>());
  EXPECT_TRUE(shows("is it not? \u02C4"));
  // The emoticon is one character in the input, so a single backspace removes it. It becomes "(y)"
  // when the message is sent, and the braces around "Really" arrive as round brackets.
  key(8);
  EXPECT_TRUE(page().input->text().ends_with("not? ")) << "it goes as one";
  tapOn<EmoticonButton>();
  tapPicture("zuvemoticon_08");
  key(13);
  EXPECT_EQ(page().input->barHeight(), oneLine);
  awaitItem("Well done! (Really). That is the third one this week, is it not? (y)");
  settle();
  // The eight items from before and the new message make nine. The host's echo of the message must
  // not add a tenth.
  EXPECT_EQ(feed().items().size(), 9u) << script();
  EXPECT_EQ(feed().items().back().tick, ZuvMessage::NOT_RECEIVED);

  typeMessage("   ");
  key(13);
  EXPECT_EQ(page().input->text(), "   ") << "what is refused stays";
  // Put directly behind the colon, "(y)" would begin with ":(", so the input has to insert a
  // space.
  page().input->text("All won:");
  tapOn<EmoticonButton>();
  tapPicture("zuvemoticon_08");
  EXPECT_EQ(page().input->text(), "All won: (y)") << "not a sad face";
  page().input->text("");

  // The message arrives, but its answer is cut off. The app learns only from the next load that the message
  // has arrived.
  local.server.faults.next(host::Fault::CUT);
  typeMessage("See\nyou");
  key(13);
  await("its failure", [] { return shows(Dictio::get("zuvNotSent")); });
  pass(1);
  picture("app_chat_bubbles");
  // The notice goes once the app has loaded the chat and recognised its own message. The text may
  // then stand in the feed once, with its line feed turned into a space.
  await(
      "its copy", [] { return !shows(Dictio::get("zuvNotSent")); }, 120);
  EXPECT_TRUE(script().ends_with("(y)|See you|")) << script();
}

TEST_F(ConversationTest, ShowsWhatAnotherCanTypeAsTextInsideItsBubble) {
  Person bea(local, "<b>%ok%:@x@", 4);
  int chat = befriend(bea);
  // `say` writes past the checks that a post has to pass, so texts longer than a player may send
  // get in too, such as the 2000 characters of `faces`.
  std::string faces, marks = "Z";
  for (int i = 0; i < 1000; ++i) faces += ":)";
  for (int i = 0; i < 100; ++i) marks += "\u0301";
  const std::string texts[] = {faces,
                               "<font size='90'><b>big</b></font> &amp;",
                               "%supportEmail% @num@ }",
                               std::string(128, 'W'),
                               "\xFF\xC3 broken \xE2\x82",
                               marks,
                               "Привет 🙈 🦀 ☂ \u202Eabc",
                               "one" + std::string(60, '\n') + "\r \r\n two\tthree\r"};
  for (const auto& text : texts) say(chat, bea.id, text);
  // With everything read there is no heading for unread messages, so the feed holds the eight
  // texts and one heading for the day.
  change(chat, player(), reads);
  openList();
  // The row of the list stops at the first line feed. The call is qualified because the local
  // array `texts` hides the method.
  EXPECT_TRUE(shows("one...")) << AppTest::texts();
  openChat("<b>%ok%:@x@");
  ASSERT_EQ(feed().items().size(), std::size(texts) + 1);
  for (const char* plain : {"<font size='90'><b>big</b></font> &amp;", "%supportEmail% @num@ }"}) {
    ASSERT_TRUE(findText(plain)) << plain;
    EXPECT_FALSE(findText(plain)->isHtmlText());
  }
  EXPECT_TRUE(findText("one\n two")) << "a run of line feeds is one";
  picture("app_chat_hostile");
  // Looks at both ends of the feed, since bubbles exist only for the part around the view.
  for (double offset : {feed().maxOffset(), 0.0}) {
    feed().scrollTo(offset);
    for (auto* ground : findAll<BubbleGround>([](auto& one) { return feed().contains(&one); })) {
      auto box = ground->bounds(Layer::current()->stage());
      EXPECT_TRUE(box.x >= 0 && box.right() <= Statics::STAGE_WIDTH) << box.x << " " << box.right();
    }
  }
  // The colour of a text must not tint its emoticons.
  auto* text = findText("\u02CC\u02CC");
  ASSERT_TRUE(text);
  // The frame must be drawn before pixels are read. Much red with less blue is the yellow of the
  // face.
  step();
  auto corner = text->bounds(Layer::current()->stage());
  EXPECT_GT(pixel(corner.x + 20, corner.y + 10) >> 16, 0xE0u);
  EXPECT_LT(pixel(corner.x + 20, corner.y + 10) & 0xFF, 0xC0u);
}

TEST_F(ConversationTest, KeepsAThousandMessagesInAFewBubbles) {
  Person bea(local, "Bea", 4);
  int chat = befriend(bea);
  openList();
  // They come in portions, as in a busy group. The app also keeps those that the host has no longer.
  for (int heard = 0; heard < 1000; heard += 200) {
    onHost([&](host::Backend& backend) {
      backend.database.together([&] {
        for (int i = heard + 1; i <= heard + 200; ++i) {
          // The player writes each third message up to 960, and everything after that is Bea's.
          // Messages 961 to 1000 are thus the 40 unread ones.
          backend.the<host::Chats>().write(chat, i % 3 || i > 960 ? bea.id : player(),
                                           "Ball " + std::to_string(i) + " :)");
        }
      });
    });
    // Each portion must have reached the app before the next is written, because the host does not
    // keep the old ones for later.
    await("the news", [&] {
      return std::cmp_equal(ZuvController::ME->chats()->getChat(chat)->messages.size(), heard + 200);
    });
  }
  openChat("Bea");
  EXPECT_TRUE(shows("40 unread messages")) << "it opens where he had stopped";
  EXPECT_FALSE(shows("Ball 1000 "));

  double place = feed().offset();
  say(chat, bea.id, "One more");
  awaitItem("One more");
  EXPECT_EQ(feed().offset(), place) << "he is reading";

  std::set<const void*> bubbles;
  // Scrolls from the unread messages up to the top in steps of 500 and collects the addresses of
  // the bubbles. Fewer than 60 for about a thousand messages shows that they are used again.
  for (double offset = place; offset > -500; offset -= 500) {
    feed().scrollTo(offset);
    for (auto* bubble : findAll<StandardZuvMessage>()) bubbles.insert(bubble);
  }
  EXPECT_LT(bubbles.size(), 60u);
  EXPECT_TRUE(shows("Ball 1 "));
  EXPECT_TRUE(shows(Dictio::get("zuvmessagestored")));
  swipe({400, 800}, {400, 300});
  EXPECT_GT(feed().offset(), 400);

  // Sending takes the player to the end of the feed. From there the feed follows new messages,
  // unlike before, when he was reading further up.
  typeMessage("Enough");
  key(13);
  awaitItem("Enough");
  EXPECT_TRUE(feed().atEnd());
  say(chat, bea.id, "Fine");
  awaitItem("Fine");
  EXPECT_TRUE(feed().atEnd());

  chooseOption("clearZuvMessages");
  confirm();
  say(chat, bea.id, "Now to something else");
  awaitItem("Now to something else");
  EXPECT_EQ(script(), "TODAY|Now to something else|");
}

TEST_F(ConversationTest, ListsSearchesAndTellsWhoHasRead) {
  Person bea(local, "Bea", 4), cid(local, "Cid (the Kid)", 1), dora(local, "Dóra", 6);
  dora.takeProfile("Dóra", 6, "Campos");
  int withBea = befriend(bea), withCid = befriend(cid), withDora = befriend(dora);
  int group = onChats([&](host::Chats& chats) {
    return chats.openGroup("Beach club", 9, {player(), bea.id, cid.id, dora.id});
  });
  // More than 99 unread messages, so that the row has to show its highest number, 99. The long
  // line must be cut to the width of the row.
  for (int i = 0; i < 120; ++i)
    say(withBea, bea.id, "This line is much too long for one row of the list, whatever the phone");
  say(withCid, player(), "Good luck (y)");
  change(withCid, player(), [](auto& member, auto) { member.muted = true; });
  change(withDora, dora.id, [](auto& member, auto) { member.blocked = true; });
  say(group, bea.id, "Who plays tonight?");
  say(group, cid.id, "Me!");
  onChats([&](host::Chats& chats) { chats.report(group, host::Chats::ENTERED, dora.id); });
  say(group, player(), "At eight, then");
  change(group, bea.id, reads);
  change(group, cid.id, [](auto& member, auto now) { member.received = now; });
  openList();
  picture("app_chat_rows");
  EXPECT_TRUE(find<LoadFriendsItem>());
  EXPECT_TRUE(findText("99"));
  EXPECT_LT(findText("This line is")->textBounds().width, 570);

  // The search ignores case, also that of "Ó", finds parts of names and last names, and takes "("
  // and ".*" as plain characters rather than as a pattern.
  const std::pair<const char*, const char*> searches[] = {{"BEA", "Bea|Beach club|"},
                                                          {"(", "Cid (the Kid)|"},
                                                          {".*", ""},
                                                          {"Ó", "Dóra Campos|"},
                                                          {"campos", "Dóra Campos|"}};
  for (auto [typed, found] : searches) {
    tap(300, 110);
    type(typed);
    EXPECT_EQ(rows(), found) << typed;
    EXPECT_FALSE(find<LoadFriendsItem>());
    tapPicture("searchbar-x");
  }
  EXPECT_EQ(rows(), "Bea|Beach club|Cid (the Kid)|Dóra Campos|");

  // A new message must not reorder the list while a finger is on it.
  Point row = middleOf(*findText("Beach club"));
  // Cid's message would move his chat up. The finger is released at the same point, and the group
  // that was under it must open.
  press(row.x, row.y);
  say(withCid, cid.id, "Thanks");
  await("the news", [&] { return ZuvController::ME->chats()->getChat(withCid)->unread(); });
  release(row.x, row.y);
  settle();
  EXPECT_EQ(script(), "TODAY|Who plays tonight?|Me!|Dóra HAS JOINED THE GROUP|At eight, then|");
  EXPECT_NE(feed().items()[1].nameColor, feed().items()[2].nameColor);
  page().input->text("I bring");
  // Switching to Cid's chat must show an empty input, and switching back must bring the draft of
  // the group again.
  for (auto [other, typed] : {std::pair(withCid, ""), std::pair(group, "I bring")}) {
    page().loadMessages(ZuvController::ME->chats()->getChat(other));
    EXPECT_EQ(page().input->text(), typed) << "what he has typed stays with its chat";
  }
  page().input->text("");
  picture("app_chat_group_talk");
  tapText("Me!");
  EXPECT_FALSE(find<MessageTicks>());
  tapText("At eight, then");
  ASSERT_TRUE(find<MessageTicks>());
  pass(0.2);
  picture("app_chat_message_info");
  // The panel lists the readers above the heading "Received By" and those who have merely received
  // the message below it. Once Cid has read it too, nobody is left for the lower part and the
  // heading disappears.
  auto below = [&](const char* text) {
    return middleOf(*findText(text)).y > middleOf(*findText("Received By")).y;
  };
  EXPECT_FALSE(below("Bea"));
  EXPECT_TRUE(below("Cid (the Kid)"));
  EXPECT_FALSE(shows("Dóra")) << "she has not received it";
  change(group, cid.id, reads);
  await("that he has read it", [] { return !shows("Received By"); });

  hud<ZuvServices>()->goToZuvGiftList();
  settle();
  // Presents go to single players, so the group has no row in this list.
  EXPECT_EQ(rows(), "Bea|Cid (the Kid)|Dóra Campos|");
  picture("app_chat_gift_list");
  tapText("Bea");
  EXPECT_TRUE(find<GiftFriendButton>());
}

TEST_F(ConversationTest, HeadsTheListByWhatTheSocialNetworkAllows) {
  openList();
  EXPECT_TRUE(find<LoadFriendsItem>() && find<InviteFriendsItem>());
  picture("app_chat_newcomer");
  // From now on, the app behaves as in a web page of the social network, where every player is logged in.
  MorveskContext::ME->device = false;
  // The list is already on the screen, so it has to be built anew to take notice of the changed
  // setting.
  Zuv::ME->refresh();
  ASSERT_TRUE(find<InviteFriendsItem>());
  picture("app_chat_empty");

  Person bea(local, "Bea", 4);
  befriend(bea);
  await("her row", [] { return find<ChatItem>(); });
  ASSERT_TRUE(find<InviteDidYouKnow>());
  picture("app_chat_hint");
  // Closing the hint takes away the whole header but must leave the rows of the chats.
  tapPicture("searchbar-x");
  EXPECT_FALSE(find<ListHeader>());
  EXPECT_TRUE(find<ChatItem>());

  // In a chat, a birthday message must have a decorative frame.
  openChat("Bea");
  // The item is put straight into the feed, without the host, because only its drawing is tested
  // here.
  feed().load({{.type = FeedItem::SPECIAL, .text = "Happy birthday! (hb)", .time = "09:05", .name = "Bea"}});
  EXPECT_TRUE(findPicture("special_top"));
  picture("app_chat_special");
}
