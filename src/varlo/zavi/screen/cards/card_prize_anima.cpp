/*
 * Turns a won pattern into a timetable of delayed calls on the card. The square `from` lights up
 * at once, the others follow with growing delays, and a last call lets the squares of the pattern
 * blink together. The pending blink calls are kept by key, so a later call for the same key
 * replaces the earlier one. Separately, clean-up functions from other animations gather in a list
 * that `destroyCalls()` empties and runs.
 */
#include "varlo/zavi/screen/cards/card_prize_anima.h"

#include <algorithm>

#include "varlo/zavi/screen/cards/card_slot.h"
#include "varlo/zavi/screen/cards/card_zavi.h"

namespace varlo::zavi {

void CardPrizeAnima::propagateForLine(CardZavi& card, Square from) {
  card.slot(from).startMovie();
  spread(card, from);
  blinkALine(card, 1, from.row);
}

void CardPrizeAnima::propagateForDouble(CardZavi& card, Square from, int line2) {
  propagateForLine(card, from);
  spread(card, {line2, from.column});
  // Has to follow `propagateForLine()`, which has planned a single blink for the first row. The
  // same key replaces it with three.
  for (int row : {from.row, line2}) blinkALine(card, 3, row);
}

void CardPrizeAnima::propagateForFull(CardZavi& card, Square from) {
  propagateForLine(card, from);
  for (int row = 0; row < ROWS; ++row) {
    if (row != from.row) spread(card, {row, from.column});
    blinkALine(card, 5, row);
  }
}

/// Lights the squares of the won pattern `Pattern::BOX` one after the other, clockwise, beginning with
/// `from`.
void CardPrizeAnima::propagateForBox(CardZavi& card, Square from) {
  constexpr Square centre{1, 2};
  constexpr Square ring[] = {{0, 2}, {0, 3}, {1, 3}, {2, 3}, {2, 2}, {2, 1}, {1, 1}, {0, 1}};
  card.slot(from).startMovie();
  if (from != centre) card.slot(centre).fullSequenceMovie();
  // From {1, 3}, index 2, step 1 lights {2, 3} after 0.1 seconds, and step 8 returns to {1, 3}
  // after 0.8. The centre is not in the ring: its round begins with {0, 3}, and a ninth step
  // lights that square again.
  auto start = from == centre ? 0 : std::ranges::find(ring, from) - ring;
  for (int step = 1; step <= (from == centre ? 9 : 8); ++step) {
    highlight(card, ring[(start + step) % 8], 0.1 * step);
  }
  // The last square lights up after at most 0.9 seconds and takes 0.5, so the blinking at 1.7
  // doesn't cut it off.
  blink(card, "blinkABox", Pattern::BOX.squares, 3, 1.7);
}

void CardPrizeAnima::spread(CardZavi& card, Square from) {
  for (int column = 0; column < COLUMNS; ++column) {
    // From column 0, column 1 follows after 0.17 seconds and column 2 after 0.34. The starting
    // column has a distance of 0 and is left out.
    if (int steps = std::abs(column - from.column)) highlight(card, {from.row, column}, 0.17 * steps);
  }
}

void CardPrizeAnima::highlight(CardZavi& card, Square square, double delay) {
  card.delay({&card.slot(square), &CardSlotZavi::fullSequenceMovie}, delay);
}

void CardPrizeAnima::blinkALine(CardZavi& card, int blinks, int row) {
  // `row` is the index into this list, so it must be 0, 1 or 2.
  const Pattern* lines[] = {&Pattern::LINE_1, &Pattern::LINE_2, &Pattern::LINE_3};
  blink(card, "blinkALine_" + std::to_string(row), lines[row]->squares, blinks, 1.4);
}

void CardPrizeAnima::blink(CardZavi& card, const std::string& key, Squares squares, int blinks,
                           double delay) {
  auto all = [&card, squares, blinks] {
    for (Square square : squares) card.slot(square).blinkFullMovie(blinks);
  };
  // Stores the new call and takes the one it replaces out of the juggler.
  juggler->remove(std::exchange(blinks_[key], card.delay({&card, all}, delay)));
}

// --- cutting

void CardPrizeAnima::cutWith(Callback<> cleanUp) {
  // A square registers the same function for each of its movies. It is kept once, so the list
  // doesn't grow with every win.
  if (std::ranges::find(callbacks_, cleanUp) == callbacks_.end()) callbacks_.push_back(std::move(cleanUp));
}

void CardPrizeAnima::destroyCalls() {
  cancelBlinks();
  // The list is emptied before the functions run, so one that calls `cutWith()` adds to the new
  // list and doesn't disturb this loop.
  for (const auto& cleanUp : std::exchange(callbacks_, {})) cleanUp();
}

void CardPrizeAnima::dispose() {
  cancelBlinks();
  // Drops the functions without calling them, unlike `destroyCalls()`.
  callbacks_.clear();
}

void CardPrizeAnima::cancelBlinks() {
  for (const auto& [key, call] : std::exchange(blinks_, {})) juggler->remove(call);
}

}  // namespace varlo::zavi
