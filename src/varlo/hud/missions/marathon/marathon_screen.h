#pragma once

#include "domain/navigation/screen_controller.h"
#include "varlo/features/missions/mission_services.h"
#include "view/touchable_component.h"

namespace varlo {

class IconGroupComp;
class MarathonInvites;
class MarathonsComp;
class MarathonsFullComp;
class MissionsFriendsScreen;

/// The marathon's screen: tasks, ranking, the player's team at the bottom, and three pages that open over
/// them. It shows the controller's data and is informed about changes.
class MarathonScreen : public TouchableComponent {
 public:
  static inline Weak<MarathonScreen> ME;  ///< the marathon's screen, or null while it is closed

  /// With `openInvites`, the invitations open once by themselves, if there is a marathon that has not ended.
  explicit MarathonScreen(bool openInvites) : openInvites_(openInvites) { singleton(ME, this); }

  void updateMarathonDetails(const Ref<Marathon>& marathon);
  void updateMyMarathonTeam(const Ref<MarathonTeam>& team);
  void updateMyMarathonTeamInvites(const Ref<MarathonTeamInvites>& invites);
  void updateFriendsList(const std::vector<Ref<ZuvUser>>& friends,
                         const Ref<MarathonBusyFriends>& busyFriends);

  void dispose() override;

 protected:
  void draww() override;

 private:
  void onIconChosen(int icon);
  /// Closes the front-most page, or the screen if there is none.
  void onBack();

  void showInvites(bool on);

  bool openInvites_;
  Ref<MarathonsFullComp> marathonsFull_;
  Ref<MarathonInvites> marathonInvites_;
  Ref<MarathonsComp> marathonsBottom_;
  Ref<MissionsFriendsScreen> missionsFriends_;
  Ref<IconGroupComp> iconGroup_;
};

/// Opens and closes the marathon's screen. Carry: true when other teams have invited the player. The
/// invitations then open at once.
class MarathonScreenController : public DynamicScreenController {
 public:
  void start(const Value::List& carry) override;

 protected:
  Ref<DisplayObject> createComp(const Value::List& carry) override;
};

}  // namespace varlo
