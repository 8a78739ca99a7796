#include "engine/net/data_source_dispatcher.h"

#include <algorithm>

#include "engine/context.h"
#include "engine/net/delivery_order.h"
#include "qorbin/log/utils.h"
#include "qorbin/time/utimer.h"

namespace engine {

namespace {

bool holds(const std::deque<Ref<Dto>>& queue, std::type_index type) {
  return std::ranges::any_of(
      queue, [type](const Ref<Dto>& request) { return std::type_index(typeid(*request)) == type; });
}

/// Whether the request can be left out of the queue: it carries no data, and one of its class waits there
/// already.
bool saysAsMuch(const std::deque<Ref<Dto>>& queue, const Dto& request) {
  return isMarked<WithoutContent>(request) && holds(queue, typeid(request));
}

/// Logs that a request waits. Requests that carry the log itself are not logged, because that would never
/// end.
void logHeld(const char* how, Dto& request) {
  if (!isMarked<LogIgnore>(request)) Utils::log(how + request.toString());
}

}  // namespace

bool DataSourceDispatcher::sendLogin(Ref<Dto> request, bool shouldFlushQueue) {
  if (!request) throw MorveskError("dto is null");
  auto& context = *RemoteContext::ME;
  DeliveryOrder::ME->note(*request);
  if (isMarked<CheckPidNullDto>(*request) && context.playerId() == 0 && !context.moderator()) {
    queueForPid(std::move(request));
    return false;
  }
  if (!context.loginDataSource || !context.loginDataSource->isConnected() || !context.network()) {
    queueLogin(std::move(request));
    return false;
  }
  if (shouldFlushQueue && !queue_.empty()) flushQueue();
  return context.loginDataSource->send(std::move(request));
}

void DataSourceDispatcher::queueForPid(Ref<Dto> request) {
  if (saysAsMuch(waitingPidQueue_, *request)) return logHeld("ALREADY IN PID-QUEUE > ", *request);
  logHeld("PID-QUEUEING > ", *request);
  waitingPidQueue_.push_back(std::move(request));
}

void DataSourceDispatcher::queueLogin(Ref<Dto> request, bool top) {
  if (RemoteContext::ME->cacheDto(request)) return logHeld("CACHING > ", *request);
  if (saysAsMuch(queue_, *request)) return logHeld("ALREADY IN QUEUE > ", *request);
  logHeld("QUEUEING > ", *request);
  queue_.insert(top ? queue_.begin() : queue_.end(), std::move(request));
}

void DataSourceDispatcher::flushQueue() {
  Utils::log("EMPTYING QUEUE " + std::to_string(queue_.size()));
  sendAll(std::exchange(queue_, {}));
}

/// Sends the requests in order. When one cannot be sent, the error is reported and the next one follows.
void DataSourceDispatcher::sendAll(std::deque<Ref<Dto>> requests) {
  for (auto& request : requests) guarded([&] { sendLogin(std::move(request), false); });
}

void DataSourceDispatcher::clearWaitingForPidQueue() {
  if (waitingPidQueue_.empty()) return;
  if (RemoteContext::ME->playerId() == 0) {
    Utils::log(std::to_string(waitingPidQueue_.size()) + "\n" + logText(waitingPidQueue_));
    return Utils::logError(MorveskError("PlayerInfo.ME.uinfo.pid=0"), false);
  }
  Utils::log("FLUSHING PID QUEUE " + std::to_string(waitingPidQueue_.size()));
  sendAll(std::exchange(waitingPidQueue_, {}));
}

bool DataSourceDispatcher::isQueued(std::type_index type) const {
  auto& login = RemoteContext::ME->loginDataSource;
  return holds(waitingPidQueue_, type) || holds(queue_, type) || (login && login->isQueued(type));
}

Ref<UTimer> DataSourceDispatcher::delayLogin(Ref<Dto> request, double millis) {
  return UTimer::timeout("delayLogin", {this, [this, request] { sendLogin(request); }}, millis);
}

}  // namespace engine
