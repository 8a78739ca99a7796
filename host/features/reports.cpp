// Reports that the game sends, such as errors and data of the device, and forms that the player has filled
// in. The host accepts them but does not store them.
#include "host/features/features.h"
#include "platform/data/json.h"

namespace host {

void speakReports(Vocabulary& words) {
  // messages with reports about the device, its advertising ids and its notifications
  words.add("afa", "mid hid installId");
  words.add("mps", "version:int cpu os runtime details client");
  words.add("ptn", "token");
  words.add("pnr", "token flag message");
  // logs and errors
  words.add("an", "id texts:value* numbers:int*");
  words.add("log", "text");
  words.add("rg", "text");
  words.add("rga", "");
  words.add("dump", "buffer stack errorId:int name message stats fatal:flag version");
  words.add("hs", "cpu man os navigator version");
  words.add("adump", "tag dumps:value>value");
  words.add("dtud", "unused");
  // the game can ask for gifts for following a link or liking a page; this host gives none
  words.add("coc", "code");
  words.add("cof", "expired:flag alreadyCollected:flag message");
  words.add("fpc", "");
  // forms
  words.add("feed", "message");
  words.add("padd", "name phone address city state postCode country optin:int");
}

void serveReports(Desk& desk) {
  desk.server.page("/dump.echo", [](const Server::Query&) {
    return Server::Page{platform::writeJson(Value::Record{{"dump", false}}), "application/json"};
  });
  desk.onPlayer("coc", [](const Visit&, Reply& reply) { reply.add("cof")["expired"] = true; });
  desk.onRooms("feed", [](const Visit&, Reply& reply) { reply.acknowledge("Feedback"); });
  desk.onRooms("padd", [](const Visit&, Reply& reply) { reply.acknowledge("PlayerAddress"); });
}

}  // namespace host
