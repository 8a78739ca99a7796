#pragma once

#include <list>
#include <map>

#include "varlo/features/chat/zuv_chat.h"
#include "varlo/hud/chat/feed/conversation_page.h"

namespace varlo {

/// The page of one chat with a friend or a group.
class ZuvConversation : public ConversationPage {
 public:
  /// With more messages than this it says at its top for how long they are kept.
  static constexpr std::size_t MAX_MESSAGES = 25;

  ZuvConversation() { waitingTick = Tick::SENT; }

  /// Shows the page with that chat. Call it before the chat is reported as read.
  void loadMessages(const Ref<ZuvChat>& chat);
  /// The chat has a new one; `refresh` does the same.
  void addMessage(const Ref<ZuvChat>& chat, const Ref<ZuvMessage>& message);
  /// What the controller has answered to a post: it shows until its status comes.
  void onSendMessageReceipt(const Ref<ZuvMessage>& message, const Ref<ZuvChat>& chat);
  /// Also while the page is hidden, or shows another chat.
  void notifyPostStatus(int receipt, bool delivered);
  /// The player has cleared the chat: what is there goes at once, before the server confirms it.
  void resetFeed();
  /// Another account has come: nothing of the one before it stays.
  void forget();

  ZuvChatRef currentConversation;
  /// The player has tapped a message of his own in a group.
  Event<const Ref<ZuvMessage>&> MESSAGE_INFO{"MESSAGE_INFO"};

  /// How a message that is no event looks, but for its time and the name above it.
  static FeedItem itemOf(const ZuvMessage& message);
  /// "Ana HAS LEFT THE GROUP"; empty for a special message.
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
  // Of this showing; times are the server's.
  int unreadMessages_ = 0;
  double firstUnread_ = 0;
  double clearedUpTo_ = 0;
};

}  // namespace varlo
