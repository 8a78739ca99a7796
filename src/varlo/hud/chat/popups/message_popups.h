#pragma once

#include "domain/navigation/carry.h"
#include "varlo/features/chat/zuv_chat.h"
#include "varlo/hud/chat/popups/popup_zuv_bg.h"

namespace varlo {

class InputField;
struct InputSlot;

/// The base of popups for typing a message. The button is enabled while the text can be sent.
class PopupZuvMessage : public PopupZuvBg {
 protected:
  using PopupZuvBg::PopupZuvBg;
  /// Adds the input at `top`, and the button below it.
  void addMessage(const InputSlot& slot, const std::string& prefilled, const std::string& buttonKey, int top);
  virtual void send(const std::string& text) = 0;

  Ref<InputField> field;
  Ref<PlateButton> button;

 private:
  bool sendable() const;
};

/// Invites a player to become a contact.
class PopupInviteZuv : public PopupZuvMessage {
 public:
  explicit PopupInviteZuv(const Carry& carry);

 protected:
  void draww() override;
  void send(const std::string& text) override;

 private:
  Ref<UserInfo> player_;  ///< the player to add as a contact; null when only his chat profile is known
  Ref<ZuvUser> target_;
};

/// Asks a friend who has stopped playing to return.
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

/// Opens after the player has asked a friend to return. Perhaps the friend never looks into the game, so the
/// message can also be shared with other apps.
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

/// Lets the player write a message that the chat shows with a decorative frame.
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
