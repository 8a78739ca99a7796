/*
 * Finds the event whose id equals the error's text and dispatches it; for `UNKNOWN`, the fallback,
 * an error is logged afterwards as well.
 */
#include "engine/data/protocol.h"

#include "qorbin/log/utils.h"

namespace engine {

Event<>& ErrorDto::resolveEvent() const {
  for (auto* event : {&UNKNOWN, &NOT_VALIDATED, &MAINTENANCE, &FB_ACCESS_TOKEN, &ZIVAZUV}) {
    if (event->id() == message) return *event;
  }
  return UNKNOWN;
}

void ErrorDto::execute() {
  Utils::log(toString());
  auto& event = resolveEvent();
  event.dispatch();
  if (&event == &UNKNOWN) Utils::logError(MorveskError(toString()), true);
}

}  // namespace engine
