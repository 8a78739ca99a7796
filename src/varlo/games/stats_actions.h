/*
 * Holds one table of money actions, which is expanded three times: to declare the constants in the
 * class, to define them in the source file, and to build the rows that `mapTourneyAction`
 * searches. A new row thus reaches all three places at once. Code refers to an action by the
 * address of its constant, and the lookup from action to game compares these addresses, so a copy
 * of a `StatsAction` would not be found. `wakeup` has to be called at the start, as it ties the
 * source file with the definitions into the program.
 */
#pragma once

#include "domain/money/stats_action.h"
#include "domain/shared_numbers.h"
#include "varlo/games/games.h"

namespace varlo {

/// All reasons for which the player gets or spends money. Each row has the name, the number in messages,
/// whether the app with many rooms sends the reason to the server, a factor for the experience that spent
/// money gives, and the game whose tournaments count the prize.
#define VARLO_STATS_ACTIONS(ACTION)                                       \
  /* login rewards */                                                     \
  ACTION(LOGIN_TIMEBONUS, 3, true, 0, NoGame)                             \
  ACTION(LOGIN_LEVELUP, shared::LEVEL_UP, true, 0, NoGame)                \
  ACTION(LOGIN_TOURNEY_PAYOUT, shared::TOURNEY_PAYOUT, false, 0, NoGame)  \
  ACTION(LOGIN_TIMEBONUS_EXPEDITE, 6, true, 0, NoGame)                    \
  ACTION(LOGIN_DEALSPIN, shared::DEAL_SPIN, true, 0, NoGame)              \
  /* bingo rooms */                                                       \
  ACTION(AMBLO_NEWBIE_PT_PAYOUT, 120, false, 0, AmbloBingoo)              \
  ACTION(AMBLO_NEWBIE_PT_CARDS, 121, true, 1, NoGame)                     \
  ACTION(AMBLO_NEWBIE_EN_PAYOUT, 128, false, 0, AmbloBingoo)              \
  ACTION(AMBLO_NEWBIE_EN_CARDS, 129, true, 1, NoGame)                     \
  ACTION(VELTO_PRO_PT_PAYOUT, 134, false, 0, VeltoBingoo)                 \
  ACTION(VELTO_PRO_PT_CARDS, 135, true, 1, NoGame)                        \
  ACTION(VELTO_PRO_EN_PAYOUT, 138, false, 0, VeltoBingoo)                 \
  ACTION(VELTO_PRO_EN_CARDS, 139, true, 1, NoGame)                        \
  ACTION(VELTO_PRO_LC_PT_PAYOUT, 140, false, 0, VeltoBingoo)              \
  ACTION(VELTO_PRO_LC_PT_CARDS, 141, true, 1, NoGame)                     \
  ACTION(VELTO_PRO_LC_EN_PAYOUT, 144, false, 0, VeltoBingoo)              \
  ACTION(VELTO_PRO_LC_EN_CARDS, 145, true, 1, NoGame)                     \
  ACTION(VELTO_SPECIAL_PT_PAYOUT, 146, false, 0, VeltoBingoo)             \
  ACTION(VELTO_SPECIAL_PT_CARDS, 147, true, 1, NoGame)                    \
  ACTION(VELTO_SPECIAL_EN_PAYOUT, 150, false, 0, VeltoBingoo)             \
  ACTION(VELTO_SPECIAL_EN_CARDS, 151, true, 1, NoGame)                    \
  ACTION(VELTO_SPECIAL_LC_PT_PAYOUT, 152, false, 0, VeltoBingoo)          \
  ACTION(VELTO_SPECIAL_LC_PT_CARDS, 153, true, 1, NoGame)                 \
  ACTION(VELTO_SPECIAL_LC_EN_PAYOUT, 156, false, 0, VeltoBingoo)          \
  ACTION(VELTO_SPECIAL_LC_EN_CARDS, 157, true, 1, NoGame)                 \
  ACTION(TOLVANI_DIVER_PAYOUT, 160, false, 0, TolvaniBingoo)              \
  ACTION(TOLVANI_DIVER_CARDS, 161, true, 1, NoGame)                       \
  ACTION(TOLVANI_DIVER_POWERUPS, 162, true, 1, NoGame)                    \
  ACTION(TOLVANI_DIVER_EN_PAYOUT, 166, false, 0, TolvaniBingoo)           \
  ACTION(TOLVANI_DIVER_EN_CARDS, 167, true, 1, NoGame)                    \
  ACTION(TOLVANI_DIVER_EN_POWERUPS, 168, true, 1, NoGame)                 \
  ACTION(TOLVANI_AUTO_EN_PAYOUT, 175, false, 0, TolvaniBingoo)            \
  ACTION(TOLVANI_AUTO_EN_CARDS, 176, true, 1, NoGame)                     \
  ACTION(TOLVANI_AUTO_EN_POWERUPS, 177, true, 1, NoGame)                  \
  ACTION(TOLVANI_DIVER_MINIGAME, 178, true, 0, TolvaniBingoo)             \
  ACTION(TOLVANI_DIVER_EN_MINIGAME, 180, true, 0, TolvaniBingoo)          \
  ACTION(TOLVANI_AUTO_EN_MINIGAME, 183, true, 0, TolvaniBingoo)           \
  ACTION(GRELLAN_EN_PAYOUT, 318, false, 0, GrellanBingoo)                 \
  ACTION(GRELLAN_EN_CARDS, 319, true, 1, NoGame)                          \
  ACTION(GRELLAN_EN_SIDE, 320, false, 0, GrellanBingoo)                   \
  ACTION(GRELLAN_EN_FRIENDS, 321, false, 0, GrellanBingoo)                \
  ACTION(GRELLAN_EN_LAST_CALL, 324, false, 0, GrellanBingoo)              \
  ACTION(GRELLAN_EN_CARDS_SIDE, 329, true, 1, NoGame)                     \
  ACTION(GRELLAN_EN_CARDS_LC, 330, true, 1, NoGame)                       \
  ACTION(YULBO_PT_PAYOUT, 360, false, 0, YulboBingoo)                     \
  ACTION(YULBO_PT_CARDS, 361, true, 1, NoGame)                            \
  ACTION(YULBO_EN_PAYOUT, 362, false, 0, YulboBingoo)                     \
  ACTION(YULBO_EN_CARDS, 363, true, 1, NoGame)                            \
  ACTION(YULBO_PT_PACKS, 364, true, 1, NoGame)                            \
  ACTION(YULBO_EN_PACKS, 365, true, 1, NoGame)                            \
  ACTION(YULBO_PT_GIFTS, 366, true, 1, NoGame)                            \
  ACTION(YULBO_EN_GIFTS, 367, true, 1, NoGame)                            \
  ACTION(YULBO_PT_BONUS, 368, true, 1, NoGame)                            \
  ACTION(YULBO_EN_BONUS, 369, true, 1, NoGame)                            \
  ACTION(TRUNDA_PT_PAYOUT, 430, false, 0, TrundaBingoo)                   \
  ACTION(TRUNDA_PT_CARDS, 431, true, 1, NoGame)                           \
  ACTION(TRUNDA_EN_PAYOUT, 432, false, 0, TrundaBingoo)                   \
  ACTION(TRUNDA_EN_CARDS, 433, true, 1, NoGame)                           \
  ACTION(TRUNDA_PT_GPS, 434, true, 1, TrundaBingoo)                       \
  ACTION(TRUNDA_EN_GPS, 435, true, 1, TrundaBingoo)                       \
  ACTION(TRUNDA_PT_TURBO_RIDE, 436, false, 1, TrundaBingoo)               \
  ACTION(TRUNDA_EN_TURBO_RIDE, 437, false, 1, TrundaBingoo)               \
  ACTION(TRUNDA_TUTORIAL, 438, false, 1, TrundaBingoo)                    \
  ACTION(GLIMRA_PT_PAYOUT, 520, false, 0, GlimraBingoo)                   \
  ACTION(GLIMRA_PT_CARDS, 521, true, 1, NoGame)                           \
  ACTION(GLIMRA_EN_PAYOUT, 522, false, 0, GlimraBingoo)                   \
  ACTION(GLIMRA_EN_CARDS, 523, true, 1, NoGame)                           \
  /* video-bingo rooms and the slot room */                               \
  ACTION(CORTUNA_PAYOUT, 200, true, 0, CortunaVBB)                        \
  ACTION(CORTUNA_PAYOUTEXTRA, 201, true, 0, CortunaVBB)                   \
  ACTION(CORTUNA_PAYOUTSUPEREXTRA, 202, true, 0, CortunaVBB)              \
  ACTION(CORTUNA_NEWROUND, 203, true, 0.42, NoGame)                       \
  ACTION(CORTUNA_EXTRAS, 204, true, 0.22, NoGame)                         \
  ACTION(CORTUNA_SUPEREXTRAS, 205, true, 0.22, NoGame)                    \
  ACTION(QUENZO_PAYOUT, 210, true, 0, QuenzoVBB)                          \
  ACTION(QUENZO_PAYOUTEXTRA, 211, true, 0, QuenzoVBB)                     \
  ACTION(QUENZO_PAYOUTBONUS, 212, true, 0, QuenzoVBB)                     \
  ACTION(QUENZO_NEWROUND, 213, true, 0.42, NoGame)                        \
  ACTION(QUENZO_EXTRAS, 214, true, 0.22, NoGame)                          \
  ACTION(HALVUK_PAYOUT, 220, true, 0, HalvukVBB)                          \
  ACTION(HALVUK_PAYOUTEXTRA, 221, true, 0, HalvukVBB)                     \
  ACTION(HALVUK_PAYOUTSUPEREXTRA, 222, true, 0, HalvukVBB)                \
  ACTION(HALVUK_PAYOUTBONUS, 223, true, 0, HalvukVBB)                     \
  ACTION(HALVUK_NEWROUND, 224, true, 0.42, NoGame)                        \
  ACTION(HALVUK_EXTRAS, 225, true, 0.22, NoGame)                          \
  ACTION(HALVUK_SUPEREXTRAS, 226, true, 0.12, NoGame)                     \
  ACTION(DESSIK_SPIN_PAYOUT, 230, true, 0, DessikSlott)                   \
  ACTION(DESSIK_SPIN, 231, true, 0.35, NoGame)                            \
  ACTION(DESSIK_FREE_SPIN_PAYOUT, 232, true, 0, DessikSlott)              \
  ACTION(DESSIK_JEWELS_PAYOUT, 233, true, 0, DessikSlott)                 \
  ACTION(DESSIK_DIAMONDS_PAYOUT, 234, true, 0, DessikSlott)               \
  ACTION(DESSIK_PUZZLE_BONUS, 235, true, 0.35, NoGame)                    \
  ACTION(DESSIK_PUZZLE_BONUS_PAYOUT, 236, true, 0, DessikSlott)           \
  ACTION(BRESMO_PAYOUT, 240, true, 0, BresmoVBB)                          \
  ACTION(BRESMO_PAYOUTEXTRA, 241, true, 0, BresmoVBB)                     \
  ACTION(BRESMO_PAYOUTSUPEREXTRA, 242, true, 0, BresmoVBB)                \
  ACTION(BRESMO_NEWROUND, 243, true, 0.42, NoGame)                        \
  ACTION(BRESMO_EXTRAS, 244, true, 0.22, NoGame)                          \
  ACTION(BRESMO_SUPEREXTRAS, 245, true, 0.12, NoGame)                     \
  ACTION(ZAVI_PAYOUT, 250, true, 0, ZaviVBB)                              \
  ACTION(ZAVI_PAYOUTEXTRA, 251, true, 0, ZaviVBB)                         \
  ACTION(ZAVI_PAYOUTSUPEREXTRA, 252, true, 0, ZaviVBB)                    \
  ACTION(ZAVI_NEWROUND, 253, true, 0.42, NoGame)                          \
  ACTION(ZAVI_EXTRAS, 254, true, 0.22, NoGame)                            \
  ACTION(ZAVI_SUPEREXTRAS, 255, true, 0.12, NoGame)                       \
  ACTION(ZAVI_CASHFISH, 256, true, 0, ZaviVBB)                            \
  ACTION(ZAVI_BONUS_OPTIONS, 257, true, 0.22, NoGame)                     \
  ACTION(ZAVI_BONUS_KART, 258, true, 0, ZaviVBB)                          \
  ACTION(ZAVI_JACKPOT, 259, true, 0, ZaviVBB)                             \
  ACTION(WEMDO_PAYOUT, 340, true, 0, WemdoVBB)                            \
  ACTION(WEMDO_PAYOUTEXTRA, 341, true, 0, WemdoVBB)                       \
  ACTION(WEMDO_PAYOUTSUPEREXTRA, 342, true, 0, WemdoVBB)                  \
  ACTION(WEMDO_PAYOUTBONUS, 343, true, 0, WemdoVBB)                       \
  ACTION(WEMDO_NEWROUND, 344, true, 0.42, NoGame)                         \
  ACTION(WEMDO_EXTRAS, 345, true, 0.22, NoGame)                           \
  ACTION(WEMDO_SUPEREXTRAS, 346, true, 0.12, NoGame)                      \
  ACTION(FRULO_PAYOUT, 350, true, 0, FruloVBB)                            \
  ACTION(FRULO_PAYOUTEXTRA, 351, true, 0, FruloVBB)                       \
  ACTION(FRULO_PAYOUTSUPEREXTRA, 352, true, 0, FruloVBB)                  \
  ACTION(FRULO_PAYOUTBONUS, 353, true, 0, FruloVBB)                       \
  ACTION(FRULO_NEWROUND, 354, true, 0.42, NoGame)                         \
  ACTION(FRULO_EXTRAS, 355, true, 0.22, NoGame)                           \
  ACTION(FRULO_SUPEREXTRAS, 356, true, 0.12, NoGame)                      \
  ACTION(FRULO_PAYOUTALLIN, 357, true, 0, FruloVBB)                       \
  ACTION(FRULO_ALLIN, 358, true, 0.09, NoGame)                            \
  ACTION(FRULO_PAYOUTFREE, 359, true, 0, FruloVBB)                        \
  ACTION(LOSTREL_PAYOUT, 370, true, 0, LostrelVBB)                        \
  ACTION(LOSTREL_PAYOUTEXTRA, 371, true, 0, LostrelVBB)                   \
  ACTION(LOSTREL_PAYOUTSUPEREXTRA, 372, true, 0, LostrelVBB)              \
  ACTION(LOSTREL_PAYOUTMEGAEXTRA, 373, true, 0, LostrelVBB)               \
  ACTION(LOSTREL_NEWROUND, 374, true, 0.42, NoGame)                       \
  ACTION(LOSTREL_EXTRAS, 375, true, 0.22, NoGame)                         \
  ACTION(LOSTREL_SUPEREXTRAS, 376, true, 0.12, NoGame)                    \
  ACTION(LOSTREL_MEGAEXTRAS, 377, true, 0.08, NoGame)                     \
  ACTION(LOSTREL_BIRDS, 378, true, 0, LostrelVBB)                         \
  ACTION(CAZRIN_PAYOUT, 380, true, 0, CazrinVBB)                          \
  ACTION(CAZRIN_PAYOUTEXTRA, 381, true, 0, CazrinVBB)                     \
  ACTION(CAZRIN_PAYOUTSUPEREXTRA, 382, true, 0, CazrinVBB)                \
  ACTION(CAZRIN_PAYOUTBONUS, 383, true, 0, CazrinVBB)                     \
  ACTION(CAZRIN_NEWROUND, 384, true, 0.42, NoGame)                        \
  ACTION(CAZRIN_EXTRAS, 385, true, 0.22, NoGame)                          \
  ACTION(CAZRIN_SUPEREXTRAS, 386, true, 0.12, NoGame)                     \
  ACTION(CAZRIN_MULTIPLIER, 387, true, 0, CazrinVBB)                      \
  ACTION(CAZRIN_FRUIT_BOMBS, 388, true, 0, CazrinVBB)                     \
  ACTION(DERRAVIN_PAYOUT, 390, true, 0, DerravinVBB)                      \
  ACTION(DERRAVIN_PAYOUTEXTRA, 391, true, 0, DerravinVBB)                 \
  ACTION(DERRAVIN_PAYOUTSUPEREXTRA, 392, true, 0, DerravinVBB)            \
  ACTION(DERRAVIN_NEWROUND, 394, true, 0.42, NoGame)                      \
  ACTION(DERRAVIN_EXTRAS, 395, true, 0.22, NoGame)                        \
  ACTION(DERRAVIN_SUPEREXTRAS, 396, true, 0.12, NoGame)                   \
  ACTION(DERRAVIN_BONUS, 397, true, 0, DerravinVBB)                       \
  ACTION(HULMO_CLUBS_PAYOUT, 400, true, 0, HulmoVBB)                      \
  ACTION(HULMO_CLUBS_PAYOUTEXTRA, 401, true, 0, HulmoVBB)                 \
  ACTION(HULMO_CLUBS_PAYOUTSUPEREXTRA, 402, true, 0, HulmoVBB)            \
  ACTION(HULMO_CLUBS_NEWROUND, 403, true, 0.42, NoGame)                   \
  ACTION(HULMO_CLUBS_EXTRAS, 404, true, 0.22, NoGame)                     \
  ACTION(HULMO_CLUBS_SUPEREXTRAS, 405, true, 0.12, NoGame)                \
  ACTION(HULMO_CLUBS_BONUS, 406, true, 0, HulmoVBB)                       \
  ACTION(HULMO_CLUBS_BONUS_WILD, 407, true, 0, HulmoVBB)                  \
  ACTION(HULMO_CLUBS_BONUS_FREE_EXTRAS, 408, true, 0, HulmoVBB)           \
  ACTION(HULMO_HEARTS_BONUS, 409, true, 0, HulmoVBB)                      \
  ACTION(HULMO_HEARTS_BONUS_WILD, 410, true, 0, HulmoVBB)                 \
  ACTION(HULMO_HEARTS_BONUS_FREE_EXTRAS, 411, true, 0, HulmoVBB)          \
  ACTION(HULMO_DIAMONDS_BONUS, 412, true, 0, HulmoVBB)                    \
  ACTION(HULMO_DIAMONDS_BONUS_WILD, 413, true, 0, HulmoVBB)               \
  ACTION(HULMO_DIAMONDS_BONUS_FREE_EXTRAS, 414, true, 0, HulmoVBB)        \
  ACTION(HULMO_HEARTS_PAYOUT, 415, true, 0, HulmoVBB)                     \
  ACTION(HULMO_HEARTS_PAYOUTEXTRA, 416, true, 0, HulmoVBB)                \
  ACTION(HULMO_HEARTS_PAYOUTSUPEREXTRA, 417, true, 0, HulmoVBB)           \
  ACTION(HULMO_HEARTS_NEWROUND, 418, true, 0.42, NoGame)                  \
  ACTION(HULMO_HEARTS_EXTRAS, 419, true, 0.22, NoGame)                    \
  ACTION(HULMO_HEARTS_SUPEREXTRAS, 2001, true, 0.12, NoGame)              \
  ACTION(HULMO_DIAMONDS_PAYOUT, 2002, true, 0, HulmoVBB)                  \
  ACTION(HULMO_DIAMONDS_PAYOUTEXTRA, 2003, true, 0, HulmoVBB)             \
  ACTION(HULMO_DIAMONDS_PAYOUTSUPEREXTRA, 2004, true, 0, HulmoVBB)        \
  ACTION(HULMO_DIAMONDS_NEWROUND, 2005, true, 0.42, NoGame)               \
  ACTION(HULMO_DIAMONDS_EXTRAS, 2006, true, 0.22, NoGame)                 \
  ACTION(HULMO_DIAMONDS_SUPEREXTRAS, 2007, true, 0.12, NoGame)            \
  ACTION(OMATRA_PAYOUT, 420, true, 0, OmatraVBB)                          \
  ACTION(OMATRA_PAYOUTEXTRA, 421, true, 0, OmatraVBB)                     \
  ACTION(OMATRA_PAYOUTSUPEREXTRA, 422, true, 0, OmatraVBB)                \
  ACTION(OMATRA_NEWROUND, 423, true, 0.42, NoGame)                        \
  ACTION(OMATRA_SUPEREXTRAS, 425, true, 0.12, NoGame)                     \
  ACTION(OMATRA_BONUS_EARTH, 426, true, 0, OmatraVBB)                     \
  ACTION(OMATRA_BONUS_WATER, 427, true, 0, OmatraVBB)                     \
  ACTION(OMATRA_BONUS_FIRE, 428, true, 0, OmatraVBB)                      \
  ACTION(OMATRA_BONUS_AIR, 429, true, 0, OmatraVBB)                       \
  ACTION(VORLIP_FISHING_BONUS, 439, true, 0, VorlipVBB)                   \
  ACTION(VORLIP_PAYOUT, 440, true, 0, VorlipVBB)                          \
  ACTION(VORLIP_PAYOUTEXTRA, 441, true, 0, VorlipVBB)                     \
  ACTION(VORLIP_PAYOUTSUPEREXTRA, 442, true, 0, VorlipVBB)                \
  ACTION(VORLIP_NEWROUND, 443, true, 0.42, NoGame)                        \
  ACTION(VORLIP_EXTRAS, 444, true, 0.12, NoGame)                          \
  ACTION(VORLIP_SUPEREXTRAS, 445, true, 0.12, NoGame)                     \
  ACTION(VORLIP_LOTTERY_SENA, 446, true, 0, VorlipVBB)                    \
  ACTION(VORLIP_LOTTERY_QUINA, 447, true, 0, VorlipVBB)                   \
  ACTION(VORLIP_LOTTERY_QUADRA, 448, true, 0, VorlipVBB)                  \
  ACTION(VORLIP_LOTTERY_TRINCA, 449, true, 0, VorlipVBB)                  \
  ACTION(RUVALT_PAYOUT, 450, true, 0, RuvaltVBB)                          \
  ACTION(RUVALT_PAYOUTEXTRA, 451, true, 0, RuvaltVBB)                     \
  ACTION(RUVALT_PAYOUTSUPEREXTRA, 452, true, 0, RuvaltVBB)                \
  ACTION(RUVALT_NEWROUND, 453, true, 0.42, NoGame)                        \
  ACTION(RUVALT_EXTRAS, 454, true, 0.12, NoGame)                          \
  ACTION(RUVALT_SUPEREXTRAS, 455, true, 0.12, NoGame)                     \
  ACTION(RUVALT_BICHOS_BONUS, 456, true, 0.2, RuvaltVBB)                  \
  ACTION(ESTOVA_PAYOUT, 460, true, 0, EstovaVBB)                          \
  ACTION(ESTOVA_PAYOUTEXTRA, 461, true, 0, EstovaVBB)                     \
  ACTION(ESTOVA_PAYOUTSUPEREXTRA, 462, true, 0, EstovaVBB)                \
  ACTION(ESTOVA_NEWROUND, 463, true, 0.42, NoGame)                        \
  ACTION(ESTOVA_EXTRAS, 464, true, 0.12, NoGame)                          \
  ACTION(ESTOVA_SUPEREXTRAS, 465, true, 0.12, NoGame)                     \
  ACTION(ESTOVA_BONUS, 466, true, 0.12, NoGame)                           \
  ACTION(NUBELO_PAYOUT, 510, true, 0, NubeloVBB)                          \
  ACTION(NUBELO_PAYOUTEXTRA, 511, true, 0, NubeloVBB)                     \
  ACTION(NUBELO_PAYOUTSUPEREXTRA, 512, true, 0, NubeloVBB)                \
  ACTION(NUBELO_NEWROUND, 513, true, 0.42, NoGame)                        \
  ACTION(NUBELO_EXTRAS, 514, true, 0.12, NoGame)                          \
  ACTION(NUBELO_SUPEREXTRAS, 515, true, 0.12, NoGame)                     \
  /* chat gifts */                                                        \
  ACTION(CHAT_GIFT_DELIVER, 300, true, 0, NoGame)                         \
  ACTION(CHAT_GIFT_COLLECTION, 301, true, 0, NoGame)                      \
  /* ranking */                                                           \
  ACTION(RANKING, 951, false, 0, NoGame)                                  \
  /* VIP packages */                                                      \
  ACTION(VIP_PACKAGES, shared::VIP_PACKAGES, true, 0, NoGame)             \
  ACTION(VIP_PACKAGES_AMBLO_CARDS, 982, true, 0, NoGame)                  \
  ACTION(VIP_PACKAGES_VELTO_CARDS, 983, true, 0, NoGame)                  \
  ACTION(VIP_PACKAGES_TOLVANI_CARDS, 984, true, 0, NoGame)                \
  ACTION(VIP_PACKAGES_FREE_HALVUK, 991, true, 0, NoGame)                  \
  ACTION(VIP_PACKAGES_FREE_WEMDO, 992, true, 0, NoGame)                   \
  ACTION(VIP_PACKAGES_FREE_FRULO, 993, true, 0, NoGame)                   \
  /* missions */                                                          \
  ACTION(MISSIONS_DAILY, 1023, true, 0, NoGame)                           \
  ACTION(MISSIONS_MARATHON, 1024, false, 0, NoGame)                       \
  ACTION(MISSIONS_JAMBOREE, 1025, false, 0, NoGame)                       \
  ACTION(MISSIONS_DAILY_REMOTE, 1026, false, 0, NoGame)                   \
  ACTION(MISSIONS_PROMO, 1032, true, 0, NoGame)                           \
  ACTION(MISSIONS_PROMO_REMOTE, 1033, false, 0, NoGame)                   \
  /* free spins */                                                        \
  ACTION(FREE_SPINS_CORTUNA, 801, true, 0, NoGame)                        \
  ACTION(FREE_SPINS_DESSIK, 802, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_QUENZO, 803, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_HALVUK, 804, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_BRESMO, 805, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_ZAVI, 806, true, 0, NoGame)                           \
  ACTION(FREE_SPINS_WEMDO, 807, true, 0, NoGame)                          \
  ACTION(FREE_SPINS_FRULO, 808, true, 0, NoGame)                          \
  ACTION(FREE_SPINS_LOSTREL, 809, true, 0, NoGame)                        \
  ACTION(FREE_SPINS_CAZRIN, 810, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_DERRAVIN, 811, true, 0, NoGame)                       \
  ACTION(FREE_SPINS_AMBLO, 812, true, 0, NoGame)                          \
  ACTION(FREE_SPINS_VELTO, 813, true, 0, NoGame)                          \
  ACTION(FREE_SPINS_GRELLAN, 814, true, 0, NoGame)                        \
  ACTION(FREE_SPINS_TOLVANI, 815, true, 0, NoGame)                        \
  ACTION(FREE_SPINS_YULBO, 816, true, 0, NoGame)                          \
  ACTION(FREE_SPINS_HULMO, 817, true, 0, NoGame)                          \
  ACTION(FREE_SPINS_OMATRA, 818, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_TRUNDA, 819, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_VORLIP, 820, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_RUVALT, 821, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_ESTOVA, 822, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_PIRRAK, 823, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_DUNVEL, 824, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_SERAVO, 825, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_KOLMET, 826, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_NUBELO, 827, true, 0, NoGame)                         \
  ACTION(FREE_SPINS_GLIMRA, 828, true, 0, NoGame)                         \
  /* VIP spins */                                                         \
  ACTION(VIP_SPINS_TRUNDA, 851, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_VORLIP, 852, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_RUVALT, 853, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_ESTOVA, 854, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_PIRRAK, 855, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_DUNVEL, 856, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_SERAVO, 857, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_KOLMET, 858, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_NUBELO, 859, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_GLIMRA, 860, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_CAZRIN, 985, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_DERRAVIN, 986, true, 0, NoGame)                        \
  ACTION(VIP_SPINS_GRELLAN, 987, true, 0, NoGame)                         \
  ACTION(VIP_SPINS_OMATRA, 988, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_YULBO, 989, true, 0, NoGame)                           \
  ACTION(VIP_SPINS_HULMO, 990, true, 0, NoGame)                           \
  ACTION(VIP_SPINS_CORTUNA, 995, true, 0, NoGame)                         \
  ACTION(VIP_SPINS_QUENZO, 996, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_BRESMO, 997, true, 0, NoGame)                          \
  ACTION(VIP_SPINS_ZAVI, 998, true, 0, NoGame)                            \
  ACTION(VIP_SPINS_LOSTREL, 999, true, 0, NoGame)                         \
  /* machines of the sibling app */                                       \
  ACTION(HOUSE_SPIN_STAKE, 1101, true, 1, HouseSlott)                     \
  ACTION(HOUSE_SPIN_PAYOUT, 1102, true, 0, HouseSlott)                    \
  ACTION(HOUSE_BONUS, 1103, true, 0, HouseSlott)                          \
  ACTION(HOUSE_FREE_SPIN_PAYOUT, 1104, true, 0, HouseSlott)               \
  ACTION(HOUSE_FREE_SPIN_STAKE, 1105, true, 1, HouseSlott)                \
  ACTION(HOUSE_DARTS_STAKE, 1106, true, 1, HouseSlott)                    \
  ACTION(BOSSA_PAYOUT, 1201, true, 0, BossaVBB)                           \
  ACTION(BOSSA_PAYOUT_EXTRA, 1202, true, 0, BossaVBB)                     \
  ACTION(BOSSA_PAYOUT_SUPER_EXTRA, 1203, true, 0, BossaVBB)               \
  ACTION(BOSSA_PAYOUT_BONUS, 1204, true, 0, BossaVBB)                     \
  ACTION(BOSSA_NEWROUND, 1205, true, 1, BossaVBB)                         \
  ACTION(BOSSA_EXTRAS, 1206, true, 1, BossaVBB)                           \
  ACTION(BOSSA_SUPER_EXTRAS, 1207, true, 1, BossaVBB)                     \
  ACTION(BOSSA_BONUS, 1208, true, 0, BossaVBB)                            \
  ACTION(SHANG_SPIN_STAKE, 1251, true, 1, ShangBJJ)                       \
  ACTION(SHANG_SPIN_PAYOUT, 1252, true, 0, ShangBJJ)                      \
  ACTION(SHANG_DOUBLE_DRAGON_PAYOUT, 1253, true, 0, ShangBJJ)             \
  ACTION(SHANG_MERCHANT_STAKE, 1254, true, 1, ShangBJJ)                   \
  ACTION(SHANG_BONUS, 1256, true, 0, ShangBJJ)                            \
  ACTION(WILD_SPIN_STAKE, 1261, true, 1, WildSlott)                       \
  ACTION(WILD_SPIN_PAYOUT, 1262, true, 0, WildSlott)                      \
  ACTION(WILD_FREE_SPIN_PAYOUT, 1263, true, 0, WildSlott)                 \
  ACTION(WILD_BONUS, 1264, true, 0, WildSlott)                            \
  ACTION(WILD_FREE_SPIN_STAKE, 1265, true, 1, WildSlott)                  \
  ACTION(FIESTA_SPIN_STAKE, 1271, true, 1, FiestaSlott)                   \
  ACTION(FIESTA_SPIN_PAYOUT, 1272, true, 0, FiestaSlott)                  \
  ACTION(FIESTA_TEQUILA_SPIN_PAYOUT, 1273, true, 0, FiestaSlott)          \
  ACTION(FIESTA_BONUS, 1274, true, 0, FiestaSlott)                        \
  ACTION(FIESTA_TEQUILA_SPIN_STAKE, 1275, true, 1, FiestaSlott)           \
  ACTION(FIESTA_PINATA, 1276, true, 0, FiestaSlott)                       \
  ACTION(CARNIVAL_SPIN_STAKE, 1281, true, 1, CarnivalSlott)               \
  ACTION(CARNIVAL_SPIN_PAYOUT, 1282, true, 0, CarnivalSlott)              \
  ACTION(CARNIVAL_WHEELS_OF_FORTUNE, 1283, true, 0, CarnivalSlott)        \
  ACTION(CARNIVAL_WHEELS_OF_FORTUNE_RESPIN, 1284, true, 1, CarnivalSlott) \
  ACTION(DAZZLE_SPIN_STAKE, 1291, true, 1, DazzleSlott)                   \
  ACTION(DAZZLE_SPIN_PAYOUT, 1292, true, 0, DazzleSlott)                  \
  ACTION(DAZZLE_FREE_SPIN_STAKE, 1293, true, 1, DazzleSlott)              \
  ACTION(DAZZLE_FREE_SPIN_PAYOUT, 1294, true, 0, DazzleSlott)             \
  ACTION(DAZZLE_DEAL_OR_NO_DEAL_OFFER, 1295, true, 0, DazzleSlott)        \
  ACTION(DAZZLE_DEAL_OR_NO_DEAL_LAST, 1296, true, 0, DazzleSlott)         \
  ACTION(DAZZLE_CASH_ON_SEVEN, 1297, true, 0, DazzleSlott)                \
  ACTION(KARAOKE_SPIN_STAKE, 1301, true, 1, KaraokeSlott)                 \
  ACTION(KARAOKE_SPIN_PAYOUT, 1302, true, 0, KaraokeSlott)                \
  ACTION(KARAOKE_FREE_SPIN_STAKE, 1303, true, 1, KaraokeSlott)            \
  ACTION(KARAOKE_FREE_SPIN_PAYOUT, 1304, true, 0, KaraokeSlott)           \
  ACTION(KARAOKE_CAUGHT_A_FISH, 1305, true, 0, KaraokeSlott)              \
  ACTION(VEGAS_MB_SPIN_STAKE, 1310, true, 1, VegasMB)                     \
  ACTION(VEGAS_MB_SPIN_PAYOUT, 1311, true, 0, VegasMB)                    \
  ACTION(VEGAS_FP_SPIN_STAKE, 1312, true, 1, VegasFP)                     \
  ACTION(VEGAS_FP_SPIN_PAYOUT, 1313, true, 0, VegasFP)                    \
  ACTION(VEGAS_CB_SPIN_STAKE, 1314, true, 1, VegasCB)                     \
  ACTION(VEGAS_CB_SPIN_PAYOUT, 1315, true, 0, VegasCB)                    \
  ACTION(VEGAS_VK_SPIN_STAKE, 1316, true, 1, VegasVK)                     \
  ACTION(VEGAS_VK_SPIN_PAYOUT, 1317, true, 0, VegasVK)                    \
  ACTION(VEGAS_VK_FREE_SPIN_PAYOUT, 1318, true, 0, VegasVK)               \
  ACTION(VEGAS_E7_SPIN_STAKE, 1319, true, 1, VegasE7)                     \
  ACTION(VEGAS_E7_SPIN_PAYOUT, 1320, true, 0, VegasE7)                    \
  ACTION(VEGAS_JW_SPIN_STAKE, 1321, true, 1, VegasJW)                     \
  ACTION(VEGAS_JW_SPIN_PAYOUT, 1322, true, 0, VegasJW)                    \
  ACTION(VEGAS_MW_SPIN_STAKE, 1323, true, 1, VegasMW)                     \
  ACTION(VEGAS_MW_SPIN_PAYOUT, 1324, true, 0, VegasMW)                    \
  ACTION(VEGAS_MW_ROULETTE_PAYOUT, 1325, true, 0, VegasMW)                \
  ACTION(VEGAS_CG_SPIN_STAKE, 1326, true, 1, VegasCG)                     \
  ACTION(VEGAS_CG_SPIN_PAYOUT, 1327, true, 0, VegasCG)                    \
  ACTION(VEGAS_A7_SPIN_STAKE, 1328, true, 1, VegasA7)                     \
  ACTION(VEGAS_A7_SPIN_PAYOUT, 1329, true, 0, VegasA7)                    \
  ACTION(VEGAS_B7_SPIN_STAKE, 1330, true, 1, VegasB7)                     \
  ACTION(VEGAS_B7_SPIN_PAYOUT, 1331, true, 0, VegasB7)                    \
  ACTION(VEGAS_J7_SPIN_STAKE, 1332, true, 1, VegasJ7)                     \
  ACTION(VEGAS_J7_SPIN_PAYOUT, 1333, true, 0, VegasJ7)                    \
  ACTION(VEGAS_W7_SPIN_STAKE, 1334, true, 1, VegasW7)                     \
  ACTION(VEGAS_W7_SPIN_PAYOUT, 1335, true, 0, VegasW7)                    \
  ACTION(VEGAS_R7_SPIN_STAKE, 1336, true, 1, VegasR7)                     \
  ACTION(VEGAS_R7_SPIN_PAYOUT, 1337, true, 0, VegasR7)                    \
  ACTION(POKER_HAND_JB_STAKE, 1400, true, 1, PokerJB)                     \
  ACTION(POKER_HAND_JB_PAYOUT, 1401, true, 0, PokerJB)                    \
  ACTION(POKER_GAMBLE_STAKE, 1402, true, 1, NoGame)                       \
  ACTION(POKER_GAMBLE_PAYOUT, 1403, true, 0, NoGame)                      \
  ACTION(POKER_HAND_DB_STAKE, 1404, true, 1, PokerDB)                     \
  ACTION(POKER_HAND_DB_PAYOUT, 1405, true, 0, PokerDB)                    \
  ACTION(POKER_HAND_DW_STAKE, 1406, true, 1, PokerDW)                     \
  ACTION(POKER_HAND_DW_PAYOUT, 1407, true, 0, PokerDW)

/// All money actions of the game, such as `VarloStatsAction::ZAVI_NEWROUND`.
class VarloStatsAction {
 public:
  // Only static members live here, so no object is needed. The constants themselves are objects of
  // `StatsAction`, built when the program starts or earlier. Static objects in other source files
  // may take their addresses at any time, but should not count on their contents during their own
  // construction, because C++ sets no order between source files. The game in a row does not tell
  // a prize from a stake: `mapTourneyAction` gives the same game for `HOUSE_SPIN_STAKE` as for
  // `HOUSE_SPIN_PAYOUT`, while `POKER_GAMBLE_PAYOUT` is a payout with `NoGame`.
  VarloStatsAction() = delete;
  /// Call this at the start. Without this call, the linker would leave out the constants of this class.
  static void wakeup();
  /// Returns the game whose tournaments count this prize, such as Zavi for `ZAVI_JACKPOT`. Returns null if no
  /// tournament counts it.
  static Ref<Gamee> mapTourneyAction(const StatsAction* action);

#define ROW(name, ...) static const StatsAction name;
  VARLO_STATS_ACTIONS(ROW)
#undef ROW
};

}  // namespace varlo
