#include "engine/remoting/remote_command.h"

#include <map>

#include "engine/context.h"
#include "engine/net/deliver_controller.h"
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

std::map<std::string, CallStats, std::less<>>& callStats() {
  static std::map<std::string, CallStats, std::less<>> all;
  return all;
}

}  // namespace

MorveskRemoteCommand::MorveskRemoteCommand(RemoteDataSource* remote, Ref<Dto> request, DataHandler* handler,
                                           Ref<IRemoteMessageDispatcher> dispatcher, bool nullpinfo)
    : remote_(remote),
      request_(std::move(request)),
      handler_(handler),
      dispatcher_(std::move(dispatcher)),
      nullpinfo_(nullpinfo),
      myId_(Utils::randomNumber(0, 999)) {}

void MorveskRemoteCommand::writeExternal(AmfOutput& output) {
  session_ = RemoteContext::ME->sessionId();
  number_ = RemoteContext::ME->requests++;
  output.writeObject(nullpinfo_ ? nullptr : RemoteContext::ME->playerInfo());
  output.writeObject(request_);
}

void MorveskRemoteCommand::notifyResponse(const Value& reply) {
  count(false);
  RemoteContext::ME->answersFormerSession = session_ != RemoteContext::ME->sessionId();
  RemoteContext::ME->answeredRequest = number_;
  guarded([&] { request_->answered(); });
  guarded([&] {
    if (handler_) handler_->dispatch(reply.object<DtoList>());
  });
  DeliveryOrder::ME->finished(request_);
  MessageDeliverController::ME->notifyResponse(*this, false);
}

void MorveskRemoteCommand::notifyError(const Fault&) {
  count(true);
  Utils::log("\n" + dumpStats());
  guarded([&] { request_->failed(); });
  MessageDeliverController::ME->notifyResponse(*this, true);
  if (REMOTE_PROBLEM.numListeners() == 0) DeliveryOrder::ME->finished(request_);
  REMOTE_PROBLEM.dispatch(remote_.get(), request_);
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
