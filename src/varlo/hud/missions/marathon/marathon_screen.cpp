/*
 * Joins the marathon's main panel, the team bar and three pages into one screen and passes the
 * controller's data on to them. Events of the bar open the pages, and a chosen icon comes back
 * here to create or edit the team. The screen's controller draws the screen before returning it,
 * so the update methods can rely on the children.
 */
#include "varlo/hud/missions/marathon/marathon_screen.h"

#include "domain/context/context.h"
#include "domain/navigation/carry.h"
#include "domain/navigation/navigation_services.h"
#include "varlo/components/buttons.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/hud/base/hud_layout.h"
#include "varlo/hud/missions/marathon/marathon_overlays.h"
#include "varlo/hud/missions/marathon/ranking_panel.h"
#include "varlo/hud/missions/marathon/team_panel.h"

namespace varlo {

void MarathonScreen::draww() {
  // The body is centred, so wider screens get equal margins: a width of 1024 puts it at 128.
  auto body = addComp({{X, (HudLayout::width() - MarathonPage::WIDTH) / 2}});
  marathonsFull_ = body->addComp<MarathonsFullComp>();
  marathonInvites_ = body->addComp<MarathonInvites>({{VISIBLE, false}});
  // The order of adding is the order of depth: the bar lies over the invitations, and the friends
  // and icons lie over the bar.
  marathonsBottom_ = body->addComp<MarathonsComp>({{Y, MarathonPage::TEAM_BAR}});
  missionsFriends_ = body->addComp<MissionsFriendsScreen>({{VISIBLE, false}});
  iconGroup_ = body->addComp<IconGroupComp>({{VISIBLE, false}});
  addComp(make<SecondaryScreenBackButton>(false), {{NAME, "back"}, {X, 12}, {Y, 120}})
      ->RELEASE.listen({this, &MarathonScreen::onBack});
  scale(VarloStatics::SCALE_MIRSOLEN());

  marathonsBottom_->CHECK_INVITES.listen({this, [this] { showInvites(true); }});
  marathonsBottom_->ADD_FRIEND.listen({this, [this] { missionsFriends_->show(); }});
  marathonsBottom_->CHOOSE_ICON.listen({this, [this] { iconGroup_->show(); }});
  iconGroup_->CHOSEN.listen({this, &MarathonScreen::onIconChosen});

  const auto& controller = *MarathonController::ME;
  // Shows what the controller already holds. The marathon comes last, because its update may open
  // the invitations, and the team's update would close them again.
  updateMyMarathonTeam(controller.myTeam());
  updateMyMarathonTeamInvites(controller.myInvites());
  updateMarathonDetails(controller.marathon());
}

void MarathonScreen::dispose() {
  // Clears `ME` only if it still points here, so that closing this screen does not unregister
  // another one.
  if (ME.get() == this) ME = nullptr;
  TouchableComponent::dispose();
}

void MarathonScreen::updateMarathonDetails(const Ref<Marathon>& marathon) {
  marathonsFull_->update(marathon);
  // The flag is reset only once a marathon that has not ended arrives. A null or expired one keeps
  // it for a later update, and after that the invitations do not open by themselves again.
  if (marathon && !marathon->expired() && std::exchange(openInvites_, false)) showInvites(true);
}

void MarathonScreen::showInvites(bool on) {
  marathonInvites_->visible(on);
  marathonsBottom_->invitesShow(on);
}

void MarathonScreen::updateMyMarathonTeam(const Ref<MarathonTeam>& team) {
  marathonsFull_->updateMyMarathonTeam(team);
  marathonsBottom_->updateMyMarathonTeam(team);
  // Having a team closes the invitations, but losing it does not open them.
  if (team) showInvites(false);
}

void MarathonScreen::updateMyMarathonTeamInvites(const Ref<MarathonTeamInvites>& invites) {
  marathonInvites_->updateList(invites);
  marathonsBottom_->updateMyMarathonTeamInvites(invites);
}

void MarathonScreen::updateFriendsList(const std::vector<Ref<ZuvUser>>& friends,
                                       const Ref<MarathonBusyFriends>& busyFriends) {
  missionsFriends_->updateFriendsList(friends, busyFriends);
}

void MarathonScreen::onIconChosen(int icon) {
  auto& controller = *MarathonController::ME;
  // An existing team keeps its name and gets the new icon; otherwise the name comes from the team
  // bar.
  if (auto team = controller.myTeam()) return controller.edit(team->name, icon);
  controller.createTeam(marathonsBottom_->currentTeamName(), icon);
}

void MarathonScreen::onBack() {
  // Checks the pages from front to back, so one press closes one page.
  if (iconGroup_->visible()) return iconGroup_->hide();
  if (missionsFriends_->visible()) return missionsFriends_->hide();
  if (marathonInvites_->visible()) return showInvites(false);
  navigator()->releaseSecondary();
}

// --- its controller

Ref<DisplayObject> MarathonScreenController::createComp(const Value::List& carry) {
  auto screen = make<MarathonScreen>(Carry(carry).flag(0));
  screen->draw();
  return screen;
}

void MarathonScreenController::start(const Value::List& carry) {
  DynamicScreenController::start(carry);
  MarathonController::ME->request();
  MarathonController::ME->requestScores();
}

}  // namespace varlo
