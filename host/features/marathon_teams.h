#pragma once

#include <string>
#include <vector>

#include "host/backend.h"

namespace host {

class Chats;

/// The teams of players. A team stays together from one marathon to the next. The player who has been in it
/// longest is its admin.
class MarathonTeams {
 public:
  enum Action { GET, CREATE, INVITE, UNINVITE, ACCEPT, REFUSE, REMOVE, EDIT, QUIT };

  explicit MarathonTeams(Backend& backend);

  int of(int player);  ///< the player's team, or 0
  std::string name(int team);
  std::vector<int> members(int team) { return people(team, false); }

  /// Describes a team to a player. Only its members see its chat, and whom it has invited.
  Ref<Message> message(int team, int reader);
  /// Tells the app which marathon team the player is in, and which teams have invited him.
  void tell(int player, int action, bool success, Reply& reply);
  /// Does what a request asks for, such as founding a team. False when that is not allowed. All actions apply
  /// to the player's own team, except for answering an invitation.
  bool act(int player, Message& request);

 private:
  /// the most invitations that a player is told of
  static constexpr std::size_t MOST_INVITATIONS = 20;

  std::vector<int> people(int team, bool invited);
  /// Whether the player is or was a VIP player.
  bool mayPlay(int player);
  /// Whether nobody in the team has blocked the player, or is blocked by him.
  bool mayMeet(int player, int team);
  /// The newest teams that have invited the player. An invitation from before a block is left out, because the
  /// team could change its name to whatever it wants to tell him.
  std::vector<int> inviting(int player);
  static int otherOf(Message& request);
  static bool wellNamed(Message& request);
  /// The team's group in the chat. It has the same name, icon and members.
  int chatOf(int team);
  void removeChat(int team);

  bool create(int player, Message& request);
  bool edit(int team, Message& request);
  bool invite(int player, int team, int other);
  bool accept(int player, int team);
  /// Cancels an invitation to the team, or removes a member. Only the admin can remove members.
  bool sendAway(int player, int team, int other);
  void enter(int team, int player);
  bool leave(int team, int player);
  /// Cancels the team's invitations to players who have no friend in it any more. So nobody has more
  /// invitations than friends. Otherwise a single one could invite him to team after team.
  void dropFriendless(int team);
  bool drop(int team, int player, bool invited);

  Backend& backend_;
  Database& database_;
  Chats& chats_;
};

}  // namespace host
