#pragma once

#include <string>

#include "host/players.h"
#include "host/server.h"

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

  std::string address() const { return server.address(); }
  /// From now on every player hears that the servers rest.
  void maintenance(bool on);
  /// The content has changed: programs fetch it anew.
  void publishContent();

  Players players;
  Server server;

 private:
  void greetings();
  void session();
  void store();

  void hello(const Request& request, Reply& reply);
  void update(int player, Message& update, Reply& reply);
  int contentVersion() const;
  void bonus(int player, Reply& reply);
  void collectBonus(int player, Reply& reply);
  void validate(int player, Message& payment, Reply& reply);
  /// A request that only counts when it comes from the player's own open session.
  template <class Handler>
  void onPlayer(const std::string& alias, Handler handler);
  /// Tells a player's program who he is and what he has.
  void describe(int player, const std::string& session, Reply& reply);

  const std::string content_;
  bool maintenance_ = false;
  int published_ = 0;  ///< how often the content has changed since the start
};

}  // namespace host
