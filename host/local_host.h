#pragma once

#include <string>

#include "host/desk.h"

namespace host {

/// All of the game's servers on this computer: the greetings, the session of a player, and the content.
///
///   host::LocalHost local({.players = "players.db", .content = "build/content/static"});
///   … --host local.address()
class LocalHost {
 public:
  struct Options {
    int port = 0;         ///< 0 takes a free one
    std::string players;  ///< the file that keeps them; without one they are forgotten at the end
    std::string content;  ///< the folder of packs and sounds
  };
  explicit LocalHost(const Options& options);
  ~LocalHost() { server.stop(); }

  std::string address() const { return server.address(); }
  /// From now on every player hears that the servers rest.
  void maintenance(bool on);
  /// The content has changed: programs fetch it anew.
  void publishContent();

  Players players;
  Server server;

 private:
  int contentVersion() const;

  Desk desk_;
  int published_ = 0;  ///< how often the content has changed since the start
};

}  // namespace host
