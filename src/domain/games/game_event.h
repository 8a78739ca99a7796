#pragma once

#include <string>

#include "domain/base.h"
#include "platform/core/one.h"

namespace domain {

/// Something that the player has done and that a mission may count. A mission's task has the same id.
class GameEvent : public Object {
 public:
  /// Adds the event to the list of all events. Throws when the id exists already.
  explicit GameEvent(std::string id);

  const std::string& id() const { return id_; }
  /// Also reports the event to the rating prompt: always, or only when the event's first argument equals
  /// `parameter`.
  GameEvent& withRating(const char* parameter = nullptr);
  /// After this call, the event's first argument tells how often the event has happened. A mission then
  /// counts it that many times.
  GameEvent& withMutiple();
  bool multiple() const { return multiple_; }

  template <class... Args>
  void dispatch(Args&&... args) {
    send({Value(std::forward<Args>(args))...});
  }
  std::string toString() const { return "GE[" + id_ + "]"; }

  /// The event with that id, or null.
  static GameEvent* map(std::string_view id);

 private:
  void send(Value::List args);
  bool ratingRelevant(const Value::List& args) const;

  std::string id_;
  std::string ratingParameter_;
  bool rating_ = false;
  bool multiple_ = false;
};

/// Receives all game events. Events are lost before this object exists.
class GameEventsController : public Object {
 public:
  static inline One<GameEventsController> ME;
  /// Passes the event on to the missions. The base class throws, because it does not know them.
  virtual void delegate(GameEvent& event, const Value::List& args);
};

}  // namespace domain
