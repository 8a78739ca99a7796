// The request with which the app regularly asks what is going on, such as missions, tournaments and won
// jackpots.
#include "host/features/features.h"

namespace host {

void speakLive(Vocabulary& words) {
  words.add("lr", "count:int locale rooms:value* feedstamp:int");
  words.add("ly", "");
  words.add("ep", "stamp:int");
  // The aliases of bingo rooms. The app lists these rooms in its request for live data, so the host must know
  // the aliases, although it has none of the rooms.
  for (const char* room : {"rb", "bb", "mb", "nb", "kb", "yb", "ab"}) words.add(room, ">id");
}

void serveLive(Desk& desk) {
  desk.onRooms("lr", [&desk](const Visit& visit, Reply& reply) {
    desk.tellLive(visit, reply, visit.message["count"].toInt() == 0);
    reply.add("ly");
  });
  desk.onRooms("ep",
               [](const Visit& visit, Reply& reply) { reply.add("ep")["stamp"] = visit.message["stamp"]; });
}

}  // namespace host
