// The store's two limited offers: the lucky spin, and two for one.
#include <algorithm>

#include "host/bots.h"
#include "host/features/features.h"
#include "host/features/late_prizes.h"
#include "host/features/store.h"

namespace host {

namespace {

/// A free lucky spin every four hours. It stops at one to three slots with money (even numbers), and ends at
/// a slot with a product (odd numbers). The player can buy this product once, until the next spin. The app
/// books each win when it is shown. If the app ends before that, the rest becomes a late prize.
class LuckyBoard {
 public:
  explicit LuckyBoard(Backend& backend) : backend_(backend), database_(backend.database) {
    database_.table(
        "luckyBoards(player INTEGER PRIMARY KEY, due INTEGER NOT NULL, offer INTEGER NOT NULL,"
        " bought INTEGER NOT NULL)");
    database_.table(
        "luckyWins(player INTEGER PRIMARY KEY, drawn INTEGER NOT NULL, cash INTEGER NOT NULL,"
        " coins INTEGER NOT NULL)");
    backend.onWelcome([this](const PlayerRequest& request, Reply& reply) {
      oweWhatIsLeft(request.player, reply);
      tell(request.player, reply);
    });
    backend.onBooking([this](int player, const auto& booking) {
      if (booking.action != shared::LUCKY_SPIN) return;
      database_.run(
          "UPDATE luckyWins SET cash = max(cash - ?, 0), coins = max(coins - ?, 0) WHERE player = ?",
          {booking.money.cash, booking.money.coins, player});
    });
    backend.onRooms("lyr", [this](const PlayerRequest& request, Reply& reply) {
      if (request.message["action"].toInt() == SPIN) spin(request.player, reply);
      tell(request.player, reply);
    });
    backend.the<Shop>().onBought([this](const Shop::Sale& sale) {
      if (sale.product.category == "LUCKYSPIN")
        database_.run("UPDATE luckyBoards SET bought = 1 WHERE player = ?", {sale.player});
    });
  }

 private:
  static constexpr int SPIN = 2;
  /// the prize of one slot of the board: either coins, or cash, the game's second currency
  static constexpr int CASH_WIN = 1, COINS_WIN = 10;
  /// number of pairs of slots on the board; each pair has a slot with money and a slot with a product
  static constexpr int PAIRS = 8;
  static constexpr std::int64_t PAUSE = 4 * Clock::HOUR;

  /// A number below `count` that looks random but is always the same for this player and spin.
  static int draw(const std::string& what, int player, std::int64_t run, int count) {
    return static_cast<int>(fate(what + std::to_string(player), run) * count);
  }
  static std::vector<int> winsOf(int player, std::int64_t run) {
    std::vector<int> slots(1 + draw("wins", player, run, 3), draw("slot", player, run, PAIRS));
    for (int step = 0; int& slot : slots) slot = (slot + 3 * step++) % PAIRS * 2;
    return slots;
  }
  static PlayerChange::Money worth(const std::vector<int>& slots) {
    auto coinWins = std::ranges::count_if(slots, [](int slot) { return slot % 4 == 0; });
    return {(std::ssize(slots) - coinWins) * CASH_WIN, coinWins * COINS_WIN};
  }

  void spin(int player, Reply& reply) {
    auto now = backend_.now();
    database_.bringBack("luckyBoards", "due", player, now + PAUSE);
    if (database_.number("SELECT due FROM luckyBoards WHERE player = ?", {player}) <= now) {
      oweWhatIsLeft(player, reply);
      auto [cash, coins] = worth(winsOf(player, now));
      database_.run("REPLACE INTO luckyWins(player, drawn, cash, coins) VALUES(?, ?, ?, ?)",
                    {player, now, cash, coins});
      database_.run("REPLACE INTO luckyBoards(player, due, offer, bought) VALUES(?, ?, ?, 0)",
                    {player, now + PAUSE, draw("offer", player, now, PAIRS) * 2 + 1});
    }
    Value::List won;
    for (int slot : untouchedRun(player)) won.push_back(slot);
    reply.add("lyci")["slots"] = won;
  }

  /// Returns the slots that the last spin has won, as long as the app has booked none of their prizes. After
  /// that, the app could pay a prize twice if it got the slots again.
  std::vector<int> untouchedRun(int player) {
    auto rows = database_.run("SELECT drawn, cash, coins FROM luckyWins WHERE player = ?", {player});
    if (rows.empty()) return {};
    auto slots = winsOf(player, rows[0].number(0));
    auto [cash, coins] = worth(slots);
    return cash == rows[0].number(1) && coins == rows[0].number(2) ? slots : std::vector<int>{};
  }

  void oweWhatIsLeft(int player, Reply& reply) {
    auto rows = database_.run(
        "SELECT drawn, cash, coins FROM luckyWins WHERE player = ? AND cash + coins > 0", {player});
    if (rows.empty()) return;
    const auto& left = rows[0];
    auto& prizes = backend_.the<LatePrizes>();
    prizes.owe(player, {"lucky board " + std::to_string(left.number(0)), "%luckOffer%", left.number(1),
                        left.number(2)});
    prizes.offer(player, reply);
    database_.run("DELETE FROM luckyWins WHERE player = ?", {player});
  }

  void tell(int player, Reply& reply) {
    database_.bringBack("luckyBoards", "due", player, backend_.now() + PAUSE);
    auto rows = database_.run("SELECT due, offer, bought FROM luckyBoards WHERE player = ?", {player});
    auto row = rows.empty() ? Database::Row{0, 1, 0} : rows[0];
    int left = static_cast<int>(std::max<std::int64_t>(row.number(0) - backend_.now(), 0));
    reply.add("lys", {{"offer", row.integer(1)}, {"purchased", row.number(2) != 0}, {"remainingSecs", left}});
  }

