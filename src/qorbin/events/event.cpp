#include "qorbin/events/event.h"

#include <algorithm>
#include <span>

#include "qorbin/log/utils.h"

namespace qorbin::detail {

void reportDispatch(const std::exception& error, const std::string& name, const std::string& arguments,
                    const std::string& classes) {
  auto* known = dynamic_cast<const Error*>(&error);
  Utils::log("errorID:" + std::to_string(known ? known->id : 0) + ", dispatch=(name:" + name +
             ", args:" + arguments + ", classes:" + classes + ")");
  Utils::logError(error, false);
}

struct AnyEvent::Entry {
  AnyCallback call;
  bool once;
  AnyEvent* event;     ///< the event; null when the listener has been removed
  bool spent = false;  ///< true when a `listenOnce` listener has been called and must not be called again
};

AnyEvent::AnyEvent(std::string name) : id_(make<const std::string>(std::move(name))) {}
AnyEvent::~AnyEvent() { clear(); }

void AnyEvent::put(const AnyCallback& call, bool once) {
  if (!call) throw MorveskError("a listener without a function");
  if (disposed_) throw MorveskError(id() + " is disposed");
  std::erase_if(entries_, [](const auto& entry) {
    if (!entry->call) entry->event = nullptr;
    return !entry->event;
  });
  for (const auto& entry : entries_) {
    if (entry->spent || !entry->call.equals(call)) continue;
    if (entry->once != once) throw MorveskError("the listener is registered in the other way already");
    return;
  }
  entries_.push_back(make<Entry>(Entry{call, once, this}));
}

void AnyEvent::take(const AnyCallback& call) {
  for (const auto& entry : std::vector(entries_)) {
    if (!entry->call.equals(call)) continue;
    entry->event = nullptr;
    std::erase(entries_, entry);
  }
}

void AnyEvent::clear() {
  for (auto& entry : std::exchange(entries_, {})) entry->event = nullptr;
}

void AnyEvent::dispose() {
  clear();
  disposed_ = true;
}

int AnyEvent::size() const {
  auto listens = [](const auto& entry) { return entry->call && !entry->spent; };
  return static_cast<int>(std::ranges::count_if(entries_, listens));
}

std::string AnyEvent::describe(const char* kind) const {
  return kind + ("[" + id()) + ", " + std::to_string(size()) + "]";
}

AnyEvent::Walk::Walk(const AnyEvent& event) : id_(event.id_) {
  if (!event.disposed_) entries_ = event.entries_;
}

// Removes the `listenOnce` listeners that this dispatch has called. They are not removed earlier, because
// after a failed dispatch `undo` keeps them for the next one.
AnyEvent::Walk::~Walk() {
  for (const auto& entry : std::span(entries_).first(next_)) {
    if (!entry || !entry->spent || !entry->event) continue;
    std::erase(std::exchange(entry->event, nullptr)->entries_, entry);
  }
}

const AnyEvent::AnyCallback* AnyEvent::Walk::next() {
  while (next_ < entries_.size()) {
    auto& entry = entries_[next_++];
    if (entry->call && entry->event && !entry->spent) {
      entry->spent = entry->once;
      return &entry->call;
    }
    entry = nullptr;
  }
  return nullptr;
}

void AnyEvent::Walk::undo() {
  for (const auto& entry : std::span(entries_).first(next_)) {
    if (!entry || !entry->call || !entry->event) continue;
    // Keep the listener for the next dispatch, unless it has added itself again during its call. Otherwise
    // the next dispatch would call it twice.
    auto isTwin = [&](const auto& other) { return !other->spent && other->call.equals(entry->call); };
    if (std::ranges::none_of(entry->event->entries_, isTwin)) entry->spent = false;
  }
}

}  // namespace qorbin::detail
