#pragma once

#include "varlo/features/chat/zuv_chat.h"
#include "view/touchable_component.h"

namespace varlo {

class GroupParticipantsList;
class IconGroupList;
class ScrollView;

/// The members of a group. Its admin removes them and lets them back in; whoever is in it adds his own contacts.
class GroupMembers : public TouchableComponent {
 public:
  void update(const ZuvChatRef& group, const ZuvUser* without = nullptr);
  void clear();
  int rows() const { return rows_; }

  Event<> ADD_FRIEND{"ADD_FRIEND"};
  Event<const Ref<ZuvUser>&> PROFILE{"PROFILE"};  ///< a tap on a photo

 protected:
  void draww() override;

 private:
  void addRow(const Ref<ZuvMember>& member, bool asAdmin);
  void removeMember(const Ref<ZuvUser>& user);
  void rejoinMember(const Ref<ZuvUser>& user);

  ZuvChatRef zuvGroup_;
  Ref<ScrollView> list_;
  int rows_ = 0;
  Ref<TouchableComponent> addFriend_;
};

/// A group's page: its members, the picker for more, and for its admin the editor of name and icon. What is
/// changed shows when the server tells of it.
class EditGroup : public TouchableComponent {
 public:
  /// The members; picker and icon editor close.
  void show(const ZuvChatRef& group);
  void hide();
  /// Opens the icon editor. The name is typed in the top bar.
  void editInfo();
  /// Sends what the picker or the editor holds. False, with the editor still open, for an empty name.
  bool saveChanges(const std::string& name);
  /// His row goes at once; it comes back as that of a removed member.
  void updateAfterRemoveMember(const Ref<ZuvUser>& user) { groupMembers->update(zuvGroup_, user.get()); }

  Event<> PICKING{"PICKING"};  ///< for the top bar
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
