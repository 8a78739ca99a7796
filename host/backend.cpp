/*
 * Passes each request to the handler that was registered for its alias, and puts together the
 * greetings and news that the app receives. `receive` finds the handler, checks the session and
 * only then lets anything change. The table `visitors` decides between the two kinds of app:
 * `welcome` sets a player's `inRooms` to 1 and `greet` sets it back to 0. Other code joins in
 * through lists of hooks, which run in the order in which they are stored.
 */
#include "host/backend.h"

#include <algorithm>
#include <span>
#include <sstream>

namespace host {

namespace {

constexpr std::string_view WELCOME_ORDER[] = {"p",    "s",    "if",   "stf", "rps", "ci",  "dt",  "mpis",
                                              "pic2", "lpdd", "glev", "sss", "lt",  "vca", "vps", "vip2",
                                              "bai",  "lys",  "tb",   "b3",  "tbs", "tlp", "ixs", "rsl"};
/// The order of messages in an answer. The app fails if progress arrives before its mission.
constexpr std::string_view LIVE_ORDER[] = {"wdms", "wdtp", "wm",   "wmtar", "wms", "wj",
                                           "wjs",  "wp",   "wpss", "ysc",   "jfs"};

/// Sorts the messages from position `from` on, as `order` lists them. Messages that it does not list come
/// last.
void putInOrder(Reply& reply, std::size_t from, std::span<const std::string_view> order) {
  // The rank of a message is its position in `order`, and one that is not listed gets the size of
  // `order`, such as 11 for `LIVE_ORDER`. The sort is stable, so messages of equal rank stay as
  // their handlers added them.
  std::ranges::stable_sort(std::span(reply.objects).subspan(from), {}, [&](const Value& value) {
    return std::ranges::find(order, value.object<Message>()->alias()) - order.begin();
  });
}

}  // namespace

Backend::Backend(Server& server, Players& players, Options given)
    : server(server),
      players(players),
      database(players.database()),
      messages(server.gateway.messages),
      options(std::move(given)),
      clock(database, options.clock) {
  database.onTrouble = options.tellTrouble;
  // The table `visitors` lists every player who has ever used the app with many rooms. `inRooms` is 1 while
  // he uses it, and 0 after he has changed to the app with one room.
  database.table("visitors(player INTEGER PRIMARY KEY, inRooms INTEGER NOT NULL)");
}

// --- requests

void Backend::onPlayer(const std::string& alias, Handler handler) {
  answersTo(alias).any = std::move(handler);
}
void Backend::onRooms(const std::string& alias, Handler handler) {
  answersTo(alias).rooms = std::move(handler);
}

// The gateway's callback keeps a reference to the entry in `answers_`. So an entry must neither
// move nor be erased while requests can arrive. A handler that is set later takes effect at once,
// because the entry is read anew for each request.
Backend::Answers& Backend::answersTo(const std::string& alias) {
  auto& answers = answers_[alias];
  server.gateway.on(
      alias, [this, &answers](const Request& request, Reply& reply) { receive(answers, request, reply); });
  return answers;
}

// Only reads what the request says about its sender. `receive` compares it with the open sessions.
// Without a "p" that holds a "u", the player stays 0.
PlayerRequest Backend::claimOf(const Request& request) {
  PlayerRequest claim{0, "", *request.message};
  if (request.player && request.player->alias() == "p") {
    claim.session = (*request.player)["sessionId"].toText();
    auto user = (*request.player)["uinfo"].object<Message>();
    if (user && user->alias() == "u") claim.player = (*user)["pid"].toInt();
  }
  return claim;
}

void Backend::receive(const Answers& answers, const Request& request, Reply& reply) {
  PlayerRequest claim = claimOf(request);
  bool rooms = inRooms(claim.player);
  // A player in the app with many rooms gets the handler for rooms, or the general one if there is
  // none. A player with one room never gets the handler for rooms, so an alias that has only this
  // one leaves his request without an answer.
  const auto& handler = rooms && answers.rooms ? answers.rooms : answers.any;
  if (!handler) return;
  if (!players.isOpen(claim.player, claim.session)) {
    // When a balance update comes again because its answer was lost, the program must not believe that it was
    // refused.
    bool update = claim.message.alias() == "su" || claim.message.alias() == "sinpu";
    // Returns without adding a refusal, and without booking the update a second time.
    if (update && players.hasBooked(claim.session, claim.message["number"].toInt())) return;
    return reply.refuse("NOT_VALIDATED");
  }
  database.together([&] {
    // Settling comes before the handler, so that the handler works with the settled state.
    if (rooms) {
      for (const auto& settle : settlers_) settle(claim.player);
    }
    // the handler runs even during maintenance, because the request may contain a balance update, which must
    // not get lost
    handler(claim, reply);
  });
  // Comes after the handler, so what the handler has booked stays booked although the answer is a
  // refusal.
  if (maintenance) reply.refuse("MAINTENANCE");
}

bool Backend::inRooms(int player) {
  return database.number("SELECT inRooms FROM visitors WHERE player = ?", {player});
}

// --- the program with one room

void Backend::greet(const PlayerRequest& request, Reply& reply) {
  // The row is kept and only its flag changes. So a player who returns to the app with many rooms
  // does not count as a newcomer again.
  if (inRooms(request.player))
    database.run("UPDATE visitors SET inRooms = 0 WHERE player = ?", {request.player});
  describe(request, reply);
  reply.add("rps")["props"] = tuning_;
  for (const auto& greeting : greetings_) greeting(request, reply);
}

void Backend::describe(const PlayerRequest& request, Reply& reply) const {
  auto& described = reply.add("sinp");
  described["pid"] = request.player;
  described["sessionId"] = request.session;
  described["stats"] = stats(request.player);
  described["loginCount"] = players.logins(request.player);
}

// --- the app with many rooms

void Backend::welcome(const PlayerRequest& request, Reply& reply) {
  // Messages that are already in the reply keep their places. Only those added from here on are
  // sorted.
  auto from = reply.objects.size();
  database.together([&] {
    // Must be read before the REPLACE, which creates the row and would make every player look
    // known.
    bool known = database.number("SELECT 1 FROM visitors WHERE player = ?", {request.player});
    database.run("REPLACE INTO visitors(player, inRooms) VALUES(?, 1)", {request.player});
    if (!known) {
      // Newcomers are served before the settlers and the welcome handlers, so the very first
      // welcome can already show what they have received.
      for (const auto& receive : newcomers_) receive(request.player);
    }
    for (const auto& settle : settlers_) settle(request.player);
    for (const auto& handler : welcomes_) handler(request, reply);
  });
  putInOrder(reply, from, WELCOME_ORDER);
}

void Backend::tellNews(const PlayerRequest& request, Reply& reply) const {
  for (const auto& handler : news_) handler(request, reply);
}

// The handlers for the first poll run before the regular ones, but the sorting decides the final
// order. Their messages come first only among those of equal rank.
void Backend::tellLive(const PlayerRequest& request, Reply& reply, bool first) const {
  auto from = reply.objects.size();
  if (first) {
    for (const auto& handler : firstPolls_) handler(request, reply);
  }
  for (const auto& handler : polls_) handler(request, reply);
  putInOrder(reply, from, LIVE_ORDER);
}

void Backend::flagRaised(int player, int flag) const {
  for (const auto& hook : raisings_) hook(player, flag);
}

// Turns a hook for single bookings into one for whole changes. A change with three bookings calls
// it three times, and one without bookings does not call it.
void Backend::onBooking(std::function<void(int, const PlayerChange::Booking&)> hook) {
  onBooked([hook = std::move(hook)](int player, const PlayerChange& change) {
    for (const auto& booking : change.bookings) hook(player, booking);
  });
}

void Backend::booked(int player, const PlayerChange& change) const {
  for (const auto& hook : bookings_) hook(player, change);
}

// --- pieces of messages

Ref<Message> Backend::money(std::int64_t cash, std::int64_t coins, int action) const {
  return messages.make("w", {{"action", action}, {"cash", cash}, {"coins", coins}});
}

// Reads the record once, so that money, counters and flags belong to the same state. Each counter
// becomes a pair: id 5 with value 7 is sent as [5, 7].
Ref<Message> Backend::stats(int player) const {
  auto record = players.record(player);
  Value::List counters, flags(record.flags.begin(), record.flags.end());
  for (auto [id, value] : record.counters) counters.push_back(Value::List{id, value});
  return messages.make("s", {{"money", money(record.cash, record.coins)},
                             {"hash", messages.make("h", {{"table", counters}})},
                             {"flags", messages.make("g", {{"produces", flags}})}});
}

Ref<Message> Backend::zavi() const { return messages.make("piv", {{"id", "Zavi"}}); }

// --- the console

void Backend::command(const std::string& usage, const std::string& meaning, Command command) {
  constexpr std::size_t COLUMN = 20;
  // The name of a command is the first word of its usage, or all of it when there is no space.
  // `obey` looks it up by this name.
  commands_[usage.substr(0, usage.find(' '))] = std::move(command);
  // Fills the usage up to 20 characters, so that the meanings line up. A usage of 6 characters
  // gets 14 spaces, and one of 25 still gets one.
  help_ += usage + std::string(std::max(COLUMN, usage.size() + 1) - usage.size(), ' ') + meaning + "\n";
}

// The command receives the stream behind its name and reads its own arguments from it. The result
// is false for an unknown name, and also when the command itself returns false.
bool Backend::obey(const std::string& line) {
  std::istringstream rest(line);
  std::string first;
  rest >> first;
  auto found = commands_.find(first);
  return found != commands_.end() && found->second(rest);
}

}  // namespace host
