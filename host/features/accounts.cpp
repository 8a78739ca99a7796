// Accounts and profiles.
#include "host/features/accounts.h"

#include <algorithm>
#include <istream>

#include "host/bots.h"
#include "host/features/codes.h"
#include "host/features/features.h"
#include "host/features/texts.h"
#include "host/features/vip.h"
#include "host/secrets.h"
#include "platform/data/unicode.h"

namespace host {

Accounts::Accounts(Backend& backend) : backend_(backend) {
  backend.database.table(
      "accounts(player INTEGER PRIMARY KEY, name TEXT, lastName TEXT, picture INTEGER, label INTEGER,"
      " operator INTEGER, blocked INTEGER, lockedUntil INTEGER)");
  // The address is the key, so it belongs to one player, while a player may have several
  // addresses.
  backend.database.table("addresses(address TEXT PRIMARY KEY, type TEXT NOT NULL, player INTEGER NOT NULL)");
  backend.database.run("CREATE INDEX IF NOT EXISTS addressesOfPlayer ON addresses(player)");
  // The login is registered at the gateway itself and gets a plain request, because the player is
  // not known yet. `hello` works him out from the device and the credential.
  backend.server.gateway.on("he", [this](const Request& request, Reply& reply) {
    backend_.database.together([&] { hello(request, reply); });
  });
  backend.onRooms("pmp", [this](const PlayerRequest& request, Reply& reply) { propagate(request, reply); });
  backend.onRooms("viplr", [this](const PlayerRequest& request, Reply& reply) { relabel(request, reply); });
  serveConsole();
}

// The insert creates the row if it is missing and otherwise changes nothing, so the other columns
// keep their values. The column name becomes part of the SQL text, because a name cannot be bound
// as a parameter; pass literals here.
void Accounts::store(int player, const std::string& column, Database::Cell value) {
  backend_.database.run("INSERT OR IGNORE INTO accounts(player) VALUES(?)", {player});
  backend_.database.run("UPDATE accounts SET " + column + " = ? WHERE player = ?",
                        {std::move(value), player});
}

// --- the way in

int Accounts::playing(const Request& request, const std::string& device) {
  // The claim counts if its session is open and this device belongs to the same player. A session
  // brought along from another player's device gives 0.
  auto claim = Backend::claimOf(request);
  bool open = backend_.players.isOpen(claim.player, claim.session);
  return open && backend_.players.playerOf(device) == claim.player ? claim.player : 0;
}

void Accounts::hello(const Request& request, Reply& reply) {
  if (backend_.maintenance) return reply.refuse("MAINTENANCE");
  auto& hello = *request.message;
  auto welcomer = hello["welcome"].object<Message>(), credential = hello["associate"].object<Message>();
  // The credential may be missing, but if there is one, it must be of a kind that is handled
  // below.
  if (!welcomer || welcomer->alias() != "crh" || (*welcomer)["hid"].isNull() ||
      (credential && credential->alias() != "cre" && credential->alias() != "crp")) {
    return reply.refuse("NOT_VALIDATED");
  }
  std::string device = (*welcomer)["hid"].toText();
  if (!backend_.players.admits(device)) return reply.refuse("NOT_VALIDATED");
  // `present` is the player whose session still holds, `player` the one the device belongs to.
  // With an expired session the first is 0 and the second is still set, so he gets in with a new
  // session.
  int present = playing(request, device), player = backend_.players.playerOf(device);

  // An address signs the player in only after he has entered the code that was sent to it. Otherwise he could
  // use a stranger's address.
  const char* type = credential && credential->alias() == "crp" ? Address::PHONE : Address::EMAIL;
  auto address = credential ? Address::read(type, (*credential)["payload"].toText()) : std::nullopt;
  bool proved = address && backend_.the<Codes>().proved(device, *address);
  // who can play his own account does not leave it for one that is barred
  if (proved && player && !barred(player) && barred(ownerOf(*address))) proved = false;
  // A proved address decides the account. A new account without an address needs a device without
  // a player, the sign-up flag and no credential, so an unproved address does not create one.
  if (proved) {
    player = associate(*address, player, hello["isReplace"].toBoolean());
  } else if (!player && !credential && hello["signup"].toBoolean()) {
    player = backend_.players.create();
  }

  bool admitted = player && !barred(player);
  if (admitted) {
    // `playing` accepts a session on the device of its player, so the device has to be bound to
    // the player who is let in.
    backend_.players.bind(device, player);
    welcome(player, request, player == present, reply);
  } else {
    backend_.tellTexts(hello["locale"].toText(), reply);
    if (!turnAway(player, reply)) offerSignUp(device, reply);
  }
  // This also happens to a player who is let in by his device: he is welcomed to his own account
  // and told that the address he sent did not count.
  if (credential && !(proved && admitted)) {
    reply.add("crlvr",
              {{"type", type}, {"payload", (*credential)["payload"]}, {"tries", shared::CODE_EXPIRED}});
  }
}

int Accounts::ownerOf(const Address& address) {
  return static_cast<int>(
      backend_.database.number("SELECT player FROM addresses WHERE address = ?", {address.text}));
}

int Accounts::associate(const Address& address, int current, bool replace) {
  // The owner of a known address wins, whatever the other arguments say: if 12 owns it and the
  // device belongs to 7, the result is 12. A new address goes to 7, or with `replace` to a fresh
  // account.
  if (int owner = ownerOf(address)) return owner;
  // Without this check, a barred player could get a fresh account by proving a new address with
  // `replace`. He stays who he is, and `hello` turns him away.
  if (barred(current)) return current;
  int player = current && !replace ? current : backend_.players.create();
  backend_.database.run("INSERT INTO addresses(address, type, player) VALUES(?, ?, ?)",
                        {address.text, address.type, player});
  return player;
}

void Accounts::offerSignUp(const std::string& device, Reply& reply) {
  Value::List former;
  // Whoever holds the device has not proved that this account is his, so he sees a masked address
  // and neither name nor ID.
  if (int player = backend_.players.formerPlayerOf(device)) former.push_back(identity(player, true));
  reply.add("sgnup", {{"newPlayerEnabled", true}, {"identities", former}});
}

// Columns that were not set are NULL, which does not satisfy the condition, so a player without a
// row or without these values is not barred.
bool Accounts::barred(int player) {
  return backend_.database.number("SELECT 1 FROM accounts WHERE player = ? AND (blocked OR lockedUntil > ?)",
                                  {player, backend_.now()});
}

bool Accounts::turnAway(int player, Reply& reply) {
  if (!barred(player)) return false;
  auto row =
      backend_.database.run("SELECT blocked, lockedUntil FROM accounts WHERE player = ?", {player}).at(0);
  // A block outranks a lock. For a lock the app gets the time that is left: 20 seconds into a lock
  // of 90, that is 70.
  if (row.number(0)) {
    reply.add("blocked");
  } else {
    reply.add("timeout", {{"identity", identity(player)}, {"seconds", row.number(1) - backend_.now()}});
  }
  return true;
}

void Accounts::welcome(int player, const Request& request, bool keepSession, Reply& reply) {
  auto claim = Backend::claimOf(request);
  // Keep the session of a player who is logged in already. A new one would invalidate the requests that the
  // app has already sent.
  std::string session = keepSession ? claim.session : backend_.players.openSession(player);
  // The claimed player is passed on if he is another one or if his session goes on. It is 0 when
  // the same player gets a new session.
  int former = claim.player != player || keepSession ? claim.player : 0;
  backend_.welcome({player, session, *request.message, former}, reply);
  reply.add("wme", {{"identity", identity(player)},
                    {"canReplace", true},
                    {"isReplace", claim.player && claim.player != player}});
}

Ref<Message> Accounts::identity(int player, bool masked) {
  auto identity = backend_.messages.make("idy");
  if (!masked) {
    auto own = profile(player);
    (*identity)["pid"] = player;
    (*identity)["firstName"] = own.name;
    (*identity)["lastName"] = own.lastName;
  }
  // the app can show one address of each kind; it gets the newest
  for (const auto& row : backend_.database.run(
           "SELECT type, address FROM addresses WHERE player = ? ORDER BY rowid", {player})) {
    Address address{row.text(0), row.text(1)};
    (*identity)[address.type == Address::EMAIL ? "email" : "phone"] =
        masked ? address.masked() : address.text;
  }
  return identity;
}

// --- profiles

Profile Accounts::profile(int player) {
  // A player without a row gets the default profile, whose picture 0 makes him a guest.
  auto rows =
      backend_.database.run("SELECT name, lastName, picture, label FROM accounts WHERE player = ?", {player});
  if (rows.empty()) return {};
  return {rows[0].text(0), rows[0].text(1), rows[0].integer(2), rows[0].integer(3)};
}

bool Accounts::isOperator(int player) {
  return backend_.database.number("SELECT operator FROM accounts WHERE player = ?", {player});
}

// A guest is shown under a general name in his own language, and his annex has no `uid`. For
// others the `uid` holds ID, picture and name, such as "?:7:3:Ann".
Ref<Message> Backend::user(int player) {
  if (const auto* bot = Bots::find(player)) return bot->user(messages);
  auto own = the<Accounts>().profile(player);
  auto annex = messages.make("vux", {{"platform", "ANDROID"}, {"carry", own.label}});
  if (own.guest()) {
    auto& texts = the<Phrasebook>();
    return messages.make(
        "u",
        {{"firstName", texts.say(texts.spokenBy(player), "guestName")}, {"pid", player}, {"annex", annex}});
  }
  (*annex)["uid"] = "?:" + std::to_string(player) + ":" + std::to_string(own.picture) + ":" + own.name;
  return messages.make(
      "u", {{"firstName", own.name}, {"lastName", own.lastName}, {"pid", player}, {"annex", annex}});
}

Value::List Backend::users(const std::vector<int>& players) {
  Value::List all;
  for (int player : players) all.push_back(messages.make("z2", {{"uinfo", user(player)}}));
  return all;
}

Ref<Message> Accounts::markedUser(int player) {
  auto user = backend_.user(player);
  // This replaces the name in the message alone; the stored last name stays as it is.
  if (isOperator(player)) (*user)["lastName"] = MODERATOR;
  return user;
}

void Accounts::propagate(const PlayerRequest& request, Reply& reply) {
  constexpr int PICTURES = 10;
  // Counts characters, not bytes, by skipping the UTF-8 continuation bytes: "Zoë" has four bytes
  // but three letters. The moderator name is refused, because the app would take its bearer for an
  // operator.
  auto fit = [](const std::string& name) {
    auto letters = std::ranges::count_if(name, [](char c) { return (c & 0xC0) != 0x80; });
    return letters <= shared::LONGEST_NAME && name != MODERATOR && platform::isReadable(name);
  };
  reply.acknowledge("ProflPropagate");

  // Starts from the stored profile, so whatever the app leaves out keeps its value.
  auto wanted = profile(request.player);
  for (const auto& entry : *request.message["props"].list()) {
    std::string key = entry.list()->at(0).toText(), text = entry.list()->at(1).toText();
    // Picture "0" leaves the current picture alone, and so does the text "null" for other keys.
    // Any other text that does not fit discards the whole request.
    if (key == "pix" && text != "0") wanted.picture = Value(text).toInt();
    if (key == "pix" || text == "null") continue;
    if (!fit(text)) return;
    if (key == "name") wanted.name = text;
    if (key == "lastName") wanted.lastName = text;
  }
  // The check covers the merged result, so a guest must choose both a name and a picture before
  // anything is stored.
  if (wanted.name.empty() || wanted.picture < 1 || wanted.picture > PICTURES) return;
  store(request.player, "name", wanted.name);
  store(request.player, "lastName", wanted.lastName);
  store(request.player, "picture", wanted.picture);
  // The hooks run after all three columns are stored, so a hook that reads the profile finds the
  // new values.
  for (const auto& hook : profileHooks_) hook(request.player);
}

void Accounts::relabel(const PlayerRequest& request, Reply& reply) {
  // the highest badge that each VIP level allows; 1 means no badge
  constexpr int CORNERS = 4, LAST_BADGE[] = {1, 30, 40, 50, 61};
  reply.acknowledge("VipLabelReset");
  int label = request.message["label"].toInt();
  // Dividing by the four corners gives the badge. At level 1, label 123 is badge 30 and passes,
  // while 124 is badge 31 and is ignored. The level is used as an index and must be from 0 to 4.
  if (label < 0 || label / CORNERS > LAST_BADGE[backend_.the<Vips>().level(request.player)]) return;
  store(request.player, "label", label);
  for (const auto& hook : profileHooks_) hook(request.player);
}

// --- the console

void Accounts::serveConsole() {
  // Wraps a console command that starts with a player ID. The ID is read and checked here, and
  // `act` reads the remaining words from the same stream.
  auto command = [this](const char* usage, const char* meaning, std::function<bool(int, std::istream&)> act) {
    backend_.command(usage, meaning, [this, act](std::istream& words) {
      int player = 0;
      return words >> player && backend_.players.exists(player) && act(player, words);
    });
  };
  command("operator ID", "he answers the support chat, from his next start on", [this](int player, auto&) {
    // Takes the role from everybody first, so there is one operator at most.
    backend_.database.run("UPDATE accounts SET operator = 0");
    store(player, "operator", 1);
    return true;
  });
  command("block ID", "he is not let in any more", [this](int player, auto&) {
    store(player, "blocked", 1);
    // `hello` checks for a block at login, so the open session has to be closed as well.
    backend_.players.closeSession(player);
    return true;
  });
  command("lock ID SECONDS", "he is let in after that long; 0 ends a lock or a block",
          [this](int player, std::istream& words) {
            int seconds = 0;
            if (!(words >> seconds) || seconds < 0) return false;
            // The block has to go, or it would outlast the lock. With 0 seconds the lock ends now,
            // and since `barred` asks for a later time, he can come in at once.
            store(player, "blocked", 0);
            store(player, "lockedUntil", backend_.now() + seconds);
            if (seconds) backend_.players.closeSession(player);
            return true;
          });
  command("signout ID", "his devices must prove his address again; he needs to have one",
          [this](int player, auto&) {
            auto addresses =
                backend_.database.run("SELECT address FROM addresses WHERE player = ?", {player});
            // A code that was entered earlier must not count as proof any more. Without an address
            // he is not signed out, as he would have nothing to prove himself with.
            for (const auto& row : addresses) backend_.the<Codes>().revoke(row.text(0));
            if (!addresses.empty()) backend_.players.signOut(player);
            return !addresses.empty();
          });
}

void defineAccounts(MessageTypes& messages) {
  messages.add("he",
               "welcome associate address networkType version:int client signup:flag locale isReplace:flag");
  // This type is known to the protocol, but `hello` refuses it as a credential.
  messages.add("crf", "uid accessToken firstName lastName referer spare");
  messages.add("cre", "payload spare");
  messages.add("crp", "payload spare");
  messages.add("idy", "pid:int uid firstName lastName sex email phone test:flag spare");
  messages.add("wme", "identity canReplace:flag isReplace:flag spare");
  messages.add("sgnup", "newPlayerEnabled:flag identities:value* spare");
  messages.add("timeout", "identity seconds:int identities:value* spare");
  messages.add("blocked", "");
  messages.add("pmp", "props:value>value");
  messages.add("viplr", "label:int");
}

// Asking for the object is enough, because its constructor registers the tables, handlers and
// commands.
void serveAccounts(Backend& backend) { backend.the<Accounts>(); }

}  // namespace host
