#pragma once

#include <functional>
#include <string>
#include <vector>

#include "host/players.h"
#include "host/server.h"

namespace host {

/// A request that has come from a player's own open session.
struct Visit {
  int player;
  std::string session;
  Message& message;
};

/// What the features of the host share: who may ask, and what a player is told when he comes.
class Desk {
 public:
  using Handler = std::function<void(const Visit&, Reply&)>;

  Desk(Server& server, Players& players, std::string content)
      : server(server), players(players), words(server.gateway.vocabulary), content(std::move(content)) {}

  /// Handles the requests of that alias; those of strangers are refused.
  void onPlayer(const std::string& alias, Handler handler);
  /// Adds to the answer to a hello, between the player's record and the welcome.
  void onHello(Handler handler) { greetings_.push_back(std::move(handler)); }
  /// A setting that every player gets with his welcome.
  void tune(const char* name, Value value) { tuning_.push_back(Value::List{name, std::move(value)}); }

  /// All that the features have to say to who has just come.
  void greet(const Visit& visit, Reply& reply) const;
  /// Tells a player's program who he is and what he has.
  void describe(const Visit& visit, Reply& reply) const;
  Ref<Message> money(std::int64_t cash, std::int64_t coins) const;

  Server& server;
  Players& players;
  const Vocabulary& words;
  const std::string content;  ///< the folder of packs, sounds and texts
  bool maintenance = false;

 private:
  std::vector<Handler> greetings_;
  Value::List tuning_;
};

}  // namespace host
