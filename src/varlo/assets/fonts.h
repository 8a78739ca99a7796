/*
 * Keeps each font name in one place, as macro lists from which other code is generated. A list
 * applies the macro it is given to each pair of constant and name, so code that expands a list
 * defines FONT first and undefines it afterwards. Here the pairs become the constants of Fonts,
 * and in fonts.cpp the embedded list also becomes the calls that register the font files. The room
 * lists in font_lists.h are built from the bitmap font constants. Each row of a list except the
 * last must end with a backslash, or the macro stops there.
 */
#pragma once

#include "varlo/base.h"

namespace varlo {

// All fonts, with their constants and names.

/// Fonts that ship with the program.
#define VARLO_EMBEDDED_FONTS(FONT)                \
  FONT(PTSANS_BOLD, "PTSans-Bold")                \
  FONT(RUMPELSTILTSKIN, "Rumpelstiltskin")        \
  FONT(BOOGALOO, "BoogalooRegular")               \
  FONT(PTSANS, "PTSans")                          \
  FONT(MYRIADPRO_SEMIBOLD, "MyriadProSemiBold")   \
  FONT(MYRIADPRO_BOLD, "MyriadProBold")           \
  FONT(SOURCESANS_BOLD, "SourceSansBold")         \
  FONT(HWAII_ALOHA_BOLD, "HawaiianAlohaBtnBold")  \
  FONT(HELVETICA_NEUE_BOLD, "HelveticaNeue-Bold") \
  FONT(CAIRO_BLACK, "CairoBlack")                 \
  FONT(ROBOTO_BOLD, "Roboto-Bold")                \
  FONT(LETTERGOTHIC, "LetterGothicText")          \
  FONT(BERLINSANSFBDEMI, "BerlinSansFBDemi")      \
  FONT(AVENIRNEXT_BOLD, "AvenirNextLTPro")        \
  FONT(SOURCESANS_BLACK, "SourceSansBlack")       \
  FONT(HWAII_ALOHA_REGULAR, "HawaiianAlohaBtn")   \
  FONT(ROBOTO, "Roboto")                          \
  FONT(MONTSERRAT_BOLD, "MontserratBold")         \
  FONT(OPEN_SANS_REGULAR, "OpenSansRegular")      \
  FONT(MAIN, "PTSansNarrowBoldFont")              \
  FONT(PT_SANS_BOLD_ITALIC, "PTSansBoldItalic")   \
  FONT(PT_SANS_ITALIC, "PTSansItalic")            \
  FONT(NOTO_SERIF_REGULAR, "NotoSerifRegular")    \
  FONT(NOTO_SERIF_BOLD, "NotoSerifBold")          \
  FONT(RIO_ORO_BOLD, "RioOroBold")                \
  FONT(ALARM_CLOCK, "AlarmClock")                 \
  FONT(JI_BURRITO, "JIBurrito")                   \
  FONT(SHARK_PARTY, "SharkParty")                 \
  FONT(STENCIL_STD, "StencilStd")                 \
  FONT(TAHOMA_BOLD, "TahomaBold")                 \
  FONT(CHARCOAL_CY, "CharcoalCY")                 \
  FONT(DIN_CONDENSED_BOLD, "DINCondensedBold")    \
  FONT(CARD_C, "CardC")
/// Fonts that a room may load. If one is missing, texts use another font.
#define VARLO_OTHER_FONTS(FONT)                      \
  FONT(OPENSANS_EXTRA_BOLD, "OpenSansExtraBold")     \
  FONT(OPENSANS_BOLD, "OpenSansBold")                \
  FONT(DEJAVU_SANS_COND, "DejaVuSansCond")           \
  FONT(DEJAVU_SANS_COND_BOLD, "DejaVuSansCondBold")  \
  FONT(IOWAN_BLACK, "IowanBlack")                    \
  FONT(KANIT_SEMIBOLD, "KanitSemiBold")              \
  FONT(CLARENDON_BLKBT, "ClarendonBlkBT")            \
  FONT(LATO_BLACK, "LatoBlack")                      \
  FONT(OSWALD_BOLD, "OswaldBold")                    \
  FONT(ALTEHAAS_GROTESK_BOLD, "AlteHaasGroteskBold") \
  FONT(COOLVETICA, "Coolvetica")                     \
  FONT(BALOO_TAMMA_REGULAR, "BalooTammaRegular")
/// Bitmap fonts, which are parts of the packs. Their names have the font and the size.
#define VARLO_BITMAP_FONTS(FONT)                              \
  FONT(RUMPELSTILTSKIN_30, "Rumpelstiltskin30")               \
  FONT(RUMPELSTILTSKIN_36, "Rumpelstiltskin36")               \
  FONT(RUMPELSTILTSKIN_60, "Rumpelstiltskin60")               \
  FONT(RUMPEL_NUMBERS_46, "RumpelNumbers46")                  \
  FONT(RUMPEL_NUMBERS_150, "RumpelNumbers150")                \
  FONT(BERLIN_NUMBERS_33, "BerlinNumbers33")                  \
  FONT(BERLIN_NUMBERS_118, "BerlinNumbers118")                \
  FONT(CHARTER_NUMBERS_36, "CharterBlack36")                  \
  FONT(CHARTER_NUMBERS_40, "CharterBlack40")                  \
  FONT(COLABORATE_BOLD_NUMBERS_14, "ColaborateBoldNumbers14") \
  FONT(COLABORATE_BOLD_NUMBERS_23, "ColaborateBoldNumbers23") \
  FONT(COLABORATE_BOLD_NUMBERS_25, "ColaborateBoldNumbers25") \
  FONT(COLABORATE_BOLD_NUMBERS_26, "ColaborateBoldNumbers26") \
  FONT(COLABORATE_BOLD_NUMBERS_30, "ColaborateBoldNumbers30") \
  FONT(COLABORATE_BOLD_NUMBERS_50, "ColaborateBoldNumbers50") \
  FONT(COLABORATE_BOLD_NUMBERS_64, "ColaborateBoldNumbers64") \
  FONT(COLABORATE_BOLD_NUMBERS_80, "ColaborateBoldNumbers80") \
  FONT(COLABORATE_BOLD_BINGO_30, "ColaborateBoldBingo30")     \
  FONT(SOURCE_SANS_PRO_BLACK_36, "SourceSansProBlack36")      \
  FONT(SOURCE_SANS_PRO_BLACK_40, "SourceSansProBlack40")      \
  FONT(SOURCE_SANS_PRO_BLACK_42, "SourceSansProBlack42")      \
  FONT(SOURCE_SANS_PRO_BLACK_50, "SourceSansProBlack50")      \
  FONT(SOURCE_SANS_PRO_BLACK_93, "SourceSansProBlack93")      \
  FONT(SOURCE_SANS_PRO_BLACK_99, "SourceSansProBlack99")      \
  FONT(SOURCE_SANS_PRO_BOLD_30, "SourceSansProBold30")        \
  FONT(DEJAVU_SANS_COND_30, "DejaVuSansCond30")               \
  FONT(LATO_BLACK_62, "LatoBlack62")                          \
  FONT(MYRIAD_PRO_BOLD_48, "MyriadProBold48")                 \
  FONT(MYRIAD_PRO_BOLD_90, "MyriadProBold90")                 \
  FONT(ALTEHAAS_GROTESK_BOLD_31, "AlteHaasGroteskBold31")     \
  FONT(ALTEHAAS_GROTESK_BOLD_38, "AlteHaasGroteskBold38")     \
  FONT(ALTEHAAS_GROTESK_BOLD_93, "AlteHaasGroteskBold93")     \
  FONT(HAWAIIAN_ALOHA_90, "HawaiianAloha90")                  \
  FONT(AVENIRNEXT_BOLD_NUMBERS_30, "AvenirNextBoldNumber30")  \
  FONT(AVENIRNEXT_BOLD_NUMBERS_80, "AvenirNextBoldNumber80")  \
  FONT(IOWAN_OLD_STYLE_BLACK_33, "IowanOldStyleBlack33")      \
  FONT(IOWAN_OLD_STYLE_BLACK_39, "IowanOldStyleBlack39")      \
  FONT(IOWAN_OLD_STYLE_BLACK_43, "IowanOldStyleBlack43")      \
  FONT(KANIT_SEMIBOLD_39, "KanitSemiBold39")                  \
  FONT(KANIT_SEMIBOLD_50, "KanitSemiBold50")                  \
  FONT(KANIT_SEMIBOLD_131, "KanitSemiBold131")                \
  FONT(MONTSERRAT_26, "Montserrat26")                         \
  FONT(MONTSERRAT_37, "Montserrat37")                         \
  FONT(MONTSERRAT_40, "Montserrat40")                         \
  FONT(MONTSERRAT_80, "Montserrat80")                         \
  FONT(CAIRO_BLACK_52, "CairoBlack52")                        \
  FONT(CAIRO_BLACK_90, "CairoBlack90")                        \
  FONT(CAIRO_BLACK_165, "CairoBlack165")                      \
  FONT(BALOO_TAMMA_60, "BalooTamma60")                        \
  FONT(NOTO_BOLD_NUMBERS_20, "NotoBold20")                    \
  FONT(NOTO_BOLD_NUMBERS_60, "NotoBold60")                    \
  FONT(PTSANS_BOLD_CHAT_22, "PTSansNarrowBoldChat22")         \
  FONT(PTSANS_CHAT_22, "PTSansNarrowChat22")                  \
  FONT(OPENSANS_ZUV_BLACK_30, "OpenSansZuvBlack30")           \
  FONT(OPENSANS_ZUV_BROWN_22, "OpenSansZuvBrown22")

/// The fonts of the game: `addText(90, 30, "x2", Fonts::BOOGALOO)`.
class Fonts {
 public:
  // Everything here is static, so no object is needed and the deleted constructor prevents one.
  // The flag that start() checks lives in fonts.cpp and not in this class. It guards only start():
  // registerFace has no such check and looks for the file on each call. For example,
  // registerFace(Fonts::LATO_BLACK) tries embeds/fonts/LatoBlack.ttf and then LatoBlack.otf.
  Fonts() = delete;

// FONT(BOOGALOO, "BoogalooRegular") becomes a constant BOOGALOO that holds "BoogalooRegular". The
// string can differ from the constant, as with MAIN and "PTSansNarrowBoldFont". For embedded fonts
// it must equal the file name without its ending, because registerFace builds the path from it.
// The constants are plain pointers, so == between two of them compares addresses; convert one to
// std::string_view to compare the text.
#define FONT(constant, name) static constexpr const char* constant = name;
  // All three lists expand into the same class, so a constant may appear in only one of them, and
  // a repeated one does not compile. The size keeps LATO_BLACK and LATO_BLACK_62 apart. A font
  // added to the first list is also registered by start(), which logs an error if its file is
  // missing, while the other two lists add only a constant here. The string of a bitmap font in
  // the HUD list must equal its atlas name, such as "Rumpelstiltskin30", or phase 2 of the common
  // pack no longer skips that atlas.
  VARLO_EMBEDDED_FONTS(FONT)
  VARLO_OTHER_FONTS(FONT)
  VARLO_BITMAP_FONTS(FONT)
#undef FONT

  /// Registers the fonts that ship with the program. False when that was done before.
  static bool start();
  /// Registers another font that ships with the program. If it is missing, this is reported and texts use
  /// another font.
  static void registerFace(const std::string& family);
};

}  // namespace varlo
