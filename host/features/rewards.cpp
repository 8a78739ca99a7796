// The daily bonus, the free spin, the piggy bank, and the wheel for the deal of the day.
#include <algorithm>
#include <ranges>
#include <span>

#include "host/features/features.h"
#include "host/features/late_prizes.h"
#include "host/features/store.h"
#include "host/features/vip.h"

namespace host {

namespace {

/// The daily bonus. If the app ends before it has booked the money of a collected bonus, the player can
/// collect this bonus again.
class DailyBonuses {
 public:
  explicit DailyBonuses(Backend& backend) : backend_(backend) {
    backend.database.table(
        "dailyBonus(player INTEGER PRIMARY KEY, day INTEGER, start INTEGER, taken INTEGER,"
        " promised INTEGER DEFAULT 0, promiseStands INTEGER DEFAULT 0)");
    backend.onWelcome([this](const PlayerRequest& request, Reply& reply) {
      backend_.database.run("UPDATE dailyBonus SET promiseStands = 0 WHERE player = ?", {request.player});
      tell(request.player, reply);
    });
    backend.onRooms("dbr",
                    [this](const PlayerRequest& request, Reply& reply) { tell(request.player, reply); });
    backend.onRooms("b3", [this](const PlayerRequest& request, Reply& reply) { collect(request, reply); });
    backend.onBooking([this](int player, const auto& booking) {
      if (auto cycle = stored(player); cycle.promised && booking.action == shared::LOGIN_BONUS)
        save(player, afterPromise(cycle));
    });
  }

  std::int64_t occasion(int player) {
    auto cycle = current(player);
    int percent = due(cycle);
    return percent ? Clock::dayOf(cycle.start) * 1000 + percent : 0;
  }

  void tell(int player, Reply& reply) {
    auto ladder = [this](std::span<const Pay> days) {
      Value::List list;
      for (auto [coins, cash] : days) list.push_back(backend_.money(cash, coins, shared::LOGIN_BONUS));
      return list;
    };
    Cycle cycle = current(player);
    reply.add("b3", {{"enabled", true},
                     {"moneys", backend_.messages.make("dbm", {{"vip", ladder(VIP)},
                                                               {"verified", ladder(PLAIN)},
                                                               {"unverified", ladder(PLAIN)}})},
                     {"ladder", ladderOf(player)},
                     {"day", cycle.day},
                     {"minutes", static_cast<int>((backend_.now() - cycle.start) / Clock::MINUTE)},
                     {"collected", cycle.taken},
                     {"toCollect", due(cycle)}});
  }

 private:
  struct Pay {
    int coins, cash;
  };
  static constexpr Pay PLAIN[] = {{200, 0}, {280, 0}, {360, 2}, {440, 2}, {600, 4}};
  static constexpr Pay VIP[] = {{300, 0}, {420, 0}, {540, 3}, {660, 3}, {900, 6}, {1200, 8}, {1600, 12}};

  struct Cycle {
    int day;
    std::int64_t start;
    int taken = 0;  ///< collected percentage
    int promised = 0;
    /// True when the player has collected a bonus, but the app has not booked its money yet. The next login
    /// resets this, and the bonus can be collected again.
    bool promiseStands = false;
  };

  /// Which daily bonuses the player gets. 0 means the normal list. 1 to 3 mean the first five, six or seven
  /// days of the list for VIP players.
  int ladderOf(int player) {
    auto& vips = backend_.the<Vips>();
    return vips.lapsed(player) ? 0 : std::min(vips.level(player), 3);
  }
  Cycle firstDay() const { return {1, backend_.now() - Clock::DAY}; }

  Cycle stored(int player) {
    backend_.database.bringBack("dailyBonus", "start", player, backend_.now());
    auto rows = backend_.database.run(
        "SELECT day, start, taken, promised, promiseStands FROM dailyBonus WHERE player = ?", {player});
    if (rows.empty()) return firstDay();
    const auto& row = rows[0];
    return {row.integer(0), row.number(1), row.integer(2), row.integer(3), row.integer(4) != 0};
  }
  void save(int player, const Cycle& cycle) {
    backend_.database.run(
        "REPLACE INTO dailyBonus(player, day, start, taken, promised, promiseStands)"
        " VALUES(?, ?, ?, ?, ?, ?)",
        {player, cycle.day, cycle.start, cycle.taken, cycle.promised, cycle.promiseStands});
  }
  Cycle afterPromise(const Cycle& cycle) const {
    return cycle.promised < 100 ? Cycle{cycle.day, cycle.start, cycle.promised}
                                : Cycle{cycle.day + 1, backend_.now()};
  }

