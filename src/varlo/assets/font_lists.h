#pragma once

#include "varlo/assets/fonts.h"

/// The bitmap fonts that each room or screen needs.
#define VARLO_FONT_LISTS(LIST)                                                                         \
  LIST(HUD, Fonts::RUMPELSTILTSKIN_30, Fonts::RUMPELSTILTSKIN_36, Fonts::PTSANS_BOLD_CHAT_22,          \
       Fonts::PTSANS_CHAT_22, Fonts::OPENSANS_ZUV_BLACK_30, Fonts::OPENSANS_ZUV_BROWN_22)              \
  LIST(VELTO, Fonts::RUMPEL_NUMBERS_46, Fonts::RUMPEL_NUMBERS_150, Fonts::RUMPELSTILTSKIN_60)          \
  LIST(DERRAVIN)                                                                                       \
  LIST(CORTUNA, Fonts::BERLIN_NUMBERS_33, Fonts::BERLIN_NUMBERS_118)                                   \
  LIST(HALVUK, Fonts::CHARTER_NUMBERS_36, Fonts::CHARTER_NUMBERS_40)                                   \
  LIST(BRESMO, Fonts::COLABORATE_BOLD_NUMBERS_14, Fonts::COLABORATE_BOLD_NUMBERS_25,                   \
       Fonts::COLABORATE_BOLD_NUMBERS_26, Fonts::COLABORATE_BOLD_NUMBERS_30,                           \
       Fonts::COLABORATE_BOLD_NUMBERS_80)                                                              \
  LIST(WEMDO, Fonts::SOURCE_SANS_PRO_BLACK_36, Fonts::SOURCE_SANS_PRO_BLACK_50,                        \
       Fonts::SOURCE_SANS_PRO_BLACK_93, Fonts::MYRIAD_PRO_BOLD_48)                                     \
  LIST(DESSIK)                                                                                         \
  LIST(YULBO, Fonts::HAWAIIAN_ALOHA_90)                                                                \
  LIST(LOBBY)                                                                                          \
  LIST(TOLVANI, Fonts::COLABORATE_BOLD_NUMBERS_14, Fonts::COLABORATE_BOLD_NUMBERS_23,                  \
       Fonts::COLABORATE_BOLD_NUMBERS_50, Fonts::COLABORATE_BOLD_NUMBERS_64,                           \
       Fonts::COLABORATE_BOLD_BINGO_30)                                                                \
  LIST(CAZRIN, Fonts::IOWAN_OLD_STYLE_BLACK_33, Fonts::IOWAN_OLD_STYLE_BLACK_39,                       \
       Fonts::IOWAN_OLD_STYLE_BLACK_43)                                                                \
  LIST(HULMO, Fonts::MYRIAD_PRO_BOLD_48, Fonts::MYRIAD_PRO_BOLD_90)                                    \
  LIST(GRELLAN, Fonts::LATO_BLACK_62, Fonts::DEJAVU_SANS_COND_30)                                      \
  LIST(QUENZO, Fonts::BERLIN_NUMBERS_33, Fonts::BERLIN_NUMBERS_118)                                    \
  LIST(ZAVI, Fonts::SOURCE_SANS_PRO_BOLD_30, Fonts::SOURCE_SANS_PRO_BLACK_40,                          \
       Fonts::SOURCE_SANS_PRO_BLACK_99)                                                                \
  LIST(AMBLO, Fonts::RUMPELSTILTSKIN_60, Fonts::RUMPEL_NUMBERS_150)                                    \
  LIST(FRULO, Fonts::ALTEHAAS_GROTESK_BOLD_31, Fonts::ALTEHAAS_GROTESK_BOLD_93,                        \
       Fonts::SOURCE_SANS_PRO_BLACK_42)                                                                \
  LIST(OMATRA, Fonts::KANIT_SEMIBOLD_39, Fonts::KANIT_SEMIBOLD_50, Fonts::KANIT_SEMIBOLD_131)          \
  LIST(LOSTREL, Fonts::AVENIRNEXT_BOLD_NUMBERS_30, Fonts::AVENIRNEXT_BOLD_NUMBERS_80)                  \
  LIST(QUIBO, Fonts::PTSANS_BOLD_CHAT_22, Fonts::PTSANS_CHAT_22)                                       \
  LIST(TRUNDA, Fonts::MONTSERRAT_26, Fonts::MONTSERRAT_37, Fonts::MONTSERRAT_40, Fonts::MONTSERRAT_80) \
  LIST(VORLIP, Fonts::CAIRO_BLACK_52, Fonts::CAIRO_BLACK_90, Fonts::CAIRO_BLACK_165)                   \
  LIST(RUVALT, Fonts::ALTEHAAS_GROTESK_BOLD_38, Fonts::ALTEHAAS_GROTESK_BOLD_93)                       \
  LIST(ESTOVA, Fonts::BALOO_TAMMA_60)                                                                  \
  LIST(GLIMRA)                                                                                         \
  LIST(NUBELO)                                                                                         \
  LIST(HOUSE)                                                                                          \
  LIST(BOSSA, Fonts::CHARTER_NUMBERS_36, Fonts::CHARTER_NUMBERS_40, Fonts::NOTO_BOLD_NUMBERS_20,       \
       Fonts::NOTO_BOLD_NUMBERS_60)                                                                    \
  LIST(SHANG)                                                                                          \
  LIST(WILD)                                                                                           \
  LIST(FIESTA)                                                                                         \
  LIST(CARNIVAL)                                                                                       \
  LIST(DAZZLE)                                                                                         \
  LIST(KARAOKE)                                                                                        \
  LIST(VEGAS)                                                                                          \
  LIST(POKER)
