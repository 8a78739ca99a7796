#pragma once

#include "varlo/features/chat/zuv_chat.h"
#include "view/touchable_component.h"

namespace varlo {

class InputField;
class ScrollView;

/// The bar in which the player looks for a name.
class FriendSearch : public TouchableComponent {
 public:
  static constexpr int HEIGHT = 68;

  /// Whether a name holds what has been typed, in any case of letters.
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

/// The first page of the chat window: the search, the row of the support, and a row for each chat. It has rows only
/// between `enableScreen` and `disableScreen`, and only for what is in sight.
class ChatList : public TouchableComponent {
 public:
  void enableScreen();
  /// Also empties the search.
  void disableScreen();
  /// Shows the chats as the model has them now.
  void refresh();
  /// There a friend is chosen for a gift: no groups, no invitations, no news.
  void giftPage(bool on);
  /// Stands above the list while it is visible, but not on the gift page. `refresh` when that has changed.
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
  bool held_ = false;  ///< by a finger
  bool late_ = false;  ///< there was news meanwhile
};

}  // namespace varlo
