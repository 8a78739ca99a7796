// Answers the app's greetings and pings, and opens the players' sessions.
#include "host/features/accounts.h"
#include "host/features/features.h"
#include "host/features/texts.h"
#include "platform/data/json.h"

namespace host {

namespace {

constexpr double LATEST_CLIENT = 21.029;

std::string parameter(const Server::Query& query, const char* name) {
  auto found = query.find(name);
  return found == query.end() ? "" : found->second;
}

Server::Page helloEcho(const Server::Query& query) {
  Language language = languageOf(parameter(query, "locale"), parameter(query, "language"));
  return {platform::writeJson(Value::Record{{"ip", "127.0.0.1"},
                                            {"translationCode", language.code},
                                            {"groupCode", language.group()},
                                            {"startupGameIds", "Zavi"},
                                            {"phoneCountryCode", language.phoneCode},
                                            {"country", parameter(query, "country")},
                                            {"pidMode", true}}),
          "application/json"};
}

void hello(Backend& backend, Message& hello, Reply& reply) {
  if (backend.maintenance) return reply.refuse("MAINTENANCE");
  auto credential = hello["credential"].object<Message>();
  std::string hid = credential && credential->alias() == "crh" ? (*credential)["hid"].toText() : "";
  if (!backend.players.admits(hid)) return reply.refuse("NOT_VALIDATED");
  int player = backend.players.login(hid);
  if (backend.the<Accounts>().barred(player)) return reply.refuse("NOT_VALIDATED");
  backend.greet({player, backend.players.openSession(player), hello}, reply);
  if (hello["clientVersion"].toNumber() < LATEST_CLIENT) reply.add("vi")["supported"] = true;
  reply.add("sinwel");
}

/// These have the date, so the app needs them again on each day that it stays open.
void tellSettings(const Backend& backend, Reply& reply) {
  reply.add("rps")["props"] = Value::List{
      Value::List{"RemoteNow", backend.clock.millis()}, Value::List{"RemoteDay", backend.clock.day()},
      Value::List{"TematicName", "true"}, Value::List{"SpokenLocales", spokenLocales()}};
}

void tellPlayer(Backend& backend, const PlayerRequest& request, Reply& reply) {
  std::string language = backend.the<Phrasebook>().spokenBy(request);
  reply.add("p", {{"uinfo", backend.the<Accounts>().markedUser(request.player)},
                  {"sessionId", request.session},
                  {"loginCount", backend.players.logins(request.player)},
                  {"overage", true},
                  {"supportEnabled", true},
                  {"purchaseCount", backend.players.purchases(request.player)},
                  {"groupLocale", languageOf(language, "").group()},
                  {"currency", "USD"},
                  {"country", ""},
                  {"supportPurchaseEnabled", true},
                  {"canAccessRooms", true},
                  {"translationLocale", language},
                  {"cid", std::to_string(request.player)}});
  tellSettings(backend, reply);
}

}  // namespace

void defineSession(MessageTypes& messages) {
  // players and credentials
  messages.add(
      "p",
      "uinfo sessionId <session <elasticity:float >loginCount:int >spare1:flag >overage:flag >spare2:flag "
      ">lastBonusEligible:flag >supportEnabled:flag >blocked:flag >purchaseCount:int >groupLocale >currency "
      ">timezone:int >logActions:flag >country >supportPurchaseEnabled:flag >paymentDisabled:flag "
      ">spare3:flag >canAccessRooms:flag >translationLocale >cid");
  messages.add("u", "firstName lastName sex pid:uint annex");
  messages.add("fux", "uid");
  messages.add("pux", "uid platform");
  messages.add("vux", "uid platform carry:int");
  messages.add("crh", "hid platform qid reserved");
  messages.add("piv", ">id");
  // sessions
  messages.add("sinh", "credential address networkType version:int clientVersion:float locale game reserved");
  messages.add("sinp",
               "pid:int sessionId stats loginCount:int paymentsCount:int translationLocale groupLocale");
  messages.add("sinwel", "");
  messages.add("vi", "supported:flag latest:flag");
  messages.add("pg", "screen pigback pings:int");
  messages.add("aa", "");
  messages.add("rps", "props:value>value");
  messages.add("rpw", "props:value>value");
}

void serveSession(Backend& backend) {
  backend.server.page("/hello.echo", helloEcho);
  backend.server.gateway.on(
      "sinh", [&backend](const Request& request, Reply& reply) { hello(backend, *request.message, reply); });
  backend.onPlayer("pg", [](const PlayerRequest&, Reply& reply) { reply.acknowledge("Pingo"); });
  backend.onWelcome(
      [&backend](const PlayerRequest& request, Reply& reply) { tellPlayer(backend, request, reply); });
  backend.onRooms("pg", [&backend](const PlayerRequest& request, Reply& reply) {
    reply.acknowledge("Pingo");
    tellSettings(backend, reply);
    backend.tellNews(request, reply);
  });
}

}  // namespace host
