/*
 * Replaces the picture when the mark changes; std::exchange stores the new mark and yields the old
 * one, and an empty mark leaves no picture.
 */
#include "varlo/hud/chat/parts/tick.h"

namespace varlo {

void Tick::mark(Mark value) {
  static constexpr const char* PICTURES[] = {"tick", "tick_green", "tick_greendoble"};
  if (std::exchange(mark_, value) == value) return;
  removeChildren(0, -1, true);
  if (value) addImage(PICTURES[*value], {{NAME, PICTURES[*value]}});
}

}  // namespace varlo
