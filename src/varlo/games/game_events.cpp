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

void VarloGameEvents::wakeup() {}

}  // namespace varlo
