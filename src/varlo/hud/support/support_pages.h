#pragma once

#include "platform/core/one.h"
#include "varlo/features/support/quibo_controller.h"

namespace varlo {

class QuiboChatItem;
class QuiboConversation;
class Zuv;

/// The support's row and page in the chat window, and what the model tells them. Without a window that is dropped.
class SupportPages : public QuiboClientServices {
 public:
  static inline One<SupportPages> ME;

  /// For each new window.
  void moveInto(Zuv& window);

  void initQuiboChat(const std::string& subject) override;
  void notifyQuiboChat(const Ref<QuiboChat>& chat) override;
  void notifyQuiboPostStatus(int receipt, bool delivered) override;
  void notifyQuiboMetaMessage(const Ref<QuiboChat>& chat, const Ref<QuiboMetaMessage>& meta) override;
  void notifyQuiboMessage(const Ref<QuiboChat>& chat, const Ref<QuiboMessage>& message) override;
  void notifyQuiboUnreachable() override;

 private:
  void showFeedQuibo();
  void quiboZip();
  void updateRow();
  /// Shows the chat as it is now. Only what the player sees is reported as read.
  void refresh();
  void markNews();

  Weak<QuiboChatItem> row_;
  Weak<QuiboConversation> page_;
  int shownPlayer_ = 0;  ///< whose chat it is; a moderator's changes
};

}  // namespace varlo
