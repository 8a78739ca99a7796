/*
 * Drives the support chat from both ends at once. The app under test is worked through taps, keys
 * and waits, while `Person` objects send plain messages to the same local host as the other side,
 * be it an operator or a player. News reach either side only by asking the host, so a check has to
 * follow a poll() or a wait. A test therefore appoints an operator first, brings the app in, and
 * calls awaitSupport() before it touches the chat. The last test has no second person and instead
 * edits one of the host's replies.
 */
#include "qorbin/statics.h"
#include "varlo/chat/chatting.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/support/quibo_controller.h"
#include "varlo/hud/chat/feed/feed.h"
#include "varlo/hud/chat/feed/zuv_input.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/hud/settings/panel/open_settings_button.h"
#include "varlo/hud/support/quibo_chat_item.h"
#include "varlo/hud/support/quibo_conversation.h"
#include "varlo/hud/support/quibo_rate_popup.h"
#include "varlo/person.h"

using namespace varlo;

namespace {

class SupportTest : public ChattingTest {
 protected:
  /// The player answers support tickets from his next start.
  void appoint(int id) { local.obey("operator " + std::to_string(id)); }
  // An appointment counts only from a start, so the session is reset and hello() greets the host
  // again. That is the start from which he can answer.
  void appoint(Person& who) {
    appoint(who.id);
    who.session = "0";
    who.hello();
  }
  // chat() is null until the app has set up the support chat, so tests that dereference it come
  // through here first. Closing the screens afterwards leaves nothing in front of the taps that
  // follow.
  void awaitSupport() {
    await("the support's chat", [] { return QuiboController::ME->chat() != nullptr; });
    closeScreens();
  }
  // Key 13 is Enter, which sends the typed text. settle() comes last so that the caller can poll
  // the other side right away.
  void write(const std::string& text) {
    typeMessage(text);
    key(13);
    settle();
  }
  /// Waits for a text, and until the conversation has scrolled to it.
  void awaitLine(const std::string& text) {
    awaitText(text, 60);
    pass(1.1);
  }
  /// Returns the line that the app shows at the start of a ticket with this subject.
  static std::string opening(const std::string& subject) {
    return Dictio::get("quiboKickoff") + " " + Dictio::get("sup_sub_" + subject);
  }
  /// Asks the host for news as `who`, another player or an operator. Returns the new texts of the support
  /// chat.
  static std::string poll(Person& who) {
    // Messages with other aliases are passed over. Each text ends with a line break, so a check
    // for "Thank you\n" also proves that nothing follows these words.
    std::string all;
    for (const auto& message : who.send("qbozp").messages) {
      if (message->alias() != "qbozu" && message->alias() != "qbozc") continue;
      for (const auto& item : *(*message)["items"].list()) all += Person::of(item)["text"].toText() + "\n";
    }
    return all;
  }
  static bool holds(const std::string& text, const std::string& part) { return text.find(part) != text.npos; }
};

}  // namespace

