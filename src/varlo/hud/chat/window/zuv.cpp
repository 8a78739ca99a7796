/*
 * Builds the chat's pages once and then moves between them by hiding all of them and showing one.
 * Each page is opened through `turnTo`, which closes the old page and gives the top bar its new
 * state; `leavePage`, `refresh` and `allowWriting` later read that state to learn where the player
 * is. Taps come in as events wired in `draww` and the two methods it calls, and pass through
 * `onAction` and `actOn` to a page, a popup or the controller. The model answers through `refresh`
 * and the `notify` methods. `window_` decides whether going back leaves a page or closes the
 * window, and `news_` remembers which chats have marked the game's menu.
 */
#include "varlo/hud/chat/window/zuv.h"

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/context/platform_services.h"
#include "domain/handshake/echo.h"
#include "domain/navigation/navigation_services.h"
#include "domain/player/player_info.h"
#include "domain/store/products.h"
#include "domain/texts/dictio.h"
#include "engine/analytics/analytics.h"
#include "platform/core/clock.h"
#include "qorbin/statics.h"
#include "varlo/assets/common_assets.h"
#include "varlo/components/input_context.h"
#include "varlo/features/accounts/login_services.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/chat/groups/edit_group.h"
#include "varlo/hud/chat/groups/new_group.h"
#include "varlo/hud/chat/invite/facebook_invite_screen.h"
#include "varlo/hud/chat/invite/invite_screen.h"
#include "varlo/hud/chat/pages/chat_list.h"
#include "varlo/hud/chat/pages/message_ticks.h"
#include "varlo/hud/chat/pages/zuv_conversation.h"
#include "varlo/hud/chat/parts/chat_layout.h"
#include "varlo/hud/chat/popups/popup_zuv_controller.h"
#include "varlo/hud/chat/window/zuv_comp_profile.h"
#include "varlo/hud/profile/steps.h"
#include "varlo/navigation/screens.h"

