/*
 * Runs a message's command at once, or stores both while the app is inactive and queueing is
 * wanted. On return to the foreground, the queue is worked off in order of arrival.
 */
#include "engine/remoting/command_dispatcher.h"

#include "qorbin/log/utils.h"

namespace engine {

void CommandDispatcher::dispatch(const RemoteCommand& command, const Ref<Dto>& message) {
  if (!queueing_) return execute(command, message);
  Utils::log("QUEUEING " + message->toString());
  queue_.emplace_back(command, message);
}

void CommandDispatcher::notifyAppInactive() {
  if (shouldQueueIfAppInactive) queueing_ = true;
  Utils::log("NOTIFY INACTIVE " + logText(shouldQueueIfAppInactive) + "/" + logText(queueing_));
}

void CommandDispatcher::notifyAppActive() {
  Utils::log("NOTIFY ACTIVE " + logText(shouldQueueIfAppInactive) + "/" + logText(queueing_));
  // `queueing_` stays on during the loop. A message that a command dispatches meanwhile therefore
  // joins the end of the queue and cannot overtake those that wait.
  while (!queue_.empty()) {
    auto [command, message] = std::move(queue_.front());
    queue_.pop_front();
    Utils::log("DISPATCHING QUEUE " + message->toString());
    execute(command, message);
  }
  queueing_ = false;
}

void CommandDispatcher::execute(const RemoteCommand& command, const Ref<Dto>& message) {
  try {
    command(message);
  } catch (const std::exception& error) {
    Utils::logError(error, true);
  }
}

}  // namespace engine
