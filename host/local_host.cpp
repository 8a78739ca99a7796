#include "host/local_host.h"

#include <algorithm>
#include <ctime>
#include <fstream>

#include "host/tables.h"
#include "platform/core/error.h"
#include "platform/data/json.h"

namespace host {

namespace {

constexpr const char* VERSION_PAGE = "/mobile/singles/zavi/android/v21.03/version.txt";

// How long the free coins take, in seconds: for who asks for the first time, and from one time to the next.
constexpr int FIRST_BONUS = 60;
constexpr int BONUS_INTERVAL = 30 * 60;

/// The money action of purchases.
constexpr int PURCHASE = 1004;

using Record = Value::Record;

std::string parameter(const Server::Query& query, const char* name) {
  auto found = query.find(name);
  return found == query.end() ? "" : found->second;
}

Ref<Message> money(const Vocabulary& words, std::int64_t cash, std::int64_t coins) {
  auto money = words.make("w");
  (*money)["cash"] = static_cast<int>(cash);
  (*money)["coins"] = static_cast<int>(coins);
  return money;
}

Value::List pairs(const std::map<int, int>& map) {
  Value::List list;
  for (auto [key, value] : map) list.push_back(Value::List{key, value});
  return list;
}

std::int64_t now() { return std::time(nullptr); }

}  // namespace

LocalHost::LocalHost(const Options& options)
    : players(options.players), server(options.port), content_(options.content) {
  {
    auto held = server.hold();  // it runs already, and a program may have waited for this very port
    session();
    store();
  }
  greetings();
  server.files(content_);
  server.page(VERSION_PAGE, [this](const auto&) { return Server::Page{std::to_string(contentVersion())}; });
}

int LocalHost::contentVersion() const {
  int built = 0;
  std::ifstream(content_ + VERSION_PAGE) >> built;
  return built + published_;
}

void LocalHost::maintenance(bool on) {
  auto held = server.hold();
  maintenance_ = on;
}

void LocalHost::publishContent() {
  auto held = server.hold();
  ++published_;
}

// --- before the session

void LocalHost::greetings() {
  server.page("/hello.echo", [](const Server::Query& query) {
    const auto& language = languageOf(parameter(query, "locale"), parameter(query, "language"));
    return Server::Page{platform::writeJson(Record{{"ip", "127.0.0.1"},
                                                   {"translationCode", language.code},
                                                   {"groupCode", language.code},
                                                   {"startupGameIds", "Zavi"},
                                                   {"phoneCountryCode", language.phoneCode},
                                                   {"country", parameter(query, "country")}}),
                        "application/json"};
  });
  server.page("/dump.echo", [](const Server::Query&) {
    return Server::Page{platform::writeJson(Record{{"dump", false}}), "application/json"};
  });
}

// --- the session

template <class Handler>
void LocalHost::onPlayer(const std::string& alias, Handler handler) {
  server.gateway.on(alias, [this, handler](const Request& request, Reply& reply) {
    int player = 0;
    std::string session;
    if (request.player && request.player->alias() == "p") {
      session = (*request.player)["sessionId"].toText();
      auto user = (*request.player)["uinfo"].object<Message>();
      if (user && user->alias() == "u") player = (*user)["pid"].toInt();
    }
    if (!players.isOpen(player, session)) {
      reply.add("err")["message"] = "NOT_VALIDATED";
      return;
    }
    handler(player, *request.message, reply);  // what has been played counts, also while the servers rest
    if (maintenance_) reply.add("err")["message"] = "MAINTENANCE";
  });
}

void LocalHost::session() {
  server.gateway.on("sinh", [this](const Request& request, Reply& reply) { hello(request, reply); });
  onPlayer("sinpu", [this](int player, Message& message, Reply& reply) { update(player, message, reply); });
  onPlayer("ifw", [this](int player, Message& flag, Reply& reply) {
    players.setIntegerFlag(player, flag["id"].toInt(), flag["value"].toInt());
    reply.add("ak")["acked"] = "IFlagWrite";
  });
  onPlayer("stfw", [this](int player, Message& flag, Reply& reply) {
    const auto& value = flag["value"];
    players.setTextFlag(player, flag["id"].toInt(),
                        value.isNull() ? std::nullopt : std::optional(value.toText()));
    reply.add("ak")["acked"] = "SFlagWrite";
  });
  onPlayer("sinbcr", [this](int player, Message&, Reply& reply) { bonus(player, reply); });
  onPlayer("sinbcc", [this](int player, Message&, Reply& reply) { collectBonus(player, reply); });
  server.gateway.on("dtr", [](const Request& request, Reply& reply) {
    reply.add("dt")["texts"] = textsOf(languageOf((*request.message)["locale"].toText(), ""));
  });
  onPlayer("pg", [](int, Message&, Reply& reply) { reply.add("ak")["acked"] = "Pingo"; });
}

void LocalHost::hello(const Request& request, Reply& reply) {
  if (maintenance_) {
    reply.add("err")["message"] = "MAINTENANCE";
    return;
  }
  auto& hello = *request.message;
  auto credential = hello["credential"].object<Message>();
  std::string hid = credential && credential->alias() == "crh" ? (*credential)["hid"].toText() : "";
  if (hid.empty()) {
    reply.add("err")["message"] = "NOT_VALIDATED";
    return;
  }
  int player = players.login(hid);
  describe(player, players.openSession(player), reply);
  Value::List ids, values;
  for (auto [id, value] : players.record(player).integerFlags) {
    ids.push_back(id);
    values.push_back(value);
  }
  auto& flags = reply.add("if");
  flags["ids"] = ids;
  flags["values"] = values;
  reply.add("rps")["props"] = tuning();
  steer(reply.add("ci"));
  reply.add("dt")["texts"] = textsOf(languageOf(hello["locale"].toText(), ""));
  reply.add("sinsss")["screens"] = gamesOf(server.gateway.vocabulary);
  if (hello["clientVersion"].toNumber() < LATEST_CLIENT) reply.add("vi")["supported"] = true;
  reply.add("sinwel");
}

void LocalHost::describe(int player, const std::string& session, Reply& reply) {
  const auto& words = server.gateway.vocabulary;
  auto record = players.record(player);
  auto stats = words.make("s"), hash = words.make("h"), flags = words.make("g");
  (*hash)["table"] = pairs(record.counters);
  (*flags)["produces"] = Value::List(record.flags.begin(), record.flags.end());
  (*stats)["money"] = money(words, record.cash, record.coins);
  (*stats)["hash"] = hash;
  (*stats)["flags"] = flags;
  auto& described = reply.add("sinp");
  described["pid"] = player;
  described["sessionId"] = session;
  described["stats"] = stats;
  described["loginCount"] = players.logins(player);
}

void LocalHost::update(int player, Message& update, Reply& reply) {
  PlayerChange change;
  auto read = [](const Value& value, auto take) {
    if (auto message = value.object<Message>()) take(*message);
  };
  auto add = [&](const Value& diff) {
    read(diff, [&](Message& stats) {
      read(stats["money"], [&](Message& money) {
        PlayerChange::Money amount{money["cash"].toInt(), money["coins"].toInt()};
        change.cash += amount.cash;
        change.coins += amount.coins;
        if (money["action"].toInt() == PURCHASE) change.purchases.push_back(amount);
      });
      read(stats["hash"], [&](Message& hash) {
        for (auto& pair : *hash["table"].list())
          change.counters[pair.list()->at(0).toInt()] = pair.list()->at(1).toInt();
      });
      read(stats["flags"], [&](Message& flags) {
        for (auto& id : *flags["produces"].list()) change.produced.insert(id.toInt());
        for (auto& id : *flags["consumes"].list()) change.consumed.insert(id.toInt());
      });
    });
  };
  for (auto& diff : *update["diffs"].list()) add(diff);
  std::int64_t cash = -1, coins = -1;
  read(update["conference"], [&](Message& conference) {
    read(conference["money"], [&](Message& money) {
      cash = money["cash"].toInt();
      coins = money["coins"].toInt();
    });
  });
  players.update(player, update["number"].toInt(), change, cash, coins);
  reply.add("ak")["acked"] = "SinglesPlayerUpdate";
}

// --- the free coins

void LocalHost::bonus(int player, Reply& reply) {
  auto time = players.bonusTime(player);
  if (time == 0) players.bonusTime(player, time = now() + FIRST_BONUS);
  reply.add("sinbc")["seconds"] = static_cast<int>(std::max<std::int64_t>(time - now(), 0));
}

void LocalHost::collectBonus(int player, Reply& reply) {
  auto time = players.bonusTime(player);
  if (time != 0 && time <= now()) {
    players.together([&] {
      players.addMoney(player, 0, BONUS_COINS);
      players.bonusTime(player, now() + BONUS_INTERVAL);
    });
  }
  describe(player, players.session(player), reply);  // also for who has not heard of coins that he got
  bonus(player, reply);
}

// --- the store

void LocalHost::store() {
  onPlayer("stu", [this](int, Message&, Reply& reply) {
    reply.add("mpis")["products"] = productsOf(server.gateway.vocabulary);
    reply.add("stud");
  });
  onPlayer("gp", [this](int player, Message& payment, Reply& reply) { validate(player, payment, reply); });
}

/// This computer's store takes no money, so whatever it has sold is paid.
void LocalHost::validate(int player, Message& payment, Reply& reply) {
  Value product = payment["productId"];
  std::string token = payment["token"].toText();
  for (const auto& row : productsOf(server.gateway.vocabulary)) {
    auto sold = row.object<Message>();
    if (!((*sold)["id"] == product) || token.empty()) continue;
    auto money = (*sold)["money"].object<Message>();
    if (players.validate(token, player, {(*money)["cash"].toInt(), (*money)["coins"].toInt()})) {
      auto& valid = reply.add("gp");
      for (const char* field : {"productId", "googleId", "orderId", "token"}) valid[field] = payment[field];
    } else {
      auto& had = reply.add("ppc");
      had["productId"] = product;
      had["transactionId"] = payment["orderId"];
    }
    return;
  }
  reply.add("pcf")["productId"] = product;
}

}  // namespace host
