// The store of the app with many rooms, its deals and its wheels.
#include "host/features/features.h"

namespace host {

// TODO(store): its messages and its answers
void speakShop(Vocabulary&) {}
void serveShop(Desk&) {}

}  // namespace host
