#pragma once

#include "engine/remoting/remote_command.h"

namespace platform {
struct RemotingAnswer;
}

namespace qorbin {
class UTimer;
}

namespace engine {

/// One call: it goes out at once and the envelope hears exactly once how it ended, be it by the time-out. It
/// lives until the answer has come, however late that is.
class RemoteMessageDispatch : public Object {
 public:
  /// In milliseconds, while the program is awake.
  static inline double TIMEOUT = 46000;
  /// After each call: whether it went well, and its request.
  static inline Event<bool, const Ref<Dto>&> RESPONSE_EVENT{"RESPONSE_EVENT"};

  static void start(const std::string& gateway, Ref<MorveskRemoteCommand> command);
  /// Times the call of that request out now, if it is still open: an answer that comes later is dropped.
  static void giveUp(const Ref<Dto>& request) { GIVEN_UP.dispatch(request); }

  explicit RemoteMessageDispatch(Ref<MorveskRemoteCommand> command) : command_(std::move(command)) {}

 private:
  static inline Event<const Ref<Dto>&> GIVEN_UP{"GIVEN_UP"};

  void onGivenUp(const Ref<Dto>& request);
  void answer(const RemotingAnswer& answer);
  void timeOut();
  void fail(const Fault& fault);
  /// Whether this is the first outcome.
  bool process();

  Ref<MorveskRemoteCommand> command_;
  Weak<UTimer> timer_;
  bool processed_ = false;
};

/// The calls of one endpoint.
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
