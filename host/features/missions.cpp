// Daily missions, the promo, the marathon and the jamboree.
#include "host/features/features.h"

namespace host {

// TODO(missions): its messages and its answers
void speakMissions(Vocabulary&) {}
void serveMissions(Desk&) {}

}  // namespace host
