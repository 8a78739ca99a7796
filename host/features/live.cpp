// The request with which the app regularly asks what is going on, such as missions, tournaments and won
// jackpots.
#include "host/features/features.h"

namespace host {

void defineLive(MessageTypes& messages) {
  messages.add("lr", "count:int locale rooms:value* feedstamp:int");
  messages.add("ly", "");
  messages.add("ep", "stamp:int");
  // The aliases of bingo rooms. The app lists these rooms in its request for live data, so the host must know
  // the aliases, although it has none of the rooms.
  for (const char* room : {"rb", "bb", "mb", "nb", "kb", "yb", "ab"}) messages.add(room, ">id");
}

void serveLive(Backend& backend) {
  backend.onRooms("lr", [&backend](const PlayerRequest& request, Reply& reply) {
    backend.tellLive(request, reply, request.message["count"].toInt() == 0);
    reply.add("ly");
  });
  backend.onRooms("ep", [](const PlayerRequest& request, Reply& reply) {
    reply.add("ep")["stamp"] = request.message["stamp"];
  });
}

}  // namespace host
