#pragma once

#include <string>

#include "domain/base.h"
#include "platform/core/one.h"

namespace domain {

/// Something that the player did and that a mission may count. Its id is also the id of the mission's task.
class GameEvent : public Object {
 public:
  /// Registers itself; an id that exists throws.
  explicit GameEvent(std::string id);

  const std::string& id() const { return id_; }
  /// Dispatching it also tells the rating prompt: always, or when the first argument is the parameter.
  GameEvent& withRating(const char* parameter = nullptr);
  /// The first argument is a count.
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

/// Receives every game event once it has been made; until then events are lost.
class GameEventsController : public Object {
 public:
  static inline One<GameEventsController> ME;
  /// The base has nobody to hand an event to: it throws.
  virtual void delegate(GameEvent& event, const Value::List& args);
};

}  // namespace domain
