// Codes with which players prove that an address or phone number is theirs.
#include "host/features/codes.h"

#include "host/features/accounts.h"
#include "host/features/features.h"
#include "host/secrets.h"
#include "platform/data/json.h"

namespace host {

// Sends codes to addresses and checks what players enter, with one temporary table as the state
// that all steps share. A `crld` request goes through `dispatch` to `send`, which reuses the
// device's live code or makes one, and `tell` hands it to the `tellCode` option. A `crlv` request
// goes through `verify` to `check`, which needs a code that `find` still returns. Rows stay after
// their code has ended, because `create` and `needsTwo` count the codes of the last hour.
Codes::Codes(Backend& backend) : backend_(backend), database_(backend.database) {
  // A temporary table is no part of the players' file, and ends with the host. However many codes are
  // invented, they take little memory.
  database_.run(
      "CREATE TEMP TABLE codes(id INTEGER PRIMARY KEY, device TEXT NOT NULL, address TEXT NOT NULL,"
      " digits TEXT NOT NULL, made INTEGER NOT NULL, ends INTEGER NOT NULL,"
      " timesSent INTEGER NOT NULL DEFAULT 0, tries INTEGER NOT NULL, lastGuess TEXT, former TEXT,"
      " proved INTEGER NOT NULL DEFAULT 0)");
  // The third index holds only codes with a wrong guess. Its condition matches the query in
  // `needsTwo`, which therefore need not read the other codes for an address.
  for (const char* index : {"codesOfDevice ON codes(device, address)", "codesForAddress ON codes(address)",
                            "guessedCodes ON codes(address, made) WHERE lastGuess IS NOT NULL"}) {
    database_.run(std::string("CREATE INDEX temp.") + index);
  }
  auto& gateway = backend.server.gateway;
  gateway.on("crld", [this](const Request& request, Reply& reply) { dispatch(*request.message, reply); });
  gateway.on("crlv", [this](const Request& request, Reply& reply) { verify(request, reply); });
  backend.server.page("/phone.echo", [](const Server::Query& query) {
    // A missing parameter becomes an empty text, and the end iterator of `find` is never
    // dereferenced.
    auto asked = [&](const char* name) { return query.contains(name) ? query.find(name)->second : ""; };
    auto verdict = PhoneVerdict::of(asked("c"), asked("p"));
    return Server::Page{
        platform::writeJson(Value::Record{{"status", verdict.status}, {"text", verdict.text}}),
        "application/json"};
  });
}

// Looks up the hash of the device, as `create` stores it. The highest id wins, so a code made
// after the tries ran out hides the used-up one, even while both are still valid.
std::optional<Codes::Code> Codes::find(const std::string& device, const Address& address) {
  auto rows = database_.run(
      "SELECT id, digits, timesSent, tries, lastGuess, former, proved FROM codes"
      " WHERE device = ? AND address = ? AND ends > ? ORDER BY id DESC LIMIT 1",
      {hashOf(device), address.text, backend_.now()});
  if (rows.empty()) return std::nullopt;
  const auto& row = rows[0];
  return Code{row.number(0), row.text(1), row.integer(2),    row.integer(3),
              row.text(4),   row.text(5), row.number(6) != 0};
}

bool Codes::proved(const std::string& device, const Address& address) {
  auto code = find(device, address);
  return code && code->proved;
}

// Ends the codes instead of deleting them, so that they still count towards the limits of the last
// hour.
void Codes::revoke(const std::string& address) {
  database_.run("UPDATE codes SET ends = 0 WHERE address = ?", {address});
}

std::optional<Codes::Code> Codes::create(const std::string& device, const Address& address) {
  constexpr int FORGOTTEN_AT_ONCE = 10;
  auto now = backend_.now(), hourAgo = now - Clock::HOUR;
  // Looks only at the ten oldest rows, so the work per request stays small. Each call adds at most
  // one row and can remove ten, so a backlog shrinks. Younger rows must stay, because the limit
  // below counts them.
  database_.run("DELETE FROM codes WHERE made <= ? AND id IN (SELECT id FROM codes ORDER BY id LIMIT ?)",
                {hourAgo, FORGOTTEN_AT_ONCE});
  if (database_.number("SELECT count(*) FROM codes WHERE device = ? AND made > ?",
                       {hashOf(device), hourAgo}) >= AN_HOUR) {
    return std::nullopt;
  }
  database_.run("INSERT INTO codes(device, address, digits, made, ends, tries) VALUES(?, ?, ?, ?, ?, ?)",
                {hashOf(device), address.text, randomDigits(shared::CODE_DIGITS), now, now + LIFE, TRIES});
  return find(device, address);
}

bool Codes::send(const std::string& device, const Address& address) {
  auto code = find(device, address);
  // A code without tries left is replaced at once, but the new one counts towards the device's
  // hourly limit.
  if (!code || code->tries == 0) code = create(device, address);
  // `timesSent` is the count before this sending: the fifth passes with 4, the sixth is refused
  // with 5. A refusal does not prolong the code, so it can run out and make way for a new one.
  if (!code || code->timesSent >= TIMES_SENT) return false;
  database_.run("UPDATE codes SET timesSent = timesSent + 1 WHERE id = ?", {code->id});
  tell(address, *code);
  return true;
}

void Codes::tell(const Address& address, const Code& code) {
  // Each sending restarts the full lifetime, so a code that arrives late in its life can still be
  // entered.
  database_.run("UPDATE codes SET ends = ? WHERE id = ?", {backend_.now() + LIFE, code.id});
  if (backend_.options.tellCode) backend_.options.tellCode({address.text, code.digits});
}

bool Codes::needsTwo(const Address& address) {
  // Counts codes of all devices, not single guesses. The offset skips four rows, so a row is found
  // only from the fifth guessed code on, and the search stops there.
  return database_.number(
      "SELECT 1 FROM codes WHERE address = ? AND made > ? AND lastGuess IS NOT NULL LIMIT 1 OFFSET ?",
      {address.text, backend_.now() - Clock::HOUR, GUESSED - 1});
}

Codes::Verdict Codes::check(const std::string& device, const Address& address, Code& code,
                            const std::string& guess) {
  std::string hash = hashOf(guess);
  if (code.tries == 0) return WRONG;
  // Must come before the comparison with `digits`: after the second code is made, a repeated
  // request with the first one would otherwise count as a wrong guess.
  if (hash == code.former) return ANOTHER_NEEDED;
  if (guess != code.digits) {
    // Only the last guess is remembered. From 5 tries, guessing A, A, B, A leaves 4, 4, 3, 2. The
    // change also reaches `verify`, which reports the tries from the same object.
    if (code.lastGuess != hash) --code.tries;
    database_.run("UPDATE codes SET tries = ?, lastGuess = ? WHERE id = ?", {code.tries, hash, code.id});
    return WRONG;
  }
  // A repeated right code neither prolongs the proof nor asks for a second code.
  if (code.proved) return RIGHT;
  // An empty `former` means that this is the device's first right code. The second one passes here
  // even if `needsTwo` still holds. The new digits go into the same row, so the tries already used
  // stay used.
  if (code.former.empty() && needsTwo(address)) {
    code.digits = randomDigits(shared::CODE_DIGITS);
    database_.run("UPDATE codes SET digits = ?, former = ? WHERE id = ?", {code.digits, hash, code.id});
    tell(address, code);
    return ANOTHER_NEEDED;
  }
  database_.run("UPDATE codes SET proved = 1, ends = ? WHERE id = ?", {backend_.now() + LIFE, code.id});
  return RIGHT;
}

void Codes::dispatch(Message& request, Reply& reply) {
  auto address = Address::read(request["type"].toText(), request["payload"].toText());
  const auto& device = request["device"];
  bool known = !device.isNull() && backend_.players.admits(device.toText());
  // The order matters: `send` runs only for a device that `admits` accepts and an address that
  // could be read.
  bool sent = known && address && send(device.toText(), *address);
  const char* reason = !known ? "BAD_PAYLOAD" : !address ? "INVALID_FORMAT" : "TOO_MANY_TRIES";
  reply.add("crldr", {{"type", request["type"]},
                      {"payload", request["payload"]},
                      {"dispatched", sent},
                      {"reason", sent ? Value() : Value(reason)}});
}

void Codes::verify(const Request& request, Reply& reply) {
  auto& asked = *request.message;
  auto& answer = reply.add("crlvr", {{"type", asked["type"]}, {"payload", asked["payload"]}});
  std::string device = asked["device"].toText();
  auto address = Address::read(asked["type"].toText(), asked["payload"].toText());
  auto code = address ? find(device, *address) : std::nullopt;
  // Without a live code the verdict is WRONG too. The answer below tells the cases apart by
  // `code`, and sends `CODE_EXPIRED` instead of a number of tries.
  auto verdict = code ? check(device, *address, *code, asked["code"].toText()) : WRONG;
  if (verdict == RIGHT) {
    // If the address belongs to another account, signing in would switch the player to that account.
    // `willReplace` makes the app ask him first.
    auto& accounts = backend_.the<Accounts>();
    int owner = accounts.ownerOf(*address), player = accounts.playing(request, device);
    // An id of 0 counts as no account. With owner 7 and player 9 the app gets `willReplace`; with
    // owner 0, or 9 for both, it gets `shouldSignIn`.
    bool leaves = owner && player && owner != player;
    answer["verified"] = true;
    answer[leaves ? "willReplace" : "shouldSignIn"] = true;
  }
  answer["tries"] = verdict == ANOTHER_NEEDED ? shared::ANOTHER_CODE
                    : code                    ? code->tries
                                              : shared::CODE_EXPIRED;
}

void defineCodes(MessageTypes& messages) {
  messages.add("crld", "device type payload locale spare");
  messages.add("crldr", "type payload dispatched:flag reason spare");
  messages.add("crlv", "device type payload locale spare code acceptReplace:flag spare2");
  messages.add("crlvr", "type payload verified:flag tries:int willReplace:flag shouldSignIn:flag spare");
}

void serveCodes(Backend& backend) { backend.the<Codes>(); }

}  // namespace host
