// Messages of the house to a player.
#include "host/features/features.h"

namespace host {

// TODO(popups): its messages and its answers
void speakInbox(Vocabulary&) {}
void serveInbox(Desk&) {}

}  // namespace host
