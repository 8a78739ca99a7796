/*
 * Fills the conversation page from a chat and keeps track of posts whose delivery is still open.
 * `loadMessages` picks the chat and counts what is unread, and `compose` turns its messages into
 * feed items. New messages, sent posts and delivery reports change the state and then refresh the
 * page. Each chat has its own `WaitingPosts` with its draft and open posts, so both outlast a
 * switch to another chat.
 */
#include "varlo/hud/chat/pages/zuv_conversation.h"

#include "domain/texts/dictio.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/games/game_events.h"
#include "varlo/hud/chat/feed/feed.h"
#include "varlo/hud/chat/feed/zuv_input.h"

namespace varlo {

namespace {

// Takes the last message as the newest. A missing or empty chat gives 0.
double lastTimeIn(const Ref<ZuvChat>& chat) {
  return chat && !chat->messages.empty() ? chat->messages.back()->timestamp.time : 0;
}

Tick::Mark tickOf(const ZuvMessage& message) {
  auto chat = message.chat();
  if (!chat || !message.me()) return std::nullopt;
  auto* contact = chat->contact();
  // For an invited or blocked contact the message counts as not received, whatever its delivery
  // state says.
  if (contact && (contact->invite || contact->friendMember()->blocked)) return ZuvMessage::NOT_RECEIVED;
  return message.resolveDeliveryTick();
}

}  // namespace

void ZuvConversation::loadMessages(const Ref<ZuvChat>& chat) {
  if (!chat) return;
  if (currentConversation != chat) {
    // `waiting()` looks up the entry of `currentConversation`. The draft must therefore be saved
    // before the switch and the new one read after it, or the text would land in the wrong chat.
    waiting().draft = input->text();
    currentConversation = chat;
    input->text(waiting().draft);
  }
  unreadMessages_ = 0;
  clearedUpTo_ = 0;
  for (const auto& message : chat->messages) {
    // The increment happens after the comparison, so only the first unread message sets the time.
    // Unread messages at 50, 60 and 70 give a count of 3 and a `firstUnread_` of 50.
    if (message->unread() && unreadMessages_++ == 0) firstUnread_ = message->timestamp.time;
  }
  open();
}

void ZuvConversation::addMessage(const Ref<ZuvChat>& chat, const Ref<ZuvMessage>&) {
  if (currentConversation == chat) refresh();
}

void ZuvConversation::resetFeed() {
  // The chat may still hold the old messages, so `compose` skips those up to this time. Later ones
  // appear as usual.
  clearedUpTo_ = lastTimeIn(currentConversation.get());
  unreadMessages_ = 0;
  waiting().clear();
  feed->follow();
  refresh();
}

void ZuvConversation::forget() {
  close();
  currentConversation = {};
  waitingMessages_.clear();
  input->text("");
}

// --- what it shows

void ZuvConversation::compose(Script& script) {
  auto chat = currentConversation.get();
  if (!chat) return;
  auto& posts = waiting();
  script.unread = unreadMessages_;
  for (const auto& message : chat->messages) {
    if (!message->shouldDisplay() || message->timestamp.time <= clearedUpTo_) continue;
    auto* meta = dynamic_cast<ZuvMetaMessage*>(message.get());
    // An ordinary message, or an action without a text of its own, leaves this empty and is shown
    // through `itemOf` instead.
    std::string event = meta ? systemText(meta->action(), meta->target().get()) : "";
    FeedItem item = event.empty() ? itemOf(*message) : FeedItem{FeedItem::SYSTEM, event};
    if (item.text.empty()) continue;
    if (item.mine) posts.arrived(item.text, message->timestamp.time);
    // `onTap` opens the message info only for items that carry their message, so this limits it to
    // the player's own messages in groups.
    if (chat->group() && item.mine) item.message = message;
    if (chat->group() && !item.mine && event.empty()) {
      auto sender = message->member();
      if (!sender) continue;
      item.type = FeedItem::PHOTO_STANDARD;
      item.name = sender->zuser->fullName();
      item.nameColor = colorOf(*chat, message->id);
    }
    script.add(std::move(item), message->localTime(), message->timestamp.time >= firstUnread_);
  }
  // The items in the script are counted, not the messages in the chat: 25 get no hint, 26 do.
  if (script.items.size() > MAX_MESSAGES) {
    FeedItem hint{FeedItem::SYSTEM, systemText(ZuvMetaMessage::MESSAGE_STORED, nullptr)};
    script.items.insert(script.items.begin(), hint);
  }
}

FeedItem ZuvConversation::itemOf(const ZuvMessage& message) {
  auto* meta = dynamic_cast<const ZuvMetaMessage*>(&message);
  return {.text = meta ? meta->message() : message.text, .mine = message.me(), .tick = tickOf(message)};
}

std::string ZuvConversation::systemText(int action, const ZuvMember* target) {
  auto about = [&](const char* key) {
    // Without a target, a question mark stands in for the name.
    return (target ? target->zuser->firstName() : "?") + " " + Dictio::upper(key);
  };
  switch (action) {
    case ZuvMetaMessage::LEFT_GROUP:
      return about("leftzuvgroup");
    case ZuvMetaMessage::ENTERED_GROUP:
      return about("joinedzuvgroup");
    case ZuvMetaMessage::EDITED_GROUP:
      return Dictio::upper("editedzuvgroup");
    case ZuvMetaMessage::GIFTED:
      return about("giftzuvgroup");
    case ZuvMetaMessage::MESSAGE_STORED:
      return Dictio::upper("zuvmessagestored");
    default:
      return "";
  }
}

std::uint32_t ZuvConversation::colorOf(const ZuvChat& chat, const std::string& userId) {
  // The number of colours given out so far picks the next one. `try_emplace` ignores it when the
  // key is already known, so a key keeps its first colour.
  auto next = FeedItem::getColor(titleColor_.size());
  return titleColor_.try_emplace(std::to_string(chat.chatId) + "-" + userId, next).first->second;
}

void ZuvConversation::onTap(const Ref<Object>& message) {
  auto mine = std::dynamic_pointer_cast<ZuvMessage>(message);
  if (mine) {
    MESSAGE_INFO.dispatch(mine);
  } else {
    ConversationPage::onTap(message);
  }
}

// --- what the player writes

bool ZuvConversation::sendMessage(const std::string& text) {
  auto chat = currentConversation.get();
  // If the chat is gone or the player has left the group, the input is closed instead of posting.
  if (!chat || (chat->group() && chat->me()->exitTimestamp)) {
    disableInput();
    return false;
  }
  auto message = ZuvController::ME->post(chat, text);
  if (!message) return false;
  VarloGameEvents::ZUV_SEND_MESSAGE.dispatch(message, chat);
  onSendMessageReceipt(message, chat);
  return true;
}

void ZuvConversation::onSendMessageReceipt(const Ref<ZuvMessage>& message, const Ref<ZuvChat>& chat) {
  // A receipt of 0 is not tracked, as there is nothing for `notifyPostStatus` to match.
  if (!message || message->receipt == 0) return;
  waitingIn(chat).add(message->receipt, message->text, message->localTime());
  feed->follow();
  refresh();
}

void ZuvConversation::notifyPostStatus(int receipt, bool delivered) {
  // A receipt does not tell its chat, so the waiting posts of all chats are asked.
  for (auto& [chat, posts] : waitingMessages_) posts.settle(receipt, delivered, lastTimeIn(chat.get()));
  refresh();
}

WaitingPosts& ZuvConversation::waitingIn(const ZuvChatRef& chat) {
  for (auto& [own, posts] : waitingMessages_) {
    if (own == chat) return posts;
  }
  // In a `std::list`, references to entries stay valid when others are added, so a caller may keep
  // the result.
  return waitingMessages_.emplace_back(chat, WaitingPosts()).second;
}

}  // namespace varlo
