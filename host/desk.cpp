/*
 * Routes each request from the gateway to the handler that a feature registered for its alias,
 * after checking the session, and runs it in one database transaction. The player's `inRooms`
 * flag, which `welcome` sets and `greet` clears, decides between two handlers for an alias and
 * whether the settle hooks run first. Greetings, welcomes, news and polls are gathered from lists
 * of handlers, called in the order of their registration. Welcomes and live polls are then sorted
 * by a fixed table.
 */
#include "host/desk.h"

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
  // The sort key is the position in `order`: in `LIVE_ORDER`, "wm" gets 2, "wp" gets 7, and an
  // unlisted alias gets 11, the length of the table. The sort is stable, so messages with equal
  // keys stay in the order in which handlers added them.
  std::ranges::stable_sort(std::span(reply.objects).subspan(from), {}, [&](const Value& value) {
    return std::ranges::find(order, value.object<Message>()->alias()) - order.begin();
  });
}

}  // namespace

// Members are initialised in the order of the header, so `database` and `options` must stay
// declared before `clock`, which reads both. The last parameter has another name so that
// `options.clock` means the member, not the argument that was moved from.
Desk::Desk(Server& server, Players& players, Options given)
    : server(server),
      players(players),
      database(players.database()),
      words(server.gateway.vocabulary),
      options(std::move(given)),
      clock(database, options.clock) {
  database.onTrouble = options.tellTrouble;
  // The table `visitors` lists every player who has ever used the app with many rooms. `inRooms` is 1 while
  // he uses it, and 0 after he has changed to the app with one room.
  database.table("visitors(player INTEGER PRIMARY KEY, inRooms INTEGER NOT NULL)");
}

// --- requests

void Desk::onPlayer(const std::string& alias, Handler handler) { answersTo(alias).any = std::move(handler); }
void Desk::onRooms(const std::string& alias, Handler handler) { answersTo(alias).rooms = std::move(handler); }

Desk::Answers& Desk::answersTo(const std::string& alias) {
  auto& answers = answers_[alias];
  // The lambda keeps a reference into `answers_`. This works because a `std::map` doesn't move its
  // elements when others are added. Handlers set later for the same alias are therefore seen too.
  server.gateway.on(
      alias, [this, &answers](const Request& request, Reply& reply) { receive(answers, request, reply); });
  return answers;
}

// Without a "p" message the player stays 0 and the session empty; without a "u" inside it, only
// the player stays 0. The visit refers to the request's message, so it must not outlive the
// request.
Visit Desk::claimOf(const Request& request) {
  Visit visit{0, "", *request.message};
  if (request.player && request.player->alias() == "p") {
    visit.session = (*request.player)["sessionId"].toText();
    auto user = (*request.player)["uinfo"].object<Message>();
    if (user && user->alias() == "u") visit.player = (*user)["pid"].toInt();
  }
  return visit;
}

void Desk::receive(const Answers& answers, const Request& request, Reply& reply) {
  Visit visit = claimOf(request);
  bool rooms = inRooms(visit.player);
  // An alias with only an `onPlayer` handler serves both programs. One with only an `onRooms`
  // handler leaves `handler` empty for the program with one room, and the reply stays untouched.
  const auto& handler = rooms && answers.rooms ? answers.rooms : answers.any;
  if (!handler) return;
  if (!players.isOpen(visit.player, visit.session)) return reply.refuse("NOT_VALIDATED");
  database.together([&] {
    if (rooms) {
      for (const auto& settle : settlers_) settle(visit.player);
    }
    // the handler runs even during maintenance, because the request may contain a balance update, which must
    // not get lost
    handler(visit, reply);
  });
  // The transaction is over by now, so what the handler stored is kept although the request is
  // refused.
  if (maintenance) reply.refuse("MAINTENANCE");
}

bool Desk::inRooms(int player) {
  return database.number("SELECT inRooms FROM visitors WHERE player = ?", {player});
}

// --- the program with one room

