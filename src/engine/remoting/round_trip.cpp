/*
 * Makes one remote call and sees that it ends once. An answer, the timer or `GIVEN_UP` can end it,
 * and `process` lets the first of them through. The command is then notified of success or
 * failure, and `RESPONSE_EVENT` follows when it has done its work.
 */
#include "engine/remoting/round_trip.h"

#include "engine/remoting/data_handler.h"
#include "platform/net/remoting.h"
#include "qorbin/log/utils.h"
#include "qorbin/time/utimer.h"

namespace engine {

namespace {

void logFault(const Value& status) {
  std::string lines = "[Operation] Operation Fault";
  if (auto* members = status.record()) {
    for (const auto& [name, value] : *members) lines += "\n" + name + "=" + value.toText();
  }
  Utils::log(lines);
}

}  // namespace

void RemoteMessageDispatch::start(const std::string& gateway, Ref<MorveskRemoteCommand> command) {
  auto trip = make<RemoteMessageDispatch>(command);
  // The callback owns `trip`, which would otherwise be destroyed before the answer arrives.
  callRemote(gateway, "executor.execute", command,
             {trip.get(), [trip](const RemotingAnswer& answer) { trip->answer(answer); }});
  trip->timer_ =
      UTimer::timeout("RemoteMessageDispatch", {trip.get(), &RemoteMessageDispatch::timeOut}, TIMEOUT);
  GIVEN_UP.listen({trip.get(), &RemoteMessageDispatch::onGivenUp});
}

void RemoteMessageDispatch::onGivenUp(const Ref<Dto>& request, double seconds) {
  // Ends the call for the given request and also others that have waited as long. With 10 seconds
  // given, a call that has waited 12 ends too, but one that has waited 4 goes on.
  if (!processed_ && (request == command_->request() || wait_.seconds() >= seconds)) timeOut();
}

bool RemoteMessageDispatch::process() {
  if (std::exchange(processed_, true)) {
    Utils::log("REMOTEMESSAGE EVERPROCESSED " + command_->toString());
    return false;
  }
  // There is no timer yet if the answer comes while `start` is still in `callRemote`.
  if (timer_) timer_->dispose();
  return true;
}

void RemoteMessageDispatch::answer(const RemotingAnswer& answer) {
  // Logged before the check below, so that a fault which arrives after the timeout still shows in
  // the log.
  if (answer.outcome == RemotingAnswer::STATUS) logFault(answer.body);
  if (!process()) return;
  if (answer.outcome != RemotingAnswer::RESULT) {
    if (!answer.text.empty()) Utils::log("[ServiceProxy] " + answer.text);
    return fail(Fault::from(answer));
  }
  // A result that is no `DtoList` counts as a failure, so `notifyResponse` gets a real list from
  // here.
  if (!answer.body.object<DtoList>()) {
    return fail({Fault::FAULT, "NULLRESPONSE", "the answer is no list of messages"});
  }
  command_->notifyResponse(answer.body);
  RESPONSE_EVENT.dispatch(true, command_->request());
}

void RemoteMessageDispatch::timeOut() {
  // If the answer came first, `process` returns false and the command is not notified a second
  // time.
  if (process()) fail({Fault::CONNECTION_ERROR, "", "RemoteMessageDispatch.TIMEOUT"});
}

void RemoteMessageDispatch::fail(const Fault& fault) {
  Utils::log("onError " + fault.toString() + " " + command_->toString());
  command_->notifyError(fault);
  RESPONSE_EVENT.dispatch(false, command_->request());
}

}  // namespace engine
