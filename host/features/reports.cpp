// Reports that the game sends, such as errors and data of the device, and forms that the player has filled
// in. The host accepts them but does not store them.
#include "host/features/features.h"
#include "platform/data/json.h"

namespace host {

void defineReports(MessageTypes& messages) {
  // messages with reports about the device, its advertising ids and its notifications
  messages.add("afa", "mid hid installId");
  messages.add("mps", "version:int cpu os runtime details client");
  messages.add("ptn", "token");
  messages.add("pnr", "token flag message");
  // logs and errors
  messages.add("an", "id texts:value* numbers:int*");
  messages.add("log", "text");
  messages.add("rg", "text");
  messages.add("rga", "");
  messages.add("dump", "buffer stack errorId:int name message stats fatal:flag version");
  messages.add("hs", "cpu man os navigator version");
  messages.add("adump", "tag dumps:value>value");
  messages.add("dtud", "unused");
  // the game can ask for gifts for following a link or liking a page; this host gives none
  messages.add("coc", "code");
  messages.add("cof", "expired:flag alreadyCollected:flag message");
  messages.add("fpc", "");
  // forms
  messages.add("feed", "message");
  messages.add("padd", "name phone address city state postCode country optin:int");
}

void serveReports(Backend& backend) {
  backend.server.page("/dump.echo", [](const Server::Query&) {
    return Server::Page{platform::writeJson(Value::Record{{"dump", false}}), "application/json"};
  });
  backend.onPlayer("coc", [](const PlayerRequest&, Reply& reply) { reply.add("cof")["expired"] = true; });
  backend.onRooms("feed", [](const PlayerRequest&, Reply& reply) { reply.acknowledge("Feedback"); });
  backend.onRooms("padd", [](const PlayerRequest&, Reply& reply) { reply.acknowledge("PlayerAddress"); });
}

}  // namespace host