TEST_F(SupportTest, APlayerGoesFromHisSubjectToHisRating) {
  Person olga(local, "Olga");
  appoint(olga);
  takeProfile();
  awaitSupport();

  settle();
  EXPECT_FALSE(QuiboController::ME->isSettingsAvailable()) << "nobody is there";
  // The operator counts as present only while he asks for news, so the condition polls for him
  // each time it is tried.
  await("the operator", [&] {
    poll(olga);
    return QuiboController::ME->isSettingsAvailable();
  });
  choose("menu");
  choose("Support");
  tapText(Dictio::get("Support_chat"));
  pass(0.8);
  choose("HOW_TO_PLAY");
  awaitLine(opening("how_to_play"));
  tapOn<ZuvCloseButton>();
  EXPECT_TRUE(shows(opening("how_to_play"))) << "in the row";
  picture("app_support_opened");
  tapOn<QuiboChatItem>();
  write("How do I get {extra} balls? :(");
  auto heard = poll(olga);
  EXPECT_TRUE(holds(heard, R"("subject":"HOW_TO_PLAY","primary":"Lobby")")) << heard;
  // The typed braces arrive as parentheses. Items of the app itself, such as the subject above and
  // the read mark below, are JSON texts that begin with a brace.
  EXPECT_TRUE(holds(heard, "How do I get (extra) balls? :(\n")) << heard;
  // Taken before the answer arrives. The weak reference turns false if the conversation builds a
  // new button for new items, and a press under way on the old one would go nowhere.
  Weak<QuiboZipButton> end = find<QuiboZipButton>();
  olga.send("qbozs", {{"text", "Press EXTRA when a card is one ball short. (y)"}});
  awaitLine("Press EXTRA when");
  EXPECT_TRUE(end) << "a press on it would have been lost";
  // The conversation was open when the answer came, so the app reports it as read at once. Further
  // down the same check must fail while the conversation is closed.
  EXPECT_TRUE(holds(poll(olga), R"({"read")"));

  // The rejection has to last through the whole of write(), which settles before none() lifts it.
  local.server.faults.some(host::Fault::REJECTED, 1);
  write("Thank you");
  local.server.faults.none();
  awaitLine(Dictio::get("zuvNotSent"));
  picture("app_support_conversation");
  await(
      "the line", [] { return RemoteContext::ME->network() && ZuvController::ME->available(); }, 120);
  // Sends the failed line once more: a tap on it and then Enter. It works only when the network
  // and the chat are back, hence the wait before.
  tapText("Thank you");
  key(13);
  settle();
  EXPECT_FALSE(shows(Dictio::get("zuvNotSent")));
  EXPECT_TRUE(holds(poll(olga), "Thank you\n"));

  // Messages that arrive while the conversation is closed do not count as read.
  tapOn<ZuvCloseButton>();
  olga.send("qbozs", {{"text", "Anything else?"}});
  awaitLine("Anything else?");
  ASSERT_TRUE(find<QuiboChatItem>());
  EXPECT_EQ(QuiboController::ME->chat()->unreadMessages(), 1);
  EXPECT_FALSE(holds(poll(olga), R"({"read")"));
  picture("app_support_row");
  // After 31 minutes the answer is old. If the row is still there after the back key, it is
  // because of the fresh reading and not because of the answer's age.
  skip(31 * 60);
  tapOn<QuiboChatItem>();
  awaitLine(Dictio::get("unreadMessage", {{"num", 1}}));
  EXPECT_TRUE(holds(poll(olga), R"({"read")"));
  key(App::BACK);
  ASSERT_TRUE(find<QuiboChatItem>()) << "an old answer, but he has just read it";
  tapOn<QuiboChatItem>();

  tapOn<QuiboZipButton>();
  ASSERT_TRUE(opens(Screens::ME->QUIBORATE_POPUP));
  tapText(Dictio::get("send"));
  EXPECT_TRUE(Screens::ME->QUIBORATE_POPUP.showing()) << "no star is chosen";
  choose("4");
  // A rejected rating must not end the ticket. After the notice, the row, the button and the popup
  // can all be reached again.
  local.server.faults.next(host::Fault::REJECTED);
  tapText(Dictio::get("send"));
  await("the notice", [] { return Dialogs::ME->current(); });
  EXPECT_TRUE(shows(Dictio::get("supportUnreachable")));
  answerDialog();
  await("the line", [] { return ZuvController::ME->available(); });
  openWindow();
  tapOn<QuiboChatItem>();
  tapOn<QuiboZipButton>();
  ASSERT_TRUE(opens(Screens::ME->QUIBORATE_POPUP));
  choose("4");
  // The second choice replaces the first, so the host must receive 2 and not 4.
  choose("2");
  picture("app_support_rating");
  tapText(Dictio::get("send"));
  ASSERT_TRUE(closes(Screens::ME->QUIBORATE_POPUP));
  settle();
  EXPECT_TRUE(holds(poll(olga), R"({"zip":{"rating":2}})"));
  openWindow();
  EXPECT_TRUE(Zuv::ME->isZuvVisible());
  EXPECT_FALSE(find<QuiboChatItem>());
  // Olga has polled for the last time above. Without further polls she stops counting as present.
  await(
      "the operator's leaving", [] { return !QuiboController::ME->isSettingsAvailable(); }, 140);
  // Neither side's words may turn up in the log, not even those of the line that first failed.
  EXPECT_FALSE(holds(Utils::loggerImpl()->getBuffer(), "Anything else"));
  EXPECT_FALSE(holds(Utils::loggerImpl()->getBuffer(), "Thank you"));
}

TEST_F(SupportTest, AGuestReadsTheLastAnswerAlsoAfterTheEndOfTheService) {
  Person olga(local, "Olga");
  appoint(olga);
  reachLobby();
  awaitSupport();
  hud()->getQuiboClientServices()->initQuiboChat(QuiboKickoff::STORE);
  awaitLine(opening("store"));
  leaveChat();
  poll(olga);
  olga.send("qbozs", {{"text", "Your coins have come"}});
  // The operator ends the ticket right after her answer, before the guest has seen it. The mark
  // must appear all the same, and the row goes only after he has read the text.
  olga.send("qbozi", {{"rating", 0}});
  await("the mark", [] { return find<OpenSettingsButton>()->newMessage(); });
  openWindow();
  tapOn<QuiboChatItem>();
  EXPECT_TRUE(shows("Your coins have come"));
  tapOn<ZuvCloseButton>();
  EXPECT_FALSE(find<QuiboChatItem>()) << "he has read it";
}