  Backend& backend_;
  Database& database_;
};

/// On every other day, the buyer of a certain pack gets a second one for free, as a late prize. Some of these
/// offers have a limited stock, and end when it is sold out.
class TwoForOne {
 public:
  explicit TwoForOne(Backend& backend) : backend_(backend), database_(backend.database) {
    database_.table(
        "twoForOne(sale INTEGER PRIMARY KEY, day INTEGER NOT NULL, player INTEGER NOT NULL,"
        " paid INTEGER NOT NULL)");
    database_.run("CREATE INDEX IF NOT EXISTS soldAt ON twoForOne(day, paid)");
    auto& shop = backend.the<Shop>();
    backend.onWelcome([this](const PlayerRequest&, Reply& reply) {
      if (runs(backend_.now())) tell(reply);
    });
    shop.onUpdate([this](const PlayerRequest&, Reply& reply) { tell(reply); });
    shop.onBought([this](const Shop::Sale& sale) { reward(sale); });
    backend.onRooms("tlpr2", [this](const PlayerRequest&, Reply& reply) {
      tell(reply);
      tellBuyers(reply);
    });
  }

 private:
  static constexpr int STOCK = 60;
  static constexpr std::int64_t PACE =
      /// The time between two purchases by made-up players. Because of them, the offer is sold out by ten at
      /// night at the latest.
      22 * Clock::MINUTE;
  static constexpr int BUYERS_SHOWN = 4;
  static constexpr int LATEST = 100;  ///< how many sales are searched for these buyers

  static bool byStock(std::int64_t time) { return Clock::dayOf(time) / 2 % 2 == 1; }
  static int itemAt(std::int64_t time) { return byStock(time) ? 3 : 4; }
  static int soldToBots(std::int64_t time) { return static_cast<int>(time % Clock::DAY / PACE); }

  int stockAt(std::int64_t time) {
    auto sold = database_.number("SELECT count(*) FROM twoForOne WHERE day = ? AND paid <= ?",
                                 {Clock::dayOf(time), time});
    return std::max(STOCK - soldToBots(time) - static_cast<int>(sold), 0);
  }
  bool runs(std::int64_t time) {
    return Clock::dayOf(time) % 2 == 0 && (!byStock(time) || stockAt(time) > 0);
  }

  /// Gives the buyer of the offered pack a second one for nothing, if the offer was running when he pressed "Buy". He
  /// may have taken a while to confirm, and the app hears of the end some seconds late.
  void reward(const Shop::Sale& sale) {
    auto ran = [&](std::int64_t time) { return sale.product.item == itemAt(time) && runs(time); };
    if (!ran(sale.paid) && !ran(sale.paid - 2 * Clock::MINUTE)) return;
    database_.run("INSERT INTO twoForOne(sale, day, player, paid) VALUES(?, ?, ?, ?)",
                  {sale.number, Clock::dayOf(sale.paid), sale.player, sale.paid});
    backend_.the<LatePrizes>().owe(
        sale.player, {"two for one " + std::to_string(sale.number), "%secondPack%", sale.product.cash,
                      sale.product.coins, shared::PAYMENT_PROMO});
  }

  /// Adds the two-for-one offer to the answer. An ended offer is sent too, so that the app stops showing it.
  void tell(Reply& reply) {
    auto now = backend_.now();
    int seconds = backend_.clock.secondsLeftToday();
    reply.add("tlp", {{"promo", Clock::dayOf(now) / 2},
                      {"id", backend_.the<Shop>().find(itemAt(now))->id()},
                      {"multiplier", 2},
                      {"startingStock", byStock(now) ? STOCK : 0},
                      {"secondsToEnd", byStock(now) ? 0 : seconds},
                      {"secondsAfterLastPayment", static_cast<int>(now % Clock::DAY % PACE)},
                      {"availableStock", byStock(now) && runs(now) ? stockAt(now) : 0},
                      {"hot", runs(now)}});
  }

  /// Adds a list of today's buyers of the offer to the answer. If it is short, made-up players are added to
  /// it.
  void tellBuyers(Reply& reply) {
    auto now = backend_.now();
    Value::List buyers;
    for (const auto& row : database_.run("SELECT player FROM (SELECT player, paid FROM twoForOne"
                                         " WHERE day = ? ORDER BY paid DESC LIMIT ?)"
                                         " GROUP BY player ORDER BY max(paid) DESC LIMIT ?",
                                         {Clock::dayOf(now), LATEST, BUYERS_SHOWN}))
      buyers.push_back(backend_.user(row.integer(0)));
    auto bots = Bots::pick("two for one " + std::to_string(Clock::dayOf(now)), Bots::ALL.size());
    for (int sold = soldToBots(now); runs(now) && sold > 0 && buyers.size() < BUYERS_SHOWN; --sold)
      buyers.push_back(backend_.user(bots[static_cast<std::size_t>(sold) % bots.size()]->id));
    reply.add("tlpps")["list"] = buyers;
  }

  Backend& backend_;
  Database& database_;
};

}  // namespace

void defineOffers(MessageTypes& messages) {
  messages.add("lyr", "action:int loginCount:int");
  messages.add("lyci", "slots:int*");
  messages.add("lys", "offer:int purchased:flag remainingSecs:int");
  messages.add("tlpr2", "");
  messages.add("tlp",
               "promo:int id multiplier:int startingStock:int secondsToEnd:int secondsAfterLastPayment:int"
               " availableStock:int hot:flag");
  messages.add("tlpps", "list:value*");
}

void serveOffers(Backend& backend) {
  backend.the<LuckyBoard>();
  backend.the<TwoForOne>();
}

}  // namespace host
