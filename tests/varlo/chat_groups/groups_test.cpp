/*
 * Plays the chat window through taps and typed text while Chatter objects act as the friends on
 * the same local host. A test makes the player do something, lets the answers settle, and then
 * compares what the window shows with what a friend's client or the host itself reports. Lost
 * requests, refused purchases and second sessions are arranged on the host or the store just
 * before the press that meets them. The steps of a test build on each other: friends, groups and
 * open popups stay from one step to the next, so moving a step changes what the later ones find.
 */
#include <gmock/gmock.h>

#include "host/features/chats.h"
#include "host/features/contacts.h"
#include "mob/payments/payments_controller.h"
#include "mob/varlo_mob_services.h"
#include "platform/billing/store_stand_in.h"
#include "platform/device/phone_services.h"
#include "support/social.h"
#include "varlo/chat/chatter.h"
#include "varlo/chat/chatting.h"
#include "varlo/components/group_icon.h"
#include "varlo/components/input_context.h"
#include "varlo/components/name_match.h"
#include "varlo/features/chat/zuv_client_services.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/groups/participants.h"
#include "varlo/hud/chat/invite/facebook_invite_screen.h"
#include "varlo/hud/chat/invite/invite_blocks.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"
#include "varlo/hud/chat/window/zuv.h"

namespace varlo {
namespace {

using Popups = PopupZuvController;

// The third column tells whether the text is found. Letter case does not count, also for accented
// letters. A dot takes exactly one character: "jos." finds "José", but "jos.." would need a fifth
// one. A blank also fits a line break. Brackets and stars are plain characters, so "a*" is not in
// "aaaa".
TEST(NameSearch, WhatIsTypedStandsForItselfSaveADotAndABlank) {
  const std::tuple<const char*, const char*, bool> cases[] = {
      {"José Luís", "", true},     {"José Luís", "É L", true}, {"José Luís", "jos.", true},
      {"José\nLuís", "é l", true}, {"José Luís", "(", false},  {"a (b) *", "(b) *", true},
      {"José", "jos..", false},    {"aaaa", "a*", false},      {"", "a", false}};
  for (auto [name, typed, found] : cases)
    EXPECT_EQ(found, nameMatches(name, typed)) << name << " / " << typed;
}

// Shared ground of the tests: Bea, and helpers that end in settle() wherever a request may be
// under way, so that the next line sees its result.
struct GroupsTest : ChattingTest {
  /// The other player invites, and this one accepts. Returns the id of their chat.
  int meet(Chatter& other) {
    // The invitation exists only on the host until reload() fetches it. Answering before that
    // would dereference a contact that the app does not have yet.
    other.invite(player());
    reload();
    ZuvController::ME->answerInvitation(*chats().retrieveContact(std::to_string(other.id)), true);
    settle();
    return other.chatWith(player());
  }
  void reload() {
    ZuvController::ME->reload(true);
    settle();
  }
  static ZuvChats& chats() { return *ZuvController::ME->chats(); }
  // Gives the first group in the list, or null when there is none. Where several groups exist, the
  // result depends on their order.
  static Ref<ZuvGroup> group() {
    for (const auto& chat : chats().chats) {
      if (chat->group()) return std::dynamic_pointer_cast<ZuvGroup>(chat);
    }
    return nullptr;
  }
  // Null means that no row is in view for this first name, which the tests also use to show that a
  // person is absent or filtered out. If two people share a name, the first row is taken.
  static GroupParticipantItem* rowOf(const std::string& name) {
    auto rows = findAll<GroupParticipantItem>([&](auto& row) { return row.zUser->firstName() == name; });
    return rows.empty() ? nullptr : rows.front();
  }
  void tapControlOf(const std::string& name) {
    // A failing ASSERT leaves only this helper, not the test that called it, so the message lists
    // the texts on the screen to explain the failures that may follow.
    ASSERT_TRUE(rowOf(name)) << name << ": " << texts();
    tapOn(*rowOf(name)->getChildByName("control"));
    settle();
  }
  /// The number of gifts that have reached a friend.
  std::int64_t gifts(const Chatter& who) {
    // Counts in the database of the host rather than in the app, so a gift that the app merely
    // believes to have sent does not count.
    return onHost([&](host::Backend& backend) {
      return backend.database.number("SELECT count(*) FROM latePrizes WHERE player = ?", {who.id});
    });
  }
  void retype(const std::string& text) {
    // The field is emptied directly, because typing adds to what is already there.
    find<InputField>()->text("");
    tapOn<InputField>();
    type(text);
  }
  void tapButton(const char* key) {
    // The buttons show their text in capitals, so the translation is raised before comparing. With
    // no such button, at(0) throws and the test ends here. The first match wins.
    tapOn(*findAll<PlateButton>([&](auto& button) { return button.label() == Dictio::upper(key); }).at(0));
    settle();
  }

