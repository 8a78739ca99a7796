// Prizes that were won while the player was away.
#include "host/features/late_prizes.h"

#include "host/features/features.h"

namespace host {

LatePrizes::LatePrizes(Desk& desk) : desk_(desk), database_(desk.database) {
  // The app books the cash and the coins of a prize one after the other. `cash` and `coins` are what it has
  // not booked yet. A prize is offered only once in each login; `offered` is the number of the last login in
  // which it was.
  database_.table(
      "latePrizes(id INTEGER PRIMARY KEY, player INTEGER NOT NULL, reason TEXT NOT NULL, message TEXT NOT "
      "NULL,"
      " cash INTEGER NOT NULL, coins INTEGER NOT NULL, action INTEGER NOT NULL, offered INTEGER,"
      " UNIQUE(player, reason))");
  database_.column("latePrizes", "giver INTEGER NOT NULL DEFAULT 0");
  desk.onWelcome([this](const Visit& visit, Reply& reply) {
    forgetPaid(visit.player);
    offer(visit.player, reply);
  });
  desk.onNews([this](const Visit& visit, Reply& reply) { offer(visit.player, reply); });
  desk.onBooking([this](int player, const auto& booking) { strike(player, booking); });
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
  constexpr int LOGINS_KEPT = 10;
  database_.run("DELETE FROM latePrizes WHERE player = ? AND cash + coins = 0 AND offered < ?",
                {player, desk_.players.logins(player) - LOGINS_KEPT});
}

void LatePrizes::offer(int player, Reply& reply) {
  constexpr int MOST_AT_ONCE = 50;  // the most prizes in one answer; the others follow with the next ping
  int login = desk_.players.logins(player);
  Value::List prizes;
  // Gifts of the same friend form one group, and so does every other prize. A group waits while one of its
  // prizes is on offer: the app could not add to that one, and would show a popup for each of the others.
  for (const auto& row : database_.run(
           "SELECT min(id), message, min(sum(cash), ?3), min(sum(coins), ?3), action, giver FROM latePrizes"
           " WHERE player = ?1 AND (offered IS NULL OR cash + coins > 0)"
           " GROUP BY CASE giver WHEN 0 THEN -id ELSE giver END HAVING NOT max(offered IS ?2)"
           " ORDER BY min(id) LIMIT ?4",
           {player, login, Players::MOST_MONEY, MOST_AT_ONCE})) {
    Value money;
    if (row.number(2) || row.number(3)) money = desk_.money(row.number(2), row.number(3), row.integer(4));
    prizes.push_back(desk_.words.make("rs", {{"message", row.text(1)}, {"money", money}}));
    database_.run("UPDATE latePrizes SET offered = ?, cash = ?, coins = ? WHERE id = ?",
                  {login, row.number(2), row.number(3), row.number(0)});
    if (row.number(5)) {
      database_.run("DELETE FROM latePrizes WHERE player = ? AND giver = ? AND id > ?",
                    {player, row.number(5), row.number(0)});
    }
  }
  if (!prizes.empty()) reply.add("rsl")["list"] = prizes;
}

/// Removes a prize that the app has booked. The app does not say which prize it was. So it is found by its
/// amount.
void LatePrizes::strike(int player, const PlayerChange::Booking& booking) {
  auto [cash, coins] = booking.money;
  if (cash < 0 || coins < 0 || cash + coins == 0) return;
  database_.run(
      "UPDATE latePrizes SET cash = cash - ?1, coins = coins - ?2 WHERE id = (SELECT min(id) FROM latePrizes"
      " WHERE player = ?3 AND offered IS NOT NULL AND ?4 IN (0, action) AND ?1 IN (0, cash) AND ?2 IN (0, "
      "coins))",
      {cash, coins, player, booking.action});
}

void speakLatePrizes(Vocabulary& words) {
  words.add("rsl", "list:value*");
  words.add("rs", "message money");
}

void serveLatePrizes(Desk& desk) { desk.the<LatePrizes>(); }

}  // namespace host
