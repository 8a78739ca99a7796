#pragma once

#include <string>

#include "domain/base.h"
#include "platform/core/singleton.h"

namespace domain {

/// Something that the player has done and that a mission may count. A mission's task has the same id.
class GameEvent : public Object {
 public:
  /// Adds the event to the list of all events. Throws when the id exists already.
  explicit GameEvent(std::string id);

  const std::string& id() const { return id_; }
  /// After this call, the player may be asked to rate the app when the event happens. With a `parameter`,
  /// this holds only if the event's first argument equals it.
  GameEvent& withRating(const char* parameter = nullptr);
  /// After this call, an event can count several times for a mission. The event's first argument says how
  /// often, for example the sum of the dice.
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

/// Receives the events that missions may count, such as a pattern that the player has completed. Events that
/// happen before this object exists are lost.
class GameEventsController : public Object {
 public:
  static inline Singleton<GameEventsController> ME;
  /// Throws in this class. The game's subclass passes the event on to the missions.
  virtual void delegate(GameEvent& event, const Value::List& args);
};

}  // namespace domain
