#pragma once

#include <algorithm>
#include <cstdint>
#include <iterator>

#include "domain/shared_numbers.h"

namespace varlo {

/// Names, pictures and colours of a VIP level. Level 0 means no VIP player.
struct VipLevel {
  static constexpr int HIGHEST = shared::HIGHEST_VIP_LEVEL;
  /// Returns the names, pictures and colours of a VIP level. `stars` is the number of the level.
  static constexpr const VipLevel& of(int stars);

  // Keys of the dictionary.
  const char* name;
  const char* jewel;
  const char* benefits;  ///< what the level offers, one benefit on each line
  const char* description;
  // Pictures that every screen can show, because they are always loaded.
  const char* gem;
  const char* smallGem;
  const char* lock;
  // Pictures that are loaded with the VIP screen.
  const char* photoFrame;
  const char* card;
  const char* cardButton;
  const char* banner;
  const char* band;  ///< for packages

  std::uint32_t color;  ///< the level's colour for backgrounds with light text on them
  std::uint32_t titleColor;
  std::uint32_t textColor;
};

inline constexpr VipLevel VIP_LEVELS[] = {
    {"vipBecomeVip", "", "", "", "vipseal2_sk", "", "viplock_sk", "vip_photo", "vip_card1", "", "",
     "bt_prize_color1", 0x51545E, 0xFFFFFF, 0xFFFFFF},
    {"Vip1Name", "jewelvip1", "Vip1Desc", "descVip1", "gem1", "gauge-1gemG_sk", "ametista_lock_sk",
     "vip_photo_amethyst", "vip_card2", "bt_card_amethyst", "vip_title02", "bt_prize_color2", 0x85176D,
     0xFF99FF, 0xFEDCFE},
    {"Vip2Name", "jewelvip2", "Vip2Desc", "descVip2", "gem2", "gauge-2gemG_sk", "topazio_lock_sk",
     "vip_photo_topaz", "vip_card3", "bt_card_topaz", "vip_title04", "bt_prize_color3", 0x092C8C, 0x00CCFF,
     0x99C7FF},
    {"Vip3Name", "jewelvip3", "Vip3Desc", "descVip3", "gem3", "gauge-3gemG_sk", "esmeralda_lock_sk",
     "vip_photo_emerald", "vip_card4", "bt_card_emerald", "vip_title05", "bt_prize_color4", 0x025F0C,
     0x0AD728, 0x7AE105},
    {"Vip4Name", "jewelvip4", "Vip4Desc", "Vip4Desc", "gem4", "gauge-4gemG_sk", "opal_lock_sk",
     "vip_photo_opal", "vip_card5", "bt_card_opal", "vip_title06", "bt_prize_color5", 0x0D797C, 0xFFFFFF,
     0x00FFE2},
};

static_assert(std::size(VIP_LEVELS) == VipLevel::HIGHEST + 1);

constexpr const VipLevel& VipLevel::of(int stars) { return VIP_LEVELS[std::clamp(stars, 0, HIGHEST)]; }

}  // namespace varlo
