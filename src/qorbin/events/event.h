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

/// The part of an event that does not depend on the types of its arguments: its name and its listeners. So it
/// is compiled only once.
class AnyEvent {
 public:
  AnyEvent(const AnyEvent&) = delete;

  const std::string& id() const { return *id_; }
  /// Ends the event: it calls no listener any more, and `listen` throws.
  void dispose();
  bool disposed() const { return disposed_; }

 protected:
  using AnyCallback = platform::detail::AnyCallback;
  struct Entry;

  /// One dispatch. It works on a copy of the list of listeners, so a listener may dispose of the event.
  /// Listeners that are removed during the dispatch are skipped.
  class Walk {
   public:
    explicit Walk(const AnyEvent& event);
    ~Walk();
    /// The next listener to call, or null at the end.
    const AnyCallback* next();
    /// Call this when a listener has thrown an error. The next dispatch then tries all listeners again, even
    /// those that are normally called only once.
    void undo();
    const std::string& id() const { return *id_; }

   private:
    std::shared_ptr<const std::string> id_;
    std::vector<std::shared_ptr<Entry>> entries_;
    std::size_t next_ = 0;
  };

  explicit AnyEvent(std::string name);
  ~AnyEvent();

  /// Adds the callback to the event's listeners, unless it is one of them already.
  void put(const AnyCallback& call, bool once);
  void take(const AnyCallback& call);
  void clear();
  int size() const;
  std::string describe(const char* kind) const;

 private:
  std::shared_ptr<const std::string> id_;
  std::vector<std::shared_ptr<Entry>> entries_;
  bool disposed_ = false;
};

}  // namespace detail

/// A named event. Whoever listens is called with what is dispatched; functions may take fewer arguments.
///
///   Event<int> LEVEL_UP{"LEVEL_UP"};
///   stats.LEVEL_UP.listen({this, &Footer::showLevel});
///
/// A callback that is added twice is still called once. A listener may remove itself or others, dispatch the
/// event again, or dispose of the event's owner.
template <class... Args>
class Event : public detail::AnyEvent {
 public:
  using Listener = Callback<Args...>;

  explicit Event(std::string name) : AnyEvent(std::move(name)) {}

  void listen(const Listener& listener) { put(listener, false); }
  /// Adds a listener for the next dispatch only. It is removed before it is called, so it may listen again.
  void listenOnce(const Listener& listener) { put(listener, true); }
  /// From now on the command's `execute` is called at each dispatch.
  template <class Command>
  void setCommand(Command* command) {
    listen({command, &Command::execute});
  }
  void unlisten(const Listener& listener) { take(listener); }
  void removeAllListeners() { clear(); }
  int numListeners() const { return size(); }

  /// Calls the listeners in order, until one of them throws. The error is reported, and does not reach the
  /// caller.
  void dispatch(Args... args) {
    Walk walk(*this);
    try {
      while (auto* listener = walk.next()) call(*listener, args...);
    } catch (const std::exception& error) {
      detail::reportDispatch(error, walk.id(), detail::argumentTexts(args...), detail::classTexts<Args...>());
    }
  }

  std::string toString() const { return describe("Event"); }

 private:
  /// The arguments are copied for each call, so no listener can change what the next one gets.
  static void call(const AnyCallback& listener, Args... args) { Listener::invoke(listener, args...); }
};

/// An event that removes its listeners after calling them. When a listener throws, the error reaches the
/// caller of `dispatch`, and all listeners stay for the next dispatch.
template <class... Args>
class SingleEvent : public detail::AnyEvent {
 public:
  using Listener = Callback<Args...>;

  explicit SingleEvent(std::string name) : AnyEvent(std::move(name)) {}

  void add(const Listener& listener) { put(listener, true); }
  void remove(const Listener& listener) { take(listener); }
  void dispatch(Args... args) {
    Walk walk(*this);
    try {
      while (auto* listener = walk.next()) call(*listener, args...);
    } catch (...) {
      walk.undo();
      throw;
    }
  }
  std::string toString() const { return describe("SingleEvent"); }

 private:
  static void call(const AnyCallback& listener, Args... args) { Listener::invoke(listener, args...); }
};

}  // namespace qorbin
