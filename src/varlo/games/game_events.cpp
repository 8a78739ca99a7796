#include "varlo/games/game_events.h"

namespace varlo {

namespace {

/// Makes one kind of event, such as `ZAVI_EXTRA`. It exists until the program ends.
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

/// Does nothing, but the call is needed: without it, the linker would leave out this file with all events.
void VarloGameEvents::wakeup() {}

}  // namespace varlo
