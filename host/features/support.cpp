// The support chat. There are no automatic answers; a person must be the operator.
#include <algorithm>

#include "host/features/accounts.h"
#include "host/features/chats.h"
#include "host/features/features.h"
#include "platform/data/json.h"

namespace host {

namespace {

/// Each player has one conversation with support, which contains all tickets. The operator gets the
/// conversation with the oldest open ticket.
class SupportDesk {
 public:
  explicit SupportDesk(Backend& backend) : backend_(backend), database_(backend.database) {
    // The messages and events of all support chats. `moderator` is the operator who has caused the entry, or
    // 0 when it was the player.
    database_.table(
        "supportItems(id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, kind INTEGER NOT NULL,"
        " text TEXT NOT NULL, time INTEGER NOT NULL, moderator INTEGER NOT NULL)");
    database_.run("CREATE INDEX IF NOT EXISTS supportItemsOf ON supportItems(player, id)");
    database_.table("openTickets(id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER UNIQUE NOT NULL)");
    backend.onWelcome([this](const PlayerRequest& request, Reply&) {
      seats_[request.player].operates = backend_.the<Accounts>().isOperator(request.player);
    });
    backend.onRooms("qbozl", [this](const PlayerRequest& request, Reply& reply) {
      load(request.player, chatFor(request.player), reply);
    });
    backend.onRooms("qbozp",
                    [this](const PlayerRequest& request, Reply& reply) { poll(request.player, reply); });
    onAct("qboko", &SupportDesk::kickoff);
    onAct("qbozs", &SupportDesk::post);
    onAct("qborn", &SupportDesk::read);
    onAct("qbozi", &SupportDesk::zip);
  }

 private:
  enum Kind { MESSAGE, EVENT, READ, RECEIVE };
  static constexpr std::string_view SUBJECTS[] = {"STORE",    "GAME_BUG", "HOW_TO_PLAY",
                                                  "MARATHON", "VIP",      "OTHERS"};
  static constexpr std::size_t LONGEST_SCREEN = 64;
  static constexpr int MOST_ITEMS = 500;  ///< the most items in a conversation; older ones are deleted
  /// After so many seconds without a poll, the operator counts as away. The longest normal pause between
  /// polls is 40 seconds.
  static constexpr std::int64_t PATIENCE = 50;
  /// How long an operator keeps a ticket in which nothing happens. Then he gets the next ticket, unless he
  /// has something left to read.
  static constexpr std::int64_t SHOWN = 10 * Clock::MINUTE;

  /// How much of the support chat has been sent to a player. This is not stored, so after a restart
  /// everything is sent again.
  struct Seat {
    /// whether the player answers others in the support chat; set at each welcome
    std::optional<bool> operates;
    int chat = 0;
    std::int64_t heard = 0;  ///< last sent item
  };
  /// A side of a chat.
  struct Side {
    int chat;
    int moderator;
  };

  bool operates(int player) {
    return seats_[player].operates.value_or(true) && backend_.the<Accounts>().isOperator(player);
  }
  Side sideOf(int player) { return operates(player) ? Side{seats_[player].chat, player} : Side{player, 0}; }

  /// Returns whose support chat to show. A player sees his own chat, an operator sees the chat of the next
  /// open ticket.
  int chatFor(int player) {
    if (!operates(player)) return player;
    // The ticket that he has comes first: he may be writing.
    int his = seats_[player].chat;
    auto open = database_.run("SELECT player FROM openTickets WHERE player != ?1 ORDER BY player != ?2, id",
                              {player, his});
    for (const auto& row : open) {
      int chat = row.integer(0);
      auto last = database_.number("SELECT max(time) FROM supportItems WHERE player = ?", {chat});
      if (owes({chat, player}, READ) || last / 1000 + SHOWN > backend_.now()) return chat;
    }
    if (!open.empty()) return open[0].integer(0);
    return his ? his : player;
  }

  // --- telling

  void load(int player, int chat, Reply& reply) {
    seats_[player].chat = chat;
    seats_[player].heard = 0;
    reply.add("qbozc", {{"uinfo", backend_.user(chat)}, {"locale", "en_US"}, {"items", news(player)}});
  }

  void poll(int player, Reply& reply) {
    if (operates(player)) {
      operatorSeen_ = backend_.now();
    } else if (operatorSeen_ && backend_.now() - *operatorSeen_ <= PATIENCE) {
      reply.add("qboa");
    }
    tell(player, reply);
    reply.acknowledge("QuiboPoolPlayer");
  }

  void tell(int player, Reply& reply) {
    if (!operates(player)) seats_[player].chat = player;
    if (seats_[player].chat)
      // Send the list of new messages even when it is empty. Without it, the app would ask for news more and
      // more rarely.
      reply.add("qbozu")["items"] = news(player);
    if (int chat = chatFor(player); chat != seats_[player].chat) load(player, chat, reply);
  }

