// The support chat and its operator.
#include "host/features/features.h"

namespace host {

// TODO(support): its messages and its answers
void speakSupport(Vocabulary&) {}
void serveSupport(Desk&) {}

}  // namespace host
