#pragma once

#include "varlo/features/chat/zuv_chat.h"
#include "view/touchable_component.h"

namespace varlo {

/// What every row of the chat list has: a name, a line of the last message, its time, and how much is unread.
class ChatRow : public TouchableComponent {
 public:
  static int rowHeight();
  static int photoSize();

 protected:
  static constexpr int PHOTO_X = 24, TEXT_X = 132, RIGHT = 28;

  void draww() override;
  /// Cuts what is too long for that width, or has more lines.
  static void writeLine(MorveskTextField& field, const std::string& text, double width);
  /// Nothing for 0. Answers the left edge of what stands there.
  double showUnread(int total, std::uint32_t color, double right = rightEdge());
  static double rightEdge();
  static double middle() { return rowHeight() / 2.0; }
  static double lowerLine() { return middle() + 19; }

  Ref<MorveskTextField> labelName, phrase, time;

 private:
  Ref<Component> badge_;
};

/// The row of one chat. It shows the chat as it is when it is drawn.
class ChatItem : public ChatRow {
 public:
  static constexpr std::uint32_t COLOR_UNREAD = 0x0E8A2C;

  /// On the gift page it is only a name and a picture.
  ChatItem(Ref<ZuvChat> chat, bool giftPage) : zuvChat(std::move(chat)), giftPage_(giftPage) {}

  /// Says that it is only an invitation so far; empty for other chats.
  static std::string invitationLine(ZuvChat& chat);

  const Ref<ZuvChat> zuvChat;
  Handler chosen;
  /// A tap on the reward of a friend: what is to be done for him, or to be claimed.
  Callback<ZuvMember::Flag> rewarded;

 protected:
  void draww() override;

 private:
  void addPicture();
  // These two fill the lower line from the right, and answer how much of it is left.
  double addReward(const ZuvMember& friendMember);
  double addStatus(double right);
  void addPreview(const ZuvMessage& last, double right);
  int unreadMessages() const;
  /// In the place of the time; the first one stays.
  void label(const std::string& text, std::uint32_t color);

  bool giftPage_;
};

}  // namespace varlo
