#pragma once

#include <optional>
#include <string>

#include "engine/data/dto.h"
#include "engine/remoting/fault.h"
#include "qorbin/events/event.h"

namespace engine {

class DataHandler;
class MorveskRemoteCommand;
class RemoteDataSource;

/// Starts the call of a request. Each call ends with exactly one `notifyResponse` or `notifyError`.
class IRemoteMessageDispatcher : public Object {
 public:
  virtual void dispatch(const Ref<MorveskRemoteCommand>& command) = 0;
};

/// The envelope in which a request is sent, together with the message that tells who is playing.
class MorveskRemoteCommand final : public RequestDto {
 public:
  /// Dispatched when a request has failed, with the connection that it was sent over and the request itself.
  static inline Event<RemoteDataSource*, const Ref<Dto>&> REMOTE_PROBLEM{"REMOTE_PROBLEM"};

  /// When `handler` is null, the answer to the request is ignored.
  MorveskRemoteCommand(RemoteDataSource* remote, Ref<Dto> request, DataHandler* handler,
                       Ref<IRemoteMessageDispatcher> dispatcher, bool nullpinfo = false);

  void start(const Ref<MorveskRemoteCommand>& self) { dispatcher_->dispatch(self); }
  void writeExternal(AmfOutput& output) override;
  void notifyResponse(const Value& reply);
  void notifyError(const Fault& fault);

  const Ref<Dto>& request() const { return request_; }
  std::string content() const { return request_->toString(); }
  template <class Marker>
  bool is() const {
    return isMarked<Marker>(*request_);
  }
  std::string toString() override;

  /// For the log: the classes of requests that have failed at least once. "r=" is how many calls of the class
  /// have ended, failed or not.
  static std::string dumpStats();

 private:
  void count(bool problem);

  Weak<RemoteDataSource> remote_;
  Ref<Dto> request_;
  Weak<DataHandler> handler_;
  Ref<IRemoteMessageDispatcher> dispatcher_;
  bool nullpinfo_;       ///< send no player's record
  std::string session_;  ///< the player's session when the request was sent
  int number_ = 0;       ///< how many requests were sent before
  int myId_;             ///< a random number that tells this request from others of its class in the log
};

}  // namespace engine
