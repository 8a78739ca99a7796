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

void hello(Desk& desk, Message& hello, Reply& reply) {
  if (desk.maintenance) return reply.refuse("MAINTENANCE");
  auto credential = hello["credential"].object<Message>();
  std::string hid = credential && credential->alias() == "crh" ? (*credential)["hid"].toText() : "";
  if (!desk.players.admits(hid)) return reply.refuse("NOT_VALIDATED");
  int player = desk.players.login(hid);
  if (desk.the<Accounts>().barred(player)) return reply.refuse("NOT_VALIDATED");
  desk.greet({player, desk.players.openSession(player), hello}, reply);
  if (hello["clientVersion"].toNumber() < LATEST_CLIENT) reply.add("vi")["supported"] = true;
  reply.add("sinwel");
}

void tellPlayer(Desk& desk, const Visit& visit, Reply& reply) {
  std::string language = desk.the<Phrasebook>().spokenBy(visit);
  reply.add("p", {{"uinfo", desk.the<Accounts>().markedUser(visit.player)},
                  {"sessionId", visit.session},
                  {"loginCount", desk.players.logins(visit.player)},
                  {"overage", true},
                  {"supportEnabled", true},
                  {"purchaseCount", desk.players.purchases(visit.player)},
                  {"groupLocale", languageOf(language, "").group()},
                  {"currency", "USD"},
                  {"country", ""},
                  {"supportPurchaseEnabled", true},
                  {"canAccessRooms", true},
                  {"translationLocale", language},
                  {"cid", std::to_string(visit.player)}});
  reply.add("rps")["props"] =
      Value::List{Value::List{"RemoteNow", desk.clock.millis()}, Value::List{"RemoteDay", desk.clock.day()},
                  Value::List{"TematicName", "true"}, Value::List{"SpokenLocales", spokenLocales()}};
}

}  // namespace

void speakSession(Vocabulary& words) {
  // players and credentials
  words.add(
      "p",
      "uinfo sessionId <session <elasticity:float >loginCount:int >spare1:flag >overage:flag >spare2:flag "
      ">lastBonusEligible:flag >supportEnabled:flag >blocked:flag >purchaseCount:int >groupLocale >currency "
      ">timezone:int >logActions:flag >country >supportPurchaseEnabled:flag >paymentDisabled:flag "
      ">spare3:flag >canAccessRooms:flag >translationLocale >cid");
  words.add("u", "firstName lastName sex pid:uint annex");
  words.add("fux", "uid");
  words.add("pux", "uid platform");
  words.add("vux", "uid platform carry:int");
  words.add("crh", "hid platform qid reserved");
  words.add("piv", ">id");
  // sessions
  words.add("sinh", "credential address networkType version:int clientVersion:float locale game reserved");
  words.add("sinp", "pid:int sessionId stats loginCount:int paymentsCount:int translationLocale groupLocale");
  words.add("sinwel", "");
  words.add("vi", "supported:flag latest:flag");
  words.add("pg", "screen pigback pings:int");
  words.add("aa", "");
  words.add("rps", "props:value>value");
  words.add("rpw", "props:value>value");
}

void serveSession(Desk& desk) {
  desk.server.page("/hello.echo", helloEcho);
  desk.server.gateway.on(
      "sinh", [&desk](const Request& request, Reply& reply) { hello(desk, *request.message, reply); });
  desk.onPlayer("pg", [](const Visit&, Reply& reply) { reply.acknowledge("Pingo"); });
  desk.onWelcome([&desk](const Visit& visit, Reply& reply) { tellPlayer(desk, visit, reply); });
  desk.onRooms("pg", [&desk](const Visit& visit, Reply& reply) {
    reply.acknowledge("Pingo");
    desk.tellNews(visit, reply);
  });
}

}  // namespace host
