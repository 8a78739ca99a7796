#include "varlo/games/game_events.h"

namespace varlo {

namespace {

/// The events live as long as the program.
GameEvent& made(const char* id, const char* ratingParameter, bool count) {
  auto& event = *new GameEvent(id);
  if (ratingParameter) event.withRating(ratingParameter);
  if (count) event.withMutiple();
  return event;
}

}  // namespace

#define EVENT(name, rating, count) GameEvent& VarloGameEvents::name = made(#name, rating, count);
VARLO_GAME_EVENTS(EVENT)
#undef EVENT

/// A program that named nothing of this file would be linked without it.
void VarloGameEvents::wakeup() {}

}  // namespace varlo
