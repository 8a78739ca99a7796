#include "host/desk.h"

namespace host {

void Desk::onPlayer(const std::string& alias, Handler handler) {
  server.gateway.on(alias, [this, handler](const Request& request, Reply& reply) {
    Visit visit{0, "", *request.message};
    if (request.player && request.player->alias() == "p") {
      visit.session = (*request.player)["sessionId"].toText();
      auto user = (*request.player)["uinfo"].object<Message>();
      if (user && user->alias() == "u") visit.player = (*user)["pid"].toInt();
    }
    if (!players.isOpen(visit.player, visit.session)) return reply.refuse("NOT_VALIDATED");
    handler(visit, reply);  // what has been played counts, also while the servers rest
    if (maintenance) reply.refuse("MAINTENANCE");
  });
}

void Desk::greet(const Visit& visit, Reply& reply) const {
  describe(visit, reply);
  reply.add("rps")["props"] = tuning_;
  for (const auto& greeting : greetings_) greeting(visit, reply);
}

void Desk::describe(const Visit& visit, Reply& reply) const {
  auto record = players.record(visit.player);
  auto stats = words.make("s"), hash = words.make("h"), flags = words.make("g");
  Value::List counters;
  for (auto [id, value] : record.counters) counters.push_back(Value::List{id, value});
  (*hash)["table"] = counters;
  (*flags)["produces"] = Value::List(record.flags.begin(), record.flags.end());
  (*stats)["money"] = money(record.cash, record.coins);
  (*stats)["hash"] = hash;
  (*stats)["flags"] = flags;
  auto& described = reply.add("sinp");
  described["pid"] = visit.player;
  described["sessionId"] = visit.session;
  described["stats"] = stats;
  described["loginCount"] = players.logins(visit.player);
}

Ref<Message> Desk::money(std::int64_t cash, std::int64_t coins) const {
  auto money = words.make("w");
  (*money)["cash"] = cash;
  (*money)["coins"] = coins;
  return money;
}

}  // namespace host
