/*
 * Tests the chat in two ways. `ControllerTest` runs the controller alone: the test records its
 * requests, hands it replies through `hear()` and moves the clock with `pass()`, so each case
 * decides which answer comes, when, and whether it comes at all. `ChatTest` runs the whole app
 * against a local host, with `bea` acting as the friend at the other end, and injects faults
 * between the two. There, a test usually begins with `meetBea()`, acts through taps, and then
 * compares the screen with what the host has stored.
 */
#include "domain/flags/flags.h"
#include "domain/handshake/echo.h"
#include "domain/store/products.h"
#include "engine/remoting/remote_command.h"
#include "host/features/contacts.h"
#include "platform/device/phone_services.h"
#include "platform/overlay/text_input.h"
#include "support/model.h"
#include "varlo/chat/chatter.h"
#include "varlo/chat/chatting.h"
#include "varlo/features/accounts/credential_services.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/feed/zuv_input.h"
#include "varlo/hud/chat/pages/chat_item.h"
#include "varlo/hud/chat/pages/chat_list.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/tick.h"
#include "varlo/hud/chat/window/zuv.h"
#include "varlo/hud/settings/panel/open_settings_button.h"
#include "varlo/hud/settings/panel/settings_buttons.h"

namespace varlo {
namespace {

// --- the controller, with answers from the test's hand

struct Listener : ZuvClientServices {
  // Each event becomes one word and a space in `heard`, so that comparing one string checks the
  // kind, the number and the order of the events together.
  void notifyZuvMessage(const Ref<ZuvChat>&, const Ref<ZuvMessage>& message) override {
    heard += message->text + " ";
  }
  // The id of the post is ignored. Tests that have several posts under way must tell them apart by
  // the order of the words.
  void notifyZuvPostStatus(int, bool delivered) override { heard += delivered ? "delivered " : "failed "; }
  void notifyAvailable(bool available) override { heard += available ? "on " : "off "; }
  void notifyActionLost() override { heard += "lost "; }
  // Returns the words since the last call and leaves the record empty, so that each check covers
  // only the steps after the one before.
  std::string take() { return std::exchange(heard, {}); }
  std::string heard;
};

// Holds everything that the controller talks to: the device services, the bar that receives its
// events, and the line that takes its requests. The player has the id 7, and the usual friend has
// the id 8.
struct ControllerTest : IsolatedTest {
  struct Services : TestServices {
    void registerFacebookStatsChangeListener(Callback<bool>) override {}
    void registerNetworkChangeListener(Callback<bool>) override {}
  };
  struct Bar : TestHud {
    ZuvClientServices* getZuvClientServices() override { return &listener; }
    Listener listener;
  };
  struct Line : SentRequests {
    // While `online` is false, the request is refused and not recorded. So `sent()` lists only
    // requests that the line has accepted.
    bool send(Ref<Dto> request) override { return online && SentRequests::send(std::move(request)); }
    bool online = true;
  };

  // The controller finds its surroundings through singletons. The services, the line and the
  // player must therefore be in place before `initiate()` is called.
  ControllerTest() {
    Echo::ME = make<Echo>();
    Echo::ME->pidMode = true;
    auto& context = *MorveskContext::ME;
    context.platformServices(&services);
    context.hudServices(&bar);
    context.chatDataSource = line;
    context.WELCOME_SEMAPHORE.release();
    PlayerInfo::ME->uinfo = player(7);
    chat().initiate();
  }
  // The context holds pointers to `services` and `bar`. This body runs before the members are
  // destroyed, so the singletons are reset while those objects still exist.
  ~ControllerTest() override { AnySingleton::resetAll(); }

  static ZuvController& chat() { return *ZuvController::ME; }
  static Ref<UserInfo> player(int pid) {
    auto info = make<UserInfo>();
    info->pid = pid;
    info->setAnnex(make<VipPlatformFBUserAnnex>());
    return info;
  }
  // Makes a chat between player 7 and one friend. Its members get no chat id here, so a test that
  // sends a member on its own has to set the id itself.
  static Ref<ZuvContact> contact(int chatId, int friendId) {
    auto made = make<ZuvContact>();
    made->chatId = chatId;
    for (int pid : {7, friendId}) {
      auto member = make<ZuvMember>();
      member->zuser = ZuvUser2::create(player(pid));
      made->setMember(member);
    }
    return made;
  }
  // The id is that of the sender, so two messages from one sender share it. Messages with the same
  // text differ only by their time: "ha" at 203 and "ha" at 205 are two messages, while a second
  // "ha" at 203 is a repetition.
  template <class T = ZuvMessage>
  static Ref<T> message(int sender, const std::string& text, double time, int chatId = 1) {
    auto made = make<T>();
    made->chatId = chatId;
    made->id = std::to_string(sender);
    made->text = text;
    made->timestamp = {time};
    // Here the text is also handed over as JSON. It need not be valid: one test passes "{bad" to
    // see what a broken message does.
    if constexpr (std::same_as<T, ZuvMetaMessage>) made->setJsonText(text);
    return made;
  }
  // Plays the host: the reply goes straight to the handler, with no request needed before it.
  static void hear(const Ref<Dto>& reply) { MorveskContext::ME->chatDataHandler.dispatch(reply); }
  static void hearNews(std::vector<Ref<Dto>> activities) {
    auto news = make<ZuvRecentActivities>();
    news->activities = std::move(activities);
    hear(news);
  }
  // Answers a load with a single chat, and returns that chat. The events that this causes are
  // thrown away, so that a test starts with an empty record. Each call without an argument makes a
  // new object for chat 1, as a real reload would.
  Ref<ZuvContact> load(const Ref<ZuvContact>& only = contact(1, 8)) {
    auto properties = make<ZuvRemoteProperties>();
    properties->serverTime = Date{100};
    hear(properties);
    auto chats = make<ZuvChats>();
    chats->props = make<ZuvProps>();
    chats->chats.push_back(only);
    hear(chats);
    bar.listener.take();
    return only;
  }
  // Moves the clock in steps of 0.1 seconds and turns the loop after each, so that timers run in
  // their order. `pass(20.5)` makes 205 turns. Less than 0.1 seconds makes none.
  void pass(double seconds) {
    for (int left = static_cast<int>(seconds * 10); left > 0; --left) {
      clock().pass(0.1);
      Loop::ME->turn();
    }
  }
  /// The classes of the requests that were sent since this function was last called.
  std::string sent() {
    // The exchange empties the record. Whoever needs the request itself must fetch it with
    // `line->last` before calling this.
    std::string classes;
    for (const auto& request : std::exchange(line->all, {})) classes += std::string(classOf(*request)) + " ";
    return classes;
  }
  static std::string textsOf(const ZuvChat& one) { return one.messages.print(&ZuvMessage::text); }

