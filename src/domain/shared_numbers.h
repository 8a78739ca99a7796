#pragma once

/// Numbers that must mean the same in the game and on its servers. This file includes nothing, so that the
/// local host can use it too.
namespace shared {

// Reasons for a change of money (`StatsAction`).
inline constexpr int LOGIN_BONUS = 2;
inline constexpr int LEVEL_UP = 4;
inline constexpr int TOURNEY_PAYOUT = 5;
inline constexpr int DEAL_SPIN = 30;
inline constexpr int VIP_PACKAGES = 981;
inline constexpr int PURCHASE = 1004;
inline constexpr int PAYMENT_PROMO = 1010;
inline constexpr int LATE_PRIZE = 1011;
inline constexpr int BOUNTY = 1029;
inline constexpr int GIFT = 1030;
inline constexpr int LUCKY_SPIN = 1039;

// The ids under which the server stores the player's experience points and his level.
inline constexpr int XP = 1;
inline constexpr int LEVEL = 2;

// Ids of the player's flags.
inline constexpr int SHOW_AGE_POPUP = 4003;
/// the flag that stores on which square of Zavi's board the pawn stands
inline constexpr int ZAVI_BONUS = 68;
inline constexpr int FREE_SPIN_VIP_ZAVI = 72;

inline constexpr int HIGHEST_VIP_LEVEL = 4;

// The most letters in a text.
inline constexpr int LONGEST_NAME = 15;  ///< a player's first name, and his last name
inline constexpr int LONGEST_GROUP_NAME = 50;
inline constexpr int LONGEST_TEAM_NAME = 20;
inline constexpr int LONGEST_CHAT_TEXT = 128;
inline constexpr int LONGEST_SUPPORT_TEXT = 256;

/// the most people in a chat group beside the player himself
inline constexpr int MOST_OTHERS_IN_GROUP = 30;
/// the most people in a marathon team, together with those who are invited
inline constexpr int MOST_IN_TEAM = 4;
/// The picture of a chat group has a lower number. From this one on, the group is the chat of a mission's team.
inline constexpr int FIRST_TEAM_ICON = 100;
// The pictures of marathon teams.
inline constexpr int FIRST_MARATHON_ICON = 120;
inline constexpr int LAST_MARATHON_ICON = 138;

// Who has sent more invitations in so many days that are not accepted, or were refused, cannot invite anybody.
inline constexpr int MOST_PENDING_INVITES = 5;
inline constexpr int MOST_REFUSED_INVITES = 2;
inline constexpr int INVITES_COUNT_FOR_DAYS = 45;

/// how many digits the code has that proves an address
inline constexpr int CODE_DIGITS = 6;
// The server sends these in place of the number of remaining attempts. `ANOTHER_CODE` means that the code was
// right, but that the player must enter another one, which he has just been sent.
inline constexpr int CODE_EXPIRED = -1;
inline constexpr int ANOTHER_CODE = -2;

}  // namespace shared
