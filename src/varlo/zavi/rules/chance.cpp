/*
 * Turns numbers from the shared generator `Random::ME` into the choices of a game. Where values
 * must differ, a list is shuffled and all of it or its front is used, so nothing has to be checked
 * for repeats. No state is kept here between calls.
 */
#include "varlo/zavi/rules/chance.h"

#include <numeric>

#include "platform/core/random.h"

namespace varlo::zavi {

namespace {

void shuffleFairly(std::span<int> list) {
  Random& random = *Random::ME;
  // An entry may be swapped with itself; otherwise some orders could never come up. Three entries
  // give 3 * 2 = 6 ways, one for each order.
  for (int left = static_cast<int>(list.size()); left > 1; --left) {
    std::swap(list[left - 1], list[random.below(left)]);
  }
}

}  // namespace

std::vector<int> Chance::deal() {
  std::vector<int> pool(ZaviStatics::NUMBERS);
  std::iota(pool.begin(), pool.end(), 1);
  shuffleFairly(pool);
  pool.resize(ZaviStatics::DEALT_NUMBERS);
  return pool;
}

Square Chance::randomPoint() { return Square::at(Random::ME->below(SQUARES)); }

std::array<int, ZaviStatics::CARDS> Chance::fishCardOrder() {
  std::array order{0, 1, 2, 3};
  shuffleFairly(order);
  return order;
}

Square Chance::fishSquare(Squares free) {
  // With squares 2, 5 and 9 free, skipping two leaves 9 in front. `free` must not be empty.
  for (int skipped = Random::ME->below(free.size()); skipped > 0; --skipped) {
    free = free - Squares::of(free.front());
  }
  return free.front();
}

std::vector<int> Chance::ballOrder(const Cards& cards) {
  std::vector<int> balls;
  balls.reserve(ZaviStatics::DEALT_NUMBERS);
  for (const Card& card : cards) balls.insert(balls.end(), card.numbersList.begin(), card.numbersList.end());
  shuffleFairly(balls);
  return balls;
}

// At most 12 + 17 = 29, so `Round` stops before its default balls are complete and waits for the
// pick.
int Chance::handPickPosition() { return 12 + Random::ME->below(18); }
double Chance::steeringRoll() { return Random::ME->next(); }

std::array<int, 2> Chance::freeSlots() {
  std::array slots{0, 1, 2, 3, 4, 5};
  shuffleFairly(slots);
  return {slots[0], slots[1]};
}

double Chance::extraSteeringRoll() { return Random::ME->next(); }
double Chance::extraSwapRoll() { return Random::ME->next(); }

std::array<int, 2> Chance::dice() { return {1 + Random::ME->below(6), 1 + Random::ME->below(6)}; }
double Chance::cancelRoll() { return Random::ME->next(); }
bool Chance::tyre() { return Random::ME->below(2) == 0; }

}  // namespace varlo::zavi
