#pragma once

#include <cmath>

#include "engine/remoting/remote_command.h"
#include "qorbin/statics.h"
#include "qorbin/time/timestamp.h"

namespace platform {
struct RemotingAnswer;
}

namespace qorbin {
class UTimer;
}

namespace engine {

/// One call, which starts at once. Its `MorveskRemoteCommand` is told exactly once how the call ended, also
/// after a time-out. This object lives until the answer arrives, however late.
class RemoteMessageDispatch : public Object {
 public:
  /// How long a call waits for its answer. The time does not run while the program sleeps.
  static inline double TIMEOUT = 46 * Statics::SECOND;
  /// Dispatched after each call, with whether it succeeded and its request.
  static inline Event<bool, const Ref<Dto>&> RESPONSE_EVENT{"RESPONSE_EVENT"};

  static void start(const std::string& gateway, Ref<MorveskRemoteCommand> command);
  /// Ends the open call of that request as a time-out. A later answer is ignored.
  static void giveUp(const Ref<Dto>& request) { GIVEN_UP.dispatch(request, HUGE_VAL); }
  /// Ends all calls as time-outs that have waited for so many seconds.
  static void giveUpAfter(double seconds) { GIVEN_UP.dispatch(nullptr, seconds); }

  explicit RemoteMessageDispatch(Ref<MorveskRemoteCommand> command) : command_(std::move(command)) {}

 private:
  static inline Event<const Ref<Dto>&, double> GIVEN_UP{"GIVEN_UP"};

  void onGivenUp(const Ref<Dto>& request, double seconds);
  void answer(const RemotingAnswer& answer);
  void timeOut();
  void fail(const Fault& fault);
  /// Marks the call as ended. False when it had ended before.
  bool process();

  Ref<MorveskRemoteCommand> command_;
  Weak<UTimer> timer_;
  Clock wait_;  ///< since the call has begun
  bool processed_ = false;
};

/// Starts the calls to one server over HTTP.
class WebRemoteService : public IRemoteMessageDispatcher {
 public:
  explicit WebRemoteService(const std::string& host) : gateway_(host + "/messagebroker/amf") {}
  void dispatch(const Ref<MorveskRemoteCommand>& command) override {
    RemoteMessageDispatch::start(gateway_, command);
  }

 private:
  std::string gateway_;
};

}  // namespace engine
