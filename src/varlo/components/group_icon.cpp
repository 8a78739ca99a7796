/*
 * Maps stored icon numbers to picture names, with a fallback for unknown numbers, and swaps the
 * shown picture.
 */
#include "varlo/components/group_icon.h"

namespace varlo {

std::string_view GroupIcon::pictureOf(int index) {
  auto pick = [](const auto& list, int position) {
    bool inside = position >= 0 && position < static_cast<int>(list.size());
    // The fallback is position 2 of whichever list was chosen. Number 105 is position 4,
    // "gavatar-05kart", while 117 is position 16, past the end, and gives "gavatar-03azulejoy".
    return list[static_cast<std::size_t>(inside ? position : DEFAULT_ICON)];
  };
  auto in = [index](MinMax range) { return index >= range.min && index <= range.max; };
  if (in(RANGE_MARATHON_ICON_INDEX)) return pick(listIcons, index - RANGE_MARATHON_ICON_INDEX.min);
  if (in(RANGE_JAMBOREE_ICON_INDEX)) return pick(listJamboreeIcons, index - RANGE_JAMBOREE_ICON_INDEX.min);
  return pick(listIcons, index);
}

void GroupIcon::setIcon(int index) {
  iconIndex = index;
  reset();
  if (index == SUPPORT) {
    addImage("avatar-support", {{SMOOTHING, "bilinear"}, {SCALE, 0.9}});
  } else {
    showIcon(index);
  }
}

}  // namespace varlo
