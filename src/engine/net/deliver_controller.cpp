/*
 * Decides when a remote command may start. The base controller keeps one command open and the rest
 * in `queue_`; the direct one starts commands at once, lists them in `transit_`, and holds back
 * only `Syncable` ones in `syncqueue_`. Both start commands through `begin`, and whoever gets
 * false from it must call `notifyResponse`, since that call frees the place and lets waiting
 * commands move on.
 */
#include "engine/net/deliver_controller.h"

#include <algorithm>

#include "engine/net/delivery_order.h"
#include "platform/core/clock.h"
#include "qorbin/log/tried.h"
#include "qorbin/statics.h"

namespace engine {

namespace {

using Command = Ref<MorveskRemoteCommand>;

constexpr std::int64_t LONGEST_WAIT = 25 * Statics::SECOND;
constexpr std::size_t MOST_FORCED = 10;
constexpr std::size_t MANY_CALLS = 5;

auto carries(std::type_index type) {
  return [type](const Command& command) { return std::type_index(typeid(*command->request())) == type; };
}

std::string nameOf(const Command& command) { return std::string(classOf(*command->request())); }

/// Sends the request to its server. If this fails at once, or the request belongs to a player who has left, it
/// is dropped and the result is false.
bool begin(const Command& command) {
  const auto& request = command->request();
  if (DeliveryOrder::ME->orphaned(*request)) {
    Utils::log("ANOTHER PLAYER'S " + nameOf(command));
  } else if (tried([&] { command->start(command); })) {
    return true;
  }
  // `guarded`, so that an error in `failed` does not keep `drop` from freeing the request's lane.
  guarded([&] { request->failed(); });
  DeliveryOrder::ME->drop(request);
  return false;
}

Command takeFirst(std::deque<Command>& queue) {
  Command first = std::move(queue.front());
  queue.pop_front();
  return first;
}

}  // namespace

void MessageDeliverController::send(Command command) {
  if (!holdingCommand_) {
    holdingCommand_ = command;
    if (!begin(command)) notifyResponse(*command, true);
    return;
  }
  if (command->is<Discardable>() && opened(typeid(*command->request()))) {
    return Utils::log("+ " + command->content() + " DISCARDED");
  }
  bool high = command->is<HighPriority>();
  Utils::log((high ? "H+ " : "+ ") + command->content());
  // A later high-priority command goes before an earlier one: with A waiting, H1 and then H2 give
  // H2, H1, A.
  queue_.insert(high ? queue_.begin() : queue_.end(), std::move(command));
}

bool MessageDeliverController::opened(std::type_index type) const {
  return carries(type)(holdingCommand_) || isQueued(type);
}

void MessageDeliverController::notifyResponse(const MorveskRemoteCommand&, bool) {
  holdingCommand_ = nullptr;
  if (queue_.empty()) return;
  holdingCommand_ = takeFirst(queue_);
  Utils::log((holdingCommand_->is<HighPriority>() ? "H- " : "- ") + holdingCommand_->content());
  // A second reference, because `notifyResponse` clears `holdingCommand_` first and its argument
  // must outlive that.
  auto started = holdingCommand_;
  if (!begin(started)) notifyResponse(*started, true);
}

bool MessageDeliverController::isQueued(std::type_index type) const {
  return std::ranges::any_of(queue_, carries(type));
}

void DirectMessageDeliverController::install() {
  // `sync` is false once this class is installed, so a second call does not replace a controller
  // that has open commands.
  if (ME->sync()) ME.use<DirectMessageDeliverController>();
}

void DirectMessageDeliverController::send(Command command) {
  // A duplicate `Discardable` goes on to `transmit`, which discards it, instead of waiting in
  // `syncqueue_`.
  bool dropped = command->is<Discardable>() && isQueued(typeid(*command->request()));
  if (!dropped && command->is<Syncable>() && (!transit_.empty() || moneyRests())) {
    Utils::log("PUSHING SYNC " + nameOf(command));
    syncqueue_.push_back(std::move(command));
    if (!synctimestamp_) synctimestamp_ = DeviceClock::ME->steady();
    return;
  }
  transmit(std::move(command));
}

void DirectMessageDeliverController::transmit(Command command) {
  if (command->is<Discardable>() && isQueued(typeid(*command->request()))) {
    return Utils::log("- " + command->content() + " DISCARDED");
  }
  // Listed before the start, so that `notifyResponse` finds the command even when the start fails
  // at once.
  transit_.push_back(command);
  if (transit_.size() > MANY_CALLS) Utils::log("+TRANSIT " + std::to_string(transit_.size()));
  if (!begin(command)) notifyResponse(*command, true);
}

void DirectMessageDeliverController::notifyResponse(const MorveskRemoteCommand& command, bool error) {
  auto ended = std::ranges::find(transit_, &command, &Command::get);
  if (ended == transit_.end()) {
    reportStranger(command, error);
  } else {
    transit_.erase(ended);
  }
  if (transit_.size() >= MANY_CALLS) Utils::log("-TRANSIT " + std::to_string(transit_.size()));
  // While a money change rests, nothing leaves `syncqueue_` here, even past the longest wait.
  if (moneyRests()) return;
  if (transit_.empty() && !syncqueue_.empty()) pollSync();
  // If the waiting began at second 10, a good answer at second 34 forces nothing, but one at
  // second 36 does, as 26 exceeds 25.
  if (!error && synctimestamp_ && DeviceClock::ME->steady() - synctimestamp_ > LONGEST_WAIT) forceSync();
}

/// Whether a change of money waits for its next attempt. No `Syncable` request may overtake it meanwhile.
bool DirectMessageDeliverController::moneyRests() const {
  auto money = DeliveryOrder::ME->openMoneyChange();
  return money && std::ranges::find(transit_, money, &MorveskRemoteCommand::request) == transit_.end();
}

void DirectMessageDeliverController::reportStranger(const MorveskRemoteCommand& command, bool error) {
  Utils::log("command:" + const_cast<MorveskRemoteCommand&>(command).toString() +
             "\ntransit:" + logText(transit_));
  // Reports the 1st, 11th and 21st such answer and so on; the others are only logged.
  if (notInTransitCount_++ % 10 == 0) {
    Utils::logErrorUnique(MorveskError(error ? "NOT IN TRANSIT ERROR" : "NOT IN TRANSIT"), false);
  }
}

void DirectMessageDeliverController::pollSync() {
  auto command = takeFirst(syncqueue_);
  Utils::log("POLLING SYNC " + nameOf(command));
  // Takes one command; the next follows when the end of this one empties `transit_` again.
  send(std::move(command));
  if (syncqueue_.empty()) synctimestamp_ = 0;
}

void DirectMessageDeliverController::forceSync() {
  Utils::log(std::to_string(synctimestamp_) + ":" +
             std::to_string(DeviceClock::ME->steady() - synctimestamp_) + ":" +
             std::to_string(syncqueue_.size()) + ":" + std::to_string(transit_.size()));
  if (!syncqueue_.empty()) Utils::log(syncqueue_.front()->toString());
  Utils::log("DirectMessageDeliverController.FORCED POOLING");
  for (std::size_t i = 0; i < MOST_FORCED && !syncqueue_.empty(); ++i) {
    auto command = takeFirst(syncqueue_);
    Utils::log("POLLING SYNC " + nameOf(command));
    // `transmit`, because `send` would put the command back into `syncqueue_` while other calls
    // are open.
    transmit(std::move(command));
  }
  synctimestamp_ = 0;
}

bool DirectMessageDeliverController::isQueued(std::type_index type) const {
  return std::ranges::any_of(transit_, carries(type));
}

}  // namespace engine
