#pragma once

#include "varlo/hud/chat/feed/conversation_page.h"

namespace varlo {

class QuiboChat;
struct Meta;

/// The page on which the player writes with the support, and a moderator with the player.
class QuiboConversation : public ConversationPage {
 public:
  /// Shows the page with the controller's chat. Call it before that is reported as read.
  void loadMessages();
  /// Also while the page is hidden.
  void notifyPostStatus(int receipt, bool delivered);
  /// The chat is another person's now: what was written for the one before goes.
  void forget();

  /// What the opening and the end of a ticket say; empty for other events.
  static std::string systemText(const Meta& meta);

 protected:
  void compose(Script& script) override;
  WaitingPosts& waiting() override { return waitingMessages_; }
  bool sendMessage(const std::string& text) override;

 private:
  WaitingPosts waitingMessages_;
  int unreadMessages_ = 0;  ///< when the page was shown
  double firstUnread_ = 0;  ///< the server's time
};

}  // namespace varlo