TEST_F(SupportTest, TheOperatorAnswersOneTicketAfterTheOther) {
  takeProfile("Olga");
  // Here the app itself is the operator's side. The appointment needs the restart that follows.
  appoint(player());
  restart();
  reachLobby();
  awaitSupport();
  Person bea(local, "Bea"), cid(local, "Cid");
  EXPECT_TRUE(bea.send("qbozp").has("qboa"));
  bea.send("qboko", {{"subject", "STORE"}});
  bea.send("qbozs", {{"text", "My coins have not come"}});
  cid.send("qboko", {{"subject", "VIP"}});

  openWindow();
  awaitLine("Bea: My coins have not come");
  tapOn<QuiboChatItem>();
  write("They are on their way");
  auto& items = find<QuiboConversation>()->feed->items();
  ASSERT_EQ(items.back().text, "They are on their way");
  EXPECT_TRUE(items.back().mine);
  EXPECT_FALSE(items[items.size() - 2].mine);
  EXPECT_TRUE(holds(poll(bea), "They are on their way"));
  pass(1);
  picture("app_support_operator");

  // Leaves an unsent draft in the field while Bea's rating ends her ticket. The draft must not
  // move on into Cid's conversation, where it could be sent to the wrong person.
  tap(400, Statics::STAGE_HEIGHT - 40);
  type("for Bea only");
  bea.send("qbozi", {{"rating", 4}});
  await("the next ticket", [&] { return QuiboController::ME->chat()->pid() == cid.id; });
  tapOn<QuiboChatItem>();
  awaitLine(opening("vip"));
  EXPECT_EQ(find<QuiboConversation>()->input->text(), "");
  EXPECT_FALSE(shows("My coins"));

  // Another ticket comes before one that has been quiet for long, but not instead of it.
  skip(61 * 60);
  bea.send("qboko", {{"subject", "STORE"}});
  await("the newer ticket", [&] { return QuiboController::ME->chat()->pid() == bea.id; });
  bea.send("qbozi", {{"rating", 4}});
  await("the older one", [&] { return QuiboController::ME->chat()->pid() == cid.id; });
  tapOn<QuiboChatItem>();
  // The same button ends the ticket for an operator, but without the popup. Cid still gets the
  // closing item.
  tapOn<QuiboZipButton>();
  settle();
  EXPECT_FALSE(Screens::ME->QUIBORATE_POPUP.showing()) << "he rates nobody";
  EXPECT_TRUE(holds(poll(cid), R"({"zip")"));
}

TEST_F(SupportTest, OutlivesWhatASoundServerWouldNotSend) {
  takeProfile();
  awaitSupport();
  openWindow();
  int own = player();
  onHost([&](host::Backend& backend) {
    // `once` belongs to the handler and is changed by it, hence `mutable`. The alias is tested
    // first, so other requests do not use it up, and only the first request for news gets the odd
    // items.
    backend.server.gateway.edit([&, once = true](const host::Request& request, host::Reply& reply) mutable {
      if (request.message->alias() != "qbozp" || !std::exchange(once, false)) return;
      auto now = backend.clock.millis();
      // `at` is added to the same `now` in each item, so it alone decides their order in time.
      auto item = [&](const char* alias, const char* text, int at) -> Value {
        return backend.messages.make(
            alias, {{"pid", own}, {"text", text}, {"time", now + at}, {"moderator", backend.user(own)}});
      };
      // Three of the eight entries leave a line. The start with a subject that is no text counts
      // as "others", and "first" and "second" are sorted by their times 3 and 4, with the repeated
      // "second" dropped. The broken JSON, the number in place of a rating, the money and the bare
      // word must vanish without harm.
      reply.add("qbozu")["items"] =
          Value::List{item("qbozem", "no JSON", 1), item("qbozem", R"({"zip":7})", 2),
                      backend.money(1, 1),          "a word",
                      item("qboze", "second", 4),   item("qboze", "first", 3),
                      item("qboze", "second", 4),   item("qbozem", R"({"kickoff":{"subject":["x"]}})", 0)};
    });
  });
  await("the news", [] { return QuiboController::ME->chat()->unreadMessages() > 0; });
  tapOn<QuiboChatItem>();
  std::string shown;
  for (const auto& item : find<QuiboConversation>()->feed->items()) shown += item.text + "|";
  // The headings for the day and the unread messages are items of the feed too. The count is 2, so
  // the repeated answer is not counted either.
  EXPECT_EQ(shown, opening("others") + "|" + Dictio::upper("today") + "|" +
                       Dictio::upper("unreadMessages", {{"num", 2}}) + "|first|second|");

  // If a ticket cannot be opened, the player is told.
  local.server.faults.some(host::Fault::REJECTED, 1);
  hud()->getQuiboClientServices()->initQuiboChat(QuiboKickoff::STORE);
  await("the notice", [] { return Dialogs::ME->current(); });
  EXPECT_TRUE(shows(Dictio::get("supportUnreachable")));
  // The handler refers to `own`, a local variable of this test, so it has to go before the test
  // returns.
  onHost([](host::Backend& backend) { backend.server.gateway.edit({}); });
}