  /// Returns which daily bonus the player gets next. He has two days to collect it. After that he begins
  /// again with the bonus of the first day.
  Cycle current(int player) {
    Cycle cycle = stored(player);
    if (cycle.promiseStands) cycle = afterPromise(cycle);
    if (backend_.now() - cycle.start >= 2 * Clock::DAY) return firstDay();
    if (cycle.day > std::max(5, 4 + ladderOf(player))) cycle.day = 1;
    return cycle;
  }
  int due(const Cycle& cycle) const {
    auto hours = (backend_.now() - cycle.start) / Clock::HOUR;
    int percent = hours >= 24 ? 100 : hours >= 12 ? 50 : hours >= 6 ? 25 : 0;
    return percent > cycle.taken ? percent : 0;
  }

  /// Handles the collection of a daily bonus. If the request does not match the stored state, the answer has
  /// the right one.
  void collect(const PlayerRequest& request, Reply& reply) {
    auto& asked = request.message;
    const int percent = asked["toCollect"].toInt();
    auto meant = [&](const Cycle& cycle) {
      return asked["day"].toInt() == cycle.day && asked["collected"].toInt() == cycle.taken;
    };
    Cycle cycle = stored(request.player);
    // the last answer was lost
    bool again = cycle.promiseStands && meant(cycle) && percent == cycle.promised;
    if (!again) {
      cycle = current(request.player);
      if (!meant(cycle) || percent <= cycle.taken || percent > due(cycle)) return tell(request.player, reply);
      save(request.player, {cycle.day, cycle.start, cycle.taken, percent, true});
    }
    reply.add("bcc");
  }

  Backend& backend_;
};

/// A free round for players without coins, once an hour. The app gives it to the player. This class only
/// stores when he had the last one.
class TimeBonuses {
 public:
  explicit TimeBonuses(Backend& backend) : backend_(backend) {
    backend.database.table("timeBonus(player INTEGER PRIMARY KEY, taken INTEGER)");
    backend.onWelcome([this](const PlayerRequest& request, Reply& reply) { tell(request.player, reply); });
    backend.onNews([this](const PlayerRequest& request, Reply& reply) {
      if (wait(request.player) == 0) tell(request.player, reply);
    });
    backend.onRooms("tbt", [this](const PlayerRequest& request, Reply& reply) {
      if (wait(request.player) == 0) reply.add("tbr");
      // the free round stays on offer until the app reports, with the request "tbc", that the player has
      // received it
      tell(request.player, reply);
    });
    backend.onRooms("tbc", [this](const PlayerRequest& request, Reply& reply) {
      if (wait(request.player) == 0)
        backend_.database.run("REPLACE INTO timeBonus(player, taken) VALUES(?, ?)",
                              {request.player, backend_.now()});
      reply.acknowledge("TimeBonusCollect");
      tell(request.player, reply);
    });
  }

 private:
  /// Seconds until the next time bonus.
  int wait(int player) {
    backend_.database.bringBack("timeBonus", "taken", player, backend_.now());
    auto taken = backend_.database.number("SELECT taken FROM timeBonus WHERE player = ?", {player});
    return static_cast<int>(std::clamp<std::int64_t>(taken + Clock::HOUR - backend_.now(), 0, Clock::HOUR));
  }
  void tell(int player, Reply& reply) {
    int seconds = wait(player);
    reply.add("tb", {{"unlocked", seconds == 0}, {"seconds", seconds}});
  }

  Backend& backend_;
};

/// The piggy bank. After a purchase, it keeps its coins until the app has booked them. Otherwise paid coins
/// could get lost.
class PiggyBanks {
 public:
  explicit PiggyBanks(Backend& backend) : backend_(backend) {
    backend.database.table("jars(player INTEGER PRIMARY KEY, coins INTEGER NOT NULL)");
    backend.onWelcome([this](const PlayerRequest& request, Reply& reply) {
      reply.add("bai", {{"coins", coins(request.player)}, {"topping", CAPACITY}, {"xpStep", 1}});
    });
    backend.onRooms("baif", [this](const PlayerRequest& request, Reply& reply) {
      int reported = std::min(request.message["coins"].toInt(), CAPACITY);
      if (reported > coins(request.player)) fill(request.player, reported);
      reply.acknowledge("ZivovoFlush");
    });
    auto& shop = backend.the<Shop>();
    shop.sellJar([this](int player) { return coins(player); });
    shop.onBought([this](const Shop::Sale& sale) {
      if (sale.product.category == "ZIVOVO") fill(sale.player, 0);
    });
  }

