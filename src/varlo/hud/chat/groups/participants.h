#pragma once

#include "varlo/features/chat/zuv_chat.h"
#include "view/touchable_component.h"

namespace varlo {

class InputField;
class ScrollView;

/// Somebody in a list of a group's people: his photo and his name. Its list adds the controls.
class GroupParticipantItem : public TouchableComponent {
 public:
  enum ListType { LIST_FRIENDS, LIST_GROUP_MEMBERS, LIST_MESSAGE_INFO };
  static constexpr int ROW_HEIGHT = 85;

  explicit GroupParticipantItem(Ref<ZuvUser> zUser, ListType listType = LIST_FRIENDS)
      : zUser(std::move(zUser)), listType_(listType) {}
  void setAsAdmin();
  /// A picture at the right end that can be tapped. A second one takes the place of the first.
  void showControl(const char* picture, Handler click);

  const Ref<ZuvUser> zUser;
  Callback<> photoTapped;  ///< among the members of a group

 protected:
  void draww() override;

 private:
  ListType listType_;
  Ref<MorveskTextField> name_;
  Ref<Component> control_;
};

/// Lists the player's contacts, to tick those who are to be in a group.
class GroupParticipantsList : public TouchableComponent {
 public:
  static constexpr int MAX_ITEMS = 25, MAX_GROUP_MEMBERS = 30;

  /// Offers those who are not in that group, which may be none. `seatsTaken` count against the limit.
  void show(const ZuvGroup* group, const std::vector<Ref<ZuvUser>>& ticked, int seatsTaken = 0);
  void hide();
  /// In the order of the list.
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
