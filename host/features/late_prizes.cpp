// Prizes that were won while the player was away.
#include "host/features/late_prizes.h"

#include <algorithm>

#include "host/features/features.h"

namespace host {

namespace {

/// The condition for a prize that was not offered yet, or whose money is not all booked.
const std::string IS_OPEN = "(offered IS NULL OR cash + coins > 0)";
/// The player's open prizes, the oldest first. Only so many are looked at, because a hacked program can win
/// any number. The others follow when these have been booked.
const std::string OPEN =
    "(SELECT * FROM latePrizes WHERE player = ?1 AND " + IS_OPEN + " ORDER BY id LIMIT 500)";

}  // namespace

LatePrizes::LatePrizes(Backend& backend) : backend_(backend), database_(backend.database) {
  // The app books the cash and the coins of a prize one after the other. `cash` and `coins` are what it has
  // not booked yet. A prize is offered only once in each login; `offered` is the number of the last login in
  // which it was.
  database_.table(
      "latePrizes(id INTEGER PRIMARY KEY, player INTEGER NOT NULL, reason TEXT NOT NULL,"
      " message TEXT NOT NULL, cash INTEGER NOT NULL, coins INTEGER NOT NULL, action INTEGER NOT NULL,"
      " offered INTEGER, giver INTEGER NOT NULL DEFAULT 0,"
      " UNIQUE(player, reason))");
  database_.run("CREATE INDEX IF NOT EXISTS openPrizes ON latePrizes(player, id) WHERE " + IS_OPEN);
  database_.run(
      "CREATE INDEX IF NOT EXISTS paidPrizes ON latePrizes(player, offered) WHERE cash + coins = 0");
  backend.onWelcome([this](const PlayerRequest& request, Reply& reply) {
    forgetPaid(request.player);
    offer(request.player, reply);
  });
  backend.onNews([this](const PlayerRequest& request, Reply& reply) { offer(request.player, reply); });
  backend.onBooked([this](int player, const auto& change) { strike(player, change.bookings); });
}

bool LatePrizes::owe(int player, const Prize& prize) {
  return database_.change(
      "INSERT OR IGNORE INTO latePrizes(player, reason, message, cash, coins, action, giver)"
      " VALUES(?, ?, ?, ?, ?, ?, ?)",
      {player, prize.reason, prize.message, prize.cash, prize.coins, prize.action, prize.giver});
}

/// Deletes prizes that were paid some logins ago, so that only few rows are read at each ping. The latest are
/// kept, because their reasons must not bring the player a second prize.
void LatePrizes::forgetPaid(int player) {
  constexpr int LOGINS_KEPT = 10, AT_ONCE = 1000;
  database_.run(
      "DELETE FROM latePrizes WHERE id IN (SELECT id FROM latePrizes"
      " WHERE player = ? AND cash + coins = 0 AND offered < ? LIMIT ?)",
      {player, backend_.players.logins(player) - LOGINS_KEPT, AT_ONCE});
}

void LatePrizes::offer(int player, Reply& reply) {
  constexpr int MOST_AT_ONCE = 50;  // the most prizes in one answer; the others follow with the next ping
  int login = backend_.players.logins(player);
  Value::List prizes;
  // Gifts of the same friend form one group, and so does every other prize. A group waits while one of its
  // prizes is on offer: the app could not add to that one, and would show a popup for each of the others.
  for (const auto& row : database_.run(
           "SELECT min(id), message, min(sum(cash), ?3), min(sum(coins), ?3), action, giver, max(id) FROM " +
               OPEN +
               " GROUP BY CASE giver WHEN 0 THEN -id ELSE giver END HAVING NOT max(offered IS ?2)"
               " ORDER BY min(id) LIMIT ?4",
           {player, login, Players::MOST_MONEY, MOST_AT_ONCE})) {
    Value money;
    if (row.number(2) || row.number(3)) money = backend_.money(row.number(2), row.number(3), row.integer(4));
    prizes.push_back(backend_.messages.make("rs", {{"message", row.text(1)}, {"money", money}}));
    database_.run("UPDATE latePrizes SET offered = ?, cash = ?, coins = ? WHERE id = ?",
                  {login, row.number(2), row.number(3), row.number(0)});
    if (row.number(5)) {
      database_.run(
          "DELETE FROM latePrizes WHERE player = ? AND id > ? AND id <= ? AND giver = ? AND " + IS_OPEN,
          {player, row.number(0), row.number(6), row.number(5)});
    }
  }
  if (!prizes.empty()) reply.add("rsl")["list"] = prizes;
}

/// Removes the prizes that the app has booked. The app does not say which prizes they were. So each is found
/// by its amount.
void LatePrizes::strike(int player, const std::vector<PlayerChange::Booking>& bookings) {
  struct Offered {
    std::int64_t id;
    PlayerChange::Money left;
    int action;
  };
  std::vector<Offered> offered;
  for (const auto& row : database_.run(
           "SELECT id, cash, coins, action FROM " + OPEN + " WHERE offered IS NOT NULL", {player})) {
    offered.push_back({row.number(0), {row.number(1), row.number(2)}, row.integer(3)});
  }
  for (const auto& [action, money] : bookings) {
    auto [cash, coins] = money;
    if (cash < 0 || coins < 0 || cash + coins == 0) continue;
    auto prize = std::ranges::find_if(offered, [&](const Offered& one) {
      return (action == 0 || action == one.action) && (cash == 0 || cash == one.left.cash) &&
             (coins == 0 || coins == one.left.coins);
    });
    if (prize == offered.end()) continue;
    prize->left = {prize->left.cash - cash, prize->left.coins - coins};
    database_.run("UPDATE latePrizes SET cash = ?, coins = ? WHERE id = ?",
                  {prize->left.cash, prize->left.coins, prize->id});
  }
}

void defineLatePrizes(MessageTypes& messages) {
  messages.add("rsl", "list:value*");
  messages.add("rs", "message money");
}

void serveLatePrizes(Backend& backend) { backend.the<LatePrizes>(); }

}  // namespace host
