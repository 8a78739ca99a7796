#include "mob/payments/payment_ledger.h"

#include <algorithm>

#include "domain/money/main_stats.h"
#include "mob/payments/payments.h"
#include "platform/data/json.h"
#include "platform/files/encrypted_store.h"
#include "qorbin/log/utils.h"

namespace mob {

namespace {

constexpr std::string_view KEY = "payments";
constexpr std::size_t KEPT = 100;  // purchases; stores forget a consumed one much sooner

Value::List toList(const StatsMoney& money) { return {money.cash, money.coins}; }
StatsMoney toMoney(const Value& value) {
  auto* list = value.list();
  return list && list->size() == 2 ? StatsMoney((*list)[0].toInt(), (*list)[1].toInt()) : StatsMoney();
}

}  // namespace

PaymentLedger::PaymentLedger() {
  load();
  MainStats::ME->acquire({this, &PaymentLedger::compare});
}

PaymentLedger::State PaymentLedger::state(const MobPayment& payment) const {
  auto found = std::ranges::find(entries_, payment.proof(), &Entry::proof);
  return found == entries_.end() ? State::NEW : found->state;
}

PaymentLedger::Entry& PaymentLedger::entry(const MobPayment& payment) {
  auto found = std::ranges::find(entries_, payment.proof(), &Entry::proof);
  Entry kept = found == entries_.end() ? Entry{payment.proof()} : std::move(*found);
  if (found != entries_.end()) entries_.erase(found);
  if (entries_.size() >= KEPT) {
    auto settled = std::ranges::find(entries_, State::DELIVERED, &Entry::state);
    entries_.erase(settled == entries_.end() ? entries_.begin() : settled);
  }
  return entries_.emplace_back(std::move(kept));
}

void PaymentLedger::set(const MobPayment& payment, State state) {
  if (this->state(payment) == state) return;
  entry(payment).state = state;
  save();
}
void PaymentLedger::ask(const MobPayment& payment) {
  if (state(payment) == State::NEW) set(payment, State::ASKED);
}
void PaymentLedger::miss(const MobPayment& payment) {
  if (state(payment) == State::ASKED) set(payment, State::MISSED);
}
void PaymentLedger::confirm(const MobPayment& payment) { set(payment, State::CONFIRMED); }
void PaymentLedger::deliver(const MobPayment& payment) { set(payment, State::DELIVERED); }

void PaymentLedger::book(const MobPayment& payment, const StatsMoney& before, const StatsMoney& after) {
  auto& booked = entry(payment);
  booked.state = State::BOOKED;
  booked.before = before;
  booked.after = after;
  save();
}

/// The server's first record of this run is here. Bookings reach the server in their order, so the balance
/// shows up to which one it knows them.
void PaymentLedger::compare() {
  std::vector<Entry*> open;
  for (auto& entry : entries_) {
    if (entry.state == State::UNCLEAR && !entry.before.equals(entry.after)) open.push_back(&entry);
  }
  if (open.empty()) return;
  StatsMoney record(MainStats::ME->cash(), MainStats::ME->coins());
  auto arrived = std::ranges::find_if(open, [&](Entry* entry) { return entry->after.equals(record); });
  bool known = arrived != open.end();
  if (!known && !open.front()->before.equals(record)) return;  // it has changed otherwise
  auto firstLost = known ? arrived + 1 : open.begin();
  for (auto entry = open.begin(); entry != open.end(); ++entry) {
    (*entry)->state = entry < firstLost ? State::DELIVERED : State::CONFIRMED;
  }
  save();
}

void PaymentLedger::load() {
  std::optional<Bytes> bytes;
  readable_ = guarded([&] { bytes = DeviceStore::ME->intact(KEY); });
  auto records = bytes ? readJson(textOf(*bytes)) : std::nullopt;
  if (!records || !records->list()) return;
  for (const auto& record : *records->list()) {
    auto state =
        static_cast<State>(std::clamp(record["state"].toInt(), 0, static_cast<int>(State::DELIVERED)));
    if (state == State::ASKED) state = State::MISSED;  // the program has ended since
    if (state == State::BOOKED) state = State::UNCLEAR;
    entries_.push_back(
        {record["proof"].toText(), state, toMoney(record["before"]), toMoney(record["after"])});
  }
}

void PaymentLedger::save() {
  if (!readable_) return;
  Value::List records;
  for (const auto& entry : entries_) {
    records.emplace_back(Value::Record{{"proof", entry.proof},
                                       {"state", static_cast<int>(entry.state)},
                                       {"before", toList(entry.before)},
                                       {"after", toList(entry.after)}});
  }
  // a full disk must not keep the player from what was paid: this run goes on with what it has in memory
  guarded([&] { DeviceStore::ME->set(KEY, bytesOf(writeJson(records))); });
}

}  // namespace mob
