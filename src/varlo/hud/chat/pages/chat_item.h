#pragma once

#include "varlo/features/chat/zuv_chat.h"
#include "view/touchable_component.h"

namespace varlo {

/// The base of all rows in the chat list: a name, the last message, its time, and the number of unread
/// messages.
class ChatRow : public TouchableComponent {
 public:
  static int rowHeight();
  static int photoSize();

 protected:
  static constexpr int PHOTO_X = 24, TEXT_X = 132, RIGHT = 28;

  void draww() override;
  /// Sets a field's text, cut to one line of this width.
  static void writeLine(MorveskTextField& field, const std::string& text, double width);
  /// Shows the number of unread messages, if it is not 0. Returns the left edge of the badge.
  double showUnread(int total, std::uint32_t color, double right = rightEdge());
  static double rightEdge();
  static double middle() { return rowHeight() / 2.0; }
  static double lowerLine() { return middle() + 19; }

  Ref<MorveskTextField> labelName, phrase, time;

 private:
  Ref<Component> badge_;
};

/// The row of a chat. It is drawn only once: when the chat changes, the list makes a new row.
class ChatItem : public ChatRow {
 public:
  static constexpr std::uint32_t COLOR_UNREAD = 0x0E8A2C;

  /// On the gift page the row has only the name and the picture.
  ChatItem(Ref<ZuvChat> chat, bool giftPage) : zuvChat(std::move(chat)), giftPage_(giftPage) {}

  /// The text for an open invitation. Empty for other chats.
  static std::string invitationLine(ZuvChat& chat);

  const Ref<ZuvChat> zuvChat;
  Handler chosen;
  /// Called when the player taps the amount in a friend's row, to collect a reward or to ask the friend to
  /// return.
  Callback<ZuvMember::Flag> rewarded;

 protected:
  void draww() override;

 private:
  void addPicture();
  // `addReward` and `addStatus` add a reward or icons at the right end of the row's lower line. They return
  // the x at which the room for the text ends.
  double addReward(const ZuvMember& friendMember);
  double addStatus(double right);
  void addPreview(const ZuvMessage& last, double right);
  int unreadMessages() const;
  /// Writes a text into the field for the last message's time, unless the field has a text already. So call
  /// this for a reward first, then for a birthday, and last for the time.
  void label(const std::string& text, std::uint32_t color);

  bool giftPage_;
};

}  // namespace varlo
