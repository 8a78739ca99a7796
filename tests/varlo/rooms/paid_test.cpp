/*
 * Runs two tests of PaidChoicesTest again with its flag set to true, calling the bodies that the
 * fixture inherits.
 */
#include "varlo/board/paid_choices.h"

namespace varlo::zavi {
namespace {

struct PaidChoicesInManyRooms : PaidChoicesTest {
  PaidChoicesInManyRooms() : PaidChoicesTest(true) {}
};

TEST_F(PaidChoicesInManyRooms, AKillLeavesThePlayerWhatHeHasPaidFor) {
  aKillLeavesThePlayerWhatHeHasPaidFor();
}
TEST_F(PaidChoicesInManyRooms, OnABadLineEachPriceIsBookedOnce) { onABadLineEachPriceIsBookedOnce(); }

}  // namespace
}  // namespace varlo::zavi
