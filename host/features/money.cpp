// The player's money, counters and flags.
#include "host/features/features.h"

namespace host {

namespace {

/// The app with many rooms does not say which bookings are purchases. Marks a booking as a purchase if the
/// player has paid for exactly this amount and has not received it yet.
void namePurchases(Players& players, int player, PlayerChange& change) {
  // The count for an amount goes down with each match in this local copy, so one awaited payment
  // names one booking. With one payment awaited and two equal bookings of action 0, the first
  // becomes a purchase (1 > 0) and the second stays at 0. An amount that nobody awaits starts at
  // zero and fails the test.
  auto awaited = players.awaited(player);
  for (auto& [action, money] : change.bookings) {
    // The action is tested first, so a booking that already has another action uses up no awaited
    // payment.
    if (action == 0 && awaited[money]-- > 0) action = shared::PURCHASE;
  }
}

/// Whether an update has too many changes. The game sends at most some dozens. Thousands would take so long
/// that other players had to wait.
bool isOverfull(Message& update) {
  // Exactly 500 changes still pass; 501 are too many.
  constexpr std::size_t MOST_CHANGES = 500;
  const auto& diffs = *update["diffs"].list();
  std::size_t changes = diffs.size();
  for (const auto& diff : diffs) {
    // Stops early, before the lists of the next diff are looked at. If the first of two diffs has
    // 499 counters, the sum is 2 + 499 = 501, and the second is not opened.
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
  // Calls `take` only if the value holds a message, so a diff may leave out its money, counters or
  // flags.
  auto read = [](const Value& value, auto take) {
    if (auto message = value.object<Message>()) take(*message);
  };
  auto add = [&](const Value& diff) {
    read(diff, [&](Message& stats) {
      read(stats["money"], [&](Message& money) {
        PlayerChange::Money amount{money["cash"].toInt(), money["coins"].toInt()};
        // Money adds up over the diffs, while each diff keeps its own booking. Diffs of 5 and -3
        // coins give a change of 2 coins and two bookings.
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
  // Stays -1 when the update states no balance under `conference`, which differs from a stated
  // balance of 0.
  std::int64_t cash = -1, coins = -1;
  read(update["conference"], [&](Message& conference) {
    read(conference["money"], [&](Message& money) {
      cash = money["cash"].toInt();
      coins = money["coins"].toInt();
    });
  });
  // Must come before `update`, which is to receive the bookings with their final actions.
  namePurchases(players, player, change);
  if (!players.update(player, update["number"].toInt(), change, cash, coins)) return {};
  return change;
}

void tellFlags(Players& players, int player, Reply& reply) {
  Value::List ids, values;
  // The two lists run in parallel: the value at a position belongs to the id at the same position.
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

void defineMoney(MessageTypes& messages) {
  messages.add("w", "action:int cash:int coins:int");
  messages.add("s", "money hash flags");
  messages.add("h", "table:int>int");
  messages.add("g", "produces:int* <consumes:int*");
  messages.add("sf", "money");
  messages.add("ss", "platform actions:int>value");
  // Both updates need the same fields, because `isOverfull` and `book` read either of them.
  for (const char* update : {"sinpu", "su"}) {
    messages.add(update, "diffs:value* number:int conference logActions:flag round:int");
  }
  messages.add("sur", "");
  messages.add("stf", "ids:int* values:value*");
  messages.add("if", "ids:int* values:int*");
  messages.add("ifw", "id:int value:int");
  messages.add("stfw", "id:int value");
}

void serveMoney(Backend& backend) {
  auto& players = backend.players;
  backend.onHello(
      [&players](const PlayerRequest& request, Reply& reply) { tellFlags(players, request.player, reply); });
  backend.onPlayer("sinpu", [&players](const PlayerRequest& request, Reply& reply) {
    // Checked before booking, so a refused update changes nothing.
    if (isOverfull(request.message)) return reply.refuse("NOT_VALIDATED");
    // The result is not needed here: an update that was booked before gets the same
    // acknowledgement as a new one.
    book(players, request.player, request.message, shared::PURCHASE);
    reply.acknowledge("SinglesPlayerUpdate");
  });
  backend.onWelcome([&backend](const PlayerRequest& request, Reply& reply) {
    reply.addValue(backend.stats(request.player));
    tellFlags(backend.players, request.player, reply);
    tellTextFlags(backend.players, request.player, reply);
  });
  backend.onRooms("su", [&backend](const PlayerRequest& request, Reply& reply) {
    if (isOverfull(request.message)) return reply.refuse("NOT_VALIDATED");
    // The rest of the backend hears of a booking only when it is new, so a repeated update does
    // not count twice. Here action 0 marks the entries for `change.purchases`, as this app does
    // not name its purchases.
    if (auto change = book(backend.players, request.player, request.message, 0))
      backend.booked(request.player, *change);
    reply.add("sur");
  });
  backend.onPlayer("ifw", [&backend](const PlayerRequest& request, Reply& reply) {
    int id = request.message["id"].toInt(), value = request.message["value"].toInt();
    // Compare before storing, while the old value is still there. Going from 3 to 5 reports a
    // raise; writing 5 again, or 2, is stored without one.
    if (value > backend.players.integerFlag(request.player, id)) backend.flagRaised(request.player, id);
    backend.players.setIntegerFlag(request.player, id, value);
    reply.acknowledge("IFlagWrite");
  });
  backend.onPlayer("stfw", [&players](const PlayerRequest& request, Reply& reply) {
    const auto& value = request.message["value"];
    // A null value is passed on as no text at all, which is distinct from an empty text.
    players.setTextFlag(request.player, request.message["id"].toInt(),
                        value.isNull() ? std::nullopt : std::optional(value.toText()));
    reply.acknowledge("SFlagWrite");
  });
}

}  // namespace host
