/*
 * Builds the three pages that open over the marathon's screen: choosing an icon, accepting an
 * invitation and inviting friends. `draww` creates the fixed parts and must run before `show` or
 * an update, because these use the fields it sets. The lists are cleared and refilled from new
 * data through a callback that gets an index and an empty row. Invitations and friends act
 * directly on `MarathonController`, while the icon leaves its page through the `CHOSEN` event.
 */
#include "varlo/hud/missions/marathon/marathon_overlays.h"

#include <algorithm>

#include "domain/context/context.h"
#include "domain/context/hud_services.h"
#include "domain/texts/dictio.h"
#include "varlo/components/backgrounds.h"
#include "varlo/components/group_icon.h"
#include "varlo/components/icon_group_list.h"
#include "varlo/components/input_context.h"
#include "varlo/components/lettering.h"
#include "varlo/components/name_match.h"
#include "varlo/components/plate_button.h"
#include "varlo/components/question.h"
#include "varlo/components/scroll/scroll_view.h"
#include "varlo/features/chat/zuv_user.h"
#include "varlo/features/missions/team_controllers.h"
#include "varlo/hud/missions/marathon/team_panel.h"
#include "view/images/photo.h"

namespace varlo {

namespace {

constexpr int LIST_STEP = 113;
constexpr PlateStyle ROW_BUTTON{.width = 190, .height = 72, .fontSize = 34, .fontName = Fonts::BOOGALOO};

// Takes the upper and lower edge instead of a height: the invitations run from 256 to `TEAM_BAR`
// at 1146, so their view is 890 high.
Ref<ScrollView> addList(Component& page, int top, int bottom, bool bar = true) {
  return page.addComp(make<ScrollView>(ScrollSetup{.width = MarathonPage::INNER_WIDTH,
                                                   .height = static_cast<double>(bottom - top),
                                                   .bar = bar,
                                                   .barColor = 0xFFC52E}),
                      {{X, MarathonPage::MARGIN}, {Y, top}});
}

/// Adds the text that a page shows when its list of invitations or friends is empty.
Ref<MorveskTextField> addNone(Component& page, const char* key) {
  return page.addText(MarathonPage::INNER_WIDTH - 100, 200, Dictio::get(key), Fonts::BOOGALOO,
                      Lettering::lines(46, Lettering::ON_BLUE),
                      Lettering::around(MarathonPage::WIDTH / 2, 600));
}

/// Adds the background of a list's row, a name, and an optional second line of text.
void addRowWords(Component& row, const std::string& name, const std::string& second) {
  row.addImage("inveteframe");
  // Without a second line the name moves down from 8 to 25, so that it does not leave a gap below
  // it.
  row.addText(410, 50, name, Fonts::PTSANS_BOLD, Lettering::line(34, Lettering::NIGHT),
              {{H_ALIGN, "left"}, {X, 112}, {Y, second.empty() ? 25 : 8}});
  row.addText(410, 38, second, Fonts::PTSANS_BOLD, Lettering::line(25, {0x715F51, 0}),
              {{H_ALIGN, "left"}, {X, 112}, {Y, 54}});
}

void addRowButton(Component& row, const char* key, Handler click) {
  row.addComp(make<PlateButton>(Dictio::upper(key), ROW_BUTTON),
              {{X, 536}, {Y, 15}, {CLICK, std::move(click)}});
}

}  // namespace

// --- the icons

void IconGroupComp::draww() {
  // Five cells of 140 make the grid 700 wide, which leaves 34 on each side of the page's 768.
  constexpr int COLUMNS = 5, CELL = 140, GRID_TOP = TOP + 130;
  MarathonPage::draww();
  addObject(RoundQuad::drawRoundQuad(INNER_WIDTH, 700, 28, 0xFFF6DF), {{X, MARGIN}, {Y, TOP + 20}});
  addText(INNER_WIDTH - 60, 90, Dictio::upper("iconGroup"), Fonts::BOOGALOO,
          Lettering::line(42, {0x753700, 0}), Lettering::around(WIDTH / 2, TOP + 80));
  iconList_ = addComp(make<IconGroupList>(IconGroupList::ICONS_MARATHON, COLUMNS, CELL),
                      {{X, (WIDTH - COLUMNS * CELL) / 2}, {Y, GRID_TOP}});
  auto confirm = addComp(make<PlateButton>(Dictio::upper("CONFIRM"), PlateStyle{.width = 380, .height = 110}),
                         {{X, (WIDTH - 380) / 2}, {Y, TOP + 760}});
  // The page closes before the event goes out, so listeners find it hidden. The selection stays in
  // the list and can still be read.
  confirm->CLICK.listen({this, [this] {
                           hide();
                           CHOSEN.dispatch(iconList_->selectedIcon());
                         }});
}

// A team's current icon replaces whatever was selected before. Without a team, an earlier
// selection is kept when the page opens again, and a random icon is picked only while the
// selection is negative.
void IconGroupComp::show() {
  if (auto team = MarathonController::ME->myTeam()) {
    iconList_->update(team->icon);
  } else if (iconList_->selectedIcon() < 0) {
    iconList_->random();
  }
  visible(true);
}

// --- the invitations

void MarathonInvites::draww() {
  MarathonPage::draww();
  none_ = addNone(*this, "missionnoinvitation");
  list_ = addList(*this, TOP + 20, TEAM_BAR, false);
}

// Null invitations count as an empty list, which shows the text instead of rows.
void MarathonInvites::updateList(const Ref<MarathonTeamInvites>& invites) {
  auto teams = invites ? invites->teams : std::vector<Ref<MarathonTeam>>();
  none_->visible(teams.empty());
  list_->clear();
  // The callback captures its own copy of the teams, so its indices keep matching the rows that
  // were counted here, whatever later happens to `invites`.
  list_->addRows(teams.size(), LIST_STEP, {this, [this, teams](int index, Component& row) {
                                             fillRow(teams[static_cast<std::size_t>(index)], row);
                                           }});
}

void MarathonInvites::fillRow(const Ref<MarathonTeam>& team, Component& row) {
  addRowWords(row, team->name, team->memberNames());
  row.addComp(make<GroupIcon>(team->icon), Lettering::around(56, 51), {{SCALE, 0.84}});
  // Accepting takes two steps: `checkId` must succeed, and then the player must confirm the
  // question with the team's name. The handlers capture the team itself, not its index, so a list
  // that is refilled while the question is open cannot switch them to another team.
  addRowButton(row, "Accept", {this, [this, team] {
                                 if (!hud()->checkId()) return;
                                 askFirst(Dictio::get("marathonJoinTeam", {{"teamName", team->name}}),
                                          {this, [team] { MarathonController::ME->accept(*team); }});
                               }});
}

// --- the friends

void MissionsFriendsScreen::draww() {
  MarathonPage::draww();
  addImage("marathon_search", {{X, MARGIN}, {Y, TOP + 14}});
  search_ = addComp(make<InputField>(InputContext::inputGroupParticipantsListFactory2,
                                     Rectangle{MARGIN + 76, TOP + 28, INNER_WIDTH - 100, 50}),
                    {{NAME, "search"}});
  // Each change of the search text rebuilds the list from the friends already received, without
  // asking the server again.
  search_->setChangeListener({this, &MissionsFriendsScreen::createList});
  none_ = addNone(*this, "marathonNoFriends");
  // it ends above the buttons that open this page, or a double click on one of them would invite somebody
  list_ = addList(*this, TOP + 110, TEAM_BAR);
}

// Clears the rows of an earlier visit before asking for new data. The text for an empty list is
// hidden too, because before the answer an empty list does not mean that there is nobody to
// invite.
void MissionsFriendsScreen::show() {
  search_->updatePlaceholder(Dictio::upper("searchContact"));
  none_->visible(false);
  list_->clear();
  visible(true);
  MarathonController::ME->requestInvitables();
}

// Both values are stored before the list is built, since the rows look up each friend's team in
// `busyFriends_`. That one may be null; then nobody counts as being in a team.
void MissionsFriendsScreen::updateFriendsList(std::vector<Ref<ZuvUser>> friends,
                                              Ref<MarathonBusyFriends> busyFriends) {
  friends_ = std::move(friends);
  busyFriends_ = std::move(busyFriends);
  createList();
}

// Returns the friends to show, in the order received. `known` starts with the users shown for the
// player's own team and grows with each friend looked at, so members and duplicates drop out:
// friends A, B, A with B in the team leave one A, if the name matches the search.
std::vector<Ref<ZuvUser>> MissionsFriendsScreen::listed() const {
  auto team = MarathonController::ME->myTeam();
  auto known = team ? MarathonsGroup::shown(*team) : std::vector<Ref<ZuvUser>>();
  std::vector<Ref<ZuvUser>> users;
  for (const auto& user : friends_) {
    if (std::ranges::any_of(known, [&](const auto& other) { return other->equals(*user); })) continue;
    // Added before the name is tested, so a duplicate of a friend that the search rejects is
    // skipped early as well.
    known.push_back(user);
    if (nameMatches(user->fullName(), search_->typed())) users.push_back(user);
  }
  return users;
}

void MissionsFriendsScreen::createList() {
  auto users = listed();
  // An empty list is not enough for this text: `checkText` of the search field must also be false.
  none_->visible(users.empty() && !search_->checkText());
  list_->clear();
  list_->addRows(users.size(), LIST_STEP, {this, [this, users](int index, Component& row) {
                                             fillRow(users[static_cast<std::size_t>(index)], row);
                                           }});
  // A new result starts at its top and not at the position reached in the previous list, which may
  // have been longer.
  list_->scrollTo(0);
}

void MissionsFriendsScreen::fillRow(const Ref<ZuvUser>& user, Component& row) {
  constexpr int PHOTO = 76;
  auto team = busyFriends_ ? busyFriends_->getTeamName(user->id()) : "";
  addRowWords(row, user->fullName(), team.empty() ? "" : Dictio::upper("joined") + " " + team);
  row.addComp(make<Photo>(PHOTO), {{X, 18}, {Y, 13}})->setPortrait(user->picture());
  // A friend who already has a team gets a dimmed row that names it. Returning here leaves out the
  // button, so this friend cannot be invited.
  if (!team.empty()) return row.alpha(0.75);
  // The handler holds the user and not the row's index, so it invites the right person even after
  // the list has been filtered anew.
  addRowButton(row, "missioninvite", {this, [this, user] {
                                        MarathonController::ME->invite(user);
                                        hide();
                                      }});
}

}  // namespace varlo
