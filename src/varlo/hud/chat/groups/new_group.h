#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class GroupParticipantsList;
class IconGroupList;
class InputField;
class ZuvUser;

/// The form for a new group: a name, an icon, and at least two friends.
class GroupAddSubject : public TouchableComponent {
 public:
  void show();
  void reset();
  /// Creates the group, or tells the player what is missing.
  void createGroup();
  void enableInputText(bool on);
  const std::vector<Ref<ZuvUser>>& members() const { return members_; }
  void updateMembers(std::vector<Ref<ZuvUser>> members);

  Event<const std::string&> TITLE{"TITLE"};
  Event<> PICK{"PICK"};
  Event<> CREATED{"CREATED"};

 protected:
  void draww() override;

 private:
  static constexpr int MAX_NAME = 20;

  void drawMembersRow(int top);
  void tellTitle();

  std::vector<Ref<ZuvUser>> members_;
  Ref<InputField> inputText_;
  Ref<MorveskTextField> membersLabel_;
  Ref<IconGroupList> iconList_;
};

/// The page for creating a group, with a form and the list of friends. What the player has entered is kept
/// until the group has been created or the player cancels.
class NewGroup : public TouchableComponent {
 public:
  /// Shows the form, and closes the list of friends.
  void show();
  void hide();
  /// Clears the form and leads back to the list of chats.
  void close();
  /// Enables or disables the input for the group's name. It is disabled while the chat is not available.
  void enableInputText(bool on);

  // These events tell the chat's window what to show: after `PICKING` the top bar for choosing friends, after
  // `CLOSED` the list of chats.
  Event<> PICKING{"PICKING"};
  Event<> CLOSED{"CLOSED"};
  Ref<GroupAddSubject> groupSubject;

 protected:
  void draww() override;

 private:
  void openPicker();

  Ref<GroupParticipantsList> groupParticipantsList_;
};

}  // namespace varlo
