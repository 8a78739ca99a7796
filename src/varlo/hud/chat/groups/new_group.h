#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class GroupParticipantsList;
class IconGroupList;
class InputField;
class ZuvUser;

/// The form in which a group is founded: a name, an icon, and two friends or more.
class GroupAddSubject : public TouchableComponent {
 public:
  void show();
  void reset();
  /// Or says what is lacking.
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

/// The page with that form and the picker of its friends. What has been filled in stays until the group is made or
/// the player cancels.
class NewGroup : public TouchableComponent {
 public:
  /// The form; the picker closes when it is open.
  void show();
  void hide();
  /// Forgets everything.
  void close();
  /// Off while the chat is not available.
  void enableInputText(bool on);

  // For the window and its top bar.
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