namespace varlo {

namespace {

/// The background of the chat's window, with a pattern. It blocks touches.
class Background : public TouchableComponent {
 protected:
  void draww() override {
    constexpr double TILE = 128;
    auto pattern = VarloCommonAssets::ME->getBitmap("ZuvFeedBgPattern");
    auto paper = addDisposableImage2(Texture::fromBitmap("PNG:ZuvFeedBgPattern", pattern, {.repeat = true}),
                                     {{WIDTH, ChatLayout::width()}, {HEIGHT, ChatLayout::height()}});
    double across = ChatLayout::width() / TILE, down = ChatLayout::height() / TILE;
    // Texture coordinates above 1 repeat the bitmap, so the pattern keeps its size in any layout:
    // a width of 640 gives 640 / 128 = 5 tiles across. Corner 1 gets (across, 0), corner 2 gets
    // (0, down) and corner 3 gets both.
    for (int corner = 0; corner < 4; ++corner)
      paper->setTexCoords(corner, {corner % 2 * across, corner / 2 * down});
  }
};

}  // namespace

// --- its life

void Zuv::draww() {
  // The background is added first and the popups last, so that the popups cover the pages and the
  // bar.
  addComp<Background>();
  drawGroupPages();
  chatList = addComp<ChatList>();
  zuvConversation = addComp<ZuvConversation>();
  zuvProfile_ = addComp<ZuvCompProfile>();
  messageTicks_ = addComp<MessageTicks>();
  topBar = addComp<TopBar>();
  drawPopups();

  // The listeners take plain pointers to the pages, so this wiring must come after all the pages
  // have been made.
  editGroup_->groupMembers->PROFILE.listen({zuvProfile_.get(), &ZuvCompProfile::showProfile});
  topBar->ACTION.listen({this, &Zuv::onAction});
  chatList->CHOSEN.listen({this, &Zuv::onChosen});
  chatList->INVITE.listen({this, &Zuv::showInviteScreen});
  chatList->LOAD_FRIENDS.listen({this, [this] { zuvCheckFacebook({this, &Zuv::loadFriends}); }});
  chatList->RESCUE.listen({this, [this](const Ref<ZuvContact>& contact) {
                             containerPopups->showPopup(PopupZuvController::POPUP_RESCUE_FRIEND, {contact});
                           }});
  zuvConversation->MESSAGE_INFO.listen({this, &Zuv::showMessageTicks});
  // Needs every page, the bar and the popups, because `turnTo` touches them all. The window is
  // still closed here, so the list is drawn but not enabled.
  resetInitial();
}

void Zuv::drawGroupPages() {
  auto enter = [this](TopBar::State state) {
    // Reads `topBar` only when the event fires, because the bar is made after these pages. The
    // chat is passed as a copy, independent of what the bar holds while its state changes.
    return Callback<>{this, [this, state] { topBar->setState(state, ZuvChatRef(topBar->currentZuvChat())); }};
  };
  newGroup_ = addComp<NewGroup>();
  newGroup_->groupSubject->TITLE.listen(
      {this, [this](const std::string& title) { topBar->newGroupTitle(title); }});
  newGroup_->PICKING.listen(enter(TopBar::STATE_GROUP_NEW_ADD_MEMBERS));
  newGroup_->CLOSED.listen({this, &Zuv::showChatList});
  editGroup_ = addComp<EditGroup>();
  editGroup_->PICKING.listen(enter(TopBar::STATE_GROUP_EDIT_ADD_MEMBERS));
  inviteScreen_ = addComp<InviteScreen>();
  inviteScreen_->PICKER_WANTED.listen({this, &Zuv::showFacebookInviteScreen});
  facebookInviteScreen = addComp<FacebookInviteScreen>();
}

// Call after the conversation and `editGroup_` have been made, since the listeners below point
// straight at them.
void Zuv::drawPopups() {
  containerPopups = addComp<PopupZuvController>();
  containerPopups->TOGGLED.listen({this, &Zuv::allowWriting});
  containerPopups->GROUP_DONE.listen({this, &Zuv::showChatList});
  containerPopups->CLEARED.listen({zuvConversation.get(), &ZuvConversation::resetFeed});
  containerPopups->POSTED.listen({zuvConversation.get(), &ZuvConversation::onSendMessageReceipt});
  containerPopups->MEMBER_REMOVED.listen({editGroup_.get(), &EditGroup::updateAfterRemoveMember});
}

void Zuv::dispose() {
  // Gives back the keyboard that `turnZuv` blocked for this window. A closed window holds no
  // block.
  if (isZuvVisible()) BlockKeyboard::ME->block(*this, false);
  TouchableComponent::dispose();
  if (ME.get() == this) ME = nullptr;
}

void Zuv::turnZuv(bool on) {
  bool changes = isZuvVisible() != on;
  // Set before `resetInitial`, because `showList` enables the list and plans to forget the news
  // only if the window counts as open.
  window_ = on ? OPEN : CLOSED;
  if (on) Analytics::ME->track(AnalEvent("ZUV").withStrParam("primary", navigator()->primaryClass()));
  // Popups are held while the window goes back to its first page. Afterwards the hold stays only
  // if the window has been closed.
  containerPopups->hold(true);
  resetInitial();
  containerPopups->hold(!on);
  if (!on) topBar->settleMoney();
  // Opening an open window only takes it back to the list of chats. The navigator, the popup queue
  // and the keyboard are told of real changes only, so that blocking and unblocking stay in pairs.
  if (!changes) return;
  navigator()->showZuv(on);
  navigator()->forcePopupQueue(on);
  BlockKeyboard::ME->block(*this, on);
}

void Zuv::resetInitial() {
  if (containerPopups->isOpen()) containerPopups->closePopup();
  // `turnZuv` has already set `window_` itself, so this matters to `forget`: a window that was
  // open for one conversation stays open as a normal one.
  if (window_ == VISIT) window_ = OPEN;
  chatList->scrollToTop();
  showChatList();
}

// --- its pages

void Zuv::showPage(std::string_view page, const Ref<ZuvChat>& chat, bool forceClose) {
  // The names differ, so at most one line acts. An unknown name leaves the open page as it is.
  if (page == ON_CHATLIST) showChatList();
  if (page == ON_GIFTLIST) showGiftList();
  if (page == ON_CONVERSATION) showFeed(chat, forceClose);
  if (page == ON_PROFILE) showProfile();
  if (page == ON_NEWGROUP) showNewGroup();
  if (page == ON_QUIBO) showFeedQuibo();
}

// Leaves no page visible, so the caller must show its own afterwards. Any new page must be hidden
// here too, or it would stay visible together with the next one.
void Zuv::turnTo(TopBar::State state, const ZuvChatRef& chat) {
  chatList->disableScreen();
  zuvConversation->disableInput();
  zuvConversation->close();
  if (supportPage_) supportPage_->close();
  messageTicks_->removeLists();
  hide(chatList, zuvProfile_, messageTicks_);
  newGroup_->hide();
  editGroup_->hide();
  inviteScreen_->hide();
  facebookInviteScreen->hide();
  // Popups work on the same chat as the bar. Pages without a chat pass an empty reference, which
  // clears the previous one.
  containerPopups->conversation = chat;
  unreadHere_ = false;
  // Cancels what `showList` has planned, so a player who leaves the list within half a second
  // keeps the marks for news.
  destroyCall("seen");
  topBar->setState(state, chat);
}

void Zuv::showList(bool gifts) {
  turnTo(gifts ? TopBar::STATE_GIFT_LIST : TopBar::STATE_CHAT_LIST);
  LISTING.dispatch();
  // The list remembers whether it shows gifts, and `leavePage` asks it again in order to return
  // from a conversation to the same list.
  chatList->giftPage(gifts);
  chatList->show();
  // A closed window still gets its list prepared, but nobody has seen it, so the news must stay
  // marked.
  if (!isZuvVisible()) return;
  chatList->enableScreen();
  // Not at once, because another page may open instead.
  if (!gifts) delayCall("seen", juggler->delayCall({this, &Zuv::forgetNews}, 0.5));
}

void Zuv::showFeed(const Ref<ZuvChat>& chat, bool forceClose) {
  if (!chat) return showChatList();
  // Without `forceClose` the value is left alone, so opening another conversation does not end a
  // visit; only `turnZuv` and `resetInitial` do.
  if (forceClose) window_ = VISIT;
  // Must come before the messages are loaded, because it closes the conversation page, and before
  // `allowWriting`, which reads the state and the chat from the bar.
  turnTo(TopBar::STATE_CONVERSATION, chat);
  zuvConversation->loadMessages(chat);
  forgetNewsOf(chat);
  ZuvController::ME->notifyRead(*chat);
  allowWriting();
  if (!MorveskContext::ME->mobile()) zuvConversation->focusInput();
}

void Zuv::plugSupport(const Ref<Component>& row, const Ref<ConversationPage>& page) {
  chatList->supportRow(row);
  // Takes the conversation's place among the children, which puts the page below the bar and the
  // popups that were added later. Until this call `supportPage_` is null, so it must come before
  // `showFeedQuibo`.
  supportPage_ = addObjectAt(getChildIndex(zuvConversation.get()), page);
}

void Zuv::showFeedQuibo() {
  turnTo(TopBar::STATE_QUIBO);
  forgetNewsOf(SUPPORT);
  allowWriting();
  SUPPORT_OPENED.dispatch();
}

// Decides anew whether the open page accepts text. It is called whenever one of the conditions may
// have changed: a page opens, a popup opens or closes, the service comes or goes, or the model
// refreshes.
void Zuv::allowWriting() {
  auto allow = [](ConversationPage& page, bool on) {
    page.line(ZuvController::ME->available());
    if (on) {
      page.enableInput();
    } else {
      page.disableInput();
    }
  };
  bool free = !containerPopups->isOpen();
  if (topBar->state() == TopBar::STATE_QUIBO) allow(*supportPage_, free);
  if (!isInConversation()) return;
  auto chat = topBar->currentZuvChat().get();
  // A player who has left a group can still read it but not write: with a group and an
  // `exitTimestamp` that is not zero, the input is disabled. Without a group the timestamp is not
  // looked at.
  allow(*zuvConversation, free && chat && !(chat->group() && chat->me()->exitTimestamp));
}

void Zuv::showProfile() {
  turnTo(TopBar::STATE_PROFILE);
  zuvProfile_->setInfosSelf();
  zuvProfile_->show();
}

void Zuv::showMessageTicks(const Ref<ZuvMessage>& message) {
  ZuvChatRef chat = topBar->currentZuvChat();
  // `turnTo` destroys the bubble that holds `message`, so keep another handle
  Ref<ZuvMessage> kept = message;
  turnTo(TopBar::STATE_CONVERSATION_MESSAGE_INFO, chat);
  messageTicks_->loadLists(chat.get(), kept);
  messageTicks_->show();
}

void Zuv::showNewGroup() {
  turnTo(TopBar::STATE_GROUP_NEW);
  newGroup_->show();
}

void Zuv::showEditGroup() {
  turnTo(TopBar::STATE_GROUP_EDIT, ZuvChatRef(topBar->currentZuvChat()));
  editGroup_->show(topBar->currentZuvChat());
}

/// Shows how to invite friends. A guest must make a profile first, because his friends would not know him.
void Zuv::showInviteScreen() {
  if (PlayerInfo::ME->isGuest() && Echo::inPidMode()) {
    turnZuv(false);
    Value invite{this, [] { hud<ZuvServices>()->goToZuvInviteFriend(); }};
    return Screens::ME->PROFL.trigger(nullptr, {static_cast<int>(ChooseProflComp::PROFL_ZAVI), invite});
  }
  turnTo(TopBar::STATE_INVITE_FRIEND_SCREEN);
  inviteScreen_->show();
}

void Zuv::showFacebookInviteScreen() {
  turnTo(TopBar::STATE_INVITE_FRIEND_INFO);
  facebookInviteScreen->show();
}

bool Zuv::isEditingGroup() const {
  // Compares positions in `TopBar::State`, so the order of its values matters: a state inserted
  // between these two counts as editing a group, and one moved outside does not.
  return topBar->state() >= TopBar::STATE_GROUP_EDIT &&
         topBar->state() <= TopBar::STATE_GROUP_EDIT_CHANGE_INFO;
}

// --- what the player wants

void Zuv::onChosen(const Ref<ZuvChat>& chat) {
  // The same list serves for chats and for gifts, and only the bar's state tells what a tap means.
  // Gifts go through `actOn`, so the checks there apply here as well.
  if (topBar->state() != TopBar::STATE_GIFT_LIST) return showFeed(chat);
  actOn(chat, TopBarAction::GIFT);
}

void Zuv::zuvCheckFacebook(Callback<> callback) {
  if (!MorveskContext::ME->mobile() || !PlayerInfo::ME->isGuest()) return callback();
  // Stored before the login screen opens, so that it is in place when the login ends. There is one
  // slot, so a second request replaces a callback that is still waiting.
  ZuvController::ME->onfacebookcallback = std::move(callback);
  hud<LoginServices>()->openLoginScreen("facebook");
}

void Zuv::loadFriends() {
  auto* social = MorveskContext::ME->platformServices();
  // If the social network is not available, `connect` only tells the player so.
  if (!social->fbControllerIsAvailable()) return social->connect();
  auto* controller = ZuvController::ME.get();
  // The steps follow one another: permission, then a new access token, then the reload. If the
  // player refuses the permission, nothing is loaded.
  social->checkPermission(controller->myself()->id(), "user_friends",
                          {controller, [social, controller](bool granted) {
                             if (granted)
                               social->renewAccessToken({controller, [controller] { controller->reload(); }});
                           }});
}

void Zuv::onAction(TopBarAction action) {
  using enum TopBarAction;
  auto chat = topBar->currentZuvChat().get();
  if (action == BACK) return leavePage();
  // Without a chat in the bar, the tap means the player's own settings. `showProfile` only notes
  // the wish, and `notifyProfile` then opens the page. With a chat, the action goes on to `actOn`.
  if (action == PROFILE && !chat) {
    zuvProfile_->showProfile(ZuvController::ME->myself());
    return notifyProfile();
  }
  if (action == INVITE)
    return MorveskContext::ME->mobile() ? showInviteScreen() : inviteScreen_->inviteFacebookFriends();
  if (action == NEW_GROUP) return showNewGroup();
  if (action == SAVE) return isEditingGroup() ? saveGroup() : newGroup_->groupSubject->createGroup();
  // `using enum` hides the event of the same name in this method, so the event needs `this->`.
  if (action == TopBarAction::END_SERVICE) return this->END_SERVICE.dispatch();
  // The remaining actions concern a chat and are dropped on pages that have none.
  if (chat) actOn(chat, action);
}

void Zuv::saveGroup() {
  const auto& name = topBar->inputText();
  // If the bar has no input field, an empty name is passed. The group's page is drawn again only
  // when `saveChanges` returns true; otherwise the player stays where he is.
  if (editGroup_->saveChanges(name ? name->typed() : "")) showEditGroup();
}

/// Does what the player has chosen in the top bar or its menu. Muting, blocking, clearing and leaving must be
/// confirmed; unmuting and unblocking need not.
void Zuv::actOn(const Ref<ZuvChat>& chat, TopBarAction action) {
  using enum TopBarAction;
  using enum PopupZuvController::Kind;
  auto& controller = *ZuvController::ME;
  auto other = chat->friendMember();
  switch (action) {
    case PROFILE:
    case EDIT_GROUP:
      // For a chat that is not a group, or a group that may not be edited, both actions do
      // nothing.
      if (chat->group() && chat->group()->editable()) showEditGroup();
      return;
    case EDIT_TITLE:
      // Changes only the bar. `turnTo` would hide the group's page, which is still needed for the
      // editing.
      topBar->setState(TopBar::STATE_GROUP_EDIT_CHANGE_INFO, chat);
      return editGroup_->editInfo();
    case ACCEPT:
    case IGNORE:
      return controller.answerInvitation(*chat->contact(), action == ACCEPT);
    case GIFT:
      // `other` is tested before the contact is used, so a chat without a friend ends here.
      if (PlayerInfo::ME->paymentDisabled || !other || !chat->contact()->takesGifts()) return;
      return containerPopups->showPopup(POPUP_BUY_GIFT, {chat});
    case MUTE:
      if (chat->me()->muted) return controller.mute(*chat, false);
      return containerPopups->showPopup(POPUP_MUTE, {chat});
    case BLOCK:
      if (other->blocked) return controller.block(*chat, false, other->zuser);
      return containerPopups->showPopup(POPUP_BLOCK, {chat});
    case CLEAR:
      return containerPopups->showPopup(POPUP_CLEAR_MESSAGES, {chat});
    case EXIT:
      return containerPopups->showPopup(POPUP_EXIT_GROUP, {chat});
    case REJOIN:
      return containerPopups->showPopup(POPUP_REJOIN_GROUP, {chat});
    default:
      return;
  }
}

void Zuv::goBack() {
  if (containerPopups->isOpen()) return containerPopups->closePopup();
  // Each call closes one thing, because `||` stops at the first that reports it has closed
  // something. With the menu and the emoticons both open, the first call closes the menu, the
  // second the emoticons, and the third leaves the page.
  bool closed = topBar->closeOptions() || zuvConversation->closeEmoticons() ||
                (supportPage_ && supportPage_->closeEmoticons());
  if (!closed) leavePage();
}

void Zuv::leavePage() {
  // Comes before the states, so that a visit ends from deeper pages too, such as the ticks of a
  // message.
  if (window_ == VISIT) return turnZuv(false);
  switch (topBar->state()) {
    case TopBar::STATE_CHAT_LIST:
    case TopBar::STATE_GIFT_LIST:
      return turnZuv(false);
    case TopBar::STATE_CONVERSATION:
      return showList(chatList->giftPage());
    case TopBar::STATE_CONVERSATION_MESSAGE_INFO:
    case TopBar::STATE_GROUP_EDIT:
    case TopBar::STATE_PROFILE_FRIEND:
      return showFeed(topBar->currentZuvChat().get());
    case TopBar::STATE_GROUP_NEW_ADD_MEMBERS:
      return showNewGroup();
    case TopBar::STATE_GROUP_EDIT_ADD_MEMBERS:
    case TopBar::STATE_GROUP_EDIT_CHANGE_INFO:
      return showEditGroup();
    case TopBar::STATE_GROUP_NEW:
      // The list of chats follows through the `CLOSED` event, which `drawGroupPages` has connected
      // to `showChatList`.
      return newGroup_->close();
    default:
      return showChatList();
  }
}

// --- what the model tells

void Zuv::refresh() {
  if (!isZuvVisible()) return;
  auto chat = topBar->currentZuvChat().get();
  // An empty reference means a page without a chat, which goes on below. One that names a chat but
  // yields none, or one that should no longer be displayed, sends the player to the list.
  if (topBar->currentZuvChat() != ZuvChatRef() && (!chat || !chat->shouldDisplay())) {
    return showChatList();  // the open chat is gone: the player was removed from it or has declined it
  }
  topBar->refresh();
  chatList->refresh();
  if (isInProfile()) zuvProfile_->setInfosSelf();
  if (topBar->state() == TopBar::STATE_GROUP_EDIT) editGroup_->show(chat);
  if (topBar->state() == TopBar::STATE_CONVERSATION_MESSAGE_INFO)
    messageTicks_->loadLists(chat, messageTicks_->message());
  if (!isInConversation()) return;
  zuvConversation->refresh();
  allowWriting();
  constexpr double PAUSE = 30;
  double now = DeviceClock::ME->steadySeconds();
  // The flag is read and cleared first, whatever the rest says. Example: after a report at second
  // 100, a refresh at 110 with the chat still unread returns here, and one at 130 reports again. A
  // new message at 110 sets the flag and is reported at the next refresh without waiting.
  if (!std::exchange(unreadHere_, false) && (!chat->unread() || now < reportAgain_)) return;
  reportAgain_ = now + PAUSE;
  ZuvController::ME->notifyRead(*chat);
}

void Zuv::forget() {
  zuvConversation->forget();
  newGroup_->close();
  resetInitial();
  // Clears the marks at once, also in a closed window, where `showList` would leave them.
  forgetNews();
}

void Zuv::notifyMessage(const Ref<ZuvChat>& chat, const Ref<ZuvMessage>& message) {
  // Only notes the message; the report goes out in `refresh`. Several messages between two
  // refreshes therefore cause one report. The player's own messages do not count.
  unreadHere_ |= isInConversation() && topBar->currentZuvChat() == chat && !message->me();
  if (!message->me() && message->shouldDispatchNotification()) markNews(chat);
}

/// Called for a new chat. Marks the game's menu button if the chat is an invitation.
void Zuv::notifyChat(ZuvChat& chat) {
  if (chat.contact() && chat.contact()->isPendingReceivedInvite()) markNews(&chat);
}

void Zuv::markNews(const ZuvChatRef& chat) {
  // `SUPPORT` is an empty reference, equal to what the bar holds on any page without a chat.
  // Comparing it would make support seem open on all of those, so the state is asked instead.
  bool open = chat == SUPPORT ? topBar->state() == TopBar::STATE_QUIBO : topBar->currentZuvChat() == chat;
  bool sees = open || topBar->state() == TopBar::STATE_CHAT_LIST;
  if ((isZuvVisible() && sees) || !ZuvController::ME->isPushEnabled()) return;
  // Keeps each chat in the list once, with the latest news last.
  std::erase(news_, chat);
  news_.push_back(chat);
  hud<ZuvServices>()->notifyZuv(chat == SUPPORT);
}

void Zuv::forgetNews() {
  news_.clear();
  hud<ZuvServices>()->resetNotificationZuv();
}

void Zuv::forgetNewsOf(const ZuvChatRef& chat) {
  // If the chat had no mark, the menu is left untouched.
  if (std::erase(news_, chat) == 0) return;
  hud<ZuvServices>()->resetNotificationZuv();
  // The reset removes the marks of all chats, so those still unseen are set again. With an
  // ordinary chat and `SUPPORT` in the list, forgetting the first leaves one call,
  // `notifyZuv(true)`.
  for (const auto& other : news_) hud<ZuvServices>()->notifyZuv(other == SUPPORT);
}

void Zuv::notifyProfile() {
  if (zuvProfile_->hitProfile() && chatList->visible()) showProfile();
}

void Zuv::notifyAvailable(bool available) {
  allowWriting();
  if (const auto& title = topBar->inputText()) title->editable(available);
  newGroup_->enableInputText(available);
}

void Zuv::notifyActionLost() {
  if (!isZuvVisible()) return hud<NoticeServices>()->addHudMessage("errorMessage");
  containerPopups->tellIfLost(false);
}

void Zuv::notifyGiftPurchased(const Ref<ZuvContact>& contact, const Ref<Product>& product) {
  VarloGameEvents::ZUV_GIFT_PURCHASED.dispatch(contact, product);
  // The event above goes out in any case, but the text appears only if the player still has the
  // gift's popup open.
  if (containerPopups->getCurrentOpened(PopupZuvController::POPUP_BUY_GIFT)) {
    containerPopups->showText(Dictio::get("FriendGiftConfirmation"));
  }
}

void Zuv::notifyGiftNotSent(GiftOutcome outcome) {
  const char* key = outcome == GiftOutcome::KEPT ? "giftKept" : "giftGone";
  if (!isZuvVisible()) return hud<NoticeServices>()->addHudMessage(key);
  // Only the gift's popup is closed for this text; other popups stay open.
  if (containerPopups->getCurrentOpened(PopupZuvController::POPUP_BUY_GIFT)) containerPopups->closePopup();
  containerPopups->showTextWhenFree(Dictio::get(key));
}

}  // namespace varlo
