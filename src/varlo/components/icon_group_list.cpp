/*
 * Lays out the group icons in a grid and marks the chosen one with an orange disc. Cells count
 * from 0 while icon numbers start at `firstNumber`, so clicks and random picks add that offset and
 * `update` subtracts it again. `update` and `reset` work on the disc that `draww` creates.
 */
#include "varlo/components/icon_group_list.h"

#include "platform/texture/drawing.h"
#include "qorbin/log/utils.h"
#include "varlo/components/group_icon.h"

namespace varlo {

namespace {

constexpr int GROUP_ICONS = static_cast<int>(GroupIcon::listIcons.size());

}  // namespace

int IconGroupList::firstNumber() const {
  return type_ == ICONS_MARATHON ? GroupIcon::RANGE_MARATHON_ICON_INDEX.min : 0;
}

Props IconGroupList::placeOf(int cell) const {
  // The integer division gives the row, and 0.5 leads to the middle of the cell. With 6 columns of
  // 112, cell 7 lies in column 1 and row 1, so its middle is at (168, 168).
  return {{X, (cell % columns_ + 0.5) * cellSize_}, {Y, (cell / columns_ + 0.5) * cellSize_}};
}

void IconGroupList::draww() {
  // draw the disc behind the chosen icon at twice its size and scale it down, so that it is sharp on large
  // screens
  double size = 2.0 * cellSize_;
  auto disc = make<Bitmap>(2 * cellSize_, 2 * cellSize_, true, 0);
  Drawing(*disc).fill(0xF58220).roundRect({0, 0, size, size}, size / 2, size / 2);
  mark_ = addDisposableImage("iconMark", disc, {{CENTER_PIVOTS, true}, {SCALE, 0.5}, {VISIBLE, false}});
  for (int cell = 0; cell < GROUP_ICONS; ++cell) {
    addComp(make<GroupIcon>(cell), {{CENTER_PIVOTS, true}, {SCALE, cellSize_ * 0.0086}, {ENABLED, true}},
            placeOf(cell), {{CLICK, {this, [this, cell] { update(firstNumber() + cell); }}}});
  }
}

void IconGroupList::update(int newIcon) {
  selected_ = newIcon;
  int cell = newIcon - firstNumber();
  // A number outside the grid marks the default icon, but `selected_` still keeps the number as
  // given.
  setDynamics(mark_, placeOf(cell >= 0 && cell < GROUP_ICONS ? cell : GroupIcon::DEFAULT_ICON),
              {{VISIBLE, true}});
}

void IconGroupList::random() { update(firstNumber() + Utils::randomNumber(0, GROUP_ICONS - 1)); }

void IconGroupList::reset() {
  selected_ = -1;
  mark_->visible(false);
}

}  // namespace varlo
