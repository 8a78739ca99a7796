#pragma once

#include <map>
#include <string>
#include <vector>

#include "host/backend.h"

namespace host {

class Chats;

/// Knows which players are friends. Handles their invitations, gifts and rewards.
class Contacts {
 public:
  // Rewards in coins.
  static constexpr int RESCUE = 300;   ///< reward of a player who returns after a friend's call
  static constexpr int BOUNTY = 500;   ///< reward of the friend who has called a player back
  static constexpr int INVITE = 1000;  ///< reward of a player who has brought a new player

  explicit Contacts(Backend& backend);

  /// The player's friends: both have agreed, and neither has blocked the other.
  std::vector<int> of(int player);
  bool are(int one, int other);

  bool invitable(int player);
  void invitable(int player, bool on);

 private:
  /// After so many seconds, friends can call a player back.
  static constexpr std::int64_t AWAY = 7 * Clock::DAY;

  /// Deletes the oldest invitations that the player has refused, when there are many. Otherwise strangers
  /// could use up the places for his friends.
  void forgetRefused(int player);
  void noteSeen(int player);
  bool isAway(int player);
  std::map<int, std::string> flagsOf(int player);

  void followLink(int player, const std::string& installId);
  /// Sends a friend request for each invitation link that the player has opened or shared. It goes from the
  /// player who has opened the link to the one who has shared it.
  void inviteByLinks(int player);
  bool askBack(int player, int other);
  bool mayInvite(int inviter, int invitee);
  bool hasRoom(int invitee);
  bool invite(const PlayerRequest& request);
  void answer(const PlayerRequest& request);
  /// Makes the two players of an invitation friends. If the inviter is a new player whom the invitee has
  /// brought, the invitee is owed a reward.
  void accept(int invitation, int invitee);

  void rescue(const PlayerRequest& request);
  void claim(const PlayerRequest& request, Reply& reply);
  void strike(int player, const PlayerChange::Booking& booking);

  void give(const PlayerRequest& request);
  void countSpareGifts(int player);
  /// Returns a player's name for the text of a late prize. Leaves out characters that have a special meaning
  /// in texts, such as `%` and `<`.
  std::string plainName(int player);

  Backend& backend_;
  Database& database_;
  Chats& chats_;
};

}  // namespace host
