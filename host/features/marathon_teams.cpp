/*
 * Keeps the teams that players form for marathons, with their members, open invitations and chat
 * groups. act() checks and carries out what a player asks for, and its result can be passed to
 * tell(), which reads the player's team and invitations afresh for the answer. Members and
 * invitees share one table and differ only in `invited`. Whoever enters or leaves a team must do
 * so in its chat group too, so enter() and leave() change both.
 */
#include "host/features/marathon_teams.h"

#include <algorithm>

#include "host/features/accounts.h"
#include "host/features/chats.h"
#include "host/features/contacts.h"
#include "host/features/vip.h"

namespace host {

MarathonTeams::MarathonTeams(Backend& backend)
    : backend_(backend), database_(backend.database), chats_(backend.the<Chats>()) {
  database_.table(
      "teams(id INTEGER PRIMARY KEY, name TEXT NOT NULL, icon INTEGER NOT NULL, chat INTEGER NOT NULL)");
  // A row is a membership if `invited` is 0, and otherwise an invitation. UNIQUE lets a person be
  // only one of the two in a team. The growing id keeps the order in which people were added.
  database_.table(
      "teamPeople(id INTEGER PRIMARY KEY AUTOINCREMENT, team INTEGER NOT NULL, player INTEGER NOT NULL,"
      " invited INTEGER NOT NULL, UNIQUE(team, player))");
  database_.run("CREATE INDEX IF NOT EXISTS teamPeopleOfPlayer ON teamPeople(player, invited)");
}

// Returns 0 for a player without a team. Invitations do not count.
int MarathonTeams::of(int player) {
  return static_cast<int>(
      database_.number("SELECT team FROM teamPeople WHERE player = ? AND invited = 0", {player}));
}

std::string MarathonTeams::name(int team) {
  auto rows = database_.run("SELECT name FROM teams WHERE id = ?", {team});
  return rows.empty() ? "" : rows[0].text(0);
}

// Only members learn the chat group and who is invited. Other readers, such as an invited player,
// get 0 and an empty list.
Ref<Message> MarathonTeams::message(int team, int reader) {
  bool own = of(reader) == team;
  return backend_.messages.make("wmm",
                                {{"team", team},
                                 {"name", name(team)},
                                 {"icon", database_.number("SELECT icon FROM teams WHERE id = ?", {team})},
                                 {"chatId", own ? chatOf(team) : 0},
                                 {"members", backend_.users(members(team))},
                                 {"invitees", own ? backend_.users(people(team, true)) : Value::List()}});
}

void MarathonTeams::tell(int player, int action, bool success, Reply& reply) {
  Value::List invitations;
  for (int team : inviting(player)) invitations.push_back(message(team, player));
  reply.add("wmtar", {{"action", action},
                      {"success", success},
                      {"team", of(player) ? Value(message(of(player), player)) : Value()},
                      {"invites", backend_.messages.make("wmti", {{"teams", invitations}})}});
}

// `own` is 0 without a team, which rules out all actions inside one. Creating and accepting need
// the opposite, because enter() does not do for an old team what leave() does. Refusing works
// either way. False means that nothing was done.
bool MarathonTeams::act(int player, Message& request) {
  int own = of(player);
  switch (request["action"].toInt()) {
    case GET:
      return true;
    case CREATE:
      return !own && mayPlay(player) && create(player, request);
    case INVITE:
      return own && invite(player, own, otherOf(request));
    case UNINVITE:
    case REMOVE:
      return own && sendAway(player, own, otherOf(request));
    case ACCEPT:
      return !own && mayPlay(player) && accept(player, request["team"].toInt());
    case REFUSE:
      return drop(request["team"].toInt(), player, true);
    case EDIT:
      return own && edit(own, request);
    case QUIT:
      return own && leave(own, player);
    default:
      return false;
  }
}

std::vector<int> MarathonTeams::people(int team, bool invited) {
  std::vector<int> all;
  for (const auto& row : database_.run(
           "SELECT player FROM teamPeople WHERE team = ? AND invited = ? ORDER BY id", {team, invited})) {
    all.push_back(row.integer(0));
  }
  return all;
}

// A player whose VIP level has lapsed may still create or join a team. invite() is stricter and
// needs a current level.
bool MarathonTeams::mayPlay(int player) {
  auto& vips = backend_.the<Vips>();
  return (vips.level(player) > 0 || vips.lapsed(player)) && !backend_.the<Accounts>().profile(player).guest();
}

bool MarathonTeams::mayMeet(int player, int team) { return !chats_.apart({player}, members(team)); }

// Lists the newest invitations first. Teams with a member who is kept apart from the player are
// left out and do not count towards the limit, so older ones move up. Their rows stay, and they
// show up again once nobody is apart.
std::vector<int> MarathonTeams::inviting(int player) {
  const auto apart = chats_.apartFrom(player);
  auto isApart = [&apart](int member) { return apart.contains(member); };
  std::vector<int> teams;
  for (const auto& row : database_.run(
           "SELECT team FROM teamPeople WHERE player = ? AND invited = 1 ORDER BY id DESC", {player})) {
    if (teams.size() == MOST_INVITATIONS) break;
    if (std::ranges::none_of(members(row.integer(0)), isApart)) teams.push_back(row.integer(0));
  }
  return teams;
}

int MarathonTeams::otherOf(Message& request) { return Chats::idOf(request["member"]); }

bool MarathonTeams::wellNamed(Message& request) {
  int icon = request["icon"].toInt();
  return Chats::fitsAsName(request["name"], shared::LONGEST_TEAM_NAME) &&
         icon >= shared::FIRST_MARATHON_ICON && icon <= shared::LAST_MARATHON_ICON;
}

int MarathonTeams::chatOf(int team) {
  return static_cast<int>(database_.number("SELECT chat FROM teams WHERE id = ?", {team}));
}

// The chat's id is read from the team's row, so the group must be removed before the 0 is written.
// The row itself stays, and name() still finds the name of a team that has broken up.
void MarathonTeams::removeChat(int team) {
  chats_.remove(chatOf(team));
  database_.run("UPDATE teams SET chat = 0 WHERE id = ?", {team});
}

bool MarathonTeams::create(int player, Message& request) {
  if (!wellNamed(request)) return false;
  auto name = request["name"].toText();
  int icon = request["icon"].toInt();
  // The group is opened first, because the team's row holds its id. It begins empty, and enter()
  // brings in the founder.
  auto team = database_.number("INSERT INTO teams(name, icon, chat) VALUES(?, ?, ?) RETURNING id",
                               {name, icon, chats_.openGroup(name, icon, {})});
  enter(static_cast<int>(team), player);
  return true;
}

// The name and icon are kept twice, in the team's row and in its chat group, so both are changed
// together.
bool MarathonTeams::edit(int team, Message& request) {
  if (!wellNamed(request)) return false;
  Chats::Chat chat{.id = chatOf(team), .icon = request["icon"].toInt(), .name = request["name"].toText()};
  database_.run("UPDATE teams SET name = ?, icon = ? WHERE id = ?", {chat.name, chat.icon, team});
  chats_.save(chat);
  return true;
}

// The other must be a contact of the inviting player, have no team, and get along with all its
// members.
bool MarathonTeams::invite(int player, int team, int other) {
  if (!backend_.the<Contacts>().are(player, other) || of(other) || !mayMeet(other, team)) return false;
  if (backend_.the<Vips>().level(other) == 0) return false;
  // Open invitations take up places too. If the limit were 10, a team with 7 members and 3
  // invitees could not invite anybody. So accept() need not count: an invitee who becomes a member
  // leaves the sum as it was.
  if (members(team).size() + people(team, true).size() >= shared::MOST_IN_TEAM) return false;
  // A second invitation to the same team is ignored, and the result is then false.
  return database_.change("INSERT OR IGNORE INTO teamPeople(team, player, invited) VALUES(?, ?, 1)",
                          {team, other});
}

// The team's number comes from the request, and drop() proves that the player was invited there.
// The check for people kept apart comes first, so that a failure does not use up the invitation.
bool MarathonTeams::accept(int player, int team) {
  if (!mayMeet(player, team) || !drop(team, player, true)) return false;
  enter(team, player);
  return true;
}

// Any member can withdraw an invitation, whoever sent it. Only the first in the list of members
// can remove another member. If `other` is neither invited nor a member, both attempts fail.
bool MarathonTeams::sendAway(int player, int team, int other) {
  auto all = members(team);
  return drop(team, other, true) || (!all.empty() && all.front() == player && leave(team, other));
}

void MarathonTeams::enter(int team, int player) {
  // a player can only be in one team, so this removes him from his old one, and deletes his invitations to
  // other teams
  database_.run("DELETE FROM teamPeople WHERE player = ?", {player});
  database_.run("INSERT INTO teamPeople(team, player, invited) VALUES(?, ?, 0)", {team, player});
  chats_.join(chatOf(team), player, player);
  chats_.report(chatOf(team), Chats::ENTERED, player);
}

// Used both for quitting and for being removed. The membership is deleted first: this shows
// whether there was one, and members() below then sees only those who remain.
bool MarathonTeams::leave(int team, int player) {
  if (!drop(team, player, false)) return false;
  if (auto talker = chats_.member(chatOf(team), player)) {
    // A member may have left the chat group earlier while staying in the team. Then his leaving is
    // not reported there again.
    if (talker->present()) {
      chats_.report(chatOf(team), Chats::LEFT, player);
      talker->left = chats_.stamp();
    }
    // The player has left the team, so block him in its chat group. Otherwise he could join that group
    // again.
    talker->blocked = true;
    chats_.save(*talker);
  }
  if (members(team).empty()) {
    // Nobody is left who could withdraw the invitations, and accepting one would lead into a team
    // without a chat.
    database_.run("DELETE FROM teamPeople WHERE team = ?", {team});
    removeChat(team);
  } else {
    // The player who left may have been the only friend of somebody invited.
    dropFriendless(team);
  }
  return true;
}

// Keeps the rule that an invitee has at least one contact among the members. people() returns a
// list of its own, so rows can be deleted during the loop.
void MarathonTeams::dropFriendless(int team) {
  for (int invited : people(team, true)) {
    auto isFriend = [&](int member) { return backend_.the<Contacts>().are(member, invited); };
    if (std::ranges::none_of(members(team), isFriend)) drop(team, invited, true);
  }
}

// Deletes either a membership or an invitation, but never one in place of the other. False when
// there was no such row, which callers use as their check.
bool MarathonTeams::drop(int team, int player, bool invited) {
  return database_.change("DELETE FROM teamPeople WHERE team = ? AND player = ? AND invited = ?",
                          {team, player, invited});
}

}  // namespace host
