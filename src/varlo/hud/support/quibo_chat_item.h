#pragma once

#include "varlo/hud/chat/pages/chat_item.h"

namespace varlo {

class QuiboChat;

/// The row above the chat list that stands for the support.
class QuiboChatItem : public ChatRow {
 public:
  static constexpr std::uint32_t COLOR_UNREAD = 0xD81E2A;

  void setInfos(const QuiboChat& chat);

 protected:
  void draww() override;
};

}  // namespace varlo
