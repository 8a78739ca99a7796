#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

/// Headers that can be above the rows of the chat list. Each has one button.
class ListHeader : public TouchableComponent {
 public:
  explicit ListHeader(Handler pressed) : pressed_(std::move(pressed)) {}

 protected:
  Handler pressed_;
};

/// Offers to load the friends from the social network.
class LoadFriendsItem : public ListHeader {
 public:
  LoadFriendsItem(Handler pressed, bool withSun) : ListHeader(std::move(pressed)), withSun_(withSun) {}

 protected:
  void draww() override;

 private:
  bool withSun_;
};

/// A header that offers to invite friends. It is shown when the list of chats is empty.
class InviteFriendsItem : public ListHeader {
 public:
  using ListHeader::ListHeader;

 protected:
  void draww() override;
};

/// Explains how to find friends in the rooms. It has a button to close it.
class InviteDidYouKnow : public ListHeader {
 public:
  using ListHeader::ListHeader;

 protected:
  void draww() override;
};

}  // namespace varlo
