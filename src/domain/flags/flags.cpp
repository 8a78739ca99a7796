/*
 * Keeps the player's integer and text flags in local tables and sends changes to the server. An
 * integer change takes effect in `hash_` at once and stays in `underWay_` until its answer arrives
 * through `IFlagWrite::answered`. While it is there, flags from the server do not overwrite it.
 * Text flags have no such list, so the server's table simply replaces theirs.
 */
#include "domain/flags/flags.h"

#include <limits>

#include "domain/context/context.h"
#include "engine/net/data_source_dispatcher.h"
#include "qorbin/log/errors.h"

namespace domain {

namespace {

/// Reads a list of ids and a list of values. If one list is longer, its additional items are ignored.
template <class V>
void pair(const std::vector<std::int32_t>& ids, const std::vector<V>& values,
          Hashtable<std::int32_t, V>& hash) {
  for (std::size_t i = 0; i < std::min(ids.size(), values.size()); ++i) hash.put(ids[i], values[i]);
}

void refuseNegative(int value) {
  if (value < 0) throw MorveskError("a negative amount: " + std::to_string(value));
}

}  // namespace

void IFlags::fields(Fields& f) {
  std::vector<std::int32_t> ids, values;
  f.int32s("ids", ids);
  f.int32s("values", values);
  pair(ids, values, hash);
}

void SFlags::fields(Fields& f) {
  std::vector<std::int32_t> ids;
  std::vector<std::string> values;
  f.int32s("ids", ids);
  f.texts("values", values);
  pair(ids, values, hash);
}

void IFlagWrite::fields(Fields& f) {
  f.int32("id", id);
  f.int32("value", value);
}

void SFlagWrite::fields(Fields& f) {
  f.int32("id", id);
  f.text("value", value);
}

void IFlagWrite::answered() {
  if (auto* flags = IFlagsController::ME.peek()) flags->answered(*this);
}

void IFlagsController::execute(const Ref<IFlags>& flags) {
  // A flag with an unconfirmed change keeps our current value. If flag 7 went from 2 to 3 and the
  // server still sends 2, it stays 3. If we removed it, it is removed again.
  auto ours = std::exchange(hash_, flags->hash);
  for (const auto& change : underWay_) {
    if (int value = ours.get(change.id)) {
      hash_.put(change.id, value);
    } else {
      hash_.remove(change.id);
    }
  }
  // The list is emptied before the calls, so a waiter that registers again during its call waits
  // for the next flags. If 4 were left and the flag now holds 5, the waiter hears true.
  for (const auto& [id, left, call] : std::exchange(used_, {})) guarded([&] { call(retrieve(id) > left); });
  ARRIVED.tryRelease();
}

void IFlagsController::disown() {
  underWay_.clear();
  waiters_.clear();
  used_.clear();
}

bool IFlagsController::persist(int id, int value, Callback<> arrived) {
  if (value == IFlagWrite::REMOVED) throw MorveskError("no flag can hold " + std::to_string(value));
  if (id <= 0) return false;
  if (value == 0) return remove(id) != 0;
  bool changed = hash_.put(id, value) != value;
  // A caller that waits forces a request even when the value is the same, because only an answer
  // can call `arrived`.
  return (changed || arrived) && send(id, value, std::move(arrived));
}

bool IFlagsController::send(int id, int value, Callback<> arrived) {
  if (!MorveskContext::ME->platformServices()) return false;
  auto write = make<IFlagWrite>(id, value);
  underWay_.push_back({id, write->made(), std::move(arrived)});
  DataSourceDispatcher::ME->sendLogin(write);
  return true;
}

void IFlagsController::whenDelivered(Callback<> waiter) {
  if (underWay_.empty()) return waiter();
  waiters_.push_back({underWay_.back().write, std::move(waiter)});
}

void IFlagsController::answered(const IFlagWrite& write) {
  std::vector<Callback<>> ready;
  std::erase_if(underWay_, [&](const Change& change) {
    // An answer also confirms older changes of the same flag, but not newer ones: the answer to
    // request 12 confirms 11 and 12 and leaves 13.
    if (change.id != write.id || change.write > write.made()) return false;
    ready.push_back(change.arrived);
    return true;
  });
  std::erase_if(waiters_, [&](const Waiter& waiter) {
    // The first entry is the oldest open change. A waiter for request 12 stays while 11 is open,
    // but 13 alone does not hold it back.
    if (!underWay_.empty() && underWay_.front().write <= waiter.write) return false;
    ready.push_back(waiter.call);
    return true;
  });
  // The calls run last, because they may set flags or add waiters and so change the lists that are
  // searched above.
  for (const auto& call : ready) guarded([&] { call(); });
}

int IFlagsController::remove(int id) {
  int old = hash_.remove(id);
  if (old > 0) send(id, IFlagWrite::REMOVED);
  return old;
}

int IFlagsController::add(int id, int value) {
  refuseNegative(value);
  // The sum needs 64 bits: 2147483000 + 1000 does not fit into 32, and is held as 2147483647.
  std::int64_t sum = std::int64_t{retrieve(id)} + value;
  int held = static_cast<int>(std::min<std::int64_t>(sum, std::numeric_limits<std::int32_t>::max()));
  persist(id, held);
  return held;
}

bool IFlagsController::decrement(int id, int amount) {
  refuseNegative(amount);
  int held = retrieve(id);
  persist(id, std::max(held - amount, 0));
  return held >= amount;
}

bool SFlagsController::send(int id, std::optional<std::string> text) {
  if (!MorveskContext::ME->platformServices()) return false;
  DataSourceDispatcher::ME->sendLogin(make<SFlagWrite>(id, std::move(text)));
  return true;
}

bool SFlagsController::persist(int id, const std::string& text) {
  if (id <= 0) return false;
  if (text.empty()) return !remove(id).empty();
  return hash_.put(id, text) != text && send(id, text);
}

std::string SFlagsController::remove(int id) {
  std::string old = hash_.remove(id);
  if (!old.empty()) send(id, std::nullopt);
  return old;
}

}  // namespace domain
