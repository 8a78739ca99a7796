#pragma once

#include "varlo/hud/chat/pages/chat_item.h"

namespace varlo {

class QuiboAbstractMessage;
class QuiboChat;
struct Meta;

/// The row for support above the list of chats.
class QuiboChatItem : public ChatRow {
 public:
  static constexpr std::uint32_t COLOR_UNREAD = 0xD81E2A;

  void setInfos(const QuiboChat& chat);

 protected:
  void draww() override;

 private:
  static std::string previewOf(const QuiboChat& chat, const QuiboAbstractMessage& message);
  static std::string textOf(const Meta& event);

  /// text that the row shows instead of the last message, for example at the end of a ticket
  Ref<MorveskTextField> event_;
};

}  // namespace varlo
