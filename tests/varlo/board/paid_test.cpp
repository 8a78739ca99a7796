/*
 * Runs the shared tests of paid choices in the program with one room, which the `false` given to
 * the base class selects.
 */
#include "varlo/board/paid_choices.h"

namespace varlo::zavi {
namespace {

struct PaidChoicesInOneRoom : PaidChoicesTest {
  PaidChoicesInOneRoom() : PaidChoicesTest(false) {}
};

TEST_F(PaidChoicesInOneRoom, AKillLeavesThePlayerWhatHeHasPaidFor) { aKillLeavesThePlayerWhatHeHasPaidFor(); }
TEST_F(PaidChoicesInOneRoom, OnABadLineEachPriceIsBookedOnce) { onABadLineEachPriceIsBookedOnce(); }

}  // namespace
}  // namespace varlo::zavi
