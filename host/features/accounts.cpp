// Accounts and profiles.
#include "host/features/accounts.h"

#include <algorithm>
#include <istream>

#include "host/features/codes.h"
#include "host/features/features.h"
#include "host/features/vip.h"
#include "host/regulars.h"
#include "host/secrets.h"
#include "platform/data/unicode.h"

namespace host {

Accounts::Accounts(Desk& desk) : desk_(desk) {
  desk.database.table(
      "accounts(player INTEGER PRIMARY KEY, name TEXT, lastName TEXT, picture INTEGER, label INTEGER,"
      " operator INTEGER, blocked INTEGER, lockedUntil INTEGER)");
  desk.database.table("addresses(address TEXT PRIMARY KEY, type TEXT NOT NULL, player INTEGER NOT NULL)");
  desk.database.run("CREATE INDEX IF NOT EXISTS addressesOfPlayer ON addresses(player)");
  desk.server.gateway.on("he", [this](const Request& request, Reply& reply) {
    desk_.database.together([&] { hello(request, reply); });
  });
  desk.onRooms("pmp", [this](const Visit& visit, Reply& reply) { propagate(visit, reply); });
  desk.onRooms("viplr", [this](const Visit& visit, Reply& reply) { relabel(visit, reply); });
  serveConsole();
}

void Accounts::store(int player, const std::string& column, Database::Cell value) {
  desk_.database.run("INSERT OR IGNORE INTO accounts(player) VALUES(?)", {player});
  desk_.database.run("UPDATE accounts SET " + column + " = ? WHERE player = ?", {std::move(value), player});
}

// --- the way in

int Accounts::playing(const Request& request, const std::string& device) {
  auto visit = Desk::claimOf(request);
  bool open = desk_.players.isOpen(visit.player, visit.session);
  return open && desk_.players.playerOf(device) == visit.player ? visit.player : 0;
}

void Accounts::hello(const Request& request, Reply& reply) {
  if (desk_.maintenance) return reply.refuse("MAINTENANCE");
  auto& hello = *request.message;
  auto welcomer = hello["welcome"].object<Message>(), credential = hello["associate"].object<Message>();
  if (!welcomer || welcomer->alias() != "crh" || (*welcomer)["hid"].isNull() ||
      (credential && credential->alias() != "cre" && credential->alias() != "crp")) {
    return reply.refuse("NOT_VALIDATED");
  }
  std::string device = (*welcomer)["hid"].toText();
  if (!desk_.players.admits(device)) return reply.refuse("NOT_VALIDATED");
  int present = playing(request, device), player = desk_.players.playerOf(device);

  // An address signs the player in only after he has entered the code that was sent to it. Otherwise he could
  // use a stranger's address.
  const char* type = credential && credential->alias() == "crp" ? Address::PHONE : Address::EMAIL;
  auto address = credential ? Address::read(type, (*credential)["payload"].toText()) : std::nullopt;
  bool proved = address && desk_.the<Codes>().proved(device, *address);
  if (proved) {
    player = associate(*address, player, hello["isReplace"].toBoolean());
  } else if (!player && !credential && hello["signup"].toBoolean()) {
    player = desk_.players.create();
  }

  if (player && !barred(player)) {
    desk_.players.bind(device, player);
    welcome(player, request, player == present, reply);
  } else {
    desk_.tellTexts(hello["locale"].toText(), reply);
    if (!turnAway(player, reply)) offerSignUp(device, reply);
  }
  if (credential && !proved) {
    reply.add("crlvr",
              {{"type", type}, {"payload", (*credential)["payload"]}, {"tries", shared::CODE_EXPIRED}});
  }
}

int Accounts::ownerOf(const Address& address) {
  return static_cast<int>(
      desk_.database.number("SELECT player FROM addresses WHERE address = ?", {address.text}));
}

int Accounts::associate(const Address& address, int current, bool replace) {
  if (int owner = ownerOf(address)) return owner;
  if (barred(current)) return current;
  int player = current && !replace ? current : desk_.players.create();
  desk_.database.run("INSERT INTO addresses(address, type, player) VALUES(?, ?, ?)",
                     {address.text, address.type, player});
  return player;
}

void Accounts::offerSignUp(const std::string& device, Reply& reply) {
  Value::List former;
  if (int player = desk_.players.formerPlayerOf(device)) former.push_back(identity(player, true));
  reply.add("sgnup", {{"newPlayerEnabled", true}, {"identities", former}});
}

bool Accounts::barred(int player) {
  return desk_.database.number("SELECT 1 FROM accounts WHERE player = ? AND (blocked OR lockedUntil > ?)",
                               {player, desk_.now()});
}

bool Accounts::turnAway(int player, Reply& reply) {
  if (!barred(player)) return false;
  auto row = desk_.database.run("SELECT blocked, lockedUntil FROM accounts WHERE player = ?", {player}).at(0);
  if (row.number(0)) {
    reply.add("blocked");
  } else {
    reply.add("timeout", {{"identity", identity(player)}, {"seconds", row.number(1) - desk_.now()}});
  }
  return true;
}

void Accounts::welcome(int player, const Request& request, bool keepSession, Reply& reply) {
  auto claim = Desk::claimOf(request);
  // Keep the session of a player who is logged in already. A new one would invalidate the requests that the
  // app has already sent.
  std::string session = keepSession ? claim.session : desk_.players.openSession(player);
  desk_.welcome({player, session, *request.message}, reply);
  reply.add("wme", {{"identity", identity(player)},
                    {"canReplace", true},
                    {"isReplace", claim.player && claim.player != player}});
}

Ref<Message> Accounts::identity(int player, bool masked) {
  auto identity = desk_.words.make("idy");
  if (!masked) {
    auto own = profile(player);
    (*identity)["pid"] = player;
    (*identity)["firstName"] = own.name;
    (*identity)["lastName"] = own.lastName;
  }
  // the app can show one address of each kind; it gets the newest
  for (const auto& row :
       desk_.database.run("SELECT type, address FROM addresses WHERE player = ? ORDER BY rowid", {player})) {
    Address address{row.text(0), row.text(1)};
    (*identity)[address.type == Address::EMAIL ? "email" : "phone"] =
        masked ? address.masked() : address.text;
  }
  return identity;
}

// --- profiles

Profile Accounts::profile(int player) {
  auto rows =
      desk_.database.run("SELECT name, lastName, picture, label FROM accounts WHERE player = ?", {player});
  if (rows.empty()) return {};
  return {rows[0].text(0), rows[0].text(1), rows[0].integer(2), rows[0].integer(3)};
}

bool Accounts::isOperator(int player) {
  return desk_.database.number("SELECT operator FROM accounts WHERE player = ?", {player});
}

Ref<Message> Desk::user(int player) {
  if (const auto* regular = Regulars::find(player)) return regular->user(words);
  auto own = the<Accounts>().profile(player);
  auto annex = words.make("vux", {{"platform", "ANDROID"}, {"carry", own.label}});
  if (own.guest()) return words.make("u", {{"firstName", "Guest"}, {"pid", player}, {"annex", annex}});
  (*annex)["uid"] = "?:" + std::to_string(player) + ":" + std::to_string(own.picture) + ":" + own.name;
  return words.make("u",
                    {{"firstName", own.name}, {"lastName", own.lastName}, {"pid", player}, {"annex", annex}});
}

Value::List Desk::users(const std::vector<int>& players) {
  Value::List all;
  for (int player : players) all.push_back(words.make("z2", {{"uinfo", user(player)}}));
  return all;
}

Ref<Message> Accounts::markedUser(int player) {
  auto user = desk_.user(player);
  if (isOperator(player)) (*user)["lastName"] = MODERATOR;
  return user;
}

void Accounts::propagate(const Visit& visit, Reply& reply) {
  constexpr int PICTURES = 10;
  auto fit = [](const std::string& name) {
    auto letters = std::ranges::count_if(name, [](char c) { return (c & 0xC0) != 0x80; });
    return letters <= shared::LONGEST_NAME && name != MODERATOR && platform::isReadable(name);
  };
  reply.acknowledge("ProflPropagate");

  auto wanted = profile(visit.player);
  for (const auto& entry : *visit.message["props"].list()) {
    std::string key = entry.list()->at(0).toText(), text = entry.list()->at(1).toText();
    if (key == "pix" && text != "0") wanted.picture = Value(text).toInt();
    if (key == "pix" || text == "null") continue;
    if (!fit(text)) return;
    if (key == "name") wanted.name = text;
    if (key == "lastName") wanted.lastName = text;
  }
  if (wanted.name.empty() || wanted.picture < 1 || wanted.picture > PICTURES) return;
  store(visit.player, "name", wanted.name);
  store(visit.player, "lastName", wanted.lastName);
  store(visit.player, "picture", wanted.picture);
  for (const auto& hook : profileHooks_) hook(visit.player);
}

void Accounts::relabel(const Visit& visit, Reply& reply) {
  // the highest badge that each VIP level allows; 1 means no badge
  constexpr int CORNERS = 4, LAST_BADGE[] = {1, 30, 40, 50, 61};
  reply.acknowledge("VipLabelReset");
  int label = visit.message["label"].toInt();
  if (label < 0 || label / CORNERS > LAST_BADGE[desk_.the<Vips>().level(visit.player)]) return;
  store(visit.player, "label", label);
  for (const auto& hook : profileHooks_) hook(visit.player);
}

// --- the console

void Accounts::serveConsole() {
  auto command = [this](const char* usage, const char* meaning, std::function<bool(int, std::istream&)> act) {
    desk_.command(usage, meaning, [this, act](std::istream& words) {
      int player = 0;
      return words >> player && desk_.players.exists(player) && act(player, words);
    });
  };
  command("operator ID", "he answers the support chat, from his next start on", [this](int player, auto&) {
    desk_.database.run("UPDATE accounts SET operator = 0");
    store(player, "operator", 1);
    return true;
  });
  command("block ID", "he is not let in any more", [this](int player, auto&) {
    store(player, "blocked", 1);
    desk_.players.closeSession(player);
    return true;
  });
  command("lock ID SECONDS", "he is let in after that long; 0 ends a lock or a block",
          [this](int player, std::istream& words) {
            int seconds = 0;
            if (!(words >> seconds) || seconds < 0) return false;
            store(player, "blocked", 0);
            store(player, "lockedUntil", desk_.now() + seconds);
            if (seconds) desk_.players.closeSession(player);
            return true;
          });
  command("signout ID", "his devices must prove his address again; he needs to have one",
          [this](int player, auto&) {
            auto addresses = desk_.database.run("SELECT address FROM addresses WHERE player = ?", {player});
            for (const auto& row : addresses) desk_.the<Codes>().revoke(row.text(0));
            if (!addresses.empty()) desk_.players.signOut(player);
            return !addresses.empty();
          });
}

void speakAccounts(Vocabulary& words) {
  words.add("he",
            "welcome associate address networkType version:int client signup:flag locale isReplace:flag");
  words.add("crf", "uid accessToken firstName lastName referer spare");
  words.add("cre", "payload spare");
  words.add("crp", "payload spare");
  words.add("idy", "pid:int uid firstName lastName sex email phone test:flag spare");
  words.add("wme", "identity canReplace:flag isReplace:flag spare");
  words.add("sgnup", "newPlayerEnabled:flag identities:value* spare");
  words.add("timeout", "identity seconds:int identities:value* spare");
  words.add("blocked", "");
  words.add("pmp", "props:value>value");
  words.add("viplr", "label:int");
}

void serveAccounts(Desk& desk) { desk.the<Accounts>(); }

}  // namespace host
