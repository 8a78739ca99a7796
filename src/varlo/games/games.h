/*
 * Keeps all games in one macro table, which is expanded twice: in games.cpp into the rows for
 * GameCatalog, and here into one struct for each game with a constant GameHandle. A handle holds
 * just the class name, so code can name a game before the catalog is filled. The game itself is
 * looked up by get() at each use of the handle, and the three operators all go through it. Both
 * expansions make the class name from the first column, so a handle and its row match.
 */
#pragma once

#include "domain/games/gamee.h"
#include "varlo/base.h"

namespace varlo {

/// All games. Each row has the values for the members of `GameRow`, in the same order.
#define VARLO_GAMES(GAME)                                                                                    \
  GAME(YulboBingoo, BINGO75, MANUAL_BINGO, "Yulbo", "kb", "SalaDeBingo", "Yulbo", 21, 0, 0, YulboBingoo)     \
  GAME(GlimraBingoo, BINGO75, MANUAL_BINGO, "Glimra", "ab", "SalaDeBingo", "Glimra", 22, 0, 0, GlimraBingoo) \
  GAME(TolvaniBingoo, BINGO75, MANUAL_BINGO, "Tolvani", "mb", "SalaDeBingo", "Tolv", 21, 0, 0,               \
       TolvaniBingoo)                                                                                        \
  GAME(TrundaBingoo, BINGO75, MANUAL_BINGO, "Trunda", "yb", "SalaDeBingo", "Trunda", 21, 0, 0, TrundaBingoo) \
  GAME(GrellanBingoo, BINGO90, AUTO_BINGO, "Grellan", "nb", "SalaDeBingo", "Grax", 21, 0, 0, GrellanBingoo)  \
  GAME(VeltoBingoo, BINGO90, AUTO_BINGO, "Velto", "bb", "SalaDeBingo", "Velto", 21, 0, 0, VeltoBingoo)       \
  GAME(AmbloBingoo, BINGO90, AUTO_BINGO, "Amblo", "rb", "SalaDeBingo", "Amblo", 21, 0, 0, AmbloBingoo)       \
  GAME(FruloVBB, VIDEO_BINGO75, NONE, "Frulo", "tuv", "Frulo", "Frulo", 21, 0, 0, FruloVBB)                  \
  GAME(OmatraVBB, VIDEO_BINGO75, NONE, "Omatra", "muv", "Omatra", "Omatra", 21, 0, 0, OmatraVBB)             \
  GAME(BresmoVBB, VIDEO_BINGO75, NONE, "Bresmo", "itv", "Bresmo", "Bresmo", 21, 0, 0, BresmoVBB)             \
  GAME(HulmoVBB, VIDEO_BINGO90, NONE, "Hulmo", "cav", "Hulmo", "Hulmo", 21, 0, 0, HulmoVBB)                  \
  GAME(WemdoVBB, VIDEO_BINGO90, NONE, "Wemdo", "jev", "Wemdo", "Wemdo", 21, 0, 0, WemdoVBB)                  \
  GAME(VorlipVBB, VIDEO_BINGO90, NONE, "Vorlip", "tev", "Vorlip", "Vorlip", 21, 0, 0, VorlipVBB)             \
  GAME(DerravinVBB, VIDEO_BINGO90, NONE, "Derravin", "fov", "Derravin", "Derravin", 21, 0, 0, DerravinVBB)   \
  GAME(CortunaVBB, VIDEO_BINGO90, NONE, "Cortuna", "ib", "VideoBingo", "Corval", 21, 0, 0, CortunaVBB)       \
  GAME(HalvukVBB, VIDEO_BINGO90, NONE, "Halvuk", "ipv", "Halvuk", "Halvuk", 21, 0, 0, HalvukVBB)             \
  GAME(QuenzoVBB, VIDEO_BINGO90, NONE, "Quenzo", "pyb", "Quenzo", "Quenzo", 21, 0, 0, QuenzoVBB)             \
  GAME(EstovaVBB, VIDEO_BINGO90, NONE, "Estova", "svv", "Estova", "Estova", 21, 0, 0, EstovaVBB)             \
  GAME(ZaviVBB, VIDEO_BINGO90, NONE, "Zavi", "piv", "Zavi", "Zavi", 21, 0, 0, ZaviVBB)                       \
  GAME(NubeloVBB, VIDEO_BINGO90, NONE, "Nubelo", "ccv", "Nubelo", "Nubelo", 23, 0, 0, NubeloVBB)             \
  GAME(CazrinVBB, VIDEO_BINGO90, NONE, "Cazrin", "mev", "Cazrin", "Cazrin", 21, 0, 0, CazrinVBB)             \
  GAME(LostrelVBB, VIDEO_BINGO90, NONE, "Lostrel", "ubv", "Lostrel", "Lostrel", 21, 0, 0, LostrelVBB)        \
  GAME(RuvaltVBB, VIDEO_BINGO90, NONE, "Ruvalt", "buv", "Ruvalt", "Ruvalt", 21, 0, 0, RuvaltVBB)             \
  GAME(DessikSlott, SLOT_ROOM, NONE, "Dessik", "js", "DessikSlot", "dessik", 21, 0, 0, DessikSlott)          \
  GAME(CarnivalSlott, REELS, CLASSIC_SLOT, "Carnival", "ca", "carnival", "CarnivalSlot", 21, 26, 0,          \
       CarnivalSlott)                                                                                        \
  GAME(DazzleSlott, REELS, CLASSIC_SLOT, "Dazzle", "da", "dazzle", "DazzleSlot", 21, 26, 0, DazzleSlott)     \
  GAME(KaraokeSlott, REELS, CLASSIC_SLOT, "Karaoke", "ka", "karaoke", "KaraokeSlot", 21, 26, 0,              \
       KaraokeSlott)                                                                                         \
  GAME(FiestaSlott, REELS, VIDEO_SLOT, "Fiesta", "fi", "fiesta", "FiestaSlot", 21, 26, 0, FiestaSlott)       \
  GAME(HouseSlott, REELS, VIDEO_SLOT, "House", "ho", "house", "HouseSlot", 21, 26, 0, HouseSlott)            \
  GAME(WildSlott, REELS, VIDEO_SLOT, "Wild", "wi", "wild", "WildSlot", 21, 26, 0, WildSlott)                 \
  GAME(ShangBJJ, MACHINE, VIDEO_SLOT, "Shang", "sb", "shang", "ShangBJ", 21, 9, 0, ShangBJJ)                 \
  GAME(BossaVBB, MACHINE, NONE, "Bossa", "bv", "bossa", "BossaVB", 21, 10, 0, BossaVBB)                      \
  GAME(VegasMB, VEGAS, CLASSIC_SLOT, "VegasMB", "ve", "vegasmb", "VegasMBSlot", 21, 26, 1, VegasA7)          \
  GAME(VegasFP, VEGAS, CLASSIC_SLOT, "VegasFP", "vefp", "vegasFP", "VegasFPSlot", 21, 26, 2, VegasA7)        \
  GAME(VegasCB, VEGAS, CLASSIC_SLOT, "VegasCB", "vecb", "vegascb", "VegasCBSlot", 21, 26, 3, VegasA7)        \
  GAME(VegasVK, VEGAS, CLASSIC_SLOT, "VegasVK", "vevk", "vegasvk", "VegasVKSlot", 21, 26, 4, VegasA7)        \
  GAME(VegasE7, VEGAS, CLASSIC_SLOT, "VegasE7", "vee7", "vegase7", "VegasE7Slot", 21, 26, 5, VegasA7)        \
  GAME(VegasJW, VEGAS, CLASSIC_SLOT, "VegasJW", "vejw", "vegasjw", "VegasJWSlot", 21, 26, 6, VegasA7)        \
  GAME(VegasMW, VEGAS, CLASSIC_SLOT, "VegasMW", "vemw", "vegasmw", "VegasMWSlot", 21, 26, 7, VegasA7)        \
  GAME(VegasCG, VEGAS, CLASSIC_SLOT, "VegasCG", "vecg", "vegascg", "VegasCGSlot", 21, 26, 8, VegasA7)        \
  GAME(VegasA7, VEGAS, CLASSIC_SLOT, "VegasA7", "vea7", "vegasa7", "VegasA7Slot", 21, 26, 10, VegasA7)       \
  GAME(VegasB7, VEGAS, CLASSIC_SLOT, "VegasB7", "veb7", "vegasb7", "VegasB7Slot", 21, 26, 11, VegasA7)       \
  GAME(VegasJ7, VEGAS, CLASSIC_SLOT, "VegasJ7", "vej7", "vegasj7", "VegasJ7Slot", 21, 26, 12, VegasA7)       \
  GAME(VegasW7, VEGAS, CLASSIC_SLOT, "VegasW7", "vew7", "vegasw7", "VegasW7Slot", 21, 26, 13, VegasA7)       \
  GAME(VegasR7, VEGAS, CLASSIC_SLOT, "VegasR7", "ver7", "vegasr7", "VegasR7Slot", 21, 26, 14, VegasA7)       \
  GAME(PokerJB, POKER, NONE, "PokerJB", "po", "pokerjb", "VideoPokerJB", 21, 25, 1, PokerDB)                 \
  GAME(PokerDB, POKER, NONE, "PokerDB", "podb", "pokerdb", "VideoPokerDB", 21, 25, 2, PokerDB)               \
  GAME(PokerDW, POKER, NONE, "PokerDW", "podw", "pokerdw", "VideoPokerDW", 21, 25, 3, PokerDB)

/// Adds all games to `GameCatalog`. This must happen before the first message from the server, because
/// messages refer to games.
void wakeupGames();

/// Stands for one game, and is used like a pointer to it: `ZaviVBB::ME->shortName()`.
class GameHandle {
 public:
  // The constructor is constexpr, so handles are ready at compile time and do not depend on the
  // order in which static objects are initialised. Only the pointer is stored, so the text must
  // outlive the handle, as a string literal does.
  constexpr explicit GameHandle(const char* className) : className_(className) {}
  /// Returns the game. Null for the handle `NoGame`, which stands for no game.
  Ref<Gamee> get() const;
  // Each use is a new lookup, so code that needs the game many times should keep the Ref from
  // get(). The raw pointer owns nothing, and it is null for NoGame.
  Gamee* operator->() const { return get().get(); }
  // Must not be used on NoGame::ME, because the result of get() is dereferenced without a test for
  // null.
  Gamee& operator*() const { return *get(); }
  // Not explicit, so a handle can be passed where a Ref is expected, such as the first parameter
  // of GameRequest. NoGame::ME becomes a null Ref.
  operator Ref<Gamee>() const { return get(); }

 private:
  // The key for GameCatalog::ofClass. get() tests the pointer and not the text, so only nullptr
  // means no game; an empty text would be looked up like any other name.
  const char* className_;
};

// Only the first column is used here. The row of ZaviVBB gives a struct ZaviVBB whose ME holds
// "ZaviVBB", so a misspelt game in code does not compile. A static constexpr member is implicitly
// inline, so many source files can include this header.
#define GAME(name, ...)                    \
  struct name {                            \
    static constexpr GameHandle ME{#name}; \
  };
// The last column gets no such check from the compiler, because games.cpp turns it into text: the
// row of VegasMB stores "VegasA7". When a class is renamed, that column must be changed too
// wherever it names the class.
VARLO_GAMES(GAME)
#undef GAME

/// Stands in the table of money actions where an action belongs to no game.
struct NoGame {
  // With nullptr, get() returns before it asks the catalog, so this handle never causes the table
  // to be loaded. The member is called ME as in the structs of the games, so both can be written
  // the same way.
  static constexpr GameHandle ME{nullptr};
};

}  // namespace varlo
