/*
 * Gives the room's code constants for the keys of its sounds, so that callers such as `ChooseKart`
 * and `KartCar` hand a constant to `playFx` and not a string. It holds no state and no logic: each
 * constant points to a literal that is fixed at compile time. Two pairs of names share a key, so
 * those events sound alike, but one of them can get its own sound without a change at the callers.
 */
#pragma once

namespace varlo::zavi {

/// The sounds of the room.
struct SoundID {
  // music
  static constexpr auto INTRO = "bgm_zavi_intro";
  static constexpr auto LOOP = "bgm_zavi_looping";
  static constexpr auto KART_LOOP = "bgm_kart_looping";

  // balls and the peel
  static constexpr auto BALL_HIT = "shoot_ball";
  // Has the same key as `BALL_HIT`. If both are to change, both lines must be edited.
  static constexpr auto BALL_SHOT = "shoot_ball";
  static constexpr auto EXTRA_BALL_SHOT = "shoot_ball_end";
  static constexpr auto EXTRA_BALL_ACTIVATED = "extra_ball_available";
  // Shares its key with `EXTRA_BALL_ACTIVATED`, so the two cannot be told apart by ear.
  static constexpr auto SUPER_EXTRA_BALL_ACTIVATED = "extra_ball_available";
  static constexpr auto HEART_BEAT = "heart_beat";
  static constexpr auto PEEL = "peel";
  static constexpr auto PEEL_HIT1 = "peel_end";
  static constexpr auto PEEL_AUTOMATIC = "peel_automatic";
  static constexpr auto POWERUP_RADOV_BALL = "powerup_radov_ball";

  // buttons
  static constexpr auto BUTTON_CLICK = "button_click";
  static constexpr auto BUTTON_SHUFFLE = "trocar_cartela";
  static constexpr auto BET1 = "bet1";
  static constexpr auto BET2 = "bet2";
  static constexpr auto BET3 = "bet3";
  // The numbers jump from 3 to 5 and then to 10, so code that picks one of these needs a case for
  // each and cannot simply count up.
  static constexpr auto BET5 = "bet5";
  static constexpr auto BET10 = "bet10";

  // prizes
  static constexpr auto COINS_COLLECT = "collect_prize";
  static constexpr auto CASHIM_COLLECT = "coleta_cashim";
  static constexpr auto PRIZES_SINGLE_LINE = "single_line_prize";
  static constexpr auto PRIZES_DOUBLE_LINE = "double_line_prize";
  static constexpr auto PRIZES_BOX = "square_prize";
  static constexpr auto PRIZES_FULL = "bingo_prize";

  // lines of the announcer
  static constexpr auto LOC_PRIZES_FULL = "bingo_prize_CLASS";
  static constexpr auto LOC_PRIZES_DOUBLE_LINE = "double_line_prize_CLASS";
  static constexpr auto LOC_PRIZES_BOX = "square_prize_CLASS";
  static constexpr auto LOC_PRIZES_ACCUMULATED = "prize_accumulated_CLASS";

  // the board
  static constexpr auto ROLL_DICE = "roll_dice";
  static constexpr auto DICE_COUNT = "dice_count";
  static constexpr auto BOARD_WALKER = "board_walker";
  static constexpr auto COLLECT_BOARD_ITEM = "collect_board_item";
  static constexpr auto COLLECT_BOARD_EMPTY_ITEM = "collect_board_empty_item";
  static constexpr auto BOARD_TRANSITION = "board_transition";
  static constexpr auto POWERUP_BOMB = "powerup_bomb";
  static constexpr auto POWERUP_HAMMER = "powerup_hammer";

  // the kart race
  static constexpr auto KART_BOOST_BIG = "kart_big_boost";
  // `ChooseKart::choose` plays this when a kart is picked, so a new key changes that screen too.
  static constexpr auto KART_BOOST_MEDIUM = "kart_medium_boost";
  static constexpr auto KART_BOOST_SMALL = "kart_small_boost";
  static constexpr auto KART_BOOST_FAIL = "kart_boost_fail";
  static constexpr auto KART_CHECKPOINT = "kart_checkpoint";
  static constexpr auto KART_SLOT = "kart_slot";
  static constexpr auto KART_SLOT_STOP = "kart_slot_stop";
  static constexpr auto KART_SHORT_END = "kart_short_end";
  static constexpr auto KART_LONG_END = "kart_long_end";
};

}  // namespace varlo::zavi
