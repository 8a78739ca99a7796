#pragma once

#include "varlo/base.h"
#include "view/touchable_component.h"

namespace varlo {

class GroupParticipantsList;
class IconGroupList;
class InputField;
class ZuvUser;

/// The page on which a group is founded: a name, an icon, and two friends or more. What has been filled in stays
/// until the group is made or the player cancels.
class NewGroup : public TouchableComponent {
 public:
  /// The form; the picker closes when it is open.
  void show();
  void hide();
  /// Forgets everything.
  void close();
  void createGroup();
  /// Off while the chat is not available.
  void enableInputText(bool on);

  // For the window and its top bar.
  Event<const std::string&> TITLE{"TITLE"};
  Event<> PICKING{"PICKING"};
  Event<> CLOSED{"CLOSED"};

 protected:
  void draww() override;

 private:
  static constexpr int MAX_NAME = 20;

  void drawMembersRow(int top);
  void openPicker();
  void updateMembers();
  void tellTitle();

  std::vector<Ref<ZuvUser>> members_;
  Ref<Component> groupSubject_;  ///< the form
  Ref<InputField> inputText_;
  Ref<MorveskTextField> membersLabel_;
  Ref<IconGroupList> iconList_;
  Ref<GroupParticipantsList> groupParticipantsList_;
};

}  // namespace varlo
