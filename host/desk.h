#pragma once

#include <functional>
#include <iosfwd>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "domain/shared_numbers.h"
#include "host/clock.h"
#include "host/options.h"
#include "host/players.h"
#include "host/server.h"

namespace host {

/// A request with a valid session of the player.
struct Visit {
  int player;
  std::string session;
  Message& message;
};

/// Connects the features of the host. It checks the players' sessions, passes requests to the features, and
/// lets features find each other.
///
/// A feature is a class whose constructor takes the desk. It makes its tables and registers its handlers:
///
///   PiggyBank::PiggyBank(Desk& desk) : desk_(desk) {
///     desk.database.table("jars(player INTEGER PRIMARY KEY, coins INTEGER NOT NULL)");
///     desk.onWelcome([this](const Visit& visit, Reply& reply) { reply.add("bai")["coins"] = coins(visit.player); });
///     desk.onRooms("baif", [this](const Visit&, Reply& reply) { reply.acknowledge("ZivovoFlush"); });
///   }
///   void serveRewards(Desk& desk) { desk.the<PiggyBank>(); }
///   void speakRewards(Vocabulary& words) {
///     words.add("bai", "coins:int");
///     words.add("baif", "coins:int");
///   }
///
/// "bai" is a message's alias, its short name on the wire. `speak…` lists the fields of each message. Both
/// functions are called for every row of `HOST_FEATURES` (features/features.h).
///
/// A run begins with a greeting, which the welcome answers. Later the app asks for news: with each ping on the
/// login channel, and with live polls on the engine channel, which carries the requests of the rooms.
///
/// Each request is a transaction: if a handler throws, nothing is changed.
///
/// All other requests wait while one is handled, and anybody can send requests that the game would not. So a
/// handler must read only the rows that it needs, with an index. Everything that a player can add needs a
/// limit, which the game itself never reaches.
class Desk {
 public:
  using Handler = std::function<void(const Visit&, Reply&)>;
  /// The function of a console command. It gets the rest of the line, and returns false when that is invalid.
  using Command = std::function<bool(std::istream& words)>;

  Desk(Server& server, Players& players, Options options);

  /// The object of a feature's class. It is made when it is first used. Features use this to call each other:
  /// `desk.the<Vips>().level(player)`. Two constructors must not need each other.
  template <class Feature>
  Feature& the() {
    auto& made = features_[typeid(Feature)];
    if (!made) made = std::make_shared<Feature>(*this);
    return *static_cast<Feature*>(made.get());
  }

  // --- requests on any channel; without a valid session they are refused

  /// Registers the handler for requests with that alias.
  void onPlayer(const std::string& alias, Handler handler);
  /// Registers a handler only for the app with many rooms. There it replaces the one of `onPlayer`.
  void onRooms(const std::string& alias, Handler handler);
  /// Reads from a request which player it claims to come from. The claim has not been checked.
  static Visit claimOf(const Request& request);

  // --- the program with one room

  /// Adds messages to the answer to a greeting. They come after the player's own data.
  void onHello(Handler handler) { greetings_.push_back(std::move(handler)); }
  /// Adds a setting that every player gets with the welcome.
  void tune(const char* name, Value value) { tuning_.push_back(Value::List{name, std::move(value)}); }
  /// Adds all messages of the features for a player who has just logged in.
  void greet(const Visit& visit, Reply& reply);
  /// Adds the message with the player's own data: id, session, money, counters, flags and number of logins.
  void describe(const Visit& visit, Reply& reply) const;

  // --- the app with many rooms

  /// Called when a player uses the app for the first time. What players of both programs begin with is in
  /// `Players::create`.
  void onNewcomer(std::function<void(int player)> hook) { newcomers_.push_back(std::move(hook)); }
  /// Called before the welcome and each request. Handle tournaments and missions here that have ended since
  /// the last request.
  void onSettle(std::function<void(int player)> hook) { settlers_.push_back(std::move(hook)); }
  /// Adds messages to the welcome. The desk sorts them into the order that the app needs.
  void onWelcome(Handler handler) { welcomes_.push_back(std::move(handler)); }
  /// Adds news to the answer to a ping, on the login channel.
  void onNews(Handler handler) { news_.push_back(std::move(handler)); }
  /// Adds messages to the answer to the first live poll of a run, on the engine channel. The desk sorts them
  /// into the order that the app needs.
  void onFirstPoll(Handler handler) { firstPolls_.push_back(std::move(handler)); }
  /// Adds messages to the answer to every live poll, including the first.
  void onPoll(Handler handler) { polls_.push_back(std::move(handler)); }
  /// Called when a balance update has been booked. Never called twice for the same update.
  using Booked = std::function<void(int player, const PlayerChange& change)>;
  void onBooked(Booked hook) { bookings_.push_back(std::move(hook)); }
  /// Called for each amount in a balance update that has been booked.
  void onBooking(std::function<void(int player, const PlayerChange::Booking& booking)> hook);
  /// Called when a player's integer flag was set to a higher value.
  void onFlagRaised(std::function<void(int player, int flag)> hook) { raisings_.push_back(std::move(hook)); }

  /// Adds the player's record and all messages of the features. The request must have a "locale".
  void welcome(const Visit& visit, Reply& reply);
  void tellNews(const Visit& visit, Reply& reply) const;
  void tellLive(const Visit& visit, Reply& reply, bool first) const;
  void booked(int player, const PlayerChange& change) const;
  void flagRaised(int player, int flag) const;
  /// Adds all texts of a language. When there are none, adds the English ones.
  void tellTexts(const std::string& locale, Reply& reply);

  // --- pieces of messages

  /// Makes a message for an amount of money. `action` is the number of the reason why it is booked.
  Ref<Message> money(std::int64_t cash, std::int64_t coins, int action = 0) const;
  /// The player's money, counters and flags.
  Ref<Message> stats(int player) const;
  /// A player or made-up rival, with the data that others may see.
  Ref<Message> user(int player);
  Ref<Message> zavi() const;
  static Value date(std::int64_t seconds) { return platform::Date{static_cast<double>(seconds) * 1000}; }

  // --- the console

  /// Adds a command: `command("block ID", "he is not let in any more", …)`. The first word is its name.
  void command(const std::string& usage, const std::string& meaning, Command command);
  bool obey(const std::string& line);
  const std::string& help() const { return help_; }

  std::int64_t now() const { return clock.now(); }  ///< seconds since 1970

  Server& server;
  Players& players;
  Database& database;
  const Vocabulary& words;
  const Options options;
  const std::string& content = options.content;  ///< folder with packs, sounds and texts
  Clock clock;
  bool maintenance = false;

 private:
  struct Answers {
    Handler any;
    Handler rooms;
  };
  Answers& answersTo(const std::string& alias);
  void receive(const Answers& answers, const Request& request, Reply& reply);
  /// Whether the player's last greeting came from the app with many rooms.
  bool inRooms(int player);

  std::map<std::string, Answers> answers_;
  std::vector<Handler> greetings_, welcomes_, news_, firstPolls_, polls_;
  std::vector<std::function<void(int)>> newcomers_, settlers_;
  std::vector<Booked> bookings_;
  std::vector<std::function<void(int, int)>> raisings_;
  Value::List tuning_;
  std::map<std::string, Command> commands_;
  std::string help_;
  std::map<std::type_index, std::shared_ptr<void>> features_;
};

}  // namespace host