  RecordedLog log;
  Services services;
  Bar bar;
  Ref<Line> line = make<Line>();
};

// Walks through the life of the polling. A poll without an answer blocks the next one, here for 40
// seconds. News frees it, and the next poll follows within 3.2 seconds.
TEST_F(ControllerTest, PollsFollowWhatHappensAndALostAnswerLeadsToALoad) {
  pass(20.5);
  EXPECT_EQ("ZuvLoad ", sent());
  load();
  pass(20);
  EXPECT_EQ("ZuvPool ", sent());
  pass(40);
  EXPECT_EQ("", sent()) << "one at a time";
  hearNews({message(8, "hi", 200)});
  pass(3.2);
  EXPECT_EQ("ZuvPool ", sent());
  hearNews({});

  // During these 3.4 seconds the line refuses whatever is sent. If the controller waited for an
  // answer to a refused poll, the 3.7 seconds after it would bring no new one.
  line->online = false;
  pass(3.4);
  line->online = true;
  pass(3.7);
  auto poll = line->last<ZuvPool>();
  EXPECT_EQ("ZuvPool ", sent()) << "a refused one is not waited for";

  // Reports the accepted poll as lost. From then on a post is turned down with null, and the
  // controller asks for a whole load instead of another poll, because it cannot know which news
  // the lost answer held.
  MorveskRemoteCommand::REMOTE_PROBLEM.dispatch(line.get(), poll);
  EXPECT_EQ(nullptr, chat().post(chat().chats()->getChat(1), "anybody?"));
  pass(40.2);
  EXPECT_EQ("ZuvLoad ", sent());
  hearNews({});
  // The loss is reported once, and so is the return, although more than 40 seconds lie between
  // them.
  EXPECT_EQ("hi off on ", bar.listener.take());
}

TEST_F(ControllerTest, MessagesStandOnceAndInOrderHoweverTheyCome) {
  auto bea = load();
  // A message with broken JSON and an entry of another kind stand between the two good ones.
  // Neither may stop the rest of the list from being read.
  hearNews({message(8, "ha", 203), message<ZuvMetaMessage>(8, "{bad", 204), make<ZuvLoadCall>(),
            message(8, "ha", 205)});
  // This brings one older message and one that is already known. The older one has to be sorted in
  // front, and the known one must be neither added nor announced again.
  hearNews({message(8, "first", 100), message(8, "ha", 203)});
  EXPECT_EQ("first,ha,ha", textsOf(*bea));
  EXPECT_EQ("ha ha first ", bar.listener.take());

  // `kept` refers to the chat and not to one object. After the second load it must lead to the new
  // object, which has taken over the messages of the old one.
  ZuvChatRef kept = bea;
  auto late = load();  // an old answer that arrives after newer ones must not change the messages
  EXPECT_EQ(late, kept.get());
  EXPECT_EQ("first,ha,ha", textsOf(*late));
  // The broken message is no error of the app, and the log must not contain what people write to
  // each other, not even the part that could not be read.
  EXPECT_EQ(std::vector<std::string>(), log.errors);
  EXPECT_FALSE(log.contains("first") || log.contains("{bad"));
}

TEST_F(ControllerTest, EachPostEndsAsDeliveredOrFailed) {
  auto bea = load();
  // Three texts are refused: one of blanks only, one with an opening brace, and one of 129
  // letters. Null means that no post was made, so nothing will be reported about it later.
  for (const auto& refused : {std::string(" \n"), std::string("a{"), std::string(129, 'a')}) {
    EXPECT_EQ(nullptr, chat().post(bea, refused));
  }
  // The blanks at both ends go, and so does the first line break, while the second stays. A
  // closing brace is allowed, unlike an opening one.
  EXPECT_EQ("ab\nc}", chat().post(bea, " a\nb\nc} ")->text);
  // a good answer would contain the posted message; without it, the post has failed
  line->last<ZuvPost>()->answered();
  pass(0.1);
  line->online = false;
  // The "failed" that is heard right after this call belongs to the post before it. The refused
  // post is not reported within the call itself but during the next 0.6 seconds, hence the two
  // separate checks.
  chat().post(bea, "offline");
  EXPECT_EQ("failed ", bar.listener.take());
  pass(0.6);
  EXPECT_EQ("failed ", bar.listener.take());
  line->online = true;

  // The quotation mark in the text must be escaped, or the JSON that is built from it would be
  // broken.
  chat().postSpecial(bea, 7, nullptr, "a\"b");
  EXPECT_EQ(R"({"a":7,"m":"a\"b"})", line->last<ZuvPost>()->text);
  // The first message repeats the text of the post, and therefore counts as its delivery and is
  // not announced as a message. The second is also by the player but matches no post, as if he had
  // written it on another device, so it is announced.
  hearNews({message<ZuvMetaMessage>(7, line->last<ZuvPost>()->text, 200), message(7, "elsewhere", 201)});
  EXPECT_EQ("delivered elsewhere ", bar.listener.take());
}

// A friend can be listed before there is a chat with an id. Then the post names the friend
// instead, and the host makes the chat.
TEST_F(ControllerTest, AFriendWithoutAChatGetsOneAtTheFirstWord) {
  auto waiting = load(contact(ZuvChat::NO_ID, 8));
  ZuvChatRef kept = waiting;
  // Without an id there is nothing to report as read. The check of `sent()` below finds the post
  // as the only request.
  chat().notifyRead(*waiting);
  chat().post(waiting, "hi");
  EXPECT_EQ("8", line->last<ZuvPost>()->friendUser->id());
  EXPECT_EQ("ZuvPost ", sent());
  // The chat with its new id 5 stands before the message that refers to it. It must replace the
  // waiting entry, so that the friend is not listed twice.
  hearNews({contact(5, 8), message(7, "hi", 200, 5)});
  EXPECT_EQ("delivered ", bar.listener.take());
  EXPECT_EQ(1u, chat().chats()->chats.size());
  EXPECT_EQ(5, kept.get()->chatId);
}

TEST_F(ControllerTest, WhatGetsNoAnswerCanBeTriedAgain) {
  auto bea = load();
  bea->friendMember()->restore(ZuvMember::BOUNTY);
  // The bounty disappears as soon as it is claimed, before the host answers. If the claim fails,
  // it has to come back, or the player could not try again.
  chat().claimBounty(*bea);
  EXPECT_FALSE(bea->friendMember()->bounty());
  line->last<ZuvBounty>()->failed();
  // An optional can tell "no answer yet" from the answer false. The callback must be called with
  // false also when the line has refused the invitation.
  std::optional<bool> passed;
  line->online = false;
  chat().invite(player(9), "hello", {&bar, [&](bool answer) { passed = answer; }});
  pass(0.6);
  EXPECT_TRUE(bea->friendMember()->bounty());
  EXPECT_EQ("lost ", bar.listener.take());
  EXPECT_EQ(false, passed);
  EXPECT_FALSE(chat().claimingBounty() || chat().pendingInvite());
}

// The new player is set before the change is announced, because the controller then starts anew
// for whoever is the player at that time.
TEST_F(ControllerTest, AnotherAccountSeesNothingOfTheOneBefore) {
  load();
  hearNews({message(8, "private", 200)});
  PlayerInfo::ME->uinfo = player(8);
  CredentialServices::ME->REPLACE.dispatch();
  EXPECT_EQ(nullptr, chat().chats());
  pass(0.1);
  EXPECT_EQ("ZuvLoad ", sent());
  // This load brings a chat with the same id 1 as before. If messages of the old account had been
  // kept under that id, they would show here.
  EXPECT_EQ("", textsOf(*load()));
  EXPECT_TRUE(chat().isMe("8"));
}

// The message is from 200, and friend 8 has read up to 300, so it counts as read. Friend 9 joins
// at 400. If he were counted, the message would fall back to unread.
TEST_F(ControllerTest, WhoComesLaterChangesNothingAboutWhoHasReadAMessage) {
  auto bea = load();
  hearNews({message(7, "hi", 200)});
  bea->friendMember()->readTimestamp = Date{300};
  // The member comes as news of its own and not as part of a chat, so it needs the chat id to be
  // assigned.
  auto later = contact(1, 9)->friendMember();
  later->chatId = 1;
  later->joinTimestamp = Date{400};
  hearNews({later});
  ASSERT_TRUE(bea->members.contains(later));
  EXPECT_EQ(ZuvMessage::READ, bea->messages.back()->resolveDeliveryTick());
  // He has read up to 500, which is later than the message, but he joined after it. The time of
  // joining decides, so for him it remains not received.
  later->readTimestamp = Date{500};
  EXPECT_EQ(ZuvMessage::NOT_RECEIVED, bea->messages.back()->resolveTick(*later));
}

// Chats 1 to 5 have a message at 100 times their id. Chat 1 is unread, the friend in chat 2 can be
// rescued, and chat 5 is blocked. Chats 6 to 9 are silent and are placed by the time of joining.
TEST_F(ControllerTest, ChatsAreListedUnreadFirstAndLeftOnesLast) {
  ZuvChats all;
  for (int id = 1; id <= 5; ++id) {
    auto one = contact(id, 10 + id);
    one->pushMessage(message(10 + id, "hi", 100 * id, id));
    if (id != 1) one->me()->readTimestamp = Date{1000};
    if (id == 2) one->friendMember()->restore(ZuvMember::RESCUE);
    one->me()->blocked = id == 5;
    all.chats.push_back(one);
  }
  for (auto [id, since] : {std::pair{6, 350}, {7, 30}, {8, 10}, {9, 20}}) {
    auto silent = contact(id, 10 + id);
    silent->me()->joinTimestamp = Date{1.0 * since};
    if (id != 6) silent->invite = make<ZuvInvite>(chat().myself(), "");
    all.chats.push_back(silent);
  }
  all.chats.sort();
  // The friend in chat n has the id 10 + n. First come the unread chat and the rescue, then the
  // invitations from new to old (30, 20, 10). The others follow by their latest time: 400, 350 for
  // the silent chat 6, 300. The blocked chat is last although its message, at 500, is the newest.
  EXPECT_EQ((std::vector<std::string>{"11", "12", "17", "19", "18", "14", "16", "13", "15"}),
            all.contactIds());
}

// --- the whole app, against somebody on the wire

struct ChatTest : ChattingTest {
  // The item number of the gift that the tests buy. The same number picks its button and, added to
  // `SPARE_GIFT_OFFSET`, the flag that counts the kept gifts.
  static constexpr int SMALL_GIFT = 23019;

