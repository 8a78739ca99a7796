#include "host/wire/message.h"

namespace host {

/// What the game's servers speak. A new message is one row.
Vocabulary::Vocabulary() {
  // the way of a call
  add("c", "player request");
  add("x", "dtos:value*");
  add("ak", "acked");
  add("err", "message");
  add("reload", "");

  // the life of a session
  add("pg", "screen pigback pings:int");
  add("aa", "");
  add("rps", "props:value>value");
  add("rpw", "props:value>value");

  // logs and reports
  add("log", "text");
  add("rg", "text");
  add("rga", "");
  add("dump", "buffer stack errorId:int name message stats fatal:flag version");
  add("hs", "cpu man os navigator version");
  add("adump", "tag dumps:value>value");

  // flags
  add("ifw", "id:int value:int");
  add("stfw", "id:int value");
}

}  // namespace host
