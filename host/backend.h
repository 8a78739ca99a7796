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

/// A request, and the player who has sent it. Handlers get it only when the session is valid.
struct PlayerRequest {
  int player;
  std::string session;
  Message& message;
  /// In a greeting, who has been playing until now: the same player or another. 0 means nobody, or the same
  /// player whose session has ended.
  int former = 0;
};

/// Connects the features of the host. It checks the players' sessions, passes requests to the features, and
/// lets features find each other.
///
/// A feature registers its handlers here, usually in the constructor of a class. This is a simplified piggy
/// bank for the feature `Rewards`:
///
///   PiggyBank::PiggyBank(Backend& backend) : backend_(backend) {
///     backend.database.table("jars(player INTEGER PRIMARY KEY, coins INTEGER NOT NULL)");
///     backend.onWelcome([this](const PlayerRequest& request, Reply& reply) {
///       reply.add("bai")["coins"] = coins(request.player);
///     });
///     backend.onRooms("baif", [this](const PlayerRequest&, Reply& reply) {
///       reply.acknowledge("ZivovoFlush");
///     });
///   }
///   void serveRewards(Backend& backend) { backend.the<PiggyBank>(); }
///   void defineRewards(MessageTypes& messages) {
///     messages.add("bai", "coins:int");
///     messages.add("baif", "coins:int");
///   }
///
/// `onWelcome` adds the message "bai" to each welcome. It tells the app how many coins are in the piggy bank.
/// `onRooms` handles the request "baif", with which the app with many rooms reports new coins. This example
/// only confirms the request. The confirmation needs the name of the request's class in the game,
/// `ZivovoFlush`. For requests that the app with one room sends too, use `onPlayer`. `serveRewards` makes the
/// object of the class `PiggyBank`, and `defineRewards` lists the fields of both messages.
///
/// For a new feature `Gifts`, add the row `FEATURE(Gifts)` to `HOST_FEATURES` (features/features.h). The host
/// then calls `defineGifts` and `serveGifts`.
///
/// The app asks for news with pings and with live polls. Register a handler with `onNews` for pings, and with
/// `onPoll` for live polls.
///
/// Each request is a transaction: if a handler throws, the database stays as it was.
///
/// The host handles one request after the other, so a slow handler delays all players. Every query needs an
/// index. Limit how much a player can store, because a hacked program could send any number of requests.
class Backend {
 public:
  using Handler = std::function<void(const PlayerRequest&, Reply&)>;
  /// The function of a console command. It gets the rest of the line, and returns false when that is invalid.
  using Command = std::function<bool(std::istream& words)>;

  Backend(Server& server, Players& players, Options options);

  /// The object of a feature's class. It is made when it is first used. Features use this to call each other:
  /// `backend.the<Vips>().level(player)`. Two constructors must not need each other.
  template <class Feature>
  Feature& the() {
    auto& made = features_[typeid(Feature)];
    if (!made) made = std::make_shared<Feature>(*this);
    return *static_cast<Feature*>(made.get());
  }

  // --- requests on any channel; without a valid session they are refused

  /// Registers the handler for requests with that alias.
  void onPlayer(const std::string& alias, Handler handler);
  /// Registers the handler for requests with that alias from the app with many rooms. Those from the app with
  /// one room still go to the handler from `onPlayer`.
  void onRooms(const std::string& alias, Handler handler);
  /// Reads from a request which player it claims to come from. The claim has not been checked.
  static PlayerRequest claimOf(const Request& request);

  // --- the program with one room

  /// Adds messages to the answer to a greeting. They come after the player's own data.
  void onHello(Handler handler) { greetings_.push_back(std::move(handler)); }
  /// Adds a setting that every player gets with the welcome.
  void tune(const char* name, Value value) { tuning_.push_back(Value::List{name, std::move(value)}); }
  /// Answers a greeting: adds the player's data, the settings and the messages of all features.
  void greet(const PlayerRequest& request, Reply& reply);
  /// Adds the player's own data to an answer: id, session, money, counters, flags and number of logins.
  void describe(const PlayerRequest& request, Reply& reply) const;

  // --- the app with many rooms

  /// Registers a function that sets up players who use the app for the first time. For example, it sets their
  /// level.
  void onNewcomer(std::function<void(int player)> hook) { newcomers_.push_back(std::move(hook)); }
  /// Called before the welcome and each request, with the player who has sent it. Give him here what he has
  /// won in tournaments and missions that have ended. The other players get theirs with their own requests:
  /// he would have to wait while the prizes of thousands are stored.
  void onSettle(std::function<void(int player)> hook) { settlers_.push_back(std::move(hook)); }
  /// Adds messages to the welcome. The backend sorts them into the order that the app needs.
  void onWelcome(Handler handler) { welcomes_.push_back(std::move(handler)); }
  /// Registers a handler for pings. It adds news to the answer, such as new letters.
  void onNews(Handler handler) { news_.push_back(std::move(handler)); }
  /// Registers a handler for the first live poll in a run of the app. The handler adds messages to the
  /// answer, such as the list of tournaments.
  void onFirstPoll(Handler handler) { firstPolls_.push_back(std::move(handler)); }
  /// Registers a handler for live polls. It adds news to the answer, such as the winners of the jackpot.
  void onPoll(Handler handler) { polls_.push_back(std::move(handler)); }
  /// Called after the host has booked changes of a player's money, counters or flags. Never called twice for
  /// the same changes, even if the app sends them again.
  using Booked = std::function<void(int player, const PlayerChange& change)>;
  void onBooked(Booked hook) { bookings_.push_back(std::move(hook)); }
  /// Registers a function for changes of a player's money. It is called after the host has booked a change.
  void onBooking(std::function<void(int player, const PlayerChange::Booking& booking)> hook);
  /// Called when a player's integer flag was set to a higher value.
  void onFlagRaised(std::function<void(int player, int flag)> hook) { raisings_.push_back(std::move(hook)); }

  /// Adds to the answer everything that the app needs at its start. The request must contain the player's
  /// language, as "locale".
  void welcome(const PlayerRequest& request, Reply& reply);
  void tellNews(const PlayerRequest& request, Reply& reply) const;
  void tellLive(const PlayerRequest& request, Reply& reply, bool first) const;
  void booked(int player, const PlayerChange& change) const;
  void flagRaised(int player, int flag) const;
  /// Adds the game's texts to the answer. If the game does not have this language, adds the English texts.
  void tellTexts(const std::string& locale, Reply& reply);

  // --- pieces of messages

  /// Makes the part of a message that tells an amount of money. `action` is the reason for the money, such as
  /// `shared::BOUNTY`.
  Ref<Message> money(std::int64_t cash, std::int64_t coins, int action = 0) const;
  /// Makes the message with the player's money, his flags, and numbers such as his level.
  Ref<Message> stats(int player) const;
  /// A player or made-up rival, with the data that others may see.
  Ref<Message> user(int player);
  /// Describes players or made-up rivals as members of a team.
  Value::List users(const std::vector<int>& players);
  Ref<Message> zavi() const;
  static Value date(std::int64_t seconds) { return platform::Date{static_cast<double>(seconds) * 1000}; }

  // --- the console

  /// Adds a command to the console: `command("block ID", "he is not let in any more", …)`. `usage` begins
  /// with the command's name; `meaning` is its explanation in the help.
  void command(const std::string& usage, const std::string& meaning, Command command);
  bool obey(const std::string& line);
  const std::string& help() const { return help_; }

  std::int64_t now() const { return clock.now(); }  ///< seconds since 1970

  Server& server;
  Players& players;
  Database& database;
  const MessageTypes& messages;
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
