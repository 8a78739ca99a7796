#pragma once

#include "varlo/hud/chat/feed/conversation_page.h"

namespace varlo {

class QuiboChat;
struct Meta;

/// The conversation between a player and support. Both sides use this page.
class QuiboConversation : public ConversationPage {
 public:
  /// Opens the page with the messages. Call this before reporting them as read, because it counts the unread
  /// ones.
  void loadMessages();
  /// Called when a message of the player has reached the server or has failed. Also works while the page is
  /// hidden.
  void notifyPostStatus(int receipt, bool delivered);
  /// Clears the typed text, and the messages that the server has not confirmed yet. Call this before the page
  /// shows the chat of another player, for example to a moderator.
  void forget();

  /// The notice in the conversation that a support ticket was opened or closed. Empty for other events.
  static std::string systemText(const Meta& meta);

 protected:
  void compose(Script& script) override;
  WaitingPosts& waiting() override { return waitingMessages_; }
  bool sendMessage(const std::string& text) override;

 private:
  WaitingPosts waitingMessages_;
  int unreadMessages_ = 0;  ///< number of unread messages when the page was opened
  double firstUnread_ = 0;  ///< time of the server
};

}  // namespace varlo
