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

/// the most letters in a player's first name, and in his last name
inline constexpr int LONGEST_NAME = 15;

}  // namespace shared
