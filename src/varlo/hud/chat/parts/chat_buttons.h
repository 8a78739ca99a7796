#pragma once

#include "varlo/components/plate_button.h"

namespace domain {
class Product;
}

namespace varlo {

/// The chat's button, in three sizes and four colours.
///
///   addComp(make<GenericButton>(Dictio::upper("send"), GenericButton::COLOR_GREEN), {{CLICK, {this, &Page::send}}});
class GenericButton : public PlateButton {
 public:
  enum Size { SIZE_SMALL, SIZE_MEDIUM, SIZE_LARGE };  ///< 170 by 58, 244 by 84, 302 by 104
  enum Color { COLOR_ORANGE, COLOR_GREEN, COLOR_WHITE, COLOR_YELLOW };

  explicit GenericButton(std::string label, Color color = COLOR_ORANGE, Size size = SIZE_SMALL,
                         const char* icon = nullptr);
};

/// Those with a fixed role: the class, the key of its label, its colour, its usual size and its icon.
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

/// Takes one tap, until its owner enables it again.
class AddButton : public GenericButton {
 public:
  explicit AddButton(Size size = SIZE_SMALL, const std::string& text = "");

 protected:
  void releaseHandler(const Touch* touch) override { ButtonComponent::releaseHandler(touch); }
};

/// Asks the social network for the player's friends.
class InviteFacebookButton : public PlateButton {
 public:
  InviteFacebookButton();
};

/// A gift: its money, and below it its price or how many of it the player has spare.
class GiftFriendButton : public GenericButton {
 public:
  GiftFriendButton() : GenericButton("", COLOR_YELLOW, SIZE_LARGE) {}

  /// Throws for a product without money.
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

/// A sign without a plate, perhaps with a few light words beside it. It dips under the finger, and takes touches
/// a little beyond its edge.
class SignButton : public TouchableComponent {
 public:
  explicit SignButton(const char* picture, const char* labelKey = nullptr)
      : picture_(picture), labelKey_(labelKey) {}

  static constexpr int MARGIN = 14;
  /// Without its margin, so that it is placed by what shows.
  Rectangle localBounds() const override { return shown_; }
  Rectangle boundsIn(const Matrix& matrix) const override { return matrix.bounds(shown_); }

 protected:
  void draww() override;

 private:
  const char* picture_;
  const char* labelKey_;
  Rectangle shown_;
};

struct ZuvCloseButton : SignButton {
  ZuvCloseButton() : SignButton("zuv-back") {}
};
struct NewGroupButton : SignButton {
  NewGroupButton() : SignButton("zuv-group", "newGroup") {}
};
struct ZuvInviteFriendsButton : SignButton {
  ZuvInviteFriendsButton() : SignButton("zuv-invite", "inviteFriend") {}
};
struct SendZuvMessageButton : SignButton {
  SendZuvMessageButton() : SignButton("zuv-send") {}
};
struct EmoticonButton : SignButton {
  EmoticonButton() : SignButton("emoji-icon") {}
};

/// Takes the touches on a group's title.
class EditGroupTitleButton : public TouchableComponent {
 protected:
  void draww() override;
};

}  // namespace varlo
