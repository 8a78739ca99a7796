#pragma once

#include <algorithm>
#include <memory>
#include <string>
#include <vector>

#include "qorbin/log/errors.h"
#include "qorbin/log/print.h"

namespace qorbin {

namespace detail {

/// Logs a dispatch that failed and reports the error as not fatal.
void reportDispatch(const std::exception& error, const std::string& name, const std::string& arguments,
                    const std::string& classes);

template <class... Args>
std::string argumentTexts(Args&... args) {
  std::string text;
  ((text += (text.empty() ? "" : ",") + logText(args)), ...);
  return text;
}
template <class... Args>
std::string classTexts() {
  std::string text;
  ((text += (text.empty() ? "" : ",") + std::string(classOf(typeid(Args)))), ...);
  return text;
}

/// The listeners of an event. A dispatch walks over a copy of the list; who was taken off meanwhile, or has
/// been called once, belongs to no list any more and hears nothing.
template <class... Args>
class Listeners {
 public:
  struct Entry {
    Callback<Args...> call;
    bool once = false;
    Listeners* list = nullptr;
  };
  using Walk = std::vector<std::shared_ptr<Entry>>;

  Listeners() = default;
  Listeners(const Listeners&) = delete;
  ~Listeners() { clear(); }

  /// One callback is in the list once.
  void add(Callback<Args...> call, bool once) {
    if (!call) throw MorveskError("a listener without a function");
    std::erase_if(entries_, [](const auto& entry) { return !entry->call; });
    for (const auto& entry : entries_) {
      if (!(entry->call == call)) continue;
      if (entry->once != once) throw MorveskError("the listener is registered in the other way already");
      return;
    }
    entries_.push_back(std::make_shared<Entry>(Entry{std::move(call), once, this}));
  }
  void remove(const Callback<Args...>& call) {
    for (const auto& entry : Walk(entries_)) {
      if (entry->call == call) drop(*entry);
    }
  }
  void clear() {
    for (auto& entry : std::exchange(entries_, {})) entry->list = nullptr;
  }
  int size() const {
    return static_cast<int>(std::ranges::count_if(entries_, [](const auto& e) { return bool(e->call); }));
  }
  const Walk& entries() const { return entries_; }

  /// Calls one that is still in its list. A dead one may point to a list that is gone.
  static void call(Entry& entry, Args... args) {
    if (!entry.list || !entry.call) return;
    if (entry.once) entry.list->drop(entry);
    entry.call(args...);
  }

 private:
  void drop(Entry& entry) {
    entry.list = nullptr;
    std::erase_if(entries_, [&](const auto& e) { return e.get() == &entry; });
  }

  Walk entries_;
};

}  // namespace detail

/// A named event. Whoever listens is called with what is dispatched; functions may take fewer arguments.
///
///   Event<int> LEVEL_UP{"LEVEL_UP"};
///   stats.LEVEL_UP.listen({this, &Footer::showLevel});
///
/// Listening twice with one callback is listening once. A listener may take itself or others off, dispatch
/// again, or dispose of the event's owner.
template <class... Args>
class Event {
 public:
  using Listener = Callback<Args...>;

  explicit Event(std::string name) : id_(std::make_shared<const std::string>(std::move(name))) {}

  const std::string& id() const { return *id_; }
  void listen(Listener listener) { listeners_.add(std::move(listener), false); }
  /// Is taken off before its first call.
  void listenOnce(Listener listener) { listeners_.add(std::move(listener), true); }
  void unlisten(const Listener& listener) { listeners_.remove(listener); }
  void removeAllListeners() { listeners_.clear(); }
  int numListeners() const { return listeners_.size(); }

  /// Never throws. When a listener fails, the error is reported and the ones behind it are skipped this time.
  void dispatch(Args... args) {
    if (disposed_) return;
    auto walk = listeners_.entries();
    auto id = id_;  // a listener may dispose of this very event and then fail
    try {
      for (const auto& entry : walk) detail::Listeners<Args...>::call(*entry, args...);
    } catch (const std::exception& error) {
      detail::reportDispatch(error, *id, detail::argumentTexts(args...), detail::classTexts<Args...>());
    }
  }

  void dispose() {
    listeners_.clear();
    disposed_ = true;
  }
  bool disposed() const { return disposed_; }
  std::string toString() const { return "Event[" + id() + ", " + std::to_string(numListeners()) + "]"; }

 private:
  std::shared_ptr<const std::string> id_;
  detail::Listeners<Args...> listeners_;
  bool disposed_ = false;
};

/// An event that forgets each listener when it calls it. Their errors reach whoever dispatches.
template <class... Args>
class SingleEvent {
 public:
  using Listener = Callback<Args...>;

  explicit SingleEvent(std::string name) : id_(std::move(name)) {}

  const std::string& id() const { return id_; }
  void add(Listener listener) {
    if (!disposed_) listeners_.add(std::move(listener), true);
  }
  void remove(const Listener& listener) { listeners_.remove(listener); }
  void dispatch(Args... args) {
    for (const auto& entry : typename detail::Listeners<Args...>::Walk(listeners_.entries())) {
      detail::Listeners<Args...>::call(*entry, args...);
    }
  }
  void dispose() {
    listeners_.clear();
    disposed_ = true;
  }
  bool disposed() const { return disposed_; }
  std::string toString() const {
    return "SingleEvent[" + id_ + ", " + std::to_string(listeners_.size()) + "]";
  }

 private:
  std::string id_;
  detail::Listeners<Args...> listeners_;
  bool disposed_ = false;
};

}  // namespace qorbin
