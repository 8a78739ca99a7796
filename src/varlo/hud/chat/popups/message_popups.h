#pragma once

#include "domain/navigation/carry.h"
#include "varlo/features/chat/zuv_chat.h"
#include "varlo/hud/chat/popups/popup_zuv_bg.h"

namespace varlo {

class InputField;
struct InputSlot;

/// A popup in which a message is typed, with the button that sends it. That is on while the text can be sent.
class PopupZuvMessage : public PopupZuvBg {
 protected:
  using PopupZuvBg::PopupZuvBg;
  /// The box begins at `top`, the button stands below it.
  void addMessage(const InputSlot& slot, const std::string& prefilled, const std::string& buttonKey, int top);
  virtual void send(const std::string& text) = 0;

  Ref<InputField> field;
  Ref<PlateButton> button;

 private:
  bool sendable() const;
};

/// Asks a player to become a contact.
class PopupInviteZuv : public PopupZuvMessage {
 public:
  explicit PopupInviteZuv(const Carry& carry);

 protected:
  void draww() override;
  void send(const std::string& text) override;

 private:
  Ref<UserInfo> player_;  ///< null for who is known in the chat alone
  Ref<ZuvUser> target_;
};

/// Calls back a friend who has stopped playing.
class PopupRescueFriend : public PopupZuvMessage {
 public:
  explicit PopupRescueFriend(const Ref<ZuvContact>& contact)
      : PopupZuvMessage(REGULAR), contact_(contact), friend_(contact->friendMember()->zuser) {}

 protected:
  void draww() override;
  void send(const std::string& text) override;

 private:
  ZuvChatRef contact_;
  Ref<ZuvUser> friend_;
};

/// Follows a rescue: he may not look into the game, so the call can be shared elsewhere too.
class PopupGenericInvite : public PopupZuvBg {
 public:
  explicit PopupGenericInvite(std::string sent) : PopupZuvBg(BIG), sent_(std::move(sent)) {}

 protected:
  void draww() override;

 private:
  void drawSharing();
  void drawLink();
  void callFriends();

  std::string sent_;
};

/// Posts a message in a festive frame into the conversation that is open.
class PopupSendSpecialMessage : public PopupZuvMessage {
 public:
  PopupSendSpecialMessage(int action, std::string frame)
      : PopupZuvMessage(BIG), action_(action), frame_(std::move(frame)) {}

 protected:
  void draww() override;
  void send(const std::string& text) override;

 private:
  int action_;
  std::string frame_;
};

}  // namespace varlo
