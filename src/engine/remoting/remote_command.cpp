/*
 * Carries one request from writing to its end. `writeExternal` stamps it with the session and a
 * number, and one of the notify methods ends it. That method counts the call, tells the request
 * how it went and settles its place in `DeliveryOrder`. `MessageDeliverController` is told last.
 */
#include "engine/remoting/remote_command.h"

#include <algorithm>
#include <map>

#include "engine/context.h"
#include "engine/data/protocol.h"
#include "engine/net/deliver_controller.h"
#include "engine/net/deliver_problem_handler.h"
#include "engine/net/delivery_order.h"
#include "engine/remoting/data_handler.h"
#include "qorbin/log/utils.h"

namespace engine {

namespace {

/// Counts how the calls for one class of requests have ended.
struct CallStats {
  int replies = 0;
  int problems = 0;
};

/// Whether the server has refused a request because the session has ended.
bool endsSession(const DtoList& answer) {
  // A null entry or another kind of error does not count, because the event is compared by its
  // address.
  return std::ranges::any_of(answer.dtos, [](const Ref<Dto>& message) {
    auto* error = dynamic_cast<const ErrorDto*>(message.get());
    return error && &error->resolveEvent() == &ErrorDto::NOT_VALIDATED;
  });
}

std::map<std::string, CallStats, std::less<>>& callStats() {
  static std::map<std::string, CallStats, std::less<>> all;
  return all;
}

}  // namespace

// The command shares ownership of the dispatcher, so it can still start after its connection has
// let go of the service. The connection and the handler are held weakly.
MorveskRemoteCommand::MorveskRemoteCommand(RemoteDataSource* remote, Ref<Dto> request, DataHandler* handler,
                                           Ref<IRemoteMessageDispatcher> dispatcher, bool nullpinfo)
    : remote_(remote),
      request_(std::move(request)),
      handler_(handler),
      dispatcher_(std::move(dispatcher)),
      nullpinfo_(nullpinfo),
      myId_(Utils::randomNumber(0, 999)) {}

void MorveskRemoteCommand::writeExternal(AmfOutput& output) {
  // Taken when the request is written, not when the command is made, since it may have waited in
  // between. If `requests` is 7, this one gets number 7 and the next gets 8.
  session_ = RemoteContext::ME->sessionId();
  number_ = RemoteContext::ME->requests++;
  output.writeObject(nullpinfo_ ? nullptr : RemoteContext::ME->playerInfo());
  output.writeObject(request_);
}

void MorveskRemoteCommand::notifyResponse(const Value& reply) {
  count(false);
  // Both values are set before the callbacks below, which may read them, as `Tally` does to tell
  // whether a count is recent enough.
  RemoteContext::ME->answersFormerSession = session_ != RemoteContext::ME->sessionId();
  RemoteContext::ME->answeredRequest = number_;
  auto answer = reply.object<DtoList>();
  // A `Lasting` request that was refused because the session ended is not over. It is not told
  // that it was answered, and it is not reported as finished.
  bool refused = answer && endsSession(*answer), kept = refused && isMarked<Lasting>(*request_);
  if (!kept) guarded([&] { request_->answered(); });
  if (refused) guarded([&] { request_->refused(); });
  guarded([&] {
    if (handler_) handler_->dispatch(answer);
  });
  if (kept) {
    DeliverProblemHandler::ME->keepForNextSession(request_, remote_.get());
  } else {
    // Comes after the handler, so that the next request in the lane leaves when this answer has
    // been dispatched.
    DeliveryOrder::ME->finished(request_);
  }
  MessageDeliverController::ME->notifyResponse(*this, false);
}

void MorveskRemoteCommand::notifyError(const Fault&) {
  count(true);
  Utils::log("\n" + dumpStats());
  guarded([&] { request_->failed(); });
  // With no listener, nobody would send the request again, and those behind it would wait forever.
  // Otherwise the listeners decide what becomes of it.
  if (REMOTE_PROBLEM.numListeners() == 0) DeliveryOrder::ME->finished(request_);
  // After `notifyResponse`, a `Syncable` request such as a new level may leave. It must not overtake money that
  // was booked before it, so send that again first.
  REMOTE_PROBLEM.dispatch(remote_.get(), request_);
  MessageDeliverController::ME->notifyResponse(*this, true);
}

std::string MorveskRemoteCommand::toString() {
  return "RC[" + std::to_string(myId_) + "," + std::string(classOf(*request_)) + "]";
}

void MorveskRemoteCommand::count(bool problem) {
  auto& stats = callStats()[std::string(classOf(*request_))];
  ++stats.replies;
  if (problem) ++stats.problems;
}

std::string MorveskRemoteCommand::dumpStats() {
  std::string text;
  for (const auto& [name, stats] : callStats()) {
    if (stats.problems)
      text += (text.empty() ? "" : ",") + name + " r=" + std::to_string(stats.replies) + "\n";
  }
  return text;
}

}  // namespace engine
