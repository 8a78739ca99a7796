/*
 * Defines the patterns with their prizes, and the work on lists of them. A `PatternList` stores
 * just the `order` of each pattern, and its iterator looks that up in `Pattern::ALL`. `Paytable`
 * then turns the groups of the listed patterns into coins.
 */
#include "varlo/zavi/rules/patterns.h"

#include <algorithm>

namespace varlo::zavi {

const PatternGroup PatternGroup::LINE{"LINE", 4, 1};
const PatternGroup PatternGroup::DOUBLE_LINE{"DOUBLE_LINE", 50, 2};
const PatternGroup PatternGroup::BOX{"BOX", 80, 3};
const PatternGroup PatternGroup::FULL{"FULL", 1000, 4};

// clang-format off
#define PATTERN(name, group, picture, order) \
  constinit const Pattern Pattern::name{#name, PatternGroup::group, Squares::drawn(picture), order};
// The last argument must equal the pattern's index in `ALL`, or lists would yield a different
// pattern.
PATTERN(FULL,           FULL,        "XXXXX" "XXXXX" "XXXXX", 0)
PATTERN(BOX,            BOX,         "_XXX_" "_XXX_" "_XXX_", 1)
PATTERN(DOUBLE_LINE_12, DOUBLE_LINE, "XXXXX" "XXXXX" "_____", 2)
PATTERN(DOUBLE_LINE_13, DOUBLE_LINE, "XXXXX" "_____" "XXXXX", 3)
PATTERN(DOUBLE_LINE_23, DOUBLE_LINE, "_____" "XXXXX" "XXXXX", 4)
PATTERN(LINE_1,         LINE,        "XXXXX" "_____" "_____", 5)
PATTERN(LINE_2,         LINE,        "_____" "XXXXX" "_____", 6)
PATTERN(LINE_3,         LINE,        "_____" "_____" "XXXXX", 7)
#undef PATTERN
// clang-format on

const Pattern* const Pattern::ALL[]{&FULL,           &BOX,    &DOUBLE_LINE_12, &DOUBLE_LINE_13,
                                    &DOUBLE_LINE_23, &LINE_1, &LINE_2,         &LINE_3};

bool PatternList::contains(const Pattern& pattern) const {
  for (const Pattern& mine : *this) {
    if (mine == pattern) return true;
  }
  return false;
}

int PatternList::maxPriority() const {
  int highest = 0;
  for (const Pattern& pattern : *this) highest = std::max(highest, pattern.group.priority);
  return highest;
}

void PatternList::remove(const Pattern& pattern) {
  // Later entries move up and keep their order. A pattern that is not in the list leaves the size
  // unchanged.
  size_ = static_cast<std::uint8_t>(std::remove(orders_, orders_ + size_, pattern.order) - orders_);
}

// A pattern contains itself, so `parent` is taken out too if listed. With `DOUBLE_LINE_12` as
// parent, `LINE_1` is returned and `LINE_3` stays.
PatternList PatternList::removeChildren(const Pattern& parent) {
  PatternList kept, children;
  for (const Pattern& pattern : *this)
    (parent.squares.contains(pattern.squares) ? children : kept).add(pattern);
  *this = kept;
  return children;
}

int Paytable::payout(const PatternGroup& group) const {
  // A double line at stake 5 pays 50 * 5 = 250, or 500 when doubled.
  return group.coins * unitaryStake * (doubled && group == PatternGroup::DOUBLE_LINE ? 2 : 1);
}

int Paytable::payout(const PatternList& patterns) const {
  int coins = 0;
  // Each entry pays in full, so patterns inside a larger won one must be removed beforehand.
  for (const Pattern& pattern : patterns) coins += payout(pattern.group);
  return coins;
}

}  // namespace varlo::zavi
