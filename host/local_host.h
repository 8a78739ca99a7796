#pragma once

#include <string>

#include "host/backend.h"

namespace host {

/// All servers of the game, run on this computer. The game connects to them at `address()`.
///
///   host::LocalHost local({.players = "players.db", .content = "build/content/static"});
class LocalHost {
 public:
  using Options = host::Options;
  explicit LocalHost(const Options& options);
  ~LocalHost() { server.stop(); }

  std::string address() const { return server.address(); }
  /// Switches maintenance on or off, which all players are told about.
  void maintenance(bool on);
  /// Raises the content's version, so that programs download it again.
  void publishContent();
  /// Moves the host's clock ahead. This is stored.
  void pass(std::int64_t seconds);

  /// Runs a line of the console. False when it is invalid.
  bool obey(const std::string& line);
  /// A text with all commands.
  const std::string& help() const { return backend.help(); }

  Players players;
  Server server;
  /// The host's features, for tests. Call `hold` first, so that no request is handled meanwhile.
  Backend backend;

 private:
  void serveContent();
  void serveConsole();

  int published_ = 0;  ///< how much `publishContent` has raised the content's version
};

}  // namespace host
