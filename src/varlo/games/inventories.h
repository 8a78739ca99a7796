#pragma once

#include <array>

#include "domain/flags/inventories.h"
#include "domain/shared_numbers.h"
#include "varlo/games/games.h"

namespace varlo {

/// The player's flags that are only on or off. A flag is on when its number is in the player's data from the
/// server.
class VarloFlagInventory : public FlagInventory {
 public:
  /// Makes sure that all flags exist, and all events that missions can count. Call this before the first
  /// message from the server is read.
  static void wakeup();

  static const FlagInventory NO_PARTIAL_DAILY_BONUS, SHOW_ALL_POPUPS, SHOW_LANGUAGE_POPUP,
      LAST_PLAYED_VELTO_SPECIAL, LAST_PLAYED_TOLVANI_AUTO, YULBO_GIFT, SHANG_BISHOP, SHANG_WARRIOR,
      SHANG_MERCHANT, SHANG_DIPLOMAT;
};
using VarloHashInventory = HashInventory;

/// Ids of integer flags (see `IFlagsController`).
namespace VarloIFlagsInventory {

// numbers that the server keeps for the player in some rooms, such as how many free cards are left
inline constexpr int BRESMO_BONUS_STAKE = 1;
inline constexpr int AMBLO_FREE_DAUBERS = 2;
inline constexpr int VELTO_FREE_DAUBERS = 3;
inline constexpr int TOLVANI_FREE_CARDS = 4;
inline constexpr int HALVUK_FREE_EXTRAS = 5;
inline constexpr int WEMDO_FREE_EXTRAS = 6;
inline constexpr int FRULO_FREE_EXTRAS = 7;
inline constexpr int HULMO_FREE_EXTRAS = 38;

// the player's power-ups in the room Yulbo
inline constexpr int YULBO_PWUP_BUTTERFLY = 8;
inline constexpr int YULBO_PWUP_EXTRA_GIFTS = 9;
inline constexpr int YULBO_PWUP_ROOSTER = 10;
inline constexpr int YULBO_PWUP_VOLCANO = 11;
inline constexpr int YULBO_PWUP_BUTTERFLY_DOUBLE = 12;
inline constexpr int YULBO_PWUP_ALOHA = 13;
inline constexpr int YULBO_PWUP_BUTTERFLY_GOLDEN = 14;
inline constexpr int YULBO_RARE_BOUGHT_MINUTES_AGO = 15;

// what rooms remember between two visits
inline constexpr int DERRAVIN_BIKE_PARTS = 16;
inline constexpr int DERRAVIN_BONUS = 17;
inline constexpr int LOBBY_CATEGORY = 18;
inline constexpr int HULMO_GAME_SKIN = 39;
inline constexpr int OMATRA_ZODIAC = 42;
inline constexpr int VORLIP_LOTTERY_STICKS = 52;
inline constexpr int DESSIK_PUZZLE = 65;
inline constexpr int QUENZO_BONUS = 66;
inline constexpr int BRESMO_BONUS = 67;
inline constexpr int ZAVI_BONUS = shared::ZAVI_BONUS;
inline constexpr int TRUNDA_GIFT_COUNT = 89;

// free rounds
inline constexpr int FREE_SPIN_BONUS_CORTUNA = 19;
inline constexpr int FREE_SPIN_BONUS_DESSIK = 20;
inline constexpr int FREE_SPIN_BONUS_QUENZO = 21;
inline constexpr int FREE_SPIN_BONUS_HALVUK = 22;
inline constexpr int FREE_SPIN_BONUS_BRESMO = 23;
inline constexpr int FREE_SPIN_BONUS_ZAVI = 24;
inline constexpr int FREE_SPIN_BONUS_WEMDO = 25;
inline constexpr int FREE_SPIN_BONUS_FRULO = 26;
inline constexpr int FREE_SPIN_BONUS_LOSTREL = 27;
inline constexpr int FREE_SPIN_BONUS_CAZRIN = 28;
inline constexpr int FREE_SPIN_BONUS_DERRAVIN = 29;
inline constexpr int FREE_SPIN_BONUS_AMBLO = 30;
inline constexpr int FREE_SPIN_BONUS_VELTO = 31;
inline constexpr int FREE_SPIN_BONUS_GRELLAN = 32;
inline constexpr int FREE_SPIN_BONUS_TOLVANI = 33;
inline constexpr int FREE_SPIN_BONUS_YULBO = 34;
inline constexpr int FREE_SPIN_BONUS_HULMO = 35;
inline constexpr int FREE_SPIN_BONUS_OMATRA = 36;
inline constexpr int FREE_SPIN_BONUS_TRUNDA = 43;
inline constexpr int FREE_SPIN_BONUS_VORLIP = 44;
inline constexpr int FREE_SPIN_BONUS_RUVALT = 45;
inline constexpr int FREE_SPIN_BONUS_ESTOVA = 46;
inline constexpr int FREE_SPIN_BONUS_PIRRAK = 47;
inline constexpr int FREE_SPIN_BONUS_DUNVEL = 48;
inline constexpr int FREE_SPIN_BONUS_SERAVO = 49;
inline constexpr int FREE_SPIN_BONUS_KOLMET = 50;
inline constexpr int FREE_SPIN_BONUS_BRIVANA = 51;
inline constexpr int FREE_SPIN_BONUS_GLIMRA = 92;

// numbers of free rounds that VIP players have in each room
inline constexpr int FREE_SPIN_VIP_CORTUNA = 69;
inline constexpr int FREE_SPIN_VIP_QUENZO = 70;
inline constexpr int FREE_SPIN_VIP_BRESMO = 71;
inline constexpr int FREE_SPIN_VIP_ZAVI = shared::FREE_SPIN_VIP_ZAVI;
inline constexpr int FREE_SPIN_VIP_LOSTREL = 73;
inline constexpr int FREE_SPIN_VIP_CAZRIN = 74;
inline constexpr int FREE_SPIN_VIP_DERRAVIN = 75;
inline constexpr int FREE_SPIN_VIP_GRELLAN = 76;
inline constexpr int FREE_SPIN_VIP_YULBO = 77;
inline constexpr int FREE_SPIN_VIP_HULMO = 78;
inline constexpr int FREE_SPIN_VIP_OMATRA = 79;
inline constexpr int FREE_SPIN_VIP_TRUNDA = 80;
inline constexpr int FREE_SPIN_VIP_VORLIP = 81;
inline constexpr int FREE_SPIN_VIP_RUVALT = 82;
inline constexpr int FREE_SPIN_VIP_ESTOVA = 83;
inline constexpr int FREE_SPIN_VIP_NUBELO = 88;
inline constexpr int FREE_SPIN_VIP_GLIMRA = 90;

// the age gate
inline constexpr int AGE_VERIFICATION_LOCK_TENTATIVES = 40;
inline constexpr int AGE_VERIFICATION_LOCK_TIMEOUT = 41;

// the player's choices: the announcer's voice, and in each bingo room the mark for called numbers
inline constexpr int VOICE = 53;
inline constexpr int AMBLO_DAUBER = 54;
inline constexpr int VELTO_DAUBER = 56;
inline constexpr int TOLVANI_DAUBER = 58;
inline constexpr int GRELLAN_DAUBER = 60;
inline constexpr int YULBO_DAUBER = 62;
inline constexpr int TRUNDA_DAUBER = 64;
inline constexpr int GLIMRA_DAUBER = 91;

// Not used by this game: the slot machines of another app of ours store here what they remember between two
// visits.
inline constexpr int VEGAS_VK_STREAK = 93;
inline constexpr int SHANG_STAKE = 94;
inline constexpr int DAZZLE_STREAK = 95;

// gifts of the chat
inline constexpr int ZUV_GIFT_GIFT1 = 23019;
inline constexpr int ZUV_GIFT_GIFT2 = 23121;
inline constexpr int ZUV_GIFT_GIFT3 = 23122;
inline constexpr std::array ZUV_GIFTS{ZUV_GIFT_GIFT1, ZUV_GIFT_GIFT2, ZUV_GIFT_GIFT3};

/// Finds the integer flag that counts the player's free items in a room, such as free spins.
struct FreeItems {
  /// Returns the id of the flag that counts the player's free items in `game`, such as free rounds. 0 for a
  /// game without free items.
  int get(const Gamee& game) const;
};
inline constexpr FreeItems FREE_ITEMS;

}  // namespace VarloIFlagsInventory

}  // namespace varlo
