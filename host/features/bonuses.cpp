// The daily bonus, the time bonus and the piggy bank.
#include "host/features/features.h"

namespace host {

// TODO(rewards): its messages and its answers
void speakBonuses(Vocabulary&) {}
void serveBonuses(Desk&) {}

}  // namespace host