  Value::List news(int player) {
    auto& seat = seats_[player];
    Value::List items;
    // An operator does not see what he has asked before he was one. He could neither go on nor close it here.
    if (seat.chat == player && operates(player)) return items;
    notify(sideOf(player), RECEIVE);
    for (const auto& row : database_.run("SELECT id, kind, text, time, moderator FROM supportItems"
                                         " WHERE player = ? AND id > ? ORDER BY id",
                                         {seat.chat, seat.heard})) {
      seat.heard = row.number(0);
      Value moderator;
      if (row.number(4)) moderator = backend_.the<Accounts>().markedUser(row.integer(4));
      items.push_back(backend_.messages.make(
          row.integer(1) == MESSAGE ? "qboze" : "qbozem",
          {{"pid", seat.chat}, {"text", row.text(2)}, {"time", row.number(3)}, {"moderator", moderator}}));
    }
    return items;
  }

  // --- doing

  void onAct(const std::string& alias, void (SupportDesk::*act)(Side, Message&)) {
    backend_.onRooms(alias, [this, act](const PlayerRequest& request, Reply& reply) {
      // An operator can only write in the chat of another player. Before he has been given one, the app shows
      // him his own chat, and what he writes there is ignored.
      Side side = sideOf(request.player);
      if (side.chat && side.chat != side.moderator) (this->*act)(side, request.message);
      tell(request.player, reply);
    });
  }

  void kickoff(Side side, Message& request) {
    std::string subject = request["subject"].toText();
    if (side.moderator || std::ranges::find(SUBJECTS, subject) == std::end(SUBJECTS)) return;
    auto screen = [&](const char* field) {
      const auto* id = request[field].text();
      return id && id->size() <= LONGEST_SCREEN ? Value(*id) : Value();
    };
    open(side.chat);
    event(side, EVENT, "kickoff",
          {{"subject", subject}, {"primary", screen("primary")}, {"secondary", screen("secondary")}});
  }

  void post(Side side, Message& request) {
    std::string text = request["text"].toText();
    if (!Chats::fits(request["text"], shared::LONGEST_SUPPORT_TEXT) || text.find('{') != text.npos) return;
    if (open(side.chat)) event(side, EVENT, "reopened", {{"payload", ""}});
    write(side, MESSAGE, text);
  }

  void read(Side side, Message&) { notify(side, READ); }

  /// Closes a ticket. A rating is only taken from the player, not from the operator.
  void zip(Side side, Message& request) {
    if (!database_.change("DELETE FROM openTickets WHERE player = ?", {side.chat})) return;
    event(side, EVENT, "zip",
          {{"rating", side.moderator ? Value() : std::clamp(request["rating"].toInt(), 0, 4)}});
  }

  /// Opens a ticket. False when there is one already.
  bool open(int chat) {
    return database_.change("INSERT OR IGNORE INTO openTickets(player) VALUES(?)", {chat});
  }

  /// Whether `side` must still confirm the other side's newest message. `notice` says what is confirmed: that
  /// the message has arrived (`RECEIVE`), or that it was read (`READ`).
  bool owes(Side side, Kind notice) {
    auto last = [&](Kind kind, bool ofModerator) {
      return database_.number(
          "SELECT max(id) FROM supportItems WHERE player = ? AND kind = ? AND (moderator != 0) = ?",
          {side.chat, kind, ofModerator});
    };
    return last(MESSAGE, !side.moderator) > last(notice, side.moderator);
  }

  void notify(Side side, Kind notice) {
    if (side.chat == side.moderator || !owes(side, notice)) return;
    event(side, notice, notice == READ ? "read" : "receive", {{"payload", ""}});
  }

  void event(Side side, Kind kind, const char* key, Value::Record payload) {
    write(side, kind, platform::writeJson(Value::Record{{key, std::move(payload)}}));
  }

  /// Adds an item to a chat. Each item gets a time of its own, because the app shows two equal messages with
  /// the same time only once.
  void write(Side side, Kind kind, const std::string& text) {
    auto last = database_.number("SELECT max(time) FROM supportItems WHERE player = ?", {side.chat});
    database_.run("INSERT INTO supportItems(player, kind, text, time, moderator) VALUES(?, ?, ?, ?, ?)",
                  {side.chat, kind, text, std::max(backend_.clock.millis(), last + 1), side.moderator});
    database_.run(
        "DELETE FROM supportItems WHERE player = ?1 AND id <="
        " (SELECT id FROM supportItems WHERE player = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
        {side.chat, MOST_ITEMS});
  }

  Backend& backend_;
  Database& database_;
  std::map<int, Seat> seats_;
  std::optional<std::int64_t> operatorSeen_;
};

}  // namespace

void defineSupport(MessageTypes& messages) {
  messages.add("qbozl", "spare");
  messages.add("qbozp", "spare count:int locale");
  messages.add("qboko", "spare subject primary secondary");
  messages.add("qbozs", "spare text");
  messages.add("qborn", "spare pid:int");
  messages.add("qbozi", "spare rating:int");
  messages.add("qboa", "spare");
  messages.add("qbozu", "spare items:value*");
  messages.add("qbozc", "spare uinfo locale priority:int access:int items:value*");
  for (const char* item : {"qboze", "qbozem"}) messages.add(item, "spare pid:int text time moderator");
}

void serveSupport(Backend& backend) { backend.the<SupportDesk>(); }

}  // namespace host
