// Friends: invitations, rewards for bringing or calling back a friend, and gifts.
#include "host/features/contacts.h"

#include <algorithm>
#include <charconv>
#include <istream>

#include "host/features/accounts.h"
#include "host/features/chats.h"
#include "host/features/late_prizes.h"
#include "host/features/store.h"

namespace host {

namespace {

const Shop::Product GIFT_CATALOGUE[] = {
    {"GIFT", 23019, 0, 2'500, 0.99},
    {"GIFT", 23121, 100, 0, 1.99},
    {"GIFT", 23122, 130, 7'000, 4.99},
};

/// Whether a chat makes its two members, `a` and `b`, friends.
const std::string FRIENDLY = "icon = 0 AND NOT (inviter OR a.blocked OR b.blocked)";
/// The friends `b` of the player ?1. With CROSS JOIN, the database begins with his chats.
const std::string FRIENDS =
    "chatMembers a CROSS JOIN chats ON id = a.chat CROSS JOIN chatMembers b ON b.chat = a.chat"
    " WHERE a.player = ?1 AND b.player != ?1 AND " +
    FRIENDLY;

}  // namespace

Contacts::Contacts(Backend& backend)
    : backend_(backend), database_(backend.database), chats_(backend.the<Chats>()) {
  database_.table(
      "chatPeople(player INTEGER PRIMARY KEY, came INTEGER NOT NULL, seen INTEGER NOT NULL,"
      " invitable INTEGER NOT NULL DEFAULT 1)");
  database_.table("chatLinks(player INTEGER, owner INTEGER, newcomer INTEGER, PRIMARY KEY(player, owner))");
  for (const char* index : {"linksOfPlayer ON chatLinks(player)", "linksOfOwner ON chatLinks(owner)"})
    database_.run(std::string("CREATE INDEX IF NOT EXISTS ") + index);
  // Who may not invite a player any more, although their chat was deleted (see `forgetRefused`).
  database_.table("refusals(player INTEGER, inviter INTEGER, PRIMARY KEY(player, inviter))");
  database_.table("rescues(player INTEGER, friend INTEGER, PRIMARY KEY(player, friend))");
  database_.run("CREATE INDEX IF NOT EXISTS rescuesOfFriend ON rescues(friend)");
  // A bounty's row is deleted only when the app has booked the money. Until then the app can claim the bounty
  // again, so that a lost answer does no harm.
  database_.table(
      "bounties(id INTEGER PRIMARY KEY, player INTEGER NOT NULL, friend INTEGER NOT NULL,"
      " letter TEXT NOT NULL, claimed INTEGER NOT NULL DEFAULT 0)");
  database_.run("CREATE INDEX IF NOT EXISTS bountiesOfPlayer ON bounties(player, friend)");
  for (const auto& gift : GIFT_CATALOGUE) backend.the<Shop>().stock(gift);
  chats_.flags = [this](int player) { return flagsOf(player); };

  backend.onSettle([this](int player) {
    noteSeen(player);
    countSpareGifts(player);
  });
  backend.the<Accounts>().onProfile([this](int player) { inviteByLinks(player); });
  backend.onBooking([this](int player, const auto& booking) { strike(player, booking); });
  backend.onRooms("afa", [this](const PlayerRequest& request, Reply& reply) {
    followLink(request.player, request.message["installId"].toText());
    reply.acknowledge("AttributionAssociate");
  });
  backend.onRooms("ziv", [this](const PlayerRequest& request, Reply& reply) {
    reply.add("zir")["passed"] = invite(request);
    chats_.tellNews(request.player, reply);
  });
  backend.onRooms("zby", [this](const PlayerRequest& request, Reply& reply) { claim(request, reply); });
  for (auto [alias, handle] :
       {std::pair{"zia", &Contacts::answer}, {"zrs", &Contacts::rescue}, {"zgf", &Contacts::give}}) {
    backend.onRooms(alias, [this, handle = handle](const PlayerRequest& request, Reply& reply) {
      (this->*handle)(request);
      chats_.tellNews(request.player, reply);
    });
  }
  backend.command("away ID DAYS", "he was last here that long ago: after 7 his friends can call him back",
                  [this](std::istream& words) {
                    int player = 0, days = 0;
                    if (!(words >> player >> days) || days < 0) return false;
                    chats_.touch(player);
                    return database_.change("UPDATE chatPeople SET seen = ? WHERE player = ?",
                                            {backend_.now() - days * Clock::DAY, player}) > 0;
                  });
}

std::vector<int> Contacts::of(int player) {
  std::vector<int> found;
  for (const auto& row : database_.run("SELECT b.player FROM " + FRIENDS + " ORDER BY id", {player}))
    found.push_back(row.integer(0));
  return found;
}

bool Contacts::are(int one, int other) {
  if (one == other) return false;
  // With CROSS JOIN, the database goes through the chats of `other`. The chats of `one` may be many, and this
  // question is asked for each of his friends.
  return database_.number(
      "SELECT 1 FROM chatMembers b CROSS JOIN chatMembers a USING(chat) JOIN chats ON id = chat"
      " WHERE a.player = ? AND b.player = ? AND " +
          FRIENDLY,
      {one, other});
}

bool Contacts::invitable(int player) {
  return database_.number("SELECT invitable FROM chatPeople WHERE player = ?", {player});
}

void Contacts::invitable(int player, bool on) {
  database_.run("UPDATE chatPeople SET invitable = ? WHERE player = ?", {int{on}, player});
  if (on) inviteByLinks(player);
}

// --- links and invitations

/// Handles the invitation link that has brought a player into the game. `installId` begins with the id of the
/// player who has shared the link.
void Contacts::followLink(int player, const std::string& installId) {
  int owner = 0;
  auto [rest, error] = std::from_chars(installId.data(), installId.data() + installId.size(), owner);
  if (error != std::errc() || *rest != ',' || owner == player) return;
  // A link's owner gets a reward only when a new player follows the link, and has followed no other link
  // before.
  bool isNew = database_.change(
      "INSERT OR IGNORE INTO chatLinks(player, owner, newcomer)"
      " SELECT ?1, ?2, came > ?3 AND NOT EXISTS (SELECT 1 FROM chatLinks WHERE player = ?1) FROM chatPeople"
      " WHERE player = ?1 AND EXISTS (SELECT 1 FROM chatPeople WHERE player = ?2)",
      {player, owner, backend_.now() - Clock::DAY});
  // The app reports the link that it was started with at each login. Only the first report is a wish of the
  // player.
  if (isNew) askBack(player, owner);
  inviteByLinks(player);
}

/// If the other player has asked to be friends, both have asked now. So they become friends, even if the
/// player has refused before. But not if the other one has blocked him since. Returns whether they are friends
/// now.
bool Contacts::askBack(int player, int other) {
  auto chat = chats_.between(player, other);
  if (!chat || chat->inviter != other || !chats_.member(chat->id, player)->present()) return false;
  accept(chat->id, player);
  return true;
}

/// The player who has shared a link must still agree to be friends, because strangers can guess links.
void Contacts::inviteByLinks(int player) {
  for (const char* side : {"player", "owner"}) {
    // Any number of strangers can have followed his link, so look only at the newest ones.
    for (const auto& row : database_.run(std::string("SELECT player, owner FROM chatLinks WHERE ") + side +
                                             " = ? ORDER BY rowid DESC LIMIT ?",
                                         {player, Chats::MOST_INVITATIONS})) {
      int follower = row.integer(0), owner = row.integer(1);
      bool both =
          database_.number("SELECT 1 FROM chatLinks WHERE player = ? AND owner = ?", {owner, follower});
      if (!mayInvite(follower, owner) || !(both || hasRoom(owner))) continue;
      chats_.openInvitation(follower, owner);
      if (both) askBack(owner, follower);
    }
  }
}

bool Contacts::mayInvite(int inviter, int invitee) {
  if (inviter == invitee || chats_.between(inviter, invitee)) return false;
  if (database_.number("SELECT 1 FROM refusals WHERE player = ? AND inviter = ?", {invitee, inviter}))
    return false;
  for (int player : {inviter, invitee}) {
    if (backend_.the<Accounts>().profile(player).guest() || chats_.contacts(player) >= Chats::MOST_CONTACTS)
      return false;
  }
  auto sent = database_.run(
      "SELECT sum(invited > ?1), sum(refused > ?1) FROM chats WHERE inviter = ?2",
      {backend_.clock.millis() - shared::INVITES_COUNT_FOR_DAYS * Clock::DAY * 1000, inviter})[0];
  return sent.number(0) <= shared::MOST_PENDING_INVITES && sent.number(1) <= shared::MOST_REFUSED_INVITES &&
         invitable(invitee);
}

/// Whether the player gets one more invitation. If it replaced an older one, strangers could delete those of
/// his friends.
bool Contacts::hasRoom(int invitee) { return chats_.invitations(invitee) < Chats::MOST_INVITATIONS; }

bool Contacts::invite(const PlayerRequest& request) {
  auto invitation = request.message["invite"].object<Message>();
  if (!invitation || invitation->alias() != "zi") return false;
  int invitee = Chats::idOf((*invitation)["invitee"]);
  const Value& text = (*invitation)["message"];
  if (!Chats::fits(text)) return false;
  if (!askBack(request.player, invitee)) {
    if (!mayInvite(request.player, invitee) || !hasRoom(invitee)) return false;
    chats_.openInvitation(request.player, invitee);
  }
  chats_.write(chats_.between(request.player, invitee)->id, request.player, text.toText());
  return true;
}

void Contacts::answer(const PlayerRequest& request) {
  auto chat = chats_.chat(request.message["chat"].toInt());
  if (!chat || !chat->inviter || chat->inviter == request.player || chat->refused) return;
  if (!chats_.member(chat->id, request.player)) return;
  if (request.message["accept"].toBoolean()) return accept(chat->id, request.player);
  chat->refused = chats_.stamp();
  chats_.save(*chat);
  forgetRefused(request.player);
}

void Contacts::forgetRefused(int player) {
  constexpr int MOST_KEPT = 20, MOST_AT_ONCE = 100;
  auto refuse = [this](int one, int inviter) {
    database_.run("INSERT OR IGNORE INTO refusals(player, inviter) VALUES(?, ?)", {one, inviter});
  };
  // those whom he has blocked stay, so that he can unblock them
  for (const auto& row :
       database_.run("SELECT id, inviter, own.blocked FROM chatMembers own CROSS JOIN chats ON id = own.chat"
                     " CROSS JOIN chatMembers other ON other.chat = id AND other.player = inviter"
                     " WHERE own.player = ?1 AND inviter != ?1 AND refused AND NOT other.blocked"
                     " ORDER BY refused DESC LIMIT ?2 OFFSET ?3",
                     {player, MOST_AT_ONCE, MOST_KEPT})) {
    refuse(player, row.integer(1));
    if (row.number(2)) refuse(row.integer(1), player);  // the inviter has blocked him since
    chats_.remove(row.integer(0));
  }
}

void Contacts::accept(int invitation, int invitee) {
  auto chat = *chats_.chat(invitation);
  database_.run(
      "INSERT INTO bounties(player, friend, letter) SELECT owner, player, 'I' FROM chatLinks"
      " WHERE player = ? AND owner = ? AND newcomer",
      {chat.inviter, invitee});
  chat.inviter = 0;
  chat.refused = 0;
  chats_.save(chat);
}

// --- rescues and bounties

/// Stores when the player was last seen. Only the hour is stored, so that most polls write nothing.
void Contacts::noteSeen(int player) {
  auto seen = database_.number("SELECT seen FROM chatPeople WHERE player = ?", {player});
  if (backend_.now() - seen < Clock::HOUR) return;
  bool back = isAway(player);
  database_.run(
      "INSERT INTO chatPeople(player, came, seen) VALUES(?1, ?2, ?2)"
      " ON CONFLICT(player) DO UPDATE SET seen = ?2",
      {player, backend_.now()});
  if (!back) return;
  chats_.touch(player);
  auto first = database_.number("SELECT player FROM rescues WHERE friend = ? ORDER BY rowid", {player});
  if (!first) return;
  backend_.the<LatePrizes>().owe(player, {.reason = "rescue " + std::to_string(chats_.stamp()),
                                          .message = "%calledBackBy% " + plainName(static_cast<int>(first)),
                                          .coins = RESCUE});
  database_.run(
      "INSERT INTO bounties(player, friend, letter) SELECT player, friend, 'B' FROM rescues WHERE friend = ?",
      {player});
  database_.run("DELETE FROM rescues WHERE friend = ?", {player});
}

bool Contacts::isAway(int player) {
  return database_.number("SELECT seen <= ? FROM chatPeople WHERE player = ?",
                          {backend_.now() - AWAY, player});
}

std::map<int, std::string> Contacts::flagsOf(int player) {
  std::map<int, std::string> letters;
  for (const auto& row : database_.run("SELECT friend, letter FROM bounties WHERE player = ?", {player}))
    letters[row.integer(0)] += row.text(1);
  for (const auto& row :
       database_.run("SELECT b.player FROM " + FRIENDS +
                         " AND EXISTS (SELECT 1 FROM chatPeople WHERE player = b.player AND seen <= ?2)"
                         " AND NOT EXISTS (SELECT 1 FROM rescues WHERE player = ?1 AND friend = b.player)",
                     {player, backend_.now() - AWAY})) {
    letters[row.integer(0)] += 'R';
  }
  return letters;
}

void Contacts::rescue(const PlayerRequest& request) {
  int friendId = Chats::idOf(request.message["friend"]);
  const Value& text = request.message["text"];
  auto chat = chats_.between(request.player, friendId);
  if (!chat || !Chats::fits(text) || flagsOf(request.player)[friendId].find('R') == std::string::npos) return;
  database_.run("INSERT INTO rescues(player, friend) VALUES(?, ?)", {request.player, friendId});
  chats_.write(chat->id, request.player, text.toText());
}

void Contacts::claim(const PlayerRequest& request, Reply& reply) {
  bool invite = request.message["invite"].toBoolean();
  if (database_.change("UPDATE bounties SET claimed = 1 WHERE id = (SELECT min(id) FROM bounties"
                       " WHERE player = ? AND friend = ? AND letter = ?)",
                       {request.player, Chats::idOf(request.message["friend"]), invite ? "I" : "B"})) {
    reply.add("zbyc")["invite"] = invite;
  }
}

/// Removes a bounty after the app has booked its money. The app does not tell which friend the bounty was
/// for, so one with the same amount is removed.
void Contacts::strike(int player, const PlayerChange::Booking& booking) {
  if (booking.action != shared::BOUNTY || (booking.money.coins != INVITE && booking.money.coins != BOUNTY))
    return;
  auto rows =
      database_.run("SELECT id, friend FROM bounties WHERE player = ? AND letter = ? AND claimed LIMIT 1",
                    {player, booking.money.coins == INVITE ? "I" : "B"});
  if (rows.empty()) return;
  database_.run("DELETE FROM bounties WHERE id = ?", {rows[0].number(0)});
  chats_.touch(rows[0].integer(1));
}

// --- gifts: a paid gift that was not delivered can be given by its buyer

/// Gives a friend a gift that the player has bought, and marks the latest purchase of this gift as used. If
/// the phone's store reports the purchase again, the player gets no second gift.
void Contacts::give(const PlayerRequest& request) {
  int friendId = Chats::idOf(request.message["friend"]);
  const auto* product = backend_.the<Shop>().find(request.message["item"].toInt());
  auto chat = chats_.between(request.player, friendId);
  auto own = chat ? chats_.member(chat->id, request.player) : std::nullopt;
  if (!product || product->category != "GIFT" || !own || !own->present() || chat->inviter) return;
  auto sales = database_.run(
      "SELECT id, token FROM sales JOIN purchases USING(token) WHERE player = ? AND item = ? AND arrived = 0"
      " ORDER BY id DESC LIMIT 1",
      {request.player, product->item});
  if (sales.empty()) return;
  database_.run("UPDATE purchases SET arrived = 1 WHERE token = ?", {sales[0].text(1)});
  backend_.the<LatePrizes>().owe(
      friendId, {"gift " + std::to_string(sales[0].number(0)), "%giftFrom% " + plainName(request.player),
                 product->cash, product->coins, shared::GIFT, request.player});
  chats_.report(chat->id, Chats::GIFTED, friendId, request.player, std::to_string(product->item));
}

/// The app stores how many gifts the player has paid for but not given to a friend yet. After a lost answer,
/// this number can be too high. This function corrects it.
void Contacts::countSpareGifts(int player) {
  constexpr int SPARE_FLAGS = 43000;
  for (const auto& gift : GIFT_CATALOGUE) {
    int claimed = backend_.players.integerFlag(player, SPARE_FLAGS + gift.item);
    if (claimed == 0) continue;
    auto spare =
        static_cast<int>(database_.number("SELECT count(*) FROM sales JOIN purchases USING(token)"
                                          " WHERE player = ? AND item = ? AND arrived = 0",
                                          {player, gift.item}));
    if (claimed > spare)
      backend_.players.setIntegerFlag(player, SPARE_FLAGS + gift.item, spare > 0 ? spare : -1);
  }
}

std::string Contacts::plainName(int player) {
  std::string name = backend_.the<Accounts>().profile(player).name;
  std::erase_if(name, [](char c) { return c == '%' || c == '@' || c == '<' || c == '&'; });
  return name;
}

}  // namespace host
