#pragma once

#include <array>

#include "varlo/features/missions/mission_messages.h"
#include "view/touchable_component.h"

namespace varlo {

class GroupIcon;
class InputField;
class MissionVip;
class PlateButton;

/// The input for the team's name. OK is visible while there is a new name.
class MarathonInputTeam : public Component {
 public:
  Event<const std::string&> ACCEPTED{"ACCEPTED"};

  /// Clears the input and gives it the focus.
  void createTeam();
  /// Shows the team's name, unless the player is typing.
  void setupForTeam(const std::string& name);

 protected:
  void draww() override;

 private:
  void onUpdateInput();
  void acceptChange();

  Ref<InputField> input_;
  Ref<PlateButton> accept_;
  /// the team's name as last shown or confirmed; OK is hidden while the input contains the same name
  std::string given_;
};

/// A place in the player's team: a member's photo, or a button for adding a friend.
class MarathonUser : public Component {
 public:
  static constexpr int STEP = 98;

  Event<> ADD{"ADD"};

  void reset();
  /// With `removable` there is a button for leaving or for removing the member.
  void setUser(const Ref<ZuvUser>& user, bool invited, bool removable);

 protected:
  void draww() override { reset(); }

 private:
  void onExit();

  Ref<ZuvUser> user_;
  bool sendingRequest_ = false;  ///< true while a request to leave or to remove the member is under way
};

/// Three places for the team: one for the player, and two for others. If there are fewer than two other
/// members, invited players get the free places.
class MarathonsGroup : public Component {
 public:
  static constexpr std::size_t SLOTS = 3;

  Event<> ADD{"ADD"};

  void update(const MarathonTeam& team);
  /// The users to show.
  static std::vector<Ref<ZuvUser>> shown(const MarathonTeam& team);
  /// Leaves the team and its chat.
  static void leave();

 protected:
  void draww() override;

 private:
  std::array<Ref<MarathonUser>, SLOTS> marathonUsers_;
};

/// The bar at the bottom of the marathon's screen: the player's team, or buttons for founding or joining one.
class MarathonsComp : public TouchableComponent {
 public:
  // These events ask the marathon's screen to open one of its pages.
  Event<> CHECK_INVITES{"CHECK_INVITES"};
  Event<> ADD_FRIEND{"ADD_FRIEND"};
  Event<> CHOOSE_ICON{"CHOOSE_ICON"};

  void updateMyMarathonTeam(const Ref<MarathonTeam>& team);
  void updateMyMarathonTeamInvites(const Ref<MarathonTeamInvites>& invites);
  /// Hides the button that opens the list of invitations, while this list is open.
  void invitesShow(bool on);
  /// The name that the player has typed in last for his team. A new team gets this name.
  const std::string& currentTeamName() const { return currentTeamName_; }
  /// Opens the team's chat, if it has been loaded.
  static void openChat();

 protected:
  void draww() override;

 private:
  /// Whether teams are locked. Only players who are or were VIP players can use them.
  static bool locked();
  void arrange();
  void onCreate();
  void onName(const std::string& name);

  Ref<MarathonTeam> currentTeam_;
  std::string currentTeamName_;
  bool naming_ = false;  ///< whether the player is naming a new team
  bool invited_ = false;
  bool invitesShow_ = false;

  Ref<GroupIcon> icon_;
  Ref<MarathonInputTeam> input_;
  Ref<MarathonsGroup> group_;
  Ref<PlateButton> create_;
  Ref<PlateButton> checkInvites_;
  Ref<MissionVip> vipLock_;
  Ref<MorveskTextField> hint_;
};

}  // namespace varlo
