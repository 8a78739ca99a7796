#include "mob/payments/payment_ledger.h"

#include <algorithm>
#include <ranges>

#include "domain/context/context.h"
#include "domain/money/main_stats.h"
#include "domain/player/player_info.h"
#include "mob/payments/payments.h"
#include "platform/core/loop.h"
#include "platform/data/json.h"
#include "platform/files/encrypted_store.h"
#include "qorbin/log/tried.h"

namespace mob {

namespace {

constexpr std::string_view KEY = "payments";
// how many purchases the ledger keeps; after that a new one replaces the oldest finished one
constexpr std::size_t KEPT = 100;

Value toValue(const StatsMoney& money) { return Value::List{money.cash, money.coins}; }
StatsMoney toMoney(const Value& value) {
  auto* list = value.list();
  return list && list->size() == 2 ? StatsMoney((*list)[0].toInt(), (*list)[1].toInt()) : StatsMoney();
}

}  // namespace

PaymentLedger::PaymentLedger() {
  load();
  MorveskContext::ME->WELCOME_SEMAPHORE.acquire({this, &PaymentLedger::compare});
}

PaymentLedger::State PaymentLedger::state(const MobPayment& payment) const {
  auto found = std::ranges::find(entries_, payment.proof(), &Entry::proof);
  if (found == entries_.end()) return State::NEW;
  // `MainStats::disown` has dropped what another player had booked last
  bool dropped = found->state == State::BOOKED && found->player != PlayerInfo::ME->pid();
  return dropped ? State::UNCLEAR : found->state;
}

PaymentLedger::Entry& PaymentLedger::entry(const MobPayment& payment) {
  auto found = std::ranges::find(entries_, payment.proof(), &Entry::proof);
  Entry kept = found == entries_.end() ? Entry{payment.proof()} : std::move(*found);
  if (found != entries_.end()) entries_.erase(found);
  if (entries_.size() >= KEPT) {
    auto settled = std::ranges::find(entries_, State::DELIVERED, &Entry::state);
    if (settled != entries_.end()) entries_.erase(settled);
  }
  return entries_.emplace_back(std::move(kept));
}

void PaymentLedger::set(const MobPayment& payment, State state) {
  if (this->state(payment) == state) return;
  entry(payment).state = state;
  unsaved_ = true;
  // a confirmed purchase is booked in the same turn as a rule, and then `save` writes both
  Loop::ME->post({this, [this] {
                    if (readable_ && std::exchange(unsaved_, false))
                      DeviceStore::ME->setLater(KEY, bytesOf(records()));
                  }});
}
bool PaymentLedger::write(const MobPayment& payment, const Entry& changed) {
  auto before = entries_;
  entry(payment) = changed;
  if (save()) return true;
  entries_ = std::move(before);
  return false;
}

bool PaymentLedger::writable() {
  if (!readable_) load();
  return save();
}

bool PaymentLedger::ask(const MobPayment& payment) {
  if (!readable_) load();
  return state(payment) != State::NEW || write(payment, {payment.proof(), State::ASKED});
}
void PaymentLedger::miss(const MobPayment& payment) {
  if (state(payment) == State::ASKED) set(payment, State::MISSED);
}
void PaymentLedger::confirm(const MobPayment& payment) { set(payment, State::CONFIRMED); }
bool PaymentLedger::book(const MobPayment& payment, std::vector<StatsMoney> before, const StatsMoney& after) {
  const auto& player = *PlayerInfo::ME;
  return write(payment,
               {payment.proof(), State::BOOKED, player.pid(), std::move(before), after, player.loginCount});
}
void PaymentLedger::doubt(const MobPayment& payment) { set(payment, State::UNCLEAR); }
void PaymentLedger::deliver(const MobPayment& payment) {
  set(payment, State::DELIVERED);
  if (unsaved_) save();
}

std::string PaymentLedger::giftFriend(const std::string& productId) const {
  auto found = giftFriends_.find(productId);
  return found == giftFriends_.end() ? "" : found->second;
}

void PaymentLedger::giftFriend(const std::string& productId, const std::string& friendId) {
  if (giftFriend(productId) == friendId) return;
  giftFriends_[productId] = friendId;
  if (friendId.empty()) giftFriends_.erase(productId);
  save();
}

/// Finds out from the server's first balance which bookings of an earlier run have arrived. Bookings arrive
/// in order, so when one has arrived, all earlier ones have, too.
void PaymentLedger::compare() {
  StatsMoney record(MainStats::ME->cash(), MainStats::ME->coins());
  bool arrived = false, changed = false;
  for (auto& entry : std::views::reverse(entries_)) {
    if (entry.state != State::UNCLEAR || entry.player != PlayerInfo::ME->pid()) continue;
    // When he has played on another device since, the balance says nothing. He may have bought the same there.
    bool elsewhere = entry.login > 0 && PlayerInfo::ME->loginCount > entry.login + 1;
    bool booked = !elsewhere && entry.after.equals(record);
    bool lost = !elsewhere &&
                std::ranges::any_of(entry.before, [&](const auto& money) { return money.equals(record); });
    arrived |= booked && !lost;
    if (arrived) {
      entry.state = State::DELIVERED;
    } else if (lost && !booked) {
      entry.state = State::CONFIRMED;
    }
    // Compare a purchase with the balance only once: later the balance has changed, and the result could be
    // wrong. Purchases with the player id 0 are skipped.
    entry.player = 0;
    changed = true;
  }
  if (changed) save();
}

void PaymentLedger::load() {
  std::optional<Bytes> bytes;
  readable_ = guarded([&] { bytes = DeviceStore::ME->intact(KEY); });
  entries_.clear();
  giftFriends_.clear();
  auto records = bytes ? readJson(textOf(*bytes)) : std::nullopt;
  if (!records || !records->list()) return;
  for (const auto& record : *records->list()) {
    if (auto* gift = record["gift"].text()) {
      giftFriends_[*gift] = record["friend"].toText();
      continue;
    }
    auto state =
        static_cast<State>(std::clamp(record["state"].toInt(), 0, static_cast<int>(State::DELIVERED)));
    // The last run ended before the server's answer to this purchase arrived. Mark the purchase as `MISSED`:
    // the server is asked again, and then the player gets what he has bought.
    if (state == State::ASKED) state = State::MISSED;
    if (state == State::BOOKED) state = State::UNCLEAR;
    Entry entry{record["proof"].toText(), state, record["player"].toInt(), {}, toMoney(record["after"]),
                record["login"].toInt()};
    if (auto* before = record["before"].list()) {
      std::ranges::transform(*before, std::back_inserter(entry.before), toMoney);
    }
    entries_.push_back(std::move(entry));
  }
}

bool PaymentLedger::save() {
  if (!readable_ || !tried([&] { DeviceStore::ME->set(KEY, bytesOf(records())); })) return false;
  unsaved_ = false;
  return true;
}

std::string PaymentLedger::records() const {
  Value::List records;
  for (const auto& entry : entries_) {
    Value::List before;
    std::ranges::transform(entry.before, std::back_inserter(before), toValue);
    records.emplace_back(Value::Record{{"proof", entry.proof},
                                       {"state", static_cast<int>(entry.state)},
                                       {"player", entry.player},
                                       {"before", before},
                                       {"after", toValue(entry.after)},
                                       {"login", entry.login}});
  }
  for (const auto& [gift, friendId] : giftFriends_) {
    records.emplace_back(Value::Record{{"gift", gift}, {"friend", friendId}});
  }
  return writeJson(records);
}

}  // namespace mob
