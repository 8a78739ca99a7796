/*
 * Repeats failed requests and keeps the notice about the network in step with them. Three events
 * drive it: a problem adds or continues an entry in `retries_`, a successful answer removes it,
 * and so does a drop by `DeliveryOrder`. `transitionQueue_` holds request classes, not requests,
 * and the notice goes away when it becomes empty. Sends and drops can lead back into this class
 * and change `retries_`, so loops run over copies, and `resendNow` looks its entry up again by the
 * request.
 */
#include "engine/net/deliver_problem_handler.h"

#include <algorithm>
#include <cmath>

#include "engine/context.h"
#include "engine/data/reports.h"
#include "engine/net/data_source_dispatcher.h"
#include "engine/net/delivery_order.h"
#include "engine/remoting/round_trip.h"
#include "qorbin/log/utils.h"
#include "qorbin/time/utimer.h"

namespace engine {

namespace {

std::string classText(const Dto& request) { return "[class " + std::string(classOf(request)) + "]"; }

/// Whether `source` sends to the login server. `loginDataSource` may be a wrapper around `source`, so the two
/// can be different objects. But both return the same address object, so compare pointers to it.
bool isLoginChannel(const RemoteDataSource& source) {
  const auto& login = RemoteContext::ME->loginDataSource;
  return login && &login->getAddress() == &source.getAddress();
}

}  // namespace

DeliverProblemHandler::DeliverProblemHandler() {
  MorveskRemoteCommand::REMOTE_PROBLEM.listen(
      {this,
       [this](RemoteDataSource* remote, const Ref<Dto>& request) { notify("PROBLEM", request, remote); }});
  RemoteMessageDispatch::RESPONSE_EVENT.listen({this, &DeliverProblemHandler::notifyResponse});
  DeliveryOrder::ME->dropped.listen({this, &DeliverProblemHandler::dropped});
}

void DeliverProblemHandler::notify(const std::string& errorMessage, const Ref<Dto>& request,
                                   RemoteDataSource* remote) {
  Utils::log("DPH::FAILED2DELIVER " + classText(*request) + ":" + errorMessage);
  process(request, remote);
  DELIVER_PROBLEM.dispatch();
}

void DeliverProblemHandler::process(const Ref<Dto>& request, RemoteDataSource* remote) {
  // `drop` also frees the lane, so that requests behind this one can go.
  if (!isMarked<Resendable>(*request)) return DeliveryOrder::ME->drop(request);
  if (isMarked<Dumpable>(*request)) {
    dump(*request);
  } else {
    Utils::log("RESENDING " + request->toString());
  }
  resend(request, remote);
}

void DeliverProblemHandler::dump(Dto& request) {
  // make no error report while an earlier one waits to be sent again: the new one would probably not arrive
  // either
  if (pending(typeid(UserDump))) return;
  Utils::log(request.toString());
  Utils::logError(MorveskError("clazz:" + classText(request)), false);
}

void DeliverProblemHandler::resend(const Ref<Dto>& request, RemoteDataSource* remote) {
  auto retry = std::ranges::find(retries_, request, &Retry::request);
  // A request that fails again keeps its entry, and with it the count that sets the pause.
  if (retry == retries_.end()) retry = retries_.insert(retry, {request, remote});
  int waits = retry->failures++;
  if (waits == 0) return resendNow(request);
  // The first failure is repeated at once; the pauses after that are 1, 2, 4, 8, 16 and 32
  // seconds, then 60, because 64 is over the limit. The cap of 10 keeps the power small however
  // long the failures go on.
  double wait = std::min(LONGEST_WAIT, FIRST_WAIT * std::pow(2, std::min(waits - 1, 10)));
  retry->timer =
      UTimer::timeout("DeliverProblemHandler", {this, [this, request] { resendNow(request); }}, wait);
  // Do not use `retry` from here on. It points into the list `retries_`, which `addPending` may change.
  addPending(typeid(*request));
  DeliveryOrder::ME->pause(request);
}

void DeliverProblemHandler::hurry() {
  // A copy, because `resendNow` can drop a request and so erase its entry during the loop.
  auto all = retries_;
  for (const auto& retry : all) {
    // No timer means that the request has already been sent or queued again.
    if (!retry.timer) continue;
    retry.timer->dispose();
    guarded([&] { resendNow(retry.request); });
  }
}

void DeliverProblemHandler::giveUpAnswers() {
  auto all = retries_;
  for (const auto& retry : all) RemoteMessageDispatch::giveUp(retry.request);
}

void DeliverProblemHandler::keepForNextSession(const Ref<Dto>& request, RemoteDataSource* remote) {
  kept_.push_back({request, remote});
  if (RemoteContext::ME->answersFormerSession) sessionBegun();
}

void DeliverProblemHandler::sessionBegun() {
  // `exchange` empties `kept_` first, so a request that is kept again during the loop goes into a
  // fresh list and does not disturb this one.
  for (const auto& [request, remote, failures, timer] : std::exchange(kept_, {})) {
    if (!remote || !remote->send(request)) DeliveryOrder::ME->drop(request);
  }
}

void DeliverProblemHandler::resendNow(const Ref<Dto>& request) {
  auto retry = std::ranges::find(retries_, request, &Retry::request);
  // The request may have been answered or dropped since the timer was set.
  if (retry == retries_.end()) return;
  retry->timer = {};
  // Copied, since the calls below can change `retries_` and make `retry` invalid.
  auto remote = retry->remote;
  if (DeliveryOrder::ME->outdated(*request)) return DeliveryOrder::ME->drop(request);
  auto& context = *RemoteContext::ME;
  if (context.network() && remote && remote->isConnected()) {
    Utils::log("DPH::RESENDING > " + classText(*request));
    // Noted before sending: an answer that came during `send` would otherwise find nothing to
    // remove, and the notice would stay.
    addPending(typeid(*request));
    remote->send(request);
    return;
  }
  Utils::log("DPH::QUEUEING > " + classText(*request));
  if (remote && isLoginChannel(*remote.get())) {
    addPending(typeid(*request));
    return DataSourceDispatcher::ME->queueLogin(request, true);
  }
  Utils::log("DPH::NOT QUEUABLE " + classText(*request));
  // Only requests to the login server can be queued here, so one for another server ends when its
  // connection is gone.
  DeliveryOrder::ME->drop(request);
}

/// Forgets a request that was dropped. No answer to it will come, so without this the notice about the
/// missing network would stay for ever.
void DeliverProblemHandler::dropped(const Ref<Dto>& request) {
  if (!forget(request)) return;
  std::type_index type = typeid(*request);
  bool others = std::ranges::any_of(
      retries_, [&](const Retry& retry) { return std::type_index(typeid(*retry.request)) == type; });
  if (!others) removePending(type);
}

void DeliverProblemHandler::notifyResponse(bool success, const Ref<Dto>& request) {
  // A failure leaves the entry alone, because `resend` needs its count for the next pause.
  if (!success) return;
  forget(request);
  removePending(typeid(*request));
}

void DeliverProblemHandler::removePending(std::type_index type) {
  if (!std::erase(transitionQueue_, type)) return;
  Utils::log("DPH::REMOVED -> " + std::to_string(transitionQueue_.size()));
  if (transitionQueue_.empty()) notifyEmptyQueue();
}

void DeliverProblemHandler::notifyEmptyQueue() {
  Utils::log("DPH::EMPTY");
  RemoteContext::ME->networkPopup(false);
}

bool DeliverProblemHandler::forget(const Ref<Dto>& request) {
  return std::erase_if(retries_, [&](const Retry& retry) { return retry.request == request; });
}

bool DeliverProblemHandler::pending(std::type_index type) const {
  return std::ranges::find(transitionQueue_, type) != transitionQueue_.end();
}

void DeliverProblemHandler::addPending(std::type_index type) {
  if (!pending(type)) transitionQueue_.push_back(type);
  RemoteContext::ME->networkPopup(true);
}

}  // namespace engine