 private:
  /// the most coins in the piggy bank; when full, it gives more coins for a dollar than any pack of the store
  static constexpr int CAPACITY = 3000;

  int coins(int player) {
    return static_cast<int>(backend_.database.number("SELECT coins FROM jars WHERE player = ?", {player}));
  }
  void fill(int player, int coins) {
    backend_.database.run("REPLACE INTO jars(player, coins) VALUES(?, ?)", {player, coins});
  }

  Backend& backend_;
};

/// The wheel that belongs to the deal of the day. Each of its pointers wins money or another prize. If the
/// app ends before it has booked the money, the player gets the spin back.
class DealSpins {
 public:
  explicit DealSpins(Backend& backend) : backend_(backend), database_(backend.database) {
    database_.table(
        "deals(player INTEGER PRIMARY KEY, item INTEGER, day INTEGER, spins INTEGER, unreported INTEGER)");
    database_.table("paymentBonus(player INTEGER PRIMARY KEY, percent INTEGER, since INTEGER)");
    database_.table("unpaidSpins(player INTEGER PRIMARY KEY)");
    // what each player's app has reported since it last asked whether he has a spin
    database_.table("spinReports(player INTEGER PRIMARY KEY, prizes TEXT)");
    Backend::Handler tellOffers = [this](const PlayerRequest& request, Reply& reply) {
      tellDeal(request.player, reply);
      tellBonus(request.player, reply);
    };
    backend.onWelcome(tellOffers);
    backend.onWelcome([this](const PlayerRequest& request, Reply&) {
      if (strikeUnpaid(request.player))
        database_.run("UPDATE deals SET spins = spins + 1 WHERE player = ?", {request.player});
    });
    backend.the<Shop>().onUpdate(tellOffers);
    backend.the<Shop>().onBought([this](const Shop::Sale& sale) { bought(sale); });
    backend.onRooms("dsr", [this](const PlayerRequest& request, Reply& reply) {
      database_.run("DELETE FROM spinReports WHERE player = ?", {request.player});
      reply.add("dsa")["available"] =
          database_.number("SELECT spins FROM deals WHERE player = ?", {request.player}) > 0;
    });
    backend.onRooms("dsc", [this](const PlayerRequest& request, Reply& reply) { collect(request, reply); });
    backend.onBooked([this](int player, const auto& change) {
      // one spin can win several amounts, each with its own booking, but must use up only one of the player's
      // spins
      bool spun = std::ranges::count(change.bookings, shared::DEAL_SPIN, &PlayerChange::Booking::action) > 0;
      if (!spun || strikeUnpaid(player)) return;
      database_.run("UPDATE deals SET spins = spins - 1, unreported = 1 WHERE player = ? AND spins > 0",
                    {player});
    });
  }

 private:
  static constexpr int STARS[] = {1, 2, 3, 5};
  static constexpr int PERCENTS[] = {10, 25};
  static constexpr int MOST_POINTERS = 4;

  struct Bonus {
    int percent = 0;
    std::int64_t since = 0;
  };
  /// The percentage that the player gets on top of the next purchase. It is valid for a day.
  Bonus bonusAt(int player, std::int64_t time) {
    auto rows =
        database_.run("SELECT percent, since FROM paymentBonus WHERE player = ? AND since BETWEEN ? AND ?",
                      {player, time - Clock::DAY, time});
    return rows.empty() ? Bonus{} : Bonus{rows[0].integer(0), rows[0].number(1)};
  }

  void tellDeal(int player, Reply& reply) {
    auto item = database_.number("SELECT item FROM deals WHERE player = ? AND day = ?",
                                 {player, backend_.clock.day()});
    reply.add("lpdd")["item"] = item ? static_cast<int>(item) : -1;
  }
  void tellBonus(int player, Reply& reply) {
    auto [percent, since] = bonusAt(player, backend_.now());
    reply.add("tbs", {{"percent", percent},
                      {"seconds", percent ? static_cast<int>(since + Clock::DAY - backend_.now()) : -1}});
  }

