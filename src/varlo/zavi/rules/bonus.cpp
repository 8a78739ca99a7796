/*
 * Holds the table of power-ups, the order in which they lie on the board, and the rules that read
 * the table. A throw finds its target square through BOARD; the power-up there determines the
 * length and price of its stay, the paytable and the marks on the cards. Since power-ups are
 * compared by address, BOARD points to the constants and does not copy them. Random choices come
 * from the Chance object that is passed in.
 */
#include "varlo/zavi/rules/bonus.h"

#include <algorithm>

#include "qorbin/log/errors.h"
#include "varlo/games/stats_actions.h"
#include "varlo/zavi/rules/chance.h"
#include "varlo/zavi/rules/round.h"

namespace varlo::zavi {

namespace {

/// Spreads the fish of `CashFishBonus` over as many cards as possible. Two cards never have one on the same
/// square.
void placeFish(Cards& cards, int unitaryStake, Chance& chance) {
  auto order = chance.fishCardOrder();
  Squares free = Squares::all();
  for (int i = 0; i < unitaryStake; ++i) {
    Squares fish = Squares::of(chance.fishSquare(free));
    // The remainder deals the fish in turn, so the numbers on two cards differ by at most one:
    // with four cards, stake 10 gives 3, 3, 2 and 2.
    Card& card = cards[order[i % ZaviStatics::CARDS]];
    card.cashFishPositions = card.cashFishPositions | fish;
    free = free - fish;
  }
}

void placeBombs(Cards& cards, int, Chance&) {
  for (Card& card : cards) card.hasXBomb = true;
}

void placeHammers(Cards& cards, int, Chance& chance) {
  for (int upper : {0, 2}) cards[upper].hammerPosition = chance.randomPoint();
}

void placePunches(Cards& cards, int, Chance& chance) {
  for (Card& card : cards) card.punchPosition = chance.randomPoint();
}

}  // namespace

// The columns are the members of `Bonus`, in their order.
// clang-format off
const Bonus EmptyBonus                 {"EmptyBonus",              60, 100};
// The values are positional, so a row that names a placing function must also fill in the number
// of default balls before it.
const Bonus CashFishBonus              {"CashFishBonus",           10,   7,  0.1,  0.15,    34,   placeFish};
const Bonus ExtraSilhouetteBonus       {"ExtraSilhouetteBonus",    40,   3};
const Bonus HandpickBonus              {"HandpickBonus",           20,   5,  0,    0.2};
const Bonus AdditionalDefaultBallsBonus{"AdditionalDefBallsBonus", 20,   3,  0,    0.2,     36};
const Bonus DoublePayoutBonus          {"DoublePayoutBonus",       20,   3};
const Bonus BoxPatternBonus            {"BoxPatternBonus",         40,   3};
const Bonus FreeExtrasBonus            {"FreeExtrasBonus",         40,   8};
const Bonus BombBonus                  {"BombBonus",               10,   6,  0.1,  0.35,    34,   placeBombs};
const Bonus HammerBonus                {"HammerBonus",             10,   4,  0,    0.1,     34,   placeHammers};
const Bonus PunchBonus                 {"PunchBonus",              10,   6,  0,    0.25,    34,   placePunches};
const Bonus KartSquare                 {"KartBonus",                1, 100};

const std::array<const Bonus*, BOARD_SQUARES> BOARD{
    &EmptyBonus,      &CashFishBonus,     &ExtraSilhouetteBonus, &HandpickBonus, &AdditionalDefaultBallsBonus,
    &EmptyBonus,      &DoublePayoutBonus, &EmptyBonus,           &EmptyBonus,    &BoxPatternBonus,
    &FreeExtrasBonus, &BombBonus,         &EmptyBonus,           &HammerBonus,   &KartSquare,
    &EmptyBonus,      &PunchBonus};
// clang-format on

int Bonus::roundMultiplier(int unitaryStake) {
  // A stake outside STAKES throws. Above 3 the factor stays at 3: BombBonus lasts 10 rounds at
  // stake 1 and 30 at stake 10, and doubling costs 6 and 18 cash.
  if (std::ranges::count(STAKES, unitaryStake) == 0) throw MorveskError();
  return std::min(unitaryStake, 3);
}

StatsMoney Bonus::doubleMoney(int unitaryStake) const {
  return StatsMoney::makeCash(-baseDoubleCash * roundMultiplier(unitaryStake),
                              &VarloStatsAction::ZAVI_BONUS_OPTIONS);
}

Paytable Bonus::paytable(int unitaryStake) const {
  return {unitaryStake, *this == BoxPatternBonus, *this == DoublePayoutBonus};
}

void Bonus::processCards(Cards& cards, int unitaryStake, Chance& chance) const {
  if (*this == KartSquare) throw MorveskError();
  // Keeping only the index and the numbers resets the other members to their defaults, so old
  // marks vanish even when place is null.
  for (Card& card : cards) card = {card.index, card.numbersList};
  if (place) place(cards, unitaryStake, chance);
}

DiceRoll DiceRoll::from(int square, Chance& chance) {
  constexpr int MOST_ATTEMPTS = 51;
  for (int attempt = 0; attempt < MOST_ATTEMPTS; ++attempt) {
    auto [dice1, dice2] = chance.dice();
    // The remainder leads around the board: from square 15, a 3 and a 4 give 22 % 17 = 5.
    int target = (square + dice1 + dice2) % BOARD_SQUARES;
    // A roll below the target's cancelRate discards the throw, and both dice are thrown again.
    // After 51 discarded throws the function gives up with an error.
    if (chance.cancelRoll() >= BOARD[target]->cancelRate) return {dice1, dice2, target};
  }
  throw MorveskError();
}

StatsMoney cashFishPrize() { return StatsMoney::makeCash(1, &VarloStatsAction::ZAVI_CASHFISH); }

}  // namespace varlo::zavi
