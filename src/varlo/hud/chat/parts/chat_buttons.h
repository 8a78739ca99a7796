#pragma once

#include "varlo/components/plate_button.h"

namespace domain {
class Product;
}

namespace varlo {

/// The button of the chat, in three sizes and four colours.
///
///   addComp(make<GenericButton>(Dictio::upper("send"), GenericButton::COLOR_GREEN), {{CLICK, {this, &Page::send}}});
class GenericButton : public PlateButton {
 public:
  enum Size { SIZE_SMALL, SIZE_MEDIUM, SIZE_LARGE };  ///< sizes: 170 by 58, 244 by 84 and 302 by 104
  enum Color { COLOR_ORANGE, COLOR_GREEN, COLOR_WHITE, COLOR_YELLOW };

  explicit GenericButton(std::string label, Color color = COLOR_ORANGE, Size size = SIZE_SMALL,
                         const char* icon = nullptr);
};

/// The chat's ready-made buttons, one a line: its class, the dictionary key of its label, its colour, the
/// size that it has unless another one is given, and its icon.
#define CHAT_BUTTONS(BUTTON)                                                 \
  BUTTON(SaveChangesButton, "saveChanges", COLOR_GREEN, SIZE_SMALL, nullptr) \
  BUTTON(QuiboZipButton, "quiboZip", COLOR_YELLOW, SIZE_SMALL, nullptr)      \
  BUTTON(IgnoreButton, "ignore", COLOR_ORANGE, SIZE_SMALL, nullptr)          \
  BUTTON(BlockButton, "Block2", COLOR_ORANGE, SIZE_SMALL, nullptr)           \
  BUTTON(SendGiftButton, "buygift", COLOR_YELLOW, SIZE_SMALL, nullptr)       \
  BUTTON(AcceptButton, "Accept", COLOR_GREEN, SIZE_SMALL, nullptr)           \
  BUTTON(UnblockButton, "UNBLOCK", COLOR_YELLOW, SIZE_SMALL, nullptr)        \
  BUTTON(OkZuvButton, "ok", COLOR_GREEN, SIZE_SMALL, nullptr)                \
  BUTTON(AddFriendButton, "addFriend", COLOR_YELLOW, SIZE_SMALL, nullptr)    \
  BUTTON(CreateButton, "create", COLOR_YELLOW, SIZE_SMALL, nullptr)          \
  BUTTON(InviteFriendsButton, "inviteFriends", COLOR_YELLOW, SIZE_LARGE, "top-btn-add2")

#define BUTTON(Class, key, color, usualSize, icon) \
  class Class : public GenericButton {             \
   public:                                         \
    explicit Class(Size size = usualSize);         \
  };
CHAT_BUTTONS(BUTTON)
#undef BUTTON

/// Disables itself after a tap. The owner must enable it again.
class AddButton : public GenericButton {
 public:
  explicit AddButton(Size size = SIZE_SMALL, const std::string& text = "");

 protected:
  void releaseHandler(const Touch* touch) override { ButtonComponent::releaseHandler(touch); }
};

/// Loads the player's friends from the social network.
class InviteFacebookButton : public PlateButton {
 public:
  InviteFacebookButton();
};

/// The button for a gift. It shows the gift's money, and below that the price or how many of these gifts the
/// player has stored.
class GiftFriendButton : public GenericButton {
 public:
  GiftFriendButton() : GenericButton("", COLOR_YELLOW, SIZE_LARGE) {}

  /// Sets which gift the button offers. `spare` is how many of it the player has stored. Throws when the gift
  /// contains no money.
  void setProduct(const Ref<Product>& gift, int spare);

  Ref<Product> product;

 protected:
  Ref<Component> defaultComp() override { return withGift(GenericButton::defaultComp(), 0); }
  Ref<Component> pressedComp() override { return withGift(GenericButton::pressedComp(), 4); }
  Ref<Component> disabledComp() override { return withGift(GenericButton::disabledComp(), 0); }

 private:
  Ref<Component> withGift(Ref<Component> look, int sink) const;

  int spare_ = 0;
};

/// An icon as a button, which may have a text beside it. It moves down during a press. Touches close to the
/// icon count as well.
class IconButton : public TouchableComponent {
 public:
  explicit IconButton(const char* picture, const char* labelKey = nullptr)
      : picture_(picture), labelKey_(labelKey) {}

  static constexpr int MARGIN = 14;
  /// The area of the icon, without the invisible margin around it. The margin only makes the icon easier to
  /// press. It must not count when a page places the button.
  Rectangle localBounds() const override { return shown_; }
  Rectangle boundsIn(const Matrix& matrix) const override { return matrix.bounds(shown_); }

 protected:
  void draww() override;

 private:
  const char* picture_;
  const char* labelKey_;
  Rectangle shown_;
};

struct ZuvCloseButton : IconButton {
  ZuvCloseButton() : IconButton("zuv-back") {}
};
struct NewGroupButton : IconButton {
  NewGroupButton() : IconButton("zuv-group", "newGroup") {}
};
struct ZuvInviteFriendsButton : IconButton {
  ZuvInviteFriendsButton() : IconButton("zuv-invite", "inviteFriend") {}
};
struct SendZuvMessageButton : IconButton {
  SendZuvMessageButton() : IconButton("zuv-send") {}
};
struct EmoticonButton : IconButton {
  EmoticonButton() : IconButton("emoji-icon") {}
};

/// An invisible button over a group's title.
class EditGroupTitleButton : public TouchableComponent {
 protected:
  void draww() override;
};

}  // namespace varlo
