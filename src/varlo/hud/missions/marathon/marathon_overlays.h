#pragma once

#include "varlo/features/missions/mission_messages.h"
#include "varlo/hud/missions/marathon/marathon_page.h"

namespace varlo {

class IconGroupList;
class InputField;
class ScrollView;

/// The choice of the team's icon. It begins on the present one, or on any.
class IconGroupComp : public MarathonPage {
 public:
  IconGroupComp() : MarathonPage("marathonteamprofile") {}

  /// It has closed by then.
  Event<int> CHOSEN{"CHOSEN"};
  void show();

 protected:
  void draww() override;

 private:
  Ref<IconGroupList> iconList_;
};

/// The teams that have invited the player. He can join one.
class MarathonInvites : public MarathonPage {
 public:
  MarathonInvites() : MarathonPage("marathoninvites") {}
  Event<> ACCEPTED{"ACCEPTED"};
  void updateList(const Ref<MarathonTeamInvites>& invites);

 protected:
  void draww() override;

 private:
  void fillRow(const Ref<MarathonTeam>& team, Component& row);

  Ref<ScrollView> list_;
  Ref<MorveskTextField> none_;
};

/// The friends whom the player may invite: his contacts who are VIP players. An invitation closes the page.
class MissionsFriendsScreen : public MarathonPage {
 public:
  static constexpr std::size_t MAX_ITEMS = 25;  ///< the search brings the others in

  MissionsFriendsScreen() : MarathonPage("addFriend") {}

  /// Empty, until the server has said who they are.
  void show();
  void updateFriendsList(std::vector<Ref<ZuvUser>> friends, Ref<MarathonBusyFriends> busyFriends);

 protected:
  void draww() override;

 private:
  std::vector<Ref<ZuvUser>> listed() const;
  void createList();
  void fillRow(const Ref<ZuvUser>& user, Component& row);

  std::vector<Ref<ZuvUser>> friends_;
  Ref<MarathonBusyFriends> busyFriends_;
  Ref<InputField> search_;
  Ref<ScrollView> list_;
  Ref<MorveskTextField> none_;
};

}  // namespace varlo
