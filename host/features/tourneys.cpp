// Tournaments.
#include "host/features/features.h"

namespace host {

// TODO(tourneys): its messages and its answers
void speakTourneys(Vocabulary&) {}
void serveTourneys(Desk&) {}

}  // namespace host
