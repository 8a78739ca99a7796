// The VIP club: stars, levels, packages.
#include "host/features/vip.h"

#include "host/features/features.h"

namespace host {

// TODO(vip): its messages and its answers
int Vips::level(int) { return 0; }

void speakVip(Vocabulary&) {}
void serveVip(Desk&) {}

}  // namespace host
