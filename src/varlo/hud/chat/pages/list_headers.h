#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// What may stand above the rows of the chat list. Each has one thing to press.
class ListHeader : public TouchableComponent {
 public:
  explicit ListHeader(Handler pressed) : pressed_(std::move(pressed)) {}

 protected:
  Handler pressed_;
};

/// Asks for the player's friends in the social network.
class LoadFriendsItem : public ListHeader {
 public:
  LoadFriendsItem(Handler pressed, bool withSun) : ListHeader(std::move(pressed)), withSun_(withSun) {}

 protected:
  void draww() override;

 private:
  bool withSun_;
};

/// Fills an empty list.
class InviteFriendsItem : public ListHeader {
 public:
  using ListHeader::ListHeader;

 protected:
  void draww() override;
};

/// Tells how friends are made in the rooms, until it is closed.
class InviteDidYouKnow : public ListHeader {
 public:
  using ListHeader::ListHeader;

 protected:
  void draww() override;
};

}  // namespace varlo
