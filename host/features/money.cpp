// The player's money, counters and flags.
#include "host/features/features.h"

namespace host {

namespace {

/// The app with many rooms does not say which bookings are purchases. Marks a booking as a purchase if the
/// player has paid for exactly this amount and has not received it yet.
void namePurchases(Players& players, int player, PlayerChange& change) {
  auto awaited = players.awaited(player);
  for (auto& [action, money] : change.bookings) {
    if (action == 0 && awaited[money]-- > 0) action = shared::PURCHASE;
  }
}

/// Whether an update has too many changes. The game sends at most some dozens. Thousands would take so long
/// that other players had to wait.
bool isOverfull(Message& update) {
  constexpr std::size_t MOST_CHANGES = 500;
  const auto& diffs = *update["diffs"].list();
  std::size_t changes = diffs.size();
  for (const auto& diff : diffs) {
    if (changes > MOST_CHANGES) return true;
    auto stats = diff.object<Message>();
    if (!stats) continue;
    if (auto hash = (*stats)["hash"].object<Message>()) changes += (*hash)["table"].list()->size();
    if (auto flags = (*stats)["flags"].object<Message>())
      changes += (*flags)["produces"].list()->size() + (*flags)["consumes"].list()->size();
  }
  return changes > MOST_CHANGES;
}

/// Books a balance update and returns the changes. No value when it was booked before.
std::optional<PlayerChange> book(Players& players, int player, Message& update, int purchase) {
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
        change.bookings.push_back({money["action"].toInt(), amount});
        if (money["action"].toInt() == purchase) change.purchases.push_back(amount);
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
  namePurchases(players, player, change);
  if (!players.update(player, update["number"].toInt(), change, cash, coins)) return {};
  return change;
}

void tellFlags(Players& players, int player, Reply& reply) {
  Value::List ids, values;
  for (auto [id, value] : players.integerFlags(player)) {
    ids.push_back(id);
    values.push_back(value);
  }
  auto& flags = reply.add("if");
  flags["ids"] = ids;
  flags["values"] = values;
}

void tellTextFlags(Players& players, int player, Reply& reply) {
  Value::List ids, values;
  for (const auto& [id, value] : players.textFlags(player)) {
    ids.push_back(id);
    values.push_back(value);
  }
  reply.add("stf", {{"ids", ids}, {"values", values}});
}

}  // namespace

void speakMoney(Vocabulary& words) {
  words.add("w", "action:int cash:int coins:int");
  words.add("s", "money hash flags");
  words.add("h", "table:int>int");
  words.add("g", "produces:int* <consumes:int*");
  words.add("sf", "money");
  words.add("ss", "platform actions:int>value");
  for (const char* update : {"sinpu", "su"}) {
    words.add(update, "diffs:value* number:int conference logActions:flag round:int");
  }
  words.add("sur", "");
  words.add("stf", "ids:int* values:value*");
  words.add("if", "ids:int* values:int*");
  words.add("ifw", "id:int value:int");
  words.add("stfw", "id:int value");
}

void serveMoney(Desk& desk) {
  auto& players = desk.players;
  desk.onHello([&players](const Visit& visit, Reply& reply) { tellFlags(players, visit.player, reply); });
  desk.onPlayer("sinpu", [&players](const Visit& visit, Reply& reply) {
    if (isOverfull(visit.message)) return reply.refuse("NOT_VALIDATED");
    book(players, visit.player, visit.message, shared::PURCHASE);
    reply.acknowledge("SinglesPlayerUpdate");
  });
  desk.onWelcome([&desk](const Visit& visit, Reply& reply) {
    reply.addValue(desk.stats(visit.player));
    tellFlags(desk.players, visit.player, reply);
    tellTextFlags(desk.players, visit.player, reply);
  });
  desk.onRooms("su", [&desk](const Visit& visit, Reply& reply) {
    if (isOverfull(visit.message)) return reply.refuse("NOT_VALIDATED");
    if (auto change = book(desk.players, visit.player, visit.message, 0)) desk.booked(visit.player, *change);
    reply.add("sur");
  });
  desk.onPlayer("ifw", [&desk](const Visit& visit, Reply& reply) {
    int id = visit.message["id"].toInt(), value = visit.message["value"].toInt();
    if (value > desk.players.integerFlag(visit.player, id)) desk.flagRaised(visit.player, id);
    desk.players.setIntegerFlag(visit.player, id, value);
    reply.acknowledge("IFlagWrite");
  });
  desk.onPlayer("stfw", [&players](const Visit& visit, Reply& reply) {
    const auto& value = visit.message["value"];
    players.setTextFlag(visit.player, visit.message["id"].toInt(),
                        value.isNull() ? std::nullopt : std::optional(value.toText()));
    reply.acknowledge("SFlagWrite");
  });
}

}  // namespace host
