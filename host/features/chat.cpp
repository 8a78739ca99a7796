// Friends, their chats and their gifts.
#include "host/features/contacts.h"
#include "host/features/features.h"

namespace host {

// TODO(chat): its messages and its answers
std::vector<int> Contacts::of(int) { return {}; }

void speakChat(Vocabulary&) {}
void serveChat(Desk&) {}

}  // namespace host
