#pragma once

#include "platform/core/singleton.h"
#include "varlo/features/support/quibo_controller.h"

namespace varlo {

class QuiboChatItem;
class QuiboConversation;
class Zuv;

/// Contains the row and the page for support in the chat's window, and updates them from the model. Does
/// nothing while there is no window.
class SupportPages : public QuiboClientServices {
 public:
  static inline Singleton<SupportPages> ME;

  /// Adds the row and the page for support to a new chat window.
  void moveInto(Zuv& window);

  void initQuiboChat(const std::string& subject) override;
  void notifyQuiboChat(const Ref<QuiboChat>& chat) override;
  void notifyQuiboPostStatus(int receipt, bool delivered) override;
  void notifyQuiboMetaMessage(const Ref<QuiboChat>& chat, const Ref<QuiboMetaMessage>& meta) override;
  void notifyQuiboMessage(const Ref<QuiboChat>& chat, const Ref<QuiboMessage>& message) override;
  void notifyQuiboUnreachable() override;

 private:
  void quiboZip();
  void updateRow();
  void fillPage();
  /// Updates the row in the list of chats, and the page with the messages. While the page is hidden, the
  /// messages are not reported as read, because the player has not seen them.
  void refresh();

  Weak<QuiboChatItem> row_;
  Weak<QuiboConversation> page_;
  int shownPlayer_ = 0;  ///< player whose support chat is shown; a moderator changes between several
};

}  // namespace varlo
