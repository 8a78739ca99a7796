#include "varlo/games/game_events.h"

namespace varlo {

namespace {

/// Makes an event. Events are never destroyed.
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

/// Does nothing. Without a call to this file, the linker would leave it out.
void VarloGameEvents::wakeup() {}

}  // namespace varlo