  /// Opens the conversation with Bea, who has accepted the player's invitation. Returns the id of the chat.
  int meetBea() {
    // The link must be known before the chat is reached, since it is what makes the host connect
    // the two players. Only then is there a chat id with which Bea can accept.
    AttributionService::ME->cameBy("x?c=" + std::to_string(bea.id) + ",0");
    reachChat();
    int chat = bea.chatWith(player());
    bea.answer(chat);
    openWindow();
    // The acceptance reaches the app with a later poll. Until then, Bea is listed as an
    // invitation, and tapping her name would not open a conversation.
    await("Bea", [] { return contact() && contact()->isContact(); });
    tapText("Bea");
    settle();
    return chat;
  }
  static Ref<ZuvContact> contact() {
    // Asks the controller each time, because a load can put a new object in place of the old one.
    // The chats must be loaded already. Without a contact, the result is null.
    auto all = ZuvController::ME->chats()->contacts();
    return all.empty() ? nullptr : all.front();
  }
  /// Writes and sends in one frame, because a failed poll in between would disable the input.
  void write(const std::string& text) {
    Point field = middleOf(*find<ZuvInput>());
    tap(field.x, field.y);
    App::ME->typed(TextEvent{text});
    tapOn<SendZuvMessageButton>();
  }
  /// Reloads the app, which makes a new bar and a new chat window.
  void reloadApp() {
    // The old window is remembered before the reload, because the lobby alone does not show
    // whether the reload has already happened.
    Weak<Zuv> old = Zuv::ME;
    navigator()->reload();
    await("a new window", [&] { return Zuv::ME && Zuv::ME.get() != old.get() && inLobby(); });
    closeScreens();
  }
  static int spareGifts() { return IFlagsController::ME->retrieve(Product::SPARE_GIFT_OFFSET + SMALL_GIFT); }
  void pressSmallGift() {
    tapOn(*findAll<GiftFriendButton>([](auto& button) { return button.product->item == SMALL_GIFT; }).at(0));
  }
  int giftsOfBea() {
    // Counts what has arrived for Bea since the test began. A test that sends several gifts must
    // expect the running total.
    return onHost([&](host::Backend& backend) {
      return static_cast<int>(
          backend.database.number("SELECT count(*) FROM latePrizes WHERE player = ?", {bea.id}));
    });
  }
  /// Lets the host handle the next request of one kind, but loses the answer. `alias` is the short name of
  /// this kind.
  void loseAnswerTo(const std::string& alias) {
    auto held = local.server.hold();
    local.server.gateway.edit(
        [alias, lost = false](const host::Request& request, host::Reply& reply) mutable {
          // The alias is compared first, so that other requests do not use up the one loss. After
          // that, `lost` stays true and later requests of this kind get their answers.
          if (request.message->alias() == alias && !std::exchange(lost, true)) reply.status = "lost";
        });
  }

