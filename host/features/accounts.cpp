// Who is who.
#include "host/features/features.h"
#include "host/regulars.h"

namespace host {

// TODO(accounts): the hello, and a user's name and picture
Ref<Message> Desk::user(int player) {
  if (const auto* regular = Regulars::find(player)) return regular->user(words);
  return words.make("u", {{"pid", player}, {"annex", words.make("vux", {{"platform", "ANDROID"}})}});
}

void speakAccounts(Vocabulary&) {}
void serveAccounts(Desk&) {}

}  // namespace host
