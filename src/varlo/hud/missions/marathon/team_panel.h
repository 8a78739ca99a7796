#pragma once

#include <array>

#include "varlo/features/missions/mission_messages.h"
#include "view/touchable_component.h"

namespace varlo {

class GroupIcon;
class InputField;
class MissionVip;
class PlateButton;

/// Where the player types his team's name. OK shows while there is a name that he has not given yet.
class MarathonInputTeam : public Component {
 public:
  Event<const std::string&> ACCEPTED{"ACCEPTED"};

  /// Empty, and ready for the keyboard.
  void createTeam();
  /// Shows the team's name, unless the player is just writing another.
  void setupForTeam(const std::string& name);

 protected:
  void draww() override;

 private:
  void onUpdateInput();
  void acceptChange();

  Ref<InputField> input_;
  Ref<PlateButton> accept_;
  std::string given_;  ///< the name as it was last shown or accepted
};

/// One place of the player's team: somebody's photo, or a button that adds a friend.
class MarathonUser : public Component {
 public:
  static constexpr int STEP = 98;

  Event<> ADD{"ADD"};

  void reset();
  /// `removable`: it has the button with which he leaves, or is sent away.
  void setUser(const Ref<ZuvUser>& user, bool invited, bool removable);

 protected:
  void draww() override { reset(); }

 private:
  void onExit();

  Ref<ZuvUser> user_;
  bool sendingRequest_ = false;  ///< until the team comes anew
};

/// The player and the first two others of his team, members before invitees.
class MarathonsGroup : public Component {
 public:
  static constexpr std::size_t SLOTS = 3;

  Event<> ADD{"ADD"};

  void update(const MarathonTeam& team);
  /// Who has a slot.
  static std::vector<Ref<ZuvUser>> shown(const MarathonTeam& team);
  /// The player leaves his team and its chat.
  static void leave();

 protected:
  void draww() override;

 private:
  std::array<Ref<MarathonUser>, SLOTS> marathonUsers_;
};

/// The bar at the foot of the marathon's screen: the player's team, or the ways to one.
class MarathonsComp : public TouchableComponent {
 public:
  // The pages that it asks its screen for.
  Event<> CHECK_INVITES{"CHECK_INVITES"};
  Event<> ADD_FRIEND{"ADD_FRIEND"};
  Event<> CHOOSE_ICON{"CHOOSE_ICON"};

  void updateMyMarathonTeam(const Ref<MarathonTeam>& team);
  void updateMyMarathonTeamInvites(const Ref<MarathonTeamInvites>& invites);
  /// The button that opens the invitations is not there while they show. They may open by themselves, and a press at
  /// that moment would close them again.
  void invitesShow(bool on);
  /// The one that was last accepted.
  const std::string& currentTeamName() const { return currentTeamName_; }
  /// That of the player's team, when the chat knows it.
  static void openChat();

 protected:
  void draww() override;

 private:
  /// Teams are for who is or was a VIP player.
  static bool locked();
  void arrange();
  void onCreate();
  void onName(const std::string& name);

  Ref<MarathonTeam> currentTeam_;
  std::string currentTeamName_;
  bool naming_ = false;  ///< a new team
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