void Desk::greet(const Visit& visit, Reply& reply) {
  // The row is kept with 0 instead of being deleted, so a player who returns to the rooms doesn't
  // count as a newcomer again.
  if (inRooms(visit.player)) database.run("UPDATE visitors SET inRooms = 0 WHERE player = ?", {visit.player});
  describe(visit, reply);
  reply.add("rps")["props"] = tuning_;
  for (const auto& greeting : greetings_) greeting(visit, reply);
}

void Desk::describe(const Visit& visit, Reply& reply) const {
  auto& described = reply.add("sinp");
  described["pid"] = visit.player;
  described["sessionId"] = visit.session;
  described["stats"] = stats(visit.player);
  described["loginCount"] = players.logins(visit.player);
}

// --- the app with many rooms

void Desk::welcome(const Visit& visit, Reply& reply) {
  auto from = reply.objects.size();
  database.together([&] {
    // This must be read before the next statement, which creates the row and would make every
    // player look known.
    bool known = database.number("SELECT 1 FROM visitors WHERE player = ?", {visit.player});
    database.run("REPLACE INTO visitors(player, inRooms) VALUES(?, 1)", {visit.player});
    if (!known) {
      for (const auto& receive : newcomers_) receive(visit.player);
    }
    for (const auto& settle : settlers_) settle(visit.player);
    for (const auto& handler : welcomes_) handler(visit, reply);
  });
  putInOrder(reply, from, WELCOME_ORDER);
}

void Desk::tellNews(const Visit& visit, Reply& reply) const {
  for (const auto& handler : news_) handler(visit, reply);
}

void Desk::tellLive(const Visit& visit, Reply& reply, bool first) const {
  auto from = reply.objects.size();
  if (first) {
    for (const auto& handler : firstPolls_) handler(visit, reply);
  }
  for (const auto& handler : polls_) handler(visit, reply);
  putInOrder(reply, from, LIVE_ORDER);
}

void Desk::flagRaised(int player, int flag) const {
  for (const auto& hook : raisings_) hook(player, flag);
}

void Desk::onBooking(std::function<void(int, const PlayerChange::Booking&)> hook) {
  onBooked([hook = std::move(hook)](int player, const PlayerChange& change) {
    // A change with three bookings calls the hook three times, and one without bookings doesn't
    // call it.
    for (const auto& booking : change.bookings) hook(player, booking);
  });
}

void Desk::booked(int player, const PlayerChange& change) const {
  for (const auto& hook : bookings_) hook(player, change);
}

// --- pieces of messages

Ref<Message> Desk::money(std::int64_t cash, std::int64_t coins, int action) const {
  return words.make("w", {{"action", action}, {"cash", cash}, {"coins", coins}});
}

Ref<Message> Desk::stats(int player) const {
  auto record = players.record(player);
  Value::List counters, flags(record.flags.begin(), record.flags.end());
  // Counters become pairs and flags a flat list: counter 7 with value 30 gives [7, 30] in "table".
  for (auto [id, value] : record.counters) counters.push_back(Value::List{id, value});
  return words.make("s", {{"money", money(record.cash, record.coins)},
                          {"hash", words.make("h", {{"table", counters}})},
                          {"flags", words.make("g", {{"produces", flags}})}});
}

Ref<Message> Desk::zavi() const { return words.make("piv", {{"id", "Zavi"}}); }

// --- the console

void Desk::command(const std::string& usage, const std::string& meaning, Command command) {
  constexpr std::size_t COLUMN = 20;
  commands_[usage.substr(0, usage.find(' '))] = std::move(command);
  // Pads the usage to 20 characters, or by one space if it is longer: "block ID" has 8 and gets 12
  // spaces. The maximum also keeps the unsigned subtraction from wrapping around.
  help_ += usage + std::string(std::max(COLUMN, usage.size() + 1) - usage.size(), ' ') + meaning + "\n";
}

bool Desk::obey(const std::string& line) {
  std::istringstream rest(line);
  std::string first;
  rest >> first;
  auto found = commands_.find(first);
  // The command reads on from behind its name. An empty line, an unknown name and invalid
  // arguments all give false.
  return found != commands_.end() && found->second(rest);
}

}  // namespace host