  Chatter bea{local, "Bea", 4};
};

TEST_F(ChatTest, WhatIsWrittenWhileAnotherDeviceTakesOverArrives) {
  int chat = meetBea();
  onHost([](host::Backend& backend) { backend.players.openSession(player()); });
  write("see you");
  await("the notice", [] { return screens().DUPLICATE_LOGIN.showing(); });
  // The host has no message yet, so it can only arrive if the app has kept it over the reload.
  EXPECT_EQ(bea.history(chat), "");
  pass(0.8);
  tapText(Dictio::get("Reload"));
  await("her message", [&] { return bea.history(chat) == "see you|"; });
}

TEST_F(ChatTest, TwoPlayersBecomeFriendsAndWrite) {
  reachChat();
  std::string link = ZuvController::ME->inviteLink();
  EXPECT_EQ("https://invite.example.com/varlo?pid=invite_ANDROID&c=" + std::to_string(player()) + "," +
                std::to_string(player()),
            link);
  // Takes everything after "&c=", which is the last part of the link, and reports it as an app
  // would that was installed through the link.
  bea.send("afa", {{"installId", link.substr(link.find("&c=") + 3)}});
  Chatter caio(local, "Caio", 3);
  caio.invite(player(), "Shall we play?");
  await("the invitations", [] { return ZuvController::ME->chats()->chats.size() == 2; });
  EXPECT_FALSE(ZuvController::ME->hasContacts()) << "nobody to send a gift to";
  openWindow();
  picture("app_chat_invitations");
  tapText("Bea");
  picture("app_chat_invitation");
  tapOn<AcceptButton>();
  settle();
  int chat = bea.chatWith(player());

  write("Olá, Bea!");
  settle();
  // The tick follows what Bea's device does. It stays at not received until her poll fetches the
  // message.
  EXPECT_EQ(ZuvMessage::NOT_RECEIVED, find<Tick>()->mark());
  EXPECT_EQ("Olá, Bea!|", bea.poll());
  await("the second tick", [] { return find<Tick>()->mark() == ZuvMessage::RECEIVED_NOT_READ; });
  bea.post(chat, "Hi Ana, bingo tonight?");
  awaitText("bingo tonight");
  settle();
  EXPECT_EQ(1u, findAll<Tick>([](Tick& tick) { return tick.mark() == ZuvMessage::READ; }).size());
  EXPECT_FALSE(contact()->unread());
  picture("app_chat_conversation");

  tapOn<ZuvCloseButton>();
  // The conversation was closed just before, so these three stay unread. The check for the "3"
  // further down relies on that.
  for (const char* text : {"one", "two", "three"}) bea.post(chat, text);
  awaitText("three");
  picture("app_chat_list");
  tapOn<FriendSearch>();
  // The capitals show that the search does not depend on the case. Bea's chat with "three" must
  // disappear from the list.
  type("CA");
  EXPECT_TRUE(shows("Caio") && !shows("three"));
  tapPicture("searchbar-x");

  // The reward for inviting a new player is credited at once, and only once.
  int before = coins();
  tapOn(*findAll<TouchableComponent>([](auto& one) { return one.name() == "reward"; }).at(0));
  settle();
  EXPECT_EQ(before + host::Contacts::INVITE, coins());
  EXPECT_EQ("3", findText("3")->text()) << "unread: " << texts();
  pass(2);
  picture("app_chat_credits");
  // While the window is open, something is still held in `locked()`. Leaving the chat must empty
  // it, and then the displayed coins agree with the settled books.
  EXPECT_FALSE(locked().nil());
  leaveChat();
  EXPECT_TRUE(locked().nil()) << "nobody looks any more";
  EXPECT_EQ(coins(), settledBooks().coins);
  openWindow();
  // Activating the app must not bring the reward back, or it could be collected a second time.
  hud()->notifyAppActivation();
  settle();
  EXPECT_FALSE(
      ZuvController::ME->chats()->retrieveContact(std::to_string(bea.id))->friendMember()->inviteBounty());

  pass(3);
  tapText("Ana");
  picture("app_chat_settings");
  tapText(Dictio::get("privacyPublicInfo"));
  settle();
  EXPECT_TRUE(shows(Dictio::get("privacyPrivateInfo")));
  // The profile has just been made private, so the host must turn down an invitation from a
  // stranger.
  EXPECT_FALSE(Chatter(local, "Eve").invite(player()));
  leaveChat();
  EXPECT_FALSE(Zuv::ME->isZuvVisible());
  for (const char* secret : {"Olá", "bingo tonight", "Shall we"}) {
    EXPECT_EQ(std::string::npos, Utils::loggerImpl()->getBuffer().find(secret)) << secret;
  }
}

TEST_F(ChatTest, QuickPressesOnASettingEndAsTheLastOneSays) {
  reachChat();
  openWindow();
  tapText("Ana");
  local.server.faults.delay(500);
  // Only the first of the two requests is delayed, so its answer comes after that of the second.
  // An old answer must not overwrite the later choice.
  local.server.faults.next(host::Fault::LATE);
  // The label tells the present state, and a tap on it changes to the other. So tapping the label
  // for "on" switches the messages off.
  auto press = [](bool on) { return Dictio::get(on ? "receiveNotify" : "notReceiveNotify"); };
  tapText(press(true));
  tapText(press(false));
  settle();
  EXPECT_TRUE(shows(press(true)));
  EXPECT_TRUE(ZuvController::ME->isPushEnabled());

  // the third press comes between the two answers
  int answers = local.server.faults.drawn() + 2;
  for (int i = 0; i < 2; ++i) local.server.faults.next(host::Fault::LATE);
  tapText(press(true));
  tapText(press(false));
  await("the first answer", [&] { return local.server.faults.drawn() == answers; });
  tapText(press(true));
  settle();
  EXPECT_TRUE(shows(press(false)));
  // Until now the test has seen only what the app believes. The reload replaces that with what the
  // host has stored.
  ZuvController::ME->reload(true);
  settle();
  EXPECT_FALSE(ZuvController::ME->isPushEnabled()) << "the host's word";
  local.server.faults.next(host::Fault::REJECTED);
  tapText(press(false));
  awaitText(Dictio::get("errorMessage"));
}

TEST_F(ChatTest, AMutedChatRaisesNoMarkAndABlockedFriendIsNotHeard) {
  int chat = meetBea();
  // Begins and ends in the open conversation, so it can be called again. The mark is read before
  // the button is tapped, since the tap leads into the chat.
  auto marked = [&](const char* text) {
    leaveChat();
    bea.post(chat, text);
    // Waits until the message itself is there, or a missing mark would prove nothing. Each call
    // needs a new text, because the last one would end the wait at once.
    await(text, [&] { return contact()->lastTextMessage() && contact()->lastTextMessage()->text == text; });
    tapOn<OpenSettingsButton>();
    pass(1);
    bool mark = find<SettingsZuvButton>()->receivedMessage;
    tapOn<SettingsZuvButton>();
    pass(1);
    tapText("Bea");
    return mark;
  };
  EXPECT_TRUE(marked("hello?"));
  tapPicture("zuv-menu");
  picture("app_chat_menu");
  tap(100, 600);
  chooseOption("muteZuvChat");
  confirm();
  EXPECT_TRUE(findPicture("icon_muted2"));
  EXPECT_FALSE(marked("hello!"));

  chooseOption("blockZuvChat");
  confirm();
  picture("app_chat_blocked");
  EXPECT_EQ("", Chatter::textsOf(Chatter::newsOf(bea.post(chat, "let me in"))));
  write("never");
  settle();
  chooseOption("unblockZuvChat");
  bea.post(chat, "thanks");
  awaitText("thanks");
  // Bea reports the chat as read up to "thanks", which is later than "never". The message from the
  // time of the block is the only one that the player wrote, so no tick at all may show as
  // received.
  bea.act(chat, Chatter::READ);
  ZuvController::ME->reload(true);
  settle();
  EXPECT_TRUE(shows("never"));
  auto received = findAll<Tick>([](Tick& tick) {
    return tick.mark() == ZuvMessage::RECEIVED_NOT_READ || tick.mark() == ZuvMessage::READ;
  });
  EXPECT_TRUE(received.empty()) << "she has not got it, although she has read what came later";
  chooseOption("clearZuvMessages");
  confirm();
  EXPECT_FALSE(shows("thanks") || shows("let me in"));
}

TEST_F(ChatTest, AGiftThatIsPressedTwiceIsPaidOnceAndArrives) {
  meetBea();
  tapPicture("top-icon-gift");
  // The answer of the store must be prepared before the gift is pressed. Only one purchase is
  // prepared, although two clicks follow.
  StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
  pressSmallGift();
  hands.click(tappedThere());
  awaitText(Dictio::get("FriendGiftConfirmation"));
  // The store lists a purchase as owned until the app has finished with it. Counting before that
  // could miss a second gift that is still on its way.
  await("the store", [] { return StoreStandIn::ME->owned().empty(); });
  settle();
  EXPECT_EQ(1, giftsOfBea());
  EXPECT_EQ(0, spareGifts());
}

TEST_F(ChatTest, AGiftArrivesOnceWhateverFallsOut) {
  int chat = meetBea(), before = coins();
  auto buy = [&] {
    tapPicture("top-icon-gift");
    StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
    pressSmallGift();
  };
  auto settled = [] { return StoreStandIn::ME->owned().empty(); };

  buy();
  awaitText(Dictio::get("FriendGiftConfirmation"));
  confirm();
  picture("app_chat_gift_given");
  EXPECT_EQ(1, giftsOfBea());
  await("the store", settled);

  // The host has received the gift, but its answer is lost. So the app lets the player send the same gift
  // again.
  loseAnswerTo("zgf");
  buy();
  awaitText(Dictio::get("giftKept"));
  picture("app_chat_gift_kept");
  confirm();
  await("the store", settled);
  EXPECT_EQ(1, spareGifts());
  // No purchase is prepared in the store this time, so the kept gift must be used. The host
  // already has it, so the total rises from 1 to 2 and not to 3, and the app gives up the spare
  // one.
  tapPicture("top-icon-gift");
  pressSmallGift();
  answerDialog();
  awaitText(Dictio::get("giftGone"));
  confirm();
  EXPECT_EQ(0, spareGifts());
  EXPECT_EQ(2, giftsOfBea());

  // The host refuses the gift. The app keeps it, and the player can send it later without paying again.
  bea.act(chat, Chatter::BLOCK, player());
  buy();
  awaitText(Dictio::get("giftKept"));
  confirm();
  await("the store", settled);
  EXPECT_FALSE(findPicture("top-icon-gift")) << "he would pay for what she does not get";
  bea.act(chat, Chatter::UNBLOCK, player());
  await("her change of mind", [] { return findPicture("top-icon-gift"); });
  // Again nothing is bought: the gift that was kept when Bea had blocked the player is sent now.
  // It is her third.
  tapPicture("top-icon-gift");
  pressSmallGift();
  answerDialog();
  awaitText(Dictio::get("FriendGiftConfirmation"));
  confirm();
  EXPECT_EQ(0, spareGifts());
  EXPECT_EQ(3, giftsOfBea());

  // The program is closed twice: as soon as the store has sold the gift, and as soon as the host has it.
  for (int given : {4, 5}) {
    buy();
    // In the first round the program ends while the store still lists the purchase as owned. In
    // the second it ends when the host has counted the fifth gift. After the restart, the app must
    // send the first and must not repeat the second.
    await("the moment", [&] { return given == 4 ? !settled() : giftsOfBea() == given; });
    restart();
    reachLobby();
    await("the store", settled, 100);
    reachChat();
    EXPECT_EQ(given, giftsOfBea());
    EXPECT_EQ(0, spareGifts());
    openWindow();
    // The next round presses the gift icon, which needs the open conversation.
    tapText("Bea");
  }
  // The gifts are paid in the store, so the player's coins must not have changed.
  EXPECT_EQ(before, coins());
}

TEST_F(ChatTest, AGiftThatGetsLostWhileItsBuyerSwapsAccountsStaysHis) {
  Chatter caio(local, "Caio", 3);
  caio.attach("caio@x.org", [this] { return sentCode(); });
  meetBea();
  // Keeps the id, because `player()` gives the other account after the change.
  const int buyer = player();
  proveAccount("caio@x.org");

  // The gift leaves as soon as its payment is confirmed. Nobody gets it, and the game hears of that late.
  loseRequest("zgf");
  // The delay is far longer than the test waits. In effect, the answer is held until `release()`
  // is called.
  local.server.faults.delay(60'000);
  onHost([this](host::Backend& backend) {
    backend.server.gateway.edit([this](const host::Request& request, host::Reply&) {
      // The fault is set only when the payment request "gp" comes by, so that it strikes the
      // request after it, which is the gift. Set earlier, it would delay the payment.
      if (request.message->alias() == "gp") local.server.faults.next(host::Fault::LATE);
    });
  });
  StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
  for (const auto& gift : ZuvController::getGiftItems()) {
    if (gift->item == SMALL_GIFT) ZuvController::ME->purchaseGift(gift, *contact());
  }
  await("the gift to leave", [this] { return local.server.faults.drawn() == 1; });
  // The account changes while the fate of the gift is still open. The late answer then meets
  // another player.
  CredentialServices::ME->replace("EMAIL");
  pass(1);
  local.server.faults.release();
  await("the other account", [&] { return player() == caio.id; });
  reachChat();
  EXPECT_TRUE(StoreStandIn::ME->owned().empty());
  EXPECT_EQ(0, giftsOfBea());
  EXPECT_EQ(0, spareGifts());
  // The kept gift must be in the books of the buyer. If the app credited whoever is signed in when
  // the answer comes, Caio would have it.
  EXPECT_EQ(1, books(buyer).integerFlags[Product::SPARE_GIFT_OFFSET + SMALL_GIFT]);
}

TEST_F(ChatTest, AFriendsGiftAndARescueComeToTheBalanceAlsoOverAReload) {
  int chat = meetBea(), before = coins();
  // Bea has no app here, so the test sends her two requests itself: first the payment, then the
  // gift that it pays for.
  bea.send("gp", {{"productId", "varlo.gift.23019"}, {"token", "paid"}});
  bea.send("zgf", {{"chat", chat}, {"item", SMALL_GIFT}, {"friend", bea.user(player())}});
  awaitText(Dictio::get("giftzuvgroup"));
  leaveChat();
  awaitText(Dictio::get("giftFrom") + " Bea");
  pass(1);
  picture("app_chat_gift_received");
  tapText(Dictio::get("collect"));
  await("the gift", [&] { return coins() == before + 2500 && locked().nil(); });
  closeScreens();

  local.obey("away " + std::to_string(bea.id) + " 8");
  await("the life belt", [] { return contact()->friendMember()->rescuable(); });
  ZuvController::ME->rescue(*contact(), "Come back!");
  settle();
  bea.hello();
  openWindow();
  awaitText(Dictio::get("claimReward"));
  // Now requests are refused, so the claim fails with a message. The life belt must remain,
  // because the second tap further down needs it.
  local.server.faults.some(host::Fault::REJECTED, 1);
  tapPicture("icon_bounty");
  awaitText(Dictio::get("errorMessage"));
  picture("app_chat_claim_lost");
  tapText(Dictio::get("ok"));
  pass(25);
  local.server.faults.none();
  tapPicture("icon_bounty");
  awaitText(Dictio::get("claimRewardHelp"));
  pass(1);
  picture("app_chat_help");
  // The bounty was tapped twice but is paid once, on top of the 2500 coins from the gift.
  EXPECT_EQ(before + 2500 + host::Contacts::BOUNTY, settledBooks().coins);

  // A reload replaces the open chat window. The new one must show the same chats.
  reloadApp();
  // Shows that the replaced window no longer holds back other popups.
  Screens::ME->FEEDBACK_POPUP.trigger();
  EXPECT_TRUE(opens(Screens::ME->FEEDBACK_POPUP, 2)) << "popups wait no more";
  closeScreens();
  openWindow();
  EXPECT_TRUE(shows("Come back!"));
}

TEST_F(ChatTest, OverABadLineEveryMessageArrivesOnceAndInOrderOrShowsAsNotSent) {
  int chat = meetBea();
  std::vector<std::string> mine, hers;
  // Each kind of fault gets a round of six messages from either side, which makes 24 texts each.
  for (auto fault : {host::Fault::CUT, host::Fault::REJECTED, host::Fault::TWICE, host::Fault::LATE}) {
    local.server.faults.delay(60);
    local.server.faults.some(fault, 0.4, 3);
    for (int i = 0; i < 6; ++i) {
      await(
          "the chat", [] { return ZuvController::ME->available(); }, 600);
      // The number makes each text unique. The full stop keeps "mine 1." from being found inside
      // "mine 10.", which would spoil the search for repetitions below.
      write(mine.emplace_back("mine " + std::to_string(mine.size()) + "."));
      bea.post(chat, hers.emplace_back("hers " + std::to_string(hers.size()) + "."));
      if (i % 2) pass(2);
    }
  }
  local.server.faults.none();
  pass(85);
  // With few faults the test would pass without having proved anything.
  EXPECT_GT(local.server.faults.drawn(), 10);

  std::string here;
  for (const auto& message : contact()->messages) here += message->text + "|";
  EXPECT_EQ(bea.history(chat), here);
  std::size_t lost = 0;
  for (const auto* texts : {&mine, &hers}) {
    std::size_t last = 0;
    for (const auto& text : *texts) {
      auto at = here.find(text);
      // A missing text is accepted only if the player wrote it and the window still shows it. A
      // missing text from Bea is an error.
      if (at == here.npos && texts == &mine && shows(text)) {
        ++lost;
        continue;
      }
      // Each text must stand behind the one before it from the same writer, and its first and last
      // place must be the same, which means that it occurs once.
      EXPECT_TRUE(at != here.npos && at >= last && at == here.rfind(text)) << text << " in " << here;
      last = at;
    }
  }
  // At least one message must have been lost, or the comparison with the "not sent" labels would
  // be 0 against 0.
  EXPECT_GT(lost, 0u);
  EXPECT_EQ(lost,
            findAll<TextField>([](auto& field) { return field.text() == Dictio::get("zuvNotSent"); }).size());
  picture("app_chat_bad_line");

  // A lost poll makes the chat unavailable. The player can go on typing, and a tap on the input must reload the
  // chats, so that he can send at once. The same must work when another poll is lost soon afterwards.
  for (int loss : {1, 2}) {
    loseAnswerTo("zp");
    await("the loss", [] { return !ZuvController::ME->available(); });
    EXPECT_TRUE(shows(Dictio::get("checkYourInternet")));
    type("and then");
    // While the chat is unavailable, the player can type but has no button to send. The text must
    // still be there after the reload.
    EXPECT_FALSE(find<SendZuvMessageButton>());
    if (loss == 1) picture("app_chat_line_lost");
    tapOn(*find<ZuvInput>());
    settle();
    EXPECT_TRUE(ZuvController::ME->available() && TextInput::focused()) << loss;
    EXPECT_FALSE(shows(Dictio::get("checkYourInternet")));
    EXPECT_EQ(find<ZuvInput>()->text(), "and then");
    // Empties the input, because the next round types the same words again and expects nothing
    // else in it.
    find<ZuvInput>()->text("");
    ZuvController::ME->setDelay();
  }
}

TEST_F(ChatTest, AMessageWhoseAnswerGetsLostDoesNotStandAsNotSent) {
  int chat = meetBea();
  loseAnswerTo("zs");
  write("only once");
  settle();
  // The host stored the message, and only the answer was lost. The app has to recognize it when it
  // comes back with the news.
  EXPECT_EQ("only once|", bea.history(chat));
  EXPECT_TRUE(shows("only once"));
  EXPECT_FALSE(shows(Dictio::get("zuvNotSent"))) << "else he would send it again";
}

TEST_F(ChatTest, WhatHeReadsIsReportedNowAndThenUntilTheHostCanWriteAgain) {
  int chat = meetBea();
  tapOn<ZuvCloseButton>();
  bea.post(chat, "a full disk");
  awaitText("a full disk");
  settle();
  // The host's handler raises this counter while the test reads it, so it is atomic.
  std::atomic<int> reports = 0;
  onHost([&](host::Backend& backend) {
    backend.server.gateway.watch(
        [&](const host::Request& request, host::Reply&) { reports += request.message->alias() == "zca"; });
    // With this setting SQLite refuses to write, so the host receives the report of reading but
    // cannot store it.
    backend.database.run("PRAGMA query_only = 1");
  });
  tapText("Bea");
  pass(20);
  // A failed report is repeated, but not in quick succession: at most two in 20 seconds.
  EXPECT_LE(reports, 2);
  onHost([](host::Backend& backend) { backend.database.run("PRAGMA query_only = 0"); });
  await("the report", [] { return !contact()->unread(); });
  // The handler refers to the local `reports`, so it must be removed before the test ends.
  onHost([](host::Backend& backend) { backend.server.gateway.watch({}); });
}

TEST_F(ChatTest, WhatCameWhileTheGameWasClosedLightsTheMarkOnce) {
  int chat = meetBea();
  leaveChat();
  bea.post(chat, "are you there?");
  restart();
  reachLobby();
  awaitChat();
  // Only looks at the mark and does not enter the chat, so that calling it changes nothing about
  // what has been seen.
  auto marked = [&] {
    choose("menu");
    return find<SettingsZuvButton>()->receivedMessage;
  };
  EXPECT_TRUE(marked());
  reloadApp();
  EXPECT_TRUE(marked()) << "also on the new bar";
  hud<ZuvServices>()->goToZuvGiftList();
  settle();
  leaveChat();
  EXPECT_TRUE(marked()) << "the gifts tell nothing of it";
  App::ME->invoke({"varlo://open?goto=zuv"});
  settle();
  leaveChat();
  // Activating the app must not light the mark again for a message that the player has already
  // seen in the list.
  hud()->notifyAppActivation();
  settle();
  EXPECT_FALSE(marked()) << "he has seen it in the list";

  bea.post(chat, "there you are");
  await("the mark", [] { return find<SettingsZuvButton>()->receivedMessage; });
  hud()->getZuvClientServices()->visitChat(contact());
  settle();
  leaveChat();
  EXPECT_FALSE(marked()) << "he has read it";
}

TEST_F(ChatTest, AnInvitationCountsAlsoWhenItsLinkComesToTheOpenGameAndItsReportGetsLost) {
  reachChat();
  EXPECT_EQ(0, bea.chatWith(player()));
  loseRequest("afa");
  App::ME->invoke({"https://invite.example.com/varlo?c=" + std::to_string(bea.id) + ",0"});
  settle();
  // The first report was lost, so a chat can exist only if the app has sent the report again.
  EXPECT_NE(0, bea.chatWith(player()));
}

TEST_F(ChatTest, ALinkThatAGuestCameByCountsForTheAccountThatHeSignsInTo) {
  Person ana(local, "Ana", 4);
  ana.attach("ana@x.org", [this] { return sentCode(); });
  reachLobby();
  // The link comes while the player is still a guest. It has to outlast the change of account, and
  // the chat must then belong to Ana.
  App::ME->invoke({"https://invite.example.com/varlo?c=" + std::to_string(bea.id) + ",0"});
  settle();
  proveAccount("ana@x.org");
  CredentialServices::ME->replace("EMAIL");
  await("her account", [&] { return player() == ana.id; });
  settle();
  EXPECT_NE(0, bea.chatWith(ana.id));
}

TEST_F(ChatTest, ALinkOpensTheChatAlsoBeforeItsWindowIsMadeAndLoadsItOnce) {
  takeProfile();
  restart();
  comeIn();
  std::atomic<int> loads = 0;
  onHost([&](host::Backend& backend) {
    backend.server.gateway.edit(
        [&](const host::Request& request, host::Reply&) { loads += request.message->alias() == "zl"; });
  });
  for (int expected : {1, 2}) {
    App::ME->invoke({"varlo://open?goto=zuv"});
    // Checked without waiting: the window must be made and shown within the call, even if the link
    // is the first to need it.
    EXPECT_TRUE(Zuv::ME && Zuv::ME->isZuvVisible());
    settle();
    // Each opening may cost one load. A window that loads when it is made and again when it is
    // shown would give 2 in the first round.
    EXPECT_EQ(expected, loads);
    leaveChat();
  }
  // The handler refers to the local `loads`, so it is removed while the counter still exists.
  onHost([](host::Backend& backend) { backend.server.gateway.edit({}); });
}

}  // namespace
}  // namespace varlo
