#pragma once

#include "varlo/features/missions/mission_messages.h"
#include "varlo/hud/missions/marathon/marathon_page.h"

namespace varlo {

class IconGroupList;
class InputField;
class ScrollView;

/// The page for choosing the team's icon. It begins with the current icon, or a random one.
class IconGroupComp : public MarathonPage {
 public:
  IconGroupComp() : MarathonPage("marathonteamprofile") {}

  /// Dispatched with the number of the chosen icon, after the page has closed.
  Event<int> CHOSEN{"CHOSEN"};
  void show();

 protected:
  void draww() override;

 private:
  Ref<IconGroupList> iconList_;
};

/// The page with the teams that have invited the player.
class MarathonInvites : public MarathonPage {
 public:
  MarathonInvites() : MarathonPage("marathoninvites") {}
  void updateList(const Ref<MarathonTeamInvites>& invites);

 protected:
  void draww() override;

 private:
  void fillRow(const Ref<MarathonTeam>& team, Component& row);

  Ref<ScrollView> list_;
  Ref<MorveskTextField> none_;
};

/// The page for inviting friends to the team. It lists contacts who are VIP players, and closes after an
/// invitation.
class MissionsFriendsScreen : public MarathonPage {
 public:
  MissionsFriendsScreen() : MarathonPage("addFriend") {}

  /// Opens the page. The list is empty until the server has answered.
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
