/*
 * Shows the chats as a scrolling list under a search bar, and makes the list anew whenever
 * something changes. `refresh` is the centre of it: typing in the search, the end of a touch, a
 * switch of the gift mode and the claim of a bounty lead there. It takes the controller's chats,
 * filters them with `lists` and gives the scroll view a callback that fills a row when asked. It
 * makes no rows before `enableScreen` or while a finger is on the list. A chosen chat, a rescue
 * and the headers' offers leave as events, while bounties go straight to the controller.
 */
#include "varlo/hud/chat/pages/chat_list.h"

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "varlo/components/input_context.h"
#include "varlo/components/lettering.h"
#include "varlo/components/name_match.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/hud/chat/feed/bubbles.h"
#include "varlo/hud/chat/pages/chat_item.h"
#include "varlo/hud/chat/pages/list_headers.h"
#include "varlo/hud/chat/parts/chat_buttons.h"
#include "varlo/hud/chat/parts/chat_layout.h"

namespace varlo {

// --- the search

void FriendSearch::draww() {
  constexpr int MARGIN = 24;
  int width = ChatLayout::width();
  addQuad(width, HEIGHT, 0xF6EAD2);
  auto box = addComp<BubbleGround>({{X, MARGIN}, {Y, 10}, {ENABLED, true}},
                                   {{CLICK, {this, [this] { inputText_->setFocus(); }}}});
  box->shape(width - 2 * MARGIN, 46, 0xFFFFFF);
  inputText_ = addComp(make<InputField>(InputContext::inputChatListSearchFactory,
                                        Rectangle{MARGIN + 20, 14, width - 2 * MARGIN - 90.0, 38}));
  inputText_->updatePlaceholder(Dictio::upper("findAFriend"));
  inputText_->setChangeListener({this, &FriendSearch::onUpdateInput});
  // The icon and the clear button share this spot. `onUpdateInput` shows the icon while the field
  // is empty and the button otherwise.
  auto corner = Lettering::around(width - MARGIN - 30, 33);
  searchIcon_ = addImage("zuv-search", corner, {{TOUCHABLE, false}});
  clearButton_ = addComp(make<IconButton>("searchbar-x"), corner,
                         {{VISIBLE, false}, {CLICK, {this, &FriendSearch::clear}}});
}

bool FriendSearch::empty() const { return !inputText_->checkText(); }

bool FriendSearch::matches(const std::string& name) const { return nameMatches(name, inputText_->typed()); }

void FriendSearch::clear() {
  // `disableScreen` calls this every time, so without this check `CHANGED` would be sent even when
  // there was nothing to clear.
  if (empty()) return;
  inputText_->text("");
  if (!inputText_->input().hasFocus()) inputText_->updatePlaceholder(Dictio::upper("findAFriend"));
  onUpdateInput();
}

void FriendSearch::disableInput() {
  if (inputText_->input().hasFocus()) TextInput::dropFocus();
  touchable(false);
}

void FriendSearch::onUpdateInput() {
  searchIcon_->visible(empty());
  clearButton_->visible(!empty());
  CHANGED.dispatch();
}

// --- the list

void ChatList::draww() {
  addQuad(ChatLayout::width(), ChatLayout::height() - ChatLayout::TOP, ChatLayout::PAPER,
          {{Y, ChatLayout::TOP}});
  list_ = addComp(make<ScrollView>(ScrollSetup{.barColor = ChatLayout::FAINT}));
  support_ = addComp<TouchableComponent>({{Y, ChatLayout::TOP + FriendSearch::HEIGHT}});
  friendSearch = addComp<FriendSearch>({{Y, ChatLayout::TOP}});
  friendSearch->CHANGED.listen({this, [this] {
                                  refresh();
                                  scrollToTop();
                                }});
  touched().listen({this, &ChatList::onTouch});
}

/// While the player is touching the list, updates are delayed, so that no row moves under the finger.
void ChatList::onTouch(const TouchEvent& event) {
  const Touch* touch = event.getTouch(*this);
  held_ = touch && (touch->phase == TouchPhase::BEGAN || touch->phase == TouchPhase::MOVED);
  // `held_` must have its new value before this call, because `refresh` only puts the update off
  // again while it is set.
  if (!held_ && late_) refresh();
}

void ChatList::enableScreen() {
  active_ = true;
  friendSearch->enableInput();
  refresh();
}

void ChatList::disableScreen() {
  // This comes before the search is cleared: clearing sends `CHANGED`, which calls `refresh`, and
  // that would make rows for a page that is closing.
  active_ = false;
  friendSearch->disableInput();
  friendSearch->clear();
  list_->clear();
}

void ChatList::scrollToTop() { list_->scrollTo(0); }

void ChatList::giftPage(bool on) {
  // The exchange stores the new mode and returns the old one, so setting the same mode again does
  // not make the list jump to the top.
  if (std::exchange(giftPage_, on) == on) return;
  scrollToTop();
  refresh();
}

void ChatList::supportRow(const Ref<Component>& row) { support_->addChild(row); }

void ChatList::refresh() {
  // Notes an update that is skipped because of a touch. Without a touch it clears the note, since
  // this call does the work.
  late_ = held_;
  if (!active_ || held_) return;
  support_->visible(!giftPage_);
  // The support row takes up room only when it exists, is visible and the gift mode is off. The
  // list then starts one row lower and gets shorter by as much, so its lower edge stays at the
  // bottom of the page.
  bool support = !giftPage_ && support_->numChildren() > 0 && support_->children().front()->visible();
  list_->y(support_->y() + (support ? ChatRow::rowHeight() : 0));
  list_->resize(ChatLayout::width(), ChatLayout::height() - list_->y());
  list_->clear();
  const auto& chats = ZuvController::ME->chats();
  if (!chats) return;
  // During a search the headers are left out, so that only the matching chats remain.
  if (friendSearch->empty()) addHeader(*chats);
  std::vector<ZuvChatRef> listed;
  for (const auto& chat : chats->chats) {
    if (lists(*chat)) listed.emplace_back(chat);
  }
  // The callback runs for rows that come into sight later, after this method has returned, so it
  // holds its own copy of `listed`. An index counts in that filtered copy, not in the controller's
  // list.
  list_->addRows(listed.size(), ChatRow::rowHeight(), {this, [this, listed](int index, Component& row) {
                                                         addRow(listed[static_cast<std::size_t>(index)], row);
                                                       }});
}

/// Adds what stands above the chats: buttons for loading friends from the social network and for inviting
/// some, or a hint on how to find more.
void ChatList::addHeader(const ZuvChats& chats) {
  const auto& controller = *ZuvController::ME;
  auto add = [this](const Ref<ListHeader>& header) {
    header->draw();
    list_->add(header);
  };
  bool apart = !MorveskContext::ME->facebook() || chats.props->lackingPermissions();
  bool lonely = chats.chats.empty() && controller.canInviteFB();
  // The picture is left out when `InviteFriendsItem` follows, because that header shows the same
  // one.
  if (apart) add(make<LoadFriendsItem>(Handler{this, [this] { LOAD_FRIENDS.dispatch(); }}, !lonely));
  if (lonely) add(make<InviteFriendsItem>(Handler{this, [this] { INVITE.dispatch(); }}));
  bool few = !chats.chats.empty() && chats.chats.size() <= 3;
  // The hint is for a player with one to three chats: with 3 it can appear, with 4 it cannot. Once
  // closed, it stays away for as long as this object lives.
  if (apart || !few || hintClosed_ || giftPage_ || !controller.canInviteAny()) return;
  add(make<InviteDidYouKnow>(Handler{this, [this] {
                                       hintClosed_ = true;
                                       refresh();
                                     }}));
}

bool ChatList::lists(ZuvChat& chat) const {
  if (giftPage_ && !(chat.contact() && chat.contact()->takesGifts())) return false;
  if (auto* group = chat.group()) {
    bool leftTeam = !group->editable() && group->me()->exitTimestamp;
    // A group that the player has left is hidden in the plain list, but can still be found by
    // typing its name.
    if (leftTeam && friendSearch->empty()) return false;
  }
  return chat.shouldDisplay() && friendSearch->matches(chat.name());
}

void ChatList::addRow(const ZuvChatRef& chat, Component& row) {
  auto now = chat.get();
  if (!now) return;
  auto item = make<ChatItem>(now, giftPage_);
  // The handlers keep the reference and look the chat up at the moment of the tap. If it is gone
  // by then, nothing is sent.
  item->chosen = {this, [this, chat] {
                    if (auto chosen = chat.get()) CHOSEN.dispatch(chosen);
                  }};
  item->rewarded = {this, [this, chat](ZuvMember::Flag flag) { reward(chat, flag); }};
  row.addComp(item);
}

void ChatList::reward(const ZuvChatRef& chat, ZuvMember::Flag flag) {
  auto contact = chat.contact();
  // The flag is checked again here, because it may have changed since the row was made.
  if (!contact || !contact->friendMember()->has(flag)) return;
  if (flag == ZuvMember::RESCUE) return RESCUE.dispatch(contact);
  auto& controller = *ZuvController::ME;
  // Only one claim runs at a time; a tap during another claim is ignored.
  if (controller.claimingBounty()) return;
  if (flag == ZuvMember::BOUNTY) {
    controller.claimBounty(*contact);
  } else {
    controller.claimInviteBounty(*contact);
  }
  refresh();
}

}  // namespace varlo
