#pragma once

#include <list>
#include <map>

#include "varlo/features/chat/zuv_chat.h"
#include "varlo/hud/chat/feed/conversation_page.h"

namespace varlo {

/// The page of a chat with a friend or a group.
class ZuvConversation : public ConversationPage {
 public:
  /// With more messages than this, a text at the top explains how long they are kept.
  static constexpr std::size_t MAX_MESSAGES = 25;

  ZuvConversation() { waitingTick = ZuvMessage::NOT_RECEIVED; }

  /// Opens the page with the chat's messages. Call this before reporting them as read, because it counts the
  /// unread ones.
  void loadMessages(const Ref<ZuvChat>& chat);
  /// Shows a new message, if its chat is the open one.
  void addMessage(const Ref<ZuvChat>& chat, const Ref<ZuvMessage>& message);
  /// Shows a message that the player has just sent. It is not known yet whether it was delivered:
  /// `notifyPostStatus` tells that later.
  void onSendMessageReceipt(const Ref<ZuvMessage>& message, const Ref<ZuvChat>& chat);
  /// Called when it is known whether a message of the player was delivered. Also works while the page is
  /// hidden or shows another chat.
  void notifyPostStatus(int receipt, bool delivered);
  /// Removes all messages at once when the player has cleared the chat, without waiting for the server.
  void resetFeed();
  /// The player has switched accounts. Removes all data of the old one.
  void forget();

  ZuvChatRef currentConversation;
  /// Dispatched when the player has tapped an own message in a group.
  Event<const Ref<ZuvMessage>&> MESSAGE_INFO{"MESSAGE_INFO"};

  /// What the conversation shows for a message. The caller must add the time and the sender's name. Do not
  /// use this for events, such as a member who has left: `systemText` makes their text.
  static FeedItem itemOf(const ZuvMessage& message);
  /// The text of an event in the chat, such as "Ana HAS LEFT THE GROUP". Empty when `action` is no event.
  static std::string systemText(int action, const ZuvMember* target);

 protected:
  void compose(Script& script) override;
  WaitingPosts& waiting() override { return waitingIn(currentConversation); }
  bool sendMessage(const std::string& text) override;
  void onTap(const Ref<Object>& message) override;

 private:
  WaitingPosts& waitingIn(const ZuvChatRef& chat);
  std::uint32_t colorOf(const ZuvChat& chat, const std::string& userId);

  std::list<std::pair<ZuvChatRef, WaitingPosts>> waitingMessages_;
  std::map<std::string, std::uint32_t> titleColor_;
  // The number of unread messages when the page was opened, the time of the first of them, and the time of
  // the last message that the player has deleted.
  int unreadMessages_ = 0;
  double firstUnread_ = 0;
  double clearedUpTo_ = 0;
};

}  // namespace varlo
