/*
 * Keeps one list of sharing occasions and derives two things from it: a string constant for each
 * occasion, and the table that `post` searches. A caller hands a constant such as
 * `ShareContext::ZAVI_JACKPOT` around as plain text, and `post` later turns this text back into
 * the picture and the dictionary keys. Both sides come from the same row name, so they cannot
 * drift apart. There is no changing state and no order of calls to keep.
 */
#pragma once

#include <string_view>

namespace varlo {

/// What players can share in the social network. Each row has the occasion, the picture, and the dictionary's
/// keys for title and description. Nothing is posted for an occasion without a picture.
#define VARLO_SHARES(SHARE)                                                                \
  SHARE(CORVAL_BINGO, "ShareVB.png", "BingoInAmbloVB", "ShareBingoCorvalMessage")          \
  SHARE(HALVUK_JACKPOT, "sharejackpothalvuk.png", "HalvukJackpot", "HalvukJackpotMessage") \
  SHARE(HALVUK_BONUS, "sharebingohalvuk.png", "HalvukBonus", "HalvukBonusMessage")         \
  SHARE(AMBLO_BINGO, "ShareSB.png", "BingoInAmblo", "ShareBingoAmbloMessage")              \
  SHARE(VELTO_BINGO, "ShareVelto.png", "BingoInVelto", "ShareBingoVeltoMessag")            \
  SHARE(DESSIK_SLOTS, "sharepremioslot.jpg", "ShareSlotsCaption", "ShareSlotsMessage")     \
  SHARE(DESSIK_PUZZLE, "sharepescapremio.jpg", "DessikPuzzleBonus", "SharePuzzleMessage")  \
  SHARE(TOLVANI_BINGO, "sharebingotolvani.png", "TolvaniBingo", "TolvaniBingoMessage")     \
  SHARE(BRESMO_BONUS, "sharebingobresmo.jpg", "BresmoBonus", "BresmoBonusMessage")         \
  SHARE(BRESMO_JACKPOT, "sharejackpotbresmo.jpg", "BresmoJackpot", "BresmoJackpotMessage") \
  SHARE(ZAVI_JACKPOT, "sZaviBingo.png", "ZaviJackpot", "ZaviJackpotMessage")               \
  SHARE(ZAVI_BONUS, "sZaviBonus.png", "ZaviBonus", "ZaviBonusMessage")                     \
  SHARE(GRELLAN_BINGO, "sGrellanBingo.png", "GrellanBingo", "GrellanBingoMessage")         \
  SHARE(GRELLAN_JACKPOT, "sGrellanJackpot.png", "GrellanJackpot", "GrellanJackpotMessage") \
  SHARE(WEMDO_BINGO, "swemdobingo.png", "WemdoBingo", "WemdoBingoMessage")                 \
  SHARE(WEMDO_BONUS, "swemdobonus.png", "WemdoBonus", "WemdoBonusMessage")                 \
  SHARE(FRULO_BINGO, "frulobingo.png", "FruloBingo", "FruloBingoMessage")                  \
  SHARE(FRULO_BONUS, "frulobonus.png", "FruloBonus", "FruloBonusMessage")                  \
  SHARE(YULBO_BINGO, "yulboBingo.png", "YulboBingo", "YulboBingoMessage")                  \
  SHARE(YULBO_DOUBLE, "yulboDuplo.png", "YulboDouble", "YulboDoubleMessage")               \
  SHARE(YULBO_TRIPLE, "yulboTriplo.png", "YulboTriple", "YulboTripleMessage")              \
  SHARE(LOSTREL_BINGO, "lostrelBingo.png", "LostrelBingo", "LostrelBingoMessage")          \
  SHARE(CAZRIN_BINGO, "cazrinbingo.png", "CazrinBingo", "CazrinBingoMessage")              \
  SHARE(CAZRIN_BONUS, "cazrinbonus.png", "CazrinBonus", "CazrinBonusMessage")              \
  SHARE(DERRAVIN_BINGO, "derravinbingo.png", "DerravinBingo", "DerravinBingoMessage")      \
  SHARE(DERRAVIN_BONUS, nullptr, nullptr, nullptr)                                         \
  SHARE(HULMO_BINGO, nullptr, nullptr, nullptr)                                            \
  SHARE(HULMO_BONUS, nullptr, nullptr, nullptr)                                            \
  SHARE(OMATRA_BINGO, nullptr, nullptr, nullptr)                                           \
  SHARE(OMATRA_JACKPOT, "omatrajackpot.png", "OmatraJackpot", "OmatraJackpotMessage")      \
  SHARE(TRUNDA_BINGO, "trundabingo.png", "TrundaBingo", "TrundaBingoMessage")              \
  SHARE(TRUNDA_JACKPOT, "trundajackpot.png", "TrundaJackpot", "TrundaJackpotMessage")      \
  SHARE(ESTOVA_BINGO, "estovaBingo.png", "EstovaBingo", "EstovaBingoMessage")              \
  SHARE(ESTOVA_BONUS, "estovaBonus.png", "EstovaBonus", "EstovaBonusMessage")              \
  SHARE(HEART_PURCHASE, "heartShare.png", "HeartPurchase", "HeartPurchaseMessage")

/// The occasion for sharing, which is passed to the SHARE popup: `ShareContext::ZAVI_JACKPOT`.
class ShareContext {
 public:
  // The class only groups constants and a lookup, so no object of it can be made.
  ShareContext() = delete;

// The value of each constant is its own name as text: `ZAVI_JACKPOT` holds "ZAVI_JACKPOT".
// Renaming a row therefore also changes the string that callers pass around. The `...` swallows
// the picture and the keys, which are not needed here. The semicolon belongs to the macro, because
// the rows of the list have no separator between them.
#define SHARE(name, ...) static constexpr const char* name = #name;
  // Rows without a picture get a constant too. `ShareContext::HULMO_BINGO` compiles and can be
  // passed on, but `post` returns null for it, so callers have to check the result.
  VARLO_SHARES(SHARE)
#undef SHARE

  struct Post {
    // Never null in a post that `post` returns, since it skips rows without a picture. The three
    // fields are filled by position from the row, so their order here must stay the same as in the
    // list: picture, title, description.
    const char* picture;
    // A key for the dictionary, not the text to show. `post` tests only the picture, so a new row
    // with a picture must bring both keys as well, or callers would get a post with null keys.
    const char* titleKey;
    const char* descriptionKey;
  };
  /// The picture and the texts of a post in the social network. `context` is a constant of this class. Null
  /// when nothing is posted for it.
  static const Post* post(std::string_view context);
};

}  // namespace varlo
