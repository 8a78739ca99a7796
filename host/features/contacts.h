#pragma once

#include <string>
#include <vector>

#include "host/desk.h"

namespace host {

class Chats;

/// Who knows whom: links and invitations, and what friends give to and earn by each other.
class Contacts {
 public:
  // In coins.
  static constexpr int RESCUE = 300;   ///< for who comes back when a friend has called
  static constexpr int BOUNTY = 500;   ///< for that friend
  static constexpr int INVITE = 1000;  ///< for who brings a new player
  /// All three are booked under it: the app would not name the actions of rescues and invitations.
  static constexpr int ACTION = 1029;

  explicit Contacts(Desk& desk);

  /// Those who have agreed, while neither has blocked the other.
  std::vector<int> of(int player);
  bool are(int one, int other);

  bool invitable(int player);
  void invitable(int player, bool on);

 private:
  void noteSeen(int player);
  bool isAway(int player);
  std::string flagsOf(int player, int friendId);

  void followLink(int player, const std::string& installId);
  /// Those that he has followed, and those that have led others to him.
  void inviteByLinks(int player);
  bool mayInvite(int inviter, int invitee);
  bool invite(const Visit& visit);
  void answer(const Visit& visit);

  void rescue(const Visit& visit);
  void claim(const Visit& visit, Reply& reply);
  void strike(int player, const PlayerChange::Booking& booking);

  void give(const Visit& visit);
  void countSpareGifts(int player);
  /// For the end of a late prize's message, in which nothing of it may count as a key or a mark.
  std::string plainName(int player);

  Desk& desk_;
  Database& database_;
  Chats& chats_;
};

}  // namespace host
