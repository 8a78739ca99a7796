/*
 * Holds the ids under which the game asks `Sounds` to play something, as plain string constants.
 * What counts is the text, not the constant's name: TOURNEY_STARTED stands for "comecou". The
 * packs in varlo_sounds.cpp repeat these texts as literals instead of using the constants, so a
 * text has to be changed in both places, or the id and the list no longer match. The constants are
 * C strings, so == between two of them compares addresses, not letters.
 */
#pragma once

#include "varlo/base.h"

namespace varlo {

/// The sounds of the HUD and its screens. Names that end in _LOC are lines of the announcer.
struct SoundID {
  // The LEVEL_UP sounds are listed in `HudAsyncSoundsPack`, not in the synchronous pack, so a
  // program that uses the packs must not count on them before the asynchronous one has been
  // announced.
  static constexpr auto LEVEL_UP_FX = "LEVEL_UP_FX";
  static constexpr auto LEVEL_UP_SEAGULL = "LEVEL_UP_SEAGULL";
  static constexpr auto LEVEL_UP_THEME = "LEVEL_UP_THEME";
  static constexpr auto LEVEL_UP_SLOT_SPIN = "LEVEL_UP_SLOT_SPIN";
  static constexpr auto LEVEL_UP_SLOT_STOP = "LEVEL_UP_SLOT_STOP";
  static constexpr auto LEVEL_UP_UNLOCKED = "LEVEL_UP_UNLOCKED";
  static constexpr auto ACHIEVEMENTS_CHANGE_PAGE = "ACHIEVEMENTS_CHANGE_PAGE";
  static constexpr auto INCOMING_SUPPORT_MESSAGE = "INCOMING_SUPPORT_MESSAGE";
  static constexpr auto ACHIEVEMENT_CLICK = "ACHIEVEMENT_CLICK";
  static constexpr auto BIRTHDAYCARD_PARTY = "BIRTHDAYCARD_PARTY";
  static constexpr auto BIRTHDAYCARD_SIGN = "BIRTHDAYCARD_SIGN";
  static constexpr auto PURCHASE_TABS = "PURCHASE_TABS";
  static constexpr auto HEART_BUBBLES = "HEART_BUBBLES";
  // COLLECT_CHIPS, COLLECT_CASH and CASH_HELPER are in `HudSyncSoundsPack`, unlike their
  // neighbours above and below.
  static constexpr auto COLLECT_CHIPS = "COLLECT_CHIPS";
  static constexpr auto COLLECT_CASH = "COLLECT_CASH";
  static constexpr auto CASH_HELPER = "CASH_HELPER";
  // The three charity sounds and ACHIEVEMENT_UNLOCKED are in neither of the two HUD packs. A
  // program that relies on those packs has to load them in another way before it plays them.
  static constexpr auto CHARITY_DONATION = "CHARITY_DONATION";
  static constexpr auto CHARITY_DOLPHIN = "CHARITY_DOLPHIN";
  static constexpr auto CHARITY_SLIDER = "CHARITY_SLIDER";
  static constexpr auto ACHIEVEMENT_UNLOCKED = "ACHIEVEMENT_UNLOCKED";

