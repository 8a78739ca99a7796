/*
 * Registers game events by id and passes each one that happens to `GameEventsController`. If an
 * event is relevant for the rating, `RATING_RELEVANT_EVENT` follows after the missions' receiver
 * has had it. Without a controller, `send` drops the event and the rating is not considered
 * either.
 */
#include "domain/games/game_event.h"

#include <unordered_map>

#include "domain/varlo_statics.h"
#include "qorbin/log/errors.h"

namespace domain {

namespace {

/// All events by id. The table is made at its first use, because the events are constants that are added
/// before `main` runs.
auto& allEvents() {
  static auto* all = new std::unordered_map<std::string_view, GameEvent*>;
  return *all;
}

}  // namespace

GameEvent::GameEvent(std::string id) : id_(std::move(id)) {
  // The key is a view of this object's own `id_`, so a registered event must stay in place for as
  // long as the table is used.
  if (!allEvents().emplace(id_, this).second) throw MorveskError("duplicated GameEvent " + id_);
}

GameEvent* GameEvent::map(std::string_view id) {
  auto found = allEvents().find(id);
  return found == allEvents().end() ? nullptr : found->second;
}

GameEvent& GameEvent::withRating(const char* parameter) {
  rating_ = true;
  if (parameter) ratingParameter_ = parameter;
  return *this;
}

GameEvent& GameEvent::withMutiple() {
  multiple_ = true;
  return *this;
}

bool GameEvent::ratingRelevant(const Value::List& args) const {
  if (!rating_ || ratingParameter_.empty()) return rating_;
  if (args.empty()) return false;
  const Value& first = args.front();
  // The parameter is stored as text, so a numeric argument is compared by number: the parameter
  // "3" matches the argument 3.
  return first.isNumber() ? first.toNumber() == textToNumber(ratingParameter_)
                          : first == Value(ratingParameter_);
}

void GameEvent::send(Value::List args) {
  auto* receiver = GameEventsController::ME.peek();
  if (!receiver) return;
  receiver->delegate(*this, args);
  if (ratingRelevant(args)) GameEvents::ME->RATING_RELEVANT_EVENT.dispatch();
}

void GameEventsController::delegate(GameEvent&, const Value::List&) {
  throw MorveskError("nobody receives the game's events");
}

}  // namespace domain
