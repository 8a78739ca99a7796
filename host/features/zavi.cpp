// The jackpot of the room Zavi, and settings such as the price of extra balls.
#include <algorithm>

#include "host/bots.h"
#include "host/features/features.h"
#include "host/features/levels.h"
#include "host/features/vip.h"

namespace host {

namespace {

/// Sets the values that steer the rounds of this room. Those of other rooms are not set, because the app
/// cannot open them.
void steer(Message& rooms, std::int64_t now) {
  rooms["seed"] = static_cast<int>(now % 1000);
  rooms["minBlockingDispatchTime"] = 2000;
  rooms["zaviExtraMultiple"] = 1.1;
  rooms["zaviSuperExtraMultiple"] = 1.27;
  rooms["zaviFloat"] = -0.36;
}

/// The jackpot for all players in the app with many rooms. Only VIP players can win it.
class Jackpot {
 public:
  explicit Jackpot(Backend& backend) : backend_(backend), database_(backend.database) {
    database_.table("jackpot(id INTEGER PRIMARY KEY, juice INTEGER NOT NULL)");
    database_.table("jackpotWinners(id INTEGER PRIMARY KEY, player INTEGER, cash INTEGER, time INTEGER)");
    backend.onRooms("zvjr", [this](const PlayerRequest& request, Reply& reply) {
      feed(request.message["juice"].toInt());
      tell(reply);
    });
    backend.onRooms("zvjn", [this](const PlayerRequest& request, Reply& reply) {
      int value = request.message["value"].toInt();
      if (playsForIt(request.player) && value >= smallestWin()) win(request.player, value, backend_.now());
      reply.acknowledge("ZaviJackpotNotification");
    });
    backend.onPoll([this](const PlayerRequest&, Reply& reply) { tellFeed(reply); });
  }

 private:
  static constexpr int FIRST_CASH = 30;
  static constexpr int LARGEST_CASH = 1000;
  /// How much "juice" raises the jackpot by one unit of cash, the game's second currency. VIP players add 1
  /// juice for every 30 coins that they spend.
  static constexpr int JUICE_FOR_ONE_CASH = 100;
  /// At the highest stake, a player wins this many times the pot. The list of winners never shows more,
  /// whatever amount the app reports.
  static constexpr int LARGEST_SHARE = 3;
  /// The percentage of the pot that a player wins at the lowest stake.
  static constexpr int SMALLEST_SHARE = 10;
  /// The longest time for a round. For this long after a win, another player can still win the old pot,
  /// because his round may have begun before that win.
  static constexpr std::int64_t LONGEST_ROUND = 10 * Clock::MINUTE;

  bool playsForIt(int player) {
    return backend_.the<Vips>().level(player) > 0 && backend_.the<Levels>().hasEnteredRoom(player);
  }

  double pot() {
    return FIRST_CASH +
           static_cast<double>(database_.number("SELECT juice FROM jackpot")) / JUICE_FOR_ONE_CASH;
  }

  /// Whoever claims less has not won the pot. Rounded down, because the pot may have grown a little since the
  /// app last heard of it.
  int smallestWin() { return static_cast<int>(pot() * SMALLEST_SHARE / 100); }

  void feed(int juice) {
    if (juice <= 0) return;
    constexpr std::int64_t FULL = (LARGEST_CASH - FIRST_CASH) * JUICE_FOR_ONE_CASH;
    database_.run("REPLACE INTO jackpot(id, juice) VALUES(1, ?)",
                  {std::min(database_.number("SELECT juice FROM jackpot") + juice, FULL)});
  }

  void win(int player, int cash, std::int64_t time) {
    bool overtaken = player != lastWinner_ && time - lastWin_ < LONGEST_ROUND;
    double largest = overtaken ? std::max(pot(), potBefore_) : pot();
    potBefore_ = pot();
    lastWin_ = time;
    lastWinner_ = player;
    database_.run("INSERT INTO jackpotWinners(player, cash, time) VALUES(?, ?, ?)",
                  {player, std::min(cash, static_cast<int>(largest) * LARGEST_SHARE), time});
    database_.run("DELETE FROM jackpot");
  }

  /// The last three winners, the latest first. At first there is a made-up rival, so that the list is never
  /// empty.
  std::vector<Database::Row> winners() {
    if (!database_.number("SELECT 1 FROM jackpotWinners")) {
      database_.run("INSERT INTO jackpotWinners(player, cash, time) VALUES(?, ?, ?)",
                    {Bots::ALL[0].id, FIRST_CASH + 12, backend_.now() - 3 * Clock::HOUR});
    }
    return database_.run("SELECT player, cash, time, id FROM jackpotWinners ORDER BY id DESC LIMIT 3");
  }

