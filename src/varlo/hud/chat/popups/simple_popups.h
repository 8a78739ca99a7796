#pragma once

#include "varlo/features/chat/zuv_chat.h"
#include "varlo/hud/chat/popups/popup_zuv_bg.h"

namespace domain {
class Product;
}

namespace varlo {

/// A text with an OK button.
class PopupZuvText : public PopupZuvBg {
 public:
  explicit PopupZuvText(std::string message) : PopupZuvBg(SMAILL), message_(std::move(message)) {}

 protected:
  void draww() override;
  virtual void accept() { closePopup(); }

 private:
  std::string message_;
};

/// Asks for confirmation: before blocking or removing a friend, muting or clearing a chat, and leaving or
/// joining a group.
class PopupZuvSimpleAction : public PopupZuvText {
 public:
  PopupZuvSimpleAction(int type, const Ref<ZuvChat>& zuvChat, Ref<ZuvUser> zUser);

 protected:
  void accept() override;

 private:
  static std::string question(int type, const ZuvChat& chat, const ZuvUser* user);

  int type_;
  ZuvChatRef zuvChat_;
  Ref<ZuvUser> zuvUser_;
};

/// The popup with the gifts that can be sent to a friend. It stays open while a gift is bought.
class PopupGiftZuv : public PopupZuvBg {
 public:
  explicit PopupGiftZuv(const Ref<ZuvContact>& contact) : PopupZuvBg(BIG), zuvChat_(contact) {}

 protected:
  void draww() override;

 private:
  void give(const Ref<Product>& product, bool paid);

  ZuvChatRef zuvChat_;
};

/// Explains what both players get when an invited friend joins.
class PopupInviteAlert : public PopupZuvBg {
 public:
  PopupInviteAlert() : PopupZuvBg(REGULAR) {}

 protected:
  void draww() override;
};

}  // namespace varlo
