#pragma once

#include <functional>
#include <iosfwd>
#include <map>
#include <memory>
#include <string>
#include <typeindex>
#include <vector>

#include "host/clock.h"
#include "host/options.h"
#include "host/players.h"
#include "host/server.h"

namespace host {

/// A request that has come from a player's own open session.
struct Visit {
  int player;
  std::string session;
  Message& message;
};

/// What the features of the host share: who may ask, what a player is told when he comes, and each other.
///
/// A feature is a class that is made from the desk. It makes its tables and hangs itself on the hooks:
///
///   PiggyBank::PiggyBank(Desk& desk) : desk_(desk) {
///     desk.database.table("jars(player INTEGER PRIMARY KEY, coins INTEGER NOT NULL)");
///     desk.onWelcome([this](const Visit& visit, Reply& reply) { reply.add("bai")["coins"] = coins(visit.player); });
///     desk.onRooms("baif", [this](const Visit&, Reply& reply) { reply.acknowledge("ZivovoFlush"); });
///   }
///   void serveRewards(Desk& desk) { desk.the<PiggyBank>(); }
///
/// All that a player's request changes is kept together, or none of it.
///
/// While one request is handled all others wait, and programs may send what the game never would. So a handler reads
/// only the rows that it needs, by an index, and whatever a player can add to has a limit that the game never reaches.
class Desk {
 public:
  using Handler = std::function<void(const Visit&, Reply&)>;
  /// Gets the rest of its line; false when that makes no sense.
  using Command = std::function<bool(std::istream& words)>;

  Desk(Server& server, Players& players, Options options);

  /// The one object of a feature's class, made at first use. This is how features ask each other:
  /// `desk.the<Vips>().level(player)`. Two constructors must not ask for each other.
  template <class Feature>
  Feature& the() {
    auto& made = features_[typeid(Feature)];
    if (!made) made = std::make_shared<Feature>(*this);
    return *static_cast<Feature*>(made.get());
  }

  // --- requests, on whichever channel they come; those of strangers are refused

  /// Handles the requests of that alias.
  void onPlayer(const std::string& alias, Handler handler);
  /// The same for the app with many rooms alone, where it takes the place of the handler above.
  void onRooms(const std::string& alias, Handler handler);
  /// Who a request says that it comes from. Nobody has checked it.
  static Visit claimOf(const Request& request);

  // --- the program with one room

  /// Adds to the answer to a hello, between the player's record and the welcome.
  void onHello(Handler handler) { greetings_.push_back(std::move(handler)); }
  /// A setting that every player gets with his welcome.
  void tune(const char* name, Value value) { tuning_.push_back(Value::List{name, std::move(value)}); }
  /// All that the features have to say to who has just come.
  void greet(const Visit& visit, Reply& reply);
  /// Tells a player's program who he is and what he has.
  void describe(const Visit& visit, Reply& reply) const;

  // --- the app with many rooms

  /// A player is here for the first time.
  void onNewcomer(std::function<void(int player)> hook) { newcomers_.push_back(std::move(hook)); }
  /// Before his welcome and each of his requests: what has ended meanwhile is settled here.
  void onSettle(std::function<void(int player)> hook) { settlers_.push_back(std::move(hook)); }
  /// Adds to the welcome. The desk puts what all have added in the order that the app needs.
  void onWelcome(Handler handler) { welcomes_.push_back(std::move(handler)); }
  /// Adds what he has not heard yet to the answer to a ping, on the login channel.
  void onNews(Handler handler) { news_.push_back(std::move(handler)); }
  /// Adds to the answer to the first live poll of a run, on the engine channel; put in order as the welcome is.
  void onFirstPoll(Handler handler) { firstPolls_.push_back(std::move(handler)); }
  /// The same for every poll, the first too.
  void onPoll(Handler handler) { polls_.push_back(std::move(handler)); }
  /// A batch of his changes has been booked; `before` is what he had. Never twice for one batch.
  using Booked = std::function<void(int player, const PlayerChange& change, const PlayerRecord& before)>;
  void onBooked(Booked hook) { bookings_.push_back(std::move(hook)); }
  /// The same for each amount in the batch.
  void onBooking(std::function<void(int player, const PlayerChange::Booking& booking)> hook);
  /// One of his integer flags has been given a higher value.
  void onFlagRaised(std::function<void(int player, int flag)> hook) { raisings_.push_back(std::move(hook)); }

  /// All that the features have to say to who has just come, from his record on. The request has a "locale".
  void welcome(const Visit& visit, Reply& reply);
  void tellNews(const Visit& visit, Reply& reply) const;
  void tellLive(const Visit& visit, Reply& reply, bool first) const;
  void booked(int player, const PlayerChange& change, const PlayerRecord& before) const;
  void flagRaised(int player, int flag) const;
  /// All texts of that language, or of English.
  void tellTexts(const std::string& locale, Reply& reply);

  // --- pieces of messages

  /// `action` is the number of what the money is for.
  Ref<Message> money(std::int64_t cash, std::int64_t coins, int action = 0) const;
  /// A player's money, counters and flags.
  Ref<Message> stats(int player) const;
  /// A player or a regular as others may see him.
  Ref<Message> user(int player);
  Ref<Message> zavi() const;
  static Value date(std::int64_t seconds) { return platform::Date{static_cast<double>(seconds) * 1000}; }

  // --- the console

  /// `command("block ID", "he is not let in any more", …)`; the first word is what is typed.
  void command(const std::string& usage, const std::string& meaning, Command command);
  bool obey(const std::string& line);
  const std::string& help() const { return help_; }

  std::int64_t now() const { return clock.now(); }  ///< seconds since 1970

  Server& server;
  Players& players;
  Database& database;
  const Vocabulary& words;
  const Options options;
  const std::string& content = options.content;  ///< the folder of packs, sounds and texts
  Clock clock;
  bool maintenance = false;

 private:
  struct Answers {
    Handler any;
    Handler rooms;
  };
  Answers& answersTo(const std::string& alias);
  void receive(const Answers& answers, const Request& request, Reply& reply);
  /// Whether his last hello was that of the app with many rooms.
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