  // From here on the texts differ from the names of the constants. The five TOURNEY sounds without
  // _LOC belong to the asynchronous pack.
  static constexpr auto TOURNEY_POSITION_DOWN = "cai_posicao";
  static constexpr auto TOURNEY_POSITION_UP = "sobe_posicao";
  static constexpr auto TOURNEY_STARTED = "comecou";
  static constexpr auto TOURNEY_ENDED = "terminou";
  static constexpr auto TOURNEY_WARMING_UP = "vai_comecar_v2";
  // The two _LOC texts are names for `playVoice`, not complete ids. The synchronous pack lists
  // them with a language prefix but without a voice, so they need `ignoreVoiceID`. The Italian
  // file, for example, is "IT_comecou_torneio_CLASS".
  static constexpr auto TOURNEY_STARTED_LOC = "comecou_torneio_CLASS";
  static constexpr auto TOURNEY_ENDED_LOC = "encerrou_torneio_CLASS";
  // The sounds from here to the end of the struct are all listed in the synchronous pack.
  static constexpr auto PURCHASE_PLIM = "plim";
  static constexpr auto PURCHASE_WHEEL_SPINNING_LOOP = "roleta_girando_looping";
  static constexpr auto PURCHASE_WHEEL_PRIZE = "roleta_premio";
  static constexpr auto PURCHASE_VIP_BAR = "barra_crescendo";
  static constexpr auto PURCHASE_VIP_STARS = "estrela_subindo";
  static constexpr auto PURCHASE_VIP_CLAPS = "vip_palmas";
  static constexpr auto PURCHASE_VIP_UPGRADE = "vip_upgrade";
  static constexpr auto ZUV_SEND = "zuv_send_message";
  static constexpr auto ZUV_RECEIVE = "zuv_receive_message_01";
  static constexpr auto MIRSOLEN_VIP_LVL_UP = "mirsolen_trilha_viplvup";
  static constexpr auto MIRSOLEN_VIP_EXCHANGE_GAME_ITEM = "mirsolen_star_exchange_game";
  static constexpr auto MIRSOLEN_VIP_RISE_BAR = "mirsolen_vip_rise_bar";
  static constexpr auto MIRSOLEN_VIP_SCREEN = "mirsolen_vip_screen_v5";
  static constexpr auto MIRSOLEN_STORE_OPEN = "mirsolen_tela_loja_03";
  static constexpr auto MIRSOLEN_STORE_2x1 = "mirsolen_2x1_v2";
  static constexpr auto MIRSOLEN_STORE_COLLECT_CHIPS_CR1 = "mirsolen_collect_chips_cr1";
  static constexpr auto MIRSOLEN_STORE_COLLECT_CHIPS_CR2 = "mirsolen_collect_chips_cr2";
  static constexpr auto MIRSOLEN_DAILYDEAL_SPIN = "mirsolen_daily_deal_spin";
  static constexpr auto MIRSOLEN_DAILYDEAL_STOP = "mirsolen_daily_deal_stop";
  static constexpr auto MIRSOLEN_DAILYDEAL_MELODY = "mirsolen_daily_melody";
  static constexpr auto MIRSOLEN_LUCKYSPIN_DEAL = "mirsolen_lucky_spin_deal";
  static constexpr auto MIRSOLEN_LUCKYSPIN_SPIN = "mirsolen_lucky_spin_gira";
  static constexpr auto MIRSOLEN_LUCKYSPIN_PRIZE = "mirsolen_lucky_spin_prize";
  static constexpr auto MIRSOLEN_LUCKYSPIN_START = "mirsolen_lucky_spin_start";
  static constexpr auto MIRSOLEN_MISSION_COMPLETE = "mirsolen_mission_complete";
  static constexpr auto MIRSOLEN_POPUP_MELODY = "mirsolen_popup_melody_v2";
  static constexpr auto MIRSOLEN_POPUP_DECISION = "mirsolen_profile_screen_v3";
};

/// The sounds that all screens share.
struct CommonSoundID {
  // The ids down to MIRSOLEN_NAVIGATION_SWIPE are the same set as in `CommonSoundEmbeds`.
  // `TouchSounds` plays CLICK_01 for both its normal and its soft click, so another text here
  // changes both.
  static constexpr auto CLICK_01 = "CLICK_01";
  static constexpr auto CLICK_02 = "CLICK_02";
  static constexpr auto FX_STAR = "ESTRELA";
  static constexpr auto SPIN_STOP = "SPIN_STOP";
  static constexpr auto SPIN_LOOP = "SPIN_LOOP";
  static constexpr auto SPIN_BOTAO = "SPIN_BOTAO";
  static constexpr auto PURCHASE_BREAK_FISH = "quebra_zivovo";
  static constexpr auto PURCHASE_COLLECT_BIG = "coleta_grande";
  static constexpr auto PURCHASE_COLLECT_MED = "coleta_media";
  static constexpr auto PURCHASE_COLLECT_SMALL = "coleta_pequena";
  static constexpr auto MIRSOLEN_TOUCH_FAIL = "mirsolen_touch_fail";
  static constexpr auto MIRSOLEN_TOUCH_POSITIVE = "mirsolen_touch_positive";
  static constexpr auto MIRSOLEN_STORE_BUY_MELODY = "mirsolen_buy_melody";
  static constexpr auto MIRSOLEN_NAVIGATION_SWIPE = "mirsolen_navigation_v5";
  // The ids from COUNTER on are not in `CommonSoundEmbeds`, so creating a `HudSyncSoundsPack`,
  // which announces that list, does not announce them.
  static constexpr auto COUNTER = "contador";
  static constexpr auto PEEL = "filar_v2";
  static constexpr auto HEART = "batida_coracao";
  static constexpr auto GERAL_BUTTON_1 = "geral_botao_1";
  static constexpr auto GERAL_BUTTON_2 = "geral_botao_2";
  static constexpr auto GERAL_COLLECT_MONEY = "geral_coleta_dinheiro";
  static constexpr auto GERAL_COLLECT_COINS = "geral_coleta_fichas";
  static constexpr auto SOUNDTRACK_SOLLEX = "trilha_sollex";
  static constexpr auto SOUNDTRACK_BOSSA = "trilha_bossa";
  static constexpr auto SOUNDTRACK_CARNIVAL = "trilha_carnival";
  static constexpr auto SOUNDTRACK_DAZZLE = "trilha_dazzle";
  static constexpr auto SOUNDTRACK_FIESTA = "trilha_fiesta";
  static constexpr auto SOUNDTRACK_HOUSE = "trilha_house";
  static constexpr auto SOUNDTRACK_KARAOKE = "trilha_karaoke";
  static constexpr auto SOUNDTRACK_POKER = "trilha_poker";
  static constexpr auto SOUNDTRACK_SHANG = "trilha_shang";
  static constexpr auto SOUNDTRACK_WILD = "trilha_wild";
};

}  // namespace varlo