  /// Waits for the notice that a request was lost, closes it, and waits until the chat is available again.
  void expectLoss() {
    awaitText(Dictio::get("errorMessage"));
    confirm();
    await("the line", [] { return ZuvController::ME->available(); });
  }

  Chatter bea{local, "Bea", 4};
};

// Follows one friend through both rewards: first for coming by the player's link, then for
// returning after a long absence. Each must be paid exactly once, also after a lost request.
TEST_F(GroupsTest, ALinkBringsAFriendWhoIsCalledBackAfterAWeek) {
  reachChat();
  openWindow();
  tapOn<ZuvInviteFriendsButton>();
  pass(0.3);
  picture("app_groups_invite");
  answerDialog();
  std::string shared = PhoneServices::ME->clipboard();
  // The id of the invitation is whatever follows "&c=" in the copied link, and the 3 skips those
  // characters. Bea reports it as if she had come by that link.
  bea.send("afa", {{"installId", shared.substr(shared.find("&c=") + 3)}});
  tapOn<ZuvCloseButton>();
  await(
      "her invitation", [] { return shows("Bea"); }, 100);
  tapText("Bea");
  tapOn<AcceptButton>();
  settle();
  tapOn<ZuvCloseButton>();

  // Taken before the reward is collected, so that the later sums count from here and do not depend
  // on what the player starts with.
  int before = coins();
  picture("app_groups_bounty");
  tapPicture("icon_bounty3");
  await("the bounty", [&] { return MainStats::ME->coins() > before; });
  auto contact = chats().retrieveContact(std::to_string(bea.id));
  contact->friendMember()->restore(
      // offers the reward again, to test that it cannot be collected twice
      ZuvMember::INVITE_BOUNTY);
  // The mark is set again only in the app. The claim must not even start, and the books below must
  // show a single reward.
  ZuvController::ME->claimInviteBounty(*contact);
  EXPECT_FALSE(ZuvController::ME->claimingBounty());
  pass(10);
  reload();
  EXPECT_FALSE(findPicture("icon_bounty3"));
  EXPECT_EQ(settledBooks().coins, before + host::Contacts::INVITE);

  // Eight days are 691200 seconds, one day beyond the week in question. The reload is needed for
  // the list to offer the rescue icon.
  skip(8 * 86400);
  reload();
  tapPicture("icon_rescue");
  picture("app_groups_rescue");
  // A tap at this spot, outside the popup, closes it without sending anything, so the icon can be
  // used again below.
  tap(20, 1000);
  EXPECT_FALSE(Popups::ME->isOpen());
  tapPicture("icon_rescue");
  // Only the next request is rejected, so this has to stand directly before the press that sends
  // it. The popup is closed before the loss is awaited: the notice must come even then.
  local.server.faults.next(host::Fault::REJECTED);
  tapButton("send");
  answerDialog();
  tap(20, 1000);
  expectLoss();
  // The failed attempt has not used up the offer, so the icon is still there for a second one.
  tapPicture("icon_rescue");
  retype("Come back!");
  tapButton("send");
  picture("app_groups_rescue_sent");
  answerDialog();
  tapButton("invite");
  ASSERT_TRUE(opens(Screens::ME->FACEBOOK_CONNECTION));
  EXPECT_FALSE(find<Zuv>()) << "it would lie behind the chat";
  tapText(Dictio::get("ok"));
  EXPECT_TRUE(closes(Screens::ME->FACEBOOK_CONNECTION));
  tap(20, 1000);
  EXPECT_FALSE(findPicture("icon_rescue"));
  EXPECT_THAT(bea.history(bea.chatWith(player())), testing::HasSubstr("Come back!"));

  // Her sign of life turns the call into a success, and after the reload a reward of its own
  // waits, next to the one already paid.
  bea.hello();
  reload();
  tapPicture("icon_bounty");
  pass(10);
  EXPECT_EQ(settledBooks().coins, before + host::Contacts::INVITE + host::Contacts::BOUNTY);
}

// Takes a group through its whole life: refused and lost attempts to found it, a new name and
// icon, members added, removed and restored, and the player's exit. At the end the player is a
// plain member of a group that Bea owns.
TEST_F(GroupsTest, AGroupIsFoundedChangedAndLeft) {
  Chatter caio(local, "Caio", 3), dora(local, "Dora", 6);
  reachChat();
  openWindow();
  for (auto* other : {&bea, &caio, &dora}) meet(*other);

  auto picker = Zuv::ME->addComp<GroupParticipantsList>();
  // The last argument leaves room for two more people. The third tap therefore brings the notice,
  // and the selection stays at two.
  picker->show(nullptr, {}, GroupParticipantsList::MAX_GROUP_MEMBERS - 2);
  for (const char* name : {"Bea", "Caio", "Dora"}) tapControlOf(name);
  EXPECT_TRUE(shows(Dictio::get("zuvErrorMaxMembers", {{"num", GroupParticipantsList::MAX_GROUP_MEMBERS}})));
  EXPECT_EQ(picker->selection().size(), 2u);
  // The picker was opened by hand, so it is also cleared away by hand. Otherwise it would take the
  // taps meant for the window.
  picker->dispose();
  Popups::ME->closePopup();

  tapOn<NewGroupButton>();
  tapOn<CreateButton>();
  EXPECT_TRUE(shows(Dictio::get("zuvErrorGroupName")));
  picture("app_groups_notice");
  confirm();
  retype("Beach people of the long summer");
  tapText(Dictio::get("selectMembers"));
  // Bea alone is too few: the attempt below is refused for its members although the name is now
  // filled in. With Caio added later, the group has three people, the player included.
  tapControlOf("Bea");
  tapOn<ZuvCloseButton>();
  tapOn<CreateButton>();
  EXPECT_TRUE(shows(Dictio::get("zuvErrorGroupMembers")));
  confirm();
  tapText("Bea");
  picture("app_groups_picker");
  // The dot takes the place of one letter, so this finds Caio and hides Dora.
  retype("c.i");
  EXPECT_FALSE(rowOf("Dora"));
  tapControlOf("Caio");
  tapOn<ZuvCloseButton>();
  tapPicture("teamfish01");
  picture("app_groups_new");
  local.server.faults.next(host::Fault::REJECTED);
  tapOn<CreateButton>();
  expectLoss();
  // While Caio blocks the player, the host itself refuses the group, which brings another notice
  // than a lost request. He has to lift the block before the last attempt can succeed.
  int withCaio = caio.chatWith(player());
  caio.act(withCaio, Chatter::BLOCK, player());
  // Nothing is filled in again before this or the next attempt. That the group finally appears
  // with its name, icon and members shows that the form has kept them.
  tapOn<NewGroupButton>();
  tapOn<CreateButton>();
  awaitText(Dictio::get("zuvErrorGroupRefused"));
  picture("app_groups_refused");
  confirm();
  caio.act(withCaio, Chatter::UNBLOCK, player());
  tapOn<NewGroupButton>();
  tapOn<CreateButton>();
  settle();
  ASSERT_TRUE(group()) << "what was filled in has stayed";
  // Kept as a number, because the clients of the friends ask the host for the group by its id.
  const int id = group()->chatId;
  // Of the 31 characters typed, 20 are kept, and the blank at the end is one of them.
  EXPECT_EQ(group()->name(), "Beach people of the ");
  EXPECT_EQ(GroupIcon::pictureOf(group()->iconIndex()), "teamfish01");
  EXPECT_EQ(group()->members.size(), 3u);
  EXPECT_TRUE(std::ranges::none_of(group()->messages, &ZuvMessage::unread)) << "who has come in is no news";

  tapText("Beach people");
  chooseOption("editZuvGroup");
  EXPECT_FALSE(rowOf("Ana")) << "the admin has no row of his own";
  tapButton("edit");
  retype("Turtles");
  local.server.faults.next(host::Fault::REJECTED);
  tapButton("save");
  expectLoss();
  tapButton("edit");
  // Blanks alone count as no name. The field stays open after this notice, so the next name is
  // typed without pressing "edit" again, unlike after the lost request above.
  retype("  ");
  tapButton("save");
  EXPECT_TRUE(shows(Dictio::get("zuvErrorGroupName")));
  confirm();
  retype("Turtles");
  tapPicture("teamturtle03");
  picture("app_groups_icon");
  tapButton("save");
  // Asks for the group as Bea's client gets it, which shows that the new name has reached the host
  // and not just the player's own list.
  EXPECT_EQ(Person::of(bea.chat(id))["name"].toText(), "Turtles");
  EXPECT_EQ(GroupIcon::pictureOf(group()->iconIndex()), "teamturtle03");
  EXPECT_TRUE(group()->members.size() == 3 && group()->messages.size() > 3)
      << "the host has not sent them again";

  // Closing the picker drops the choice. Only "zuvAdd" sends it, as the second round shows.
  tapOn<AddFriendButton>();
  tapControlOf("Dora");
  tapOn<ZuvCloseButton>();
  settle();
  EXPECT_EQ(dora.history(id), "no chat") << "cancelled";
  tapOn<AddFriendButton>();
  tapControlOf("Dora");
  tapButton("zuvAdd");
  EXPECT_NE(dora.history(id), "no chat");

  // The same control works both ways. The first tap asks for confirmation and blocks Caio in the
  // group, the second lets him in again without asking.
  tapControlOf("Caio");
  picture("app_groups_remove");
  confirm();
  EXPECT_TRUE(bea.about(id, caio.id, "blocked").toBoolean());
  picture("app_groups_members");
  tapControlOf("Caio");
  EXPECT_FALSE(bea.about(id, caio.id, "blocked").toBoolean());

  dora.act(id, Chatter::QUIT);
  // Her row has to vanish while the list is open, without a reload by the test.
  await("her leaving", [] { return !rowOf("Dora"); });
  tapOn<AddFriendButton>();
  tapControlOf("Dora");
  tapButton("zuvAdd");
  EXPECT_TRUE(rowOf("Dora")) << "she was asked to come back";

  chooseOption("exitZuvGroup");
  confirm();
  // For Bea, the player's entry in the group now carries an exit. The entry itself is still there,
  // as the next test relies on when the player comes back.
  EXPECT_FALSE(bea.about(id, player(), "exit").isNull());
  EXPECT_EQ(Zuv::ME->topBar->state(), TopBar::STATE_CHAT_LIST);

  // In a group of somebody else, the player sees all members but cannot change anything.
  bea.befriend(caio);
  bea.openGroup({player(), caio.id}, "Hers");
  reload();
  tapText("Hers");
  chooseOption("editZuvGroup");
  EXPECT_TRUE(rowOf("Ana") && shows(Dictio::get("groupAdmin")));
  EXPECT_FALSE(findPicture("cancelP") || findPicture("top-icon-edit2"));
  picture("app_groups_member");
}

// The chat of a team offers no menu, yet someone who has left it can return. Coming and going must
// not be shown as news either.
TEST_F(GroupsTest, ATeamsChatCanBeJoinedAgain) {
  reachChat();
  // Opened on the host itself, so the app learns of it only through the reload that follows.
  int id = onHost([&](host::Backend& backend) {
    return backend.the<host::Chats>().openGroup("Gulls", 125, {player(), bea.id});
  });
  reload();
  openWindow();
  tapText("Gulls");
  EXPECT_FALSE(findPicture("zuv-menu")) << "a team is changed on the page of its marathon";
  // Goes through the controller, since the open chat shows no menu to leave from.
  ZuvController::ME->quit(*group());
  settle();
  chooseOption("rejoinZuvGroup");
  confirm();
  EXPECT_TRUE(bea.about(id, player(), "exit").isNull());
  EXPECT_TRUE(shows("Gulls"));

  // With the window closed, unread news would show as an icon in the menu. The pauses give the app
  // time to fetch both exits before the icon is looked for.
  Zuv::ME->turnZuv(false);
  bea.act(id, Chatter::QUIT);
  pass(20);
  ZuvController::ME->quit(*group());
  pass(20);
  EXPECT_FALSE(findPicture("menu-ic-zuv")) << "who comes or leaves is no news";
}

// Checks the limit where the host keeps it, without opening the window: 31 friends are refused
// with the id 0, 30 are accepted, and the same 31st person cannot be added afterwards either.
TEST_F(GroupsTest, AGroupHasRoomForThirtyFriends) {
  Chatter ana(local, "Ana");
  std::vector<int> friends;
  for (int i = 0; i < 31; ++i) {
    Chatter other(local, "Friend");
    ana.befriend(other);
    friends.push_back(other.id);
  }
  EXPECT_EQ(ana.openGroup(friends), 0);
  int last = friends.back();
  friends.pop_back();
  int group = ana.openGroup(friends);
  ASSERT_NE(group, 0);
  ana.act(group, Chatter::ADD, last);
  EXPECT_EQ(ana.about(group, last, "blocked").toText(), "no member");
}

TEST_F(GroupsTest, LateAnswersLeaveOtherPopupsAlone) {
  Chatter caio(local, "Caio", 3);
  reachChat();
  openWindow();
  int chat = meet(bea);
  // A copy of the player's own data with Caio's id, which gives the popup a complete profile of
  // somebody the player has not met.
  auto stranger = make<UserInfo>(*PlayerInfo::ME->uinfo);
  stranger->pid = caio.id;
  hud<ZuvServices>()->showPopupZuvInvite(stranger);
  local.server.faults.next(host::Fault::REJECTED);
  tapButton("add");
  expectLoss();
  hud<ZuvServices>()->showPopupZuvInvite(stranger);
  picture("app_groups_invitation");
  pass(0.6);
  // The place is noted first and then pressed directly. tapButton() would end in settle(), and the
  // answer would arrive before the other popup is open.
  Point add = middleOf(
      *findAll<PlateButton>([](auto& button) { return button.label() == Dictio::upper("add"); }).at(0));
  // This press sends a request. The next lines open another popup, which the answer must not close.
  tap(add.x, add.y);
  Zuv::ME->showFeed(chats().getChat(chat));
  Popups::ME->showPopup(Popups::POPUP_SEND_SPECIAL_MESSAGE, {7, "", "special"});
  settle();
  ASSERT_TRUE(Popups::ME->getCurrentOpened(Popups::POPUP_SEND_SPECIAL_MESSAGE));
  // The popup has stayed, but the request was not dropped: Caio has a chat with the player.
  EXPECT_NE(caio.chatWith(player()), 0);

  retype("");
  // Enter with nothing typed must bring a notice instead of sending an empty message.
  key(13);
  EXPECT_TRUE(shows(Dictio::get("zuvspecialalert")));
  retype("Happy birthday!");
  picture("app_groups_special");
  // Without a conversation there is nobody to send to. The text must survive this, since the same
  // text is sent once the conversation is set again.
  Popups::ME->conversation = {};
  tapButton("send");
  EXPECT_EQ(find<InputField>()->typed(), "Happy birthday!") << "what cannot be sent stays";
  Popups::ME->conversation = chats().getChat(chat);
  tapButton("send");
  EXPECT_THAT(bea.poll(), testing::EndsWith("!|"));
  EXPECT_TRUE(shows(Dictio::get("invitesent"))) << "the result has waited";
  Zuv::ME->turnZuv(false);
  // The loss is told while the window is closed, so its notice has to be found when the window
  // opens again.
  Popups::ME->tellIfLost(false);
  openWindow();
  EXPECT_TRUE(shows(Dictio::get("errorMessage"))) << "also for the window";
  EXPECT_THROW(Popups::ME->showPopup(1), MorveskError);
}

TEST_F(GroupsTest, AGiftArrivesOnceThoughAnotherDeviceHasTakenTheSession) {
  reachChat();
  openWindow();
  meet(bea);
  tapText("Bea");
  tapPicture("top-icon-gift");
  pass(0.6);
  onHost([](host::Backend& backend) {
    // As soon as the app sends "gp" for the gift, another session is opened for the same player,
    // and the app's own session is outdated by that.
    backend.server.gateway.edit([&backend, id = player()](const host::Request& request, host::Reply&) {
      if (request.message->alias() == "gp") backend.players.openSession(id);
    });
  });
  StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
  tapOn<GiftFriendButton>();
  await("the notice", [] { return screens().DUPLICATE_LOGIN.showing(); });
  // The hook has to go before the reload. Otherwise each new "gp" would open yet another session,
  // and the gift could not arrive.
  onHost([](host::Backend& backend) { backend.server.gateway.edit({}); });
  EXPECT_EQ(gifts(bea), 0);
  pass(0.8);
  tapText(Dictio::get("Reload"));
  // Both halves matter: one gift has arrived, and the store holds no purchase that could be
  // delivered a second time.
  await("the gift", [&] { return gifts(bea) == 1 && StoreStandIn::ME->owned().empty(); });
}

TEST_F(GroupsTest, AGiftGoesToItsFriendWhateverIsOpenByThen) {
  Chatter caio(local, "Caio", 3);
  reachChat();
  openWindow();
  for (auto* other : {&bea, &caio}) meet(*other);
  tapText("Bea");
  tapPicture("top-icon-gift");
  picture("app_groups_gifts");
  // This purchase fails in the store, so the window must give way to the screen that explains it.
  StoreStandIn::ME->next(StoreStandIn::PURCHASE, {StoreStandIn::REFUSED, 6, "no connection"});
  tapOn<GiftFriendButton>();
  ASSERT_TRUE(opens(MorveskScreens::ME->PURCHASE_NOT_COMPLETED));
  picture("app_groups_not_bought");
  EXPECT_FALSE(find<Zuv>());
  tapText(Dictio::get("ok"));
  EXPECT_TRUE(closes(MorveskScreens::ME->PURCHASE_NOT_COMPLETED));
  StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
  pass(0.6);
  // Pressed by its place, so that nothing waits for the purchase. The next popup is open before
  // the gift arrives, and neither the popup nor its text may suffer from it.
  Point gift = middleOf(*find<GiftFriendButton>());
  tap(gift.x, gift.y);
  Popups::ME->showPopup(Popups::POPUP_SEND_INVITE, {ZuvController::ME->myself()});
  retype("half a sentence");
  await("the gift", [&] { return gifts(bea) == 1; });
  settle();
  EXPECT_EQ(find<InputField>()->typed(), "half a sentence");
  Popups::ME->closePopup();

  // The server has not confirmed the gift for Bea yet. If the player could buy the same gift for Caio now,
  // Bea's gift would go to Caio.
  onHost([](host::Backend& backend) {
    backend.server.gateway.edit([](const host::Request& request, host::Reply& reply) {
      if (request.message->alias() == "gp") reply.status = "lost";
    });
  });
  tapPicture("top-icon-gift");
  StoreStandIn::ME->next(StoreStandIn::PURCHASE, {});
  tapOn<GiftFriendButton>();
  pass(PaymentsController::PATIENCE + 1);
  Popups::ME->closePopup();
  tapOn<ZuvCloseButton>();
  tapText("Caio");
  tapPicture("top-icon-gift");
  // No result is prepared in the store, because the app must refuse before it gets there: the
  // purchase for Bea is still unsettled.
  tapOn<GiftFriendButton>();
  ASSERT_TRUE(opens(MorveskScreens::ME->STORE_UNAVAILABLE));
  picture("app_groups_later");
  tapText(Dictio::get("ok"));
  onHost([](host::Backend& backend) { backend.server.gateway.edit({}); });
  // With the hook gone the confirmation gets through. Bea has two gifts, the earlier one and this
  // one, and Caio has none.
  await(
      "the late gift", [&] { return gifts(bea) == 2; }, 200);
  EXPECT_EQ(gifts(caio), 0);
  // The test has kept back some of the host's answers, so the app has reported errors. These must not fail
  // the test.
  expectedErrors = RemoteContext::ME->errorCount();

  // The invitation popup opens a share dialog after half a second. If the player closes the popup earlier,
  // the dialog must not open.
  Popups::ME->showPopup(Popups::POPUP_GENERIC_INVITE,
                        {chats().retrieveContact(std::to_string(bea.id)), "hi"});
  tap(20, 1000);
  // Longer than the half second after which the dialog would have opened.
  pass(1);
  EXPECT_FALSE(Dialogs::ME->current());
}

TEST_F(GroupsTest, OnlyFriendsWhomTheNetworksDialogNamesAreReported) {
  reachChat();
  openWindow();
  auto social = make<Social>();
  // The old controller is dropped first, so that the new one works with the recording object from
  // the start.
  FBController::ME.reset();
  FBController::ME->initiate(social);
  std::vector<std::string> reported;
  onHost([&](host::Backend& backend) {
    // Notes the ids that the app reports. The handler refers to a local list, so it is replaced at
    // the end of the test, before that list is gone.
    backend.onRooms("xin", [&](const host::PlayerRequest& request, host::Reply& reply) {
      for (const auto& id : *request.message["ids"].list()) reported.push_back(id.toText());
      reply.add("xifs", {{"friends", Value::List()}});
    });
  });
  Zuv::ME->showFacebookInviteScreen();
  settle();
  XInvitableFriends friends;
  // Ids run from f0 to f39. Every tenth person, f0, f10, f20 and f30, is a Marta, the others are
  // Rui Pedro, and every third one has a picture, so rows of both kinds appear.
  for (int i = 0; i < 40; ++i) {
    auto& person = *friends.friends.emplace_back(make<XInvitableFriend>());
    person.id = "f" + std::to_string(i);
    person.firstName = i % 10 ? "Rui Pedro" : "Marta";
    person.lastName = "de Sousa" + std::to_string(i);
    if (i % 3 == 1) person.pictureUrl = local.address() + "/commons/inbox/m1x1/inboxDaily.jpg";
  }
  auto& page = *Zuv::ME->facebookInviteScreen;
  page.updateInvitableFriends(friends);
  settle();
  tapText("Rui\nSousa1");
  picture("app_groups_social");
  // Finds the four Martas across the line break between first and last name. The Rui chosen above
  // is no longer selected after the search.
  retype("marta s");
  pass(0.4);
  EXPECT_TRUE(page.friendsToInvite().empty());
  // Selects only the rows that the search has left, not all 40 people.
  tapText(Dictio::get("SelectAll"));
  EXPECT_THAT(page.friendsToInvite(), testing::ElementsAre("f0", "f10", "f20", "f30"));

  // The first answer names nobody, so nothing may be reported. The selection survives it, so the
  // second press asks for the same four again, and then only the two named ones are reported.
  for (const char* answer : {"{}", R"({"to[0]":"f10","to[1]":"f30"})"}) {
    tapButton("missioninvite");
    FBController::ME->notifyFacebookEvent(answer);
    settle();
  }
  EXPECT_THAT(social->calls, testing::HasSubstr("ask:f0,f10,f20,f30,"));
  onHost([&](host::Backend&) { EXPECT_THAT(reported, testing::ElementsAre("f10", "f30")); });

  // No page of the app has the button that invites friends from the social network, so the test adds it.
  Zuv::ME->showChatList();
  Zuv::ME->addComp<InviteFacebook>({{Y, 160}});
  picture("app_groups_other_block");
  // The block was added last and would lie above the popups, so their container is brought to the
  // front again.
  Zuv::ME->topChild(Zuv::ME->containerPopups);
  tapButton("invite");
  FBController::ME->notifyFacebookEvent("{}");
  EXPECT_TRUE(Popups::ME->getCurrentOpened(Popups::POPUP_INVITE_ALERT));
  picture("app_groups_reward");
  onHost([](host::Backend& backend) {
    backend.onRooms("xin", [](const host::PlayerRequest&, host::Reply&) {});
  });
}

TEST_F(GroupsTest, AWebPageHasItsOwnWaysToInvite) {
  struct WebPage : VarloMobServices {
    using VarloMobServices::VarloMobServices;
    // This single answer makes the window offer what a web page offers, such as a link to copy.
    bool mobile() const override { return false; }
  };
  reachChat();
  openWindow();
  meet(bea);
  // The page lives on the stack of this test, so the former services are remembered and put back
  // before it ends. Otherwise the context would point to an object that is gone.
  auto* phone = MorveskContext::ME->platformServices();
  WebPage page(make<MobProdProfile>(Hosts::at(local.address())));
  MorveskContext::ME->platformServices(&page);
  Zuv::ME->showInviteScreen();
  picture("app_groups_web_invite");
  Popups::ME->showPopup(Popups::POPUP_GENERIC_INVITE,
                        {chats().retrieveContact(std::to_string(bea.id)), "hi"});
  picture("app_groups_web_link");
  tapOn<InputField>();
  // The field shows the link and must not take the letter, as the comparison after copying proves.
  type("x");
  tapButton("copyLink");
  EXPECT_EQ(PhoneServices::ME->clipboard(), ZuvController::ME->rescueLink());
  EXPECT_EQ(find<InputField>()->text(), ZuvController::ME->rescueLink());
  tap(20, 1000);
  Zuv::ME->showNewGroup();
  picture("app_groups_web_new");
  tapButton("create");
  EXPECT_TRUE(shows(Dictio::get("zuvErrorGroupName")));
  MorveskContext::ME->platformServices(phone);
}

}  // namespace
}  // namespace varlo
