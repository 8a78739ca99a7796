/*
 * Reads late rewards from the server and holds them until the HUD can show them. `execute` joins a
 * new list to the one still held, and `tryConsume` lets go of it only when the HUD has accepted
 * it, so it can be called again.
 */
#include "domain/money/reverse_stats.h"

#include "domain/context/context.h"
#include "domain/texts/dictio.h"
#include "platform/data/json.h"
#include "qorbin/log/errors.h"

namespace domain {

std::string ReverseStats::message() const {
  return message_.find('%') == std::string::npos ? message_ : Dictio::translate(message_);
}

Value ReverseStats::json() const {
  auto found = readJson(message_);
  if (!found) throw MorveskError("not a message: " + message_);
  return *found;
}

std::string_view ReverseStats::getJsonType() const {
  Value found = json();
  // The tournament mark is tested first, so it wins over a `type` in the same message.
  if (found[TOURNEY].toBoolean()) return TOURNEY;
  std::string type = found["type"].toText();
  if (type == TYPE_MARATHON || type == TYPE_JAMBOREE || type == TYPE_PROMO) return MISSION;
  throw MorveskError(found.toText());
}

void ReverseStats::fields(Fields& f) {
  f.text("message", message_);
  // Only reading handles the money; writing sends the text alone.
  if (f.reading()) {
    auto amount = f.input().readObject().object<StatsMoney>();
    money = amount ? make<CollectableMoney>(*amount) : nullptr;
  }
}

void ReverseStatsListCommand::execute(const Ref<ReverseStatsList>& reply) {
  if (holdingStats_) {
    // the player has not seen the last late prizes yet, so keep them and add the new ones
    holdingStats_->list.addAll(reply->list);
  } else {
    holdingStats_ = reply;
  }
  tryConsume();
}

void ReverseStatsListCommand::tryConsume() {
  auto* credits = hud<CreditServices>();
  if (holdingStats_ && credits && credits->notifyReverseStats(*holdingStats_)) holdingStats_ = nullptr;
}

}  // namespace domain
