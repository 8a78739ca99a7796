// Codes with which players prove that an address or phone number is theirs.
#include "host/features/codes.h"

#include <algorithm>
#include <ranges>

#include "host/features/accounts.h"
#include "host/features/features.h"
#include "host/secrets.h"
#include "platform/data/json.h"

namespace host {

Codes::Codes(Desk& desk) : desk_(desk) {
  auto& gateway = desk.server.gateway;
  gateway.on("crld", [this](const Request& request, Reply& reply) { dispatch(*request.message, reply); });
  gateway.on("crlv", [this](const Request& request, Reply& reply) { verify(request, reply); });
  desk.server.page("/phone.echo", [](const Server::Query& query) {
    auto asked = [&](const char* name) { return query.contains(name) ? query.find(name)->second : ""; };
    auto verdict = PhoneVerdict::of(asked("c"), asked("p"));
    return Server::Page{
        platform::writeJson(Value::Record{{"status", verdict.status}, {"text", verdict.text}}),
        "application/json"};
  });
}

Codes::Code* Codes::find(const std::string& device, const Address& address) {
  auto newestFirst = std::views::reverse(codes_);
  auto found = std::ranges::find_if(newestFirst, [&, hash = hashOf(device)](const Code& code) {
    return code.device == hash && code.address == address.text;
  });
  return found != newestFirst.end() && found->ends > desk_.now() ? &*found : nullptr;
}

bool Codes::proved(const std::string& device, const Address& address) {
  auto* code = find(device, address);
  return code && code->proved;
}

void Codes::revoke(const std::string& address) {
  for (auto& code : codes_) {
    if (code.address == address) code.ends = 0;
  }
}

std::int64_t Codes::rankOf(const std::string& device, int owner) {
  if (owner) return desk_.players.hasPlayedOn(device, owner) ? OWNER : owner;
  int player = desk_.players.playerOf(device);
  return player ? player : STRANGER;
}

bool Codes::tooMany(const Code& wanted, int owner) {
  auto ofDevice = std::ranges::count(codes_, wanted.device, &Code::device);
  if (ofDevice >= AN_HOUR) return true;
  if (wanted.rank == OWNER) return false;
  bool adds = !owner && wanted.rank != STRANGER;
  if (std::ranges::count(codes_, wanted.address, &Code::address) >= (adds ? TO_ADD : AN_HOUR)) return true;
  if (adds && ofDevice == 0) return false;
  auto isAhead = [&](const Code& code) { return code.rank <= wanted.rank && code.made > wanted.made - LIFE; };
  return std::ranges::count_if(codes_, isAhead) >= AT_ONCE;
}

const char* Codes::send(const std::string& device, const Address& address) {
  constexpr const char* TOO_MANY = "TOO_MANY_TRIES";
  auto now = desk_.now();
  auto* code = find(device, address);
  if (!code || code->tries == 0) {
    std::erase_if(codes_, [&](const Code& old) { return old.made <= now - Clock::HOUR; });
    int owner = desk_.the<Accounts>().ownerOf(address);
    Code wanted{hashOf(device), address.text, rankOf(device, owner), randomDigits(DIGITS), now, now + LIFE};
    if (tooMany(wanted, owner)) return TOO_MANY;
    if (codes_.size() >= MOST) codes_.erase(std::ranges::max_element(codes_, {}, &Code::rank));
    code = &codes_.emplace_back(std::move(wanted));
  }
  if (code->timesSent >= TIMES_SENT) return TOO_MANY;
  ++code->timesSent;
  if (desk_.options.tellCode) desk_.options.tellCode(address.text, code->digits);
  return nullptr;
}

void Codes::dispatch(Message& request, Reply& reply) {
  auto address = Address::read(request["type"].toText(), request["payload"].toText());
  const auto& device = request["device"];
  const char* reason = device.isNull() ? "BAD_PAYLOAD"
                       : !address      ? "INVALID_FORMAT"
                                       : send(device.toText(), *address);
  reply.add("crldr", {{"type", request["type"]},
                      {"payload", request["payload"]},
                      {"dispatched", !reason},
                      {"reason", reason ? Value(reason) : Value()}});
}

void Codes::verify(const Request& request, Reply& reply) {
  auto& asked = *request.message;
  auto& answer = reply.add("crlvr", {{"type", asked["type"]}, {"payload", asked["payload"]}});
  std::string device = asked["device"].toText(), guess = asked["code"].toText(), mark = hashOf(guess);
  auto address = Address::read(asked["type"].toText(), asked["payload"].toText());
  auto* code = address ? find(device, *address) : nullptr;
  if (code && code->tries > 0 && guess == code->digits) {
    if (!std::exchange(code->proved, true)) code->ends = desk_.now() + LIFE;
    // If the address belongs to another account, signing in would switch the player to that account.
    // `willReplace` makes the app ask him first.
    auto& accounts = desk_.the<Accounts>();
    int owner = accounts.ownerOf(*address), player = accounts.playing(request, device);
    bool leaves = owner && player && owner != player;
    answer["verified"] = true;
    answer[leaves ? "willReplace" : "shouldSignIn"] = true;
  } else if (code && code->tries > 0 && std::exchange(code->lastGuess, mark) != mark) {
    --code->tries;
  }
  answer["tries"] = code ? code->tries : EXPIRED;
}

void speakCodes(Vocabulary& words) {
  words.add("crld", "device type payload locale spare");
  words.add("crldr", "type payload dispatched:flag reason spare");
  words.add("crlv", "device type payload locale spare code acceptReplace:flag spare2");
  words.add("crlvr", "type payload verified:flag tries:int willReplace:flag shouldSignIn:flag spare");
}

void serveCodes(Desk& desk) { desk.the<Codes>(); }

}  // namespace host
