#pragma once

#include "varlo/features/chat/zuv_chat.h"
#include "view/touchable_component.h"

namespace varlo {

class GroupParticipantsList;
class IconGroupList;
class ScrollView;

/// The list of a group's members. The admin can remove members, and can take removed ones back. Every member
/// can add contacts of their own to the group.
class GroupMembers : public TouchableComponent {
 public:
  void update(const ZuvChatRef& group, const ZuvUser* without = nullptr);
  void clear();

  Event<> ADD_FRIEND{"ADD_FRIEND"};
  Event<const Ref<ZuvUser>&> PROFILE{"PROFILE"};  ///< the player has tapped a member's photo

 protected:
  void draww() override;

 private:
  void addRow(const Ref<ZuvMember>& member, bool asAdmin);
  void removeMember(const Ref<ZuvUser>& user);
  void rejoinMember(const Ref<ZuvUser>& user);

  ZuvChatRef zuvGroup_;
  Ref<ScrollView> list_;
  Ref<TouchableComponent> addFriend_;
};

/// The page of a group: members, a list for adding more, and for the admin the editor for name and icon.
/// Changes appear when the server has confirmed them.
class EditGroup : public TouchableComponent {
 public:
  /// Shows the group's members. Closes the editor for the icon and the list for adding members.
  void show(const ZuvChatRef& group);
  void hide();
  /// Opens the editor for the icon. The name is edited in the top bar.
  void editInfo();
  /// Saves the group's new name and icon, or adds the chosen members. Without a name that can be read, tells
  /// the player so and returns false; the editor then stays open.
  bool saveChanges(const std::string& name);
  /// Hides a member whom the admin has just removed from the group. After the server's answer the list shows
  /// this member again, now with a button for taking the member back.
  void updateAfterRemoveMember(const Ref<ZuvUser>& user) { groupMembers->update(zuvGroup_, user.get()); }

  Event<> PICKING{"PICKING"};  ///< the list for adding members has been opened, so the top bar must change
  Ref<GroupMembers> groupMembers;

 protected:
  void draww() override;

 private:
  void drawIconEditor();
  void openPicker();

  ZuvChatRef zuvGroup_;
  Ref<GroupParticipantsList> groupParticipantsList_;
  Ref<Component> iconEditor_;
  Ref<IconGroupList> iconList_;
};

}  // namespace varlo
