#pragma once

#include "varlo/features/chat/zuv_chat.h"
#include "view/touchable_component.h"

namespace varlo {

class InputField;
class ScrollView;

/// The bar for searching by name.
class FriendSearch : public TouchableComponent {
 public:
  static constexpr int HEIGHT = 68;

  /// Whether a name contains the typed text, ignoring upper and lower case.
  bool matches(const std::string& name) const;
  bool empty() const;
  void clear();
  void enableInput() { touchable(true); }
  void disableInput();

  Event<> CHANGED{"CHANGED"};

 protected:
  void draww() override;

 private:
  void onUpdateInput();

  Ref<InputField> inputText_;
  Ref<DisplayObject> searchIcon_, clearButton_;
};

/// The first page of the chat's window: the search, the row for support, and a row for each chat. Rows exist
/// only between `enableScreen` and `disableScreen`, and only while they are in sight.
class ChatList : public TouchableComponent {
 public:
  void enableScreen();
  /// Removes all rows and clears the search.
  void disableScreen();
  /// Makes the rows again, from the chats as they are now.
  void refresh();
  void scrollToTop();
  /// When on, the list is for choosing a friend for a gift. It has no groups, invitations or unread messages
  /// then.
  void giftPage(bool on);
  bool giftPage() const { return giftPage_; }
  /// Adds the row for support above the list of chats. When this row has been shown or hidden, call
  /// `refresh`, which moves the list.
  void supportRow(const Ref<Component>& row);

  Ref<FriendSearch> friendSearch;

  Event<const Ref<ZuvChat>&> CHOSEN{"CHOSEN"};
  Event<const Ref<ZuvContact>&> RESCUE{"RESCUE"};
  Event<> INVITE{"INVITE"};
  Event<> LOAD_FRIENDS{"LOAD_FRIENDS"};

 protected:
  void draww() override;

 private:
  void onTouch(const TouchEvent& event);
  void addHeader(const ZuvChats& chats);
  bool lists(ZuvChat& chat) const;
  void addRow(const ZuvChatRef& chat, Component& row);
  void reward(const ZuvChatRef& chat, ZuvMember::Flag flag);

  Ref<Component> support_;
  Ref<ScrollView> list_;
  bool active_ = false;
  bool giftPage_ = false;
  bool hintClosed_ = false;
  bool held_ = false;  ///< the player is touching the list
  bool late_ = false;  ///< an update was delayed by the touch, and must be made when the touch ends
};

}  // namespace varlo
