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
  using Options = host::Options;
  explicit LocalHost(const Options& options);
  ~LocalHost() { server.stop(); }

  std::string address() const { return server.address(); }
  /// From now on every player hears that the servers rest.
  void maintenance(bool on);
  /// The content has changed: programs fetch it anew.
  void publishContent();
  /// The host's clock runs ahead by that much, for good.
  void pass(std::int64_t seconds);

  /// One line of the console; false when it makes no sense.
  bool obey(const std::string& line);
  /// The lines that it knows.
  const std::string& help() const { return desk.help(); }

  Players players;
  Server server;
  Desk desk;  ///< for who looks at a feature from outside, while the server is on `hold`

 private:
  void serveContent();
  void serveConsole();

  int published_ = 0;  ///< how often the content has changed since the start
};

}  // namespace host