  void bought(const Shop::Sale& sale) {
    const auto& product = sale.product;
    if (product.category == "FEATURE") {
      database_.run(
          "INSERT INTO deals(player, item, day, spins, unreported) VALUES(?, ?, ?, 1, 0)"
          " ON CONFLICT(player) DO UPDATE SET item = excluded.item, day = excluded.day, spins = spins + 1,"
          " unreported = 0",
          {sale.player, product.item, Clock::dayOf(sale.paid)});
    }
    int percent = bonusAt(sale.player, sale.paid).percent, coins = product.coins + sale.jar;
    if (!percent || product.category == "GIFT" || product.cash + coins == 0) return;
    auto share = [percent](int amount) { return (amount * percent + 99) / 100; };
    backend_.the<LatePrizes>().owe(
        sale.player, {"bonus " + std::to_string(sale.number), "%purchaseBonusEarned%", share(product.cash),
                      share(coins), shared::PAYMENT_PROMO});
    database_.run("DELETE FROM paymentBonus WHERE player = ?", {sale.player});
  }

  bool strikeUnpaid(int player) {
    return database_.change("DELETE FROM unpaidSpins WHERE player = ?", {player});
  }

  /// Called when the app reports what the player has won with a spin of the wheel. Uses up the spin, unless
  /// the booking of its money has done so already. Returns false if he has no spin.
  bool admit(int player, std::ptrdiff_t prizes) {
    if (database_.change("UPDATE deals SET unreported = 0 WHERE player = ? AND unreported", {player}))
      return true;
    if (!database_.change("UPDATE deals SET spins = spins - 1 WHERE player = ? AND spins > 0", {player}))
      return false;
    int pointers = std::min(1 + backend_.the<Vips>().level(player), MOST_POINTERS);
    if (prizes < pointers) database_.run("REPLACE INTO unpaidSpins(player) VALUES(?)", {player});
    return true;
  }

  void collect(const PlayerRequest& request, Reply& reply) {
    const int player = request.player;
    const auto& prizes = *request.message["prizes"].list();
    // The app asks before each spin whether there is one. If it reports the same again without asking, the first
    // answer was lost.
    std::string report;
    for (const auto& prize : prizes | std::views::take(MOST_POINTERS))
      report += std::to_string(prize.toInt()) + " ";
    bool isNew = database_.change(
        "INSERT INTO spinReports(player, prizes) VALUES(?, ?)"
        " ON CONFLICT(player) DO UPDATE SET prizes = excluded.prizes WHERE prizes != excluded.prizes",
        {player, report});
    if (isNew && admit(player, std::ssize(prizes))) {
      auto won = [&](int prize) {
        return std::ranges::any_of(prizes, [&](auto& one) { return one.toInt() == prize; });
      };
      for (int stars : STARS) {
        if (won(stars)) backend_.the<Vips>().addStars(player, stars);
      }
      for (int percent : PERCENTS) {
        if (!won(percent)) continue;
        int best = std::max(percent, bonusAt(player, backend_.now()).percent);
        database_.run("REPLACE INTO paymentBonus(player, percent, since) VALUES(?, ?, ?)",
                      {player, best, backend_.now()});
      }
    }
    backend_.the<Vips>().tell(player, reply);
    tellBonus(player, reply);
  }

  Backend& backend_;
  Database& database_;
};

}  // namespace

std::int64_t dailyBonusDue(Backend& backend, int player) {
  return backend.the<DailyBonuses>().occasion(player);
}
void tellDailyBonus(Backend& backend, int player, Reply& reply) {
  backend.the<DailyBonuses>().tell(player, reply);
}

void defineRewards(MessageTypes& messages) {
  messages.add("b3", ">enabled:flag >moneys >ladder:int day:int minutes:int collected:int toCollect:int");
  messages.add("dbm", "vip:value* verified:value* unverified:value*");
  messages.add("tb", "unlocked:flag seconds:int");
  messages.add("tbr", "prize seconds:int");
  messages.add("bai", "coins:int topping:int xpStep:int");
  messages.add("baif", "coins:int");
  messages.add("lpdd", "item:int");
  messages.add("dsa", "available:flag");
  messages.add("dsc", "prizes:int*");
  messages.add("tbs", "percent:int limit seconds:int");
  for (const char* empty : {"dbr", "bcc", "tbt", "tbc", "dsr"}) messages.add(empty, "");
}

void serveRewards(Backend& backend) {
  backend.the<DailyBonuses>();
  backend.the<TimeBonuses>();
  backend.the<PiggyBanks>();
  backend.the<DealSpins>();
}

}  // namespace host