  void tell(Reply& reply) {
    Value::List told;
    for (const auto& row : winners()) {
      auto ago =
          // The message has only 32 bits for the milliseconds since the win, which is enough for 24 days.
          // Older wins are sent as 24 days old.
          std::clamp<std::int64_t>(backend_.now() - row.number(2), 0, 24 * Clock::DAY);
      told.push_back(backend_.messages.make(
          "zvjw",
          {{"value", row.number(1)}, {"millisAgo", ago * 1000}, {"uinfo", backend_.user(row.integer(0))}}));
    }
    reply.add("zvj", {{"cash", pot()}, {"winners", told}});
  }

  void tellFeed(Reply& reply) {
    auto rows = winners();
    Value::List feeds;
    for (auto row = rows.rbegin(); row != rows.rend(); ++row) {
      feeds.push_back(backend_.messages.make("jf", {{"uinfo", backend_.user(row->integer(0))},
                                                    {"timestamp", Backend::date(row->number(2))},
                                                    {"money", backend_.money(row->number(1), 0)},
                                                    {"game", backend_.zavi()},
                                                    {"locale", "en_US"}}));
    }
    reply.add("jfs", {{"feedstamp", rows[0].number(3)}, {"feeds", feeds}});
  }

  Backend& backend_;
  Database& database_;
  double potBefore_ = 0;  ///< how much was in the pot when it was last won
  std::int64_t lastWin_ = 0;
  int lastWinner_ = 0;
};

}  // namespace

void defineZavi(MessageTypes& messages) {
  messages.add("zvh", "game");
  messages.add("gw", "gameSessionId");
  messages.add("zvjr", "game gameSessionId juice:int");
  messages.add("zvjn", "game gameSessionId value:int");
  messages.add("zvj", "cash:float winners:value*");
  messages.add("zvjw", "value:int millisAgo:int uinfo");
  messages.add("jfs", "feedstamp:int feeds:value*");
  messages.add("jf", "uinfo timestamp money game locale");
  messages.add("ci",
               "felasticity:float elasticity:float seed:int cortunaExtraMultiple:float "
               "cortunaSuperExtraMultiple:float cortunaFloat:float cortunaFreeExtraProbs dessikFloat:float "
               "dessikPuzzleBonusJuice:int minBlockingDispatchTime:uint quenzoExtraMultiple:float "
               "quenzoFloat:float quenzoFreeExtraProbs quenzoBonusJuices halvukExtraMultiple:float "
               "halvukSuperExtraMultiple:float halvukFloat:float halvukFreeExtraProbs "
               "bresmoExtraMultiple:float bresmoSuperExtraMultiple:float bresmoFloat:float "
               "zaviExtraMultiple:float zaviSuperExtraMultiple:float zaviFloat:float "
               "wemdoExtraMultiple:float wemdoSuperExtraMultiple:float wemdoFloat:float "
               "fruloExtraMultiple:float fruloSuperExtraMultiple:float fruloFloat:float "
               "lostrelExtraMultiple:float lostrelSuperExtraMultiple:float lostrelFloat:float "
               "cazrinExtraMultiple:float cazrinSuperExtraMultiple:float cazrinFloat:float "
               "cazrinFreeExtraProbs derravinExtraMultiple:float derravinSuperExtraMultiple:float "
               "derravinFloat:float hulmoExtraMultiple:float hulmoSuperExtraMultiple:float "
               "hulmoFloats1:float hulmoFloats2:float hulmoFloats3:float omatraSuperExtraMultiple:float "
               "omatraFloat:float vorlipExtraMultiple:float vorlipSuperExtraMultiple:float "
               "vorlipFloat:float ruvaltExtraMultiple:float ruvaltSuperExtraMultiple:float "
               "ruvaltFloat:float estovaExtraMultiple:float estovaSuperExtraMultiple:float "
               "estovaFloat:float");
}

void serveZavi(Backend& backend) {
  auto tune = [&backend](const PlayerRequest&, Reply& reply) {
    steer(reply.add("ci"), backend.clock.millis());
  };
  backend.onHello(tune);
  backend.onWelcome(tune);
  backend.onRooms("zvh", [&backend](const PlayerRequest& request, Reply& reply) {
    backend.the<Levels>().enteredRoom(request.player);
    // A simple number is enough as the id of the game session. Nobody else can use it, because every request
    // must also have the player's secret session id.
    reply.add("gw")["gameSessionId"] = std::to_string(backend.players.logins(request.player));
  });
  backend.the<Jackpot>();
}

}  // namespace host
