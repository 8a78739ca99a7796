#pragma once

#include <set>

#include "domain/shared_numbers.h"
#include "varlo/base.h"
#include "varlo/features/chat/zuv_chat.h"
#include "view/touchable_component.h"

namespace varlo {

class InputField;
class ScrollView;

/// A row with a user's photo and name. The list that contains the row adds a control, such as the button for
/// removing a member.
class GroupParticipantItem : public TouchableComponent {
 public:
  enum ListType { LIST_FRIENDS, LIST_GROUP_MEMBERS, LIST_MESSAGE_INFO };
  static constexpr int ROW_HEIGHT = 85;

  explicit GroupParticipantItem(Ref<ZuvUser> zUser, ListType listType = LIST_FRIENDS)
      : zUser(std::move(zUser)), listType_(listType) {}
  void setAsAdmin();
  /// Adds a picture at the right end of the row, or replaces the one that is there. `click` is called for a
  /// tap on it.
  void showControl(const char* picture, Handler click);

  const Ref<ZuvUser> zUser;
  Callback<> photoTapped;  ///< called for a tap on a member's photo; only in the list of a group's members

 protected:
  void draww() override;

 private:
  ListType listType_;
  Ref<MorveskTextField> name_;
  Ref<Component> control_;
};

/// A list of the player's contacts to choose the members of a group.
class GroupParticipantsList : public TouchableComponent {
 public:
  static constexpr int MAX_GROUP_MEMBERS = shared::MOST_OTHERS_IN_GROUP;

  /// Shows the contacts who can be added to a group. `group` is null for a new one. `seatsTaken` is how many
  /// members it has already, because their number is limited.
  void show(const ZuvGroup* group, const std::vector<Ref<ZuvUser>>& ticked, int seatsTaken = 0);
  void hide();
  /// The chosen contacts, in the order of the list.
  std::vector<Ref<ZuvUser>> selection() const;
  void editable(bool on);

  Event<> TICKED{"TICKED"};

 protected:
  void draww() override;

 private:
  void createList();
  void showTick(GroupParticipantItem& row);
  void toggle(GroupParticipantItem& row);

  std::vector<Ref<ZuvUser>> friendsList_;
  std::set<std::string> selectedIds_;
  int seatsTaken_ = 0;
  Ref<InputField> search_;
  Ref<ScrollView> rows_;
};

}  // namespace varlo
