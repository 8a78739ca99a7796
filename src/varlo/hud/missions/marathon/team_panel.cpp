/*
 * Shows the player's team below the marathon, or the way to found or join one. The bar keeps the
 * team, the invitations and the naming state, and arrange() derives from them which parts are
 * visible, so a change to this state must be followed by a call of it. The name field and the
 * three places report taps through events, which the bar passes on to the marathon's screen or
 * turns into calls of MarathonController. The controller's answer returns through
 * updateMyMarathonTeam, which fills the parts again.
 */
#include "varlo/hud/missions/marathon/team_panel.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/player/player_info.h"
#include "domain/texts/dictio.h"
#include "platform/data/unicode.h"
#include "varlo/components/group_icon.h"
#include "varlo/components/input_context.h"
#include "varlo/components/lettering.h"
#include "varlo/components/plate_button.h"
#include "varlo/components/question.h"
#include "varlo/components/sinking_plate.h"
#include "varlo/components/tags.h"
#include "varlo/features/chat/zuv_controller.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/features/vip/vip_status.h"
#include "varlo/hud/missions/marathon/marathon_page.h"
#include "view/images/photo.h"

namespace varlo {

namespace {

constexpr int MEMBER_PHOTO = 74;

/// The chat of the player's team. Null when there is no team or the chat has not been loaded yet.
Ref<ZuvChat> teamChat() {
  auto team = MarathonController::ME->myTeam();
  const auto& chats = ZuvController::ME->chats();
  return team && chats && team->chatId ? chats->getChat(team->chatId) : nullptr;
}

}  // namespace

// --- the name

void MarathonInputTeam::draww() {
  addImage("nameframe");
  input_ = addComp(make<InputField>(InputContext::inputMarathonTeamTextFactory, Rectangle{12, 13, 266, 48}),
                   {{NAME, "teamName"}});
  input_->setChangeListener({this, &MarathonInputTeam::onUpdateInput});
  // Submitting the text and tapping OK take the same path, so acceptChange has to check for itself
  // whether a name may be accepted.
  input_->input().submit = {this, &MarathonInputTeam::acceptChange};
  accept_ = addComp(make<PlateButton>("OK", PlateStyle{.width = 72, .height = 72, .fontSize = 30}),
                    {{X, 294}, {Y, 2}, {VISIBLE, false}, {CLICK, {this, &MarathonInputTeam::acceptChange}}});
}

void MarathonInputTeam::createTeam() {
  // An empty given_ marks a team that is yet to be founded. acceptChange then leaves it empty,
  // which keeps OK visible.
  given_.clear();
  input_->updatePlaceholder(Dictio::upper("marathonTeamName"));
  input_->setFocus();
  onUpdateInput();
}

void MarathonInputTeam::setupForTeam(const std::string& name) {
  // A team update may arrive while the player edits the name. If "Lions" was shown and the field
  // now has "Lions 2", the text stays and just given_ changes. After a confirmed rename the text
  // equals given_, so the update may overwrite it. While a new team is being named given_ is
  // empty, and the team's name replaces the text as well.
  bool writing =
      (accept_->visible() || input_->input().hasFocus()) && !given_.empty() && input_->text() != given_;
  given_ = name;
  if (!writing) {
    input_->updatePlaceholder(Dictio::upper("marathonTeamName"));
    input_->text(name);
  }
  onUpdateInput();
}

void MarathonInputTeam::onUpdateInput() {
  accept_->visible(isReadable(input_->typed()) && input_->text() != given_);
}

void MarathonInputTeam::acceptChange() {
  if (!accept_->visible()) return;
  auto name = input_->text();
  // Hide the OK button after a team has been renamed. Keep the button for a new team: the player chooses the
  // team's icon next, and may come back and press OK again.
  if (!given_.empty()) given_ = name;
  // The state is settled before the event goes out, so a listener that leads back to setupForTeam
  // already finds the new name in given_.
  onUpdateInput();
  ACCEPTED.dispatch(name);
}

// --- the people

void MarathonUser::reset() {
  // This is also the first drawing of a place, so a place without a user starts as an add button.
  user_ = nullptr;
  sendingRequest_ = false;
  removeChildren(0, -1, true);
  auto add = addComp<SinkingPlate>({{NAME, "add"}, {CLICK, {this, [this] { ADD.dispatch(); }}}});
  add->addImage("pictureframe");
  add->addImage("bt_add", Lettering::around(42, 42));
}

void MarathonUser::setUser(const Ref<ZuvUser>& user, bool invited, bool removable) {
  user_ = user;
  // The flag set by onExit lasts until the place is filled again, which happens with the next team
  // update.
  sendingRequest_ = false;
  removeChildren(0, -1, true);
  const Props inFrame{{X, 5}, {Y, 5}};
  addImage("pictureframe");
  addComp(make<Photo>(MEMBER_PHOTO), inFrame)->setPortrait(user->picture());
  if (invited) addImage("picturewaiting", inFrame);
  if (!removable) return;
  auto exit =
      addComp<SinkingPlate>({{NAME, "remove"}, {X, 48}, {Y, -18}, {CLICK, {this, &MarathonUser::onExit}}});
  // The transparent quad gives the button an extent of 52 by 52, with the small picture in its
  // middle.
  exit->addQuad(52, 52, 0, {{ALPHA, 0}});
  exit->addImage("bt_remove", Lettering::around(26, 26));
}

void MarathonUser::onExit() {
  if (sendingRequest_) return;
  // On the player's own place the button means leaving the team, which has its own question.
  if (Team::isPlayer(*user_)) return MarathonsGroup::leave();
  askFirst(Dictio::get("removeZuv", {{"zuvname", user_->firstName()}}),
           {this, [this, member = user_] {
              sendingRequest_ = true;
              MarathonController::ME->uninvite(member);
            }});
}

void MarathonsGroup::draww() {
  int x = 0;
  for (auto& slot : marathonUsers_) {
    // std::exchange returns the old x and stores the next one, which puts the places at 0, 98 and
    // 196.
    slot = addComp<MarathonUser>({{X, std::exchange(x, x + MarathonUser::STEP)}, {TOUCHABLE, true}});
    slot->ADD.listen({this, [this] { ADD.dispatch(); }});
  }
  auto label = addComp<SinkingPlate>({{X, 20}, {Y, 94}, {CLICK, {this, [] { leave(); }}}});
  label->addImage("leavetext");
  label->addText(220, 40, Dictio::upper("marathonLeaveTeam"), Fonts::BOOGALOO, Lettering::line(28),
                 {{X, 10}, {Y, 5}});
}

std::vector<Ref<ZuvUser>> MarathonsGroup::shown(const MarathonTeam& team) {
  // The player comes first, whatever the order in the team. The members may contain the player
  // too, so duplicates are skipped by equals. Members go before invitees: the members [player, A]
  // and the invitees [B, C] give [player, A, B], and C is left out.
  std::vector<Ref<ZuvUser>> users{ZuvUser2::create(PlayerInfo::ME->uinfo)};
  for (const auto* people : {&team.members, &team.invitees}) {
    for (const auto& user : *people) {
      bool there = std::ranges::any_of(users, [&](const auto& other) { return other->equals(*user); });
      if (!there && users.size() < SLOTS) users.push_back(user);
    }
  }
  return users;
}

void MarathonsGroup::update(const MarathonTeam& team) {
  auto users = shown(team);
  for (std::size_t i = 0; i < SLOTS; ++i) {
    if (i >= users.size()) {
      marathonUsers_[i]->reset();
      continue;
    }
    // This compares the Refs themselves, which works because shown() passes on the Refs from the
    // team's own lists.
    bool invited = std::ranges::find(team.invitees, users[i]) != team.invitees.end();
    // The player can leave from the first place, and an invitation can be withdrawn without being
    // admin. Removing another member takes an admin.
    marathonUsers_[i]->setUser(users[i], invited, i == 0 || invited || team.admin());
  }
}

void MarathonsGroup::leave() {
  auto& marathon = *MarathonController::ME;
  auto team = marathon.myTeam();
  if (!team) return;
  // The chat is looked up when the player confirms, not when the question opens. It is found
  // through myTeam(), so it must be quit before the team is.
  askFirst(Dictio::get("exitZuv", {{"zuvname", team->name}}), {&marathon, [&marathon] {
                                                                 if (auto chat = teamChat();
                                                                     chat && chat->group())
                                                                   ZuvController::ME->quit(*chat->group());
                                                                 marathon.quit();
                                                                 ZuvController::ME->reload();
                                                               }});
}

// --- the bar

void MarathonsComp::draww() {
  addImage("bg_team", {{CENTER_PIVOT_X, true}, {X, MarathonPage::WIDTH / 2}});
  icon_ = addComp(make<GroupIcon>(GroupIcon::DEFAULT_ICON),
                  {{NAME, "teamIcon"}, {SCALE, 0.9}, {X, 10}, {Y, 42}, {ENABLED, true}},
                  {{CLICK, {this, [this] { CHOOSE_ICON.dispatch(); }}}});
  input_ = addComp<MarathonInputTeam>();
  input_->ACCEPTED.listen({this, &MarathonsComp::onName});
  group_ = addComp<MarathonsGroup>({{X, 476}, {Y, 36}});
  group_->ADD.listen({this, [this] { ADD_FRIEND.dispatch(); }});

  PlateStyle style{.width = 340, .height = 92, .fontSize = 40, .fontName = Fonts::BOOGALOO};
  create_ = addComp(make<PlateButton>(Dictio::upper("matathonteamcreate"), style),
                    {{Y, 30}, {CLICK, {this, &MarathonsComp::onCreate}}});
  style.color = PlateStyle::ORANGE;
  checkInvites_ = addComp(make<PlateButton>(Dictio::upper("marathonCheckInvites"), style),
                          {{X, 394}, {Y, 30}, {CLICK, {this, [this] { CHECK_INVITES.dispatch(); }}}});
  vipLock_ = addComp<MissionVip>({{X, 574}, {Y, 36}});
  hint_ = addText(MarathonPage::INNER_WIDTH, 42, "", Fonts::PTSANS_BOLD, Lettering::line(26, {0x562405, 0}),
                  {{X, MarathonPage::MARGIN}, {Y, 128}});
}

bool MarathonsComp::locked() {
  const auto& status = VipStatus2::now();
  // A current VIP player is let in at once. A former one must also be identified, and a player who
  // was never VIP stays locked out.
  return !status.vip() && (!status.vip1EverActive() || !PlayerInfo::ME->uinfo->isIdentified());
}

void MarathonsComp::updateMyMarathonTeam(const Ref<MarathonTeam>& team) {
  currentTeam_ = team;
  // Without a team naming_ is left alone, so an update with null does not interrupt a player who
  // is just typing a name for a new team.
  if (currentTeam_) {
    naming_ = false;
    icon_->setIcon(team->icon);
    input_->setupForTeam(team->name);
    group_->update(*team);
  }
  arrange();
}

void MarathonsComp::updateMyMarathonTeamInvites(const Ref<MarathonTeamInvites>& invites) {
  invited_ = invites && !invites->teams.empty();
  arrange();
}

void MarathonsComp::invitesShow(bool on) {
  invitesShow_ = on;
  arrange();
}

void MarathonsComp::arrange() {
  // There are three states: a team exists, a new one is being named, or the buttons are offered.
  // The name field serves the first two, at different positions.
  bool team = currentTeam_ != nullptr, offering = !team && !naming_;
  icon_->visible(team);
  group_->visible(team);
  setDynamics(input_, {{VISIBLE, !offering}, {X, team ? 104 : 200}, {Y, team ? 48 : 38}});

  // This must be set before create_ is placed, which reads its visibility. With both buttons, 340
  // wide at 34 and 394, the pair is centred on 384, and so is create_ alone at 214.
  checkInvites_->visible(offering && invited_ && !invitesShow_ && !locked());
  setDynamics(create_, {{VISIBLE, offering}, {X, checkInvites_->visible() ? 34 : 214}, {ENABLED, !locked()}});
  vipLock_->visible(offering && locked());
  if (VipStatus2::now().expired()) {
    vipLock_->expired();
  } else {
    vipLock_->lock();
  }
  hint_->text(team ? "" : Dictio::get(locked() ? "marathonbeavip" : "marathonteamtutorial"));
}

void MarathonsComp::onCreate() {
  // a team shows its members' names and pictures, so players without them must make a profile or log in first
  if (!hud()->checkId()) return;
  // The field has to be made visible by arrange() before createTeam() gives it the focus.
  naming_ = true;
  arrange();
  input_->createTeam();
}

void MarathonsComp::onName(const std::string& name) {
  // For a new team nothing is sent yet. The name waits here, readable through currentTeamName(),
  // while the player chooses an icon. An existing team is edited at once and keeps its icon.
  currentTeamName_ = name;
  if (currentTeam_) {
    MarathonController::ME->edit(name, currentTeam_->icon);
  } else {
    TextInput::dropFocus();  // the icons cover the field
    CHOOSE_ICON.dispatch();
  }
}

void MarathonsComp::openChat() {
  if (auto chat = teamChat()) hud()->getZuvClientServices()->visitChat(chat);
}

}  // namespace varlo
